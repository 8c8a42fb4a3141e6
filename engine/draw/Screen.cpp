/*
 * Draws a world's drawables with one shader program, into the window or into a framebuffer for
 * shots. A frame collects and sorts the drawables, lets them put triangles into the batch, and the
 * batch hands these to `submit`, which uploads and draws them. The textures share in that path:
 * they can flush the batch halfway, and they tell whether a picture is still unpainted. In that
 * case a window frame may be held back, while a shot waits. The drawing context has to be current
 * throughout.
 */
#include "engine/draw/Screen.h"

#include <ctime>
#include <stdexcept>

#include <GLES3/gl3.h>
#include <SDL_image.h>

#include "engine/device/Device.h"
#include "engine/draw/Batch.h"
#include "engine/draw/Context.h"
#include "engine/draw/Drawables.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

/// For pictures that are seen for the first time: within a frame, which has time left; then by keeping the last one.
constexpr std::chrono::milliseconds shortWait(8);
// Incomplete frames in a row that may be held back for a picture: the sixteenth is shown with
// whatever stands in.
constexpr int mostHeld = 15;

// Positions arrive in pixels from the lower left corner: on a screen 1280 wide, 640 becomes 0 in
// the range from -1 to 1 that the driver draws. The location numbers must match the fields that
// `Store` describes.
constexpr const char* vertexShader = R"(#version 300 es
layout(location = 0) in highp vec2 at;
layout(location = 1) in highp vec2 part;
layout(location = 2) in highp vec4 page;
layout(location = 3) in mediump vec4 color;
layout(location = 4) in mediump vec4 fill;
uniform highp vec2 screen;
out highp vec3 place;
out mediump vec4 tint;
out mediump vec4 cover;
out mediump float grey;
void main() {
  gl_Position = vec4(at / screen * 2.0 - 1.0, 0.0, 1.0);
  place = vec3(part, page.x);
  tint = color;
  cover = fill;
  grey = page.y / 255.0;
})";

// Colours in textures are multiplied by their alpha.
constexpr const char* pixelShader = R"(#version 300 es
precision mediump float;
uniform mediump sampler2DArray pages;
in highp vec3 place;
in vec4 tint;
in vec4 cover;
in float grey;
out vec4 color;
void main() {
  vec4 pixel = texture(pages, place);
  vec3 shown = mix(pixel.rgb * tint.rgb, cover.rgb * pixel.a, cover.a);
  shown = mix(shown, vec3(dot(shown, vec3(0.299, 0.587, 0.114))), grey);
  color = vec4(shown, pixel.a) * tint.a;
})";

unsigned compile(unsigned kind, const char* source) {
  unsigned shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  int good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (good) return shader;
  char text[1024] = "";
  glGetShaderInfoLog(shader, sizeof text, nullptr, text);
  throw std::runtime_error(fmt::format("the driver refuses a shader: {}", text));
}

// Counts the processor time of this thread, so sleeping and waiting for other threads do not show
// in the times. A lap ends one measurement and begins the next; 2,500,000 nanoseconds come out as
// 2500.
struct Clock {
  static std::int64_t now() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1'000'000'000 + time.tv_nsec;
  }
  std::int64_t last = now();
  float lap() {
    std::int64_t before = std::exchange(last, now());
    return float(last - before) * 1e-3f;
  }
};

}  // namespace

struct Screen::Store {
  World& world;
  DrawTimes times;
  unsigned program = 0, vertices = 0, corners = 0, layout = 0;
  unsigned frame = 0, picture = 0;  // a framebuffer of our own
  int frameWidth = 0, frameHeight = 0;
  int held = 0;  // frames in a row that were not shown
  Clock sincePicture;
  float usual = 0;  // of this thread's work between two pictures, in microseconds
  bool left = false;
  Vec2 size;
  std::unique_ptr<Textures> textures;
  std::unique_ptr<Batch> batch;

