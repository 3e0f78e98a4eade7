/*
 * Answers questions about members and decides who holds the officers' posts. A post holds one uid,
 * with 0 for a free one, and fill restores the rule that holders have rank R5 and no second post.
 * The player's own alliance uses the recorded posts, while officersOf works out a set for any
 * alliance on the spot. The bonus of the player's post or leadership is offered to other modules
 * as an operation.
 */
#include "app/state/alliance/memberMgr.h"

#include <vector>

#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceOfficerDesRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(memberMgr);

// What the player's own post, or being the leader, adds to a buff, per mille.
static const ModuleOperation buffOfOwnPost("memberMgr", "getBuffOfOwnPost", [](const Args& args) {
  const memberMgr& members = module<memberMgr>();
  const MemberInfo own = members.getOwnMember().minfo();
  const bool isLeader = own.aid() && own.rank() == gAllianceRank::R6;
  const auto post = own.aid() ? members.getAllianceOfficerId(own.uid()) : std::nullopt;
  if (!isLeader && !post) return Value();
  const Table posts = allianceOfficerDesRead::getExpalin();
  // Posts count from 1 and the leader's bonus is the last row: with four posts he reads row 5,
  // while an officer of type 3 reads row 3. A leader who also held a post would get only the
  // leader's bonus.
  const Value bonus = posts[isLeader ? posts.size() : *post]["attribute"];
  // args[0] is the buff asked for. Any other buff than the one this post gives yields an empty
  // Value.
  return bonus.isTable() && bonus[1].num() == args[0].num() ? bonus[3] : Value();
});

// Gives the free posts to members of the officers' rank. Only they hold posts, one each.
static void fill(const List<OfficerPost>& posts, AllianceId aid) {
  const realmWorld& world = module<realmWorld>();
  std::vector<long long> officers;
  if (auto alliance = world.alliance(aid))
    for (const Member& member : world.members(*alliance))
      if (member.minfo().rank() == gAllianceRank::R5) officers.push_back(member.minfo().uid());
  // Erasing a holder from `officers` both confirms the post and keeps him from getting another.
  // With officers 11, 12 and 13 and posts held by 12, 99, 0 and 0, this pass keeps 12 and clears
  // 99.
  for (OfficerPost post : posts)
    if (!std::erase(officers, post.officialuid())) post.officialuid(0);
  // Must follow the whole first pass, when only officers without a post are left. In the example
  // 11 and 13 take the second and third posts, and the fourth stays free.
  auto next = officers.begin();
  for (OfficerPost post : posts)
    if (!post.officialuid() && next != officers.end()) post.officialuid(*next++);
}

memberMgr::memberMgr() : posts_(records("officers")) {}

Member memberMgr::getOwnMember() const { return module<realmWorld>().own(); }

std::optional<Member> memberMgr::getMember(PlayerId uid) const {
  return module<realmWorld>().lord(uid);
}

bool memberMgr::checkIsFirstJoinAlliance() const {
  Member own = getOwnMember();
  // The test for 0 matters, because a player without an alliance could otherwise match an unset
  // firstAid.
  return own.minfo().aid() != 0 && own.table["firstAid"].num() == own.minfo().aid();
}

int memberMgr::getAllianceMemCountByCondition(const Fn<bool(const Member&)>& test) const {
  realmWorld& world = module<realmWorld>();
  auto alliance = world.alliance(getOwnMember().minfo().aid());
  int count = 0;
  if (alliance)
    for (const Member& member : world.members(*alliance)) count += test(member);
  return count;
}

std::optional<int> memberMgr::getAllianceOfficerId(PlayerId uid) const {
  // Uid 0 is excluded because it would match the first free post.
  for (const OfficerPost& post : getOfficer())
    if (uid.num() != 0 && post.officialuid() == uid.num()) return post.type();
  return {};
}

List<OfficerPost> memberMgr::officersOf(AllianceId aid) const {
  List<OfficerPost> posts;
  // Starts with free posts on each call, so officers get them in the order of the member list and
  // nobody has applied.
  for (int type = gAllianceOfficerType::COMMANDER; type <= gAllianceOfficerType::RECRUITER; ++type)
    posts.push(Table{{"type", type}, {"officialuid", 0}, {"applylist", Table()}});
  fill(posts, aid);
  return posts;
}

// ---- for the realm

void memberMgr::readOfficers() {
  // Relieving the player comes first, so that fill sees his post as free. He can get one again if
  // he has rank R5.
  relieve(getOwnMember().minfo().uid());
  fill(getOfficer(), getOwnMember().minfo().aid());
}

void memberMgr::clearOfficers() {
  // The posts themselves remain, without holders or applicants.
  for (OfficerPost post : getOfficer()) {
    post.officialuid(0);
    post.applylist(Table());
  }
}

void memberMgr::relieve(PlayerId uid) {
  // Goes through the whole list, since a player can hold one post and have applied for others.
  for (OfficerPost post : getOfficer()) {
    if (post.officialuid() == uid.num()) post.officialuid(0);
    removeId(post.applylist(), uid);
  }
}
