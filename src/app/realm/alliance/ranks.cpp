// Ranks of members, the leader's place, the officers' posts and what each rank may do.

#include <algorithm>
#include <cmath>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/alliance/tellAllies.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/mails.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceOfficerDesRead.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/others/realmWorld.h"

namespace {

// Answers the player's requests about ranks, leadership, posts and rights, and fills vacant posts
// as time passes. Rules that act on another member first look them up with memberOfOwn() or
// subordinate(), so lords outside the player's alliance count as not found, and then test the
// player's own standing before changing anything. A post stores the uid of its holder, while the
// rank is stored with the member, so give() and vacate() have to change the two together. The
// answers and pushed messages then let the screens catch up with the changed records.
Answer membersChanged() { return {"MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}}}; }

std::optional<Member> memberOfOwn(PlayerId uid) {
  auto member = module<realmWorld>().lord(uid);
  const long long own = ownMember().minfo().aid();
  // An `own` of 0 means that the player has no alliance. Without that test, every lord without an
  // alliance would count as a fellow member, since their ids would be equal, too.
  return own && member && member->minfo().aid() == own ? member : std::nullopt;
}

// The member, if their rank is below the player's.
std::optional<Member> subordinate(PlayerId uid) {
  auto member = memberOfOwn(uid);
  // The comparison is strict, so members of equal rank and the player themselves are left out as
  // well.
  const bool isBelow = member && member->minfo().rank() < ownMember().minfo().rank();
  return isBelow ? member : std::nullopt;
}

// Makes the member the leader, who can't hold another post.
void lead(const Member& member) {
  module<memberMgr>().relieve(member.minfo().uid());
  module<realmWorld>().setLeader(*ownAlliance(), member);
}

Answer changeRank(PlayerId uid, int by, int permission) {
  const auto member = subordinate(uid);
  // `by` is 1 or -1. The 0 only fills in for a missing member, whom the test below refuses anyway.
  const int rank = member ? member->minfo().rank() + by : 0;
  // Nobody is promoted to R5: that rank only comes with an officer's post.
  const int highest = std::min(ownMember().minfo().rank(), gAllianceRank::R5) - 1;
  // For a player in R6 or R5, `highest` is one below R5, so an R4 member can't be promoted
  // further. For a player in R4 it is one lower still, so nobody is raised to the player's own
  // rank. The lower bound keeps R1 members from being demoted.
  if (!member || !mayOwn(permission) || rank < gAllianceRank::R1 || rank > highest)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  member->minfo().rank(rank);
  return membersChanged();
}

const Rule promote(allianceMgr::reqPromoteMember, [](PlayerId uid) -> Answer {
  return changeRank(uid, 1, gAPermission::PROMOTE_MEMBER);
});

const Rule demote(allianceMgr::reqDemoteMember, [](PlayerId uid) -> Answer {
  return changeRank(uid, -1, gAPermission::DEMOTE_MEMBER);
});

const Rule expel(allianceMgr::reqExpelMember, [](PlayerId uid) -> Answer {
  const auto member = subordinate(uid);
  if (!member || !mayOwn(gAPermission::EXPEL_MEMBER))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  module<realmWorld>().leave(*member);
  // Posts and the two controllers below refer to the member by uid and are told separately, in
  // addition to leave().
  module<memberMgr>().relieve(uid);
  module<allianceHelp>().forget(member->minfo().uid());
  module<pyramidNewPostSeasonWarCtrl>().forget(member->minfo().uid());
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_HELP}});
  allianceNews::add(gALogType::QUIT_ALLIANCE, {{"user", member->uinfo().nickName()}});
  return membersChanged();
});

const Rule handOver(allianceMgr::reqDemiseAlliance, [](PlayerId uid) -> Answer {
  const auto member = subordinate(uid);
  if (!member || ownMember().minfo().rank() != gAllianceRank::R6)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  lead(*member);
  return membersChanged();
});

