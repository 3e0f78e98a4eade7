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
constexpr double kEase = 1.4;  // of digging there, in place of an alliance's mine

// Rare resources weigh more, and take as much longer to dig.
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

// The fields of the map are numbered like the resources.
const Resource* resourceIn(int field) {
  return field >= 1 && field <= int(std::size(kResources)) ? &kResources[field - 1] : nullptr;
}

const Resource* resourceOf(const MarchQueue& march) {
  const bool isField = march.to()["objType"] == gMapObjTypeDef::mapObjTypeResource;
  return isField ? resourceIn(march.to()["objId"].integer()) : nullptr;
}

// How much faster than others' the player's soldiers dig, a share.
double hasteAt(const MarchQueue& march, int resource) {
  const auto found = std::ranges::find(kResources, resource, &Resource::id);
  if (march.uid() != ownUid() || found == std::end(kResources)) return 0;
  Table heroes;
  for (const Value& hero : march.from()["heros"].table().byId(march.uid()).table().values())
    heroes.push(hero["id"]);
  return bonusOf(PlayerBonus::Gathering) + bonusOf(found->bonus) +
         module<heroCtrl>().getSkillBonus(heroes, gBuffEffect::GATHER_SPEED_BOOST);
}

// What an army finds in a field. Large ones empty it before they are laden: who carries more takes
// as much more out of it. Those who set out before that was so find what they were told.
double weightOfField(const MarchQueue& march) {
  constexpr double kPerLevel = 15000, kAsTold = 20000;
  const Value plus = march.data()["loadPlus"];
  return march.to()["lv"].num() * (plus.isNumber() ? kPerLevel * (1 + plus.num()) : kAsTold);
}

double weightToDig(const MarchQueue& march) {
  const double haste = march.data()["haste"].num(fieldDigging::hasteOf(march));
  return std::min(march.data()["load"].num(), weightOfField(march)) * (1 + haste);
}

// Of a share of its time there, with what an army before it couldn't bring home whole.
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
