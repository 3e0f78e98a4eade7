/*
 * Joins the entries of all ranks into one sequence and gives the list a slot for each. The list
 * then asks by index for a card to be filled, so slots and entries must keep the same order.
 */
#include "app/game/alliance/allianceMembers/memberCards.h"

#include "app/common/language/mirroring.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "app/facade/players/allianceMemberSingle.h"

namespace {

constexpr double kCardWidth = 310;
constexpr double kFirstX = 160, kSecondX = 480;

double pitch() { return gzym() ? 210 : 230; }

}  // namespace

memberCards::memberCards(ScrollView& scroll)
    : list_(make<WindowedList>(
          scroll,
          [](int) {
            Ref<Node> card = VornDCreatePanel("allianceMemberSingle").node();
            card->setTouchEnabled(false);  // the card's box may overlap the card below
            return card;
          },
          [this](int index, Node& card) { fill(shown_[index], card); })) {}

void memberCards::show() {
  shown_.clear();
  for (const std::vector<Entry>& rank : ranks_)
    shown_.insert(shown_.end(), rank.begin(), rank.end());
  std::vector<RowSlot> slots;
  // An entry's place is the top centre, a slot's is a lower corner: with a pitch of 230, (160,
  // 460) becomes (5, 230).
  for (const Entry& entry : shown_)
    slots.push_back({entry.at - Point{kCardWidth / 2, pitch()}, {kCardWidth, pitch()}});
  list_->setSlots(std::move(slots));
}

void memberCards::fill(const Entry& entry, Node& card) {
  allianceMemberSingle& view = card.as<allianceMemberSingle>();
  view.initData({entry.rank, entry.member, entry.aid});
  view.setPanelTouchPosY(entry.raised);
  card.setZ(entry.z);
}

// Rounds up to whole lines: 3 cards take (3 + 1) / 2 = 2 lines, 0 cards take none.
double memberCards::gridHeight(int count) { return pitch() * ((count + 1) / 2); }

Point memberCards::gridPlace(int index, int count) {
  return {VornDFPosXForRight(index % 2 == 0 ? kFirstX : kSecondX),
          gridHeight(count) - pitch() * (index / 2)};
}
