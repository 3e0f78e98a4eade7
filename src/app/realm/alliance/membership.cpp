// Founding, joining and leaving alliances, and the delayed answers of other players and alliances.

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/alliance/callForMembers.h"
#include "app/realm/alliance/estates.h"
#include "app/realm/alliance/members.h"
#include "app/realm/alliance/presence.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/realm/shared/mails.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/base/constantRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

constexpr std::string_view kFull = "alliance_full";

std::optional<Alliance> allianceOf(AllianceId aid) { return module<realmWorld>().alliance(aid); }

// Returns why the player can't join the alliance, or gErrDef::Err_None.
std::string_view refusalToJoin(const std::optional<Alliance>& alliance) {
  if (!alliance) return gErrDef::Err_ALLIANCE_NOT_FOUND_ALLIANCE;
  const AllianceProperty property = alliance->property();
  const Member own = ownMember();
  if (own.minfo().aid() || property.isMigration() ||
      (!isGoodEnough(own, property) && !alliance->hasInvitation(own.minfo().uid())))
    return gErrDef::Err_CONDITION_NOT_REACH;
  return isFull(*alliance) ? kFull : gErrDef::Err_None;
}

// The refusal isn't shown to a player who has meanwhile joined another alliance.
Answer refuseEntry(std::string_view error) {
  Answer answer = refusal(error);
  answer.isShown = !ownMember().minfo().aid();
  return answer;
}

// Gives gold for the player's first alliance, whether joined or founded.
void giveWelcomeGift() {
  if (!ownMember().isfirstjoin()) return;
  constexpr int kGold = gConstValue::ALLIANCE_FIRST_JOIN_SEND_GOLD;
  playerGoods::gain(gIDDef::GOLD, kGold);
  mails::tell(Table{{"key", "alliance_majorization_01"}}, Table{{"key", "common_text_648_newadd"}},
              Table::list({Table{{"id", gIDDef::GOLD}, {"num", kGold}}}));
}

// Sends the alliance's welcome message to a new member. The message is a single space if it was
// cleared, and empty if it was never set.
void sendWelcome(const AllianceProperty& alliance) {
  Value text = alliance.table["welcome"];
  if (text == " ") return;
  if (text.text().empty()) text = Table{{"key", "Alliance_Welcome_mail_06"}};
  mails::tell(
      Table{{"key", "common_text_186"}, {"abbr", alliance.abbr()}, {"name", alliance.name()}},
      text);
}

void enterOwn(const Alliance& alliance) {
  giveWelcomeGift();
  module<realmWorld>().enter(ownMember(), alliance, gAllianceRank::R1);
  estates::bringOut(alliance.property().aid());
  module<memberMgr>().readOfficers();
  allianceNews::begin(ownMember());
  sendWelcome(alliance.property());
}

void forgetOwn() {
  module<memberMgr>().clearOfficers();
  allianceNews::clear();
  module<allianceHelp>().clear();
  module<allianceTreasureCtrl>().clear();
  for (const AllianceChange* change : FeatureEntry<AllianceChange>::all())
    if (change->left) change->left();
}

// The records of a new game contain what one alliance owns, as if the player were a member. The
// player isn't, so these possessions are stored like those of an alliance that the player has left.
const FeatureEntry<Clockwork> stranger({[](double, double) {
  const Value told = records("alliances")["strangerTo"];
  if (told.isNothing()) return;
  estates::keep(told.integer());
  forgetOwn();
  records("alliances").set("strangerTo", {});
}});

// ---- answers of players and alliances

// An answer of a player or an alliance, given at `due` if the request still exists.
struct Coming : Record {
  RECORD(Coming)
  static constexpr int kAdmission = 1;  // the alliance admits the player
  static constexpr int kGuest = 2;      // an invited player joins
  static constexpr int kApplicant = 3;  // a reader of the call for members applies
  FIELD(int, kind)
  FIELD(long long, aid)
  FIELD(long long, uid)
  FIELD(double, due)
};

List<Coming> coming() {
  Table all = records("alliances");
  if (!all.has("coming")) all.set("coming", Table());
  return all["coming"];
}

// Schedules the answer. It comes after two minutes to half an hour, depending on who answers whom.
void await(int kind, AllianceId aid, PlayerId uid) {
  const double patience = 120 + std::fmod(aid.num() * 131 + uid.num() * 17, 1680);
  coming().push(Table{{"kind", kind},
                      {"aid", aid},
                      {"uid", uid},
                      {"due", serviceFunctions::systemTime() + patience}});
}

