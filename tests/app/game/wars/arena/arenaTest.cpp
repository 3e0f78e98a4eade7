#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/dialogs/loading.h"
#include "app/common/panels/backKey.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/heroDef.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/game/wars/arena/arenaSelectView.h"
#include "app/realm/arena/ladder.h"
#include "app/realm/shared/goods.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/overall/publicRead.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"
#include "gameTest.h"

namespace {

constexpr double kMoment = 0.4;

class ArenaTest : public ClientTest {
 protected:
  static arenaCtrl& arena() { return module<arenaCtrl>(); }
  void visit(std::string_view screen) {
    open(screen);
    step(kMoment);
    forget();
  }
  void press(std::string_view button) {
    tap(button);
    step(kMoment);
  }
  void press(Node& button) {
    tap(button);
    step(kMoment);
  }
  // Fights the opponent of that rank, and is back in the arena before the answer arrives.
  void fightAndGoBack(std::string_view rank) {
    visit("arenaView");
    press("Button_fight");
    tap(beside(rank, "Button_fight"));
    step(kMoment);
    replies({.seconds = 3});
    press("Button_fight");
    for (int i = 0; i < 2; ++i) {
      pressBackKey();
      step(kMoment);
    }
  }
  static arenaPlayerRow robot(int rank) {
    arenaPlayerRow row = arenaRead::getNpcInfo(rank);
    row.rank(rank);
    return row;
  }
  // The text of a reward's condition, with the rank in its colour.
  static std::string reaching(int rank) {
    return "<font color=\"#000000\" >Reach rank <font color=\"#CB3E00\" >" + std::to_string(rank) +
           "</font> in the arena.</font>";
  }
  std::string seen() {
    std::string times;
    for (const Table::Entry& e :
         VornDConfigGet("Game:arenaView:recordList~table", {.byUID = true}).table())
      times += e.key.text() + " ";
    return times;
  }
};

TEST_F(ArenaTest, EveryDoorOfTheHomeLeadsSomewhere) {
  visit("arenaView");
  for (auto [button, screen] : {std::pair{"Button_help", "arenaRuleView"},
                                {"Button_fight", "arenaSelectView"},
                                {"Button_defend", "arenaDefendView"},
                                {"Button_record", "arenaBattleRecordView"},
                                {"Button_shop", "arenaShopView"},
                                {"Button_reward", "arenaRankRewardView"},
                                {"Text_shop", "arenaShopView"},
                                {"Text_reward", "arenaRankRewardView"},
                                {"Button_box", "arenaStageRankRewardView"}}) {
    press(button);
    EXPECT_EQ(opened(), screen);
    press("Button_close");
    forget();
  }
}

TEST_F(ArenaTest, TheRankingComesInPages) {
  visit("arenaView");
  EXPECT_TRUE(reads("Ragnhild"));
  auto& list = dynamic_cast<ScrollView&>(node("Bottom_Size_ScrollView_rank"));
  const double page = list.innerSize().height;
  list.jumpToBottom();
  step(0.1);
  EXPECT_TRUE(reads("Pull up to load more"));
  drag(list, {0, 200});
  step(1);
  EXPECT_EQ(list.innerSize().height, page + 10 * 98);

  list.jumpToTop();
  step(0.1);
  tap("[HBL] Ragnhild");  // unfolds the row
  step(0.1);
  EXPECT_EQ(list.innerSize().height, page + 10 * 98 + 150);
  press("Details");
  ASSERT_EQ(opened("arenaPlayerDetail").size(), 1u);
  EXPECT_EQ(opened("arenaPlayerDetail")[0][0]["nickName"], "Ragnhild");
  press("Button_close");
  tap("[HBL] Der Müller");  // unfolds this row and folds the other
  step(0.1);
  EXPECT_EQ(list.innerSize().height, page + 10 * 98 + 150);
  tap("[HBL] Der Müller");
  step(0.1);
  EXPECT_EQ(list.innerSize().height, page + 10 * 98);
}

TEST_F(ArenaTest, AFirstPageThatFailedCanBeAskedForAgain) {
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  visit("arenaView");
  replies({});
  EXPECT_FALSE(reads("Ragnhild"));
  drag(node("Bottom_Size_ScrollView_rank"), {0, 200});
  step(1);
  EXPECT_TRUE(reads("Ragnhild"));
}

TEST_F(ArenaTest, AFightFromTheHomeToItsResult) {
  VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
  visit("arenaView");
  press("Button_fight");
  EXPECT_TRUE(reads("Fights left: 7/10"));
  const Node& last =
      *dynamic_cast<arenaSelectView&>(*VornDSearchPanelFromManagerByName("arenaSelectView"))
           .gameGuide_getTarget("scroll_last");
  tap(const_cast<Node&>(last));
  step(kMoment);
  ASSERT_EQ(opened("arenaFightView").size(), 1u);
  const arenaPlayerRow opponent = opened("arenaFightView")[0][0];
  EXPECT_GT(opponent.rank(), 86) << "the last one stands below the player";
  EXPECT_TRUE(reads("Rewarded fights left today: 2"));
  press("Panel_skip");
  press("Panel_skip");
  forget();
  const double coins = arena().getArenaCoin();
  const int unread = module<mailMgr>().getUnreadCount();
  press("Button_fight");
  ASSERT_EQ(opened("arenaBattleResultView").size(), 1u);
  EXPECT_EQ(module<mailMgr>().getUnreadCount(), unread) << "he knows how it ended";
  EXPECT_TRUE(opened("arenaBattleResultView")[0][0]["isWin"].isTrue());
  const arenaBattleRecord fight = opened("arenaBattleResultView")[0][0]["result"];
  EXPECT_EQ(fight.defend().info().rank(), opponent.rank());
  EXPECT_EQ(fight.briefReports().attackHeros()["1"]["2"]["id"], 1402) << "not his defenders";
  EXPECT_EQ(arena().getArenaCoin(), coins + 60);
  EXPECT_EQ(VornDSearchPanelFromManagerByName("arenaFightView"), nullptr);
  EXPECT_EQ(VornDSearchPanelFromManagerByName("arenaSelectView"), nullptr);
  EXPECT_EQ(arena().getSubFightCount().left, 6);
}

TEST_F(ArenaTest, PowerTellsWhoWins) {
  for (auto [rank, isWon] : {std::pair{88, true}, {40, false}}) {
    begin();
    VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
    open("arenaFightView", {robot(rank)});
    press("Button_fight");
    ASSERT_EQ(opened("arenaBattleResultView").size(), 1u);
    EXPECT_EQ(opened("arenaBattleResultView")[0][0]["isWin"].isTrue(), isWon) << rank;
  }
}

TEST_F(ArenaTest, LongTextsStayInTheirFrames) {
  auto end = [](const Node& text) { return text.worldBox().x + text.worldBox().width; };
  VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
  open("arenaFightView", {robot(114)});
  press("Button_fight");
  ASSERT_TRUE(reads("Philippa Carrow"));
  EXPECT_LT(end(node("Node_enemy").at("Text_name")), end(node("Image_players")));
}

TEST_F(ArenaTest, ARefusedFightTellsWhy) {
  for (auto [error, tip, stays] :
       {std::tuple{gErrDef::Err_HERO_NOT_HAVE, "Choose a hero first.", true},
        {gErrDef::Err_SET_COMPILE_EXPARMY_OVER, "more soldiers than you can lead", true},
        {gErrDef::Err_CONDITION_NOT_REACH, "", true},
        {gErrDef::Err_LOCAL_ARENA_FIGHT_PLAYER_CHANGE, "Somebody else holds that rank", false}}) {
    open("arenaFightView", {robot(85)});
    replies({.refusal = error});
    forget();
    press("Button_fight");
    EXPECT_TRUE(reads(tip)) << error;
    EXPECT_EQ(VornDSearchPanelFromManagerByName("arenaFightView") != nullptr, stays) << error;
    EXPECT_EQ(opened(), "") << error;
    replies({});
    if (stays) press("Button_close");
    step(3);
  }
  EXPECT_EQ(sent("MESSAGE_UI_ARENA_SELECT_UPDATE").size(), 1u);
}

TEST_F(ArenaTest, SoldiersWhoGoMeanwhileLeaveTheTeamThatIsSetUpAgain) {
  VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
  open("arenaFightView", {robot(85)});
  playerGoods::gain(404, -2000);
  press("Button_fight");
  EXPECT_TRUE(reads("Please set up the team again."));
  press("Image_79");
  press("Button_save");
  press("Button_fight");
  EXPECT_EQ(opened("arenaBattleResultView").size(), 1u);
}

// The player could lead more soldiers when the team was set up.
TEST_F(ArenaTest, ATeamThatHasGrownTooLargeIsSetUpAgainWithWhoCanGo) {
  VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
  playerGoods::gain(404, 90000);
  records("arena")["fight"]["1"]["armies"]["404"].table().set("num", 90000);
  open("arenaFightView", {robot(85)});
  press("Button_fight");
  EXPECT_TRUE(reads("Please set up the team again."));
  press("Image_79");
  press("Button_save");
  press("Button_fight");
  EXPECT_EQ(opened("arenaBattleResultView").size(), 1u);
}

TEST_F(ArenaTest, AnAnswerThatGotLostLeavesNoButtonDead) {
  replies({.isLost = true});
  open("arenaFightView", {robot(120)});
  const int left = arena().getSubFightCount().left;
  press("Button_fight");
  step(31);
  EXPECT_EQ(arena().getSubFightCount().left, left);
  EXPECT_EQ(opened("arenaBattleResultView").size(), 0u);
  replies({});
  press("Button_fight");
  EXPECT_EQ(arena().getSubFightCount().left, left - 1);
}

TEST_F(ArenaTest, TeamsChangePlacesUnderTheFinger) {
  open("arenaDefendView");
  step(kMoment);
  Node& handle = node("Image_move");
  drag(handle, {0, -30});  // not far enough to move the team
  EXPECT_TRUE(arena().getDefendData().team(2).isEmpty());
  drag(handle, {0, -210});
  drag(node("Image_move"), {0, -210});  // the third place is locked
  press("Button_save");
  EXPECT_TRUE(reads("Your defence is ready."));
  EXPECT_TRUE(arena().getDefendData().team(1).isEmpty());
  EXPECT_EQ(arena().getDefendData().team(2).hero(1)["id"], 1404);
}

TEST_F(ArenaTest, ATeamStaysUnderTheFingerOnLowScreensToo) {
  begin({.height = 853});
  open("arenaDefendView");
  step(kMoment);
  const Node& handle = node("Image_move");
  const Point at = handle.toWorld({handle.width() / 2, handle.height() / 2}), way{0, -200};
  TouchDispatcher& finger = TouchDispatcher::get();
  finger.began(0, at);
  finger.moved(0, at + way);
  EXPECT_NEAR(handle.toWorld({0, handle.height() / 2}).y, (at + way).y, 1);
  finger.ended(0, at + way);
}

TEST_F(ArenaTest, TwoQuickTapsOnDismissSetUpNoOtherTeam) {
  for (const char* screen : {"arenaFightView", "arenaDefendView"}) {
    open(screen);
    step(kMoment);
    const Node& dismiss = node("Button_dismiss");
    const Point at = dismiss.toWorld({dismiss.width() / 2, dismiss.height() / 2});
    for (int i = 0; i < 2; ++i) tapAt(at);
    EXPECT_EQ(opened(), "") << screen;
  }
}

TEST_F(ArenaTest, UnsavedTeamsAreNotLostByAccident) {
  open("arenaDefendView");
  pressBackKey();
  step(kMoment);
  EXPECT_EQ(VornDSearchPanelFromManagerByName("arenaDefendView"), nullptr) << "nothing to save";

  open("arenaDefendView");
  step(kMoment);
  press("Button_dismiss");
  press("Button_save");
  EXPECT_TRUE(reads("Set up a team before you save."));
  pressBackKey();
  step(kMoment);
  EXPECT_TRUE(reads("Leave without saving your teams?"));
  press("Cancel");
  EXPECT_NE(VornDSearchPanelFromManagerByName("arenaDefendView"), nullptr);
  press("Button_close");
  press("Button_no");
  EXPECT_EQ(VornDSearchPanelFromManagerByName("arenaDefendView"), nullptr);
  EXPECT_FALSE(arena().getDefendData().team(1).isEmpty());

  open("arenaDefendView");
  step(kMoment);
  drag(node("Image_move"), {0, -210});
  replies({.isAnswerLost = true});
  press("Button_save");
  step(31);
  EXPECT_EQ(VornDSearchPanelFromManagerByName("arenaDefendView"), nullptr) << "all is saved";

  begin();
  open("arenaDefendView");
  step(kMoment);
  drag(node("Image_move"), {0, -210});
  replies({.seconds = 2});
  press("Button_save");
  pressBackKey();
  step(3);
  EXPECT_FALSE(reads("Leave without saving your teams?")) << "they are saved by now";
}

TEST_F(ArenaTest, WhatWasSetUpAgainstOneOpponentStaysForTheNext) {
  auto ownPower = [this] { return text(node("Node_own").at("Text_power")); };
  visit("arenaSelectView");
  tap(beside("88", "Button_fight"));
  step(kMoment);
  const std::string before = ownPower();
  press("Button_dismiss");
  press("Image_79");
  press("Button_clear");
  press("Button_save");
  const std::string power = ownPower();
  EXPECT_NE(power, before);
  press("Button_close");
  tap(beside("74", "Button_fight"));
  step(kMoment);
  EXPECT_EQ(ownPower(), power);
}

TEST_F(ArenaTest, TeamsThatHaveNotFoughtAreThereAtTheNextStart) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("arenaFightView", {robot(85)});
    press("Button_dismiss");
    const Table setUp = arena().fightTeams();
    EXPECT_FALSE(setUp.hasSameContent(records("arena")["fight"].table()));
    begin({.edition = edition});
    EXPECT_TRUE(arena().fightTeams().hasSameContent(setUp)) << edition;
  }
}

