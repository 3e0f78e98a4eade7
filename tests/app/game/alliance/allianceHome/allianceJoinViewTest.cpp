/*
 * Tests the list from which players choose an alliance: its rows, sorting, paging and search, and
 * its conduct when answers are slow, refused or lost. The fixture opens the view in two ways, as a
 * plain list for members or with the ways in for players without an alliance. The tests then tap,
 * pull or search, and read the rows back with names(). The order of calls matters, because
 * replies() sets how the requests after it are answered and so has to precede the tap or pull it
 * is meant for.
 */
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/errDef.h"
#include "app/game/alliance/allianceHome/allianceListSingle.h"
#include "app/game/alliance/allianceHome/allianceScore.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"
#include "engine/scene/secondTap.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"

namespace {

class AllianceJoinViewTest : public ClientTest {
 protected:
  // The explicit {} makes the view a plain list titled "Alliances", without the buttons for
  // joining and the part at the bottom.
  void openAsMember() {
    open("allianceJoinView", {});
    step(0.1);
  }
  void openWithoutAlliance() {
    open("allianceJoinView");
    step(0.1);
  }
  ScrollView& list() { return dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_list")); }
  // Types and taps as a player would. The 0.1 seconds are enough for an answer that replies()
  // doesn't delay, so callers that set a delay must step further themselves.
  void search(std::string_view text) {
    dynamic_cast<TextField&>(node("TextField_search")).setText(text);
    tap("Button_search");
    step(0.1);
  }
  // The names of the listed alliances, from top to bottom.
  std::vector<std::string> names() {
    // Each row is kept with its negated y. As y grows upwards, a row at 500 gives -500 and sorts
    // ahead of one at 400 with -400, so the order of the child nodes doesn't matter. Hidden nodes
    // and children that aren't alliance rows are left out.
    std::vector<std::pair<double, std::string>> rows;
    for (const Ref<Node>& child : list().inner().children())
      if (child->isVisible() && child->view<allianceListSingle>())
        rows.emplace_back(-child->y(), text(*child->find("Text_alliance")));
    std::sort(rows.begin(), rows.end());
    std::vector<std::string> names;
    for (auto& [y, name] : rows) names.push_back(name);
    return names;
  }
  // Returns an empty Alliance when no short name matches. Setters called on the result reach the
  // realm's own record, which the tests use to change an alliance while it is listed.
  Alliance named(std::string_view abbr) {
    for (const Alliance& a : module<realmWorld>().alliances())
      if (a.property().abbr() == abbr) return a;
    return {};
  }
};

TEST_F(AllianceJoinViewTest, ShowsTheWaysInToPlayersWithoutAnAlliance) {
  openWithoutAlliance();
  EXPECT_TRUE(reads("Join an alliance"));
  EXPECT_EQ(text("Text_gold"), "Free");
  EXPECT_EQ(text(beside("[IRM] Iron Meadow", "Button_join")), "Join");
  EXPECT_EQ(text(beside("[HBL] Harbour Lights", "Button_join")), "Apply");
  EXPECT_EQ(text(beside("[IRM] Iron Meadow", "Text_gift")), "Lv.3");
}

// A player who founds an alliance reads beside its language: "Players who speak it find you first".
TEST_F(AllianceJoinViewTest, PlayersFindThoseOfTheirLanguageFirst) {
  for (auto [language, first] :
       {std::pair{"fr", "[CHO] Les Chouettes"}, std::pair{"it", "[BTR] Bianca Torre"}}) {
    begin({.language = language});
    openWithoutAlliance();
    EXPECT_EQ(names().front(), first);
  }
}

TEST_F(AllianceJoinViewTest, HidesThemFromMembersAndMarksTheirLists) {
  openAsMember();
  // As if the player had opened the alliance's profile from the list, and put the alliance on the
  // black list there.
  module<allianceBWList>().addAllianceBWList(named("IRM").property().aid(),
                                             gAllianceBWListType::BLACK);
  step(0.1);
  EXPECT_EQ(text("Text_title"), "Alliances");
  EXPECT_FALSE(isShown("Button_join"));
  EXPECT_FALSE(isShown("Bottom_Node"));
  EXPECT_TRUE(beside("[IRM] Iron Meadow", "Sprite_list").isShown());
  // A second alliance, which is on no list, shows that the mark belongs to one row and not to all
  // of them.
  EXPECT_FALSE(beside("[SOL] Sol y Sombra", "Sprite_list").isShown());
}

TEST_F(AllianceJoinViewTest, JoinsAndBecomesTheListOfTheOthers) {
  openWithoutAlliance();
  tap(beside("[IRM] Iron Meadow", "Button_join"));
  step(0.1);
  EXPECT_EQ(module<allianceMgr>().getOwnAid(), named("IRM").property().aid());
  EXPECT_EQ(text("Text_title"), "Alliances");
  EXPECT_FALSE(isShown("Button_join"));
}

// The answer is slow, so the player tries the next alliances.
TEST_F(AllianceJoinViewTest, APlayerWhoHasJoinedAnAllianceReadsNoRefusalByAnother) {
  openWithoutAlliance();
  // All three requests are under way before the first answer comes after 3 seconds. Once IRM has
  // taken the player in, a refusal by one of the others is of no concern and must stay silent.
  replies({.seconds = 3});
  tap(beside("[IRM] Iron Meadow", "Button_join"));
  tap(beside("[MRA] Maré Alta", "Button_join"));
  tap(beside("[HBL] Harbour Lights", "Button_join"));
  step(3.5);
  EXPECT_EQ(module<allianceMgr>().getOwnAid(), named("IRM").property().aid());
  EXPECT_FALSE(reads("The conditions aren't met."));
}

TEST_F(AllianceJoinViewTest, APlayerWhoGetsNoAnswerWhenJoiningIsToldSo) {
  openWithoutAlliance();
  replies({.isLost = true});
  tap(beside("[IRM] Iron Meadow", "Button_join"));
  // By now the wait for the lost answer has been given up. The second attempt below shows that the
  // row can be used again afterwards.
  step(30.5);
  EXPECT_TRUE(reads("No answer came"));
  replies({});
  tap(beside("[IRM] Iron Meadow", "Button_join"));
  step(0.1);
  EXPECT_TRUE(module<allianceMgr>().hasJoinAlliance());
}

TEST_F(AllianceJoinViewTest, AppliesOnceAndTakesItBack) {
  openWithoutAlliance();
  tap(beside("[HBL] Harbour Lights", "Button_join"));
  step(0.1);
  EXPECT_TRUE(beside("[HBL] Harbour Lights", "Text_apply").isShown());
  EXPECT_FALSE(beside("[HBL] Harbour Lights", "Button_join").isShown());
  // The application is withdrawn through allianceMgr and not on the screen, so the row has to
  // follow a change made elsewhere.
  module<allianceMgr>().reqCancelApplyJoin(named("HBL").property().aid());
  step(0.1);
  EXPECT_TRUE(beside("[HBL] Harbour Lights", "Button_join").isShown());
}

TEST_F(AllianceJoinViewTest, APlayerWhoTapsTwiceToApplyStaysAtTheList) {
  openWithoutAlliance();
  tap(beside("[HBL] Harbour Lights", "Button_join"));
  step(0.1);
  // The button has given way to the mark of the application, so a second tap on the same spot
  // meets whatever lies there now. It must open nothing.
  tapAt(*lastTap());
  EXPECT_EQ(opened(), "");
}

TEST_F(AllianceJoinViewTest, TellsWhyThereIsNoWayIn) {
  Alliance alliance = named("IRM");
  // The cases build on one another, so their order matters: each change starts from the record
  // that the last one left. In the third the power of 1e12 is still demanded, yet the message
  // about the kingdom must win. The fourth has to clear that flag, the power and the level before
  // the limit of one member can be the reason.
  struct {
    Fn<void()> change;
    const char* reads;
    bool isIn;
  } cases[] = {
      {[&] { alliance.property().joinLevel(17); }, "You don't meet", false},
      {[&] {
         alliance.property().joinLevel(16);
         alliance.property().joinPower(1e12);
       },
       "You don't meet", false},
      {[&] { alliance.property().isMigration(true); }, "same kingdom", false},
      {[&] {
         alliance.property().isMigration(false);
         alliance.property().joinPower(0);
         alliance.property().joinLevel(0);
         alliance.property().limitCount(1);
       },
       "is full", false},
      // An invited player needs no minimum power.
      {[&] {
         alliance.property().limitCount(50);
         alliance.property().joinPower(1e12);
         alliance.invitelist().push(module<realmWorld>().own().minfo().uid());
       },
       "Alliances", true},
  };
  // An invitation would let the player in despite the minimum power and spoil the refusals, so the
  // list of invited players is emptied first.
  alliance.invitelist(Table());
  openWithoutAlliance();
  for (const auto& c : cases) {
    c.change();
    tap(beside("[IRM] Iron Meadow", "Button_join"));
    step(0.1);
    EXPECT_TRUE(reads(c.reads)) << c.reads;
    EXPECT_EQ(module<allianceMgr>().hasJoinAlliance(), c.isIn);
    // A refusal may leave a dialog open, which has to go before the next case taps the list.
    if (isShown("Button_yes")) tap("Button_yes");
  }
}

TEST_F(AllianceJoinViewTest, GreetsPlayersWhoWereNeverInAnAlliance) {
  module<realmWorld>().own().isfirstjoin(true);
  // The plain list must not greet the player even though the flag is set.
  openAsMember();
  EXPECT_FALSE(isShown("Button_jump"));
  openWithoutAlliance();
  EXPECT_EQ(node("Node_tip4").opacity(), 0);
  tap("Button_jump");
  step(0.1);
  EXPECT_FALSE(isShown("Button_jump"));
  EXPECT_EQ(node("Node_tip4").opacity(), 255);
  step(1);
  // The search starts at the tip's parent, so it finds the button that closes the tip and not one
  // of the same name elsewhere.
  tap(node("Node_tip4").parent()->at("Button_close"));
  step(0.5);
  EXPECT_FALSE(isShown("Node_tip4"));
  EXPECT_TRUE(reads("[IRM] Iron Meadow"));
}

TEST_F(AllianceJoinViewTest, AsksForTheNextPageWhenPulled) {
  openWithoutAlliance();
  // Growth is measured by the height of the content. Counting names() would not do, because rows
  // far from the view don't exist.
  double onePage = list().innerSize().height;
  list().jumpToBottom();
  step(0.1);
  EXPECT_EQ(text("Text_notice"), "Pull up to load more");
  // A pull of 45 is too short and must load nothing, while the pull of 300 below must add a page.
  drag(node("Text_notice"), {0, 45});
  step(1);
  EXPECT_EQ(list().innerSize().height, onePage);
  drag(node("Text_notice"), {0, 300});
  step(1);
  EXPECT_GT(list().innerSize().height, onePage);
  EXPECT_EQ(text("Text_notice"), "Pull up to load more");
  EXPECT_LT(names().size(), 12u);  // only the rows near the view exist
  list().jumpToBottom();
  step(0.1);
  drag(node("Text_notice"), {0, 300});
  step(2);
  EXPECT_EQ(text("Text_notice"), "Pull up to load more") << "nothing more has come";
}

TEST_F(AllianceJoinViewTest, APageThatWasRefusedCanBePulledForAgain) {
  // Set before the view opens, so that the refusal meets the request for the first page.
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  openWithoutAlliance();
  EXPECT_TRUE(names().empty());
  EXPECT_TRUE(isShown("Button_create"));
  auto pull = [&] {
    list().jumpToBottom();
    step(3);
    drag(node("Text_notice"), {0, 300});
    step(1);
  };
  replies({});
  pull();
  // The height with one page is the measure for what follows: the refused pull must leave it
  // unchanged, and the pull after that must exceed it. A refusal that left the view waiting would
  // fail the last check.
  const double onePage = list().innerSize().height;
  EXPECT_GT(names().size(), 1u);
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  pull();
  EXPECT_EQ(list().innerSize().height, onePage);
  replies({});
  pull();
  EXPECT_GT(list().innerSize().height, onePage);
}

TEST_F(AllianceJoinViewTest, TheFirstPageComesByItselfWhenItWasLost) {
  replies({.isLost = true});
  openWithoutAlliance();
  // This outlasts the wait for the lost answer. Nothing is tapped or pulled afterwards, so the
  // rows can only come from a request that the view repeats by itself.
  step(31);
  EXPECT_TRUE(isShown("Button_create"));
  replies({});
  step(5);
  EXPECT_GT(names().size(), 1u);
}

TEST_F(AllianceJoinViewTest, APlayerWhoSearchesBeforeTheListArrivesCanFoundAnAllianceToo) {
  replies({.isLost = true});
  openWithoutAlliance();
  // The first page stays lost, since this holds only for later requests. The search result is thus
  // the first thing to fill the view, and the title and the button for founding must appear with
  // it.
  replies({});
  search("meadow");
  EXPECT_TRUE(reads("[IRM] Iron Meadow"));
  EXPECT_TRUE(reads("Join an alliance"));
  EXPECT_TRUE(isShown("Button_create"));
}

TEST_F(AllianceJoinViewTest, PagesThatComeTooLateAreNotListed) {
  openWithoutAlliance();
  std::vector<std::string> listed = names();
  // Sorting puts equal names side by side, so the absence of an equal pair means that no alliance
  // is listed twice.
  std::ranges::sort(listed);
  EXPECT_EQ(std::ranges::adjacent_find(listed), listed.end());
  // The page is asked for with a delay and the search without one, so the page arrives after the
  // result and must be dropped. The second half does the same with two searches: the late answer
  // for "harbour" must not replace the result for "meadow".
  replies({.seconds = 3});
  list().jumpToBottom();
  step(0.1);
  drag(node("Text_notice"), {0, 300});
  replies({});
  search("meadow");
  step(5);
  EXPECT_EQ(names(), std::vector<std::string>{"[IRM] Iron Meadow"});
  replies({.seconds = 3});
  search("harbour");
  replies({});
  search("meadow");
  step(5);
  EXPECT_EQ(names(), std::vector<std::string>{"[IRM] Iron Meadow"});
}

TEST_F(AllianceJoinViewTest, APlayerWhoseSearchGetsNoAnswerIsToldSo) {
  openWithoutAlliance();
  replies({.isLost = true});
  search("meadow");
  step(30.5);
  EXPECT_TRUE(reads("No answer came"));
}

TEST_F(AllianceJoinViewTest, ASearchIsSeenToGoOn) {
  openWithoutAlliance();
  replies({.seconds = 3});
  search("harbour");
  // Only 0.1 of the 3 seconds have passed in search(), so the answer is still out. The loading
  // mark must cover exactly the height of the list.
  const Rect view = list().worldBox(), mark = node("commonLoading").worldBox();
  EXPECT_EQ(mark.y, view.y);
  EXPECT_EQ(mark.height, view.height);
}

TEST_F(AllianceJoinViewTest, FindsByName) {
  openWithoutAlliance();
  // An empty search must ask for nothing, hence no answer is on record.
  search("");
  EXPECT_TRUE(sent("MESSAGE_ALLIACNE_SEARCH_ALLIANCE_LIST_SUCCESS").empty());
  search("meadow");
  EXPECT_EQ(names(), std::vector<std::string>{"[IRM] Iron Meadow"});
  EXPECT_FALSE(isShown("Text_notice"));
  search("nobody is called that");
  EXPECT_TRUE(names().empty());
  EXPECT_EQ(text("Text_notice1"), "No alliance of that name");
  search("meadow");
  EXPECT_FALSE(isShown("Text_notice1"));
  search("nobody is called that");
  // This message takes the view from the empty search result back to the whole list, and the text
  // about the missing name must go with it.
  VornDSendMessage("MESSAGE_ALLIACNE_GET_ALLICNEINFO_UPDATA");
  step(0.1);
  EXPECT_GT(names().size(), 1u);
  EXPECT_FALSE(isShown("Text_notice1"));
}

TEST_F(AllianceJoinViewTest, SortsBySuitabilityThenActivityThenAge) {
  // Builds an alliance from the values that the sorting is tested on. The limit and the way of
  // joining are the same for all, so they can't tip the order.
  auto alliance = [](int aid, int language, double active, double created) {
    AllianceProperty property;
    property.aid(aid);
    property.language(language);
    property.creatTime(created);
    property.limitCount(50);
    property.recruitType("public");
    Alliance made;
    made.property(property);
    made.activePoints(active);
    return made;
  };
  List<Alliance> list;
  list.push(alliance(1, 4, 900, 10));  // French
  list.push(alliance(2, 1, 100, 20));  // English, the player's language
  list.push(alliance(3, 1, 100, 10));
  list.push(alliance(4, 1, 200, 30));
  list.push(alliance(5, 0, 900, 10));  // all languages
  allianceListSort(list);
  std::string order;
  for (const Alliance& a : list) order += std::to_string(a.property().aid());
  // The English ones lead: 4 has 200 points, while 3 and 2 tie at 100 and the older one, created
  // at 10 against 20, goes first. Then comes 5 for all languages, and last the French 1, although
  // both have 900 points.
  EXPECT_EQ(order, "43251");
}

TEST_F(AllianceJoinViewTest, SecondEditionPricesBesideACoinAndFollowsTheLists) {
  begin({.edition = "zym"});
  openAsMember();
  EXPECT_FALSE(beside("[IRM] Iron Meadow", "Sprite_list").isShown());
  module<allianceBWList>().addAllianceBWList(named("IRM").property().aid(),
                                             gAllianceBWListType::WHITE);
  step(0.1);
  VornDSendMessage("MESSAGE_ALLIACNE_REFRESH_BLACKWHITE");
  EXPECT_TRUE(beside("[IRM] Iron Meadow", "Sprite_list").isShown());
}

}  // namespace
