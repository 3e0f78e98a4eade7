#include "app/realm/world/garrisons.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/base/records.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/guards.h"
#include "engine/system/digest.h"

namespace {

constexpr double kRecovery = 86400;  // seconds until a beaten city has recovered
constexpr const char *kFought = "fought", *kPlundered = "plundered";

// Returns the share of the lord's soldiers or stores that is there: what the last battle left, and
// what has come since.
double partLeft(const char* after, const Member& lord) {
  const Table battle = records("kingdomMap")[after].table().byId(lord.minfo().uid()).table();
  // The phone's clock may have been set back.
  const double since = std::max(0.0, serviceFunctions::systemTime() - battle["time"].num());
  return std::min(1.0, battle["left"].num() + since / kRecovery);
}

void leave(const char* after, const Member& lord, double part) {
  Table kingdom = records("kingdomMap");
  Table battles = kingdom[after].table();
  battles.setById(lord.minfo().uid(), Table{{"left", partLeft(after, lord) * part},
                                            {"time", serviceFunctions::systemTime()}});
  kingdom.set(after, battles);
}

}  // namespace

Table garrisons::of(const Member& lord) {
  constexpr int kKinds[][2] = {{400, 600}, {500, 400}, {600, 500}};
  const auto& [first, second] = kKinds[std::size_t(lord.minfo().uid() % std::ssize(kKinds))];
  const int rank = std::clamp(1 + lord.uinfo().cityLevel() / 4, 1, 7);
  const double power = armyltCtrl::armyAttr(400 + rank, ARMY_ATTR::POWER).num(1);
  return guards::soldiers(rank, lord.uinfo().totalFc() * kAtHome * partLeft(kFought, lord) / power,
                          first, second);
}

Table garrisons::forRaid(const Member& lord, int friends) {
  std::vector<Member> others;
  for (const Member& other : module<realmWorld>().lords())
    if (other.minfo().aid() == lord.minfo().aid() && other.minfo().uid() != lord.minfo().uid())
      others.push_back(other);
  Table all;
  const auto join = [&all](const Member& one) {
    for (const Value& troop : of(one).values())
      all.setById(troop["id"], all.byId(troop["id"]).num() + troop["num"].num());
  };
  join(lord);
  for (; friends > 0 && !others.empty(); --friends) {
    const auto one = others.begin() + Random::whole(0, (long long)others.size() - 1);
    join(*one);
    others.erase(one);
  }
  Table army;
  constexpr double kSent = 0.6;  // the other soldiers guard their own cities
  for (const Table::Entry& e : all)
    army.push(Table{{"id", Value(e.key).integer()}, {"num", std::floor(e.value.num() * kSent)}});
  return army;
}

void garrisons::weaken(const Member& lord, double left) { leave(kFought, lord, left); }

double garrisons::storesOf(const Member& lord) {
  constexpr double kOfFirstLevel = 1000;
  const int level = std::max(1, lord.uinfo().cityLevel());
  return std::floor(kOfFirstLevel * level * level * partLeft(kPlundered, lord));
}

void garrisons::plunder(const Member& lord, double taken) {
  if (const double stores = storesOf(lord); stores > 0)
    leave(kPlundered, lord, std::max(0.0, 1 - taken / stores));
}
