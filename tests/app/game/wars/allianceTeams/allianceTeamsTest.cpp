#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/errDef.h"
#include "app/game/wars/allianceTeams/allianceTeamAttrView.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/warGems/warGemCtrl.h"
#include "clientTest.h"
#include "engine/widgets/button.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/textField.h"

namespace {

Table heroes(int first, int second) {
  return Table::list({Table{{"id", first}, {"lv", 41}, {"star", 4}},
                      Table{{"id", second}, {"lv", 34}, {"star", 3}}});
}

Table page(int pageNum, int armyType, const Table& adds, bool isShown = true) {
  return {{"pageNum", pageNum},
          {"showFlag", isShown},
          {"heros", heroes(1404, 1401)},
          {"armyType", armyType},
          {"armyAdds", adds}};
}

}  // namespace

class AllianceTeamsTest : public ClientTest {
 protected:
  allianceLimitTeamAttrCtrl& teams() { return module<allianceLimitTeamAttrCtrl>(); }
  void chooseHero(int slot) {
    tap(node("CCS_rewardHeroItem_" + std::to_string(slot)).at("Button_item"));
    step(0.3);
    tap("Button_ok");
    step(0.3);
  }
  void chooseArmy(const char* name) {
    tap("Button_army_select");
    step(0.5);
    tap(name);
    step(0.5);
  }
};

TEST_F(AllianceTeamsTest, ATeamIsPutTogetherSavedNamedAndShared) {
  open("allianceTeamAttrView");
  tap("Button_team_4");
  EXPECT_EQ(text("Text_skill_des_1"), "Attack +0%");
  tap("Button_save");
  EXPECT_TRUE(reads("Choose two heroes and an army first."));

  chooseArmy("Eagle Eye");
  chooseHero(1);
  chooseHero(2);
  EXPECT_TRUE(isShown("Text_bottom"));
  tap("Button_save");
  EXPECT_EQ(text("Text_waiting"), "5");
  step(1);
  EXPECT_EQ(text("Text_waiting"), "4");
  const TeamPage saved = teams().getOwnAttrInfo(4);
  EXPECT_TRUE(saved.isShownToMembers());
  EXPECT_EQ(saved.armyType(), 5);
  EXPECT_NE(saved.heros()[1].id(), saved.heros()[2].id());
  step(4.1);
  EXPECT_FALSE(isShown("Node_waiting"));
  EXPECT_FALSE(isShown("Text_bottom")) << "nothing is left to save";
  tap("CheckBox_check");
  EXPECT_TRUE(isShown("Text_bottom"));

  teams().reqRename({{"pageNum", 4}, {"pageName", "Night watch"}});
  step(0.1);
  EXPECT_EQ(text("Button_team_4"), "Night watch");
  EXPECT_EQ(text("Text_top_team_title"), "Night watch");

  tap("Button_share");
  step(0.3);
  tap("Share");
  step(0.5);
  const Value shared = module<chatCtrl>().getNewlyChatData().alliance[1]["content"];
  EXPECT_EQ(shared["values"]["teamName"], "Night watch");
  EXPECT_EQ(shared["attrInfo"]["oriPages"]["1"]["armyType"], 5);
}

TEST_F(AllianceTeamsTest, ATeamIsShownDownToTheLowestRankThatMaySeeIt) {
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  for (const auto& [rank, name] : {std::pair{4, "Rank 4"}, {5, "Captain"}, {6, "Leader"}}) {
    Table ranks;
    for (int officer = gAllianceRank::R4; officer < gAllianceRank::R6; ++officer)
      ranks.setById(officer, officer >= rank);
    module<permissionCtrl>().reqModifyPermission(
        Table{{std::to_string(gAPermission::VIEW_LIMTEAMINFO), ranks}});
    open("allianceTeamAttrView");
    EXPECT_EQ(text("Text_check_tip"), "Show this team to " + std::string(name) + " and above");
  }
}

TEST_F(AllianceTeamsTest, ANewGameBeginsWithSavedTeams) {
  open("allianceTeamAttrView");
  for (const char* team : {"Button_team_2", "Button_team_3", "Button_team_1"}) {
    tap(team);
    EXPECT_FALSE(isShown("Text_bottom")) << team;
  }
}

TEST_F(AllianceTeamsTest, TwoQuickTapsOnAHerosXOnlyTakeHimOut) {
  open("allianceTeamAttrView");
  const Node& remove = node("CCS_rewardHeroItem_1").at("Button_remove");
  const Point at = remove.toWorld({remove.width() / 2, remove.height() / 2});
  for (int i = 0; i < 2; ++i) tapAt(at);
  EXPECT_FALSE(remove.isVisible());
  EXPECT_TRUE(node("CCS_rewardHeroItem_1").at("Image_add").isVisible()) << "where a tap adds one";
  EXPECT_EQ(opened(), "");
}

