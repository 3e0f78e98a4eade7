/*
 * Manages which battle slot each alliance member fights in. Rules answer the screen's requests:
 * they check the conditions, record the change and return the message that shows it. Changes go
 * through note into the season's "appointments", keyed by uid, while the sizes of teams are
 * counted afresh from the members each time. Filling a team combines these counts with the
 * members' wishes and power, and serves both the player's order and unordered calls.
 */
#include "app/realm/contests/pyramidAppointments.h"

#include <algorithm>
#include <vector>

#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/base/rule.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

const pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }

std::vector<PyramidAppointment> members() {
  std::vector<PyramidAppointment> members;
  for (const Table::Entry& member : war().getMembers()) members.push_back(member.value);
  return members;
}

// Changes one field and keeps the member's others. The levels are set from the inside out: the
// field in the member, the member in the list, the list in the season.
void note(long long uid, const char* field, const Value& value) {
  Table season = records("pyramidWar"), all = season["appointments"].table();
  Table member = all[std::to_string(uid)].table();
  member.set(field, value);
  all.set(std::to_string(uid), member);
  season.set("appointments", all);
}

// Shared by the officer's requests. Membership is checked first, so a stranger gets an error of
// their own, while the remaining conditions share one.
std::string_view whyNot(PlayerId uid, int slot) {
  const auto member = module<realmWorld>().lord(uid);
  // The alliance id must not be 0, or two players without an alliance would count as allies.
  const bool isOwn = member && member->minfo().aid() &&
                     member->minfo().aid() == module<realmWorld>().own().minfo().aid();
  if (!isOwn) return gErrDef::Err_NOT_SAME_ALLIANCE;
  const bool isAllowed = pyramidClientModule::isMeOfficer() && war().isTeamManagerOperatable() &&
                         placeOfId(war().getSignUpInfo(), slot);
  return isAllowed ? gErrDef::Err_None : gErrDef::Err_CONDITION_NOT_REACH;
}

// Answers with the error, which the screen itself shows to the player.
Answer refuse(std::string_view error) {
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACKERR", {{"err", error}}};
}

Answer change(PlayerId uid, int state, int slot) {
  appointToPyramid(as<long long>(uid), slot);
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACK",
          {{"uid", uid}, {"state", state}, {"number", slot}}};
}

const Rule look(pyramidWarCtrl::pyramidwarGetAppointInfoReq, []() -> Answer {
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_APPOINTINFOBACK", {{"info", war().getMembers()}}};
});

const Rule appointOne(pyramidWarCtrl::pyramidwarAppointReq, [](PlayerId uid, int slot) -> Answer {
  if (const auto error = whyNot(uid, slot); error != gErrDef::Err_None) return refuse(error);
  // The lord can be dereferenced because whyNot has already refused a uid without one.
  const int state = war().appointment(*module<realmWorld>().lord(uid)).state();
  // A member in state APPOINT_ED isn't refused, and the new slot then replaces the old one.
  if (pyramidFighters(slot) >= APPOINT_MAX || state == gMemberState::CANNOT_APPOINT)
    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  return change(uid, gMemberState::APPOINT_ED, slot);
});

const Rule cancelOne(pyramidWarCtrl::pyramidwarCancelAppointReq,
                     [](PlayerId uid, int slot) -> Answer {
                       if (const auto error = whyNot(uid, slot); error != gErrDef::Err_None)
                         return refuse(error);
                       // Without this mark, the next unordered fillPyramidTeam could put the
                       // member straight back into a team.
                       note(as<long long>(uid), "isTakenBack", true);
                       return change(uid, gMemberState::NO_APPOINT, 0);
                     });

const Rule appointBest(pyramidWarCtrl::pyramidwarOnekeyAppointReq, [](int slot) -> Answer {
  // With the player's own uid, the membership check only demands that they have an alliance.
  if (const auto error = whyNot(ownUid(), slot); error != gErrDef::Err_None) return refuse(error);
  const Table changed = fillPyramidTeam(slot, true);
  // When this message arrives, the screen tells the player whether anybody was appointed.
  push("MESSAGE_SERVER_PYRAMIDPOSTSEASON_ONE_KEY_APPOINT", {{"updatedData", changed}});
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_MANAGE_APPOINT_NOTIFY", {{"updatedData", changed}}};
});

// ---- the slot that the player asks for

const Rule lookOwn(pyramidWarCtrl::regularSeasonGetMyInfoReq,
                   [] { return Answer("MESSAGE_SERVER_PYRAMIDPOSTSEASON_MEMBER_INFO_OF_MINE"); });

