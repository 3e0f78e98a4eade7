// The list of members on cards, with its groups and the officers' posts.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/facade/players/allianceMemberSingle.h"
#include "app/game/alliance/allianceMembers/allianceMemberList.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/famousCityCtrl.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "gameTest.h"

namespace {

using Names = std::vector<std::string>;

constexpr int kOtherAid = 3106;
constexpr double kMoment = 0.7;  // seconds until opening and closing animations have ended

// Both editions in the default language, and both in Arabic on a screen of another height, so that
// mirrored layouts are covered as well.
const auto kClients = testing::Values(ClientRun{.edition = "kest"}, ClientRun{.edition = "zym"},
                                      ClientRun{.edition = "kest", .language = "ar", .height = 960},
                                      ClientRun{.edition = "zym", .language = "ar", .height = 960});
// Names each run by edition and language, such as "zymar". GoogleTest needs names that are unique
// and made of letters, digits or underscores.
std::string clientName(const testing::TestParamInfo<ClientRun>& run) {
  return run.param.edition + run.param.language;
}

Member self() { return module<realmWorld>().own(); }
// Returns the first lord with exactly this name. An unknown name fails the test but doesn't stop
// it, and the caller goes on with an empty Member.
Member named(std::string_view name) {
  for (const Member& lord : module<realmWorld>().lords())
    if (lord.uinfo().nickName() == name) return lord;
  ADD_FAILURE() << name;
  return {};
}
// Only writes the record; no message tells an open screen about it.
void goTo(int ground) { records("lordInfo").set("battleGround", ground); }

// A test prepares members, ranks or posts, opens the list, and then acts through toggle, search or
// tapInList. After a change behind the screen's back it calls tell, which sends the message that
// makes the open list follow. Most results are read as shownNames, the cards in reading order.
class AllianceMemberListTest : public ClientTest {
 protected:
  void SetUp() override { beginWithoutPost({.edition = "kest"}); }
  // Begins with the planner's post vacant.
  void beginWithoutPost(const ClientRun& run) {
    // Must come before relieving, since it sets up the state in which the player holds the post.
    begin(run);
    module<memberMgr>().relieve(self().minfo().uid());
  }

