/*
 * Runs the player's alliance through a simulated realm: joining, founding, ranks, posts, research,
 * taxes, searches and what the other lords do meanwhile. A test sends a request through
 * allianceMgr or a neighboring module, lets time pass with tick() where others have to act, and
 * reads the result from the modules, the goods or a message. listen() must come before the request
 * whose message reply() fetches. The tests start with the player at rank 5 in the alliance HBL of
 * 40 members and look up other alliances by their abbreviations.
 */
#include <algorithm>
#include <map>
#include <set>
#include <utility>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceCounterAttackCtrl.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceRank.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/base/records.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/realmMap.h"
#include "realmTest.h"
#include "toldRefusals.h"

namespace {

// The members and alliances that these helpers return refer to the realm's own records. A value
// set through them changes the realm, and one kept from before a request shows the state after it.
class AllianceMgrTest : public RealmTest {
 protected:
  allianceMgr& mgr() { return module<allianceMgr>(); }
  Member own() { return module<memberMgr>().getOwnMember(); }
  // An unknown abbreviation marks the test as failed but doesn't stop it; the caller goes on with
  // an empty alliance.
  Alliance named(std::string_view abbr) {
    for (const Alliance& a : module<realmWorld>().alliances())
      if (a.property().abbr() == abbr) return a;
    ADD_FAILURE() << "no alliance " << abbr;
    return {};
  }
  // The groups are keyed by the rank as a text, and their lists count from 1, so this is the first
  // member of that rank. The rank must have one.
  Member memberOfRank(int rank) {
    return List<Member>(mgr().getMemberList()[std::to_string(rank)])[1];
  }
  void leave() {
    mgr().reqQuitAlliance();
    tick();
  }
};

TEST_F(AllianceMgrTest, BeginsInAnAllianceOfForty) {
  ASSERT_TRUE(mgr().hasJoinAlliance());
  Alliance alliance = *mgr().getAlliance();
  EXPECT_EQ(alliance.getMemberCount(), 40);
  EXPECT_EQ(alliance.getProperty("aid").num(), mgr().getOwnAid());
  EXPECT_EQ(alliance.property().leaderName(), memberOfRank(gAllianceRank::R6).uinfo().nickName());
  EXPECT_GT(mgr().getAllianceTotalBattle(), 1e6);
  Table groups = mgr().getMemberList();
  int members = 0;
  // Groups "1" to "6" hold the members by rank and add up to the 40. Group "0" holds applicants,
  // who don't count as members.
  for (int rank = 1; rank <= 6; ++rank) members += groups[std::to_string(rank)].table().size();
  EXPECT_EQ(members, 40);
  EXPECT_EQ(groups["0"].table().size(), 3);  // applicants
}

// The cases run one after another on the same player, so the alliance that takes him must come
// last. The gold for a first joining is paid once: 200 come with IRM, and leaving and joining
// again adds nothing.
TEST_F(AllianceMgrTest, JoinsWhatIsOpenAndGoodEnough) {
  listen("MESSAGE_ALLIANCE_JOIN_FRESH");
  struct {
    const char* abbr;
    bool isJoined;
  } cases[] = {
      {"PLZ", false},  // by application only
      {"LTN", false},  // full
      {"EST", false},  // migrating
      {"IRM", true},
  };
  leave();
  // Makes the player count as one who has never joined, although the realm begins with him in an
  // alliance. Without this no gold would be paid.
  own().isfirstjoin(true);
  const double gold = playerGoods::count(gIDDef::GOLD);
  for (auto c : cases) {
    mgr().reqJoinAlliance(named(c.abbr).property().aid());
    EXPECT_EQ(!reply("MESSAGE_ALLIANCE_JOIN_FRESH").isEmpty(), c.isJoined) << c.abbr;
    EXPECT_EQ(mgr().hasJoinAlliance(), c.isJoined) << c.abbr;
  }
  EXPECT_EQ(own().minfo().rank(), gAllianceRank::R1);
  EXPECT_EQ(own().uinfo().allianceAbbr(), "IRM");
  EXPECT_FALSE(module<memberMgr>().checkIsFirstJoinAlliance());
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + 200) << "for the first one";
  leave();
  mgr().reqJoinAlliance(named("IRM").property().aid());
  EXPECT_TRUE(mgr().hasJoinAlliance());
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + 200);
}

// EST is the alliance that refuses the player as migrating in the test above; after a day it takes
// him.
TEST_F(AllianceMgrTest, AnAllianceThatIsAwayAtWarComesHomeWhenTheDayEnds) {
  leave();
  tick(86400);
  mgr().reqJoinAlliance(named("EST").property().aid());
  EXPECT_EQ(own().uinfo().allianceAbbr(), "EST");
}

TEST_F(AllianceMgrTest, AppliesAndWithdraws) {
  leave();
  long long aid = named("KZR").property().aid();
  listen("MESSAGE_ALLIANCE_APPLY_FRESH");
  listen("MESSAGE_ALLIACNE_CANCEL_APPLY_JOIN");
  mgr().reqApplyJion(aid);
  // Ids arrive both as numbers and as texts. Both must mean the same alliance, or the list below
  // would hold two applications.
  mgr().reqApplyJion(Value(std::to_string(aid)));  // the same id as a text
  EXPECT_FALSE(reply("MESSAGE_ALLIANCE_APPLY_FRESH").isEmpty());
  EXPECT_EQ(own().curApplyList().size(), 1);
  mgr().reqCancelApplyJoin(aid);
  EXPECT_EQ(reply("MESSAGE_ALLIACNE_CANCEL_APPLY_JOIN")["aid"].num(), aid);
  EXPECT_EQ(own().curApplyList().size(), 0);
}

TEST_F(AllianceMgrTest, OthersAnswerWithinTheHour) {
  auto applicants = [&] { return mgr().getMemberList()["0"].table().size(); };
  const int before = applicants();
  // Looks for a lord without an alliance or open applications, so that only the invitation can
  // bring him in. The last match stays.
  std::optional<Member> guest;
  for (const Member& lord : module<realmWorld>().lords())
    if (!lord.minfo().aid() && !lord.curApplyList().size()) guest = lord;
  mgr().reqInviteJoin(guest->minfo().uid());
  mgr().reqNoticeInvite();
  EXPECT_EQ(guest->minfo().aid(), 0);
  tick(3600);
  EXPECT_EQ(guest->minfo().aid(), mgr().getOwnAid());
  for (const AllianceLogRecord& log : module<allianceLog>().getLogList()[1].data())
    if (log.data()["uuser"] == guest->uinfo().nickName())
      EXPECT_EQ(log.data()["cuser"], own().uinfo().nickName()) << "who invited, not who leads";
  EXPECT_GT(applicants(), before) << "who read the call";
  leave();
  // The application to PLZ is withdrawn before anyone answers, so after the hour only KZR may have
  // taken the player in.
  const long long aid = named("KZR").property().aid(), other = named("PLZ").property().aid();
  mgr().reqApplyJion(other);
  mgr().reqCancelApplyJoin(other);
  mgr().reqApplyJion(aid);
  tick(3600);
  EXPECT_EQ(mgr().getOwnAid(), aid);
  // The hour passes in a single tick, yet the joining is dated to the moment of the decision
  // within it, at least half an hour before the end, and not to the moment when the player looks
  // again.
  EXPECT_LE(own().minfo().joinTime(), serviceFunctions::systemTime() - 1800)
      << "since it has decided, also if he was away";
}

