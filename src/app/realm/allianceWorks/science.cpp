// The alliance's technologies: donations for them, and their research.

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceRank.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "engine/system/digest.h"

namespace {

// Player requests and the passing of time both change the records under "allianceScience".
// Donations give a technology points, points fill its stars, and a technology with full stars can
// be researched, which raises its level and empties the stars again. The Clockwork entry replays
// elapsed time day by day: in steps of 15 minutes other members donate and research ends or
// begins, and at midnight the day's counters are cleared. The AllianceChange entries set the state
// for an alliance that is founded or joined. Many helpers write to local handles of technologies
// and member tables and rely on these writes reaching the records.
constexpr double kDay = 86400;
constexpr double kUsualHonor = 15;  // for a donation
constexpr int kRecommended = 2;
// These must stay consecutive, because donate() draws one of them with Random::whole(kPoints,
// kBoth). 0 is left for a donation without doubling.
constexpr int kPoints = 1, kHonour = 2, kBoth = 3;  // which amounts of a donation are doubled

allianceScience& science() { return module<allianceScience>(); }
Table technologies() { return records("allianceScience")["technologies"].table(); }
// Callers set fields on the returned temporary, as in beginDay(), so it has to write through to
// the record.
DonateInfo donations() { return records("allianceScience")["donation"]; }

double mostStars(int id) { return allianceltCtrl::scienceAttr(id, gAScienceInfo::MAXSTAR).num(); }

// Without donation info the answer still goes out, with an empty content table.
const Rule look(allianceScience::reqGetAllianceScience, [](PlayerId) {
  Table content;
  if (const auto info = science().getDonateInfo()) content.set("retdata", info->table.copy());
  return Answer("MESSAGE_ALLIANCE_DONATE_INIT_BACK", {{"content", content}});
});

// The answer carries no ranking. The numbers are in the members' own records, where note() and
// creditMembers() put them.
const Rule rank(allianceRank::reqDonateRank,
                [] { return Answer("MESSAGE_ALLIACNE_GET_DONATE_RANK_SUCCESS"); });

// ---- donations

void tellBadge() {
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_SCIENCE}});
}

void tellDonations() {
  push("MESSAGE_ALLIANCE_DONATE_INIT_BACK");
  tellBadge();
}

// Charges the player for a donation. Returns the error if it can't be made.
std::string_view payFor(const AllianceTechnology& technology, int type) {
  DonateInfo info = donations();
  if (type == gAScienceDonateNewType::Gold) {
    // The price depends on how many gold donations were made since midnight: with a count of 0 the
    // row for 1 applies, with 4 the row for 5. The count rises only after the payment has
    // succeeded.
    const double gold =
        allianceDesRead::getGoldDante(info.donateGlodCount() + 1)["Goldprice"].num();
    if (!playerGoods::pay(gIDDef::GOLD, gold)) return gErrDef::Err_GOLD_NOT_REACH;
    info.donateGlodCount(info.donateGlodCount() + 1);
    return gErrDef::Err_None;
  }
  const int id = technology.id(), lv = technology.lv(), tier = gAScienceDonateType::Junior;
  const int resource = module<realmWorld>().own().getDonateData(id, lv, tier);
  // Checked before paying, so that a player with no donations left isn't charged.
  if (info.donateCount() < 1) return gErrDef::Err_LIMIT_USE_TIMES;
  if (!playerGoods::pay(resource, allianceltCtrl::getDonateCost(id, lv, tier, resource)))
    return gErrDef::Err_RESOUCH_NOT_REACH;
  // The clock for regaining donations starts when the count first drops below the maximum.
  // Restarting it at later donations would throw away the part of the interval that has already
  // passed. The test needs the count from before this donation, so it must precede the decrement.
  if (info.donateCount() == DonateInfo::kMost)
    info.donateResCountCheckTime(serviceFunctions::systemTime());
  info.donateCount(info.donateCount() - 1);
  return gErrDef::Err_None;
}