// The player tries the third team's hero in the first team, which meets this opponent, and removes
// the hero again.
TEST_F(ArenaTest, AHeroWhoWasOnlyTriedElsewhereStaysInTheTeamThatWaits) {
  Table teams = records("arena")["fight"].table();
  teams.set("3", teams["1"]);
  teams.set("1", Table());
  const Value hero = teams["3"]["heros"]["1"];
  open("arenaFightView", {robot(85)});
  press("Image_79");
  press("Button_clear");
  press("Button_save");
  ASSERT_FALSE(arena().getFightData().team(3).hero(1).isTable()) << "he is in the first";
  press("Button_dismiss");
  press("Button_close");
  EXPECT_EQ(arena().getFightData().team(3).hero(1)["id"], hero);
}

// Soldiers who are wounded today belong to their teams again once they are healed.
TEST_F(ArenaTest, ATeamShortOfSoldiersIsKeptAsItWasSetUp) {
  struct Case {
    const char *screen, *last;
    bool isMoved;  // moves the first team to the second place
    std::vector<int> wounded;
  };
  const std::vector<int> some{604}, wholeTeam{404, 405, 406, 505, 604, 605};
  for (const Case& way : {Case{"arenaFightView", "Button_close", true, some},
                          {"arenaFightView", "Button_fight", false, some},
                          {"arenaFightView", "Button_fight", false, wholeTeam},
                          {"arenaDefendView", "Button_save", true, some}}) {
    begin();
    VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
    const bool isDefence = way.screen == std::string_view("arenaDefendView");
    auto size = [&](int team) {
      const arenaTeamBoard board = isDefence ? arena().getDefendData() : arena().getFightData();
      return arenaRead::calcTeamArmyNum(board.team(team));
    };
    const double before = size(1);
    std::vector<std::pair<int, double>> healed;
    for (int id : way.wounded) {
      healed.emplace_back(id, arenaRead::soldiers(id));
      playerGoods::gain(id, -healed.back().second);
    }
    open(way.screen, isDefence ? Args{} : Args{robot(88)});
    step(kMoment);
    if (way.isMoved) drag(node("Image_move"), {0, -200});
    press(way.last);
    for (auto [id, count] : healed) playerGoods::gain(id, count);
    EXPECT_EQ(size(way.isMoved ? 2 : 1), before) << way.screen << " " << way.last;
  }
}

