/*
 * Shows a tappable badge and redraws only the parts that differ from the last setting. setToptip
 * loads the layout if needed, compares the new record with shown_, then sets the shaking and the
 * timer for hiding. A tap runs onPressed, which sets isTapped_ so that the next hide() treats the
 * touch specially. A new setting leaves the node's visibility alone, so after hide() the owner has
 * to call show().
 */
#include "app/facade/city/buildingToptip.h"

#include "app/common/effects/commonActions.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/touch.h"

VIEW_CLASS(buildingToptip);
VIEW_SAMPLE(buildingToptip, [] { return Args{"icon_middle_food.png"}; });

namespace {

constexpr double kShownFor = 9;  // seconds

// Covers a button, so that a drag that begins on the button doesn't move the map.
class DragStop : public Node, public DragArea {
 public:
  explicit DragStop(Size size) {
    setSize(size);
    setTouchEnabled(true);
    // The touch has to go on to the button, which still needs it for its click.
    setSwallowsTouches(false);
  }
  DragArea* dragArea() override { return this; }
  bool takesDrag(const Touch&) override { return true; }
};

}  // namespace

Ref<Node> buildingToptip::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>(className());
}

void buildingToptip::load(const std::string& ccs) {
  if (badge_ && shown_.ccs == ccs) return;
  if (badge_) badge_->removeFromParent();
  badge_ = VornDCreateCSBNode(ccs);
  // The fresh badge has its icon and text hidden and stands still. Resetting the remembered state
  // to match makes setToptip fill in everything again, even content equal to the previous badge's.
  shown_ = {.ccs = ccs};
  isWobbling_ = false;
  if (!badge_) return;
  badge_->at("imgIcon").setVisible(false);
  badge_->at("textTip").setVisible(false);
  Node& button = badge_->at("btn");
  button.addChild(make<DragStop>(button.size()));
  button.onClick(own([this] { onPressed(); }));
  node().addChild(badge_);
}

void buildingToptip::setToptip(const Setting& record) {
  load(record.ccs);
  if (!badge_) return;  // no such layout: the city shows no badge
  if (record.imgIcon != shown_.imgIcon) {
    Image& icon = badge_->at<Image>("imgIcon");
    icon.setVisible(!record.imgIcon.empty());
    if (!record.imgIcon.empty()) icon.setFrame(record.imgIcon);
  }
  const std::string text = record.textTip.empty() && !record.textTipKey.empty()
                               ? i18n(record.textTipKey)
                               : record.textTip;
  if (text != shown_.textTip) {
    Text& label = badge_->at<Text>("textTip");
    label.setVisible(!text.empty());
    label.setText(text);
  }
  wobble(record.isWobbling);
  shown_ = record;
  shown_.textTip = text;
  // Drops the countdown of the previous setting, which would otherwise hide the new content too
  // early.
  if (hiding_) node().cancel(std::exchange(hiding_, 0));
  if (record.autoDelete) hiding_ = node().after(kShownFor, own([this] { hide(); }));
}

// Starts or stops shaking the badge. Resets the rotation, as the badge may stop in mid-shake.
void buildingToptip::wobble(bool isOn) {
  // Asking for the same state again returns here, so a running shake isn't restarted. It also lets
  // hide() run before a layout is loaded, when badge_ is still null.
  if (std::exchange(isWobbling_, isOn) == isOn) return;
  badge_->stopActions();
  badge_->setRotation(0);
  if (isOn) badge_->run(commonActions::topTipEffect());
}

void buildingToptip::hide() {
  if (std::exchange(isTapped_, false))
    noteOldScreen();  // keeps a second tap from reaching what is behind the badge
  node().setVisible(false);
  wobble(false);
}

void buildingToptip::onPressed() {
  isTapped_ = true;
  if (!shown_.sound.empty()) VornDPlaySound(shown_.sound);
  // Works on a copy, as the callback may call setToptip, which overwrites shown_ and the function
  // stored in it.
  const Fn<void()> callback = shown_.callback;
  if (callback) callback();
  VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TOP_TIP_HAND");
}