// `point` holds only the progress towards the next star, and what exceeds a star carries over. If
// a level needs 300 points for 3 stars, a star costs 100: a technology with no stars and 80 points
// that gets 150 more ends with 2 stars and 30 points.
void addPoints(AllianceTechnology technology, double points) {
  const double stars = mostStars(technology.id());
  const auto whole = allianceltCtrl::getSciStarLvUpTotalPoint(technology.id(), technology.lv());
  // This also keeps the division below from dividing by zero. A technology whose stars are full
  // takes no more points and waits for research.
  if (!whole || stars <= 0 || technology.star() >= stars) return;
  const double ofStar = *whole / stars;
  technology.point(technology.point() + points);
  while (technology.point() >= ofStar && technology.star() < stars) {
    technology.point(technology.point() - ofStar);
    technology.star(technology.star() + 1);
  }
  // Points beyond the last star are lost, so the next level starts from zero once endResearch()
  // has cleared the stars.
  if (technology.star() >= stars) technology.point(0);
}

// Records a donation for the rankings of the donors.
void note(const Member& donor, double points, double honor) {
  Table member = donor.minfo().table;
  for (const char* period : {"Day", "Week", "Total"}) {
    // The keys are built from the period, such as "sciPointDay" and "honorWeek". beginDay() and
    // creditMembers() spell the same keys out, so a renamed key must change there, too.
    const std::string given = std::string("sciPoint") + period,
                      earned = std::string("honor") + period;
    member.set(given, member[given].num() + points);
    member.set(earned, member[earned].num() + honor);
  }
}

// The alliance earns score for each donation, whoever makes it.
void earnScore(double honor) {
  // The bonus is a fraction on top of 1: with 0.1, an honour of 15 becomes 16.5 before it is made
  // whole.
  playerGoods::gain(gIDDef::ALLIANCE_SCORE,
                    wholeBelow(honor * (1 + science().getDonateScoreAdd())));
}

// The bonuses apply to what is gained. The rankings get the plain points and honour.
void reward(double points, double honor) {
  playerGoods::gain(gIDDef::ALLIANCE_HONOR,
                    wholeBelow(honor * (1 + science().getDonateHonorAdd())));
  earnScore(honor);
  note(module<realmWorld>().own(), points, honor);
}

// With some luck a donation counts double or fivefold. Sometimes its points, the donor's honour or
// both are doubled as well.
const Rule donate(allianceScience::donate, [](int id, int type) -> Answer {
  const auto technology = science().getScienceData(id);
  if (!technology || !technology->takesDonations()) return refusal(kHasChanged);
  const int lv = technology->lv();
  // Payment comes before the draws and is the last step that can refuse, so a refused donation
  // changes no points and a paid one is always carried out.
  if (const std::string_view error = payFor(*technology, type); error != gErrDef::Err_None)
    return refusal(error);

  const Table amounts = allianceltCtrl::scienceLvInfo(id, lv, gAScienceLv::JUNIOR_SCI_POINT);
  const long long luck = Random::whole(1, 100);
  // This is an index into `amounts`, not a factor. Draws of 99 and 100 choose the third entry, 89
  // to 98 the second, and the other 88 the first.
  const int crit = luck > 98 ? 3 : luck > 88 ? 2 : 1;
  double points = amounts[crit].num();
  // Honour is read from the first entry whatever `crit` is, so it grows only through the doubling
  // below.
  double honor = allianceltCtrl::scienceLvInfo(id, lv, gAScienceLv::JUNIOR_HONOR)[1].num();
  // A draw of 96 to 100 doubles something, and a second draw decides whether that is the points,
  // the honour or both.
  const int doubled = Random::whole(1, 100) > 95 ? int(Random::whole(kPoints, kBoth)) : 0;
  if (doubled == kPoints || doubled == kBoth) points *= 2;
  if (doubled == kHonour || doubled == kBoth) honor *= 2;
  addPoints(*technology, points);
  reward(points, honor);
  tellDeed(PlayerDeed::Donate);
  if (crit > 1) push("MESSAGE_ALLIANCE_DONATE_CRIT", {{"crit", crit}});
  if (doubled) push("MESSAGE_ALLIANCE_CONTRIBUTE_DOUBLE", {{"bType", doubled}});
  tellBadge();
  return {"MESSAGE_ALLIACNE_DONATE_SUCCESS", {{"sciid", id}}};
});

// Restores, for a payment in gold, how often the player can donate resources. There is no charge if
// an earlier request has already done so.
const Rule buyDonations(allianceScience::reqCleanDonateSciCD, []() -> Answer {
  // The order of the conditions matters: pay() is reached only if donations are missing.
  if (donations().donateCount() < DonateInfo::kMost &&
      !playerGoods::pay(gIDDef::GOLD, constantRead::getValueByKey("DONATE_PRICE").num()))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  donations().donateCount(DonateInfo::kMost);
  tellDonations();
  return {"MESSAGE_ALLIACNE_DONATE_CD_CLEAN_SUCCESS"};
});

