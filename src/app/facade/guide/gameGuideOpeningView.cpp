#include "app/facade/guide/gameGuideOpeningView.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/state/player/lordLocalData.h"
#include "engine/effects/skeleton.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"

VIEW_CLASS(gameGuideOpeningView);
VIEW_SAMPLE(gameGuideOpeningView, [] { return Args{"guide_sample"}; });

namespace {

constexpr const char* kFigure = "spine/hero/hero_5502007.skel";
constexpr Point kSide{150, 0};               // added to the positions of pictures and figures
constexpr double kFade = 0.2, kBlink = 0.6;  // seconds

// Mirrors an offset in right-to-left languages, so that it still points towards the middle of the
// screen.
Point inwards(Point p) { return {VornDFIsRA() ? -p.x : p.x, p.y}; }

}  // namespace

void gameGuideOpeningView::ctor(const Args&) {
  // Anchored at the corner, so that it covers whatever screen it is added to.
  node().setAnchor(0, 0);
  node().setPosition(0, 0);
  touch_->setVisible(false);
  touch_->setOpacity(0);  // invisible until touches are accepted
  const Ref<Skeleton> figure = make<Skeleton>(kFigure);
  figure->setAnimation(0, "animation", true);
  showFigure(figure);
  node().onTouch([this](const Touch& touch) {
    if (canTouch_ && touch.phase == TouchPhase::Ended) end();
  });
}

// ---- the line of text

void gameGuideOpeningView::initData(const Args& data) {
  setMsg(i18n(data[0].text()));
  showLabelTouch(false);
}

void gameGuideOpeningView::setDelay(double delay, double delayForTouch) {
  delay_ = delay;
  delayForTouch_ = delayForTouch;
}

void gameGuideOpeningView::onEnterPanel() {
  const auto letTouch = [this] {
    canTouch_ = true;
    touch_->run(repeatForever(sequence({fadeTo(kBlink, 255), fadeTo(kBlink, 80)})));
  };
  Node& content = *node().child("ccsView");
  content.setOpacity(0);
  content.run(sequence({delay(delay_), fadeIn(kFade)}));
  content.run(sequence({delay(delay_ + delayForTouch_), letTouch}));
  if (autoClose_ > 0) content.run(sequence({delay(delay_ + autoClose_), [this] { end(); }}));
}

void gameGuideOpeningView::end() {
  const Fn<void()> callback = std::exchange(endCallback_, {});
  closePanel();
  callback();
}

void gameGuideOpeningView::showLabelTouch(bool alignR) {
  touch_->setVisible(true);
  if (!alignR) return;
  touch_->setX(node().width() - touch_->x());
  touch_->setAnchor(1 - touch_->anchor().x, touch_->anchor().y);
}

// ---- the adviser

void gameGuideOpeningView::showFigure(const Ref<Node>& figure) {
  if (figure_) figure_->removeFromParent();
  figure_ = figure;
  adviser_->addChild(figure_);
  setSpineNpcOffsetPos();
}

void gameGuideOpeningView::setNpcImage(const std::string& frame) {
  showFigure(make<Sprite>(frame));
}

// Moves the adviser to the other side and mirrors everything in their node.
void gameGuideOpeningView::changeSides() {
  adviser_->setX(node().width() - adviser_->x());
  adviser_->setScaleX(-adviser_->scaleX());
}

void gameGuideOpeningView::setNpcAlignR(bool needFlippedX) {
  changeSides();
  if (!needFlippedX) figure_->setScaleX(-figure_->scaleX());
}

void gameGuideOpeningView::setNewPos(Point pos) { figure_->setPosition(inwards(kSide + pos)); }

void gameGuideOpeningView::setNPCScale(double scale) {
  figure_->setScale(figure_->scaleX() < 0 ? -scale : scale, scale);
}

void gameGuideOpeningView::setSpineNpcOffsetPos(Point offset) { setNewPos(offset); }

void gameGuideOpeningView::addLordSpineAnimation(const Value& imageId, Point pos) {
  const double scale = figure_->scaleY();
  showFigure(lordLocalData::getSpineAnimationNode(imageId, nullptr));
  figure_->setScale(scale);
  figure_->setPosition(inwards(pos));
}
