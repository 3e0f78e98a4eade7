#include "app/realm/player/heroes.h"

#include "app/realm/base/rule.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"

void heroes::follow(int castleLv) {
  const int stars = heroRead::starsAt(castleLv);
  for (const Value& id : heroRead::ids().values()) {
    if (auto own = module<heroCtrl>().getHero(id)) {
      if (own->lv() < castleLv) own->lv(castleLv);
      if (own->star() < stars) own->star(stars);
    } else if (heroRead::getCastleLv(id) <= castleLv) {
      records("heroes")["heroes"].table().setById(
          id, Table{{"id", id}, {"lv", castleLv}, {"star", stars}});
    }
  }
}
