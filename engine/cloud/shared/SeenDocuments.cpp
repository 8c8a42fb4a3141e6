/*
 * Remembers what one transaction has read and written, and which paths earlier ones of its kind
 * have read. begin() loads the habit of the kind, toFetch() hands it out with the first path that
 * is not known, know() and write() fill the memory, and end() turns the reads into the new habit.
 */
#include "engine/cloud/shared/SeenDocuments.h"

namespace engine::cloud::shared {

// A path without a slash is its own parent.
static std::string_view parentOf(std::string_view path) {
  return path.substr(0, std::min(path.rfind('/'), path.size()));
}

void SeenDocuments::begin(std::string_view kind) {
  kind_ = kind;
  documents_.clear(), collections_.clear(), read_.clear(), ahead_.clear();
  if (auto found = habits_.find(kind_); !kind_.empty() && found != habits_.end()) ahead_ = found->second;
}

void SeenDocuments::end(bool isDone) {
  constexpr std::size_t most = 40;
  // A transaction that was rolled back teaches nothing.
  if (isDone && !kind_.empty() && !read_.empty()) {
    // Those of a kind come in turns: what this one did not want is kept for a while.
    auto& habit = habits_[kind_];
    // What was read now stands in front, older paths follow, and the cut at 40 drops those from
    // the end.
    for (auto& path : habit)
      if (std::find(read_.begin(), read_.end(), path) == read_.end()) read_.push_back(std::move(path));
    if (read_.size() > most) read_.resize(most);
    habit = std::move(read_);
  }
  documents_.clear(), collections_.clear(), read_.clear(), ahead_.clear();
}

void SeenDocuments::read(std::string_view path) {
  auto has = [&](std::string_view one) { return std::find(read_.begin(), read_.end(), one) != read_.end(); };
  // A document whose collection is already noted adds nothing, since the collection brings it.
  if (!has(path) && !has(parentOf(path))) read_.emplace_back(path);
}

std::optional<std::optional<std::string>> SeenDocuments::document(std::string_view path) const {
  if (auto found = documents_.find(path); found != documents_.end()) return found->second;
  auto all = collections_.find(parentOf(path));
  if (all == collections_.end()) return {};
  // In a collection that is known, a missing document is known not to exist, and no trip is
  // needed.
  auto one = all->second.find(path);
  return one == all->second.end() ? std::optional<std::string>() : std::optional(one->second);
}

const SeenDocuments::List* SeenDocuments::collection(std::string_view path) const {
  auto found = collections_.find(path);
  return found == collections_.end() ? nullptr : &found->second;
}

std::vector<std::string> SeenDocuments::toFetch(std::string_view path) {
  // Who reads the third document of a small collection will read them all. Those at the top are as large as the game.
  constexpr int few = 3;
  std::string_view parent = parentOf(path);
  auto isSibling = [&](std::string_view one) { return parentOf(one) == parent; };
  // The caller has noted `path` before, so it counts itself: after A/b/C/1 and A/b/C/2, asking for
  // A/b/C/3 fetches A/b/C.
  if (!isCollection(path) && isCollection(parent) && parent.find('/') != parent.npos &&
      std::count_if(read_.begin(), read_.end(), isSibling) >= few) {
    path = parent;
    read(path);
  }
  auto all = std::exchange(ahead_, {});
  if (std::find(all.begin(), all.end(), path) == all.end()) all.emplace_back(path);
  return all;
}

void SeenDocuments::write(std::string_view path, std::optional<std::string> json) {
  // Only a collection known in full is changed; starting one here would make it look complete.
  if (auto all = collections_.find(parentOf(path)); all != collections_.end()) {
    if (json)
      all->second.insert_or_assign(std::string(path), *json);
    else if (auto one = all->second.find(path); one != all->second.end())
      all->second.erase(one);
  }
  documents_[std::string(path)] = std::move(json);
}

bool SeenDocuments::forget() { return habits_.erase(kind_) > 0; }

}  // namespace engine::cloud::shared