void regainDonations(double now) {
  DonateInfo info = donations();
  // Only whole intervals count. After 2.5 intervals the player regains 2 donations and the check
  // time moves on by 2, so the remaining half counts towards the next one.
  const double regained =
      std::floor((now - info.donateResCountCheckTime()) / ALLIACE_DANTE_POINT_TIME);
  if (regained < 1) return;
  const int before = info.donateCount();
  // The minimum is taken as a double, before the conversion to int, so a very long absence can't
  // overflow.
  info.donateCount(int(std::min<double>(DonateInfo::kMost, before + regained)));
  info.donateResCountCheckTime(info.donateResCountCheckTime() +
                               regained * ALLIACE_DANTE_POINT_TIME);
  // At the maximum the check time still moves on, but nothing is announced.
  if (info.donateCount() > before) tellDonations();
}

// Resets the price of gold donations, the rankings of the day and, if the week is over, those of
// the week.
void beginDay(bool isWeekOver) {
  donations().donateGlodCount(0);
  // This covers the lords of the whole realm, not just the player's alliance. The totals are never
  // reset here.
  for (const Member& lord : module<realmWorld>().lords()) {
    Table donor = lord.minfo().table;
    donor.merge({{"sciPointDay", 0}, {"honorDay", 0}});
    if (isWeekOver) donor.merge({{"sciPointWeek", 0}, {"honorWeek", 0}});
  }
  push("MESSAGE_ALLIANCE_DONATE_INIT_BACK");
}

// ---- research

const Rule recommend(allianceScience::reqSetRecommend, [](int id, bool isCancel) -> Answer {
  auto technology = science().getScienceData(id);
  // The limit applies only to new recommendations, so one can still be withdrawn when the list is
  // full.
  if (!technology ||
      !module<permissionCtrl>().hasPlayerPermission(gAPermission::RECOMMENT_SCIENCE) ||
      (!isCancel && science().getRecommendList().size() >= kRecommended))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  technology->recommend(!isCancel);
  return {"MESSAGE_ALLIACNE_REMMOND_SCIENCE", {{"id", id}}};
});

// Overwrites whatever research is recorded, so callers first make sure that the queue is free. The
// finish time counts from systemTime(), which is the replayed moment when giveAsTimePasses() leads
// here.
void study(int id, const Member& officer) {
  const double seconds = science().getScienceTechTime(id).activityTime;
  records("allianceScience")
      .set("research", Table{{"qtype", SCIENCE_RESEARCH_QUEUE},
                             {"totaltime", seconds},
                             {"finishTime", serviceFunctions::systemTime() + seconds},
                             {"data", Table{{"sciid", id}, {"user", officer.uinfo().nickName()}}}});
}

const Rule research(allianceScience::reqResearchSci, [](int id) -> Answer {
  if (!mayOwn(gAPermission::RESEARCH_TECH)) return notAllowed();
  const auto technology = science().getScienceData(id);
  // Research needs full stars and a free queue. Either may have changed since the player's screen
  // was drawn.
  if (!technology || technology->star() < mostStars(id) ||
      science().queryQueue(SCIENCE_RESEARCH_QUEUE))
    return refusal(kHasChanged);
  study(id, module<realmWorld>().own());
  tellBadge();
  return {"MESSAGE_ALLIANCE_STUDY_BACK", {{"sciid", id}}};
});

void endResearch() {
  // Fetched before the record is replaced, because its finish time and data are still needed
  // below.
  const auto research = science().queryQueue(SCIENCE_RESEARCH_QUEUE);
  if (!research || research->getRemainTime() > 0) return;
  records("allianceScience").set("research", Table());
  // Stores when the research was due, not when this was noticed, so that beginReady() measures the
  // idle time correctly.
  records("allianceScience").set("researchEnd", research->finishTime());
  AllianceTechnology technology = technologies().byId(research->data()["sciid"]);
  const int most = allianceltCtrl::scienceAttr(technology.id(), gAScienceInfo::MAXLV).integer();
  // Raises the level by one but never above the highest: with a maximum of 10, level 9 becomes 10
  // and level 10 stays 10.
  technology.lv(std::min(technology.lv(), most - 1) + 1);
  technology.star(0);
  technology.recommend(false);
  allianceNews::add(gALogType::TECHNOLOGY_REACH,
                    {{"user", research->data()["user"]}, {"tech", technology.id()}},
                    research->finishTime());
  push("MESSAGE_ALLIANCE_SCIENCE_NOTIFY", {{"sciid", technology.id()}});
  tellBadge();
}

