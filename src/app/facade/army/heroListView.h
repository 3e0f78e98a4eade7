// Heroes side by side, one of them chosen.
#pragma once

#include "app/common/widgets/lists/dynamicScroll.h"

class heroListView : public dynamicScroll {
 public:
  // Records {id, lv, star} in their order; one with `isRecommended` or `isAppointed` is marked.
  // One who `isMissing` is grey; `note` tells something else about him.
  void setHeroes(const Table& heroes, const Table& chosen = {});
  // Hears the record that the player taps.
  void setHandle(Fn<void(const Table& hero)> chosen) { handle_ = std::move(chosen); }
  const Table& chosen() const { return chosen_; }
  static int idOf(const Value& hero);

 private:
  void refresh();
  Ref<Node> cell(const Value& hero, Node* reused);

  Table heroes_, chosen_;
  Fn<void(const Table&)> handle_;
};
