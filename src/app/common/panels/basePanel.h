// Every screen that the player opens: fits itself to the screen, joins the panel stack, closes
// through it.
#pragma once

#include "app/common/panels/baseView.h"

struct Touch;

class basePanel : public baseView {
 public:
  basePanel();
  ~basePanel() override;

  // ---- what screens fill in
  // The data to show; called between creation and `show`.
  virtual void initData(const Args& data) {}
  // The same two calls as others make them, of a panel that may be missing:
  // `coreHooks().panelAsked` hears of them.
  void initData(Args&& data);
  Value call(std::string_view operation, const Args& args = {});
  virtual void onEnterPanel() {}
  virtual void onExitPanel() {}
  virtual void endShow() {}
  virtual void deviceFitSize() {}
  // The device's back key; by default it closes the panel.
  virtual void onCloseByReturnBtn() { closePanel(); }
  // Another panel has covered this one; and that panel has gone.
  virtual void onHidden() {}
  virtual void onReveal() {}
  // The panel was taken from the pool of closed panels, put back into the pool, dropped from it.
  virtual void onPoolShow() {}
  virtual void onPoolHide() {}
  virtual void onPoolRemove() {}
  // The node to which the guide points.
  virtual Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters = {});

  // Shows and stacks the panel, by default on the panel layer. False when it isn't open then: a
  // panel of higher power is, there is no class of its name, or it closed itself, at once or
  // before.
  virtual bool show(Node* parent = nullptr, int zOrder = 1);
  // A flow that shows the panel and ends when it closes; outputs the panel's field `outputKey`.
  Tab tabShow(const std::string& outputKey = {});
  // For a button: closes when the touch ends.
  virtual void close(const Touch& touch);
  virtual void closePanel();
  // The child "Button_close" closes the panel.
  void bindBtnClose();
  void closeKeyBoard();
  void panelFadeIn();
  bool judgeShowPanelPower();
  Node* addRechargeADNode(Node& target);
  Node* closeButton() const { return closeButton_.get(); }

  void onEnterOther() override;
  void onExitOther() override;

  // ---- what the panel stack reads
  bool notAddToManager = false;
  bool isHaveTextField = false;         // leaving closes the keyboard
  bool isHideCurrentSceneView = false;  // while open: no scene view, no main screen
  bool isHideSystemNotice = false;
  bool isHidePrePanel = true;  // hides the panel below
  bool isHidePreBG = false;    // makes the background of the panel below transparent
  bool isTranslucentView = false;
  bool notBlockQueue = false;  // pop-up windows need not wait
  bool needCallBack2SDK = false;
  bool isCantCloseByReturn = false;
  bool isAddToPanelManager = false;
  bool isAddToPopManager = false;  // opened by the queue of pop-up windows
  bool singletonMode = false;      // kept in the pool when closed
  int showPanelPowerValue = 1;
  std::optional<double> fadeInDelay;
  std::optional<double> beforeOpa;
  Fn<void()> onActive;  // the panel is on top again

 protected:
  void construct() override;
  void retired() override;
  virtual void deviceFitOffset();

 private:
  void fitRootChild(Node& child, double designHeight, double usable);
  void placeAdvertOnTitleIn(Node& group, double adHeight);
  void fitBottomBackground(Node& group);

  bool isMade_ = false;  // never, for what stands in for a class that is missing
  bool hasEntered_ = false;
  bool isClosedUnshown_ = false;
  Weak<Node> closeButton_;
  Weak<Context> shown_;
};

// A panel with simpler rules of its own for fitting; its design height is 1136.
class basePanelEx : public basePanel {
 public:
  double getNeedAdjustXForScale() const { return 0; }
  double getTargetScale() const { return 1; }

 protected:
  void deviceFitOffset() override;
};
