/*
 * Ties one kind of soldier to a slider for the number that marches. initData stores the row, shows
 * what is available and sets up the slider; from then on, each change of the slider reaches the
 * owner's handler with the id of the stored row.
 */
#include "app/facade/army/worldDispatchArmySingle.h"

#include "app/common/language/markupText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "engine/layout/layout.h"

VIEW_CLASS(worldDispatchArmySingle);
VIEW_SAMPLE(worldDispatchArmySingle, [] {
  return Args{Table{{"armyid", 405}, {"armycount", 21000}, {"curCount", 9000}}};
});

Ref<Node> worldDispatchArmySingle::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("worldDispatchArmySingle");
}

void worldDispatchArmySingle::ctor(const Args& params) {
  // Has to come before initData, which uses the slider at once.
  slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_count");
  if (params[0].isTable()) initData(params[0].table());
}

void worldDispatchArmySingle::initData(const DispatchRow& row) {
  TextField* field = slider_->getEditBox();
  // A number being typed belongs to the old kind. The keyboard closes while row_ still holds that
  // kind, so a change caused by closing isn't reported under the new id.
  if (row.armyid() != row_.armyid() && field->isEditing()) field->closeKeyboard();
  row_ = row;
  picture_->setFrame(armyDesRead::getIcon(row.armyid()));
  const bool isSpecial = module<armyCtrl>().getArmySpecialInfo(row.armyid()).has_value();
  name_->setText(armyDesRead::getName(row.armyid(), isSpecial));
  owned_->setText(thousandsText(row.armycount()));
  // Without a callback during the setup, filling the row isn't reported as a new choice.
  slider_->setSliderCallBack({});
  slider_->initData({.maxValue = row.armycount(), .curValue = row.curCount()});
  slider_->setSliderCallBack([this](double count) {
    changed_(*this, {{"armyid", row_.armyid()}, {"armycount", count}});
  });
}

void worldDispatchArmySingle::showOnPaper(Color name, Color count) {
  node().at("Image_bg").showFrame("common_paper_plate.png");
  for (auto [label, color] : {std::pair{name_.get(), name}, {owned_.get(), count}}) {
    label->setTextColor(color);
    VornDHideEffect(*label);
  }
}