bool isAwaited(long long aid, long long uid) {
  // Doesn't create the list if it is missing, because a refused request must change nothing.
  const Table known = records("alliances")["coming"].table();
  return std::ranges::any_of(known.values(), [=](const Value& value) {
    const Coming next = value;
    return next.aid() == aid && next.uid() == uid;
  });
}

void admitPlayer(const Coming& answer) {
  const auto alliance = allianceOf(answer.aid());
  if (!placeOfId(ownMember().curApplyList(), answer.aid())) return;
  if (refusalToJoin(alliance) != gErrDef::Err_None) {
    removeId(ownMember().curApplyList(), answer.aid());
    return push("MESSAGE_ALLIACNE_CANCEL_APPLY_JOIN", {{"aid", answer.aid()}});
  }
  enterOwn(*alliance);
  push("MESSAGE_ALLIANCE_JOIN_FRESH");
  pushMemberUpdate();
}

void takeGuest(const Coming& answer) {
  const auto alliance = allianceOf(answer.aid());
  const auto guest = module<realmWorld>().lord(answer.uid());
  if (!alliance || !guest || !alliance->hasInvitation(answer.uid())) return;
  if (guest->minfo().aid() || isFull(*alliance))
    return removeId(alliance->invitelist(), answer.uid());
  module<realmWorld>().enter(*guest, *alliance, gAllianceRank::R1);
  showUp(answer.uid());
  if (answer.aid() != ownMember().minfo().aid()) return;
  allianceNews::add(
      gALogType::AGREE_INVITE_JOIN_ALLIANCE,
      {{"cuser", ownMember().uinfo().nickName()}, {"uuser", guest->uinfo().nickName()}});
  pushMemberUpdate();
}

void apply(Member lord, AllianceId aid) {
  if (!lord.table["curApplyList"].isTable()) lord.curApplyList(Table());
  if (!placeOfId(lord.curApplyList(), aid)) lord.curApplyList().push(aid);
}

// Whether the lord could be won as a member: they have no alliance, or would leave theirs for this
// one. Members of allied alliances, and of those on the black or white list, are left alone.
bool isToBeHad(const Member& lord, const Alliance& alliance) {
  const long long aid = lord.minfo().aid();
  const auto present = allianceOf(aid);
  if (!present) return true;
  return lord.minfo().rank() < gAllianceRank::R4 && isOfOwnKingdom(*present) &&
         present->property().totalBattle() < alliance.property().totalBattle() &&
         !module<allianceRelationCtrl>().isAlly(aid) && !module<allianceBWList>().isInBWList(aid);
}

// The lord joins immediately if the alliance is open to everybody, and applies otherwise.
void takeApplicant(const Coming& answer) {
  const auto lord = module<realmWorld>().lord(answer.uid());
  const auto alliance = allianceOf(answer.aid());
  if (!lord || !alliance || !isToBeHad(*lord, *alliance) ||
      !isGoodEnough(*lord, alliance->property()))
    return;
  const bool isOpen = alliance->property().recruitType() == gARecruit::public_;
  if (isOpen && isFull(*alliance)) return;  // lords don't leave their alliance for a full one
  if (lord->minfo().aid()) module<realmWorld>().leave(*lord);
  showUp(answer.uid());
  if (!isOpen) {
    apply(*lord, answer.aid());
  } else {
    module<realmWorld>().enter(*lord, *alliance, gAllianceRank::R1);
    if (answer.aid() == ownMember().minfo().aid())
      allianceNews::add(gALogType::JOIN_ALLIANCE, {{"user", lord->uinfo().nickName()}});
  }
  pushMemberUpdate();
}

// Removes and returns the earliest answer that is due by `time`.
std::optional<Coming> takeDue(double time) {
  List<Coming> all = coming();
  int first = 0;
  for (int i = 1; i <= all.size(); ++i)
    if (all[i].due() <= time && (!first || all[i].due() < all[first].due())) first = i;
  return first ? std::optional<Coming>(all.table.remove(first)) : std::nullopt;
}

// Alliances that are away at war come home when the day ends, and take members again.
const FeatureEntry<Clockwork> homecoming({[](double before, double now) {
  if (serviceFunctions::isSameDayByServerTimeZone(before, now)) return;
  for (const Alliance& alliance : module<realmWorld>().alliances())
    alliance.property().isMigration(false);
}});

