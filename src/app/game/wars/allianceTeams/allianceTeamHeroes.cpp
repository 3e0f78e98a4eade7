// Shows the two heroes of a team, and lets the player choose them.
#include "app/constdef/world/mapDef.h"
#include "app/facade/army/teamHeroes.h"
#include "app/facade/progress/unlocks.h"
#include "app/game/wars/allianceTeams/allianceTeamAttrView.h"
#include "app/state/heroes/expeditionTypeltCtrl.h"

namespace {

constexpr int kExpType = gMapExpeditionType::formation;

}  // namespace

// Heroines are left out as long as the rescue queue exists. The order is worked out once, when the
// screen opens, and `onClickedHero` reuses it for both slots.
void allianceTeamAttrView::initHeroList() {
  List<Hero> heroes;
  for (const Hero& hero : module<heroCtrl>().getHeroMgr().getAllHeros())
    if (!(VornDRescueTaskQueueExist() && VornDIsHeroine(hero.id()))) heroes.push(hero);
  curHeroIdList_ = expeditionTypeltCtrl::sortHeros(kExpType, heroes);
}

void allianceTeamAttrView::showHeroes() {
  for (int slot = 1; slot <= kSlots; ++slot) {
    Table record{{"order", slot}};
    // A free slot gets a record without `heroId`, not one with 0.
    if (const int id = selectedHeroList_[slot - 1]) record.set("heroId", id);
    heroItems_[slot - 1]->initData(record);
  }
}

void allianceTeamAttrView::onHeroSelected(int slot, int heroId) {
  selectedHeroList_[slot - 1] = heroId;
  // The additions must be recalculated before `checkBtnState`, which compares them with the stored
  // page.
  calAttrAdditionValues();
  checkBtnState();
  showHeroes();
  refreshSkillDes();
}

void allianceTeamAttrView::onClickedHero(int slot) {
  // `kSlots - slot` is the array index of the other slot: slot 1 gives index 1, and slot 2 gives
  // index 0.
  chooseTeamHero(*this,
                 {.slot = slot,
                  .current = selectedHeroList_[slot - 1],
                  .other = selectedHeroList_[kSlots - slot],
                  .heroes = curHeroIdList_,
                  .title = "armyattr_text_27",
                  .noneLeft = "common_text_4473"},
                 [this, slot](int hero) { onHeroSelected(slot, hero); });
}