TEST_F(ArenaTest, ATeamIsSetUpWithHeroesWhomNoOtherTeamHas) {
  open("arenaFightView", {robot(85)});
  press("Button_dismiss");
  press("Image_79");
  EXPECT_EQ(text("Button_clear"), "Fill");
  press("Button_save");
  EXPECT_TRUE(reads("Choose some soldiers first."));
  press("Button_clear");
  EXPECT_EQ(text("Button_clear"), "Clear");
  press("Button_save");
  forget();
  VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
  replies({.isLost = true});
  press("Button_fight");
  replies({});
  const arenaTeamBoard kept = arena().getFightData();
  EXPECT_TRUE(kept.team(1).hero(2).isTable());
  for (int place : {1, 2}) EXPECT_NE(kept.team(1).hero(place)["id"].num(), 1401);

  open("arenaDispatchView");
  press("Button_help");
  EXPECT_TRUE(reads("Infantry: Strong against cavalry."));
}

// New players have few war heroes, and the first team takes those. So the button "Fill" must give
// another team a hero who only helps the city.
TEST_F(ArenaTest, AHeroWhoOnlyHelpsTheCityLeadsATeamWithoutWarHeroes) {
  {
    const RealmActs acts;
    Table left;
    for (const Hero& hero : module<heroCtrl>().getAllHeros())
      if (heroRead::getHeroType(hero.id()) != gHeroType::HERO_WAR) left.setById(hero.id(), hero);
    records("heroes").set("heroes", left);
  }
  open("arenaDispatchView/empty");
  press("Button_clear");
  forget();
  press("Button_save");
  EXPECT_FALSE(reads("Choose a hero first."));
  EXPECT_EQ(sent("MESSAGE_UI_ARENA_SAVE_ARMY").size(), 1u);
}

