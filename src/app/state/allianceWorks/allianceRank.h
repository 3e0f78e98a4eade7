// The members who gave the most to the alliance's science.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

class allianceRank : public PlayerModule {
 public:
  // Members by what they gave to science in the period of a gARankType, the most first. Those who
  // gave nothing are left out.
  List<Member> getDonateRank(int rankType) const;
  double getDayRankLeftTime() const;  // seconds
  double getWeekRankLeftTime() const;

  // MESSAGE_ALLIACNE_GET_DONATE_RANK_SUCCESS
  static constexpr Question<void()> reqDonateRank{"allianceRank.reqDonateRank"};
};
