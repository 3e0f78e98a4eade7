// What the alliance's chat reports of its members' actions.
#include <algorithm>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "clientTest.h"

// Acts as the player through the state modules, then reads what the alliance's chat says about it.
class AlliesAreToldTest : public ClientTest {
 protected:
  // Sends 100 soldiers of id 505 to the target. The queue type decides whether this is a rally or
  // a march to dig, and the rally time is passed along in both cases.
  void gather(int queueType, CityTile target) {
    module<kingdomMapCtrl>().dispatch({.queueType = queueType,
                                       .toPoint = target,
                                       .army = Table::list({Table{{"id", 505}, {"num", 100}}}),
                                       .rallyTime = 300});
  }
  // The newest message to all allies.
  std::string told() {
    // Later matches overwrite earlier ones, so the last message with sysType 1 wins. The text
    // stays empty if there was none.
    std::string text;
    step(2);
    for (const Table& message : sent("MESSAGE_CHAT_SERVER_NEW_MESSAGE"))
      if (message["data"][1]["sysType"] == 1)
        text = chatDataParser::parseChatContentText(message["data"][1]["content"], false, {});
    // Drops what has been read, so that the next call reports just what happened since this one.
    forget();
    return text;
  }
};

TEST_F(AlliesAreToldTest, OfRalliesMinesGardensAndPosts) {
  using namespace gMapMoveLineServerType;
  const MapObject city = *module<realmMap>().city(1201994);
  const std::vector<MapObject> objects = module<realmMap>().objects();
  const MapObject palace = *std::ranges::find(objects, gMapObjTypeDef::mapObjTypeCastale,
                                              [](const MapObject& o) { return o.objType(); });
  gather(moveLineTypeMassBoss, {375, 349});
  EXPECT_EQ(told(), "A rally against Swamp Hydra, Lv. 12 [Steppe Archer]. Join in!");
  // The queue type is the same as for the palace below, but the words must differ, because the
  // target is a player's city here.
  gather(moveLineTypeMass, {city.x(), city.y()});
  EXPECT_EQ(told(), "[HBL] Aylin is gathering an army [Steppe Archer]. Join in!");
  gather(moveLineTypeMass, {palace.x(), palace.y()});
  EXPECT_EQ(told(), "A rally to Royal Palace [Steppe Archer]. Join in!");

  realmWorld& world = module<realmWorld>();
  // The player becomes the leader before he places buildings and appoints an officer.
  world.setLeader(*world.alliance(world.own().minfo().aid()), world.own());
  module<allianceBuild>().setBuildingStatus(3722, gAllianceBuildingStatus::NONE);
  module<allianceBuild>().placeBuilding(3721, {404, 411});
  EXPECT_EQ(told(), "Aylin has placed Alliance Farm at X:404 Y:411.");
  module<allianceRoseGardenCtrl>().placeRoseGarden(3741, {385, 413});
  EXPECT_EQ(told(), "Aylin has placed the rose garden (level 1) at X:385 Y:413.");
  module<allianceMgr>().reqOfficerAppoint(gAllianceOfficerType::PLANNER, 1200173);
  EXPECT_EQ(told(), "DonRamiro is now Planner.");
}

TEST_F(AlliesAreToldTest, WhenTheyCanDigAndPick) {
  using namespace gMapMoveLineServerType;
  allianceBuild& mines = module<allianceBuild>();
  mines.setBuildingStatus(3722, gAllianceBuildingStatus::NONE);
  mines.placeBuilding(3721, {404, 411});
  allianceRoseGardenCtrl& gardens = module<allianceRoseGardenCtrl>();
  gardens.placeRoseGarden(3741, {385, 413});
  gather(moveLineTypeSuperResource, {404, 411});
  gather(moveLineTypeRoseGarden, {385, 413});
  // Gives the marches time to arrive, then drops the messages so far, so that the ones read below
  // come from the finished buildings.
  clock_.step(120);
  step(3);
  forget();
  // Sets the progress just below 400000, so that the soldiers who work there finish the mine
  // within the next steps and the report comes from their work.
  AllianceMine(mines.getBuildingList()[1]).buildValue(399999.99);
  step(1);
  EXPECT_EQ(told(), "Ready at X:404 Y:411: Alliance Farm. Send your troops!");
  // The same for the garden, just below 3000.
  gardens.getBuilding(3741, 1)->built(2999.999);
  step(1);
  EXPECT_EQ(told(), "Ready at X:385 Y:413: the rose garden (level 1). Send your troops!");
}

TEST_F(AlliesAreToldTest, WhenTheyFightForThePyramid) {
  pyramidWarCtrl& war = module<pyramidWarCtrl>();
  // Empties the sign-up, so that the player's own choice is the first one.
  war.setSignUpInfo({});
  war.regularSeasonApplyReq(Table::list({7}));
  EXPECT_EQ(told(),
            "Your alliance takes part in the pyramid war from 2023-11-19 10:00:00 to 2023-11-19 "
            "11:00:00 (UTC+3).");
  war.setSignUpInfo({});
  // Stops 2 seconds before the time for applying ends. The first step still falls before the end,
  // and what was said until then is dropped. The next three steps pass the end, where a choice
  // must be reported that the player did not make.
  clock_.step(war.getLeftTime(gRegularSeasonState::APPLY_ING) - 2);
  step(1);
  forget();
  step(3);
  EXPECT_NE(told().find("2023-11-18 10:00:00"), std::string::npos) << "another officer's choice";
}

TEST_F(AlliesAreToldTest, NothingOldAndNothingOfTheAllianceBefore) {
  // Two reasons for silence, each in a fresh game: the player has left the alliance, or the rally
  // is two days old.
  for (const bool leaves : {true, false}) {
    begin();
    gather(gMapMoveLineServerType::moveLineTypeMassBoss, {375, 349});
    if (leaves) {
      module<allianceMgr>().reqQuitAlliance();
    } else {
      clock_.step(2 * 86400);
    }
    // The first steps after the rally began are those inside told(), so its message has had no
    // earlier chance to be read and dropped.
    EXPECT_EQ(told().find("Steppe Archer"), std::string::npos) << leaves;
  }
}
