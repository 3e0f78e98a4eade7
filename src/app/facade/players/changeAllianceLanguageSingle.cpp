/*
 * Shows one language and reports its choice to the owner's handler. Taps on the box and on the
 * name both end in choose, which ticks the box before the handler runs.
 */
#include "app/facade/players/changeAllianceLanguageSingle.h"

#include "app/common/nodes/clicks.h"
#include "app/common/services/sound.h"
#include "app/constdef/languageDef.h"
#include "app/state/alliance/allianceDesRead.h"

VIEW_CLASS(changeAllianceLanguageSingle);
VIEW_SAMPLE(changeAllianceLanguageSingle, [] { return Args{gLanguage::EN}; });

void changeAllianceLanguageSingle::ctor(const Args&) {
  box_->setSwallowsTouches(false);
  box_->onSelect([this](bool isSelected) {
    if (!isSelected) return;
    VornDPlaySound();
    choose();
  });
  bindCellTap(*name_, [this] {
    // A tap on the name of the chosen language isn't reported again.
    if (!box_->isSelected()) choose();
  });
}

void changeAllianceLanguageSingle::choose() {
  setCheck(true);
  // setHandle must have been called before the first choice.
  handler_(*this, languageID_);
}

void changeAllianceLanguageSingle::initData(const Args& languageId) {
  languageID_ = languageId[0].integer();
  name_->setText(allianceDesRead::getLanguageName(languageID_));
}

void changeAllianceLanguageSingle::setCheck(bool isChosen) {
  box_->setSelected(isChosen);
  box_->setTouchEnabled(!isChosen);
}
