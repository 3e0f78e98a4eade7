#include "app/state/world/digging.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/base/playerBonus.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"

namespace {

constexpr double kHour = 3600;
constexpr double kEase = 1.4;  // how much faster fields are dug than an alliance's mines

// Rare resources weigh more and take correspondingly longer to dig.
struct Resource {
  int id;
  double weight;
  PlayerBonus bonus;
};
constexpr Resource kResources[] = {
    {gIDDef::GOLD, 5000, PlayerBonus::GoldGathering},
    {gIDDef::FOOD, 1, PlayerBonus::FoodGathering},
    {gIDDef::WOOD, 1, PlayerBonus::WoodGathering},
    {gIDDef::IRON, 6, PlayerBonus::IronGathering},
    {gIDDef::MITHRIL, 25, PlayerBonus::MithrilGathering},
};

// Fields on the map are numbered in the order of `kResources`, from 1.
const Resource* resourceIn(int field) {
  return field >= 1 && field <= int(std::size(kResources)) ? &kResources[field - 1] : nullptr;
}

const Resource* resourceOf(const MarchQueue& march) {
  const bool isField = march.to()["objType"] == gMapObjTypeDef::mapObjTypeResource;
  return isField ? resourceIn(march.to()["objId"].integer()) : nullptr;
}

// The bonus on the player's digging speed, as a fraction; 0 for the marches of others.
double hasteAt(const MarchQueue& march, int resource) {
  const auto found = std::ranges::find(kResources, resource, &Resource::id);
  if (march.uid() != ownUid() || found == std::end(kResources)) return 0;
  Table heroes;
  for (const Value& hero : march.from()["heros"].table().byId(march.uid()).table().values())
    heroes.push(hero["id"]);
  return bonusOf(PlayerBonus::Gathering) + bonusOf(found->bonus) +
         module<heroCtrl>().getSkillBonus(heroes, gBuffEffect::GATHER_SPEED_BOOST);
}

// The weight that an army can dig out of a field. A large army empties the field before it is fully
// laden, so its load bonus (`loadPlus`) increases the yield of the field as well. Marches without
// `loadPlus` come from older saved games and get the amount that the player was shown then.
double weightOfField(const MarchQueue& march) {
  constexpr double kPerLevel = 15000, kAsTold = 20000;
  const Value plus = march.data()["loadPlus"];
  return march.to()["lv"].num() * (plus.isNumber() ? kPerLevel * (1 + plus.num()) : kAsTold);
}

double weightToDig(const MarchQueue& march) {
  const double haste = march.data()["haste"].num(fieldDigging::hasteOf(march));
  return std::min(march.data()["load"].num(), weightOfField(march)) * (1 + haste);
}

// The units dug after `share` of the army's time at the field, including the fraction of a unit
// that an earlier army had to leave.
double dugIn(const MarchQueue& march, double share) {
  const Resource* resource = resourceOf(march);
  return resource ? march.data()["rest"].num() + weightToDig(march) * share / resource->weight : 0;
}

double dugUntilNow(const MarchQueue& march) {
  const double whole = march.getOrgStatusTotalTime();
  const double passed = serviceFunctions::systemTime() - march.statusStartTime();
  return whole > 0 ? dugIn(march, std::min(passed / whole, 1.0)) : march.data()["rest"].num();
}

}  // namespace

double diggingSpeed(const MarchQueue& march, int resource) {
  return march.totalNum() * kingdomMapCtrl::kDiggingPerSoldier * (1 + hasteAt(march, resource));
}

int fieldDigging::resourceAt(ObjId field) {
  const Resource* resource = resourceIn(field.integer());
  return resource ? resource->id : 0;
}

double fieldDigging::weightAt(ObjId field) {
  const Resource* resource = resourceIn(field.integer());
  return resource ? resource->weight : 1;
}

double fieldDigging::hasteOf(const MarchQueue& march) {
  const Resource* resource = resourceOf(march);
  return resource ? hasteAt(march, resource->id) : 0;
}

double fieldDigging::secondsOf(const MarchQueue& march) {
  const Resource* resource = resourceOf(march);
  const double speed = resource ? diggingSpeed(march, resource->id) : 0;
  return speed > 0 ? std::ceil(weightToDig(march) / speed / kEase * kHour) : 0;
}

Table fieldDigging::dugBy(const MarchQueue& march) {
  const Resource* resource = resourceOf(march);
  const double num = resource ? wholeBelow(dugUntilNow(march)) : 0;
  return num > 0 ? Table::list({Table{{"id", resource->id}, {"num", num}}}) : Table();
}

double fieldDigging::restOf(const MarchQueue& march) {
  const double dug = dugUntilNow(march);
  return std::max(0.0, dug - wholeBelow(dug));
}