// Members who aren't officers can invite players from the chat, if the leader allows it.
TEST_F(AllianceMgrTest, APlayerWhomTheLeaderLetsRecruitInvites) {
  // The list is kept in a variable because `guest` is an iterator into it.
  const std::vector<Member> lords = module<realmWorld>().lords();
  const auto guest = std::ranges::find_if(
      lords, [](const Member& lord) { return !lord.minfo().aid() && !lord.curApplyList().size(); });
  ASSERT_NE(guest, lords.end());
  own().minfo().rank(gAllianceRank::R3);
  for (const bool mayRecruit : {false, true}) {
    Table rights;
    // The rights are stored by permission and then by rank as a text. Only the switch for rank 3
    // differs between the two rounds, so it alone decides whether the invitation is stored.
    rights.setById(gAPermission::RECRUIT, Table{{std::to_string(gAllianceRank::R3), mayRecruit}});
    mgr().getAlliance()->table.set("rights", rights);
    mgr().reqInviteJoin(guest->minfo().uid());
    EXPECT_EQ(mgr().getAlliance()->hasInvitation(guest->minfo().uid()), mayRecruit);
  }
}

// The first call asks for a city level that nobody has, so it brings no applicants and costs no
// gold. The second asks for level 8 in an alliance that is open to all, so those who answer become
// members at once instead of applicants.
TEST_F(AllianceMgrTest, PlayersWhoReadAnInvitationJoinIfTheyMeetTheConditions) {
  allianceSetting& setting = module<allianceSetting>();
  const int members = mgr().getAlliance()->getMemberCount(),
            applicants = mgr().getMemberList()["0"].table().size();
  setting.reqModifyRecruitCondition(30, 0);
  const double gold = module<lordInfoCtrl>().getBaseInfo().gold();
  mgr().reqNoticeInvite();
  EXPECT_EQ(module<lordInfoCtrl>().getBaseInfo().gold(), gold) << "nobody pays for silence";
  tick(3600);
  EXPECT_EQ(mgr().getMemberList()["0"].table().size(), applicants) << "nobody is good enough";
  setting.reqModifyRecruitCondition(8, 0);
  setting.reqModifyRecruitType(std::string(gARecruit::public_));
  mgr().reqNoticeInvite();
  tick(3600);
  EXPECT_GT(mgr().getAlliance()->getMemberCount(), members) << "everybody can join at once";
  for (const Member& member : List<Member>(mgr().getMemberList()["1"].table())) {
    const double sinceJoined = serviceFunctions::systemTime() - member.minfo().joinTime();
    // Skips members who were there before the second call, since they needn't meet its conditions.
    if (sinceJoined >= 3600) continue;
    EXPECT_GE(member.uinfo().cityLevel(), 8);
    // online() tells how many seconds ago a lord was last seen. One who joined 600 seconds ago
    // must have been seen at most 600 seconds ago, because he was there to join.
    EXPECT_LE(member.uinfo().online(), sinceJoined) << "he was online then";
  }
}

// The alliance's call for new members also reaches ordinary members of weaker alliances, unless
// their alliance is on the black list.
TEST_F(AllianceMgrTest, TheBlackListKeepsAnAlliancesMembersOut) {
  module<allianceSetting>().reqModifyRecruitType(std::string(gARecruit::public_));
  // Remembers the alliance of each lord, 0 for none, so that a change can be noticed and the
  // alliance that was left can be named.
  std::map<long long, long long> from;
  for (const Member& lord : module<realmWorld>().lords()) {
    if (!lord.minfo().aid()) lord.uinfo().cityLevel(1);
    from[lord.minfo().uid()] = lord.minfo().aid();
  }
  std::set<long long> left;
  // Sends the call, waits an hour and counts the lords who are new in the player's alliance. Their
  // former alliances go into `left`.
  const auto call = [&] {
    mgr().reqNoticeInvite();
    tick(3600);
    int count = 0;
    for (const Member& lord : module<realmWorld>().lords()) {
      long long& before = from[lord.minfo().uid()];
      if (lord.minfo().aid() != mgr().getOwnAid() || before == lord.minfo().aid()) continue;
      // Stores the new alliance while handing out the old one. The next call then counts only
      // lords who came after this one.
      left.insert(std::exchange(before, lord.minfo().aid()));
      ++count;
    }
    return count;
  };
  EXPECT_GT(call(), 0);
  mgr().getAlliance()->property().bonus(1e6);
  // A copy, since `left` is cleared before the second call and then gathers only the alliances
  // that lords leave after the listing.
  const std::set<long long> listed = left;
  for (long long aid : listed)
    module<allianceBWList>().addAllianceBWList(aid, gAllianceBWListType::BLACK);
  left.clear();
  call();
  for (long long aid : left) EXPECT_FALSE(listed.contains(aid)) << aid;
}

TEST_F(AllianceMgrTest, NobodyLeavesHisAllianceForOneThatHasFilledUp) {
  module<allianceSetting>().reqModifyRecruitType(std::string(gARecruit::public_));
  for (const Member& lord : module<realmWorld>().lords())
    if (!lord.minfo().aid()) lord.uinfo().cityLevel(1);
  const auto countMembers = [] {
    const std::vector<Member> lords = module<realmWorld>().lords();
    return std::ranges::count_if(lords, [](const Member& lord) { return lord.minfo().aid() != 0; });
  };
  const auto members = countMembers();
  mgr().reqNoticeInvite();
  // The call is already out when the limit drops to the present number of members, so the lords
  // who answer find the alliance full.
  mgr().getAlliance()->property().limitCount(mgr().getAlliance()->getMemberCount());
  tick(3600);
  // Counts the lords in all alliances together. If one left his own alliance and was then refused
  // here, the sum would fall by one.
  EXPECT_EQ(countMembers(), members);
}

TEST_F(AllianceMgrTest, EachNewMemberGetsTheWelcomeMessage) {
  const List<Mail> mails = module<mailMgr>().getMails();
  // Joins the alliance and returns the content of the newest mail if one has arrived, otherwise an
  // empty value. `mails` refers to the living list, so its size grows with the joining, and its
  // last entry is at the index size().
  const auto greeting = [&](const char* abbr) {
    const int before = mails.size();
    leave();
    mgr().reqJoinAlliance(named(abbr).property().aid());
    EXPECT_EQ(mgr().getAllianceProperty("abbr"), abbr);
    return mails.size() > before ? mails[mails.size()].property().data()["content"] : Value();
  };
  // Three cases follow: a text of the alliance's own is sent as it is, a blank one means no mail,
  // and an alliance that never set one sends the usual message, whose content is a table instead
  // of a text.
  named("IRM").property().table.set("welcome", "Mind the sheep.");
  named("SOL").property().table.set("welcome", " ");
  EXPECT_EQ(greeting("IRM"), "Mind the sheep.");
  EXPECT_TRUE(greeting("SOL").isNothing()) << "it was emptied";
  EXPECT_TRUE(greeting("CHO").isTable()) << "the usual one";
}

