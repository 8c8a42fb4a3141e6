// Building every table and the English texts, beside merely reading and splitting the same files: SheetList_bench
// [DATA]
#include "game/tables/sheets/SheetList.h"

#include <time.h>

#include <cstdio>

#include "engine/device/Files.h"
#include "engine/frame/Log.h"
#include "engine/value/Value.h"
#include "game/core/text/Base64Zip.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LanguageList.h"

namespace {

// CPU time of the calling thread, so waiting for the disk or for other programs is not counted;
// only the difference of two calls has a meaning.
double Milliseconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e3 + double(now.tv_nsec) * 1e-6;
}

/// All sheets, and the texts of one language: what a start reads.
engine::Map ReadFiles(const std::filesystem::path& folder) {
  engine::Map pack;
  for (auto& file : std::filesystem::directory_iterator(folder)) {
    std::string name = file.path().filename().string();
    if (name != "SheetVersion" && (name == "EN" || !Excel::LanguageFrom(name)))
      pack.set(name, *engine::readFile(file.path()));
  }
  return pack;
}

// The baseline: unpacks each sheet and copies each cell into a string, with no conversion and no
// tables. Returning the count gives the work a visible result.
std::size_t Split(const engine::Map& pack) {
  std::size_t cells = 0;
  for (auto& [name, packed] : pack) {
    std::string text = Base64Zip::UnZip(packed.text());
    std::vector<std::string> all;
    std::string_view rest = text;
    // The view shrinks past each tab. The last cell has no tab behind it and is added after the
    // loop, so "a\tb" gives 2 cells and an empty text gives 1.
    for (std::size_t tab; (tab = rest.find('\t')) != rest.npos; rest.remove_prefix(tab + 1))
      all.emplace_back(rest.substr(0, tab));
    all.emplace_back(rest);
    cells += all.size();
  }
  return cells;
}

}  // namespace

int main(int count, char** words) {
  std::filesystem::path data = count > 1 ? std::filesystem::path(words[1]) : engine::programFolder() / "data";
  double building = 0, splitting = 0;
  std::size_t cells = 0;
  constexpr int rounds = 50;
  for (int i = 0; i < rounds; i++) {
    double start = Milliseconds();
    cells = Split(ReadFiles(data / "storage" / "LIVE"));
    double middle = Milliseconds();
    // The files are read anew for this half, so both times contain the reading and their ratio
    // compares like with like.
    engine::Map pack = ReadFiles(data / "storage" / "LIVE");
    Excel::SheetList tables(pack);
    auto texts = Excel::TableReader::Read<Excel::LanguageDic>(Base64Zip::UnZip(pack["EN"].text()));
    splitting += middle - start;
    // The clock is read while tables and texts still live, so taking them down is not part of the
    // time.
    building += Milliseconds() - middle;
  }
  std::printf("%zu cells: tables %.2f ms, reading and splitting %.2f ms, ratio %.2f\n", cells, building / rounds,
              splitting / rounds, building / splitting);
}
