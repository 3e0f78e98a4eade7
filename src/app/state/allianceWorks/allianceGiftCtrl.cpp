#include "app/state/allianceWorks/allianceGiftCtrl.h"

#include <algorithm>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/base/records.h"

PLAYER_MODULE(allianceGiftCtrl);

static List<AllianceGift> gifts() { return records("allianceGifts")["gifts"]; }

bool AllianceGift::isClaimable() const {
  return status() == kUnclaimed && limitTime() > serviceFunctions::systemTime();
}

List<AllianceGift> allianceGiftCtrl::getItemListByType(int giftType) const {
  // Honour boxes that can't be claimed any more are left out, since no list lets the player remove
  // them.
  bool keepsSpent = giftType != gAllianceGiftType::HONOR;
  std::vector<AllianceGift> shown;
  for (const AllianceGift& gift : gifts())
    if (gift.type() == giftType && (keepsSpent || gift.isClaimable())) shown.push_back(gift);
  std::ranges::stable_sort(shown, [](const AllianceGift& a, const AllianceGift& b) {
    if (a.isClaimable() != b.isClaimable()) return a.isClaimable();
    return a.isClaimable() && a.limitTime() < b.limitTime();
  });
  List<AllianceGift> list;
  for (const AllianceGift& gift : shown) list.push(gift);
  return list;
}

AllianceGiftBase allianceGiftCtrl::getBaseGiftInfo() const {
  return records("allianceGifts")["base"];
}

allianceGiftCtrl::RedPoints allianceGiftCtrl::getGiftRedPointNum() const {
  RedPoints points{Table::list({0, 0, 0})};
  for (const AllianceGift& gift : gifts()) {
    if (!gift.isClaimable()) continue;
    points.byType.set(gift.type(), points.byType[gift.type()].num() + 1);
    ++points.total;
  }
  return points;
}
