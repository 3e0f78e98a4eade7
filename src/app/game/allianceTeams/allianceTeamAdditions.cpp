// What a team adds to its army's attack, defence and life: the sum of all that the player has for
// it.
#include <cmath>

#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/session/debugTools.h"
#include "app/constdef/attributeDef.h"
#include "app/constdef/attributeValueDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/game/allianceTeams/allianceTeamAttrView.h"
#include "app/game/allianceTeams/teamTexts.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/kestAttributeCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/equipmentCtrl.h"
#include "app/state/player/lordSkillCtrl.h"
#include "engine/base/log.h"

namespace {

// Both hero queries in sharesOf get these effects as their excluded list.
constexpr int kExcludedEffects[] = {5900104, 5900105, 5900106};

// The palace counts these two the other way round.
int palaceTypeOf(int armyType) {
  if (armyType == gArmyType::charists) return gArmyType::siegeVehicles;
  if (armyType == gArmyType::siegeVehicles) return gArmyType::charists;
  return armyType;
}

// Query results are tables keyed by the type of value. This takes the per-mille entry, where 125
// means 12.5%.
double perMille(const Table& result) { return result[gConfigDataType::THOUSAND_RATE].num(); }

// Adds up what `bonus` returns for each id in a list. An empty list gives 0.
double sumOf(const Value& ids, const Fn<double(const Value& id)>& bonus) {
  double sum = 0;
  for (const Value& id : ids.table().values()) sum += bonus(id);
  return sum;
}

struct Colors {
  const char *normal, *increase, *decrease;
};
Colors colors() {
  return gzym() ? Colors{"#353230", "#007000", "#BE1400"} : Colors{"#ffeebb", "#00be1e", "#fa2800"};
}

}  // namespace

// Lists what each source gives to one addition of the selected army type; `index` runs from 1 to
// kAdditions. Every share has to be in per mille, because calAttrAdditionValues adds them up as
// they are, so a new source with another unit must be converted here. The labels end in "+"
// because the breakdown puts the number and "%" right behind them.
std::vector<allianceTeamAttrView::Share> allianceTeamAttrView::sharesOf(int index) const {
  const Table row = armyDesRead::getAttrAdditionData(curSelectedArmyType_, index);
  const int war = gAttrCondDef::ALL_WAR;
  const int target = row["target"].integer(), attribute = row["attribute"].integer();
  const kestAttributeCtrl& attributes = module<kestAttributeCtrl>();
  const equipmentCtrl& equipment = module<equipmentCtrl>();
  Table heroes, excluded;
  // An empty slot holds 0 and is left out, but the keys stay slot numbers: with only the second
  // slot filled, the table has key 2 and no key 1.
  for (int slot = 1; slot <= kSlots; ++slot)
    if (const int id = selectedHeroList_[slot - 1]) heroes.set(slot, id);
  for (int effect : kExcludedEffects) excluded.push(effect);
  // Ties a buff lookup to one source. The ids in "oldBuff" are summed twice below, once for DRESS
  // and once for VIP, and the source keeps these two shares apart.
  const auto buffFrom = [](int source) {
    return [source](const Value& id) { return module<buffCtrl>().getBuffEffect(id, source); };
  };
  // Pets are queried one by one and summed into a single share; with no pet selected the share is
  // 0.
  double pets = 0;
  for (const Value& pet : selectedPetList_.values())
    pets += perMille(attributes._queryPetAttr(war, target, attribute, pet["id"]));

  return {
      {"英雄 +",
       perMille(attributes._queryBattleHeroAttr(war, target, attribute, heroes, excluded))},
      {"英雄拥有即生效 +",
       perMille(attributes._queryNoBattleHeroAttr(war, target, attribute, heroes, excluded))},
      {"传奇装备加成 +", perMille(attributes._queryRuneAttr(war, target, attribute))},
      {"装备 +", equipment.queryEquipmentAttr(row["equipBuff"])},
      {"精炼大师 +", equipment.queryEquipmentMasterAttr(row["equipBuff"])},
      {"魂石 +", sumOf(row["wargemBuff"], buffFrom(gBuffSource::WAR_GEM))},
      {"魂石殿堂 +", perMille(attributes._queryWargemPalaceAttr(
                         war, target, attribute, palaceTypeOf(curSelectedArmyType_)))},
      {"学院科技 +", sumOf(row["tecBuff"],
                           [](const Value& id) {
                             // Technology power is a fraction, so 0.05 becomes 50 per mille. The
                             // lord skills below are converted in the same way.
                             return module<technologyCtrl>().getTechnologyPower(id) * 1000;
                           })},
      {"新科技 +", perMille(attributes._queryNewTechnologyAttr(war, target, attribute))},
      {"领主技能 +",
       sumOf(row["lordTecBuff"],
             [](const Value& id) { return module<lordSkillCtrl>().queryBuff(id) * 1000; })},
      {"城堡装扮和装扮图鉴 +", sumOf(row["oldBuff"], buffFrom(gBuffSource::DRESS))},
      {"VIP加成 +", sumOf(row["oldBuff"], buffFrom(gBuffSource::VIP))},
      {"宠物属性加成 +", pets},
  };
}