TEST_F(AllianceMgrTest, AlliesSendNoArmies) {
  // Counts the marches on the map that come from this alliance and are attacks on lords. Other
  // marches of allies are allowed.
  const auto raidersOf = [](long long aid) {
    int count = 0;
    for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
      count += MarchQueue(e.value).isFromAlliance(aid) &&
               MarchQueue(e.value).queueType() == gMapMoveLineServerType::moveLineTypeAttackLord;
    return count;
  };
  Table relations = records("allianceRelations")["data"]["relationMap"].table();
  for (const Alliance& other : module<realmWorld>().alliances())
    if (other.property().aid() != mgr().getOwnAid() && other.property().abbr() != "IRM")
      relations.setById(other.property().aid(), Table{{"type", gAllianceRelationType::ALLY}});
  // Armies that set out before the relations were changed may still be under way and would count
  // against the new allies.
  module<KingdomMapCell>().localQueueMgr.marches.clear();
  int enemies = 0;
  for (int i = 0; i < 30; ++i) {
    tick(1800);
    enemies += raidersOf(named("IRM").property().aid());
    for (const Alliance& other : module<realmWorld>().alliances())
      if (other.property().abbr() != "IRM" && other.property().aid() != mgr().getOwnAid())
        EXPECT_EQ(raidersOf(other.property().aid()), 0) << other.property().name();
  }
  // Over the 15 hours the one alliance that isn't allied must have attacked at least once. Without
  // this the zeros above would also hold in a realm where nobody attacks.
  EXPECT_GT(enemies, 0);
}

TEST_F(AllianceMgrTest, AnInvitedMemberMovesCloserToThePalaceOrWhereHeIsTold) {
  own().minfo().rank(gAllianceRank::R4);
  const CityTile palace = *module<allianceTerritoryAPI>().getAlliancePlacePos();
  auto home = [](const Value& uid) {
    const MapObject city = *module<realmMap>().city(uid);
    return CityTile{city.x(), city.y()};
  };
  // The larger of the two differences counts: a city 3 tiles to the side and 7 up is 7 away.
  auto distance = [&](const Value& uid) {
    return std::max(std::abs(home(uid).x - palace.x), std::abs(home(uid).y - palace.y));
  };
  // Starts with the player himself and keeps whoever lives farther from the palace, so that a move
  // has room to shorten the way.
  Value farthest = own().minfo().uid();
  for (const Member& member : module<realmWorld>().members(*mgr().getAlliance()))
    if (distance(member.minfo().uid()) > distance(farthest)) farthest = member.minfo().uid();
  const CityTile before = home(farthest);
  const int way = distance(farthest);
  // A member doesn't move while an army of theirs is marching, which may delay the move by hours.
  auto waitUntilHeMoves = [&] {
    const CityTile last = home(farthest);
    // Passes up to 360 single minutes and stops at the first move. If none comes, the loop ends as
    // well, and the expectations after it fail.
    for (int minute = 0; minute < 6 * 60 && home(farthest) == last; ++minute) tick(60);
  };

  mgr().reqInviteMoveCity(farthest, {}, gInviteMoveCityType::BLUR);
  tick();
  EXPECT_TRUE(home(farthest) == before) << "he packs first";
  // While the player is on another battleground, the invited member must stay where he is, even
  // for 12 hours. The invitation isn't lost: he moves after the player has returned.
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 1);
  for (int hour = 0; hour < 12; ++hour) tick(3600);
  EXPECT_TRUE(home(farthest) == before) << "he could take the place of who is at war";
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::CUR_KINGDOM);
  waitUntilHeMoves();
  EXPECT_LT(distance(farthest), way);
  // An exact invitation names the tile. The old one is used, so the member must end up just where
  // he began.
  mgr().reqInviteMoveCity(farthest, {{"x", before.x}, {"y", before.y}}, gInviteMoveCityType::EXACT);
  waitUntilHeMoves();
  EXPECT_TRUE(home(farthest) == before);
}

TEST_F(AllianceMgrTest, WithoutAPalaceInvitedMembersMoveToTheLeader) {
  own().minfo().rank(gAllianceRank::R6);  // this rank may demolish the palace
  module<allianceTerritoryAPI>().demolishAllianceBuilding(1, gAllianceBuilding::PALACE);
  own().minfo().rank(gAllianceRank::R4);
  ASSERT_FALSE(module<allianceTerritoryAPI>().getAlliancePlacePos());
  // Created just before the request, so it counts only the refusal that the request causes.
  ToldRefusals told;
  // Without a palace the leader's city is the goal, so inviting the leader himself asks him to
  // move to where he lives.
  mgr().reqInviteMoveCity(mgr().getAllianceProperty("leader"), {}, gInviteMoveCityType::BLUR);
  tick();
  EXPECT_EQ(told.since(), 1) << "he lives there";
}

TEST_F(AllianceMgrTest, AnOfferOfAllianceIsAcceptedInTheEnd) {
  allianceRelationCtrl& relations = module<allianceRelationCtrl>();
  const long long aid = named("PLZ").property().aid();
  relations.reqInviteAllyAlliance(aid);
  relations.reqAddEnemyAlliance(named("SOL").property().aid());
  // After an hour the offer is still open. A day later it has been accepted, is no longer listed
  // as sent, and the count of changes has started again.
  tick(3600);
  EXPECT_TRUE(relations.getAR().getSendInvite(aid));
  tick(86400);
  EXPECT_EQ(relations.getRelationTypeWith(aid), gAllianceRelationType::ALLY);
  EXPECT_FALSE(relations.getAR().getSendInvite(aid));
  EXPECT_EQ(relations.getAR().getAlterCount(), 0) << "a new day";
}

// Goes through the refusals in turn: the player is still a member, the name is taken, the
// abbreviation is taken. None of them may use up the 200 gold for a first alliance, which come
// with the founding that succeeds.
TEST_F(AllianceMgrTest, FoundsAnAllianceOnce) {
  listen("MESSAGE_ALLIACNE_CREATE_SUCCESS");
  listen("MESSAGE_ALLIANCE_CREATE_ERR_BACK");
  auto found = [&](const char* name, const char* abbr) {
    mgr().reqCreateAlliance(name, abbr, "Hello", 3, 7, 0);
  };
  found("Blue Heron", "BLH");  // refused, because the player is still in an alliance
  EXPECT_TRUE(reply("MESSAGE_ALLIACNE_CREATE_SUCCESS").isEmpty());
  leave();
  found("Iron Meadow", "BLH");
  EXPECT_EQ(reply("MESSAGE_ALLIANCE_CREATE_ERR_BACK")["err"], gErrDef::Err_ALLIANCE_NAME_HAVE);
  // Differs from IRM only in its small letters, so abbreviations are compared without regard to
  // case.
  found("Blue Heron", "irm");
  EXPECT_EQ(reply("MESSAGE_ALLIANCE_CREATE_ERR_BACK")["err"], gErrDef::Err_ALLIANE_ABBR_HAVE);
  own().isfirstjoin(true);
  const double gold = playerGoods::count(gIDDef::GOLD);
  found("Blue Heron", "BLH");
  EXPECT_EQ(reply("MESSAGE_ALLIACNE_CREATE_SUCCESS")["content"]["data"]["name"], "Blue Heron");
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + 200) << "for the first one";
  EXPECT_TRUE(mgr().isLeader());
  EXPECT_EQ(mgr().getAllianceProperty("flag").num(), 7);
  EXPECT_EQ(mgr().getAlliance()->getMemberCount(), 1);
  // The leader's name in the alliance must follow a change of the player's own name, not keep the
  // name from the founding.
  module<lordInfoCtrl>().setNickName("Nilya");
  EXPECT_EQ(mgr().getAllianceProperty("leaderName"), "Nilya") << "whoever looks at it reads so";
  module<allianceQuery>().reqAllianceByName("heron");
  tick();
  EXPECT_EQ(module<allianceQuery>().getQueryAllianceResult().size(), 1);
  // With joining by application only, those who answer the call stay in group "0". The last line
  // of the test needs such applicants to show that they don't pass to the next alliance.
  module<allianceSetting>().reqModifyRecruitType(std::string(gARecruit::private_));
  mgr().reqNoticeInvite();
  tick(3600);
  EXPECT_TRUE(mgr().getMemberList().has("0"));
  mgr().reqDismissAlliance();
  tick();
  EXPECT_FALSE(mgr().hasJoinAlliance());
  // A player who has dissolved an alliance must wait before founding another. A day later the same
  // request succeeds.
  found("Grey Heron", "GRH");  // refused, so soon after the player dissolved one
  EXPECT_FALSE(mgr().hasJoinAlliance());
  tick(86400);
  found("Grey Heron", "GRH");
  EXPECT_TRUE(mgr().isLeader());
  EXPECT_FALSE(mgr().getMemberList().has("0")) << "they applied to the other one";
}

