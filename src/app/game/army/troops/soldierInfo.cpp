#include "app/game/army/troops/soldierInfo.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/armyAttributes.h"
#include "app/facade/army/dismissal.h"
#include "app/facade/army/soldierItem.h"
#include "app/game/army/troops/soldierAttributes.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/specialSoldierltCtrl.h"

VIEW_CLASS(soldierInfo, .isPart = true);
VIEW_SAMPLE(soldierInfo, [] { return Args{405}; });

void soldierInfo::ctor(const Args&) {
  bindCellTap(*dissolve_, [this] { dismiss(); });
}

double soldierInfo::fill(int armyId) {
  armyId_ = armyId;
  const auto special = module<armyCtrl>().getArmySpecialInfo(armyId);
  const bool isTrap = serviceFunctions::isTrapID(armyId);

  constexpr AttributeRows kRows{-84, "Image_1_0_0_0", 7, "textValue"};
  const double height = -showSoldierAttributes(node(), armyId, kRows) - (isTrap ? 0 : 12);
  setChildText(
      node().at("Node_8"), "textValue",
      i18n("common_text_097") + thousandsText(gGetArmyAttrAndSp(armyId, ARMY_ATTR::POWER, true)));
  Node &plate = node().at("Image_attr"), &inner = node().at("Image_17");
  plate.setSize(plate.width(), height);
  inner.setSize(plate.width(), height - 1);

  Node& picture = node().at("Image_Soldier");
  picture.showFrame(armyDesRead::getPortrait(armyId));
  picture.setY(-height + 24);
  node().at("Node_dismiss").setY(-height + 11);
  Text& name = node().at<Text>("textSoldierName");
  name.setText(armyDesRead::getName(armyId, special.has_value()));
  node().at("spriteSoldierLv").showFrame(armyDesRead::getLvImg(armyId));
  auto item = cellChild<soldierItem>(node(), "CCS_soldierItem");
  item->initData(armyId, special);
  // The button is for kinds that are special soldiers or can become so.
  item->node()
      .at("Button_click")
      .setVisible(specialSoldierltCtrl::getSpecialInfo(armyId).has_value());
  item->setClickEventListener([armyId] {
    VornDPlaySound();
    openPanel("specialSoldierInfo", {armyId});
  });

  const double skills = fillSkills(special.has_value());
  updateSoldier();

  Node &info = node().at("Node_info"), &top = node().at("Node_bg");
  node().at("Node_skill").setY(skills + 65);
  info.setY(skills + 65 + height + 30);
  node().at("Panel_1").setSize(574, height + 100);
  node().at("Panel_1").setY(-height - 122);
  top.setY(info.y() + 82);
  const double total = top.y() + 3;
  node().at("panelTouch").setSize(624, total);
  node().setSize(node().width(), total);
  return total;
}

double soldierInfo::fillSkills(bool isSpecial) {
  const Table skills = armyDesRead::getSkill(armyId_);
  setChildText(node().at("Node_skill_main"), "Text_title", i18n("train_soldier_feature"));
  setChildText(node().at("Node_skill_passive"), "Text_title", i18n("train_skill_details"));
  const char* buttons[] = {"Button_skill", "Button_skill_1", "Button_skill_2"};
  for (int i = 1; i <= 3; ++i)
    if (skills.has(i)) fillSkill(node().at(buttons[i - 1]), skills[i], isSpecial);
  const bool hasThree = skills.has(3);
  node().at("Button_skill_2").setVisible(hasThree);
  node().at("Image_45").setVisible(hasThree);
  const double frame = hasThree ? 234 : 143;
  node().at("Image_37").setSize(523, frame);
  return 149 + frame;
}

void soldierInfo::fillSkill(Node& button, const Value& skill, bool isSpecial) {
  button.at("Image_icon").showFrame(armyDesRead::getSkillIcon(skill));
  setChildText(button, "Text_des", armyDesRead::getSkillDes(skill));
  if (button.find("Text_name"))
    setChildText(button, "Text_name", armyDesRead::getSkillName(skill, isSpecial));
  bindCellTap(button, [skill, isSpecial] {
    openPanel("soldiersSkillInfoView", {skill, isSpecial});
  });
}

void soldierInfo::updateSoldier() {
  const double count = module<armyCtrl>().getArmyCount(armyId_, gArmyOpType::normal);
  have_->setText(i18n("common_text_318") + thousandsText(count));
  dissolve_->setVisible(!hideDissolve_ && count > 0);
  if (dissolve_->isVisible()) {
    VornDAlignNodeArrayOnCenterX(0, {have_.get(), dissolve_.get()}, VornDFIsRA(), {5});
  } else {
    VornDAlignNodeArrayOnCenterX(0, {have_.get()});
  }
}

void soldierInfo::dismiss() {
  if (!canDismiss(armyId_))
    return void(VornDShowMsgBox(i18n("common_text_2564"), i18n("common_text_204")));
  openPanel("dissolveSoldiersView",
            {Table{{"num", module<armyCtrl>().getArmyCount(armyId_, gArmyOpType::normal)},
                   {"id", armyId_}}});
}
