// The heroes who lead a formation.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/game/troopFlag/troopFlagTeams.h"

namespace {

constexpr double kCombatWidth = 350;
constexpr const char* kCombatColor = "#00BE1E";
constexpr int kHeroPage = 1;
constexpr int kRecommended = 2;  // so many of the best

}  // namespace

// Empty slots hold 0 and are left out, so the result is packed and a place in it no longer tells
// the slot: slots of 0 and 12 give a list with 12 alone.
Table troopFlagTeams::chosenHeroes() const {
  Table heroes;
  for (int id : selectedHeroList_)
    if (id) heroes.push(id);
  return heroes;
}

// Slots count from 1, while `selectedHeroList_` and `heroItems_` are indexed from 0. An empty slot
// gets a record without `heroId` and shows its add text instead.
void troopFlagTeams::showSlot(int slot) {
  const int id = selectedHeroList_[slot - 1];
  Table record{{"order", slot}};
  if (id) record.set("heroId", id);
  heroItems_[slot - 1]->initData(record);
  node().at("Text_add_" + std::to_string(slot)).setVisible(!id);
}

void troopFlagTeams::refreshHeroView() {
  double combat = 0;
  for (int slot = 1; slot <= kSlots; ++slot) {
    showSlot(slot);
    // An id for which no hero is found, as in an empty slot, adds nothing. Each power is rounded
    // down before it is added, so 100.6 and 200.7 make 300, not 301.
    if (const std::optional<Hero> hero =
            module<heroCtrl>().getHeroMgr().getHero(selectedHeroList_[slot - 1]))
      combat += std::floor(hero->getCombat());
  }
  Text& text = node().at<Text>("Text_hero_combat");
  text.setMarkup(true);
  text.setText(i18n("common_text_4466") + " " +
               VornDWrapHtmlTagByStyle(thousandsText(combat), inColor(kCombatColor)));
  VornDSingleLineScale(text, kCombatWidth);
}

// Removing a hero and confirming another both end here. The slot must already hold its new id,
// because the hero view reads `selectedHeroList_` again.
void troopFlagTeams::heroesChanged() {
  hasHeroChange_ = true;
  refreshHeroView();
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
  selectedOrder_ = slot;
  // The index `kSlots - slot` is that of the other slot as long as there are two: slot 1 gives
  // index 1, slot 2 gives index 0.
  const int current = selectedHeroList_[slot - 1], other = selectedHeroList_[kSlots - slot];
  Table ids;
  // The present hero goes first and so heads the selection. The other slot's hero is left out, so
  // that nobody can lead from both slots.
  if (current) ids.push(current);
  for (const Value& id : curHeroIdList_.values())
    if (id.num() != current && id.num() != other) ids.push(id);
  if (ids.isEmpty()) {
    VornDShowMsgBox(i18n("common_text_4484"), i18n("hero_assign_button_03"), {}, onYes(own([this] {
                      closePanel();
                      VornDShowHeroDrawCardView(kHeroPage);
                    })));
    return;
  }

  // The best are the first entries of `curHeroIdList_`, and one hero at most gets the mark. If the
  // best already leads from the other slot, the second best gets it.
  const auto isRecommended = [this](const Value& id) {
    for (int i = 1; i <= kRecommended; ++i)
      if (curHeroIdList_[i].num() == id.num()) return true;
    return false;
  };
  Table heroes;
  bool hasRecommended = false;
  for (const Value& id : ids.values()) {
    std::optional<HeroChoice> hero = module<heroAppointCtrl>().getHeroData(id);
    if (!hero) continue;
    if (!hasRecommended && isRecommended(id)) {
      hero->isRecommended(true);
      hasRecommended = true;
    }
    if (id.num() == current) hero->order(slot);
    heroes.push(*hero);
  }
  Handle<basePanel> selection = VornDCreatePanel("heroSelectionView");
  selection->call("setHandler", {Value(own([this](const Args& answer) {
                    onHeroSelected(answer[0], answer[1]);
                    return Value();
                  }))});
  selection->initData({Table{{"heroDataList", heroes},
                             {"selectedHeroData", heroes[1]},
                             {"oldHeroData", current ? heroes[1] : Value()},
                             {"title", i18n("common_text_4481")}}});
  selection->show();
}

// Answers for the slot that `onClickedHero` stored in `selectedOrder_`. Only "confirm" changes the
// slot; another event just opens details of the hero.
void troopFlagTeams::onHeroSelected(const Value& hero, const Value& event) {
  const int chosen = hero["id"].integer(), old = selectedHeroList_[selectedOrder_ - 1];
  if (event == "confirm") {
    if (chosen == old) return;
    selectedHeroList_[selectedOrder_ - 1] = chosen;
    return heroesChanged();
  }
  // There is nothing to compare when the slot is empty or the hero is the one already in it.
  const bool isAlone = !old || chosen == old;
  Handle<basePanel> detail =
      VornDCreatePanel(isAlone ? "heroAdditionDetailViewWithPet" : "heroAdditionCompareDetailView");
  detail->call("initWithData",
               isAlone ? Args{Table::list({chosen}), gMapExpeditionType::formation, selectedPetId_}
                       : Args{old, chosen, gMapExpeditionType::formation});
  detail->show();
}