  // Closes all panels first, so each call makes a new screen, and whatever carries over was kept
  // outside it. A test can call it again to play a player who comes back.
  void openList(const Args& data = {}) {
    VornDRemoveAllPanelFromManager();
    screen_ = Weak<View>(open("allianceMemberList", data).get());
    step(kMoment);
  }
  ScrollView& list() { return dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_member")); }
  void tell(MessageName message, const Table& payload = {}) {
    VornDSendMessage(message, payload);
    step(kMoment);
  }
  // Scrolls the node to the middle of the list, and taps it.
  void tapInList(Node& target) {
    // How far the node's lower edge is below the middle of the list. With the list at y 100 and
    // 600 high, the middle is at 400; a node at 50 gives 350, and moving the content up by that
    // much brings it there.
    double below = list().worldBox().y + list().height() / 2 - target.worldBox().y;
    list().setOffset(list().offset() + Point{0, below});
    tap(target);
    step(kMoment);
  }
  void toggle(std::string_view title) { tapInList(beside(title, "Panel_touch")); }
  std::string countOf(std::string_view title) { return text(beside(title, "Text_member")); }
  void search(std::string_view name) {
    auto& field = dynamic_cast<TextField&>(node("TextField_search"));
    field.setText(name);
    tap("Button_search");
    step(kMoment);
  }

  // The member cards in the list, including hidden spare ones.
  std::vector<Node*> cards() {
    // Heads and other nodes are children of the list too, so only those with a member card's view
    // are taken.
    std::vector<Node*> all;
    for (const Ref<Node>& child : list().inner().children())
      if (child->view<allianceMemberSingle>()) all.push_back(child.get());
    return all;
  }
  // The names on the visible cards, in reading order.
  Names shownNames() {
    std::vector<Node*> all = cards();
    std::ranges::sort(all, {}, [](Node* card) {
      // Higher rows come first, hence the minus, and within a row the mirrored x puts the right
      // column first in Arabic. Rounding keeps two cards of one row together when their heights
      // differ by a tiny fraction.
      return std::pair(-std::round(card->y()), VornDFPosXForRight(card->x()));
    });
    Names names;
    for (Node* card : all)
      if (card->isVisible()) names.push_back(text(*card->find("Text_name")));
    return names;
  }
  // Leaves only the three named members in rank 3, listed here in the order of their ids.
  void keepThree() {
    // Moves everyone else from rank 3 down to rank 1, so the group has a known content. A player
    // who is later given rank 3 comes on top of the three.
    for (const Member& member : List<Member>(module<allianceMgr>().getMemberList()["3"].table())) {
      std::string name = member.uinfo().nickName();
      if (name != "Ozan Demir" && name != "Boris_V" && name != "Lisbeth")
        member.minfo().rank(gAllianceRank::R1);
    }
  }

  // Weak, so the test doesn't keep a closed screen alive.
  Weak<View> screen_;
};

// ---- the groups

TEST_F(AllianceMemberListTest, OpensTheOwnGroupOnceAndThenKeepsWhatThePlayerChose) {
  self().minfo().rank(gAllianceRank::R4);
  openList();
  EXPECT_TRUE(reads("Ragnhild"));
  EXPECT_TRUE(reads("Commander"));
  EXPECT_TRUE(reads("Aylin"));
  // These taps close the two groups that were open and open a third. The second openList must show
  // this choice and not open the own group again.
  toggle("Rank 4");
  toggle("Officers");
  toggle("Helmsman");
  openList();
  EXPECT_FALSE(reads("Commander"));
  EXPECT_FALSE(reads("Aylin"));
  EXPECT_TRUE(reads("Ozan Demir"));
}

TEST_F(AllianceMemberListTest, AnOfficersOwnRankStaysClosed) {
  self().minfo().rank(gAllianceRank::R4);
  // The player has rank 4 and now a post as well. Without the post the group of rank 4 would open,
  // as in the test above.
  module<memberMgr>().getOfficer()[3].officialuid(self().minfo().uid());
  openList();
  EXPECT_EQ(shownNames(), Names{});
}

TEST_F(AllianceMemberListTest, OrdersByPresenceOnlyForWhoMayKnowIt) {
  keepThree();
  // The values pull in different directions. By presence Lisbeth leads with online 0 although her
  // totalFc is only 100, and Aylin, the player, follows with 60. Without presence totalFc decides:
  // the two with 900, then 100, then 50.
  for (const char* name : {"Ozan Demir", "Boris_V", "Lisbeth"}) named(name).uinfo().totalFc(900);
  named("Ozan Demir").uinfo().cityLevel(5);
  named("Lisbeth").uinfo().totalFc(100);
  named("Lisbeth").uinfo().online(0);
  self().minfo().rank(gAllianceRank::R3);
  self().uinfo().totalFc(50);
  self().uinfo().online(60);
  openList();
  toggle("Officers");
  EXPECT_EQ(shownNames(), (Names{"Lisbeth", "Aylin", "Boris_V", "Ozan Demir"}));
  EXPECT_EQ(countOf("Helmsman"), "(1/4)");
  EXPECT_EQ(countOf("Officers"), "(1/4)");

  Table withheld;
  // Takes the right to see who is online from rank 3, the player's own rank. The heads then give
  // only the number of members, "(4)" instead of "(1/4)".
  withheld.setById(gAPermission::VIEW_MEMBER_ONLINE_INFO, Table{{"3", false}});
  module<allianceMgr>().getAlliance()->table.set("rights", withheld);
  tell("MESSAGE_ALLIANCE_OPERATION");
  EXPECT_EQ(shownNames(), (Names{"Ozan Demir", "Boris_V", "Lisbeth", "Aylin"}));
  EXPECT_EQ(countOf("Helmsman"), "(4)");
  EXPECT_EQ(countOf("Officers"), "(4)");
}

TEST_F(AllianceMemberListTest, HeadsBearTheTitlesOfTheRanks) {
  // An applicant is needed for the group to have something to count. Its head gives no number of
  // those online, hence no slash.
  named("Mina").curApplyList(Table::list({self().minfo().aid()}));
  openList();
  EXPECT_EQ(countOf("Applicants").find('/'), std::string::npos);
  // Without a title of its own the rank is called by its number.
  module<allianceMgr>().getAllianceInfo().property().table.set("r3Name", "");
  tell("MESSAGE_ALLIACNE_SETTINGS_SUCCESS");
  EXPECT_FALSE(reads("Helmsman"));
  EXPECT_TRUE(reads("Rank 3"));
}

TEST_F(AllianceMemberListTest, CardsStandOnlyNearTheViewAndAreUsedAgain) {
  openList();
  for (const char* title : {"Deckhand", "Rank 2", "Helmsman", "Rank 4"}) toggle(title);
  Names seen;
  // Goes down the list in steps of five percent and gathers each name once, because cards exist
  // only for the part near the view.
  for (int percent = 0; percent <= 100; percent += 5) {
    list().jumpToPercent(percent);
    for (const std::string& name : shownNames())
      if (!std::ranges::count(seen, name)) seen.push_back(name);
  }
  Table groups = module<allianceMgr>().getMemberList();
  std::size_t members = 0;
  for (const char* rank : {"1", "2", "3", "4"}) members += groups[rank].table().size();
  // Every member was seen at some step, so no gap opens while cards move from one place to
  // another.
  EXPECT_EQ(seen.size(), members);
  // Hidden spare cards count here, so this is the number of cards made for the whole list. Closing
  // and opening a group must not add to it.
  std::size_t made = cards().size();
  EXPECT_LE(made, 16u);
  toggle("Helmsman");
  toggle("Helmsman");
  EXPECT_EQ(cards().size(), made);
}

TEST_F(AllianceMemberListTest, AGroupAtTheTopStaysThereWhenItIsOpened) {
  openList();
  Node& head = beside("Rank 4", "Panel_touch");
  // Tapped directly, because toggle would first scroll the head to the middle and spoil the
  // comparison of its place.
  double y = head.worldBox().y;
  tap(head);
  EXPECT_EQ(head.worldBox().y, y);
  drag(head, {0, 60});
  step(2);
  EXPECT_FALSE(shownNames().empty());  // dragging closes no group

  toggle("Rank 4");
  toggle("Officers");
  // Closing a group takes away room above, yet the head that was tapped last must end up exactly
  // at the upper edge of the list.
  EXPECT_EQ(beside("Officers", "Panel_touch").worldBox().top(), list().worldBox().top());
}

// ---- around the groups

TEST_F(AllianceMemberListTest, AsksOnceForEachChangeAndThenRests) {
  // Counts the answers since the messages were last forgotten, which shows how often the server
  // was asked.
  auto answers = [&] { return sent("MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS").size(); };
  openList();
  EXPECT_EQ(answers(), 2u);  // an answer for the members, another for the applicants
  tell("MESSAGE_ALLIANCE_OPERATION");
  // This message only redraws the list from what is known. The one with reload asks for both parts
  // again, which takes the count from 2 to 4.
  EXPECT_EQ(answers(), 2u);
  tell("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
  EXPECT_EQ(answers(), 4u);
  EXPECT_FALSE(VornDGetLoading(screen_.get()));
}

TEST_F(AllianceMemberListTest, AnotherAllianceShowsNothingOfTheOwn) {
  openList();
  double ownHeight = list().height();
  // Gives the player a reason for the notice and an application to withdraw. Only then does it
  // mean something that the other alliance's list shows neither.
  module<KWKingdomCtrl>().getInfo().set("isProxyKing", true);
  module<allianceMgr>().reqOfficerApply(gAllianceOfficerType::PLANNER);
  step(kMoment);
  // Drops the answers recorded for the own list, so the single one counted below belongs to the
  // other alliance. It also shows that reload asks for nothing there.
  forget();
  openList({kOtherAid});
  // The bar at the bottom is missing for another alliance, and the list is 99 higher.
  EXPECT_EQ(list().height(), ownHeight + 99);
  for (const char* name : {"Bottom_Node", "Text_notice", "Button_apply", "Button_withdraw"})
    EXPECT_FALSE(isShown(name)) << name;
  EXPECT_TRUE(reads("Marek Wilk"));
  EXPECT_FALSE(reads("DonRamiro"));
  tell("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
  EXPECT_EQ(sent("MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS").size(), 1u);

  toggle("Rank 4");
  EXPECT_TRUE(reads("Maeve_OHara"));
  tell("MESSAGE_ALLIANCE_OPERATION");
  EXPECT_FALSE(reads("Maeve_OHara"));
}

TEST_F(AllianceMemberListTest, TheFlagStandsInForAMissingLeader) {
  openList();
  EXPECT_FALSE(isShown("Node_flag"));
  module<realmWorld>().leave(named("Ragnhild"));
  // Sent without reload, so the list has to notice from the known members that the leader is gone.
  tell("MESSAGE_ALLIACNE_MEMBER_UPDATE");
  EXPECT_FALSE(reads("Ragnhild"));
  EXPECT_TRUE(isShown("spineFlag"));
}

TEST_F(AllianceMemberListTest, TheNoticeTakesItsRoomOnce) {
  openList();
  Rect before = list().box();
  module<KWKingdomCtrl>().getInfo().set("isProxyKing", true);
  module<famousCityCtrl>().getInfo().set("canAppoint", true);
  // The second message finds the notice already there and must not take its room again.
  for (int times = 0; times < 2; ++times) {
    tell("MESSAGE_SERVER_KINGDOMWAR_KINGDOMUSR_CHANGED");
    EXPECT_TRUE(reads("within 7 hours"));
  }
  // One reason for a notice ends while the other still holds, so the text changes to the famous
  // city instead of going.
  module<KWKingdomCtrl>().getInfo().set("isProxyKing", false);
  tell("MESSAGE_ALLIANCE_OPERATION");
  EXPECT_TRUE(reads("famous city"));
  module<famousCityCtrl>().getInfo().set("canAppoint", false);
  tell("MESSAGE_ALLIANCE_OPERATION");
  EXPECT_FALSE(isShown("Text_notice"));
  EXPECT_EQ(list().box().y, before.y);
  // The list stays 70 lower even after the notice has gone, and its lower edge hasn't moved. If
  // the room were taken each time, the difference would be 140 or more.
  EXPECT_EQ(list().height(), before.height - 70);
}

TEST_F(AllianceMemberListTest, FollowsThePlayersNewName) {
  self().minfo().rank(gAllianceRank::R4);
  openList();
  // No message is sent by the test here; the change of name alone must reach the open list.
  module<lordInfoCtrl>().setNickName("Nilya");
  step(0.1);
  EXPECT_TRUE(reads("Nilya"));
}

TEST_F(AllianceMemberListTest, ForgetsThePlaceToMoveToWhenItCloses) {
  // The first argument is the place of an alliance's id, as with kOtherAid above, and is left
  // empty for the own one. The place to move to travels in the second.
  openList({nullptr, Table{{"inviteMoveCityPos", Table{{"x", 7}}}}});
  EXPECT_EQ(allianceMemberList::getParam()["inviteMoveCityPos"]["x"].num(), 7);
  tell("MESSAGE_ALLIACNE_GET_MEMBER_LIST_CLOSE");
  EXPECT_FALSE(VornDCurrentTopPanelFromManager());
  // The parameter outlives the screen, so closing has to clear it, or the next opening would still
  // offer the old place.
  EXPECT_TRUE(allianceMemberList::getParam()["inviteMoveCityPos"]["x"].isNothing());
}

TEST_F(AllianceMemberListTest, RefusesWhatThePlayerCannotDoNow) {
  openList();
  goTo(gPlayerBattleGround::CONQUEST_WAR_ENEMY_KINGDOM);
  tap("Bottom_Button_rankinfo");
  EXPECT_TRUE(isShown("Bottom_Button_rankinfo"));
  // The open list isn't told of the new rank, so the button is still there and the refusal has to
  // come from the tap.
  self().minfo().rank(gAllianceRank::R3);
  tap("Bottom_Button_invite");
  EXPECT_TRUE(reads(i18n("common_text_203")));
}

// ---- searching

TEST_F(AllianceMemberListTest, FindsNamesLiterallyInAnyCase) {
  struct Case {
    const char* wanted;
    Names found;
  };
  openList();
  // Spaces around the text and the case of letters don't matter. The dot is an ordinary character:
  // as a pattern it would match every name. "al" is found at any place in a name.
  for (const Case& c : {Case{"  bORIS ", {"Boris_V"}},
                        {".", {"Théo <u >B.", "Ola K."}},
                        {"al", {"Mali_D", "Nonno Aldo", "OldSaltPete", "BigRigDale"}}}) {
    search(c.wanted);
    Names found = shownNames();
    // Cards exist only near the view, so the lower part of the results is read after a jump and
    // added without repeating names.
    list().jumpToBottom();
    for (const std::string& name : shownNames())
      if (!std::ranges::count(found, name)) found.push_back(name);
    EXPECT_EQ(found, c.found) << c.wanted;
    // The posts give way to the results, while the leader stays on the screen.
    EXPECT_FALSE(reads("Commander"));
    EXPECT_TRUE(reads("Ragnhild"));
  }
  // No name has this sign. The player is told so, the field is emptied, and the whole list comes
  // back, posts included.
  search("%");
  EXPECT_TRUE(reads(i18n("common_text_963")));
  EXPECT_EQ(dynamic_cast<TextField&>(node("TextField_search")).text(), "");
  EXPECT_TRUE(reads("Commander"));
}

TEST_F(AllianceMemberListTest, AnEmptiedFieldBringsBackTheListAsItWas) {
  step(1);  // some members come online
  openList();
  Names before = texts();
  // Spaces alone are no search, so there is no message that nothing was found.
  search("   ");
  EXPECT_FALSE(reads(i18n("common_text_963")));
  search("_");
  EXPECT_TRUE(reads("Wei_Zhang"));
  auto& field = dynamic_cast<TextField&>(node("TextField_search"));
  tap(field);
  // Erasing the text brings the list back at once, without a tap on the search button.
  field.press(Keyboard::EditingKey::Erase);
  step(kMoment);
  EXPECT_EQ(texts(), before);
}

TEST_F(AllianceMemberListTest, TheListReopensWithTheSameGroupsAfterASearch) {
  openList();
  const Names before = shownNames();
  search("_");
  EXPECT_NE(shownNames(), before);
  // What a search shows isn't remembered as the player's choice of groups.
  openList();
  EXPECT_EQ(shownNames(), before);
}

TEST_F(AllianceMemberListTest, OfTheOfficersRankOnlyThoseWithAPostAreFound) {
  // Haruka keeps the officers' rank but loses the post. Both names contain an "r", so only the
  // post decides who is found.
  module<memberMgr>().relieve(named("Haruka").minfo().uid());
  openList();
  search("r");
  EXPECT_TRUE(reads("DonRamiro"));
  EXPECT_FALSE(reads("Haruka"));
  EXPECT_FALSE(reads("None"));
  search("Boris");
  // A change in the alliance ends the search and shows the full list.
  tell("MESSAGE_ALLIANCE_OPERATION");
  EXPECT_TRUE(reads("Deckhand"));
  EXPECT_TRUE(reads("None")) << "all show again, also the posts that can be given";
}

// ---- vacant posts

TEST_F(AllianceMemberListTest, VacanciesOfferWhatThePlayerMayDo) {
  openList();
  // Set after the list has opened, so the button to apply is there and the refusal comes when it
  // is tapped.
  goTo(gPlayerBattleGround::PYRAMID);
  tapInList(node("Button_apply"));
  EXPECT_TRUE(reads(i18n("common_text_3302")));
  EXPECT_FALSE(isShown("Button_withdraw"));
  openList();
  EXPECT_TRUE(reads("DonRamiro")) << "he holds his post there, too";

  goTo(gPlayerBattleGround::CUR_KINGDOM);
  // The player now holds another post, so the vacant ones offer no application.
  module<memberMgr>().getOfficer()[1].officialuid(self().minfo().uid());
  openList();
  EXPECT_FALSE(isShown("Button_apply"));

  module<memberMgr>().clearOfficers();
  self().minfo().rank(gAllianceRank::R6);
  openList();
  EXPECT_EQ(text("Button_apply"), "Appoint");
  tapInList(node("Button_apply"));
  // The same button appoints for this rank, so a tap must not enter the player as an applicant.
  EXPECT_TRUE(module<memberMgr>().getOfficer()[1].applylist().isEmpty());
}

// ---- in both editions and directions

class AllianceMemberListLookTest : public AllianceMemberListTest,
                                   public testing::WithParamInterface<ClientRun> {
 protected:
  // Replaces the fixed edition of the base fixture, so each test of this suite runs once for each
  // of the four clients.
  void SetUp() override { beginWithoutPost(GetParam()); }
};
INSTANTIATE_TEST_SUITE_P(, AllianceMemberListLookTest, kClients, clientName);

TEST_P(AllianceMemberListLookTest, CardsStandInTwoColumnsBelowTheirHead) {
  keepThree();
  // Makes Lisbeth come from another kingdom, which the tap on her portrait at the end is about.
  named("Lisbeth").uinfo().sourceKid(4711);
  openList();
  toggle("Helmsman");
  ASSERT_EQ(shownNames(), (Names{"Ozan Demir", "Boris_V", "Lisbeth"}));
  double pitch = gzym() ? 210 : 230;
  Rect head = beside("Helmsman", "Panel_touch").worldBox();
  Rect third = beside("Lisbeth", "Panel_touch").worldBox();
  // Three cards in two columns leave the third alone in the second row, at the side where reading
  // begins. Its middle is at a quarter of the width of 640, which is 160, or 480 when mirrored.
  EXPECT_NEAR(third.x + third.width / 2, VornDFIsRA() ? 480 : 160, 0.1);
  EXPECT_NEAR(third.top(), head.y - pitch, 10);
  Node& next = beside(i18n("common_text_205", {{"rank", 2}}), "Panel_touch");
  // The two rows take twice the pitch, 420 or 460, and the next head follows directly below them.
  EXPECT_NEAR(next.worldBox().top(), head.y - 2 * pitch, 0.1);
  EXPECT_EQ(beside("Helmsman", "Sprite_FLIP_arr").rotation(), gzym()         ? 180
                                                              : VornDFIsRA() ? -90
                                                                             : 90);
  tapInList(beside("Lisbeth", "Image_portrait"));
  EXPECT_TRUE(reads(i18n("common_text_3400")));
}

TEST_P(AllianceMemberListLookTest, MembersApplyForAPostAndWithdraw) {
  // Fetched once and searched again after each tap, so it must share its content with the record.
  Table applicants = module<memberMgr>().getOfficer()[gAllianceOfficerType::PLANNER].applylist();
  openList();
  tapInList(node("Button_apply"));
  EXPECT_TRUE(placeOfId(applicants, self().minfo().uid()));
  EXPECT_FALSE(isShown("Button_apply"));
  tapInList(node("Button_withdraw"));
  EXPECT_FALSE(placeOfId(applicants, self().minfo().uid()));
  tapInList(beside(i18n("officer_text_3"), gzym() ? "Button_3" : "Button_officer"));
  EXPECT_TRUE(reads(i18n("alliance_officer_17")));
}

TEST_P(AllianceMemberListLookTest, WithoutTheRightToInviteTheOtherButtonsShareTheBar) {
  auto middle = [&](const char* name) { return node(name).toWorldFromAnchor({}).x; };
  openList();
  self().minfo().rank(gAllianceRank::R3);
  // The bar is laid out again only when the list hears of the new rank.
  tell("MESSAGE_ALLIACNE_MEMBER_UPDATE");
  EXPECT_FALSE(isShown(gzym() ? "Button_invite" : "Bottom_Button_invite"));
  if (gzym()) {
    // The only button left stands in the middle of 640. In the other edition two are left, and as
    // mirror images their places add up to 640, for example 200 and 440.
    EXPECT_EQ(middle("Button_rankInfo"), 320);
  } else {
    EXPECT_EQ(middle("Bottom_Button_rankinfo") + middle("Bottom_Button_addition"), 640);
  }
}

// ---- from the city on

class AllianceMemberListWayTest : public GameTest {};

TEST_F(AllianceMemberListWayTest, LeadsFromTheMainScreenToTheInvitations) {
  for (const char* language : {"en", "ar"}) {
    play({.edition = "kest", .language = language});
    // Read after play, which begins a new game for each language, so the two rounds don't add up.
    int before = module<allianceMgr>().getAllianceInfo().invitelist().size();
    // The way through the screens, one tap after another. Text keys and node names stand side by
    // side and all go through i18n, so a name without a translation must come back unchanged.
    for (const char* button : {"mainUI_alliance", "Button_member", "Bottom_Button_invite",
                               "Text_name", "common_text_204"}) {
      tap(i18n(button));
      step(kMoment);
    }
    EXPECT_EQ(module<allianceMgr>().getAllianceInfo().invitelist().size(), before + 1) << language;
  }
}

}  // namespace
