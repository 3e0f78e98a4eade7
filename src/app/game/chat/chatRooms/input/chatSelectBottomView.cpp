/*
 * Lists the configured phrases in a scroll view and sends the tapped one through the delegate. The
 * rows are cloned once from a template, and a tap leads to `choose`, which sends the phrase and
 * then hides the panel. A touch on the mask hides the panel too, but lets the touch through.
 */
#include "app/game/chat/chatRooms/input/chatSelectBottomView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/chat/chatDef.h"
#include "app/state/base/configTable.h"
#include "engine/scene/action.h"

VIEW_CLASS(chatSelectBottomView, .isPart = true);

namespace {

constexpr double kRowHeight = 50, kRowX = 250;
const ConfigTable phrases("devilvalley_message");

}  // namespace

void chatSelectBottomView::ctor(const Args&) {
  place_ = panel_->position();
  Node* mask = node().find("Size_Select_Bottom_View");
  if (!mask) return;
  mask->onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Began && delegate_) delegate_->hideSelectBottomUI();
  });
  mask->setSwallowsTouches(false);
}

void chatSelectBottomView::initData() {
  if (std::exchange(hasRows_, true)) return scroll_->jumpToTop();
  const int count = phrases.rows().size();
  // At least the view's height, so that a few rows start at the top: three rows in a view of 200
  // lie at 150, 100 and 50.
  const double height = std::max(scroll_->height(), count * kRowHeight);
  scroll_->setInnerSize({scroll_->innerSize().width, height});
  Ref<Node> row = template_.get();
  row->removeFromParent();
  for (int k = 1; k <= count; ++k) {
    Ref<Node> made = row->clone();
    made->setTag(k);
    made->setPosition(VornDFPosXForRight(kRowX, scroll_->innerSize().width),
                      height - k * kRowHeight);
    setChildText(*made, "text_label", i18n(phrases.value(k, "message").text()));
    VornDAutoScaleLabel(made->find("text_label"), made->width());
    made->at("line").setVisible(k < count);
    Node& area = made->at("eventBtn");
    area.setTag(k);
    bindCellTap(area, [this, k] { choose(k); });
    scroll_->addChild(made);
  }
}

void chatSelectBottomView::choose(int phrase) {
  if (!delegate_) return;
  // Sends the phrase's row number and not its translated text.
  delegate_->chatSendOneMessage({gChatTypeDef::chat_content_devil_valley_battle, phrase});
  delegate_->hideSelectBottomUI();
}

void chatSelectBottomView::onOffsetUI(double offsetY, double duration) {
  panel_->stopActions();
  // Counts from the original place, so repeated calls don't add up.
  panel_->run(moveTo(duration, place_ + Point{0, offsetY}));
}