  explicit Store(World& w) : world(w) {
    ensureDrawingContext();
    program = glCreateProgram();
    unsigned shaders[] = {compile(GL_VERTEX_SHADER, vertexShader), compile(GL_FRAGMENT_SHADER, pixelShader)};
    for (unsigned shader : shaders) glAttachShader(program, shader);
    glLinkProgram(program);
    for (unsigned shader : shaders) glDeleteShader(shader);

    glGenVertexArrays(1, &layout);
    // The vertex array remembers the index buffer bound while it is bound itself, so it comes
    // first. The binding of the vertex buffer is not part of it, which is why `draw` binds that
    // one again.
    glBindVertexArray(layout);
    glGenBuffers(1, &vertices);
    glGenBuffers(1, &corners);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, corners);
    using Point = Batch::Point;
    auto field = [](unsigned index, int count, unsigned kind, bool normal, size_t offset) {
      glEnableVertexAttribArray(index);
      glVertexAttribPointer(index, count, kind, normal, sizeof(Point), reinterpret_cast<const void*>(offset));
    };
    field(0, 2, GL_FLOAT, false, offsetof(Point, x));
    field(1, 2, GL_UNSIGNED_SHORT, true, offsetof(Point, u));
    field(2, 4, GL_UNSIGNED_BYTE, false, offsetof(Point, page));
    field(3, 4, GL_UNSIGNED_BYTE, true, offsetof(Point, color));
    field(4, 4, GL_UNSIGNED_BYTE, true, offsetof(Point, fill));