// ---- donations by allies

// The technologies that officers recommend, or else all that take donations.
std::vector<AllianceTechnology> wanted() {
  // The result is empty only if no technology takes donations at all, and giveBy() relies on that.
  std::vector<AllianceTechnology> recommended, others;
  for (const Table::Entry& group : science().getScienceGroup())
    for (const AllianceTechnology& technology : List<AllianceTechnology>(group.value))
      if (technology.takesDonations())
        (technology.recommend() ? recommended : others).push_back(technology);
  return recommended.empty() ? others : recommended;
}

struct Donation {
  double points, honor;
};
// Uses the first entry of each column, a donation without any luck. Allies' donations are never
// doubled.
Donation donationFor(const AllianceTechnology& technology) {
  const auto amount = [&](std::string_view column) {
    return allianceltCtrl::scienceLvInfo(technology.id(), technology.lv(), column)[1].num();
  };
  return {amount(gAScienceLv::JUNIOR_SCI_POINT), amount(gAScienceLv::JUNIOR_HONOR)};
}

// Lets an ally donate to a technology. If no technology takes donations, the ally earns score for
// the alliance instead.
void giveBy(const Member& ally, double donations) {
  const std::vector<AllianceTechnology> technologies = wanted();
  if (technologies.empty()) return earnScore(kUsualHonor * donations);
  // The whole batch goes to a single technology, drawn at random.
  const AllianceTechnology technology =
      technologies[std::size_t(Random::whole(0, (long long)technologies.size() - 1))];
  const auto [points, honor] = donationFor(technology);
  addPoints(technology, points * donations);
  earnScore(honor * donations);
  note(ally, points * donations, honor * donations);
}

// An officer starts research that is ready. If the player may start it, too, they get some hours to
// choose first.
void beginReady(const std::vector<Member>& members) {
  constexpr double kPatience = 4 * 3600;
  const double idle =
      serviceFunctions::systemTime() - records("allianceScience")["researchEnd"].num();
  // This list counts from 1, so `ready[1]` below is its first entry and needs the check of its
  // size.
  const List<AllianceTechnology> ready = science().getReadyResearchItemList();
  const auto officer = std::ranges::find_if(members, [](const Member& member) {
    return mayRank(member.minfo().rank(), gAPermission::RESEARCH_TECH);
  });
  // If research ended at 10:00 and the player may start the next, an officer steps in once more
  // than four hours have passed. At the step of 14:00 the idle time is exactly four hours, so it
  // happens at 14:15.
  if (ready.size() && officer != members.end() && !science().queryQueue(SCIENCE_RESEARCH_QUEUE) &&
      (idle > kPatience ||
       !module<permissionCtrl>().hasPlayerPermission(gAPermission::RESEARCH_TECH)))
    study(ready[1].id(), *officer);
}

// Members donate at regular intervals. Research begins and ends in between, even while the player
// is away.
void giveAsTimePasses(double before, double now) {
  constexpr double kDonationPause = 900, kDonationsADay = 18;  // `kDonationsADay` for each member
  if (!timesBetween(before, now, kDonationPause)) return;
  const realmWorld& world = module<realmWorld>();
  const auto alliance = world.alliance(world.own().minfo().aid());
  if (!alliance) return;
  std::vector<Member> members = world.members(*alliance);
  // The player donates through donate() and must not also give automatically.
  std::erase_if(members, [](const Member& member) { return member.minfo().uid() == ownUid(); });
  if (members.empty()) return;
  // One member, drawn at each step, gives for everyone. With 40 members that is 40 * 18 * 900 /
  // 86400 = 7.5, rounded up to 8 donations.
  const double donations = std::ceil(members.size() * kDonationsADay * kDonationPause / kDay);
  // Steps lie on multiples of the pause. The first is strictly after `before` and the last may
  // equal `now`, so consecutive calls neither skip nor repeat one: from 900 the next is 1800.
  for (double at = (std::floor(before / kDonationPause) + 1) * kDonationPause; at <= now;
       at += kDonationPause) {
    // Until the end of this pass systemTime() gives the time of the step, so research ends and
    // begins when it would have.
    const ItIsStill then(at);
    // Finished research is settled first, so its technology can get donations in this step.
    // beginReady() comes last, so a technology that this donation completes can be started at
    // once.
    endResearch();
    giveBy(members[std::size_t(Random::whole(0, (long long)members.size() - 1))], donations);
    beginReady(members);
  }
  push("MESSAGE_ALLIANCE_SCIENCE_NOTIFY");
  tellDonations();
}

