#include "engine/draw/Letters.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include "engine/draw/Breaks.h"
#include "engine/draw/Direction.h"
#include "engine/frame/Log.h"

namespace engine {
namespace {

/// One typeface in its two weights. Where several have a letter, the first of the language's order is taken; the last
/// ones are for what players write to each other in other scripts, and have a block of characters each.
struct Face {
  const char* regular;
  const char* bold;
  int index;  // within the file
  const char* script;
  char32_t first = 0, last = 0;
};
enum {
  latin,
  thai,
  japanese,
  korean,
  simplified,
  traditional,
  symbols,
  moreSymbols,
  ordered,
  emoji = ordered,
  scripts
};
constexpr Face faces[] = {
    {"NotoSans-Regular.ttf", "NotoSans-Bold.ttf", 0, "Latn"},
    {"NotoSansThai-Regular.ttf", "NotoSansThai-Bold.ttf", 0, "Thai"},
    {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc", 0, "Hani"},
    {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc", 1, "Hang"},
    {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc", 2, "Hani"},
    {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc", 3, "Hani"},
    {"NotoSansSymbols-Regular.ttf", "NotoSansSymbols-Bold.ttf", 0, "Zyyy"},
    {"NotoSansSymbols2-Regular.ttf", "NotoSansSymbols2-Regular.ttf", 0, "Zyyy"},
    {"NotoEmoji-Bold.ttf", "NotoEmoji-Bold.ttf", 0, "Zyyy", 0x1F000, 0x1FAFF},
    {"NotoSansArmenian-Regular.ttf", "NotoSansArmenian-Bold.ttf", 0, "Armn", 0x530, 0x58F},
    {"NotoSansHebrew-Regular.ttf", "NotoSansHebrew-Bold.ttf", 0, "Hebr", 0x590, 0x5FF},
    {"NotoSansArabic-Regular.ttf", "NotoSansArabic-Bold.ttf", 0, "Arab", 0x600, 0x6FF},
    {"NotoSansDevanagari-Regular.ttf", "NotoSansDevanagari-Bold.ttf", 0, "Deva", 0x900, 0x97F},
    {"NotoSansBengali-Regular.ttf", "NotoSansBengali-Bold.ttf", 0, "Beng", 0x980, 0x9FF},
    {"NotoSansGurmukhi-Regular.ttf", "NotoSansGurmukhi-Bold.ttf", 0, "Guru", 0xA00, 0xA7F},
    {"NotoSansGujarati-Regular.ttf", "NotoSansGujarati-Bold.ttf", 0, "Gujr", 0xA80, 0xAFF},
    {"NotoSansOriya-Regular.ttf", "NotoSansOriya-Bold.ttf", 0, "Orya", 0xB00, 0xB7F},
    {"NotoSansTamil-Regular.ttf", "NotoSansTamil-Bold.ttf", 0, "Taml", 0xB80, 0xBFF},
    {"NotoSansTelugu-Regular.ttf", "NotoSansTelugu-Bold.ttf", 0, "Telu", 0xC00, 0xC7F},
    {"NotoSansKannada-Regular.ttf", "NotoSansKannada-Bold.ttf", 0, "Knda", 0xC80, 0xCFF},
    {"NotoSansMalayalam-Regular.ttf", "NotoSansMalayalam-Bold.ttf", 0, "Mlym", 0xD00, 0xD7F},
    {"NotoSansSinhala-Regular.ttf", "NotoSansSinhala-Bold.ttf", 0, "Sinh", 0xD80, 0xDFF},
    {"NotoSansLao-Regular.ttf", "NotoSansLao-Bold.ttf", 0, "Laoo", 0xE80, 0xEFF},
    {"NotoSansMyanmar-Regular.ttf", "NotoSansMyanmar-Bold.ttf", 0, "Mymr", 0x1000, 0x109F},
    {"NotoSansGeorgian-Regular.ttf", "NotoSansGeorgian-Bold.ttf", 0, "Geor", 0x10A0, 0x10FF},
    {"NotoSansEthiopic-Regular.ttf", "NotoSansEthiopic-Bold.ttf", 0, "Ethi", 0x1200, 0x139F},
    {"NotoSansKhmer-Regular.ttf", "NotoSansKhmer-Bold.ttf", 0, "Khmr", 0x1780, 0x17FF},
};
constexpr int faceCount = std::size(faces);

/// Widths are measured once at this size, so that a layout is the same on every screen.
constexpr int measured = 256;
/// A file as memory. Fonts are read in thousands of tiny pieces, each of which would be two calls of the system.
class Mapped {
 public:
  explicit Mapped(const std::filesystem::path& file) {
    std::error_code error;
    auto length = std::filesystem::file_size(file, error);
    int opened = error || length == 0 ? -1 : ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (opened < 0) return;
    void* found = ::mmap(nullptr, length, PROT_READ, MAP_PRIVATE, opened, 0);
    ::close(opened);
    if (found != MAP_FAILED) start = found, size = length;
  }
  ~Mapped() {
    if (start) ::munmap(start, size);
  }
  Mapped(const Mapped&) = delete;
  /// None when it cannot be read.
  SDL_RWops* stream() const { return start ? SDL_RWFromConstMem(start, int(size)) : nullptr; }

 private:
  void* start = nullptr;
  size_t size = 0;
};

struct CloseFont {
  void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
/// Opening one costs as much as drawing dozens of letters, and so does the first text in it: one serves all sizes.
struct Font {
  std::unique_ptr<TTF_Font, CloseFont> opened;
  int pixels = 0, outline = 0;
};

struct Letter {
  std::string text;
  int face = latin;
  bool bold = false;
  char32_t character = 0;  // 0 when it is more than one
  float advance = 0;
  int betweenH = -1;  // how wide "H" + text + "H" is; below 0: not measured
};

struct Hash {
  using is_transparent = void;
  size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

}  // namespace

struct Letters::Store {
  std::filesystem::path content;
  std::unordered_map<std::string, std::filesystem::path> files;  // by file name
  std::unordered_map<std::string, Mapped> mapped;                // those that are in use
  Font measuring[faceCount][2], drawing[faceCount][2];           // by face and weight
  std::vector<Letter> letters;
  std::unordered_map<std::string, std::uint32_t, Hash, std::equal_to<>> ids;  // by weight and text
  std::unordered_map<std::uint64_t, float> kernings;
  int twoH[2] = {-1, -1};  // how wide "HH" is, by weight
  std::string key;
  int order[ordered] = {latin, thai, simplified, korean, japanese, traditional, symbols, moreSymbols};

  /// The application ships its fonts; a desktop may have them installed.
  void findFiles() {
    std::filesystem::path folders[] = {content / "Fonts", "/usr/share/fonts", "/usr/local/share/fonts",
                                       "/system/fonts"};
    for (auto& folder : folders) {
      std::error_code error;
      for (std::filesystem::recursive_directory_iterator at(folder, error), end; !error && at != end;
           at.increment(error))
        files.try_emplace(at->path().filename().string(), at->path());
    }
  }

  /// None when its file is missing or broken.
  TTF_Font* open(int face, bool bold, int pixels) {
    const char* file = bold ? faces[face].bold : faces[face].regular;
    auto found = files.find(file);
    if (found == files.end()) {
      log::error("the font {} is missing", file);
      return nullptr;
    }
    SDL_RWops* stream = mapped.try_emplace(file, found->second).first->second.stream();
    TTF_Font* opened = stream ? TTF_OpenFontIndexRW(stream, 1, pixels, faces[face].index) : nullptr;
    if (!opened) {
      log::error("the font {} cannot be read: {}", file, TTF_GetError());
      return nullptr;
    }
    TTF_SetFontHinting(opened, TTF_HINTING_NONE);
    TTF_SetFontScriptName(opened, faces[face].script);  // else tone marks land beside their letters
    if (goesLeft(faces[face].first)) TTF_SetFontDirection(opened, TTF_DIRECTION_RTL);
    return opened;
  }

  TTF_Font* toMeasure(int face, bool bold) {
    Font& font = measuring[face][bold];
    if (font.pixels == 0) font.opened.reset(open(face, bold, font.pixels = measured));
    return font.opened.get();
  }

  TTF_Font* toDraw(int face, bool bold, int pixels, int outline) {
    if (!toMeasure(face, bold)) return nullptr;
    Font& font = drawing[face][bold];
    TTF_Font* opened = font.opened.get();
    if (font.pixels == 0)
      font.opened.reset(opened = open(face, bold, pixels));
    else if (opened && font.pixels != pixels)
      TTF_SetFontSize(opened, pixels);
    font.pixels = pixels;
    if (opened && font.outline != outline) TTF_SetFontOutline(opened, font.outline = outline);
    return opened;
  }

  bool has(int face, char32_t character, bool bold) {
    TTF_Font* opened = toMeasure(face, bold);
    return opened && TTF_GlyphIsProvided32(opened, character);
  }

  int faceFor(char32_t character, bool bold) {
    auto inBlock = [character](int face) { return character >= faces[face].first && character <= faces[face].last; };
    if (inBlock(emoji) && has(emoji, character, bold)) return emoji;  // of other fonts they look thin beside it
    for (int face : order)
      if (has(face, character, bold)) return face;
    for (int face = emoji; face < faceCount; face++)
      if ((face == emoji || inBlock(face)) && has(face, character, bold)) return face;
    return latin;
  }

  float measure(const Letter& letter) {
    TTF_Font* opened = toMeasure(letter.face, letter.bold);
    if (opened && letter.face >= emoji && !letter.character) return float(width(opened, {letter.text})) / measured;
    float sum = opened ? 0 : measured * 0.5f;
    std::string_view rest = letter.text;
    for (bool first = true; opened && !rest.empty(); first = false) {
      char32_t character = takeCharacter(rest);
      int advance = 0;
      // Marks take no room of their own, but for the half of a Thai vowel that stands behind its letter.
      if (first || character == 0x0E33)
        TTF_GlyphMetrics32(opened, character, nullptr, nullptr, nullptr, nullptr, &advance);
      sum += float(advance);
    }
    return sum / measured;
  }

  int width(TTF_Font* opened, std::initializer_list<std::string_view> parts) {
    std::string text;
    for (auto part : parts) text += part;
    int width = 0;
    TTF_SizeUTF8(opened, text.c_str(), &width, nullptr);
    return width;
  }

  /// How much further left than its letter a mark begins: the picture starts there, and not where the pen does.
  int markOverhang(TTF_Font* opened, const Letter& letter) {
    if (letter.character || letter.face > thai) return 0;
    std::string_view rest = letter.text;
    takeCharacter(rest);
    std::string alone = letter.text.substr(0, letter.text.size() - rest.size());
    if (rest.find("\u0E33") != rest.npos) alone += "\u0E32";  // of this vowel only the ring is a mark
    // Marks take no room, so what follows stands in the same place: only the beginning differs.
    return std::max(0, width(opened, {letter.text, "H"}) - width(opened, {alone, "H"}));
  }
};

Letters::Letters(const std::filesystem::path& content) : store_(std::make_unique<Store>()) {
  if (TTF_Init() != 0) log::error("no fonts: {}", TTF_GetError());
  store_->content = content;
  store_->findFiles();
}

Letters::~Letters() {
  store_.reset();  // its fonts are closed first
  TTF_Quit();
}

void Letters::setLanguage(Language language) {
  int first = language == Language::japanese             ? japanese
              : language == Language::korean             ? korean
              : language == Language::chineseTraditional ? traditional
                                                         : simplified;
  auto begin = std::begin(store_->order) + 2, end = begin + 4;  // the four that share their characters
  if (*begin == first) return;
  std::iter_swap(begin, std::find(begin, end, first));
  // Letters already laid out keep what they are; the next layout looks them up anew.
  std::erase_if(store_->ids, [&](auto& entry) {
    int face = store_->letters[entry.second].face;
    return face >= japanese && face <= traditional;
  });
}

std::uint32_t Letters::find(std::string_view cluster, bool bold) {
  auto& store = *store_;
  store.key.assign(1, bold ? 'b' : 'r').append(cluster);
  if (auto known = store.ids.find(store.key); known != store.ids.end()) return known->second;
  Letter letter{std::string(cluster), latin, bold};
  std::string_view rest = cluster;
  char32_t first = takeCharacter(rest);
  if (rest.empty()) letter.character = first;
  letter.face = store.faceFor(first, bold);
  constexpr std::string_view asPicture = "\uFE0F";  // "1" with it is a key, and "❤" a red heart
  if (cluster.find(asPicture) != cluster.npos && store.has(emoji, first, bold)) letter.face = emoji;
  if (letter.face < emoji) {
    // Some pile up marks until they cover the lines above. No word has more than this.
    constexpr int mostMarks = 3;
    for (int marks = 0; marks < mostMarks && !rest.empty(); marks++) takeCharacter(rest);
    letter.text.resize(letter.text.size() - rest.size());
  }
  letter.advance = store.measure(letter);
  store.letters.push_back(std::move(letter));
  return store.ids[store.key] = std::uint32_t(store.letters.size() - 1);
}

float Letters::advance(std::uint32_t letter) const { return store_->letters[letter].advance; }
int Letters::font(std::uint32_t letter) const { return store_->letters[letter].face; }

bool Letters::isMissing(std::uint32_t id) const {
  const Letter& letter = store_->letters[id];
  std::string_view rest = letter.text;
  return !store_->has(letter.face, takeCharacter(rest), letter.bold);
}

float Letters::kerning(std::uint32_t left, std::uint32_t right) {
  auto& store = *store_;
  Letter &a = store.letters[left], &b = store.letters[right];
  auto plain = [](const Letter& letter) {  // figures keep their places, so that a running counter stands still
    char32_t c = letter.character;
    return letter.face == latin && c > ' ' && !(c >= '0' && c <= '9');
  };
  if (!plain(a) || !plain(b)) return 0;
  auto [place, fresh] = store.kernings.try_emplace(std::uint64_t(left) << 32 | right);
  if (TTF_Font* opened = fresh ? store.toMeasure(latin, a.bold) : nullptr) {
    // Between two H nothing hangs over the edges, and H itself draws no neighbour nearer.
    auto width = [&](int& known, std::initializer_list<std::string_view> parts) {
      return known < 0 ? known = store.width(opened, parts) : known;
    };
    place->second = float(store.width(opened, {"H", a.text, b.text, "H"}) - width(a.betweenH, {"H", a.text, "H"}) -
                          width(b.betweenH, {"H", b.text, "H"}) + width(store.twoH[a.bold], {"HH"})) /
                    measured;
  }
  return place->second;
}

LetterImage Letters::draw(std::uint32_t id, int pixels, int outline) {
  const Letter& letter = store_->letters[id];
  LetterImage image;
  TTF_Font* opened = store_->toDraw(letter.face, letter.bold, pixels, outline);
  if (!opened) return image;
  std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
      TTF_RenderUTF8_Blended(opened, letter.text.c_str(), {255, 255, 255, 255}), SDL_FreeSurface);
  if (!surface) return image;  // a letter without pixels, such as a space

  // Only the part that has pixels is kept.
  auto at = [&](int x, int y) {
    auto row = static_cast<const Uint8*>(surface->pixels) + y * surface->pitch;
    return std::uint8_t(reinterpret_cast<const Uint32*>(row)[x] >> 24);
  };
  int left = surface->w, right = -1, top = surface->h, bottom = -1;
  for (int y = 0; y < surface->h; y++)
    for (int x = 0; x < surface->w; x++)
      if (at(x, y)) {
        left = std::min(left, x);
        right = std::max(right, x);
        top = std::min(top, y);
        bottom = std::max(bottom, y);
      }
  if (right < 0) return image;
  image.width = right - left + 1;
  image.height = bottom - top + 1;
  image.coverage.reserve(size_t(image.width) * image.height);
  for (int y = top; y <= bottom; y++)
    for (int x = left; x <= right; x++) image.coverage.push_back(at(x, y));

  // The surface starts at the pen, or further left when the letter hangs over.
  int overhang = 0;
  std::string_view rest = letter.text;
  if (letter.face < scripts)
    TTF_GlyphMetrics32(opened, takeCharacter(rest), &overhang, nullptr, nullptr, nullptr, nullptr);
  int baseline = TTF_FontAscent(opened) - outline;  // it counts the outline twice
  overhang = std::min(overhang, 0) - store_->markOverhang(opened, letter);
  image.corner = {float(left + overhang - outline), float(baseline - bottom - 1)};
  return image;
}

}  // namespace engine
