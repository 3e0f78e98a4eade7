/*
 * Shows one kind of wounded soldier with a slider for a number of them and a button to dismiss
 * them. showArmy fills the row, and the slider then reports each change to army_ and, if set, to
 * changed_. setCurVal brings in new numbers from outside.
 */
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/army/dismissal.h"
#include "app/facade/army/soldierItem.h"
#include "app/game/army/hospital/hospitalView.h"
#include "app/state/city/armyDesRead.h"

VIEW_CLASS(hospitalSingle, .isPart = true);

namespace {

constexpr Color kCount{255, 230, 100};

}  // namespace

void hospitalSingle::ctor(const Args&) {
  node().setTouchEnabled(false);
  slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_dismissslider");
  bindCellTap(node().at("btnSmall"), [this] { dismiss(); });
}

void hospitalSingle::showArmy(const WoundedArmy& army) {
  army_ = army;
  const std::optional<ArmySpecialInfo> special = module<armyCtrl>().getArmySpecialInfo(army.id);
  cellChild<soldierItem>(node(), "CCS_soldierItem")->initData(army.id, special);
  name_ = armyDesRead::getName(army.id, special.has_value());
  setChildText(node(), "textSoldier", name_);
  // The slider has no callback while it's being filled, so setting its values can't be reported as
  // a change by the player.
  slider_->setSliderCallBack({});
  slider_->initData({.maxValue = army.num, .curValue = army.cur, .editBoxData = {.color = kCount}});
  slider_->setSliderCallBack([this](double cur) {
    army_.cur = cur;
    if (changed_) changed_(cur);
  });
}

void hospitalSingle::setCurVal(const WoundedArmy& army) {
  // The row is rebuilt only if a number differs. A value that came from this very slider therefore
  // doesn't reset it.
  if (army.cur != slider_->getSliderCurValue() || army.num != slider_->getSliderData().maxValue)
    showArmy(army);
}

void hospitalSingle::dismiss() {
  // An army that can't be dismissed gets a message, and the dismissal panel stays closed.
  if (!canDismiss(army_.id))
    return void(VornDShowMsgBox(i18n("common_text_2564"), i18n("common_text_204")));
  auto box = VornDCreatePanel("hospitalDismissView");
  // Passes on the full number of wounded, not the slider's current value.
  box->initData({Table{{"id", army_.id}, {"num", army_.num}}});
  box->call("setTitle", {i18n("common_text_406", {{"name", name_}})});
  box->show();
}