TEST_F(ArenaTest, ATeamMayGrowAsSoonAsTheCastleHas) {
  open("arenaDispatchView/empty");
  const std::string before = text("Text_count");
  playerCity().findMeant(BUILDID::CASTLE, {}, {})->lv(30);
  VornDSendMessage("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", {{"bid", BUILDID::CASTLE}});
  EXPECT_NE(text("Text_count"), before);
}

TEST_F(ArenaTest, RecordsThatDidNotLoadAreNotMarkedAsSeen) {
  for (ReplyWay lost : {ReplyWay{.refusal = gErrDef::Err_CONDITION_NOT_REACH}, {.isLost = true}}) {
    replies(lost);
    visit("arenaBattleRecordView");
    press("Button_close");
    EXPECT_EQ(seen(), "");
    EXPECT_TRUE(sent("MESSAGE_UI_ARENA_RECORD").empty());
    step(31);
  }
  replies({});
  visit("arenaView");
  EXPECT_TRUE(isShown("Image_recordPoint"));
  press("Button_record");
  forget();
  tap(beside("Mabel Ingram", "Button_detail"));
  step(kMoment);
  ASSERT_EQ(opened("arenaBattleBriefReport").size(), 1u);
  const arenaBattleRecord shown = opened("arenaBattleBriefReport")[0][0];
  EXPECT_EQ(shown.defend().info().index(), 84) << "not the newest one";
  press("Button_close");
  press("Button_close");
  EXPECT_FALSE(isShown("Image_recordPoint"));
  EXPECT_NE(seen(), "");
}

