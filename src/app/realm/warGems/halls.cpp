// The heroes who sit in the halls of the gem palace.

#include <string>

#include "app/constdef/player/heroDef.h"
#include "app/realm/base/rule.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/warGems/warGemCtrl.h"

namespace {

Table seats() { return records("warGems")["seats"].table(); }

void setSeat(Key subHallType, int position, int heroId) {
  const Table before = seats()[subHallType].table();
  Table heroes;
  for (int i = 1; i <= warGemCtrl::kSeats; ++i)
    heroes.push(i == position ? heroId : before[i].num());
  seats().set(subHallType, heroes);
}

void leaveSeat(int heroId) {
  for (const Table::Entry& hall : seats().copy())
    for (int i = 1; i <= warGemCtrl::kSeats; ++i)
      if (hall.value[i].num() == heroId) setSeat(hall.key, i, 0);
}

const Rule appoint(warGemCtrl::reqWarGemHallAppointHero,
                   [](int heroId, int subHallType, int subHallPos) -> Answer {
                     const bool isOpen = subHallPos >= 1 &&
                                         subHallPos <= module<warGemCtrl>().openSeats(subHallType);
                     if (!isOpen || !module<heroCtrl>().getHero(heroId) ||
                         heroRead::getHeroType(heroId) != gHeroType::HERO_WAR)
                       return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                     leaveSeat(heroId);
                     setSeat(std::to_string(subHallType), subHallPos, heroId);
                     return {"MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE"};
                   });

// Empties the hero's seat, unless a later order has arrived first and given the seat to another
// hero.
const Rule dismiss(warGemCtrl::dismissHero, [](int subHallType, int subHallPos, int heroId) {
  const std::string subHall = std::to_string(subHallType);
  if (seats()[subHall][subHallPos].num() == heroId) setSeat(subHall, subHallPos, 0);
  return Answer("MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE");
});

}  // namespace
