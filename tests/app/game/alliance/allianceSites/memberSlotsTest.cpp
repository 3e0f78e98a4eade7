#include <gtest/gtest.h>

#include "app/game/alliance/allianceSites/memberSlots.h"

using namespace gAllianceBuildingStatus;

namespace {

// The slots from top to bottom: a march's id, "." for a free slot, "#" for the locked one.
std::string shown(MemberSlots& slots) {
  std::string text;
  for (auto slot = slots.slots().rbegin(); slot != slots.slots().rend(); ++slot)
    text += slot->type == gAWarRallyMemberType::LOCK ? "#"
            : slot->data.isEmpty()                   ? "."
                                                     : slot->data["queueId"].text();
  return text;
}

Table marches(std::initializer_list<int> ids) {
  Table list;
  for (int id : ids) list.push(Table{{"queueId", id}});
  return list;
}
Table idsTo(int last) {
  Table ids;
  for (int i = 1; i <= last; ++i) ids.push(i);
  return ids;
}

}  // namespace

TEST(MemberSlotsTest, ABuildingKeepsItsPlacesAndTheLockedOneBelow) {
  MemberSlots slots;
  slots.restart(idsTo(2), BUILD, 3, 100);
  slots.addPage(marches({1, 2}), BUILD);
  EXPECT_EQ(shown(slots), "12.#");
  slots.remove(1, BUILD);
  EXPECT_EQ(shown(slots), "2..#");
  slots.add(marches({3})[1].table(), BUILD);
  slots.add(marches({4})[1].table(), BUILD);
  slots.add(marches({5})[1].table(), BUILD);
  EXPECT_EQ(shown(slots), "2345#") << "more than there were places";
  EXPECT_FALSE(slots.add(marches({4})[1].table(), BUILD));
}

TEST(MemberSlotsTest, AFinishedOneFillsPageByPageBelowTheJoinPlace) {
  MemberSlots slots;
  slots.restart(idsTo(12), COMPLETE, 0, 100);
  slots.addPage(marches({1, 2, 3, 4, 5, 6, 7, 8}), COMPLETE);
  slots.offerJoin();
  slots.offerJoin();
  EXPECT_EQ(shown(slots), ".12345678....");
  EXPECT_EQ(slots.nextPage().size(), 4);
  slots.remove(11, COMPLETE);  // the record of this march hasn't been loaded yet
  EXPECT_EQ(slots.nextPage().size(), 3);
  // A new march takes the join slot instead of adding one, so the next page follows without a gap.
  slots.add(marches({20})[1].table(), COMPLETE);
  slots.addPage(marches({9, 10, 12}), COMPLETE);
  slots.addPage(marches({9, 10, 12}), COMPLETE);  // a repeated answer
  EXPECT_EQ(shown(slots), "201234567891012") << "a place is kept for who went home";
  EXPECT_FALSE(slots.hasMore());
}