// ---- founding, joining, leaving

const Rule found(allianceMgr::reqCreateAlliance,
                 [](const std::string& name, const std::string& abbr, const std::string& slogan,
                    int colourId, int flagId, int languageId) -> Answer {
                   Member own = ownMember();
                   if (own.minfo().aid() ||
                       own.minfo().dismissAllianceTime() > serviceFunctions::systemTime())
                     return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                   // The form itself shows errors in the name and the abbreviation.
                   const allianceQuery& query = module<allianceQuery>();
                   for (std::string_view error :
                        {query.reqCheckAllianceName(name), query.reqCheckAllianceAbbr(abbr)})
                     if (error != gErrDef::Err_None)
                       return {"MESSAGE_ALLIANCE_CREATE_ERR_BACK", {{"err", error}}};
                   const bool isFree = playerCity().getCastleLv() >= CASTLE_LV6_LIMITED;
                   if (!isFree &&
                       !playerGoods::pay(gIDDef::GOLD, gConstValue::ALLIANCE_CREATE_ALLIANCE_GOLD))
                     return refusal(gErrDef::Err_GOLD_NOT_REACH);

                   giveWelcomeGift();
                   const Alliance alliance = module<realmWorld>().found(
                       Table{{"name", name},
                             {"abbr", abbr},
                             {"manifesto", slogan},
                             {"allianceColour", colourId},
                             {"flag", flagId},
                             {"language", languageId},
                             {"sourceKid", module<lordInfoCtrl>().getMapSourceKid()},
                             {"limitCount", gConstValue::ALLIANCE_INIT_MEMBER_LIMIT},
                             {"recruitType", gARecruit::public_},
                             {"giftLv", 1}},
                       own);
                   module<memberMgr>().readOfficers();
                   allianceNews::begin(own);
                   for (const AllianceChange* change : FeatureEntry<AllianceChange>::all())
                     if (change->founded) change->founded();
                   pushMemberUpdate();
                   const Table told{{"name", name}, {"aid", alliance.property().aid()}};
                   return {"MESSAGE_ALLIACNE_CREATE_SUCCESS", {{"content", Table{{"data", told}}}}};
                 });

const Rule join(allianceMgr::reqJoinAlliance, [](AllianceId aid) -> Answer {
  const auto alliance = allianceOf(aid);
  if (std::string_view error = refusalToJoin(alliance); error != gErrDef::Err_None)
    return refuseEntry(error);
  if (alliance->property().recruitType() != gARecruit::public_ &&
      !alliance->hasInvitation(ownMember().minfo().uid()))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  enterOwn(*alliance);
  pushMemberUpdate();
  return {"MESSAGE_ALLIANCE_JOIN_FRESH"};
});

const Rule askToJoin(allianceMgr::reqApplyJion, [](AllianceId aid) -> Answer {
  if (std::string_view error = refusalToJoin(allianceOf(aid)); error != gErrDef::Err_None)
    return refuseEntry(error);
  apply(ownMember(), aid);
  await(Coming::kAdmission, aid, ownMember().minfo().uid());
  pushMemberUpdate();
  return {"MESSAGE_ALLIANCE_APPLY_FRESH", {{"aid", aid}}};
});

const Rule withdraw(allianceMgr::reqCancelApplyJoin, [](AllianceId aid) -> Answer {
  removeId(ownMember().curApplyList(), aid);
  return {"MESSAGE_ALLIACNE_CANCEL_APPLY_JOIN", {{"aid", aid}}};
});

const Rule quit(allianceMgr::quit, []() -> Answer {
  const MemberInfo own = ownMember().minfo();
  if (!own.aid()) return refusal(gErrDef::Err_NO_JOIN_ALLIANCE);
  if (own.rank() == gAllianceRank::R6) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  estates::keep(own.aid());
  module<realmWorld>().leave(ownMember());
  forgetOwn();
  return {"MESSAGE_ALLIANCE_QUIT_SUCCESS"};
});