    // The batch needs the textures, so it is made second. The callback looks `batch` up when it
    // runs, and must not run before that.
    textures =
        std::make_unique<Textures>(world.device().contentFolder(), world.part<Fonts>(), [this] { batch->flush(); });
    batch = std::make_unique<Batch>(*textures,
                                    [this](auto points, auto order, auto pieces) { submit(points, order, pieces); });
  }

  ~Store() {
    // Done by hand, because members would go only after this body, when the program and the
    // buffers are deleted already.
    textures.reset();
    glDeleteFramebuffers(1, &frame);
    glDeleteRenderbuffers(1, &picture);
    glDeleteVertexArrays(1, &layout);
    glDeleteBuffers(1, &vertices);
    glDeleteBuffers(1, &corners);
    glDeleteProgram(program);
  }

  // Relies on the program and the vertex array that `draw` has bound. It can run several times in
  // a frame, so the times add up. A piece is a stretch of indices with one texture and costs one
  // call: a `first` of 6 starts at byte 24.
  void submit(std::span<const Batch::Point> points, std::span<const std::uint32_t> order,
              std::span<const Batch::Piece> pieces) {
    Clock clock;
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(points.size_bytes()), points.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(order.size_bytes()), order.data(), GL_STREAM_DRAW);
    for (auto& piece : pieces) {
      textures->bind(piece.texture);
      glDrawElements(GL_TRIANGLES, GLsizei(piece.count), GL_UNSIGNED_INT,
                     reinterpret_cast<const void*>(piece.first * sizeof(std::uint32_t)));
    }
    times.submit += clock.lap();
    times.calls += int(pieces.size());
    times.triangles += int(order.size() / 3);
  }

  /// A frame that has worked far more than others, as one that builds a screen, is not drawn on top of that.
  bool leavesItToTheNext() {
    constexpr float much = 3000, moreThanUsual = 4, share = 0.1f;
    float worked = sincePicture.lap();
    // With a usual 1000, a frame of 5000 is left out, being above 3000 and above 4 times 1000.
    // `left` then forces the next one through, so two in a row are never skipped, and the skipped
    // one does not raise the average.
    left = !left && worked > much && worked > moreThanUsual * usual;
    if (!left) usual += (worked - usual) * share;
    return left;
  }

  /// False when the frame lacks a picture, so that the one before it should stay. `complete`: it waits for them all.
  bool draw(bool complete) {
    times = {};
    Clock clock;
    size = world.device().screenSize();
    if (size.x < 1 || size.y < 1) return true;
    auto& drawables = world.part<Drawables>();
    drawables.collect();
    times.collect = clock.lap();
    drawables.sort();
    times.sort = clock.lap();

    glViewport(0, 0, int(size.x), int(size.y));
    // Clearing obeys the scissor, so one left on would keep part of the old picture.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glClearColor(0, 0, 0, 1);
    glUseProgram(program);
    glUniform2f(glGetUniformLocation(program, "screen"), size.x, size.y);
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glActiveTexture(GL_TEXTURE0);
    clock.lap();

    auto& cameras = world.part<Cameras>();
    // Indexed by the value of `View`, so the order has to match it.
    Lens lenses[] = {cameras.lens(View::battle), cameras.lens(View::interface)};
    auto build = [&](Textures::Unpainted how) {
      glClear(GL_COLOR_BUFFER_BIT);
      textures->startFrame(size.x / visibleDesign(size).x, world.time().real, how);
      batch->startFrame(size);
      for (auto& entry : drawables.entries()) {
        batch->start(lenses[int(entry.view)]);
        guarded("draw", [&] { entry.drawable->draw(*batch); });
        batch->finish();
      }
      return !textures->lacks();
    };
    // A shot builds twice when something is unpainted: first to ask for it, then to await it.
    if (complete) {
      if (!build(Textures::Unpainted::ask)) build(Textures::Unpainted::await);
    } else if (!build(Textures::Unpainted::standIn)) {
      // A window frame waits at most 8 milliseconds, and builds again only if the wait succeeded.
      // Held frames return before the flush.
      bool all = textures->wait(shortWait) && build(Textures::Unpainted::standIn);
      if (!all && held++ < mostHeld) return false;
    }
    held = 0;
    batch->flush();
    // Submits happen within this lap and are taken out: 900 with 200 of submitting leaves 700.
    times.build = clock.lap() - times.submit;
    times.drawables = int(drawables.entries().size());
    return true;
  }

  Pixels shot() {
    Vec2 wanted = world.device().screenSize();
    int width = std::max(int(wanted.x), 1), height = std::max(int(wanted.y), 1);
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    if (!frame) {
      glGenFramebuffers(1, &frame);
      glGenRenderbuffers(1, &picture);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    if (width != frameWidth || height != frameHeight) {
      glBindRenderbuffer(GL_RENDERBUFFER, picture);
      glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width, height);
      glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, picture);
      frameWidth = width, frameHeight = height;
    }
    draw(true);
    Pixels made{width, height, std::vector<std::uint8_t>(size_t(width) * height * 4)};
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, made.bytes.data());
    // The binding found at the start comes back, or the next window frame would be drawn into
    // memory.
    glBindFramebuffer(GL_FRAMEBUFFER, unsigned(before));
    for (int low = 0, high = height - 1; low < high; low++, high--) {  // the lower row comes first from there
      auto row = [&](int y) { return made.bytes.begin() + std::ptrdiff_t(y) * width * 4; };
      std::swap_ranges(row(low), row(low + 1), row(high));
    }
    return made;
  }
};

Screen::Screen(World& world) : store_(std::make_unique<Store>(world)) {}
Screen::~Screen() = default;
bool Screen::draw() {
  bool shown = !store_->leavesItToTheNext() && store_->draw(false);
  // Also after a frame that was skipped, so its heavy work is not counted twice.
  store_->sincePicture.lap();
  return shown;
}
Pixels Screen::shot() { return store_->shot(); }
const DrawTimes& Screen::times() const { return store_->times; }
Textures::Use Screen::textures() const { return store_->textures->use(); }

void Screen::reload() {
  store_->world.part<Pictures>().reload();
  store_->textures->reload();
}

bool Screen::save(const std::filesystem::path& file) {
  Pixels pixels = shot();
  // The surface borrows the pixels and does not copy them; declared later, it is freed before
  // them.
  std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.bytes.data(), pixels.width, pixels.height, 32, pixels.width * 4,
                                         SDL_PIXELFORMAT_RGBA32),
      SDL_FreeSurface);
  if (surface && IMG_SavePNG(surface.get(), file.c_str()) == 0) return true;
  log::error("the picture of the screen cannot be written to {}: {}", file.string(), SDL_GetError());
  return false;
}

}  // namespace engine
