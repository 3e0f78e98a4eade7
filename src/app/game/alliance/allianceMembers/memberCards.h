// The cards of all ranks in a list of members. They are children of the list and exist only near
// its view; a card that leaves the view is reused for a member of any rank.
#pragma once

#include <array>
#include <vector>

#include "app/constdef/alliance/allianceDef.h"
#include "app/state/others/allianceRecords.h"
#include "engine/widgets/windowedList.h"

class memberCards : public Object {
 public:
  struct Entry {
    int rank = 0;
    Member member;
    Value aid;
    Point at;           // top centre of the card, in the list's content
    double raised = 0;  // how far above `at` the card is visible
    int z = 0;
  };

  explicit memberCards(ScrollView& scroll);
  // Replaces the entries of the rank. Takes effect with the next `show`.
  void set(int rank, std::vector<Entry> entries) { ranks_.at(rank) = std::move(entries); }
  void show();

  // ---- the grid of a group: two cards a line
  static double gridHeight(int count);
  // The place of the card at that index, from 0: the middle of the card's upper edge.
  static Point gridPlace(int index, int count);

 private:
  void fill(const Entry& entry, Node& card);

  std::array<std::vector<Entry>, gAllianceRank::R6> ranks_;
  std::vector<Entry> shown_;
  Ref<WindowedList> list_;
};