const Rule dismiss(allianceMgr::dismiss, []() -> Answer {
  MemberInfo own = ownMember().minfo();
  if (own.rank() != gAllianceRank::R6) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  estates::keep(own.aid());
  module<realmWorld>().dissolve(*ownAlliance());
  own.dismissAllianceTime(serviceFunctions::systemTime() +
                          constantRead::getValueByKey("ALLIANCE_CREATION_LOADING").num());
  forgetOwn();
  return {"MESSAGE_ALLIANCE_DISMISS_SUCCESS"};
});

// ---- admitting members

constexpr std::string_view kForOfficers = "common_text_203";
bool isOfficer() { return ownMember().minfo().rank() >= gAllianceRank::R4; }

const Rule invite(allianceMgr::reqInviteJoin, [](PlayerId uid) -> Answer {
  const auto lord = module<realmWorld>().lord(uid);
  const auto alliance = ownAlliance();
  if (!lord || !alliance) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (!isOfficer() && !mayOwn(gAPermission::RECRUIT)) return refusal(kForOfficers);
  if (lord->minfo().aid()) return refusal("alliance_joined");
  if (alliance->hasInvitation(uid)) return {};
  if (isFull(*alliance)) return refusal(kFull);
  alliance->invitelist().push(uid);
  await(Coming::kGuest, alliance->property().aid(), uid);
  return {};
});

// The lords who could answer a call for members, those without an alliance first. Leaves out anyone
// who is already about to join.
std::vector<long long> readersOfCall(const Alliance& alliance) {
  constexpr std::size_t kMost = 5;
  const long long aid = alliance.property().aid();
  std::vector<long long> readers;
  for (const bool isFree : {true, false})
    for (const Member& lord : module<realmWorld>().lords()) {
      const long long uid = lord.minfo().uid();
      if (readers.size() == kMost) return readers;
      if (isFree == !lord.minfo().aid() && isToBeHad(lord, alliance) &&
          !alliance.hasInvitation(uid) && !placeOfId(lord.curApplyList(), aid) &&
          !isAwaited(aid, uid) && isGoodEnough(lord, alliance.property()))
        readers.push_back(uid);
    }
  return readers;
}

const Rule callForMembers(allianceMgr::reqNoticeInvite, []() -> Answer {
  const auto alliance = ownAlliance();
  if (!alliance) return refusal(gErrDef::Err_NO_JOIN_ALLIANCE);
  if (!isOfficer()) return refusal(kForOfficers);
  if (isFull(*alliance)) return refusal(kFull);
  const std::vector<long long> readers = readersOfCall(*alliance);
  if (readers.empty())
    return refusal("alliance_nobody_to_call");  // no charge for a call that nobody would answer
  if (!playerGoods::pay(gIDDef::GOLD, gConstValue::ALLIANCE_NOTICEINVITEGOLD))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  for (long long uid : readers) await(Coming::kApplicant, alliance->property().aid(), uid);
  for (const CallForMembers* reader : FeatureEntry<CallForMembers>::all())
    reader->made(alliance->property());
  return {"MESSAGE_ALLIANCE_NOTICE_INVITE_SUCCESS"};
});

const Rule admit(allianceMgr::reqAgreeApplication, [](PlayerId uid) -> Answer {
  const auto lord = module<realmWorld>().lord(uid);
  const auto alliance = ownAlliance();
  if (!lord || !alliance || !placeOfId(lord->curApplyList(), alliance->property().aid()) ||
      !mayOwn(gAPermission::RECRUIT))
    return refusal(kHasChanged);
  if (isFull(*alliance)) return refusal(kFull);
  module<realmWorld>().enter(*lord, *alliance, gAllianceRank::R1);
  allianceNews::add(
      gALogType::AGREE_APPLY_JOIN_ALLIANCE,
      {{"cuser", ownMember().uinfo().nickName()}, {"uuser", lord->uinfo().nickName()}});
  return {"MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}}};
});

const Rule reject(allianceMgr::reqRejectApplication, [](PlayerId uid) -> Answer {
  if (!mayOwn(gAPermission::RECRUIT)) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (const auto lord = module<realmWorld>().lord(uid))
    removeId(lord->curApplyList(), ownMember().minfo().aid());
  return {"MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}}};
});

}  // namespace

void followAnswers(double time) {
  while (const auto next = takeDue(time)) {
    const ItIsStill then(next->due());
    switch (next->kind()) {
      case Coming::kAdmission:
        admitPlayer(*next);
        break;
      case Coming::kGuest:
        takeGuest(*next);
        break;
      default:
        takeApplicant(*next);
    }
  }
}