// Each day is handled separately. After a long absence only the last week counts.
const FeatureEntry<Clockwork> works({[](double before, double now) {
  before = std::max(before, now - 7 * kDay);
  for (double midnight; (midnight = serviceFunctions::getTomorrowZeroHourUTC(before)) <= now;
       before = midnight) {
    // The donations of the ending day, including those at midnight itself, must be counted before
    // beginDay() clears the counters.
    giveAsTimePasses(before, midnight);
    beginDay(isNewWeek(before, midnight));
  }
  giveAsTimePasses(before, now);
  // Catches research that ended after the last step, or for which giveAsTimePasses() returned
  // early.
  endResearch();
  // Runs once for the whole span, because it works from its own check time and isn't bound by the
  // limit of a week.
  if (module<realmWorld>().own().minfo().aid()) regainDonations(now);
}});

// Credits the members with what they have donated since they joined. Stronger members have donated
// more.
void creditMembers(const Alliance& alliance, const Donation& all) {
  std::vector<Member> members = module<realmWorld>().members(alliance);
  std::erase_if(members, [](const Member& member) { return member.minfo().uid() == ownUid(); });
  double power = 0;
  for (const Member& member : members) power += member.uinfo().totalFc();
  for (const Member& member : members) {
    // Members with powers of 300 and 100 share 1000 points as 750 and 250. If nobody has any
    // power, everyone gets 0.
    const double share = power > 0 ? member.uinfo().totalFc() / power : 0;
    Table donor = member.minfo().table;
    // Sets the totals instead of adding to them, so earlier values are replaced.
    donor.merge({{"sciPointTotal", wholeBelow(all.points * share)},
                 {"honorTotal", wholeBelow(all.honor * share)}});
  }
}

// An alliance that the player joins has already researched technologies, depending on its age and
// its number of members.
void researchOfYears() {
  // How many days of membership, summed over all members, earn one level.
  constexpr double kDaysOfMember = 100;
  const realmWorld& world = module<realmWorld>();
  const auto alliance = world.alliance(world.own().minfo().aid());
  if (!alliance) return;
  const double age = serviceFunctions::systemTime() - alliance->property().creatTime();
  // An alliance that is 50 days old and has 30 members gets 50 * 30 / 100 = 15 levels.
  int levels = int(age / kDay * alliance->memberlist().size() / kDaysOfMember);
  Donation given{};
  // Each pass gives at most one level to each technology, which spreads the levels evenly. It ends
  // when the levels are used up or a pass finds no technology that takes donations.
  for (bool isGrowing = true; isGrowing;) {
    isGrowing = false;
    for (const Table::Entry& group : science().getScienceGroup())
      for (AllianceTechnology technology : List<AllianceTechnology>(group.value)) {
        if (levels < 1 || !technology.takesDonations()) continue;
        const double needed =
            allianceltCtrl::getSciStarLvUpTotalPoint(technology.id(), technology.lv()).value_or(0);
        // Must be read before the level rises, since both the needed points and the donation
        // depend on the current level.
        const auto [points, honor] = donationFor(technology);
        given.points += needed;
        // Converts the points to donations and these to honour: 1000 points at 50 each are 20
        // donations, which at 15 honour make 300.
        given.honor += needed / points * honor;
        technology.lv(technology.lv() + 1);
        --levels;
        isGrowing = true;
      }
  }
  creditMembers(*alliance, given);
}

// A new alliance has researched nothing.
const FeatureEntry<AllianceChange> change(
    {.founded =
         [] {
           // Only these four fields are overwritten. The rows and their other fields remain, so
           // the technologies themselves still exist.
           for (const Table::Entry& e : technologies())
             e.value.table().merge({{"lv", 0}, {"star", 0}, {"point", 0}, {"recommend", false}});
         },
     .getOwned = [] { return technologies(); },
     .met = researchOfYears,
     .topic = "science"});
// Founding an alliance also drops any research in progress, which would otherwise finish for the
// new one.
const FeatureEntry<AllianceChange> researchChange(
    {.founded = [] { records("allianceScience").set("research", Table()); },
     .getOwned = [] { return records("allianceScience")["research"].table(); },
     .topic = "research"});

}  // namespace
