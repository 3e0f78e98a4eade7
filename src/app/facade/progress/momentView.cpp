#include "app/facade/progress/momentView.h"

#include <utility>

#include "app/common/effects/effectNodes.h"
#include "app/common/effects/lightRays.h"
#include "app/common/panels/g_fgMgr.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/gameFlow.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"

namespace {

constexpr int kPriority = 10;  // before offers and daily windows
constexpr int kAboveButtons = 50;
constexpr const char* kSparks = "complete_moment.plist";
constexpr double kComing = 0.3, kGoing = 0.25;
constexpr double kReading = 1;
constexpr double kUnheard = 0.4;  // the tap that has brought it may be one of several
constexpr double kBelowNote = 165;

int told = 0;

}  // namespace

void momentView::offer(const std::string& name, bool (*isWaiting)()) {
  if (g_fgMgr::hasTabByCondition([&](const fgPopWin& other) { return other.name == name; })) return;
  g_fgMgr::add({.name = name, .priority = kPriority, .createFunc = [name, isWaiting] {
                  View* mainUI = VornDCurrentMainUI();
                  if (!mainUI || !isWaiting()) return Handle<basePanel>();
                  Handle<momentView> view = createView(name).as<momentView>();
                  view->isWaiting_ = isWaiting;
                  mainUI->node().addChild(view.node(), kAboveButtons);
                  return view.as<basePanel>();
                }});
}

bool momentView::isMainScreenSeen() { return !g_fgMgr::hasTypeInTop(gFgType_panelBlock); }

bool momentView::isTold() { return told > 0; }

void momentView::ctor(const Args&) {
  notAddToManager = true;
  node().setTouchEnabled(false);
  if (Node* rays = node().find("Node_rays")) rays->addChild(make<lightRays>());
}

void momentView::onEnterOther() {
  node().every(0.1, [this](double) {
    if (!isOverPanels_ && !isMainScreenSeen()) closePanel();
  });
  ++told;
  const bool isBelow = VornDCurrentTopPanelFromManager() || alertLayer()->child(kNote);
  if (!isOverPanels_ && isBelow) done_->setY(done_->y() - kBelowNote);
  node().after(kUnheard, [this] {
    listener_ = TouchDispatcher::get().listen(node(), [this](const Touch& touch) {
      if (isMeant(touch)) return false;
      forget();
      leave();
      return false;
    });
  });
  goOn();
}

void momentView::onExitOther() {
  if (listener_) TouchDispatcher::get().stopListening(listener_);
  --told;
  if (!isRead_) putBack();
  if (isWaiting_ && isWaiting_()) offer(className(), isWaiting_);
  g_fgMgr::step();
}

void momentView::goOn() {
  if (!showNext()) closePanel();
}

void momentView::play(double stay, double early, Fn<void()> beforeEnd) {
  if (Node* rays = node().find("Node_rays"); rays && rays->isVisible())
    done_->addChild(
        VornDCreateEffectNode({{.plist = kSparks, .pos = rays->position(), .scale = 2}}, "", true));
  isRead_ = false;
  done_->run(sequence({delay(kReading), [this] { noteRead(); }}));
  done_->setScale(0.5);
  done_->setOpacity(0);
  done_->run(sequence({parallel({scaleTo(kComing, 1).eased(curve::easeOutBack), fadeIn(kComing)}),
                       delay(stay - early),
                       [beforeEnd = std::move(beforeEnd)] {
                         if (beforeEnd) beforeEnd();
                       },
                       delay(early), fadeOut(kGoing), [this] { goOn(); }}));
}

void momentView::noteRead() {
  if (!std::exchange(isRead_, true)) read();
}

// What the touch opens comes before the next window.
void momentView::leave() {
  if (std::exchange(isLeaving_, true)) return;
  noteRead();
  done_->stopActions();
  done_->run(sequence({fadeOut(kGoing), [this] { closePanel(); }}));
}