TEST_F(ArenaTest, OpenRecordsShowTheNewestFightsAfterTheDeviceSlept) {
  visit("arenaView");
  press("Button_record");
  clock_.setTime(clock_.time() + 2 * 24 * 3600);
  step(2);
  const std::vector<std::string> shown = texts();
  press("Button_close");
  EXPECT_FALSE(isShown("Image_recordPoint"));
  press("Button_record");
  EXPECT_EQ(texts(), shown);

  replies({.isLost = true});
  clock_.setTime(clock_.time() + 2 * 24 * 3600);
  step(2);
  press("Button_close");
  EXPECT_TRUE(isShown("Image_recordPoint")) << "he hasn't seen these";
}

TEST_F(ArenaTest, AFightWithoutRoundsHasNoReports) {
  records("arena").set("defend", Table());
  step(1.1);
  clock_.setTime(clock_.time() + 2 * 24 * 3600);
  step(1.1);
  const List<arenaBattleRecord> all = arena().getRecords();
  open("arenaBattleBriefReport", {all[all.size()]});
  step(kMoment);
  EXPECT_FALSE(isShown("Button_confirm"));
}

TEST_F(ArenaTest, OneMoreFightCanBeBought) {
  visit("arenaSelectView");
  EXPECT_TRUE(reads("Free"));
  press("Button_buy");
  press("Button_yes");
  EXPECT_TRUE(reads("Fights left: 8/10"));
  const double gold = playerGoods::count(gIDDef::GOLD);
  press("Button_buy");
  tap("CheckBox_noMoreTip");
  press("Button_yes");
  EXPECT_TRUE(reads("Fights left: 9/10"));
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 50);
  press("Button_buy");
  press("Button_buy");
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 50 - 50 - 100);
  playerGoods::pay(gIDDef::GOLD, gold - 200 - 99);
  press("Button_buy");
  EXPECT_EQ(arena().getSubFightCount().left, 11) << "a coin too few";
}

TEST_F(ArenaTest, TwoQuickTapsBuyOneFight) {
  visit("arenaSelectView");
  press("Button_buy");
  tap("CheckBox_noMoreTip");
  press("Button_yes");
  const int left = arena().getSubFightCount().left;
  const Point button = node("Button_buy").toWorld(Point{20, 20});
  for (int i = 0; i < 2; ++i) {
    tapAt(button);
    step(0.1);
  }
  EXPECT_EQ(arena().getSubFightCount().left, left + 1);
}

// The player never pays more than they agreed to: an earlier purchase may be answered while they
// are being asked.
TEST_F(ArenaTest, APlayerWhoAgreesToAPriceThatHasRisenIsAskedAgain) {
  for (auto [screen, button, isAsked] : {std::tuple{"arenaSelectView", "Button_buy", true},
                                         {"arenaShopView", "Button_refresh", false}}) {
    begin();
    visit(screen);
    press(button);  // the first purchase or refresh is free
    if (isAsked) {
      press("Button_yes");
      press(button);
      press("Button_yes");
    }
    step(1);
    replies({.seconds = 2});
    press(button);
    press("Button_yes");
    press(button);
    step(3);
    const double gold = playerGoods::count(gIDDef::GOLD);
    tap("CheckBox_noMoreTip");
    press("Button_yes");
    step(3);
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold) << screen;
    EXPECT_TRUE(reads("Go on at the price shown?"));
  }
}