// First makes sure that the old alliance has something of each kind, since the empty lists and
// zeros expected after the founding would otherwise show nothing.
TEST_F(AllianceMgrTest, WhatAnAllianceHasStaysWithIt) {
  const long long before = mgr().getOwnAid();
  EXPECT_GT(module<allianceRelationCtrl>().getAllyInviteNum(), 0);
  EXPECT_GT(module<allianceScience>().getCurSciTotalLv(), 0);
  EXPECT_FALSE(mgr().getTerritoryData().isEmpty());
  EXPECT_GT(module<allianceTreasureCtrl>().getHelpList().size(), 0);
  // The treasures that the player has opened are his own. They stay in his list in the new
  // alliance, but none can be collected until time has passed; six hours later all of them can.
  const int opened = module<allianceTreasureCtrl>().getDigRewardCount();
  EXPECT_NE(module<allianceCompetitionCtrl>().getOwnSignBranch(), 0);
  EXPECT_FALSE(module<pyramidWarCtrl>().getSignUpInfo().isEmpty());
  leave();
  EXPECT_EQ(module<allianceCompetitionCtrl>().getOwnSignBranch(), 0);
  mgr().reqCreateAlliance("Blue Heron", "BLH", "Hello", 3, 7, 0);
  tick();
  ASSERT_NE(mgr().getOwnAid(), before);
  EXPECT_TRUE(module<pyramidWarCtrl>().getSignUpInfo().isEmpty());
  EXPECT_FALSE(module<pyramidNewPostSeasonWarCtrl>().isMyAllianceSignUp());
  EXPECT_EQ(module<allianceStore>().getItemList().size(), 0);
  EXPECT_EQ(module<allianceLargeRes>().getLargeResDetail().byId(gIDDef::ALLIANCE_FOOD).num(), 0);
  EXPECT_EQ(module<allianceLargeRes>().getLandBuff(17), 0) << "of land that it doesn't have";
  EXPECT_EQ(module<allianceGiftCtrl>().getBaseGiftInfo().lv(), 1);
  EXPECT_EQ(module<allianceRoseGardenCtrl>().getPlaced().size(), 0);
  EXPECT_TRUE(module<allianceCounterAttackCtrl>().getStrikeList().isEmpty());
  EXPECT_TRUE(module<allianceRelationCtrl>().getAR().data().relationMap().isEmpty());
  EXPECT_EQ(module<allianceRelationCtrl>().getAllyInviteNum(), 0);
  EXPECT_EQ(module<allianceScience>().getCurSciTotalLv(), 0);
  EXPECT_TRUE(mgr().getTerritoryData().isEmpty());
  EXPECT_EQ(module<allianceTreasureCtrl>().getDigList().size(), opened) << "what is open is kept";
  EXPECT_EQ(module<allianceTreasureCtrl>().getDigRewardCount(), 0) << "but can't be collected yet";
  EXPECT_EQ(module<allianceHelp>().getHelpList().otherhelplist().size(), 0);
  tick(6 * 3600);
  EXPECT_EQ(module<allianceTreasureCtrl>().getDigRewardCount(), opened);
  EXPECT_EQ(module<allianceTreasureCtrl>().getHelpList().size(),
            module<allianceTreasureCtrl>().getHelpRewardCount());
  const Table taxes = module<allianceTerritoryAPI>().getTaxWarehouseData();
  EXPECT_EQ(taxes.byId(gIDDef::GOLD)["count"].num(), 0) << "it has no land to bring any";
}

// BTR is allied with the player's first alliance and IRM isn't. The relation must therefore be
// seen from the side of the alliance that he has joined, not kept from the one that he left.
TEST_F(AllianceMgrTest, APlayerWhoJoinsAnAlliedAllianceStaysAlliedWithTheFormer) {
  const long long former = mgr().getOwnAid();
  for (auto [abbr, isAlly] : {std::pair{"BTR", true}, {"IRM", false}}) {
    leave();
    // An invitation lets the player in whatever the alliance asks of those who join without one.
    named(abbr).invitelist().push(own().minfo().uid());
    mgr().reqJoinAlliance(named(abbr).property().aid());
    EXPECT_EQ(mgr().getOwnAid(), named(abbr).property().aid());
    EXPECT_EQ(module<allianceRelationCtrl>().isAlly(former), isAlly) << abbr;
  }
}

