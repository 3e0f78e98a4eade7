#include "app/game/army/troops/soldierSkillSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "app/state/city/armyDesRead.h"

VIEW_CLASS(soldierSkillSingle);
VIEW_OPERATION(soldierSkillSingle, initData);
VIEW_SAMPLE(soldierSkillSingle, [] { return Args{27}; });

void soldierSkillSingle::ctor(const Args& params) {
  if (button_)
    bindClick(*button_, [this] { openPanel("soldiersSkillInfoView", {skillID_, isSpecial_}); });
  if (gzym()) {
    VornDCustomSizeLabel(*info_, 400, 61);
    levelPlate_->setVisible(false);
    plateLevel_->setVisible(false);
  }
  if (params[0].isNumber()) initData(params[0], false);
}

void soldierSkillSingle::initData(SkillId skillID, bool isSpecial) {
  skillID_ = skillID;
  isSpecial_ = isSpecial;
  icon_->setFrame(armyDesRead::getSkillIcon(skillID));
  level_->setText(i18n("common_text_100", {{"lv", armyDesRead::getSkillLv(skillID)}}));
  name_->setText(armyDesRead::getSkillName(skillID, isSpecial));
  info_->setText(armyDesRead::getSkillDes(skillID));
}

void soldierSkillSingle::showSkillLv() {
  if (!gzym()) return;
  levelPlate_->setVisible(true);
  plateLevel_->setVisible(true);
  plateLevel_->setText(level_->text());
  level_->setVisible(false);
}
