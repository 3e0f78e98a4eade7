/*
 * Builds a view's node from a layout, runs its hooks as it enters and leaves the scene, and
 * manages its picture sheets. onEnter announces the view, subscribes and then starts the
 * controller; onExit stops the controller before it drops subscriptions, timers and sheets. The
 * list images_ ties loading to release: loadImages adds an entry for each sheet, the load callback
 * marks it, and freeImages unloads the marked ones.
 */
#include "app/common/panels/baseView.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/rechargeDef.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/layout/layout.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/stage.h"
#include "engine/widgets/panel.h"

namespace {

// The box around a layout. Touches under a phone's notch or home bar count as touches at the
// nearest screen edge, so that they don't reach the city, which is visible there.
struct ViewBox : Panel {
  bool hits(Point world) const override {
    // With a display height of 1000, a touch at y = -20 is tested as y = 0 and one at 1030 as
    // 1000.
    return Panel::hits({world.x, std::clamp(world.y, 0.0, Stage::get().display().height)});
  }
  Ref<Node> blank() const override { return make<ViewBox>(); }
};

}  // namespace

baseView::baseView() = default;
baseView::~baseView() = default;

Ref<Node> baseView::makeNode(const ViewTarget& target) {
  if (target.node) return target.node;
  std::string name = target.layout;
  // The target's layout comes first, then the one in the options; with neither, a layout named
  // after the class must exist.
  if (name.empty()) name = options().layout ? options().layout : className();
  Ref<Node> node = wrapLayout(loadLayout(name));
  node->setName(name);
  return node;
}

Ref<Node> baseView::wrapLayout(const Ref<Node>& layout) {
  Ref<Panel> box = make<ViewBox>();
  box->setSize(layout->size());
  const Display& display = Stage::get().display();
  box->setAnchor(0.5, 0.5);
  box->setPosition(display.width / 2, display.height / 2);
  box->setTouchEnabled(true);
  // The box has the layout's size, so the layout fills it exactly once its corner lies on the
  // box's origin.
  layout->setPosition(0, 0);
  layout->setAnchor(0, 0);
  layout->setName("ccsView");
  box->addChild(layout, 1);
  return box;
}

void baseView::setBackGround(double opacity, Color color) {
  if (!backGround_) {
    const Display& display = Stage::get().display();
    Ref<Panel> layer = make<Panel>(Size{display.width, display.fullHeight()});
    layer->setName("backGround");
    // The layer is taller than the view's area and starts below zero: with a bottom inset of 34,
    // at y = -34.
    layer->setY(-display.insetBottom);
    node().addChild(layer, -1);
    backGround_ = layer;
  }
  static_cast<Panel*>(backGround_.get())->setBackground(color, opacity);
}

void baseView::setBackGroundColorOpacity(double opacity) {
  // Unlike setBackGround, this creates no layer, so without one the opacity is dropped and the
  // getter still returns 0.
  if (backGround_) static_cast<Panel*>(backGround_.get())->setBackgroundOpacity(opacity);
}

double baseView::getBackGroundColorOpacity() const {
  return backGround_ ? static_cast<Panel*>(backGround_.get())->backgroundOpacity() : 0;
}

void baseView::openTestType() { setBackGround(204, {100, 100, 100}); }

double baseView::getPanelOffsetHeight() const {
  double height = Stage::get().display().height;
  if (isADShow.type == ScreenAdvert::None) return height;
  return height - (gzym() ? RECHARGE_AD_HEIGHT_ZYM : RECHARGE_AD_HEIGHT);
}

void baseView::onEnter() {
  guarded([&] { VornDSendMessage("MESSAGE_MAINUI_OPEN_BASEVIEW", {{"panel", Value(&node())}}); });
  guarded([&] { onMessageListener(); });
  guarded([&] { onEnterOther(); });
  if (useController) callTabOnStage(tabController(), className());
}

void baseView::onExit() {
  guarded([&] {
    // The local strong reference keeps the context alive during stop, even if the "final" step
    // clears c_ meanwhile.
    if (Ref<Context> controller = c()) controller->stop();
  });
  c_ = nullptr;
  VornDRemoveMessageByTarget(this);
  VornDManagerRemoveTimerByTarget(this);
  // Sheets go before onExitOther runs, so an override can't count on their pictures unless
  // freeImagesOnExit is off.
  freeImages();
  onExitOther();
}

Tab baseView::tabController() {
  // The steps hold the view weakly, because the controller may still run a step after the view is
  // destroyed.
  Weak<baseView> self(this);
  return {
      {"s1",
       [self](Context& c) {
         if (!self) return;
         self->c_ = Weak<Context>(&c);
         if (Tab main = self->tabMain()) c.call(main, "main");
       }},
      {"final",
       [self](Context&) {
         if (self) self->c_ = nullptr;
       }},
      {"event", g_t::empty_event},
  };
}

// ---- sheets of pictures

void baseView::loadImages(const std::vector<SpriteSheet>& list, Fn<void()> onLoaded) {
  struct Count : Object {
    std::size_t missing = 0;
  };
  // The callbacks share this counter, which must outlive the call. For three sheets it goes from 3
  // to 0, and the third callback runs onLoaded. An empty list starts no load and so never runs it.
  Ref<Count> count = make<Count>();
  count->missing = list.size();
  for (const SpriteSheet& sheet : list) {
    // The entry must exist before the load starts, or a callback that came at once would find
    // nothing to mark.
    images_.push_back({sheet});
    auto loaded = [=, self = Weak<baseView>(this), name = sheet.name](bool) {
      // The list of sheets died with the view, so the callback unloads the sheet itself and skips
      // onLoaded.
      if (!self) {
        logNote("对象已经被释放");
        SpriteFrames::get().unloadSheet(name);
        return;
      }
      logNote("加载资源: " + name + ".plist");
      self->keepImage(name);
      if (--count->missing == 0) onLoaded();
    };
    SpriteFrames::get().loadSheetLater(sheet.name, sheet.overridePrefix, loaded);
  }
}

void baseView::keepImage(std::string_view name) {
  for (LoadedSheet& image : images_) {
    // A sheet requested twice has two entries. Each callback marks one of them, so freeImages
    // unloads the sheet as often as it was loaded.
    if (image.isLoaded || image.sheet.name != name) continue;
    image.isLoaded = true;
    return;
  }
}

bool baseView::isImageLoad(std::string_view name) const {
  // Only names are compared, so a sheet that is still loading counts as well.
  return std::ranges::any_of(images_,
                             [&](const LoadedSheet& image) { return image.sheet.name == name; });
}

// Unloads each loaded sheet once. Sheets that are still loading stay on the list.
void baseView::freeImages() {
  if (!freeImagesOnExit) return;
  for (const LoadedSheet& image : images_)
    if (image.isLoaded) SpriteFrames::get().unloadSheet(image.sheet.name);
  // Dropping the unloaded entries keeps a second call, such as the one from retired after onExit,
  // from unloading them again.
  std::erase_if(images_, [](const LoadedSheet& image) { return image.isLoaded; });
}

// Releases what `onExit` couldn't: the subscriptions and timers of a view that was never shown, and
// sheets that finished loading after the view had left the scene.
void baseView::retired() {
  VornDRemoveMessageByTarget(this);
  VornDManagerRemoveTimerByTarget(this);
  freeImages();
  View::retired();
}