const Rule takeOver(allianceMgr::reqReplaceLeader, [](PlayerId uid) -> Answer {
  const auto leader = memberOfOwn(uid);
  // Naming an ordinary member who has been away for long isn't enough: `uid` has to be the current
  // leader. online() holds the seconds since the lord was last online, so 0 means online now. The
  // gold is taken after these tests, so that a refused request costs nothing.
  if (!leader || ownAlliance()->property().leader() != uid ||
      leader->uinfo().online() <= gConstValue::ALLIANCE_LEADER_LOGOUT_DAY_TO_SECOND)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (!playerGoods::pay(gIDDef::GOLD, gConstValue::ALLIANCE_REPLACE_LEADER_GOLD))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  lead(ownMember());
  return membersChanged();
});

// ---- posts

const FeatureEntry<AllianceChange> change({.founded = [] { module<memberMgr>().clearOfficers(); },
                                           .getOwned = [] { return records("officers"); },
                                           .topic = "officers"});

// Empty for an unknown type. Callers change the returned post directly, which relies on an
// OfficerPost referring to the stored record even when it is copied.
std::optional<OfficerPost> postOf(int officerType) {
  for (const OfficerPost& post : module<memberMgr>().getOfficer())
    if (post.type() == officerType) return post;
  return {};
}

