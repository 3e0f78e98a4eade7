// Who fights in which slot.
#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/putOff.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

// Empty for a player without an alliance, so the loops over it need no check of their own.
std::vector<Member> ownAlliance() {
  realmWorld& world = module<realmWorld>();
  const auto alliance = world.alliance(world.own().minfo().aid());
  return alliance ? world.members(*alliance) : std::vector<Member>();
}

bool isAppointed(const PyramidAppointment& member, int slot) { return member.joinNumber() == slot; }

}  // namespace

// Puts the entry together afresh from the member's present data and the two numbers stored in
// `appointments`. The state is derived on each call and never stored, so it follows changes of
// city level and time in the alliance.
PyramidAppointment pyramidWarCtrl::appointment(const Member& member) const {
  using namespace gMemberState;
  const PlayerInfo player = member.uinfo();
  const Value known = appointments()[std::to_string(player.uid())];
  const int slot = known["joinNumber"].integer();
  // Being new only blocks a first appointment: the state below tests `slot` before it, so a member
  // who has a slot counts as appointed whatever his city level or time of joining.
  const bool isNew = serviceFunctions::systemTime() - member.minfo().joinTime() <
                     APPOINT_MEM_JOIN_ALLIANCE_TIME_MIN;
  const bool isInTeam =
      module<pyramidNewPostSeasonWarCtrl>().getHcOutMembers().has(std::to_string(player.uid()));
  return Table{{"uid", player.uid()},
               {"nickName", player.nickName()},
               {"iconID", player.iconID()},
               {"avatar", player.avatar()},
               {"power", player.totalFc()},
               {"cityLevel", player.cityLevel()},
               {"state", slot                                                   ? APPOINT_ED
                         : player.cityLevel() < APPOINT_MEM_CITYLV_MIN || isNew ? CANNOT_APPOINT
                                                                                : NO_APPOINT},
               {"joinNumber", slot},
               {"intendNumber", known["intendNumber"].integer()},
               {"joinTime", member.minfo().joinTime()},
               {"bHC", isInTeam},
               {"nHcTeamId", isInTeam ? member.minfo().aid() : 0}};
}

// Keyed by uid as text, like `appointments` itself.
Table pyramidWarCtrl::getMembers() const {
  Table members;
  for (const Member& member : ownAlliance())
    members.set(std::to_string(member.minfo().uid()), appointment(member));
  return members;
}

std::optional<Table> pyramidWarCtrl::getMyBattleData() const {
  const Member own = module<realmWorld>().own();
  if (!own.minfo().aid()) return {};
  const PyramidAppointment found = appointment(own);
  return Table{{"intendNumber", found.intendNumber()}, {"joinNumber", found.joinNumber()}};
}

// Does no checks, so callers must run `appointmentRefusal` first. Only `joinNumber` of the entry
// changes and `intendNumber` stays; slot 0 takes an appointment back. A member has a single
// `joinNumber`, so a new slot replaces the old one.
void pyramidWarCtrl::appoint(const Value& uid, int slot) {
  Table all = appointments(), member = all[uid.text()].table();
  member.set("joinNumber", slot);
  all.set(uid.text(), member);
  war_.set("appointments", all);
}

// Covers what appointing and cancelling have in common: whose member it is, whether the player is
// an officer, whether changes are open, and whether the alliance signed up for the slot. Room in
// the slot and the member's own state are left to the caller.
std::string_view pyramidWarCtrl::appointmentRefusal(const Value& uid, int slot) const {
  const auto member = module<realmWorld>().lord(uid);
  // Without the test for a non-zero alliance, two players who both have none would count as
  // members of the same one.
  const bool isOwn = member && member->minfo().aid() &&
                     member->minfo().aid() == module<realmWorld>().own().minfo().aid();
  if (!isOwn) return gErrDef::Err_NOT_SAME_ALLIANCE;
  const bool isAllowed = module<memberMgr>().istOfficer(ownUid()) && isTeamManagerOperatable() &&
                         placeOfId(getSignUpInfo(), slot);
  return isAllowed ? gErrDef::Err_None : gErrDef::Err_CONDITION_NOT_REACH;
}

Request pyramidWarCtrl::pyramidwarGetAppointInfoReq() {
  return putOff("pyramidWarCtrl.pyramidwarGetAppointInfoReq", [this] {
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_APPOINTINFOBACK", {{"info", getMembers()}});
  });
}

Request pyramidWarCtrl::pyramidwarAppointReq(const Value& uid, int slot) {
  return putOff(
      "pyramidWarCtrl.pyramidwarAppointReq", std::tie(uid, slot),
      [this](const Value& uid, int slot) {
        std::string_view refusal = appointmentRefusal(uid, slot);
        if (refusal == gErrDef::Err_None) {
          // Counts whoever already has this slot. Only CANNOT_APPOINT refuses a member below, so
          // one who has another slot passes and is moved to this one if there is room.
          int fighters = 0;
          for (const Member& member : ownAlliance())
            fighters += isAppointed(appointment(member), slot);
          // The dereference relies on `appointmentRefusal` having found this lord, so it must stay
          // within the branch for Err_None.
          const int state = appointment(*module<realmWorld>().lord(uid)).state();
          if (fighters >= APPOINT_MAX || state == gMemberState::CANNOT_APPOINT)
            refusal = gErrDef::Err_CONDITION_NOT_REACH;
        }
        // The screen tells the player itself.
        if (refusal != gErrDef::Err_None)
          return answer("MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACKERR", {{"err", refusal}});
        appoint(uid, slot);
        answer("MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACK",
               {{"uid", uid}, {"state", gMemberState::APPOINT_ED}, {"number", slot}});
      });
}

