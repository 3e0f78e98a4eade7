// Buttons send the requests that the player has chosen, and none beyond what is allowed.
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"
#include "clientTest.h"
#include "engine/system/json.h"
#include "tour/finger.h"

// Puts a recorder in front of the global request handler, so that a test can compare what a series
// of taps sends with what it expects. The recorder still passes each request to the earlier
// handler and returns its answer, so the client goes on as it would without it. The handler and
// the recorded text are static because the recorder is a plain function with no fixture object to
// reach.
class SentOrdersTest : public ClientTest {
 protected:
  void SetUp() override {
    ClientTest::SetUp();
    // Done after the base set-up, so the handler kept is the one in place once that has finished.
    server_ = std::exchange(decideRequest, note);
  }
  void TearDown() override {
    decideRequest = server_;
    ClientTest::TearDown();
  }
  // Returns the requests sent since the last call, such as "allianceGiftCtrl.reqDeleteGift[2]", and
  // the screens opened.
  std::string comes() {
    // Stepping first lets requests and screens that follow a tap with a delay still count towards
    // it.
    step(0.5);
    return std::exchange(orders_, "") + opened();
  }

 private:
  static Answer note(std::string_view name, const Args& values) {
    // Written down before the handler runs, so a request made while answering this one comes after
    // it in the text.
    orders_ += std::string(name) + json::write(Table::listOf(values), json::Empty::List) + " ";
    return server_(name, values);
  }
  static inline Answer (*server_)(std::string_view, const Args&) = nullptr;
  static inline std::string orders_;
};

// Of two buttons that do nearly the same, the test taps the one that players use less often.
TEST_F(SentOrdersTest, TheOtherButtonDoesWhatItSays) {
  // `comes` is matched as a part of the text. An entry that ends in an open bracket or a comma
  // leaves the remaining arguments free, and "wargemBagView" expects a screen instead of a
  // request.
  const struct {
    const char* screen;
    std::vector<const char*> taps;
    const char* comes;
  } cases[] = {
      {"soldiersCampView/traps",
       {"Button_fire", "Button_add", "btnDismiss", "Button_yes"},
       "armyCtrl.fireArmyReq[802,1,1]"},
      {"hospitalDismissView",
       {"Button_add", "btnDismiss", "Button_yes"},
       "armyCtrl.fireArmyReq[404,1,2]"},
      {"allianceGiftView",
       {"Button_rare", "Button_delete", "Button_yes"},
       "allianceGiftCtrl.reqDeleteGift[2]"},
      {"wargemView", {"Button_gem_bag"}, "wargemBagView"},
      {"allianceMemberSetting/applicant",
       {"Turn down"},
       "allianceMgr.reqRejectApplication[1205800]"},
      {"watchTowerView/highTower", {"btnRefuse"}, "escortAssistCtrl.reqRejectAssist[1200273]"},
      {"castleChangeFloor", {"Button_buy", "Button_yes"}, "buyInDressShop[2000003,1,false,"},
      {"soldiersCampView/training", {"Button_Cancel", "Button_yes"}, "queueCtrl.cancelQueueReq["},
  };
  for (const auto& c : cases) {
    begin();
    open(c.screen);
    step(1);
    // The result is dropped on purpose: it clears out whatever opening the screen has sent, so
    // only the taps are judged.
    comes();
    forget();
    for (const char* button : c.taps) {
      tap(button);
      step(0.3);
    }
    const std::string came = comes();
    EXPECT_TRUE(came.find(c.comes) != came.npos) << c.screen << " brings " << came;
  }
}

