/*
 * Carries a panel from its creation to its closing. `construct` looks up the screen's advert and
 * fits the children to the display by rules read from their names. `show` then checks the panel's
 * power against the top of the stack, adds it to a parent and puts it on the stack. `closePanel`
 * takes it off its parent, and `onExitOther` clears it from the stack and notifies the flow that
 * `tabShow` started. The advert's state in `isADShow` runs through the fitting, so that one title
 * receives the advert.
 */
#include "app/common/panels/basePanel.h"

#include <memory>

#include "app/common/device/coreHooks.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/player/rechargeDef.h"
#include "engine/base/error.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/widgets/keyboard.h"

namespace {

constexpr double kTallDesignHeight = 1136;

}  // namespace

basePanel::basePanel() = default;
basePanel::~basePanel() = default;

void basePanel::construct() {
  isMade_ = true;
  baseView::construct();
  Table advert = coreHooks().screenAdvert(node().name());
  // Must be set before `deviceFitOffset`, which reads the type to decide where the advert goes.
  isADShow = {advert["ADType"].integer(), advert["menuID"].integer()};
  deviceFitOffset();
}

// The panel is still on the stack if its scene ended before the panel was closed.
void basePanel::retired() {
  forgetStackedPanel(this);
  baseView::retired();
}

// ---- showing and closing

bool basePanel::judgeShowPanelPower() {
  // An empty stack counts as power 1. With 1 on top, a new panel of 1 joins it, while a new panel
  // of 2 removes all the others first. With 2 on top, another 2 joins without removing any, and a
  // 1 is refused.
  basePanel* top = VornDCurrentTopPanelFromManager();
  int topPower = top ? top->showPanelPowerValue : 1;
  if (topPower == 1 && showPanelPowerValue == 1) return true;
  if (topPower < showPanelPowerValue) VornDRemoveAllPanelFromManager();
  return topPower <= showPanelPowerValue;
}

void basePanel::initData(Args&& data) {
  coreHooks().panelAsked(*this, "initData", data);
  initData(std::as_const(data));
}

Value basePanel::call(std::string_view operation, const Args& args) {
  coreHooks().panelAsked(*this, operation, args);
  return View::call(operation, args);
}

bool basePanel::show(Node* parent, int zOrder) {
  Handle<basePanel> alive(this);
  coreHooks().panelAsked(*this, "show", {});
  if (!parent) parent = panelLayer();
  if (!isMade_) return VornDShowMsgTip(i18n("panel_missing")), false;
  if (isClosedUnshown_) return false;
  // Asked after the other checks because it may remove all open panels, which a panel that can't
  // open must not cause.
  if (!judgeShowPanelPower()) return false;
  if (parent) {
    if (!node().parent()) parent->addChild(alive.node(), zOrder);
    if (!node().parent()) return false;  // the panel has closed itself on entering
    if (!notAddToManager) {
      VornDAddPanelToManager(this);
      // `onExitOther` reads this and sends its closing message for stacked panels only.
      isAddToPanelManager = true;
    }
  }
  if (fadeInDelay) panelFadeIn();
  endShow();
  return true;
}

void basePanel::close(const Touch& touch) {
  if (touch.phase == TouchPhase::Ended) closePanel();
}

void basePanel::closePanel() {
  // Makes a later `show` refuse a panel that was closed before it ever entered.
  if (!hasEntered_) isClosedUnshown_ = true;
  VornDRemoveFromParent(this);
}

void basePanel::bindBtnClose() {
  closeButton_ = Weak<Node>(VornDGetChildByName(this, "Button_close"));
  if (!closeButton_) return;
  asCloser(*closeButton_.get()).onTouch(own([this](const Touch& touch) {
    if (touch.phase != TouchPhase::Ended) return;
    coreHooks().playUiSound(1);
    // Goes through the virtual `close`, so a screen that overrides it also changes this button.
    close(touch);
  }));
}

void basePanel::closeKeyBoard() { Keyboard::get().close(); }

void basePanel::panelFadeIn() {
  Node* root = node().child("ccsView");
  if (!root) return;
  root->setOpacity(0);
  root->run(fadeIn(*fadeInDelay));
}

Node* basePanel::gameGuide_getTarget(std::string_view itemName, const Table&) {
  return VornDGetChildByName(this, itemName);
}

