// sheetpack CONTENT [OUT]: checks the sheets and texts of a content folder with the game's own tables, and packs them:
// OUT/storage/LIVE is what the local cloud serves, OUT/export what the game is shipped with, OUT/missing which texts
// each language lacks. Equal content gives equal bytes, and a file that would not change is not touched. Without OUT it
// prints what the stages ask for and give, and which numbers nobody reads.
#include <charconv>
#include <iostream>

#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/core/text/Base64Zip.h"
#include "tools/sheetpack/BoostReport.h"
#include "tools/sheetpack/Checks.h"
#include "tools/sheetpack/Packer.h"
#include "tools/sheetpack/StageReport.h"
#include "tools/sheetpack/Unread.h"

namespace {

using namespace sheetpack;
using engine::Map;

void writeChanged(const std::filesystem::path& file, const std::string& content) {
  if (engine::readFile(file) != content) engine::replaceFile(file, content);
}

void write(const std::filesystem::path& out, const Map& pack) {
  Map md5;
  for (auto& [name, text] : pack) md5.set(name, Base64Zip::MD5Hash(text.text()));
  // The version only has to differ when the sheets do, and to fit into every reader's numbers.
  std::string digest = Base64Zip::MD5Hash(engine::toJson(md5));
  std::uint64_t version = 0;
  std::from_chars(digest.data(), digest.data() + 13, version, 16);

  std::filesystem::path live = out / "storage" / "LIVE";
  std::filesystem::create_directories(live);
  for (auto& entry : std::filesystem::directory_iterator(live))
    if (auto name = entry.path().filename().string(); name != "SheetVersion" && !pack.contains(name))
      std::filesystem::remove_all(entry.path());
  for (auto& [name, text] : pack) writeChanged(live / name, text.text());
  writeChanged(live / "SheetVersion", engine::toJson(Map{{"Version", version}, {"SheetList", md5}}));
  writeChanged(out / "export", Base64Zip::Zip(engine::toJson(pack)) + "\n");
}

/// What a language lacks shows in English. The list has the form of a text file: translate it and move its lines there.
void listMissing(const std::filesystem::path& out, const Sources& texts) {
  std::filesystem::create_directories(out / "missing");
  for (auto& [language, source] : texts) {
    std::string list;
    for (std::size_t row : source.missing) list += Source::Line(source.rows[row]);
    auto file = out / "missing" / (language + ".tsv");
    writeChanged(file, list);
    if (!list.empty())
      std::cout << fmt::format("{}: {} texts are missing and show in English: {}\n", language, source.missing.size(),
                               file.string());
  }
}

int run(const char* out) {
  Mistakes mistakes;
  Sources sheets = ReadSheets(content, mistakes), texts = ReadTexts(content, mistakes);
  Map pack = Pack(sheets, texts, mistakes);
  for (auto& mistake : mistakes.All()) std::cerr << mistake << '\n';
  if (!mistakes.All().empty()) return 1;
  if (out) {
    write(out, pack);
    listMissing(out, texts);
  } else {
    PrintStages(*Excel::SheetList::Inst);
    PrintLastingBoosts(*Excel::SheetList::Inst);
    std::cout << "\nNobody reads these constants and columns; their sheets say so:\n";
    for (auto& name : FindUnread(content.parent_path() / "game")) std::cout << name << '\n';
  }
  return 0;
}

}  // namespace

int main(int count, char** words) {
  if (count != 2 && count != 3) {
    std::cerr << "usage: sheetpack CONTENT [OUT]\n";
    return 2;
  }
  try {
    content = words[1];
    return run(count == 3 ? words[2] : nullptr);
  } catch (const std::exception& error) {
    std::cerr << "sheetpack: " << error.what() << '\n';
    return 1;
  }
}