namespace {

// Leaves room for `room` more allies, and returns the data to open the screen with.
Args roomForAllies(int room) {
  Table known = records("allianceRelations")["data"]["relationMap"].table();
  // The first `allies` relations become allies and the others enemies, whatever they were before.
  // The map needs at least that many relations for the limit to be reached.
  int allies = ALLIANCE_RELATION_ALLY_MAX - room;
  for (const Table::Entry& relation : known)
    relation.value.table().set(
        "type", allies-- > 0 ? gAllianceRelationType::ALLY : gAllianceRelationType::ENEMY);
  return {*module<allianceMgr>().getAlliance(3378)};
}

Args roomForFarms(int room) {
  constexpr int kMost = 8;
  // The new farms are not written back, so this must refer to the city's own table and not to a
  // copy.
  Table builds = records("city")["builds"].table();
  int farms = 0;
  for (const Value& build : builds.values()) farms += build["bid"] == BUILDID::FARM;
  // Counting goes on from the farms already there. With 5 farms and room for 1, it adds those with
  // iid 5 and 6 and stops at 7. Farms beyond the target are not removed.
  for (; farms < kMost - room; ++farms)
    builds.push(Table{{"bid", BUILDID::FARM}, {"iid", farms}, {"lv", 1}, {"index", 900 + farms}});
  return {BUILD_TYPE::OUTER, 0, BUILDID::FARM};
}

// Begins the sign-up. The player's alliance has members for two teams, and has already signed up
// for `slots`. `others` is the number of other alliances signed up for the first match time.
void beginSignUp(const Table& slots, int others) {
  pyramidWarCtrl& war = module<pyramidWarCtrl>();
  war.setState(gRegularSeasonState::APPLY_ING, gRegularSeasonAllianceState::NOT_APPLY);
  war.setSignUpInfo(slots);
  records("pyramidWar")["loads"].table().set("1", others);
}
Args roomForTeams(int room) {
  // Slot 1 stays free in both cases, so with no room the request for it fails for want of a team
  // and not because the slot is taken. No other alliances are signed up, which keeps that limit
  // out of the way.
  beginSignUp(room ? Table::list({2}) : Table::list({2, 3}), 0);
  return {};
}
Args roomForAlliances(int room) {
  // Here the alliance has no slots of its own, so only the number of other alliances can stand in
  // the way.
  beginSignUp({}, module<pyramidWarCtrl>().getRegularSeasonApplyMaxAllianceNum() - room);
  return {};
}

Args staminaForHunts(int hunts) {
  // Sets the stamina to exactly 5 or 4 by gaining the difference, which is negative if the player
  // holds more: from 100 to 5 it gains -95.
  playerGoods::gain(gIDDef::STAMINA, (hunts ? 5 : 4) - playerGoods::count(gIDDef::STAMINA));
  Table prey{{"dispatchType", worldMapDefine::worldMapTipButtonType_gongji},
             {"instanceType", gMapObjTypeDef::mapObjTypeNpc}};
  // The loop doesn't stop at the first match, so the last such object on the map becomes the
  // target.
  for (const MapObject& object : module<realmMap>().objects())
    if (object.objType() == gMapObjTypeDef::mapObjTypeNpc)
      prey.set("toPoint", Table{{"x", object.x()}, {"y", object.y()}});
  return {prey};
}

Args coinsForGoods(int count) {
  const allianceCompetitionCtrl& league = module<allianceCompetitionCtrl>();
  const Table goods =
      allianceCompetitionRead::getShopList(league.getKingdomStage(), league.getShopTerm())[1]
          .table();
  // Exactly the price, or one less, so that the test also catches a comparison that is off by one.
  records("competition").set("currency", goods["pay"].num() - (count ? 0 : 1));
  return {};
}

Args goldForGoods(int count) {
  const Table goods = merchanteRead::getItemInfo(102);
  const double gold = goods["price"].num() - (count ? 0 : 1);
  // As with stamina, the gain is the difference from what the player holds, and may be negative.
  playerGoods::gain(gIDDef::GOLD, gold - playerGoods::count(gIDDef::GOLD));
  return {goods};
}

}  // namespace

TEST_F(SentOrdersTest, TheLastOneCanStillBeHadAndNoneAfterIt) {
  // `leave` sets up the state with room for one more or for none, and returns the arguments for
  // opening the screen.
  const struct {
    const char* screen;
    Args (*leave)(int room);
    std::vector<const char*> taps;
    const char* order;
  } cases[] = {
      {"allianceRelationApplyView",
       &roomForAllies,
       {"Text_relation", "Button_apply"},
       "reqInviteAllyAlliance"},
      {"pyramidBattleSignUp",
       &roomForTeams,
       {"Text_rangeTime_HMS", "Button_signUp", "Button_yes"},
       "regularSeasonApplyReq[[1]]"},
      {"pyramidBattleSignUp",
       &roomForAlliances,
       {"Text_rangeTime_HMS", "Button_signUp", "Button_yes"},
       "regularSeasonApplyReq[[1]]"},
      {"buildCreatePanel", &roomForFarms, {"Button_build", "Button_up"}, "addBuildReq"},
      {"worldDispatchArmyView", &staminaForHunts, {"Button_march"}, "kingdomMapCtrl.dispatch"},
      {"allianceCompetitionShopView",
       &coinsForGoods,
       {"Button_buy", "Button_Buy"},
       "reqShopExchange["},
      {"merchanteItemBuyPopBox", &goldForGoods, {"Button_buy"}, "smugglerCtrl.reqBuyItem"},
  };
  for (const auto& c : cases)
    for (int room : {1, 0}) {
      begin();
      // `leave` runs before the screen opens, so the screen is built from the limited state. It
      // has to follow begin(), which starts each round.
      open(c.screen, c.leave(room));
      step(1);
      comes();
      for (const char* button : c.taps) {
        // With no room, a confirmation may never appear, so its button is passed over. With room
        // for one, a button missed this way shows up as a missing request below.
        if (isShown(button)) tapAt(middleOf(node(button)));  // the button may be disabled
        step(0.5);
      }
      const std::string came = comes();
      // One check serves both rounds: the order must be there when room is 1 and must be absent
      // when it is 0.
      EXPECT_EQ(came.find(c.order) != came.npos, room > 0) << c.screen << " brings " << came;
    }
}