Tab basePanel::tabShow(const std::string& outputKey) {
  struct Shown {  // shared by the steps below; keeps the panel alive until it closes
    Handle<basePanel> panel;
  };
  auto shown = std::make_shared<Shown>(Shown{Handle<basePanel>(this)});
  return {
      {"s1",
       [shown](Context& c) {
         Handle<basePanel> panel = shown->panel;
         // Set before `show`, which may itself close the panel.
         if (panel) panel->shown_ = Weak<Context>(&c);
         if (panel && panel->show()) return;
         // The flow ends here, because a panel that isn't shown never reports that it has closed.
         shown->panel = {};
         c.stop();
       }},
      {"event",
       [shown, outputKey](Context& c, const Table& event) {
         // Other panels' closing is ignored: the event must name this panel's own node.
         if (!shown->panel || !(event["name"] == "close_panel") ||
             event["target"].object() != &shown->panel->node()) {
           return false;
         }
         Value result = shown->panel->node().fields()[outputKey];
         if (!outputKey.empty() && !result.isNothing()) c.output({result});
         shown->panel = {};
         c.stop();
         return true;
       }},
      {"final",
       [shown](Context&) {
         Handle<basePanel> panel = shown->panel;
         // Cleared before closing, so that the "close_panel" event sent on exit finds no panel in
         // the step above and isn't handled again. After a normal close it is already empty, and
         // nothing happens here.
         shown->panel = {};
         if (panel && panel->isOnStage()) panel->closePanel();
       }},
  };
}

// ---- entering and leaving

void basePanel::onEnterOther() {
  // Set before `onEnterPanel`, which may close the panel. Otherwise `closePanel` would take it for
  // one that was never shown, and a later `show` would fail.
  hasEntered_ = true;
  coreHooks().showViewName(className(), true, node().name());
  guarded([&] { onEnterPanel(); });
  coreHooks().stopNpcSound();
}

void basePanel::onExitOther() {
  coreHooks().showViewName(className(), false, node().name());
  if (isHaveTextField) closeKeyBoard();
  // Runs while the panel is still on the stack; the next step removes it.
  guarded([&] { onExitPanel(); });
  guarded([&] { VornDRemovePanelFromManager(this); });
  if (needCallBack2SDK) coreHooks().callBackSDK(className());
  if (Ref<Context> waiting = shown_.lock()) {
    // Cleared before the notice, so that the flow is told once per showing.
    shown_ = nullptr;
    waiting->notify(Table{{"name", "close_panel"}, {"target", Value(&node())}});
  }
  if (isAddToPanelManager) VornDSendMessage("MESSAGE_MAINUI_PANEL_CLOSE");
}

// ---- fitting to the screen

void basePanel::deviceFitOffset() {
  // Read before the node is resized below, because the children's positions are relative to this
  // height. Panels designed for other heights are left as they are.
  double designHeight = node().height();
  if (designHeight != kDesignHeight && designHeight != kTallDesignHeight) return;
  const Display& display = Stage::get().display();
  Node* root = node().child("ccsView");
  if (!root) return;
  root->setSize(display.width, display.height);
  node().setSize(display.width, display.height);
  for (const Ref<Node>& child : root->children())
    fitRootChild(*child, designHeight, getPanelOffsetHeight());
  VornDDoSomethingRecursive(*root, &VornDParseCustomAdapt);
}

