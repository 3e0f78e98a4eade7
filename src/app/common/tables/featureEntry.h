// Lists to which each feature contributes from its own files: the buttons of the main screen, the
// screens that items open, the commands of developers.
//
//   const FeatureEntry<MainButton> button({.key = "arena", .view = "arenaView"});
//
// An entry is in the list for as long as it exists: at namespace scope, for the whole run.
#pragma once

#include <utility>
#include <vector>

template <class T>
class FeatureEntry {
 public:
  explicit FeatureEntry(T value) : value_(std::move(value)), next_(std::exchange(first_, this)) {}
  ~FeatureEntry() {
    FeatureEntry** at = &first_;
    while (*at != this) at = &(*at)->next_;
    *at = next_;
  }
  FeatureEntry(const FeatureEntry&) = delete;
  FeatureEntry& operator=(const FeatureEntry&) = delete;

  // Returns all entries, in no particular order.
  static std::vector<const T*> all() {
    std::vector<const T*> values;
    for (const FeatureEntry* e = first_; e; e = e->next_) values.push_back(&e->value_);
    return values;
  }

 private:
  T value_;
  FeatureEntry* next_;
  inline static constinit FeatureEntry* first_ = nullptr;
};