TEST_F(AllianceTeamsTest, ASaveWithoutAnswerSavesNothingAndSaysSo) {
  open("allianceTeamAttrView");
  tap("CheckBox_check");
  replies({.isLost = true});
  tap("Button_save");
  step(6);
  EXPECT_FALSE(isShown("Node_waiting"));
  EXPECT_FALSE(isShown("Text_bottom")) << "it still waits for the answer";
}

TEST_F(AllianceTeamsTest, AfterARefusalThePlayerMaySaveAgain) {
  open("allianceTeamAttrView");
  tap("CheckBox_check");
  replies({.refusal = gErrDef::Err_ILLEGAL_PARAMS});
  tap("Button_save");
  step(6);
  EXPECT_TRUE(isShown("Text_bottom"));
}

// A player who saw the old team would think that the new one wasn't saved, and save it again.
TEST_F(AllianceTeamsTest, APlayerWhoReturnsBeforeATeamIsSavedSeesTheNewTeam) {
  for (const bool isReopened : {false, true})
    for (const bool isRefused : {false, true}) {
      SCOPED_TRACE(testing::Message() << isReopened << isRefused);
      begin();
      open("allianceTeamAttrView");
      tap("CheckBox_check");
      replies({.seconds = 3, .refusal = isRefused ? gErrDef::Err_ILLEGAL_PARAMS : ""});
      tap("Button_save");
      if (isReopened) {
        open("allianceTeamAttrView");
      } else {
        for (const char* team : {"Button_team_2", "Button_team_1"}) tap(team);
      }
      EXPECT_FALSE(static_cast<CheckBox&>(node("CheckBox_check")).isSelected());
      step(7);
      EXPECT_EQ(isShown("Text_bottom"), isRefused) << "which tells that it isn't saved";
    }
}

// `gWarGemHallSmallType` numbers the two kinds of carts in the opposite order to `gArmyType`. All
// other bonuses are the same for both kinds.
TEST_F(AllianceTeamsTest, AddsUpWhatRaisesAnArmy) {
  constexpr int kRider = 1402, kCartHall = 8;
  begin();
  module<warGemCtrl>().reqWarGemHallAppointHero(kRider, kCartHall, 1);
  open("allianceTeamAttrView");
  tap("Button_team_5");
  const auto defence = [this](const char* army) {
    chooseArmy(army);
    const std::string line = text("Text_skill_des_2");
    return std::stod(line.substr(line.find('+')));
  };
  EXPECT_GT(defence("Titan Cart"), defence("Wall Breaker") + 0.5);
}

TEST_F(AllianceTeamsTest, ATeamThatGrewCanBeSavedAgain) {
  const auto show = [this](const Fn<void()>& look) {
    Handle<View> editor = open("allianceTeamAttrView");
    look();
    static_cast<allianceTeamAttrView&>(*editor).closePanel();
  };
  show([this] {
    tap("Button_save");
    step(0.1);
  });
  const Table now = teams().getOwnAttrInfo(1).armyAdds();
  struct Case {
    double savedMore;  // the saved bonus minus the current one, per mille
    const char* change;
  };
  for (const Case& c : {Case{0.14, ""}, Case{-0.1, ""}, Case{-0.2, "(+0.02%↑)"},
                        Case{-5, "(+0.50%↑)"}, Case{5, "(-0.50%↓)"}}) {
    teams().reqUpdateAttrInfo(
        page(1, 3, Table::list({now[1].num() + c.savedMore, now[2], now[3]})));
    step(0.1);
    show([&] {
      const std::string line = text("Text_skill_des_1"), change = c.change;
      EXPECT_NE(line.find(change), std::string::npos) << line;
      EXPECT_EQ(line.find("(") != std::string::npos, !change.empty()) << line;
      EXPECT_EQ(isShown("Text_bottom"), !change.empty()) << c.savedMore;
    });
  }
}

TEST_F(AllianceTeamsTest, ATeamNameIsCheckedAsItIsWritten) {
  open("allianceTeamRenameView", {2});
  EXPECT_EQ(text("Text_warn"), "12 letters left");
  TextField& field = dynamic_cast<TextField&>(node("TextField_rename"));
  for (auto [name, warning] : {std::pair{"ab", "Letters needed: 3"},
                               {"(abc", "A name can't begin with a bracket."},
                               {" abc", "This can't be used."},
                               {"abc", "9 letters left"}}) {
    field.setText("");
    field.insert(name);
    EXPECT_EQ(text("Text_warn"), warning) << name;
  }
  tap("Button_rename");
  step(0.1);
  EXPECT_EQ(teams().getTeamName(2).name, "abc");

  begin({.language = "ru"});  // letters of two bytes
  open("allianceTeamRenameView", {2});
  EXPECT_EQ(text("Text_warn"), i18n("common_text_364", {{"count", 6}}));
}

TEST_F(AllianceTeamsTest, ASavedTeamIsNotReportedAsLost) {
  open("allianceTeamAttrView");
  tap("CheckBox_check");
  replies({.isAnswerLost = true});
  tap("Button_save");
  step(31);
  EXPECT_FALSE(isShown("Text_bottom"));
  tap("Button_change_name");
  dynamic_cast<TextField&>(node("TextField_rename")).insert("Wolves");
  tap("Button_rename");
  step(31);
  EXPECT_EQ(text("Button_team_1"), "Wolves");
  EXPECT_FALSE(reads("No answer"));
}

