#pragma once
// Data that templates name by a path of their own: "spine/hero" is content/spine/hero.puppet.xml for a puppet.
#include <filesystem>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"
#include "engine/motion/Problem.h"
#include "engine/templates/Element.h"

namespace engine {

/// `world.part<DataFiles<PuppetData>>()`. T has a `kind` ("puppet") and is made from (World&, const Element&, const
/// Problem&).
template <class T>
class DataFiles {
 public:
  explicit DataFiles(World& world) : world_(world) {}

  /// The file as it is on disk now: whoever holds an older one keeps it. Never none: what is missing or broken is
  /// logged once and has nothing in it.
  std::shared_ptr<const T> get(const std::string& path) {
    Known& known = read(path);
    if (!known.said)
      for (auto& problem : known.problems) log::warning("{}", problem);
    known.said = true;
    return known.data;
  }
  const std::vector<std::string>& problems(const std::string& path) { return read(path).problems; }

 private:
  struct Known {
    std::shared_ptr<const T> data;
    std::filesystem::file_time_type written;
    std::vector<std::string> problems;
    bool said = false;
  };

  Known& read(const std::string& path) {
    std::string name = path + "." + T::kind;
    // Empty for a path that leads out of the folder: some come from downloaded sheets.
    auto file = inside(world_.device().contentFolder(), name + ".xml").value_or("");
    std::error_code missing;
    auto written = std::filesystem::last_write_time(file, missing);
    Known& known = known_[path];
    if (known.data && (missing || known.written == written)) return known;
    known = {nullptr, written, {}, false};
    std::string problem;
    auto found = readTemplate(file, name, problem);
    if (!found) known.problems.push_back(problem);
    Element none;
    known.data =
        std::make_shared<const T>(world_, found ? found->root : none, [&](const Element& where, std::string_view what) {
          known.problems.push_back(fmt::format("{}:{}: {}", name, where.line, what));
        });
    return known;
  }

  World& world_;
  std::unordered_map<std::string, Known> known_;
};

/// Reads an attribute when there is one; a value that does not fit is a problem.
template <class T>
bool readAttribute(const Element& from, std::string_view name, T& to, const Problem& problem) {
  auto text = from.attribute(name);
  if (!text) return false;
  bool fits = readSetting(*text, to);
  if (!fits) problem(from, fmt::format("{} cannot be \"{}\"", name, *text));
  return fits;
}

/// Reports attributes that the element does not know: mostly typing errors.
inline void checkAttributes(const Element& from, std::initializer_list<std::string_view> known,
                            const Problem& problem) {
  for (auto& [name, value] : from.attributes)
    if (std::find(known.begin(), known.end(), name) == known.end())
      problem(from, fmt::format("<{}> has no {}", from.tag, name));
}

}  // namespace engine