// Rebuilds curArmyAdds_, with the sum for addition i at key i, in per mille. It has to run before
// refreshSkillDes, which reads these keys. Without a selected army type the old sums stay in
// place, but refreshSkillDes doesn't read them then.
void allianceTeamAttrView::calAttrAdditionValues() {
  std::string breakdown = "======= 开始计算属性 =======";
  if (curSelectedArmyType_) {
    curArmyAdds_ = {};
    for (int i = 1; i <= kAdditions; ++i) {
      breakdown += "\n" + teamTexts::attribute(curSelectedArmyType_, i);
      double sum = 0;
      for (const Share& share : sharesOf(i)) {
        sum += share.perMille;
        // Dividing by 10 turns per mille into per cent: a share of 125 is written as 12.5%.
        breakdown += "\n" + (share.label + Value(share.perMille / 10).text()) + "%";
      }
      breakdown += "\n";
      curArmyAdds_.push(sum);
    }
  }
  showBreakdown(breakdown);
}

// The box stands in the way of whoever only tries the game: it needs the developers' switch.
void allianceTeamAttrView::showBreakdown(const std::string& text) const {
  if (VornDIsDebug()) logNote(text);
  if (sdkHooks().isGameDevelop()) VornDShowMsgBox(text);
}

bool allianceTeamAttrView::isSameAddition(const Value& a, const Value& b) {
  return std::abs(std::floor(a.num() * 10) - std::floor(b.num() * 10)) <= 1;
}

// Writes one line for each addition: "+0%" without an army type, otherwise the current sum. The
// difference from the stored page follows only if that page has the same army type and the values
// really differ.
void allianceTeamAttrView::refreshSkillDes() {
  const Colors color = colors();
  const TeamPage page = stored();
  for (int i = 1; i <= kAdditions; ++i) {
    std::string line;
    if (!curSelectedArmyType_) {
      // The names come from consecutive texts: addition 1 uses common_text_319, addition 2
      // common_text_320.
      line = i18n("common_text_" + std::to_string(318 + i)) + " " + leftToRight("+0%");
    } else {
      const double value = curArmyAdds_[i].num(), saved = page.armyAdds()[i].num();
      line = teamTexts::attribute(curSelectedArmyType_, i) + " " + teamTexts::addition(value);
      if (page.armyType() != curSelectedArmyType_) {
        // Nothing to compare with.
      } else if (isSameAddition(value, saved)) {
        // Takes over the saved number, so that the tiny difference isn't kept in curArmyAdds_. The
        // line was already built from the fresh value, which is less than 0.2 per mille away.
        curArmyAdds_.set(i, saved);
      } else {
        // The change is counted from the saved value: 150 now against 120 saved gives 30 in the
        // increase colour, and the reverse gives -30 in the decrease colour.
        line +=
            " " + VornDWrapHtmlTagByStyle(teamTexts::change(value - saved),
                                          inColor(value > saved ? color.increase : color.decrease));
      }
    }
    Text& label = node().at<Text>("Text_skill_des_" + std::to_string(i));
    label.setTextColor(gHex2Color(color.normal));
    label.setText(line);
  }
}
