/*
 * Shows a hint with a close button and hands the decision to close to its owner. The button, the
 * back key and a finished touch lead to callback_, which is expected to close the panel; without
 * one, the latter two close it directly.
 */
#include "app/facade/city/cityBuildMoveTip.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "engine/scene/touch.h"

VIEW_CLASS(cityBuildMoveTip);
VIEW_SAMPLE(cityBuildMoveTip, [] { return Args{i18n("city_move_choose")}; });

void cityBuildMoveTip::ctor(const Args&) {
  node().setTouchEnabled(false);  // so that taps beside the tip reach the city
  bindClick(node().at("btnClose"), [this] {
    if (callback_) callback_();
  });
}

void cityBuildMoveTip::initData(const Args& text) {
  setChildText(node(), "textTip", text[0].text());
}

void cityBuildMoveTip::showTip(const std::string& text) {
  // Repeated calls only change the text, as the panel is shown just once.
  if (!node().parent()) show();
  initData({text});
}

void cityBuildMoveTip::onExitPanel() {
  basePanel::onExitPanel();
  if (callback_) callback_();
}

void cityBuildMoveTip::close(const Touch& touch) {
  // One touch reports several phases; reacting to the last keeps it from closing twice.
  if (touch.phase == TouchPhase::Ended) onCloseByReturnBtn();
}

void cityBuildMoveTip::onCloseByReturnBtn() { callback_ ? callback_() : closePanel(); }