// A player who has just joined the alliance can't be appointed yet, but can already say which slot
// they want.
const Rule wish(pyramidWarCtrl::regularSeasonSetIntendNumberReq, [](int slot) -> Answer {
  const PyramidAppointment own = war().appointment(module<realmWorld>().own());
  const auto& postSeason = module<pyramidNewPostSeasonWarCtrl>();
  const bool isElsewhere =
      own.bHC() && postSeason.getPostSeasonWarState() != ePyramidWarState::APPLY_ING;
  // A wish can't be changed through this request, because an intendNumber other than 0 is refused.
  if (!war().isTeamManagerOperatable() || !placeOfId(war().getSignUpInfo(), slot) ||
      own.intendNumber() || isElsewhere || own.cityLevel().value_or(0) < APPOINT_MEM_CITYLV_MIN)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  note(ownUid(), "intendNumber", slot);
  // A new wish lifts the mark that cancelOne sets, so unordered filling considers the player
  // again.
  note(ownUid(), "isTakenBack", {});
  return {"MESSAGE_SERVER_PYRAMIDPOSTSEASON_INTEND_TIME_NUMBER_CHANGED"};
});

// Whether the member fights in the championship by the time this round's battles begin.
bool isLeaving(const PyramidAppointment& member) {
  // The comparison is strict: if the current state ends exactly when APPLY_ING does, the member
  // stays available.
  return member.bHC() && records("pyramidWar")["stateEndTime"].num() >
                             pyramidSchedule::timesOf(ePyramidWarState::APPLY_ING).end;
}

// Whether an officer can still appoint the member. Members who were taken out of a team are only
// appointed again if the player orders it.
bool isFree(const PyramidAppointment& member, bool isOrdered) {
  return member.state() == gMemberState::NO_APPOINT && !isLeaving(member) &&
         (isOrdered || !isTakenBack(member.uid()));
}

int reserve(bool isOrdered) {
  return int(std::ranges::count_if(
      members(), [isOrdered](const PyramidAppointment& each) { return isFree(each, isOrdered); }));
}

// Returns how many members may fight in a slot. Half a team is reserved for each other slot, or an
// equal share if there are too few members.
int mostFighters(int slot, int free) {
  // Example for two slots, with 10 free members, 2 fighters in this slot and none in the other:
  // able is 12 and the share 6, provided that half a team is at least 6. The other slot keeps 6,
  // so this one may have 6.
  const std::vector<Value> slots = war().getSignUpInfo().values();
  int able = free;
  for (const Value& each : slots) able += pyramidFighters(each.integer());
  // The divisor is at least 1, because the alliance may have no slots.
  const int least = std::min(APPOINT_MAX / 2, able / std::max(int(slots.size()), 1));
  // A slot that already exceeds its share keeps all its fighters, so the result can be negative.
  // With 10, 0 and 0 fighters and 2 free members, the second slot gets 12 - 10 - 4 = -2.
  for (const Value& each : slots)
    if (each.integer() != slot) able -= std::max(least, pyramidFighters(each.integer()));
  return std::min(able, APPOINT_MAX);
}

}  // namespace

long long otherOfficer() {
  if (!war().isCanApplyByAid(module<realmWorld>().own().minfo().aid())) return 0;
  // Takes the first suitable post in the list and skips those whose uid is 0.
  for (const OfficerPost& post : module<memberMgr>().getOfficer())
    if (post.officialuid() != ownUid() && post.officialuid()) return post.officialuid();
  return 0;
}

// Checks nothing itself, so callers must make sure beforehand that the slot has room and the
// member is free.
void appointToPyramid(long long uid, int slot) { note(uid, "joinNumber", slot); }

int pyramidFighters(int slot) {
  return int(
      std::ranges::count(members(), slot, [](const auto& member) { return member.joinNumber(); }));
}

// Leaves out members who were taken out of a team, as unordered filling does.
int pyramidReserve() { return reserve(false); }

bool isTakenBack(long long uid) {
  return records("pyramidWar")["appointments"][std::to_string(uid)]["isTakenBack"].isTrue();
}

Table fillPyramidTeam(int slot, bool isOrdered) {
  std::vector<PyramidAppointment> free;
  for (const PyramidAppointment& member : members()) {
    // An intendNumber of 0 means no wish, and such a member fits any slot.
    const bool isElsewhere = member.intendNumber() && member.intendNumber() != slot;
    if (!isElsewhere && isFree(member, isOrdered)) free.push_back(member);
  }
  // Only wishes for this slot or 0 are left by now, so descending order puts those who asked for
  // it first. Power decides among the rest, and equal members keep their order.
  std::ranges::stable_sort(free, [](const PyramidAppointment& a, const PyramidAppointment& b) {
    return a.intendNumber() != b.intendNumber() ? a.intendNumber() > b.intendNumber()
                                                : a.power() > b.power();
  });
  // The limit covers the whole team, so those already fighting are subtracted. The clamp turns a
  // negative room into 0 and keeps resize from adding blank members when there is more room than
  // candidates.
  const int room = mostFighters(slot, reserve(isOrdered)) - pyramidFighters(slot);
  free.resize(std::size_t(std::clamp(room, 0, int(free.size()))));
  Table changed;
  for (const PyramidAppointment& member : free) {
    appointToPyramid(member.uid(), slot);
    changed.set(std::to_string(member.uid()),
                Table{{"state", gMemberState::APPOINT_ED}, {"joinNumber", slot}});
  }
  return changed;
}