// Leaves for IRM, checks that its own palace, land, research and donations are found there, then
// returns and compares with what was noted at the start. The former alliance's data must be
// neither mixed into the other's nor lost.
TEST_F(AllianceMgrTest, APlayerWhoChangesHisAllianceFindsWhatEachOwns) {
  const Alliance former = *mgr().getAlliance();
  const int buildings = mgr().getTerritoryData().size();
  const int technology = module<allianceScience>().getCurSciTotalLv();
  const int goods = module<allianceStore>().getItemList().size();
  const double food =
      module<allianceLargeRes>().getLargeResDetail().byId(gIDDef::ALLIANCE_FOOD).num();
  // Bundles what the alliance thinks of others into one tuple, so that a single comparison before
  // and after covers the relation, the lists and the recruiter.
  const auto attitudes = [&] {
    const allianceRelationCtrl& relations = module<allianceRelationCtrl>();
    const long long recruiter =
        module<memberMgr>().getOfficer()[gAllianceOfficerType::RECRUITER].officialuid();
    return std::tuple(relations.getRelationTypeWith(named("IRM").property().aid()),
                      relations.getAllyInviteNum(),
                      module<allianceBWList>().isInBWList(named("PLZ").property().aid()),
                      module<allianceMsg>().isLordInShieldList(1202475), recruiter);
  };
  const auto before = attitudes();
  leave();
  mgr().reqJoinAlliance(named("IRM").property().aid());
  ASSERT_TRUE(mgr().hasJoinAlliance());
  const auto palace = module<allianceTerritoryAPI>().getAlliancePlacePos();
  ASSERT_TRUE(palace) << "as the map has it";
  // Those who placed the alliance's buildings must be members of this alliance, not lords left
  // over from the former one.
  for (const Value& builder : module<allianceTerritoryAPI>().getAllianceFlagInfo().values())
    EXPECT_EQ(module<realmWorld>().lord(builder["uid"])->minfo().aid(), own().minfo().aid());
  module<allianceLargeRes>().reqAllianceLargeRes(mgr().getOwnAid(), false);
  EXPECT_GT(module<allianceLargeRes>().getLandBuff(17), 0) << "the palace founds the land";
  EXPECT_FALSE(module<allianceLargeRes>().getIncome().outputSpeed().isEmpty());
  EXPECT_EQ(module<realmMap>().at(palace->x, palace->y)->aid(), own().minfo().aid());
  EXPECT_GT(module<allianceScience>().getCurSciTotalLv(), 0) << "its members came long before him";
  EXPECT_GT(module<allianceRank>().getDonateRank(gARankType::HISTORY).size(), 0);
  // A number above 0 alone could still be the former alliance's, so it must differ from that, too.
  EXPECT_NE(module<allianceScience>().getCurSciTotalLv(), technology);
  EXPECT_GT(mgr().getAlliance()->property().bonus(), 0) << "and have donated";
  EXPECT_EQ(module<allianceStore>().getItemList().size(), 0);
  EXPECT_FALSE(module<allianceMsg>().isLordInShieldList(1202475));
  leave();
  former.invitelist().push(own().minfo().uid());
  mgr().reqJoinAlliance(former.property().aid());
  ASSERT_TRUE(mgr().hasJoinAlliance());
  EXPECT_EQ(attitudes(), before);
  EXPECT_EQ(mgr().getTerritoryData().size(), buildings);
  EXPECT_EQ(module<allianceScience>().getCurSciTotalLv(), technology);
  EXPECT_EQ(module<allianceStore>().getItemList().size(), goods);
  EXPECT_EQ(module<allianceLargeRes>().getLargeResDetail().byId(gIDDef::ALLIANCE_FOOD).num(), food);
}

// The player joins at the lowest rank and places nothing himself, so the mine and the gardens that
// appear within the hour are the work of officers.
TEST_F(AllianceMgrTest, AMemberWhoMayPlaceNothingFindsMinesAndGardensOfOfficers) {
  leave();
  tick(1);
  mgr().reqJoinAlliance(named("IRM").property().aid());
  const allianceRoseGardenCtrl& gardens = module<allianceRoseGardenCtrl>();
  const auto mines = [] {
    return std::ranges::count_if(module<allianceBuild>().getBuildingList().table.values(),
                                 [](const Value& mine) { return AllianceMine(mine).isPlaced(); });
  };
  EXPECT_EQ(mines() + gardens.getPlaced().size(), 0);
  tick(3600);
  EXPECT_EQ(mines(), 1);
  EXPECT_EQ(gardens.getPlaced().size(), 2);
  tick(4 * 3600);
  EXPECT_GT(gardens.getPlaced()[1].built(), 0) << "allies raise it";
  const int first = gardens.getPlaced()[1].iid();
  for (int hour = 0; hour < 12; ++hour) tick(3600);
  ASSERT_GT(gardens.getPlaced().size(), 0) << "what they pick pays for the next";
  // A higher id at the first place means that the garden from before is gone and another has been
  // placed since, not that the old one still stands.
  EXPECT_GT(gardens.getPlaced()[1].iid(), first);
}

TEST_F(AllianceMgrTest, ItsOfficersResearchOnWhileThePlayerIsAway) {
  // If the player is allowed to begin research, the officers wait some hours for that. A player of
  // rank 1 isn't allowed to, so they don't wait.
  own().minfo().rank(gAllianceRank::R1);
  tick(1);
  const double before = module<allianceScience>().getCurSciTotalLv();
  tick(7 * 86400);
  // One level more could come from research that was running already. More than one shows that the
  // officers have begun new research.
  EXPECT_GT(module<allianceScience>().getCurSciTotalLv(), before + 1);
}

TEST_F(AllianceMgrTest, ALeaderWhoKeepsResearchToHimselfFindsNoneBegun) {
  constexpr double kLong = 2 * 86400;
  module<realmWorld>().setLeader(*mgr().getAlliance(), own());
  // The ranks 4 and 5 lose the right to research, which leaves it to the leader, now the player
  // himself.
  const Table nobody{{"4", false}, {"5", false}};
  module<permissionCtrl>().reqModifyPermission(
      {{std::to_string(gAPermission::RESEARCH_TECH), nobody}});
  tick(1);
  // Research that is running may still end and raise the levels, so the count is taken only after
  // it had two days for that.
  tick(kLong);  // the running research has ended
  const double levels = module<allianceScience>().getCurSciTotalLv();
  tick(kLong);
  // There is something that could be researched, so the unchanged levels mean that nobody began
  // it, not that nothing was left.
  EXPECT_GT(module<allianceScience>().getReadyResearchItemList().size(), 0);
  EXPECT_EQ(module<allianceScience>().getCurSciTotalLv(), levels);
}

// Puts values of today into the rankings, the donations and the help, moves to the next midnight
// in UTC and then goes on day by day. The counts of a day must be gone each time, and those of the
// week only on Monday.
TEST_F(AllianceMgrTest, ADayAndAWeekBeginAnew) {
  const allianceRank& ranking = module<allianceRank>();
  allianceHelp& help = module<allianceHelp>();
  Member member = memberOfRank(gAllianceRank::R3);
  member.minfo().table.merge({{"sciPointDay", 5}, {"sciPointWeek", 5}});
  module<allianceScience>().getDonateInfo()->donateGlodCount(9);
  records("allianceHelp").merge({{"honor", 400}, {"honorTime", serviceFunctions::systemTime()}});
  tick(serviceFunctions::getTomorrowZeroHourUTC() - serviceFunctions::systemTime());
  bool isWeekOver = false;
  for (int day = 0; day < 7; ++day) {
    tick(86400);
    VornDSendMessage("MESSAGE_GLOBAL_ZERO_REFRESH");
    EXPECT_EQ(ranking.getDonateRank(gARankType::DAY).size(), 0);
    const bool isMonday = serviceFunctions::getWeekDay(serviceFunctions::systemTime()) == 1;
    // Before the first Monday the week's ranking must have entries, and on Monday none. If the
    // loop starts on a Thursday, it checks Friday to Monday and skips the days after that.
    if (isMonday || !isWeekOver)  // later in the week members have donated again
      EXPECT_EQ(ranking.getDonateRank(gARankType::WEEK).size() == 0, isMonday) << day;
    isWeekOver = isWeekOver || isMonday;
  }
  EXPECT_EQ(module<allianceScience>().getDonateInfo()->donateGlodCount(), 0);
  EXPECT_EQ(help.getHonorData(), 0);
}

