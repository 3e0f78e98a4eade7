/*
 * Runs the alliance's member list, with its leader, officers' posts and groups by rank, for the
 * player's own alliance and for others. openList() shows it; tests read it back through column(),
 * which collects labels from top to bottom, and through opens(), which tells whether a tap leads
 * to a given screen. Many tests change the game's records directly and then call tell() to send
 * the message on which the list refreshes. SetUp() leaves the planner's post vacant, and tests
 * that need another language or height begin again the same way.
 */
#include <algorithm>
#include <regex>

#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/game/alliance/allianceMembers/allianceNewMemberList.h"
#include "app/game/alliance/allianceMembers/allianceNewMemberListSingle.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/famousCityCtrl.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "clientTest.h"

namespace {

constexpr int kOtherAid = 3106;

std::string withoutTags(const std::string& markup) {
  return std::regex_replace(markup, std::regex("<[^>]*>"), "");
}

class AllianceNewMemberListTest : public ClientTest {
 protected:
  void SetUp() override { beginWithoutPost(); }
  // Begins with the planner's post vacant.
  void beginWithoutPost(const ClientRun& run = {}) {
    begin(run);
    // In a fresh client the player himself is the planner, so relieving him is what frees the
    // post.
    module<memberMgr>().relieve(own().minfo().uid());
  }
  // Lists the members of the alliance `aid`, or of the player's own alliance if `aid` is empty.
  void openList(const Value& aid = {}, const Table& param = {}) {
    open("allianceNewMemberList", {aid, param});
    step(0.2);
  }
  // Call it after the records have been changed; the 0.2 s let the list react before it is read.
  void tell(MessageName message, const Table& payload = {}) {
    VornDSendMessage(message, payload);
    step(0.2);
  }
  Member own() { return module<realmWorld>().own(); }
  ScrollView& list() { return dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_member")); }

  // The texts of all labels called `name` in the list, from top to bottom.
  std::vector<std::string> column(const char* name) {
    std::vector<Node*> cells;
    for (const Ref<Node>& cell : list().inner().children())
      if (cell->isVisible() && cell->find(name)) cells.push_back(cell.get());
    // The children needn't be in the order in which they are seen. y grows upwards, so sorting by
    // -y puts the topmost first: 300, 200, 100.
    std::ranges::sort(cells, {}, [](Node* cell) { return -cell->y(); });
    std::vector<std::string> read;
    for (Node* cell : cells) read.push_back(withoutTags(text(*cell->find(name))));
    return read;
  }
  void toggle(std::string_view title) {
    tap(beside(title, "Panel_touch"));
    step(0.2);
  }
  // Taps a node, given by its name or text, and returns whether this opens `screen`. Closes the
  // screen again.
  bool opens(std::string what, const char* screen) {
    // A plain text is swapped for the marked-up one on screen, which is what tap() is to look for;
    // a node's name matches no text and stays as it is.
    for (const std::string& read : texts())
      if (withoutTags(read) == what) what = read;
    forget();
    tap(what);
    step(0.2);
    // A different panel that comes up stays open, which lets callers read and confirm it.
    if (basePanel* top = VornDCurrentTopPanelFromManager(); top && top->className() == screen) {
      top->closePanel();
      step(0.2);
    }
    return !opened(screen).empty();
  }
};

using Texts = std::vector<std::string>;

TEST_F(AllianceNewMemberListTest, ShowsTheLeaderAndThePostsHeldBeforeTheVacant) {
  module<memberMgr>().getOfficer()[2].officialuid(4711);  // an unknown player
  openList();
  EXPECT_EQ(withoutTags(text(*node("Image_leader").find("Text_name"))), "Ragnhild");
  // The holder of post 2 is unknown and the planner was relieved, so two posts read None and
  // follow the two that are held.
  EXPECT_EQ(column("Text_officerName"),
            (Texts{"Recruiter", "Commander", "Diplomat  None", "Planner  None"}));
  EXPECT_EQ(column("Text_member")[0], "(1/4)");
}

TEST_F(AllianceNewMemberListTest, OpensTheOwnRankWithThePlayerFirstThenByAbsence) {
  own().minfo().rank(gAllianceRank::R4);
  own().uinfo().online(1e6);
  openList();
  // Closes the officers, whose names would otherwise stand above those of the player's rank, which
  // is open already.
  toggle("Officers");
  Texts names = column("Text_name");
  names.resize(4);
  EXPECT_EQ(names, (Texts{"Aylin", "Ola", "Wei_Zhang", "Mali_D"}));
}

TEST_F(AllianceNewMemberListTest, GroupsOpenAndCloseUnderTheFinger) {
  beginWithoutPost({.height = 1136});
  openList();
  toggle("Officers");
  EXPECT_TRUE(column("Text_name").empty());
  EXPECT_EQ(list().offset().y, 0);
  // With the groups closed the content takes 8 plus 85 per title, and `spare` is the room left
  // below. Nine rows of 132 add 1188, so the inner height becomes 8 + 85 per title + 1188.
  double spare = list().height() - 8 - 85 * column("Text_title").size();
  toggle("Helmsman");  // this group has nine members
  EXPECT_EQ(list().innerSize().height, list().height() - spare + 9 * 132);
  EXPECT_EQ(list().offset().y, 0);

  // Four posts of 128 each come in above, so the inner node moves down by 512 while its top edge
  // stays in place. The refresh that follows must not scroll it.
  double y = list().innerPosition().y;
  toggle("Officers");
  EXPECT_EQ(list().innerPosition().y, y - 4 * 128);
  tell("MESSAGE_ALLIANCE_OPERATION");
  EXPECT_EQ(list().innerPosition().y, y - 4 * 128);
}

TEST_F(AllianceNewMemberListTest, AnotherAllianceShowsNothingOfTheOwn) {
  module<realmWorld>()
      .members(*module<allianceMgr>().getAlliance(kOtherAid))
      .back()
      .minfo()
      .rank(5);
  // The player gets a notice and an application of his own, so that the checks below would catch
  // them if they showed up in another alliance's list.
  module<KWKingdomCtrl>().getInfo().set("isProxyKing", true);
  module<allianceMgr>().reqOfficerApply(gAllianceOfficerType::PLANNER);
  openList(kOtherAid);
  EXPECT_EQ(list().box().y, 0);
  EXPECT_EQ(column("Text_member")[0], "(4)");
  EXPECT_FALSE(reads("DonRamiro"));
  EXPECT_EQ(column("Text_name").size(), 2u) << "its own officers hold its posts";
  for (const char* name : {"Bottom_Node", "Text_notice", "Button_apply", "Button_withdraw"})
    EXPECT_FALSE(isShown(name)) << name;
  forget();
  tell("MESSAGE_ALLIANCE_OPERATION", {{"reload", true}});
  EXPECT_TRUE(sent("MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS").empty());
}

TEST_F(AllianceNewMemberListTest, APlayerWhoIsAdmittedWhileReadingTheListIsAMemberThere) {
  constexpr int kAid = 3378;  // takes new members only by application
  module<realmWorld>().leave(own());
  openList(kAid);
  const double height = list().height();
  module<allianceMgr>().reqApplyJion(kAid);
  // Half an hour passes for the application to be accepted. The bottom buttons then appear and
  // take their room from the list, hence the smaller height.
  clock_.step(1800);
  step(1);
  EXPECT_TRUE(isShown("Button_rankInfo"));
  EXPECT_LT(list().height(), height);
  tap("Button_apply");
  step(0.5);
  EXPECT_TRUE(isShown("Button_withdraw"));
}

TEST_F(AllianceNewMemberListTest, OneFlagStandsInForALeaderWhoIsNotKnown) {
  openList(4711);
  // Refreshing must not add a second flag to the one set up on opening.
  tell("MESSAGE_ALLIANCE_OPERATION");
  EXPECT_FALSE(isShown("Image_leader"));
  EXPECT_TRUE(column("Text_title").empty());
  EXPECT_EQ(std::ranges::count_if(node("Top_panel").children(),
                                  [](const Ref<Node>& child) { return child->find("spineFlag"); }),
            1);
}

TEST_F(AllianceNewMemberListTest, AppliesForAPostAndWithdraws) {
  for (const char* language : {"en", "ar"}) {
    beginWithoutPost({.language = language, .height = 1136});
    openList();
    Table applicants = module<memberMgr>().getOfficer()[3].applylist();
    for (const char* button : {"Button_apply", "Button_withdraw"}) {
      const Node& pressed = node(button);
      // The point is kept because the button vanishes with the first tap. If its successor took
      // the second tap, applying would be undone at once.
      const Point at = pressed.toWorld(Point{pressed.width() / 2, pressed.height() / 2});
      tap(button);
      step(0.2);
      tapAt(at);  // an impatient second tap: the other button is there now
      step(0.5);
      EXPECT_FALSE(isShown(button)) << language;
      // A place above 0 means that the uid is listed; `applicants` follows the live list.
      EXPECT_EQ(placeOfId(applicants, own().minfo().uid()) > 0, isShown("Button_withdraw"));
    }
  }
}

TEST_F(AllianceNewMemberListTest, TheLeaderAppointsButNotInAWar) {
  beginWithoutPost({.height = 1136});
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(), own());
  openList();
  EXPECT_TRUE(opens("Appoint", "allianceOfficerAppoint"));
  records("lordInfo").set("battleGround", gPlayerBattleGround::PYRAMID);
  tell("MESSAGE_SERVER_KINGDOMWAR_KINGDOMUSR_CHANGED");
  EXPECT_EQ(column("Text_name").size(), 3u) << "who holds a post does so on a battlefield, too";
  EXPECT_FALSE(opens("Appoint", "allianceOfficerAppoint"));
  EXPECT_TRUE(reads(i18n("common_text_3302")));
}

TEST_F(AllianceNewMemberListTest, PostsExplainThemselvesAndRowsOpenTheOperations) {
  beginWithoutPost({.height = 1136});
  openList();
  for (auto [post, explanation] :
       {std::pair{"Commander", "alliance_officer_15"}, {"Planner  None", "alliance_officer_17"}}) {
    // Held or vacant, a post brings up its explanation, which opens() leaves on screen for the
    // Confirm below.
    EXPECT_FALSE(opens(post, "allianceMemberSetting"));
    EXPECT_TRUE(reads(i18n(explanation))) << post;
    tap("Confirm");
    step(0.5);
  }
  EXPECT_TRUE(opens("DonRamiro", "allianceMemberSetting"));
  EXPECT_TRUE(opens("Ragnhild", "allianceMemberSetting"));
}

TEST_F(AllianceNewMemberListTest, TheOperationsKnowWhoseMemberItIs) {
  for (auto [aid, leader, isOwn] :
       {std::tuple{Value(), "Ragnhild", true}, {Value(kOtherAid), "Marek Wilk", false}}) {
    openList(aid);
    EXPECT_TRUE(opens(leader, "allianceMemberSetting"));
    EXPECT_EQ(opened("allianceMemberSetting").at(0)[1], isOwn) << leader;
  }
}

TEST_F(AllianceNewMemberListTest, ACastleBeyondTheUsualLevelsShowsItsWarLevel) {
  // The expected values fit one war level for each full ten above 30: 40 gives (40 - 30) / 10 = 1
  // and 60 gives 3, while 39 has none yet and shows 30.
  for (auto [level, shown] : {std::pair{30, "30"}, {39, "30"}, {40, "1"}, {60, "3"}}) {
    begin();
    own().minfo().rank(gAllianceRank::R4);
    own().uinfo().cityLevel(level);
    openList();
    toggle("Officers");  // the player comes first
    EXPECT_EQ(column("Text_castleLv").at(0), shown) << level;
  }
}

TEST_F(AllianceNewMemberListTest, TheBottomButtonsFollowTheRank) {
  for (const char* language : {"en", "ar"}) {
    beginWithoutPost({.language = language});
    openList();
    EXPECT_TRUE(opens("Button_rankInfo", "allianceMemberRankInfoView"));
    EXPECT_TRUE(opens("Button_help", "alliancerOfficerExplainView"));
    Node& button = node("Button_rankInfo");
    // position() is relative to the parent, so it is converted before it is compared. At rank 3
    // the invite button is gone and this one moves to 320, the middle of a width of 640; rank 4
    // restores the old place.
    auto middle = [&] { return button.parent()->toWorld(button.position()).x; };
    double x = middle();
    for (int rank : {gAllianceRank::R3, gAllianceRank::R4}) {
      own().minfo().rank(rank);
      tell("MESSAGE_ALLIACNE_MEMBER_UPDATE");
      EXPECT_EQ(isShown("Button_invite"), rank == gAllianceRank::R4);
      EXPECT_EQ(middle(), rank == gAllianceRank::R4 ? x : 320) << language;
    }
  }
}

TEST_F(AllianceNewMemberListTest, TheNoticePassesAgainAndAgain) {
  for (auto [language, direction] : {std::pair{"en", -1}, {"ar", 1}}) {
    beginWithoutPost({.language = language});
    openList();
    EXPECT_FALSE(isShown("Text_notice"));
    EXPECT_EQ(node("Image_leader").y(), 104);
    module<famousCityCtrl>().getInfo().set("canAppoint", true);
    tell("MESSAGE_ALLIANCE_OPERATION");
    EXPECT_EQ(text("Text_notice"), i18n("city_text_44"));
    // Both reasons for a notice now hold, and the proxy king's text wins. The leader's picture
    // stands at 119 instead of 104 while a notice is shown.
    module<KWKingdomCtrl>().getInfo().set("isProxyKing", true);
    tell("MESSAGE_SERVER_KINGDOMWAR_KINGDOMUSR_CHANGED");
    EXPECT_EQ(text("Text_notice"), i18n("common_text_3208", {{"h", 7}}));
    EXPECT_EQ(node("Image_leader").y(), 119);

    Node& notice = node("Text_notice");
    double x = notice.x();
    // The refresh must not restart the notice: its 0.2 s and the 1.8 s below make 2 s at 100 per
    // second, which is 200, leftwards in English and rightwards in Arabic. After a further way of
    // its width plus 640 it is back at the same place; a width of 360 would take 10 s.
    tell("MESSAGE_ALLIANCE_OPERATION");
    step(1.8);
    EXPECT_NEAR(notice.x(), x + direction * 200, 5) << language;
    step((notice.width() + 640) / 100);
    EXPECT_NEAR(notice.x(), x + direction * 200, 5) << language;
  }
}

TEST_F(AllianceNewMemberListTest, FollowsTitlesAndAsksAgainWhenTold) {
  openList();
  toggle("Officers");
  module<allianceSetting>().reqModifyRankName({{"r4Name", "Mate"}, {"r3Name", ""}});
  step(0.2);
  Texts titles = column("Text_title");
  titles.resize(3);
  EXPECT_EQ(titles, (Texts{"Officers", "Mate", i18n("common_text_205", {{"rank", 3}})}));
  // Two updates may bring just one new list: the plain one makes do with what is known, the one
  // with `reload` asks.
  forget();
  tell("MESSAGE_ALLIACNE_MEMBER_UPDATE");
  tell("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
  EXPECT_EQ(sent("MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS").size(), 1u);
}

TEST_F(AllianceNewMemberListTest, ShowsThePlayersNewName) {
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(), own());
  openList();
  own().uinfo().nickName("Nightjar");
  tell("MESSAGE_LORDINFO_SHAPE");
  EXPECT_TRUE(reads("Nightjar"));
}

TEST_F(AllianceNewMemberListTest, KeepsThePlaceToMoveToUntilItCloses) {
  openList({}, {{"inviteMoveCityPos", Table{{"x", 7}, {"y", 9}}}});
  EXPECT_EQ(allianceNewMemberList::getParam()["inviteMoveCityPos"]["x"].num(), 7);
  // getParam() belongs to the class and not to an open panel, so a place left in it would outlive
  // the list.
  tell("MESSAGE_ALLIACNE_GET_MEMBER_LIST_CLOSE");
  EXPECT_FALSE(isShown("Top_panel"));
  EXPECT_TRUE(allianceNewMemberList::getParam()["inviteMoveCityPos"].table().isEmpty());
}

}  // namespace
