// What the operators do in their cloud, for scripts: look at what is stored, and change it while the game runs. Each
// takes the frames until its answer.
#include "engine/cloud/Answered.h"
#include "engine/cloud/Cloud.h"
#include "engine/cloud/Documents.h"
#include "engine/cloud/Live.h"
#include "engine/frame/World.h"
#include "engine/value/Json.h"

namespace engine::cloud {
namespace {

// The three commands below reach the cloud through here, by way of the world their driver runs in.
Backend& cloudOf(Driver& driver) { return driver.world().part<Cloud>().backend(); }

// Waits for the collection to be read, then answers one line per document: its id, a space and its
// fields as JSON.
const DriverCommand documents("documents COLLECTION\nwhat the cloud holds in a collection",
                              [](Driver& driver, Words words) -> Answer {
                                std::vector<std::string> lines;
                                for (auto& found : answered(driver, cloudOf(driver).documents().find(words.next())))
                                  lines.push_back(fmt::format("{} {}", found.id, toJson(std::move(found.fields))));
                                return lines;
                              });

const DriverCommand document(
    "document PATH [FIELDS-TO-MERGE]\na document of the cloud; with fields these are merged into it",
    [](Driver& driver, Words words) -> Answer {
      // The path has to be taken off first, because whatever words are left after it are the JSON
      // to merge.
      std::string path = words.next();
      if (!words.empty()) answered(driver, cloudOf(driver).documents().merge(path, fromJson(words.rest()).map()));
      // Read once the merge has been answered, so the reply shows the whole document as it now
      // stands, not just the fields sent.
      auto fields = answered(driver, cloudOf(driver).documents().get(path));
      return fields ? toJson(std::move(*fields)) : "absent";
    });

// Unlike the merge above, JSON given here replaces the value as a whole; without it the command
// just reads.
const DriverCommand live("live PATH [JSON]\na value that all games hear of; with JSON, what its operators would change",
                         [](Driver& driver, Words words) -> Answer {
                           std::string path = words.next();
                           if (!words.empty())
                             answered(driver, cloudOf(driver).live().set(path, fromJson(words.rest())));
                           return answered(driver, cloudOf(driver).live().get(path)).value_or("absent");
                         });

}  // namespace
}  // namespace engine::cloud
