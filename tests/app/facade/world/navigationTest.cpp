#include "app/common/language/i18n.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/world/navigation.h"
#include "app/state/base/records.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "gameTest.h"

class NavigationTest : public GameTest {
 protected:
  // The data of the last jump that opened the map.
  Table jumped() {
    std::vector<Table> shown = sent("MESSAGE_MAINSCEN_ONSHOW");
    return shown.empty() ? Table() : shown.back()["otherData"].table();
  }
  static constexpr int kHome = 12, kPyramid = GAME_KINGDOM_ID_ASSIGN::PYRAMID.START,
                       kLegend = worldMapDefine::LEGENDLORD_KINGDOM_ID;
};

TEST_F(NavigationTest, AJumpMayLeaveItsKindOfMapOnlyByTheRule) {
  const struct {
    int from, to;
    bool inPyramid;
    int anchor;
    bool isAllowed;
  } cases[] = {
      {kHome, kHome + 1, false, 0, true}, {kHome, kLegend, false, 0, true},
      {kLegend, kHome, false, 0, true},   {kHome, kPyramid, false, 0, false},
      {kHome, kPyramid, true, 0, true},   {kHome, kPyramid, false, 1, true},
      {kPyramid, kHome, true, 0, true},
  };
  Table lord = records("lordInfo");
  for (const auto& c : cases) {
    SCOPED_TRACE(std::to_string(c.from) + " to " + std::to_string(c.to));
    lord.set("anchorStatus", c.anchor);
    worldMapDefine::currentMapKindomID = c.from;
    forget();
    MapJump jump{.point = Table{{"x", "12"}, {"y", 30}},
                 .kingdomID = c.to,
                 .doNotJump = true,
                 .inPyramid = c.inPyramid};
    EXPECT_EQ(VornDGotoWorldMapPoint(jump), c.isAllowed);
    EXPECT_TRUE(jumped().isEmpty()) << "it was only asked";
    EXPECT_EQ(worldMapDefine::currentMapKindomID, c.from);
  }
  worldMapDefine::currentMapKindomID = kHome;
  lord.set("anchorStatus", 0);
  EXPECT_FALSE(VornDGotoWorldMapPoint({.kingdomID = kPyramid}));
  EXPECT_TRUE(reads(i18n("common_text_3249")));
}

TEST_F(NavigationTest, WithoutAPointTheJumpGoesHome) {
  EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), (CityTile{0, 0}));
  EXPECT_TRUE(VornDGotoWorldMapPoint());
  CityTile home = playerCity().getCurCityPos();
  EXPECT_EQ(jumped()["tilePoint"]["x"], home.x);
  EXPECT_EQ(jumped()["kingdomID"], module<gametop>().getMapID());
  step(1);
  EXPECT_FALSE(VornDIsInMainCity());
  EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), home);
  // The map is already open, so it only moves. Coordinates that are given as texts arrive as
  // numbers.
  VornDGotoWorldMapPoint(Table{{"x", "300"}, {"y", "310"}}, true);
  std::vector<Table> moves = sent("MESSAGE_WORLD_MAP_GOTO_TILEPOINT");
  ASSERT_EQ(moves.size(), 1u);
  EXPECT_EQ(moves[0]["tilePoint"]["x"], 300);
  VornDGotoCityBuild({{"bid", 113}});
  step(1);
  ASSERT_TRUE(city().selected());
  EXPECT_EQ(city().selected()->building().bid(), 113);
}
