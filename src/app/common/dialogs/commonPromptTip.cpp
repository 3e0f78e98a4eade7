/*
 * Builds a tip around its text and optional icon, puts it on the alert layer, or on the scene if
 * there is none, and lets it fade away. `showTip` fits the size first, since `makeRoom` needs the
 * height to push earlier tips upwards. Tips find each other as children of the same layer and
 * agree on places through `targetY_`.
 */
#include "app/common/dialogs/commonPromptTip.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/services/gameFlow.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

VIEW_CLASS(commonPromptTip);

namespace {

constexpr double kMostWidth = 560;
constexpr double kMargin = 24;
constexpr double kGap = 8;
constexpr double kHeightOnScreen = 0.62;  // where tips appear, as a fraction of the screen's height
constexpr double kFadeTime = 0.2;
constexpr double kRise = 30;
constexpr double kLeastTime = 1.5, kMostTime = 4;
constexpr double kTimeForLetter = 0.035;
const Key kName("commonPromptTip");

}  // namespace

void commonPromptTip::showTip(const std::string& message, const Ref<Node>& icon, Node*,
                              const TipOptions& other, bool isNotHtml) {
  message_->setMarkup(!isNotHtml);
  // Removes any wrapping width, so that `arrange` measures the text unwrapped.
  message_->setTextArea({});
  message_->setText(message);
  if (icon) node().addChild(icon, 1);
  arrange(icon.get());

  Node* layer = alertLayer() ? alertLayer() : Stage::get().scene();
  if (!layer) return;
  const Display& display = Stage::get().display();
  node().setName(kName);
  double y = other.customY.value_or(display.height * kHeightOnScreen);
  node().setPosition(Point{display.width / 2, y} + other.offset);
  targetY_ = node().y();
  // Runs before the tip joins the layer, as it would otherwise find itself among the earlier tips
  // and push itself up.
  makeRoom();
  layer->addChild(Ref<Node>(&node()), 1);
  // The size counts bytes, including markup: 20 bytes give 0.7 seconds, raised to 1.5, and 100
  // bytes give 3.5.
  leave(std::clamp(kTimeForLetter * double(message.size()), kLeastTime, kMostTime));
}

// Places the icon at the beginning of the line and the text beside it.
void commonPromptTip::arrange(Node* icon) {
  double iconWidth = icon ? icon->box().width + kMargin / 2 : 0;
  // An icon 40 wide takes 52 with its gap, which leaves 560 - 48 - 52 = 460 for the text before it
  // wraps.
  double room = kMostWidth - 2 * kMargin - iconWidth;
  if (message_->width() > room) message_->setTextArea({room, 0});
  double height = std::max(message_->height(), icon ? icon->box().height : 0) + kMargin;
  double width = message_->width() + iconWidth + 2 * kMargin;
  node().setSize(width, height);
  node().setAnchor(0.5, 0.5);
  background_->setSize(width, height);
  background_->setPosition(width / 2, height / 2);
  message_->setPosition(VornDFPosXForRight(width - kMargin - message_->width() / 2, width),
                        height / 2);
  if (!icon) return;
  icon->setAnchor(0.5, 0.5);
  icon->setPosition(VornDFPosXForRight(kMargin + icon->box().width / 2, width), height / 2);
}

void commonPromptTip::setMegTxtCenter() { message_->setAlign(Align::Center); }

// Moves earlier tips up if they are in the way, the latest one first.
void commonPromptTip::makeRoom() {
  Node* layer = alertLayer() ? alertLayer() : Stage::get().scene();
  const std::vector<Ref<Node>>& others = layer->children();
  double free = targetY_ + node().height() / 2 + kGap;
  // Goes from the newest child to the oldest, raising `free` above each tip. A new tip at 400 with
  // a height of 60 sets `free` to 438; an earlier one of the same size and place has its lower
  // edge at 370, moves up by 68 to 468, and `free` becomes 506.
  for (std::size_t i = others.size(); i-- > 0;) {
    auto* tip = others[i]->view<commonPromptTip>();
    if (!tip) continue;
    double half = tip->node().height() / 2, way = free - (tip->targetY_ - half);
    if (way > 0) {
      // The target changes at once while the node is still moving, so the next tip reckons with
      // the final place and not with one on the way.
      tip->targetY_ += way;
      tip->node().run(moveBy(kFadeTime, {0, way}));
    }
    free = tip->targetY_ + half + kGap;
  }
}

void commonPromptTip::leave(double seconds) {
  node().setOpacity(0);
  node().run(sequence({fadeIn(kFadeTime), delay(seconds),
                       parallel({fadeOut(2 * kFadeTime), moveBy(2 * kFadeTime, {0, kRise})}),
                       removeSelf()}));
}