// The server of the first edition is three hours ahead of UTC, so its week ends three hours before
// the week in UTC.
TEST_F(AllianceMgrTest, AWeekEndsWhileThePlayerLooksOn) {
  const allianceRank& ranking = module<allianceRank>();
  // Stops one second before the new week begins. The ranking is still filled then, and the single
  // second that follows must empty it.
  tick(*serviceFunctions::getNextWeekDayUTC(1) - serviceFunctions::systemTime() - 1);
  EXPECT_GT(ranking.getDonateRank(gARankType::WEEK).size(), 0);
  tick(1);
  EXPECT_EQ(ranking.getDonateRank(gARankType::WEEK).size(), 0);
  tick(10 * 3600);
  for (int period : {gARankType::DAY, gARankType::WEEK})
    EXPECT_GT(ranking.getDonateRank(period).size(), 0) << "allies give, too";
  // This is 30 hours after the week began, so a new day has started and the entries of the day
  // before are gone. What is found was given since midnight.
  tick(20 * 3600);
  EXPECT_GT(ranking.getDonateRank(gARankType::DAY).size(), 0) << "also while he sleeps";
}

// The player has rank 5 and may act only on lower ones. A member of rank 3 can rise to 4 but not
// to 5, the expulsion of an equal is ignored and leaves 40 members, and that of the lower one
// leaves 39.
TEST_F(AllianceMgrTest, ChangesRanksBelowOnesOwn) {
  Member member = memberOfRank(gAllianceRank::R3), equal = memberOfRank(gAllianceRank::R5);
  ASSERT_EQ(own().minfo().rank(), gAllianceRank::R5);
  mgr().reqPromoteMember(member.minfo().uid());
  EXPECT_EQ(member.minfo().rank(), 4);
  // The player can't promote others to their own rank.
  mgr().reqPromoteMember(member.minfo().uid());
  EXPECT_EQ(member.minfo().rank(), 4);
  mgr().reqDemoteMember(member.minfo().uid());
  EXPECT_EQ(member.minfo().rank(), 3);
  mgr().reqExpelMember(equal.minfo().uid());
  EXPECT_EQ(mgr().getAlliance()->getMemberCount(), 40);
  mgr().reqExpelMember(member.minfo().uid());
  EXPECT_EQ(mgr().getAlliance()->getMemberCount(), 39);
  EXPECT_EQ(member.minfo().aid(), 0);
}

TEST_F(AllianceMgrTest, TakesApplicantsIn) {
  List<Member> applicants = mgr().getMemberList()["0"].table();
  const int rank = own().minfo().rank();
  own().minfo().rank(gAllianceRank::R1);  // this rank isn't allowed to decide
  mgr().reqAgreeApplication(applicants[1].minfo().uid());
  // At rank 1 neither request may do anything, so all three applicants are still there. At the old
  // rank the same two requests take one in and turn one away, which leaves one.
  mgr().reqRejectApplication(applicants[2].minfo().uid());
  EXPECT_EQ(mgr().getMemberList()["0"].table().size(), 3);
  own().minfo().rank(rank);
  mgr().reqAgreeApplication(applicants[1].minfo().uid());
  mgr().reqRejectApplication(applicants[2].minfo().uid());
  EXPECT_EQ(applicants[1].minfo().rank(), gAllianceRank::R1);
  EXPECT_EQ(mgr().getAlliance()->getMemberCount(), 41);
  EXPECT_EQ(mgr().getMemberList()["0"].table().size(), 1);
}

TEST_F(AllianceMgrTest, TakesOverFromALeaderWhoLeftLongAgo) {
  Member leader = memberOfRank(gAllianceRank::R6);
  double gold = playerGoods::count(gIDDef::GOLD);
  mgr().reqReplaceLeader(leader.minfo().uid());
  EXPECT_FALSE(mgr().isLeader());
  // One second past the limit. The first request failed because the leader had been seen recently,
  // and it must not have cost anything: only one price is missing at the end.
  leader.uinfo().online(gConstValue::ALLIANCE_LEADER_LOGOUT_DAY_TO_SECOND + 1);
  mgr().reqReplaceLeader(leader.minfo().uid());
  EXPECT_TRUE(mgr().isLeader());
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - gConstValue::ALLIANCE_REPLACE_LEADER_GOLD);
  EXPECT_EQ(mgr().getAllianceProperty("leaderName"), own().uinfo().nickName());
}

// Members donate and help all day long, so none of them can have been away for days.
TEST_F(AllianceMgrTest, MembersComeAndGo) {
  const std::vector<Member> members = module<realmWorld>().members(*mgr().getAlliance());
  std::vector<int> visits(members.size());
  tick(1);
  for (const Member& member : members)
    EXPECT_LT(member.uinfo().online(), 86400) << "from the first second on";
  std::vector<double> away;
  for (const Member& member : members) away.push_back(member.uinfo().online());
  tick(120);
  // Members who were away must show another time after two minutes: either they have been away
  // longer or they have come back. Those at 0 are online and may stay so.
  for (std::size_t i = 0; i < members.size(); ++i)
    if (away[i] > 0) EXPECT_NE(members[i].uinfo().online(), away[i]) << "it goes on";
  for (int hour = 0; hour < 24; ++hour) {
    tick(3600);
    for (std::size_t i = 0; i < members.size(); ++i) {
      EXPECT_LT(members[i].uinfo().online(), 86400) << members[i].uinfo().nickName();
      // Adds one for each hour in which the member was seen. Over the day nobody may have 0, and
      // only the player, who never leaves, has all 24.
      visits[i] += members[i].uinfo().online() < 3600;
    }
  }
  EXPECT_EQ(std::ranges::count(visits, 0), 0);
  EXPECT_EQ(std::ranges::count(visits, 24), 1) << "the player himself";
}

TEST_F(AllianceMgrTest, PlayersWhoWriteOrSetOutAreOnlineThen) {
  module<chatDataModuleAPI>().begin();
  std::set<long long> known;  // ids of marches
  int seen = 0;
  for (int minute = 0; minute < 60; ++minute) {
    const double before = serviceFunctions::systemTime();
    tick(60);
    // Checks that a lord who has just acted was seen within the last minute, the length of one
    // tick. `seen` counts the checks, so that the test can't pass in a realm where nobody writes
    // or marches.
    const auto expectOnline = [&](const Value& uid) {
      const auto lord = module<realmWorld>().lord(uid);
      if (!lord) return;  // a player from another kingdom
      EXPECT_LE(lord->uinfo().online(), 60) << lord->uinfo().nickName();
      ++seen;
    };
    for (const int channel : {gChatChannel::ALLIANCE, gChatChannel::KINGDOM})
      for (const ChatServerRecord& line : module<chatDataModuleAPI>().channel(channel).lines())
        if (line.date().num() > before) expectOnline(line.from());
    for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
      if (const MarchQueue march = e.value; known.insert(march.id()).second && minute)
        expectOnline(march.uid());
  }
  EXPECT_GT(seen, 10);
}