void basePanel::fitRootChild(Node& child, double designHeight, double usable) {
  const Display& display = Stage::get().display();
  std::string name = child.name();
  std::vector<std::string_view> words = nameWords(name);
  for (std::string_view word : words) {
    // Adds the difference in height: designed for 1136 with 1300 usable, a child 200 high becomes
    // 364.
    if (word == "Size") child.setSize(child.width(), child.height() + usable - designHeight);
    if (word == "ySize") child.setSize(child.width() + usable - designHeight, child.height());
    if (word == "Tile") setTiled(child);
  }
  if (name == "Image_bg") {  // covers the screen, whatever its anchor
    child.setSize(display.width, display.height);
    child.setPosition(child.anchor().x * display.width, child.anchor().y * display.height);
  }
  if (name == "Node_new_bottom_bg") fitBottomBackground(child);
  if (words[0] == "Center") {
    // Keeps the relative height and then adds the bottom inset: y = 568 of 1136 with 1300 usable
    // and an inset of 30 becomes 650 + 30 = 680.
    child.setY(child.y() * usable / designHeight + display.insetBottom);
  } else if (words[0] == "FullScreenCenter") {
    child.setY(child.y() * display.fullHeight() / designHeight);
  } else if (words[0] == "Top") {
    bool isTitle = words.size() > 2 && words[2] == "commonFramTitle";
    if (isADShow.type == ScreenAdvert::ToPlace && isTitle) {
      // Measured from the top of the whole display instead of the usable height. Marking the
      // advert as placed keeps later children from receiving it too.
      child.setY(display.height - (designHeight - child.y()));
      addRechargeADNode(child);
      isADShow.type = ScreenAdvert::Placed;
    } else {
      // Keeps the distance to the top: y = 1100 of 1136 is 36 below it, so with 1300 usable it
      // becomes 1264.
      child.setY(usable - (designHeight - child.y()));
    }
    if (isADShow.type == ScreenAdvert::ToPlace)
      placeAdvertOnTitleIn(child, display.height - usable);
  }
}

// Attaches the advert to the title if the title is in `group`. Moves the title up by the advert's
// height, because `fitRootChild` has moved `group` down by it.
void basePanel::placeAdvertOnTitleIn(Node& group, double adHeight) {
  // Searches direct children only and stops at the first title.
  for (const Ref<Node>& child : group.children()) {
    std::string name = child->name();
    std::vector<std::string_view> words = nameWords(name);
    if (words.size() < 2 || words[1] != "commonFramTitle") continue;
    child->setY(child->y() + adHeight);
    addRechargeADNode(*child);
    isADShow.type = ScreenAdvert::Placed;
    return;
  }
}

void basePanel::fitBottomBackground(Node& group) {
  const Display& display = Stage::get().display();
  if (Node* tiled = group.child("Image_bottom_bg")) {
    tiled->setSize(display.width, display.height);
    setTiled(*tiled);
  }
  if (Node* scaled = group.child("Image_bottom_bg_scale")) {
    scaled->setScale(1);
    scaled->setSize(coveringSize(scaled->size(), {display.width, display.height}));
  }
}

// Reuses an advert that is already in the panel, found by the name set here. Such an advert stays
// under its present parent, and `target` is then not used.
Node* basePanel::addRechargeADNode(Node& target) {
  Node* advert = VornDGetChildByName(this, "rechargeTinyPageNode");
  if (!advert) {
    Handle<basePanel> made = VornDCreatePanel("rechargeTinyPageNode");
    made->node().setName("rechargeTinyPageNode");
    target.addChild(made.node(), -1);
    advert = &made->node();
  }
  advert->setPosition(0, RECHARGE_AD_OFFSET_Y);
  if (isADShow.menuID != 0)
    if (View* view = advert->view<View>()) view->call("setMyGiftType", {isADShow.menuID});
  return advert;
}

// Moves and stretches children on displays at least 1136 high, but leaves the sizes of the panel
// and its root alone and places no advert.
void basePanelEx::deviceFitOffset() {
  const Display& display = Stage::get().display();
  double height = display.height;
  Node* root = node().child("ccsView");
  if (height < kTallDesignHeight || !root) return;
  constexpr double kTitleAndFoot = 176;  // left out when a "Center…" child is centred
  constexpr double kUsualInset = 70;
  for (const Ref<Node>& child : root->children()) {
    std::string name = child->name();
    std::vector<std::string_view> words = nameWords(name);
    for (std::string_view word : words) {
      if (word == "Size")
        child->setSize(child->width(), child->height() + height - kTallDesignHeight);
      if (word == "Tile") setTiled(*child);
    }
    if (words[0] == "Top") child->setY(height - kTallDesignHeight + child->y());
    // The child's own y is ignored: a display 1400 high gives (1400 - 176) / 2 = 612.
    if (words[0] == "Center") child->setY((height - kTitleAndFoot) / 2);
    if (words[0] == "NewCenter" && height >= 1140) {
      double inset = display.insetBottom != 0 ? display.insetBottom : kUsualInset;
      // With a height of 1420 and no inset, y = 568 becomes 710 + 70 = 780.
      child->setY(child->y() * height / kTallDesignHeight + inset);
    }
    if (words[0] == "NewCenterEx") child->setY(child->y() * height / kTallDesignHeight);
  }
}
