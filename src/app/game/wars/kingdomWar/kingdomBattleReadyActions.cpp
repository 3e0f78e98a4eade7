// What the buttons of the conquest war's screen do.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/world/navigation.h"
#include "app/game/wars/kingdomWar/kingdomBattlePriceView.h"
#include "app/game/wars/kingdomWar/kingdomBattleReadyView.h"

void kingdomBattleReadyView::showTitleOf(Button& button, const char* key) {
  const Size room = gzym() ? Size{212, 55} : Size{220, 58};
  button.setTitle(i18n(key));
  VornDButtonMultiLineFit(button, room.width, {}, room.height);
}

void kingdomBattleReadyView::bindButtons() {
  for (auto [name, key] : {std::pair{"Button_go", "common_text_2186"},
                           {"Button_detect", "server_war_title_01"},
                           {"Button_Resurgence_Tree", "server_war_title_10"},
                           {"Button_DeadArmy", "server_war_title_09"}}) {
    Button& button = node().at<Button>(name);
    showTitleOf(button, key);
  }
  for (auto [label, key] :
       {std::pair{"Text_btn_price", "common_text_2078"}, {"Text_btn_history", "common_text_3032"}})
    setChildText(node(), label, i18n(key));

  for (const char* way : {"Button_go", "Button_detect"})
    bindClick(node().at(way), [this] { btnGoClick(); });
  bindClick(node().at("Button_help"), [this] { btnHelpClick(); });
  bindClick(node().at("Button_price"), [this] { btnPriceClick(); });
  bindClick(node().at("Button_DeadArmy"), [this] { btnDeadArmyInfoClick(); });
  for (auto [button, screen] : {std::pair{"Button_history", "kingdomBattleHistoryView"},
                                {"Button_Resurgence_Tree", "lifeSpringsView"},
                                {"Button_report", "kingdomBattleReportView"},
                                {"Button_special", "kingdomBattleSpecialTip"}})
    bindClick(node().at(button), [screen = screen] { openPanel(screen); });
}

// Goes to the middle of the enemy's map.
void kingdomBattleReadyView::btnGoClick() {
  if (gGetCastleLv() < CASTLE_LV16_LIMITED)
    return void(VornDShowMsgTip(i18n("common_text_2258", {{"lv", CASTLE_LV16_LIMITED}})));
  const double middle = gMapMaxCoordinate / 2;
  VornDGotoWorldMapPoint(Table{{"x", middle}, {"y", middle}}, false, goKid_);
  VornDRemoveAllPrePanelFromManager(this);
}

void kingdomBattleReadyView::btnHelpClick() {
  userSDKManager::showFAQSection(userSDKManager::FAQSectionType::KINGDOMBATTLE_HELP);
  if (userSDKManager::isBeta()) openPanel("kingdomBattleDeveloperPanel");
}

void kingdomBattleReadyView::btnPriceClick() {
  auto rewards = VornDCreatePanel("kingdomBattlePriceView").as<kingdomBattlePriceView>();
  rewards->switchToRewardPage();
  rewards->show();
}

void kingdomBattleReadyView::btnDeadArmyInfoClick() {
  Handle<basePanel> losses = VornDCreatePanel("lifeSpringsDeadArmyInfoView");
  losses->call("setExtraDes",
               {i18n_embed_html("heal_tip_01", Table{{"s1", Table{{"color", "#FF9000"}}},
                                                     {"__default", Table{{"color", "#FFF9CB"}}}})});
  losses->initData({});
  losses->show();
}
