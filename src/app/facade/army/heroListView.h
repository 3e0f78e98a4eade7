// A row of heroes, one of whom is chosen.
#pragma once

#include "app/common/widgets/lists/dynamicScroll.h"

class heroListView : public dynamicScroll {
 public:
  // Shows records {id, lv, star} in the given order. `isRecommended` and `isAppointed` mark a hero,
  // `isMissing` greys the hero out, and `note` is a text for a hero without a mark.
  void setHeroes(const Table& heroes, const Table& chosen = {});
  // Called with the record of the hero that the player taps.
  void setHandle(Fn<void(const Table& hero)> chosen) { handle_ = std::move(chosen); }
  const Table& chosen() const { return chosen_; }
  static int idOf(const Value& hero);

 private:
  void refresh();
  Ref<Node> cell(const Value& hero, Node* reused);

  Table heroes_, chosen_;
  Fn<void(const Table&)> handle_;
};
