// Contest prizes come by mail, even to players who are away when a contest ends.
#include <map>

#include "app/constdef/chat/mailDef.h"
#include "app/state/battles/mailMgr.h"
#include "realmTest.h"

namespace {
using PrizesTest = RealmTest;
}

TEST_F(PrizesTest, APlayerWhoWasAwayReadsWhenEachPrizeWasWon) {
  constexpr double kDay = 86400;
  const double left = deviceTime();
  tick(1);
  // Passes 92 days in one go, as for a player who was away.
  tick(92 * kDay);
  int prizes = 0;
  std::map<double, int> together;
  for (const Mail& mail : module<mailMgr>().getMails()) {
    if (mail.property().mailType() != gMailType::ACTIVITY_NOTICE) continue;
    ++prizes;
    // Counts the mails that bear the same time. Prizes dated on the player's return would pile up
    // here.
    EXPECT_LE(++together[mail.property().time()], 12) << "only those that end at one midnight";
    EXPECT_GE(mail.property().time(), left);
    // A prize must be dated at least a minute before the return.
    EXPECT_LT(mail.property().time(), deviceTime() - 60)
        << mail.property().data()["content"]["key"].text();
  }
  EXPECT_GT(prizes, 20);
}