const Rule applyForPost(allianceMgr::reqOfficerApply, [](int officerType) -> Answer {
  const auto wanted = postOf(officerType);
  const MemberInfo own = ownMember().minfo();
  if (!wanted || !own.aid()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  // placeOfId() gives 0 for an id that isn't in the list. Applying twice therefore keeps the first
  // place, which matters because vacant posts go to the earliest applicant.
  if (!placeOfId(wanted->applylist(), own.uid())) wanted->applylist().push(own.uid());
  return {"MESSAGE_ALLIACNE_MEMBER_UPDATE"};
});

const Rule withdrawFromPost(allianceMgr::reqOfficerWithdraw, [](int officerType) -> Answer {
  if (const auto wanted = postOf(officerType))
    removeId(wanted->applylist(), ownMember().minfo().uid());
  return {"MESSAGE_ALLIACNE_MEMBER_UPDATE"};
});

// Empties the post. Its holder also loses the officers' rank, because the member lists show only
// members with a post in that rank.
void vacate(OfficerPost post) {
  // The holder has to be read before the uid is cleared. If they are no longer in the alliance,
  // the post is still emptied but no rank changes.
  const auto holder = memberOfOwn(post.officialuid());
  post.officialuid(0);
  if (holder && holder->minfo().rank() == gAllianceRank::R5)
    holder->minfo().rank(gAllianceRank::R4);
}

// The order matters. The former holder loses post and rank first, then the member gives up any
// other post, and only then is the new uid written. If the member already holds this very post,
// vacate() lowers them to R4 and the last steps restore both uid and rank. The comparison with R5
// leaves a higher rank as it is.
void give(OfficerPost post, const Member& member) {
  vacate(post);
  module<memberMgr>().relieve(member.minfo().uid());
  post.officialuid(member.minfo().uid());
  if (member.minfo().rank() < gAllianceRank::R5) member.minfo().rank(gAllianceRank::R5);
  tellAllies(ownAlliance()->property().leader(),
             {{"chatSysMsgType", gChatSysMsgType::alliance_official_appoint},
              {"values", Table{{"name", member.uinfo().nickName()}, {"official", post.type()}}}});
  // Pushed here because appoint() answers with a different message and the appointments made by
  // the clock have no answer at all.
  pushMemberUpdate();
}

const Rule appoint(allianceMgr::reqOfficerAppoint, [](int officerType, PlayerId uid) -> Answer {
  const auto post = postOf(officerType);
  const auto member = memberOfOwn(uid);
  if (!post || !member || !mayOwn(gAPermission::APPOINT_OFFICER)) {
    const std::string_view error = gErrDef::Err_CONDITION_NOT_REACH;
    // The refusal alone doesn't name the post, so the message carries the error and the officer
    // type. On success, the answer itself carries the type.
    push("MESSAGE_ALLIANCE_OFFICER_APPOINT", {{"err", error}, {"clientData", officerType}});
    return refusal(error);
  }
  give(*post, *member);
  return {"MESSAGE_ALLIANCE_OFFICER_APPOINT", {}, officerType};
});

const Rule relieve(allianceMgr::reqOfficerRelieve, [](int officerType, PlayerId uid) -> Answer {
  const auto held = postOf(officerType);
  // The uid has to match the present holder, so a request based on an outdated list can't remove a
  // successor.
  if (!held || held->officialuid() != uid || !mayOwn(gAPermission::RELIEVE_OFFICER))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  vacate(*held);
  return membersChanged();
});

void tellAppointed(int officerType) {
  const Table office{{"key", allianceOfficerDesRead::getOfficerName(officerType)}};
  mails::tell(Table{{"key", "common_text_1196"}}, Table{{"key", "alliance_office_text_23"},
                                                        {"name", ownMember().uinfo().nickName()},
                                                        {"office", office}});
}

// Leaders other than the player check the applications from time to time, and give a vacant post to
// the first applicant.
const FeatureEntry<Clockwork> appointments({[](double before, double now) {
  constexpr double kPause = 2 * 3600;
  const MemberInfo own = ownMember().minfo();
  if (!own.aid() || own.rank() == gAllianceRank::R6) return;
  // The first multiple of 7200 seconds after `before`. With `before` at 7000 and `now` at 7300,
  // `next` is 7200 and the check runs; with `before` at 7200 it is 14400 and the check waits. A
  // longer gap that spans several multiples still leads to a single check.
  const double next = (std::floor(before / kPause) + 1) * kPause;
  if (next > now) return;
  const ItIsStill then(next);
  for (const OfficerPost& post : module<memberMgr>().getOfficer()) {
    if (post.officialuid()) continue;
    // Goes through a copy, so changes to the list during give() can't disturb the loop. Applicants
    // who have left the alliance are passed over.
    for (const Value& uid : post.applylist().copy().values())
      if (const auto member = memberOfOwn(as<long long>(uid))) {
        give(post, *member);
        if (member->minfo().uid() == own.uid()) tellAppointed(post.type());
        break;
      }
  }
}});

// ---- rights

const Rule switchRights(permissionCtrl::reqModifyPermission, [](const Table& changes) -> Answer {
  if (ownMember().minfo().rank() != gAllianceRank::R6)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  Alliance alliance = *ownAlliance();
  // Changes are collected in copies and stored once at the end, after each permission has been
  // compared with its present state.
  Table rights = alliance.table["rights"].table().copy();
  bool isAnyNew = false;
  for (const Table::Entry& permission : changes) {
    const Table ranks =
        module<permissionCtrl>().getPermissionCfg(Value(permission.key).integer()).data();
    Table switched = rights.byId(permission.key).table().copy();
    for (const Table::Entry& rank : permission.value.table()) {
      const Value held = ranks.byId(rank.key);
      // Ranks whose right isn't marked as `set` can't be switched, so requests for them are
      // dropped silently.
      if (!held["set"].isTrue()) continue;
      // Turning off a right that is on gives true != false and leads to news. Sending the present
      // state again gives none, though the answer still reports success.
      isAnyNew |= held["status"].isTrue() != rank.value.isTrue();
      switched.setById(rank.key, rank.value.isTrue());
    }
    rights.setById(permission.key, switched);
  }
  alliance.table.set("rights", rights);
  if (isAnyNew) allianceNews::add(gALogType::MODIFY_PERMISSION, {});
  return {"MESSAGE_ALLIACNE_SETTINGS_SUCCESS"};
});

}  // namespace