TEST_F(AllianceMgrTest, FillsPosts) {
  memberMgr& members = module<memberMgr>();
  module<realmWorld>().setLeader(*mgr().getAlliance(), own());
  long long uid = memberOfRank(gAllianceRank::R4).minfo().uid();
  const long long recruiter = members.getOfficer()[gAllianceOfficerType::RECRUITER].officialuid();
  mgr().reqOfficerAppoint(gAllianceOfficerType::PLANNER, uid);
  EXPECT_EQ(members.getAllianceOfficerId(uid), gAllianceOfficerType::PLANNER);
  // The member already is the planner. Taking the second post must vacate the first and push out
  // the recruiter, who falls back to rank 4 but stays a member.
  mgr().reqOfficerAppoint(gAllianceOfficerType::RECRUITER, uid);  // nobody holds two posts
  EXPECT_EQ(members.getMember(recruiter)->minfo().rank(), gAllianceRank::R4)
      << "he is listed still";
  EXPECT_EQ(members.getAllianceOfficerId(uid), gAllianceOfficerType::RECRUITER);
  EXPECT_EQ(members.getOfficer()[gAllianceOfficerType::PLANNER].officialuid(), 0);
  EXPECT_EQ(members.getMember(uid)->minfo().rank(), gAllianceRank::R5);
  // The officers' rank goes with the post, so losing the post brings the member back to rank 4.
  mgr().reqOfficerRelieve(gAllianceOfficerType::RECRUITER, uid);
  EXPECT_FALSE(members.istOfficer(uid));
  EXPECT_EQ(members.getMember(uid)->minfo().rank(), gAllianceRank::R4);
}

// In an alliance led by someone else, an application for a post is decided within two hours. The
// player then has the post, its rank and a mail that names the office.
TEST_F(AllianceMgrTest, AnotherLeaderAnswersWhoAppliesForAPost) {
  leave();
  mgr().reqJoinAlliance(named("IRM").property().aid());
  mgr().reqOfficerApply(gAllianceOfficerType::PLANNER);
  tick(2 * 3600);
  EXPECT_EQ(module<memberMgr>().getAllianceOfficerId(own().minfo().uid()),
            gAllianceOfficerType::PLANNER);
  EXPECT_EQ(own().minfo().rank(), gAllianceRank::R5);
  EXPECT_TRUE(std::ranges::any_of(module<mailMgr>().getMails().table.values(),
                                  [](const Value& mail) {
                                    return mail["property"]["data"]["content"]["office"]["key"] ==
                                           "officer_text_3";
                                  }))
      << "he is told";
}

TEST_F(AllianceMgrTest, AnotherLeaderGrantsTheTaxesOnceEnoughHasComeIn) {
  const allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
  const auto newest = [] { return records("allianceTerritory")["taxRecords"].table()[1]; };
  // With another leader, a day with enough gold in the warehouse must bring a new entry at the top
  // of the tax records. With the player as leader the top entry must stay the same, since granting
  // is left to him.
  for (const bool isLeader : {false, true}) {
    if (isLeader) module<realmWorld>().setLeader(*mgr().getAlliance(), own());
    territory.getTaxWarehouseData().byId(gIDDef::GOLD).table().set("count", 2000);
    const Value before = newest();
    tick(86400);
    EXPECT_EQ(newest() == before, isLeader) << "the player grants them himself";
  }
}

// Measures the share of one day and then lets seven days pass in a single tick. The sum must have
// grown by eight equal shares, so the days of an absence are settled one by one and not as a
// single day.
TEST_F(AllianceMgrTest, APlayerWhoIsAwayForAWeekGetsAShareOfEachDaysTaxes) {
  const auto granted = [] {
    double gold = 0;
    for (const Value& entry : records("allianceTerritory")["taxRecords"].table().values())
      gold += entry["res"]["num"].num();
    return gold;
  };
  module<allianceTerritoryAPI>()
      .getTaxWarehouseData()
      .byId(gIDDef::GOLD)["allocateMin"]
      .table()
      .set("min", 100);  // less than a day's taxes
  // The first day is not measured, since the warehouse starts it with whatever it held before.
  tick(86400);
  const double before = granted();
  tick(86400);
  const double ofADay = granted() - before;
  tick(7 * 86400);
  EXPECT_GT(ofADay, 0);
  EXPECT_EQ(granted(), before + 8 * ofADay);
}

// A member who has the officers' rank without a post would appear in no list.
TEST_F(AllianceMgrTest, OnlyPostsBringTheOfficersRank) {
  memberMgr& members = module<memberMgr>();
  // The group of rank 5 and the list of posts must agree. This is checked after a change of leader
  // and again in another alliance.
  auto everyOfficerHasAPost = [&] {
    for (const Member& member : List<Member>(mgr().getMemberList()["5"].table()))
      EXPECT_TRUE(members.istOfficer(member.minfo().uid())) << member.uinfo().nickName();
  };
  Member former = memberOfRank(gAllianceRank::R6), member = memberOfRank(gAllianceRank::R4);
  former.uinfo().online(gConstValue::ALLIANCE_LEADER_LOGOUT_DAY_TO_SECOND + 1);
  mgr().reqReplaceLeader(former.minfo().uid());
  everyOfficerHasAPost();
  EXPECT_FALSE(members.istOfficer(own().minfo().uid())) << "the leader holds no post besides";
  // Even the leader can't promote a member of rank 4, because rank 5 comes only with a post. The
  // menu for that rank must not offer it either.
  mgr().reqPromoteMember(member.minfo().uid());
  EXPECT_EQ(member.minfo().rank(), gAllianceRank::R4);
  EXPECT_FALSE(module<permissionCtrl>().getMemberMenu(gAllianceRank::R4).left[1] ==
               gAPermission::PROMOTE_MEMBER);
  mgr().reqDemiseAlliance(former.minfo().uid());
  leave();
  mgr().reqJoinAlliance(named("IRM").property().aid());
  ASSERT_TRUE(mgr().hasJoinAlliance());
  everyOfficerHasAPost();
}

// Each request passes the entries received so far, and the reply must bring only others. Sorting
// puts equal ids next to each other, so adjacent_find would reveal an alliance that came twice.
TEST_F(AllianceMgrTest, PagesThroughAlliances) {
  allianceQuery& query = module<allianceQuery>();
  listen("MESSAGE_ALLIACNE_GET_ALLIANCE_LIST_SUCCESS");
  Table entries;
  std::vector<double> seen;
  for (int page = 0; page < 5; ++page) {
    query.reqAllianceListByAIdList(0, entries);
    Table ids = reply("MESSAGE_ALLIACNE_GET_ALLIANCE_LIST_SUCCESS")["list"].table();
    for (const Alliance& a : query.getAllianceByList(ids)) {
      entries.push(Table{{"data", a}});
      seen.push_back(a.property().aid());
    }
  }
  std::ranges::sort(seen);
  EXPECT_EQ(std::ranges::adjacent_find(seen), seen.end());
  EXPECT_EQ(seen.size(), 13u);  // all alliances of this kingdom
}

