/*
 * Reads size, border and pivot from the root element of SVG files and keeps one Picture for each
 * path asked for. Both get() write the path into the shared key, from which find() looks it up and
 * reads the file on the first request only. A file that fails gives a Picture marked as missing,
 * so callers always receive one. checkPicture() stands apart: it keeps nothing and lists the
 * faults of a single file with their lines.
 */
#include "engine/draw/Pictures.h"

#include <charconv>
#include <fstream>
#include <iterator>

#include <pugixml.hpp>

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

/// Numbers of a list such as "0 0 48 48"; ends at the first thing that is none.
std::vector<float> numbers(std::string_view text) {
  std::vector<float> found;
  const char* at = text.data();
  const char* end = at + text.size();
  for (;;) {
    while (at < end && (*at == ' ' || *at == ',' || *at == '\t' || *at == '\n')) at++;
    float value;
    auto [next, error] = std::from_chars(at, end, value);
    // Parsing stops right behind a number, so "48px" gives 48 and the next round ends at the "p".
    // The end of the text leaves by the same way.
    if (error != std::errc()) return found;
    found.push_back(value);
    at = next;
  }
}

bool readHead(const pugi::xml_node& root, Picture& picture) {
  auto width = numbers(root.attribute("width").value()), height = numbers(root.attribute("height").value());
  auto box = numbers(root.attribute("viewBox").value());
  // Width and height count only together; with one of them absent, the last two numbers of the
  // viewBox are the size.
  if (!width.empty() && !height.empty())
    picture.size = {width[0], height[0]};
  else if (box.size() == 4)
    picture.size = {box[2], box[3]};
  auto border = numbers(root.attribute("data-border").value());
  // A single number holds for all four sides: "8" becomes 8, 8, 8, 8. Two or three numbers leave
  // the border as it was.
  if (border.size() == 1) border.resize(4, border[0]);
  if (border.size() == 4) picture.border = {border[0], border[1], border[2], border[3]};
  auto pivot = numbers(root.attribute("data-pivot").value());
  if (pivot.size() == 2) picture.pivot = {pivot[0], pivot[1]};
  return std::string_view(root.name()) == "svg" && picture.size.x > 0 && picture.size.y > 0;
}

}  // namespace

struct Pictures::Store {
  std::filesystem::path content;
  std::unordered_map<std::string, std::unique_ptr<Picture>> all;
  std::string key;  // kept between calls, so that a look-up allocates nothing

  /// Empty for a path that leads out of the folder: some come from downloaded sheets.
  std::filesystem::path file(std::string_view path) const {
    return inside(content, std::string(path) + ".svg").value_or("");
  }

  void read(Picture& picture) const {
    // The path is taken out first, because the reset on the next line would lose it. The object
    // itself stays where it is, so references handed out by get() see the new values.
    std::string path = std::move(picture.path);
    picture = {};
    picture.path = std::move(path);
    pugi::xml_document document;
    auto result = document.load_file(file(picture.path).c_str());
    if (result && readHead(document.document_element(), picture)) return;
    if (result.status == pugi::status_file_not_found)
      log::error("there is no picture {}", picture.path);
    else
      log::error("the picture {} cannot be read: {}", picture.path, result ? "no size" : result.description());
    picture.missing = true;
    // readHead() may have set a size or border before it failed, so both are overwritten here.
    picture.size = {64, 64};
    picture.border = {};
  }

  const Picture& find() {
    // The map holds pointers, so a Picture keeps its address when the map grows. Failed ones stay
    // in it too, and their error is logged once and not at each request.
    auto& place = all[key];
    if (!place) {
      place = std::make_unique<Picture>();
      place->path = key;
      read(*place);
    }
    return *place;
  }
};

Pictures::Pictures(World& world) : store_(std::make_unique<Store>()) {
  store_->content = world.device().contentFolder();
}
Pictures::~Pictures() = default;

const Picture& Pictures::get(std::string_view atlas, std::string_view name) {
  store_->key.assign(atlas).append("/").append(name);
  return store_->find();
}

const Picture& Pictures::get(std::string_view path) {
  store_->key.assign(path);
  return store_->find();
}

// Makes no entry and reads no picture. What is already known decides without a look at the disk,
// so a file added after a failed get() counts as absent until reload().
bool Pictures::has(std::string_view path) {
  store_->key.assign(path);
  auto known = store_->all.find(store_->key);
  if (known != store_->all.end()) return !known->second->missing;
  std::error_code error;
  return std::filesystem::is_regular_file(store_->file(path), error);
}

bool Pictures::hasAtlas(std::string_view atlas) {
  std::error_code error;
  auto folder = inside(store_->content, atlas);
  return folder && std::filesystem::is_directory(*folder, error);
}

void Pictures::reload() {
  for (auto& [path, picture] : store_->all) store_->read(*picture);
}

std::vector<std::string> checkPicture(const std::string& file) {
  std::vector<std::string> faults;
  std::ifstream stream(file, std::ios::binary);
  std::string text((std::istreambuf_iterator<char>(stream)), {});
  auto fault = [&](std::ptrdiff_t offset, std::string what) {
    auto line = 1 + std::count(text.begin(), text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, text.size()), '\n');
    faults.push_back(fmt::format("{}:{}: {}", file, line, what));
  };
  if (!stream.is_open()) return {file + ": cannot be opened"};

  pugi::xml_document document;
  auto result = document.load_buffer(text.data(), text.size());
  if (!result) {
    fault(result.offset, result.description());
    return faults;
  }
  Picture picture;
  if (!readHead(document.document_element(), picture)) fault(0, "it needs <svg> with a width and a height");
  // Opposite sides are added up: on a width of 64, 32 and 32 still fit, while 30 and 40 are a
  // fault.
  if (picture.border.x + picture.border.w > picture.size.x || picture.border.y + picture.border.h > picture.size.y)
    fault(0, "data-border is wider than the picture");

  // What the reader knows. It skips everything else without a word.
  static const std::set<std::string_view> shapes = {
      "svg",      "g",       "defs",           "path",           "rect", "circle", "ellipse", "line",
      "polyline", "polygon", "linearGradient", "radialGradient", "stop", "title",  "desc"};
  struct Walker : pugi::xml_tree_walker {
    std::function<void(pugi::xml_node&)> call;
    bool for_each(pugi::xml_node& node) override {
      if (node.type() == pugi::node_element) call(node);
      // To return false would end the whole traversal, so it goes on after a fault and one run
      // reports them all.
      return true;
    }
  } walker;
  walker.call = [&](pugi::xml_node& node) {
    std::string_view name = node.name();
    auto offset = node.offset_debug();
    if (!shapes.contains(name)) fault(offset, fmt::format("<{}> is not drawn", name));
    // An absent attribute reads as empty text, so a gradient that doesn't name its units is
    // reported as well.
    if (name.ends_with("Gradient") && std::string_view(node.attribute("gradientUnits").value()) != "userSpaceOnUse")
      fault(offset, "a gradient needs gradientUnits=\"userSpaceOnUse\"");
    for (const char* attribute : {"clip-path", "mask", "filter", "class"})
      if (node.attribute(attribute)) fault(offset, fmt::format("{} is ignored", attribute));
  };
  document.traverse(walker);
  return faults;
}

}  // namespace engine
