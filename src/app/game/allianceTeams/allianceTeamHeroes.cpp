// The two heroes of a team.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/facade/progress/unlocks.h"
#include "app/game/allianceTeams/allianceTeamAttrView.h"
#include "app/state/heroes/expeditionTypeltCtrl.h"
#include "app/state/heroes/heroAppointCtrl.h"

namespace {

constexpr int kHeroPage = 1;
constexpr int kExpType = gMapExpeditionType::formation;

}  // namespace

void allianceTeamAttrView::initHeroList() {
  List<Hero> heroes;
  // While a rescue task queue exists, the heroine can't be chosen for a team.
  for (const Hero& hero : module<heroCtrl>().getHeroMgr().getAllHeros())
    if (!(VornDRescueTaskQueueExist() && VornDIsHeroine(hero.id()))) heroes.push(hero);
  // The order matters beyond display: onClickedHero treats the first two entries as the
  // recommended heroes.
  curHeroIdList_ = expeditionTypeltCtrl::sortHeros(kExpType, heroes);
}

void allianceTeamAttrView::showHeroes() {
  for (int slot = 1; slot <= kSlots; ++slot) {
    Table record{{"order", slot}};
    // An empty slot gets a record with its order but without a heroId.
    if (const int id = selectedHeroList_[slot - 1]) record.set("heroId", id);
    heroItems_[slot - 1]->initData(record);
  }
}

// Puts a hero into a slot, counted from 1. The sums have to be recalculated after the slot changes
// and before refreshSkillDes, or the texts would still describe the previous hero.
void allianceTeamAttrView::setHero(int slot, int heroId) {
  selectedHeroList_[slot - 1] = heroId;
  calAttrAdditionValues();
  checkBtnState();
  showHeroes();
  refreshSkillDes();
}

void allianceTeamAttrView::onClickedHero(int slot) {
  // With two slots, kSlots - slot is the zero-based index of the other one: slot 1 gives index 1
  // and slot 2 gives index 0.
  const int current = selectedHeroList_[slot - 1], other = selectedHeroList_[kSlots - slot];
  Table ids;
  // The slot's own hero goes first, so it's normally the one selected when the panel opens. The
  // other slot's hero is left out, so one hero can't fill both slots.
  if (current) ids.push(current);
  for (const Value& id : curHeroIdList_.values())
    if (id.num() != current && id.num() != other) ids.push(id);
  if (ids.isEmpty()) {
    // With nobody left to choose, the player is offered the hero draw instead, and this panel
    // closes before that one opens.
    VornDShowMsgBox(i18n("common_text_4473"), i18n("hero_assign_button_03"), {}, onYes(own([this] {
                      closePanel();
                      VornDShowHeroDrawCardView(kHeroPage);
                    })));
    return;
  }

  const auto isRecommended = [this](const Value& id) {
    return curHeroIdList_[1].num() == id.num() || curHeroIdList_[2].num() == id.num();
  };
  Table heroes;
  Value old;
  bool hasRecommended = false;
  for (const Value& id : ids.values()) {
    std::optional<HeroChoice> hero = module<heroAppointCtrl>().getHeroData(id);
    if (!hero) continue;
    // At most one hero gets the mark: the first in `ids` that is among the top two. As the current
    // hero leads `ids`, a current hero in second place gets it even when the top hero is also on
    // offer.
    if (!hasRecommended && isRecommended(id)) {
      hero->isRecommended(true);
      hasRecommended = true;
    }
    // An empty slot has `current` 0, which matches none of the heroes, so `old` stays empty.
    if (id.num() == current) {
      hero->order(slot);
      old = *hero;
    }
    heroes.push(*hero);
  }
  Handle<basePanel> selection = VornDCreatePanel("heroSelectionView");
  selection->call("setHandler", {Value(own([this, slot](const Args& answer) {
                    onHeroSelected(slot, answer[0], answer[1]);
                    return Value();
                  }))});
  selection->initData({Table{{"heroDataList", heroes},
                             {"selectedHeroData", heroes[1]},
                             {"oldHeroData", old},
                             {"title", i18n("armyattr_text_27")}}});
  selection->show();
}

// Handles the selection panel's answer. "confirm" puts the hero into the slot, and choosing the
// same hero again changes nothing. Any other event only opens details and leaves the team as it
// is.
void allianceTeamAttrView::onHeroSelected(int slot, const Value& hero, const Value& event) {
  const int chosen = hero["id"].integer(), old = selectedHeroList_[slot - 1];
  if (event == "confirm") {
    if (chosen != old) setHero(slot, chosen);
    return;
  }
  // A comparison needs two different heroes. With an empty slot, or when the hero is already in
  // it, the chosen hero is shown alone.
  const bool isAlone = !old || chosen == old;
  Handle<basePanel> detail =
      VornDCreatePanel(isAlone ? "heroAdditionDetailViewWithPet" : "heroAdditionCompareDetailView");
  detail->call("initWithData",
               isAlone ? Args{Table::list({chosen}), kExpType} : Args{old, chosen, kExpType});
  detail->show();
}