TEST_F(AllianceMgrTest, FindsAlliancesAndPlayers) {
  allianceQuery& query = module<allianceQuery>();
  for (const char* part : {"mEaD ", "полюс", "MARÉ"}) {
    query.reqAllianceByName(part);
    tick();
    EXPECT_EQ(query.getQueryAllianceResult().size(), 1) << part;
  }
  // Each pair has a name and what a player might type for it. Case, accents, kinds of apostrophe,
  // Arabic and Persian forms of a letter or digit, stretched letters, invisible joiners, both
  // kinds of kana and wide or narrow characters must make no difference.
  for (auto [name, searched] : {std::pair{"İzmir", "izmir"},
                                {"Wolf's Rest", "Wolf\u2019s"},
                                {"Aigles d\u2019Or", "d'or"},
                                {"Inés", "INES"},
                                {"Kuzey Rüzgârı", "ruzgari"},
                                {"Cò Trắng", "co trang"},
                                {"Чёрный Кот", "черный"},
                                {"أبو خالد", "ابو"},
                                {"ليلى", "لیلی"},
                                {"شیرین", "شيرين"},
                                {"نورة الكبيرة", "نوره الکبیره"},
                                {"محـــمد", "محمد"},
                                {"شیر۱۲", "شیر١٢"},
                                {"کتاب\u200Cخوان", "کتابخوان"},
                                {"ハルカ", "はるか"},
                                {"ハルカ", "ﾊﾙｶ\u3000"},
                                {"Haruka7", "Ｈａｒｕｋａ７"}})
    EXPECT_TRUE(isNameFound(name, searched)) << name;
  // The mark that turns "か" into "が" makes another letter, so it must not be dropped as an accent
  // would be.
  EXPECT_FALSE(isNameFound("がんばれ", "か"));
  listen("MESSAGE_ALLIANCE_REQ_INFO_BACK");
  // The second argument is handed back unchanged with the answer, so that whoever asked can
  // recognize it.
  query.reqAllianceByID(mgr().getOwnAid(), Table{{"from", "test"}});
  Table answer = reply("MESSAGE_ALLIANCE_REQ_INFO_BACK");
  EXPECT_EQ(Alliance(answer["alliance"]).property().abbr(), "HBL");
  EXPECT_EQ(answer["clientData"]["from"], "test");

  listen("MESSAGE_ALLIACNE_GET_INVITE_LIST_SUCCESS");
  int players = 0;
  // Each reply names the index at which the next page begins, and 0 after the last one, which ends
  // the loop.
  for (int index = 1; index;) {
    query.queryAllianceInviteList(mgr().getOwnAid(), index, "", {});
    Table data = reply("MESSAGE_ALLIACNE_GET_INVITE_LIST_SUCCESS")["data"].table();
    players += data["uinfolist"].table().size();
    index = data["nextindex"].integer();
  }
  EXPECT_EQ(players, 26);
}

// Lengths count in bytes, and names and abbreviations have different limits. "Twenty bytes and
// one" has 20 and passes as a name but not as an abbreviation; with 21 the next text fails as
// both. The Arabic word has three letters in 6 bytes and passes twice. A "<" or an invisible space
// is refused whatever the length.
TEST_F(AllianceMgrTest, ChecksNames) {
  allianceQuery& query = module<allianceQuery>();
  struct {
    const char* text;
    std::string_view name, abbr;
  } cases[] = {
      {"", gErrDef::Err_ALLIANCE_CREATE_INPUT_LENS, gErrDef::Err_ALLIANCE_CREATE_INPUT_LENS},
      {"Owl", gErrDef::Err_None, gErrDef::Err_None},
      {"بوم", gErrDef::Err_None, gErrDef::Err_None},
      {"a<b", gErrDef::Err_ALLIANCE_CREATE_INPUT_IIIEGAL_CHARACTER,
       gErrDef::Err_ALLIANCE_CREATE_INPUT_IIIEGAL_CHARACTER},
      {"O\u200Bw", gErrDef::Err_ALLIANCE_CREATE_INPUT_IIIEGAL_CHARACTER,
       gErrDef::Err_ALLIANCE_CREATE_INPUT_IIIEGAL_CHARACTER},
      {"Twenty bytes and one", gErrDef::Err_None, gErrDef::Err_NICKNAME_MAX_SIZE},
      {"Twenty bytes and more", gErrDef::Err_NICKNAME_MAX_SIZE, gErrDef::Err_NICKNAME_MAX_SIZE},
  };
  for (auto c : cases) {
    EXPECT_EQ(query.reqCheckAllianceName(c.text), c.name) << c.text;
    EXPECT_EQ(query.reqCheckAllianceAbbr(c.text), c.abbr) << c.text;
  }
}

// The player has rank 5, so the menu for an equal is empty, and the one for the leader begins with
// replacing him. Without an alliance no right is left, not even the one to quit.
TEST_F(AllianceMgrTest, OffersWhatTheRankAllows) {
  permissionCtrl& permissions = module<permissionCtrl>();
  EXPECT_TRUE(permissions.hasPlayerPermission(gAPermission::EXPEL_MEMBER));
  EXPECT_FALSE(permissions.hasPlayerPermission(gAPermission::DISMISS));
  EXPECT_EQ(permissions.getMemberMenu(gAllianceRank::R5).left.size(), 0);
  EXPECT_EQ(permissions.getMemberMenu(gAllianceRank::R2).left.size(), 3);
  EXPECT_EQ(permissions.getMemberMenu(gAllianceRank::R6).left[1], gAPermission::REPLACE_LEADER);
  leave();
  EXPECT_FALSE(permissions.hasPlayerPermission(gAPermission::QUIT));
}

TEST_F(AllianceMgrTest, LeaderSwitchesRights) {
  permissionCtrl& permissions = module<permissionCtrl>();
  Table changes{{"8", Table{{"3", true}, {"6", false}}}};
  // The outer key is the permission and the inner ones are ranks. The player isn't the leader yet,
  // so this request must change nothing.
  permissions.reqModifyPermission(changes);
  EXPECT_FALSE(permissions.getPermissionCfg(8).data().byId(3)["status"].isTrue());
  module<realmWorld>().setLeader(*mgr().getAlliance(), own());
  // One request mixes a rank that can be switched with one that can't. The entry for rank 4 must
  // take effect, although the one for rank 6 is ignored.
  changes = {{"8", Table{{"4", false}, {"6", false}}}};
  permissions.reqModifyPermission(changes);
  EXPECT_FALSE(permissions.getPermissionCfg(8).data().byId(4)["status"].isTrue());
  // This permission can't be changed.
  EXPECT_TRUE(permissions.getPermissionCfg(8).data().byId(6)["status"].isTrue());
}

TEST_F(AllianceMgrTest, RenamesForGold) {
  listen("MESSAGE_ALLIANCE_CREATE_ERR_BACK");
  listen("MESSAGE_ALLIANCE_CHANGE_NICKNAME");
  module<allianceSetting>().reqModifyAbbr("ABC");  // officers can't change the abbreviation
  EXPECT_NE(module<lordInfoCtrl>().getLordInfo().abbr(), "ABC");
  // No error about the text may come, since the refusal is due to the rank and not to the
  // abbreviation.
  EXPECT_TRUE(reply("MESSAGE_ALLIANCE_CREATE_ERR_BACK").isEmpty()) << "the text is right";
  module<realmWorld>().setLeader(*mgr().getAlliance(), own());
  // Counted after the refused request. The price must then be taken exactly once, for the change
  // that succeeds.
  double gold = playerGoods::count(gIDDef::GOLD);
  module<allianceSetting>().reqModifyAbbr("ABC");
  EXPECT_FALSE(reply("MESSAGE_ALLIANCE_CHANGE_NICKNAME").isEmpty());
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD),
            gold - gConstValue::ALLIANCE_MODIFY_ALLIANCE_ABBT_GOLD);
  EXPECT_EQ(module<lordInfoCtrl>().getLordInfo().abbr(), "ABC");
}

}  // namespace