Request pyramidWarCtrl::pyramidwarCancelAppointReq(const Value& uid, int slot) {
  return putOff(
      "pyramidWarCtrl.pyramidwarCancelAppointReq", std::tie(uid, slot),
      [this](const Value& uid, int slot) {
        const std::string_view refusal = appointmentRefusal(uid, slot);
        if (refusal != gErrDef::Err_None)
          return answer("MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACKERR", {{"err", refusal}});
        // The slot that the member asked for is kept, so a later one-key appointment can still put
        // him first for it.
        appoint(uid, 0);
        answer("MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACK",
               {{"uid", uid}, {"state", gMemberState::NO_APPOINT}, {"number", 0}});
      });
}

// The strongest who fight nowhere else, before them those who asked for this slot.
Request pyramidWarCtrl::pyramidwarOnekeyAppointReq(int slot) {
  return putOff("pyramidWarCtrl.pyramidwarOnekeyAppointReq", std::tie(slot), [this](int slot) {
    // No single member is meant here, so the player's own uid is passed: the alliance check then
    // only requires the player to be in one, and the other checks apply unchanged.
    const std::string_view refusal = appointmentRefusal(ownUid(), slot);
    if (refusal != gErrDef::Err_None)
      return answer("MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACKERR", {{"err", refusal}});
    std::vector<PyramidAppointment> free;
    int fighters = 0;
    for (const Member& member : ownAlliance()) {
      const PyramidAppointment found = appointment(member);
      fighters += isAppointed(found, slot);
      // For slot 2, members who asked for 2 or for none stay in the running, while one who asked
      // for 3 is left out.
      const bool isElsewhere = found.intendNumber() && found.intendNumber() != slot;
      if (found.state() == gMemberState::NO_APPOINT && !isElsewhere) free.push_back(found);
    }
    // After the filter above `intendNumber` is either 0 or this slot, so sorting it downwards puts
    // those who asked in front. Power decides within each group, and equals keep the order of the
    // member list.
    std::ranges::stable_sort(free, [](const PyramidAppointment& a, const PyramidAppointment& b) {
      return a.intendNumber() != b.intendNumber() ? a.intendNumber() > b.intendNumber()
                                                  : a.power() > b.power();
    });
    Table changed;
    for (const PyramidAppointment& member : free) {
      // `fighters` starts with those already in the slot and is compared before it is raised: with
      // two places left, two members are appointed and the third ends the loop. A full slot leaves
      // `changed` empty, and the answer is sent all the same.
      if (fighters++ >= APPOINT_MAX) break;
      appoint(member.uid(), slot);
      changed.set(std::to_string(member.uid()),
                  Table{{"state", gMemberState::APPOINT_ED}, {"joinNumber", slot}});
    }
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_MANAGE_APPOINT_NOTIFY", {{"updatedData", changed}});
    // Whoever asked is told what came of it.
    announce("MESSAGE_SERVER_PYRAMIDPOSTSEASON_ONE_KEY_APPOINT", {{"updatedData", changed}});
  });
}

// The answer carries no data; the player's two numbers can be had from `getMyBattleData`.
Request pyramidWarCtrl::regularSeasonGetMyInfoReq() {
  return putOff("pyramidWarCtrl.regularSeasonGetMyInfoReq",
                [this] { answer("MESSAGE_SERVER_PYRAMIDPOSTSEASON_MEMBER_INFO_OF_MINE"); });
}

Request pyramidWarCtrl::regularSeasonSetIntendNumberReq(int slot) {
  return putOff("pyramidWarCtrl.regularSeasonSetIntendNumberReq", std::tie(slot), [this](int slot) {
    const PyramidAppointment own = appointment(module<realmWorld>().own());
    // A wish can be made only once, as a non-zero `intendNumber` refuses the next. City level
    // counts here but time in the alliance does not, so a new member may ask for a slot before he
    // can be appointed.
    if (!isTeamManagerOperatable() || !placeOfId(getSignUpInfo(), slot) || own.intendNumber() ||
        own.cityLevel() < APPOINT_MEM_CITYLV_MIN)
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    const std::string uid = std::to_string(ownUid());
    Table all = appointments(), member = all[uid].table();
    // Only the wish changes; a slot that an officer has already given stays as it is.
    member.set("intendNumber", slot);
    all.set(uid, member);
    war_.set("appointments", all);
    answer("MESSAGE_SERVER_PYRAMIDPOSTSEASON_INTEND_TIME_NUMBER_CHANGED");
  });
}
