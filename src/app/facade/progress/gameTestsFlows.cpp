// The screens and short flows among them, and what special soldiers add.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/armyDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/progress/gameTests.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/world/worldMapDefine.h"

// ---- special soldiers

double gGetArmyAttrAndSp(const Value& armyId, std::string_view attrKey, bool isSpecial,
                         bool isMax) {
  double value = armyltCtrl::getArmyAttrAndSp(armyId, attrKey);
  return isSpecial || isMax ? value + gGetSpecialAttrValue(armyId, attrKey, isMax) : value;
}

namespace {

// What a technology adds to the attribute with that id.
double bonusOf(const Value& tid, const Value& tree, int attributeId, bool isMax) {
  technologyCtrl& research = module<technologyCtrl>();
  std::optional<Technology> technology = research.getTechnoDataByID(tid, tree);
  if (!technology) return 0;
  int level = isMax ? technology->maxLevel() : technology->currentLevel();
  if (level <= 0) return 0;
  double sum = 0;
  Table ofLevel = Table::list({Table::list({tid, level})});
  for (const Value& effect : research.getTechnologyEffectList(ofLevel).values()) {
    Value kind = askModule("kestAttributeltCtrl", "getAttrEffect", {effect["id"]});
    if (kind["effectAttribute"].num() == attributeId) sum += effect["value"].num();
  }
  return sum;
}

}  // namespace

double gGetSpecialAttrValue(const Value& armyId, std::string_view attrKey, bool isMax) {
  const ArmyAttribute* attribute = ARMY_ATTR_ID.find(attrKey);
  if (!attribute || (!isMax && !module<armyCtrl>().getArmySpecialInfo(armyId))) return 0;
  Table soldier = askModule("specialSoldierltCtrl", "getSpecialInfo", {armyId}).table();
  Value tree = soldier["technologyType"];
  double sum = bonusOf(soldier["technologyID"], tree, attribute->value, isMax);
  for (auto [place, tid] : soldier["attributesID"].table())
    sum += bonusOf(tid, tree, attribute->value, isMax);
  return sum;
}

// ---- screens

void VornDRequestMailReport(const Value& mid, const Value& needView) {
  askModule("mailFunctions", "doRequestMailReport", {mid, needView});
}

Handle<basePanel> VornDShowHeroDrawCardView(int defaultPage) {
  constexpr int kLegends = 2;
  if (gIsBuildLocked(ZYM_BUILDID::BAR) || !gHasBuilding(ZYM_BUILDID::BAR)) {
    VornDShowMsgTip(i18n("quest_unlockland_49", {{"name", i18n("hero_build_name_01")}}));
    return {};
  }
  if (!gHeroCanDraw()) {
    VornDShowMsgTip(i18n("devilvalley_text_10", {{"num", unlockRule("HERODARWCARDUNLOCK").lv}}));
    return {};
  }
  Handle<basePanel> panel = VornDCreatePanel("heroDrawCardView");
  panel->call(defaultPage == kLegends ? "switchToLegendPage" : "switchToHeroPage");
  panel->show();
  return panel;
}

Tab VornDTabACBranchView(const Value& branchIndex) {
  return {{"s1",
           [](Context& c) {
             auto& league = module<allianceCompetitionCtrl>();
             c.call(league.tabRequest(&allianceCompetitionCtrl::reqGetInitData), "s2", {"retdata"});
           }},
          {"s3", [=](Context& c) {
             if (!(c.v["retdata"]["err"] == gErrDef::Err_None)) return;
             Handle<basePanel> panel = VornDCreatePanel("allianceCompetitionbranchDetailView");
             panel->show();
             panel->initData({branchIndex});
           }}};
}

void VornDShowDropItem(const Table& itemInfo, Point startPos, Point targetPos, double upX,
                       double upY, double upTime, double downTime) {
  auto asValue = [](Point p) { return Table{{"x", p.x}, {"y", p.y}}; };
  Handle<basePanel> item = VornDCreatePanel("eventSurpriseDropItem");
  item->show();
  item->node().setAnchor(0.5, 0.5);
  item->node().setPosition(startPos);
  item->call("bindActionInfo",
             {itemInfo, asValue(startPos), asValue(targetPos), upX, upY, upTime, downTime});
}

void VornDEnterBattleToHidePanel(basePanel& panel) {
  static const Key before("_battle_first_visible");
  auto refitMainScreen = [&panel](bool wasVisible) {
    if (wasVisible && panel.isTranslucentView) VornDSendMessage("MESSAGE_MAIN_IPHONEX_UPDATE");
  };
  VornDAddMessage(&panel, "MESSAGE_UI_BATTLE_START", [=, &panel](const Table&) {
    Node& node = panel.node();
    if (node.field(before).isNothing()) node.fields().set(before, node.isVisible());
    node.setVisible(false);
    refitMainScreen(node.field(before).isTrue());
  });
  VornDAddMessage(&panel, "MESSAGE_UI_BATTLE_END", [=, &panel](const Table&) {
    Value wasVisible = panel.node().field(before);
    if (wasVisible.isNothing()) return;
    panel.node().setVisible(wasVisible.isTrue());
    panel.node().fields().set(before, {});
    refitMainScreen(wasVisible.isTrue());
  });
}

void openCounterAttack() {
  if (worldMapDefine::isInWar() || worldMapDefine::isInKingdomBattle()) {
    VornDShowMsgTip(i18n("common_text_3302"));
  } else {
    openPanel("allianceCounterAttackView");
  }
}
