// The members who gave the most to the alliance's science.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

class allianceRank : public PlayerModule {
 public:
  // Members ranked by what they gave. `rankType` is a gARankType: sciPointDay, honorDay and so on.
  List<Member> getDonateRank(int rankType) const;
  double getDayRankLeftTime() const;  // seconds
  double getWeekRankLeftTime() const;

  // MESSAGE_ALLIACNE_GET_DONATE_RANK_SUCCESS
  static constexpr Question<void()> reqDonateRank{"allianceRank.reqDonateRank"};
};