TEST_F(ArenaTest, APlayerWhoConfirmsARefreshAfterMidnightKeepsTheNewGoods) {
  visit("arenaShopView");
  press("Button_refresh");
  step(1);
  press("Button_refresh");
  ASSERT_TRUE(reads("Go on at the price shown?"));
  clock_.step(86400);
  step(2);
  const Table goods = arena().getRandomGoods().table.deepCopy();
  press("Button_yes");
  step(1);
  EXPECT_TRUE(arena().getRandomGoods().table.hasSameContent(goods));
  EXPECT_TRUE(reads("Refreshes left today: 5"));
}

// The answer arrives when the player is back in the arena, or never.
TEST_F(ArenaTest, AFightThatIsBoughtLateCountsInTheArena) {
  for (ReplyWay way : {ReplyWay{.seconds = 3}, {.isAnswerLost = true}}) {
    visit("arenaView");
    press("Button_fight");
    const int left = arena().getSubFightCount().left;
    replies(way);
    press("Button_buy");
    press("Button_yes");
    press("Button_close");
    press("Button_fight");
    step(4);
    EXPECT_TRUE(reads(": " + std::to_string(left + 1) + "/")) << "the opponents were opened anew";
    press("Button_close");
    EXPECT_EQ(text(node("Image_fightPoint").at("Text_num")), std::to_string(left + 1));
    begin();
  }
}

TEST_F(ArenaTest, ANewDayBringsItsFights) {
  visit("arenaSelectView");
  press("Button_buy");
  press("Button_yes");
  EXPECT_TRUE(reads("Fights left: 8/10"));
  open("arenaFightView", {robot(85)});
  EXPECT_TRUE(reads("Rewarded fights left today: 2"));
  clock_.setTime(clock_.time() + 24 * 3600);
  step(2);
  EXPECT_TRUE(reads("Fights left: 10/10"));
  EXPECT_TRUE(reads("Free"));
  EXPECT_TRUE(reads("Rewarded fights left today: 5"));
}

TEST_F(ArenaTest, TheRankingShowsTheDefenceThatWasSaved) {
  records("arena").set("rank", 5);
  visit("arenaView");
  press("Button_defend");
  press("Button_dismiss");
  press("Image_156");
  press("Button_clear");
  press("Button_save");
  press("Button_save");
  const std::string power = text(node("Node_own").at("Text_power"));
  EXPECT_EQ(std::ranges::count(texts(), power), 2) << "above the ranking, and in it";
}

TEST_F(ArenaTest, AnOpponentWhoLosesARankIsAsStrongAsBefore) {
  constexpr int kTaken = 44;
  const int left = arena().getCurRank();
  const arenaLadder::Place loser = arenaLadder::at(kTaken);
  const double power = arenaLadder::rowOf(loser, kTaken).power();
  arenaLadder::take(kTaken);
  ASSERT_EQ(arenaLadder::at(left), loser);
  EXPECT_EQ(arenaLadder::rowOf(loser, left).power(), power);
}

TEST_F(ArenaTest, AnOpponentWhoHasLostARankFightsAsWellAsBefore) {
  constexpr int kLeft = 140;
  for (int taken : {57, 60}) {  // rank 57 is held by a player, rank 60 by a robot
    begin();
    VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
    records("arena").set("rank", kLeft);
    arenaLadder::take(taken);
    open("arenaFightView", {completeArenaRow(arenaLadder::rowOf(arenaLadder::at(kLeft), kLeft))});
    press("Button_fight");
    ASSERT_EQ(opened("arenaBattleResultView").size(), 1u);
    EXPECT_FALSE(opened("arenaBattleResultView")[0][0]["isWin"].isTrue()) << taken;
  }
}

// While the device slept, others have taken the player's rank more than once. The open arena must
// show the same as one that is opened anew.
TEST_F(ArenaTest, TheOpenArenaShowsTheCurrentRankingAfterTheDeviceSlept) {
  records("arena").merge({{"rank", 1}, {"defend", Table()}});
  visit("arenaView");
  clock_.setTime(clock_.time() + 24 * 3600);
  step(3);
  ASSERT_GT(sent("MESSAGE_UI_ARENA_RANK_CHANGE").size(), 1u);
  ASSERT_LE(arena().getCurRank(), 10) << "he is still in sight";
  const std::vector<std::string> before = texts();
  press("Button_close");
  visit("arenaView");
  EXPECT_EQ(texts(), before);
}

TEST_F(ArenaTest, TheArenaAsksAgainAfterALostAnswer) {
  records("arena").merge({{"rank", 10}, {"defend", Table()}});
  replies({.isLost = true});
  visit("arenaView");
  replies({});
  step(35);
  EXPECT_TRUE(isShown("Image_recordPoint")) << "he was attacked before";

  replies({.isLost = true});
  clock_.setTime(clock_.time() + 24 * 3600);
  step(2);
  replies({});
  step(35);
  ASSERT_GT(arena().getCurRank(), 10);
  EXPECT_EQ(std::ranges::count(texts(), "[HBL] Aylin"), 1) << "he no longer stands in the ranking";
}

