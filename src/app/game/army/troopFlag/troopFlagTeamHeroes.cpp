// The heroes who lead a formation.
#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/facade/army/teamHeroes.h"
#include "app/game/army/troopFlag/troopFlagTeams.h"

namespace {

constexpr const char* kCombatColor = "#00BE1E";

}  // namespace

Table troopFlagTeams::chosenHeroes() const {
  Table heroes;
  // Empty slots are left out, so {0, 12} becomes a list holding just 12, and the slot number is
  // lost.
  for (int id : selectedHeroList_)
    if (id) heroes.push(id);
  return heroes;
}

void troopFlagTeams::showSlot(int slot) {
  const int id = selectedHeroList_[slot - 1];
  Table record{{"order", slot}};
  // A record without heroId stands for an empty slot.
  if (id) record.set("heroId", id);
  heroItems_[slot - 1]->initData(record);
}

void troopFlagTeams::refreshHeroView() {
  double combat = 0;
  for (int slot = 1; slot <= kSlots; ++slot) {
    showSlot(slot);
    // Each hero's value is rounded down before it is added: 100.7 and 50.6 give 150, not 151. A
    // slot for which no hero is found adds nothing.
    if (const std::optional<Hero> hero =
            module<heroCtrl>().getHeroMgr().getHero(selectedHeroList_[slot - 1]))
      combat += std::floor(hero->getCombat());
  }
  setChildText(node(), "Text_hero_combat",
               i18n("common_text_4466") + " " +
                   VornDWrapHtmlTagByStyle(thousandsText(combat), inColor(kCombatColor)));
}

void troopFlagTeams::heroesChanged() {
  hasHeroChange_ = true;
  refreshHeroView();
  // The new limit must be known before the soldiers are cut to it. checkBtnState goes last because
  // it reads the count that results, and because cutting may have set the button by the count
  // alone.
  refreshLimitData();
  refreshLimitDataChange();
  updateView();
  checkBtnState();
}

void troopFlagTeams::onRemoveHero(int slot) {
  selectedHeroList_[slot - 1] = 0;
  heroesChanged();
}

void troopFlagTeams::onClickedHero(int slot) {
  // `other` is the hero in the opposite slot. With two slots, slot 1 reads index 1 and slot 2
  // reads index 0.
  chooseTeamHero(*this,
                 {.slot = slot,
                  .current = selectedHeroList_[slot - 1],
                  .other = selectedHeroList_[kSlots - slot],
                  .heroes = curHeroIdList_,
                  .title = "common_text_4481",
                  .noneLeft = "common_text_4484",
                  .pet = selectedPetId_},
                 [this, slot](int hero) { onHeroSelected(slot, hero); });
}

void troopFlagTeams::onHeroSelected(int slot, int heroId) {
  selectedHeroList_[slot - 1] = heroId;
  heroesChanged();
}
