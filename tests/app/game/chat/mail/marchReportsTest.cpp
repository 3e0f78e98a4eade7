#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/chat/mail/mailTexts.h"
#include "app/realm/world/marches.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/realmMap.h"
#include "gameTest.h"

using namespace gMapMoveLineServerType;

class MarchReportsTest : public GameTest {
 protected:
  // Sends an army that arrives immediately.
  static void send(long long uid, int queueType, CityTile to) {
    constexpr int kSoldiers = 200000;
    const Table army = Table::list({Table{{"id", 404}, {"num", kSoldiers}}});
    const Table goods = Table::list({Table{{"id", gIDDef::FOOD}, {"num", 5000}}});
    marches::add(Table{{"queueType", queueType},
                       {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
                       {"statusEndTime", serviceFunctions::systemTime() + 1},
                       {"moveTime", 600},
                       {"data", Table{{"data", Table{{"resourceList", goods}}}}},
                       {"from", Table{{"army", army}, {"totalCount", kSoldiers}}}},
                 uid, to);
  }
  static CityTile monster() {
    for (const MapObject& object : module<realmMap>().objects())
      if (object.objType() == gMapObjTypeDef::mapObjTypeNpc) return {object.x(), object.y()};
    return {};
  }
  static long long lord(bool isAlly) {
    const Member own = module<realmWorld>().own();
    for (const Member& other : module<realmWorld>().lords())
      if (other.minfo().uid() != own.minfo().uid() &&
          (other.minfo().aid() == own.minfo().aid()) == isAlly)
        return other.minfo().uid();
    return 0;
  }
  static CityTile cityOf(long long uid) {
    const auto city = module<realmMap>().city(uid);
    return {city->x(), city->y()};
  }
  static Mail newest() {
    const List<Mail> mails = module<mailMgr>().getMails();
    return mails[mails.size()];
  }
};

TEST_F(MarchReportsTest, MailsTellOfAllMarchesAndATipOfTheOwn) {
  const long long ally = lord(true), enemy = lord(false);
  const CityTile home = playerCity().getCurCityPos();
  const struct {
    long long uid;
    int queueType;
    CityTile to;
    const char* title;
    bool hasTip;
  } cases[] = {
      {ally, moveLineTypeResourceHelp, home, "Resources from", false},
      {ownUid(), moveLineTypeResourceHelp, cityOf(ally), "Your resources reached", true},
      {ownUid(), moveLineTypeScout, cityOf(enemy), "Scouts report", true},
      {ownUid(), moveLineTypeKillNpc, monster(), "You defeated", true},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.title);
    send(c.uid, c.queueType, c.to);
    step(2.5);
    EXPECT_TRUE(mailTexts::title(newest()).starts_with(c.title));
    EXPECT_EQ(reads(c.title), c.hasTip);
  }
}

TEST_F(MarchReportsTest, NoTipTellsOfOthersFightsOrAfterAnAbsence) {
  send(lord(true), moveLineTypeKillNpc, monster());
  step(2.5);
  EXPECT_FALSE(reads("defeated"));
  send(ownUid(), moveLineTypeKillNpc, monster());
  clock_.step(600);
  step(2.5);
  EXPECT_TRUE(mailTexts::title(newest()).starts_with("You defeated"));
  EXPECT_FALSE(reads("defeated"));
}

TEST_F(MarchReportsTest, TheReportOfARaidThatWasBeatenOffAsksForNoAttention) {
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  step(1);
  records("romeActivity").set("nextAttackTime", serviceFunctions::systemTime() + 1);
  step(4);
  EXPECT_TRUE(mailTexts::title(newest()).starts_with("You held out against"));
  EXPECT_TRUE(newest().property().isRead());
}