TEST_F(ArenaTest, NewOpponentsTakeAWhile) {
  visit("arenaSelectView");
  press("Button_refresh");
  EXPECT_EQ(text("Button_refresh"), "Refresh(10)");
  step(5);
  press("Button_buy");  // neither button responds meanwhile
  EXPECT_FALSE(isShown("Button_yes"));
  step(6);
  EXPECT_EQ(text("Button_refresh"), "Refresh");
}

TEST_F(ArenaTest, AClaimedRewardMovesToTheEnd) {
  visit("arenaRankRewardView");
  const double gold = playerGoods::count(gIDDef::GOLD);
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  press("Button_config");
  EXPECT_TRUE(dynamic_cast<Button&>(beside(reaching(100), "Button_config")).isTouchEnabled());
  begin();
  visit("arenaRankRewardView");
  const double first = beside(reaching(100), "Button_config").toWorld(Point{}).y;
  press("Button_config");
  step(2);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + 30);
  EXPECT_EQ(beside(reaching(80), "Button_config").toWorld(Point{}).y, first);
  dynamic_cast<ScrollView&>(node("ScrollView_task")).jumpToBottom();
  step(0.1);
  EXPECT_TRUE(reads(reaching(100)));
}

// The answer to the fight arrives when the player has gone on to the rewards.
TEST_F(ArenaTest, ARankThatIsReachedLateCanBeClaimed) {
  fightAndGoBack("74");
  press("Button_reward");
  step(4);
  ASSERT_EQ(arena().getCurRank(), 74);
  press(beside(reaching(80), "Button_config"));
  step(4);
  EXPECT_EQ(arena().isUnceiveRankTaskRewardNum(), 1) << "only the one for rank 100 is left";
}

// A rank that is reached late also counts for the defence, where it unlocks another team.
TEST_F(ArenaTest, ARankThatIsReachedLateOpensItsTeam) {
  records("arena").merge({{"rank", 180}, {"bestRank", 180}});
  fightAndGoBack("139");
  press("Button_defend");
  EXPECT_FALSE(isShown("Node_editor"));
  step(4);
  ASSERT_EQ(arena().getCurRank(), 139);
  EXPECT_TRUE(isShown("Node_editor"));
}

TEST_F(ArenaTest, RewardsClaimedTogetherEachShowWhatBecameOfThem) {
  for (int task : {95002, 95003})
    module<taskCtrl>().getTaskCellByDynamicId(task)->status(gTaskStatus::COMPLETE);
  visit("arenaRankRewardView");
  const double first = beside(reaching(100), "Button_config").toWorld(Point{}).y;
  replies({.seconds = 2});
  press(beside(reaching(100), "Button_config"));
  replies({.isLost = true});
  press(beside(reaching(80), "Button_config"));
  step(3);
  EXPECT_EQ(beside(reaching(80), "Button_config").toWorld(Point{}).y, first);
}

// The second answer comes while the rows still move after the first.
TEST_F(ArenaTest, RewardsClaimedQuicklyAreAllShown) {
  for (int task : {95002, 95003})
    module<taskCtrl>().getTaskCellByDynamicId(task)->status(gTaskStatus::COMPLETE);
  visit("arenaRankRewardView");
  for (int rank : {100, 80}) {
    tap(beside(reaching(rank), "Button_config"));
    step(0.1);
  }
  step(1);
  EXPECT_EQ(opened("animationMailGainItems").size(), 2u);
}

TEST_F(ArenaTest, CoinsBuyWhatTheyCan) {
  visit("arenaShopView");
  EXPECT_TRUE(reads("Sold out"));
  tap(beside("1-Hour Speed-Up", "Button_buy"));
  step(kMoment);
  tap("Button_add");
  press("Button_Buy");
  EXPECT_EQ(arena().getArenaCoin(), 2340 - 300);
  EXPECT_EQ(arena().getGoodsBuyNum(1), 2);
  playerGoods::pay(arenaRead::scoreId(), 1950);
  VornDSendMessage("MESSAGE_UI_ARENA_NOTIFY_COIN");
  tap(beside("1-Hour Speed-Up", "Button_buy"));
  EXPECT_TRUE(reads("You don't have enough arena coins."));

  press("Button_refresh");  // the first refresh is free
  step(1);
  EXPECT_TRUE(reads("Refreshes left today: 4"));
  const double gold = playerGoods::count(gIDDef::GOLD);
  press("Button_refresh");
  EXPECT_TRUE(reads("Go on at the price shown?"));
  press("Button_yes");
  step(1);
  EXPECT_TRUE(reads("Refreshes left today: 3"));
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 20);
  press("Button_close");
  EXPECT_FALSE(arena().isShopRedPoint()) << "the player has seen these goods";
}

