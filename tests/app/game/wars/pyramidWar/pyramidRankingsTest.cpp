// Rankings, rewards and the score board of the pyramid war.
#include "app/common/panels/panelFactory.h"
#include "app/game/wars/pyramidWar/pyramidRanking.h"
#include "app/state/alliance/allianceMgr.h"
#include "clientTest.h"
#include "engine/widgets/textField.h"

class PyramidRankingsTest : public ClientTest {
 protected:
  // The cast to a reference throws if the node isn't a text field, so a changed layout fails here
  // and not at some later use.
  TextField& field(const char* name) { return dynamic_cast<TextField&>(node(name)); }
};

TEST_F(PyramidRankingsTest, LoadsThePlacesAroundTheOneWanted) {
  struct Case {
    int place, last, first, end;
  };
  // A range holds 50 places, 24 before the wanted one and 25 after it: place 100 gives 76 to 125.
  // Places 25 and 275 of 300 are the last that fit without touching either end's limit, with 1 to
  // 50 and 251 to 300. With just 30 places the range is cut to 1 to 30.
  for (const Case& c : {Case{25, 300, 1, 50}, Case{26, 300, 2, 51}, Case{100, 300, 76, 125},
                        Case{274, 300, 250, 299}, Case{275, 300, 251, 300}, Case{30, 30, 1, 30}}) {
    const RankRange range = rangFactory(c.place, c.last);
    EXPECT_EQ(range.startrank, c.first) << c.place;
    EXPECT_EQ(range.endrank, c.end) << c.place;
  }
}

TEST_F(PyramidRankingsTest, APlayerCanJumpToAPlaceInTheRanking) {
  open("pyramidBattleFieldRank");
  step(0.3);
  EXPECT_TRUE(reads("My alliance: 23"));
  EXPECT_TRUE(reads("94.1%"));
  EXPECT_FALSE(reads("Harbour Lights"));
  // A fraction is rounded up, so 22.2 leads to place 23, and the field must show the place that
  // was really used.
  field("TextField_page").setText("22.2");
  tap("Go");
  step(0.5);
  EXPECT_EQ(field("TextField_page").text(), "23");
  EXPECT_TRUE(reads("Harbour Lights"));
  // Zero, a negative number, something that isn't a number and a place beyond the ranking must all
  // be refused.
  for (const char* wrong : {"0", "-5", "x", "2001"}) {
    field("TextField_page").setText(wrong);
    tap("Go");
    step(0.1);
    EXPECT_TRUE(reads("There is no such place")) << wrong;
    // The message needs time to vanish, or the next round would read the old one and pass.
    step(4);
  }
}

TEST_F(PyramidRankingsTest, APlayerWhoIsInNoAllianceSeesTheAlliancesOfTheKingdom) {
  module<allianceMgr>().reqQuitAlliance();
  step(0.1);
  open("pyramidBattleMyRank");
  step(0.3);
  EXPECT_TRUE(reads("Iron Meadow"));
  EXPECT_FALSE(reads("Ligue du Midi"));
}

TEST_F(PyramidRankingsTest, ARefusedJumpLeavesTheListAsItWas) {
  open("pyramidBattleFieldRank");
  step(0.3);
  // Only the jump is refused. The first places, already on the screen, must remain there.
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("Button_jump");
  step(0.3);
  replies({});
  EXPECT_TRUE(reads("Ligue du Midi"));
  // The server also reports a failed search by a message of its own. After it the button must work
  // again, now that replies get through.
  VornDSendMessage("MESSAGE_SERVER_PYRAMIDBATTLE_SEARCHINFOERR");
  tap("Button_jump");
  step(0.5);
  EXPECT_TRUE(reads("Harbour Lights"));
}

TEST_F(PyramidRankingsTest, APlayerWhoGetsNoAnswerCanCloseTheRanking) {
  replies({.isLost = true});
  open("pyramidBattleFieldRank");
  step(35);  // the ranking is requested again meanwhile
  tap("Button_close");
  step(0.5);
  EXPECT_FALSE(reads("Alliance Ranking"));
}

TEST_F(PyramidRankingsTest, FindsAlliancesByName) {
  open("pyramidBattleSearch");
  step(0.3);
  // Spaces at the ends don't count, so this is two letters and too short.
  field("TextField_search").setText(" ha ");
  tap("Button_search");
  step(0.2);
  EXPECT_TRUE(reads("Write at least three letters."));
  // Four letters remain without the spaces, and they are found although the name begins with a
  // capital.
  field("TextField_search").setText("  harb ");
  tap("Button_search");
  step(0.3);
  EXPECT_TRUE(reads("Harbour Lights"));
  EXPECT_FALSE(reads("Ligue du Midi"));
  EXPECT_EQ(field("TextField_search").text(), "");
  // Forgets the screens opened so far, so that the count below is about this tap alone.
  forget();
  tap(beside("[HBL] Harbour Lights", "Image_alliance"));
  step(0.5);
  EXPECT_EQ(opened("allianceInfoView").size(), 1u);
}

TEST_F(PyramidRankingsTest, RewardsBeginWithTheBestAndFollowTheSeason) {
  open("pyramidBattlePriceView");
  step(0.3);
  EXPECT_TRUE(reads("2000+"));
  EXPECT_TRUE(reads("1000-1999"));
  tap("Defeat");
  step(0.3);
  EXPECT_TRUE(reads("losing"));
  // The same screen, opened with the data of the postseason, has other ranks.
  open("pyramidBattlePriceView/postSeason");
  step(0.3);
  EXPECT_TRUE(reads("21+"));
}

TEST_F(PyramidRankingsTest, TheScoreBoardUnfoldsItsRows) {
  open("pyramidBattleFieldIntegral");
  step(0.5);
  EXPECT_TRUE(reads("+125 from buildings"));
  EXPECT_FALSE(reads("Buildings taken"));
  // The reference is taken before the first row unfolds and used after it, so the row below has to
  // be moved and not built anew.
  Node& second = beside("[KZR] Omar Haddad", "Text_itemName");
  const double before = second.worldBox().y;
  tap("[HBL] Ragnhild");
  step(0.3);
  EXPECT_TRUE(reads("Buildings taken"));
  // Heights count upwards, so a row that makes room by moving down has a smaller y, here by 56.
  EXPECT_EQ(second.worldBox().y, before - 56);
}

TEST_F(PyramidRankingsTest, APlayerWhoOnlyWatchesABattleSeesNoButtonsForFighters) {
  open("pyramidBattleFieldIntegral/watching");
  step(0.5);
  EXPECT_TRUE(reads("Red Camp"));
  EXPECT_FALSE(isShown("Button_exit"));
  EXPECT_FALSE(isShown("Bottom_Node_panel"));
  // Without a battle there is no score board.
  begin();
  openPanel("pyramidBattleFieldIntegral");
  step(0.3);
  EXPECT_FALSE(isShown("Button_price"));
}