// ---- teams that members show

TEST_F(AllianceTeamsTest, OnlyTheTeamsThatAMemberShowsAreCounted) {
  open("allianceTeamAttrMemberView");
  step(1);
  const std::string counted = text(beside("山中小築", "Text_team_num"));
  EXPECT_NE(counted.find(">4<"), std::string::npos) << counted << ", with one that he hides";
  tap("Titan Cart");
  EXPECT_TRUE(reads("Wei_Zhang"));
  EXPECT_FALSE(reads("山中小築")) << "who hides that team isn't found by it";
}

TEST_F(AllianceTeamsTest, MembersAreFilteredSortedAndFound) {
  replies({.isLost = true});
  open("allianceTeamAttrMemberView");
  const auto member = [](const char* name, double power, const Table& pages) {
    return Table{{"playerInfo", Table{{"nickName", name}}},
                 {"totPower", power},
                 {"teamNum", pages.count()},
                 {"pages", pages}};
  };
  const Table adds = Table::list({100, 10, 10}), better = Table::list({50, 300, 10});
  VornDSendMessage(
      "MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_INFO",
      {{"err", gErrDef::Err_None},
       {"data", Table{{"1200142", member("Leader", 10,
                                         {{"10", page(10, 1, adds)}, {"2", page(2, 3, better)}})},
                      {"1200042", member("Officer", 30, {{"1", page(1, 1, better, false)}})},
                      {"7", member("Stranger", 20, {})}}}});
  const auto names = [this] {
    std::string all;
    for (const std::string& text : texts())
      if (text == "Leader" || text == "Officer" || text == "Stranger") all += text + " ";
    return all;
  };
  step(0.5);
  EXPECT_EQ(names(), "") << "the list of members hasn't come";
  VornDSendMessage("MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS");
  step(0.5);
  EXPECT_EQ(names(), "Officer Stranger Leader ");
  EXPECT_LT(node("Panel_content").height(), 1) << "a hidden team doesn't show";

  tap("Button_sort");
  step(0.3);
  tap("Button_sort_3");
  step(0.3);
  EXPECT_EQ(names(), "Leader Officer Stranger ");
  tap("Button_select_member");
  step(0.3);
  tap("Button_r_select_2");
  step(0.3);
  EXPECT_EQ(names(), "Leader Officer ");
  tap("Button_armyType_3");
  EXPECT_EQ(names(), "Leader ");
  tap("Details");
  EXPECT_EQ(opened("allianceTeamAttrDetailView").size(), 1u);
  EXPECT_EQ(text("Button_team_1"), "Paladin");
  EXPECT_EQ(text("Button_team_2"), "Bulwark");
  EXPECT_FALSE(isShown("Button_team_3"));
}

TEST_F(AllianceTeamsTest, TheListOfMembersBeginsWithAllOfThem) {
  open("allianceTeamAttrView");
  tap("Button_other_member");
  step(1);
  EXPECT_EQ(text("Text_selected_member"), "All members");
  EXPECT_FALSE(static_cast<Button&>(node("Button_armyType_0")).isBright());
}

TEST_F(AllianceTeamsTest, TwoQuickTapsOnARankChooseNoArmy) {
  open("allianceTeamAttrMemberView");
  step(1);
  tap("Button_select_member");
  step(0.3);
  const Node& rank = node("Button_r_select_3");
  const Point at = rank.toWorld({rank.width() / 2, rank.height() / 2});
  for (int i = 0; i < 2; ++i) {
    tapAt(at);
    step(0.2);
  }
  EXPECT_EQ(text("Text_selected_member"), "Rank 3");
  EXPECT_FALSE(static_cast<Button&>(node("Button_armyType_0")).isBright()) << "all armies show";
}

// A shared team comes from another player's client, so its data may be wrong.
TEST_F(AllianceTeamsTest, ADamagedShareOpensOnlyWhatFits) {
  const Table adds = Table::list({125});
  Table oneHero = page(1, 1, adds), starry = page(2, 1, adds);
  oneHero.set("heros", Table::list({Table{{"id", 1404}}}));
  starry["heros"][1].table().set("star", 1e9);
  Table pages{{"1", oneHero}, {"2", starry}, {"3", page(3, 12, adds)}, {"4", "nonsense"}};
  EXPECT_FALSE(
      openPanel("allianceTeamAttrDetailView", {Table{{"oriPages", pages}}, true})->isOnStage());
  for (int i = 5; i < 20; ++i) pages.set(std::to_string(i), page(i, 2, adds, false));
  open("allianceTeamAttrDetailView", {Table{{"oriPages", pages}}, true});
  EXPECT_TRUE(isShown("Button_team_10"));
  EXPECT_EQ(text("Button_team_1"), "Storm Guard");
}