TEST_F(ArenaTest, APlayerWhoBuysTwiceIsOfferedWhatIsLeft) {
  visit("arenaShopView");
  replies({.seconds = 2});
  tap(beside("1-Hour Speed-Up", "Button_buy"));
  step(kMoment);
  press("Button_Buy");
  tap(beside("1-Hour Speed-Up", "Button_buy"));
  step(kMoment);
  for (int i = 0; i < 9; ++i) tap("Button_add");
  const double most = Value(text("TextField_count")).num();
  step(2);
  EXPECT_EQ(Value(text("TextField_count")).num(), most - 1);
  press("Button_Buy");
  tap(beside("1-Hour Speed-Up", "Button_buy"));
  step(3);
  EXPECT_FALSE(isShown("Button_Buy")) << "those were the last";
}

// The goods are replaced while the player chooses, and the chosen one is now in another place.
TEST_F(ArenaTest, WhatIsStillSoldAfterARefreshCanBeBought) {
  visit("arenaShopView");
  const arenaGoods first = arena().getRandomGoods()[1];
  const Value item = first.item()[1];
  const double owned = playerGoods::count(item);
  playerGoods::gain(arenaRead::scoreId(), 10000);
  VornDSendMessage("MESSAGE_UI_ARENA_NOTIFY_COIN");
  tap(beside(publicRead::getName(item), "Button_buy"));
  step(kMoment);
  Table drawn = records("arena")["randomGoods"].table(), turned;
  for (int i = drawn.size(); i >= 1; --i) turned.push(Table{{"shopId", drawn[i]["shopId"]}});
  records("arena").set("randomGoods", turned);
  VornDSendMessage("MESSAGE_UI_ARENA_NOTIFY_COIN");
  step(kMoment);
  press("Button_Buy");
  EXPECT_EQ(playerGoods::count(item), owned + first.item()[2].num());
}

// The rounds of a fight are played only after a login.
class ArenaBattleTest : public GameTest {
 protected:
  void chooseOpponent() {
    tap("arena");
    step(1);
    tap("Button_fight");
    step(1);
    tap("Button_fight");
    step(1);
  }
};

TEST_F(ArenaBattleTest, TheFightIsWatchedBeforeItsResult) {
  chooseOpponent();
  forget();
  tap("Button_fight");
  step(3);
  EXPECT_EQ(opened("arenaBattleResultView").size(), 0u);
  EXPECT_FALSE(isShown("Bottom_Size_ScrollView_rank")) << "the arena hides behind the battle";
  tap("Button_Return");
  step(2);
  EXPECT_EQ(opened("arenaBattleResultView").size(), 1u);
  EXPECT_TRUE(isShown("Bottom_Size_ScrollView_rank"));
  EXPECT_EQ(VornDSearchPanelFromManagerByName("arenaFightView"), nullptr);
}

TEST_F(ArenaBattleTest, APlayerWhoLeavesBeforeTheRoundsArriveIsNotShownThem) {
  chooseOpponent();
  replies({.seconds = 2});
  tap("Button_fight");
  step(3);
  pressBackKey();
  step(8);
  EXPECT_TRUE(isShown("Bottom_Size_ScrollView_rank"));
}

TEST_F(ArenaBattleTest, ARoundCanBeWatchedAgainAndAgain) {
  open("arenaBattleBriefReport");
  EXPECT_TRUE(reads("Round 2"));
  tap("Button_replay");
  for (int times : {1, 2}) {
    step(2);
    EXPECT_FALSE(isShown("Button_confirm")) << times;
    tap("Button_Return");
    step(2);
    ASSERT_EQ(opened("battleResultView").size(), std::size_t(times));
    tap(times == 1 ? "Button_ok" : "Button_Close");
  }
  step(1);
  EXPECT_TRUE(isShown("Button_confirm"));
}

TEST_F(ArenaBattleTest, APlayerWhoWaitsForARoundSeesThatItIsLoading) {
  open("arenaBattleBriefReport");
  replies({.seconds = 2});
  tap("Button_replay");
  step(1);
  EXPECT_TRUE(VornDGetLoading(&node("ScrollView_2")));
  step(2);
  EXPECT_TRUE(isShown("Button_Return"));
  tap("Button_Return");
  step(2);
  tap("Button_Close");
  step(1);
  EXPECT_FALSE(VornDGetLoading(&node("ScrollView_2")));
}

}  // namespace
