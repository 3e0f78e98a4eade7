// The base of all screens that the player opens. A panel fits itself to the screen, joins the panel
// stack and closes through it.
#pragma once

#include "app/common/panels/baseView.h"

struct Touch;

class basePanel : public baseView {
 public:
  basePanel();
  ~basePanel() override;

  // ---- what screens fill in
  // Receives the data to show, after the panel is created and usually before `show`.
  virtual void initData(const Args& data) {}
  // Callers use these functions, which also report the call to `coreHooks().panelAsked`. They can
  // be called even if the panel's class is missing.
  void initData(Args&& data);
  Value call(std::string_view operation, const Args& args = {});
  virtual void onEnterPanel() {}
  virtual void onExitPanel() {}
  virtual void endShow() {}
  virtual void deviceFitSize() {}
  // Called for the device's back key; closes the panel by default.
  virtual void onCloseByReturnBtn() { closePanel(); }
  // Called when another panel has covered this one, and when that panel has gone.
  virtual void onHidden() {}
  virtual void onReveal() {}
  // Called when the panel is taken from the pool of closed panels, returned to it, or dropped from
  // it.
  virtual void onPoolShow() {}
  virtual void onPoolHide() {}
  virtual void onPoolRemove() {}
  // The node to which the guide points.
  virtual Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters = {});

  // Shows the panel and puts it on the stack, by default on the panel layer. Returns false if it
  // isn't open afterwards: a panel with a higher `showPanelPowerValue` is open, its class is
  // missing, or it closed itself before or during the call.
  virtual bool show(Node* parent = nullptr, int zOrder = 1);
  // A flow that shows the panel and ends when it closes; outputs the panel's field `outputKey`.
  Tab tabShow(const std::string& outputKey = {});
  // A touch handler for buttons: closes the panel when the touch ends.
  virtual void close(const Touch& touch);
  virtual void closePanel();
  // Makes the child "Button_close" close the panel.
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
  bool isHaveTextField = false;         // closes the keyboard together with the panel
  bool isHideCurrentSceneView = false;  // while open, hides the scene view and main screen
  bool isHideSystemNotice = false;
  bool isHidePrePanel = true;  // hides the panel below
  bool isHidePreBG = false;    // makes the background of the panel below transparent
  bool isTranslucentView = false;
  bool notBlockQueue = false;  // doesn't hold back queued pop-up windows
  bool needCallBack2SDK = false;
  bool isCantCloseByReturn = false;
  bool isAddToPanelManager = false;
  bool isAddToPopManager = false;  // opened by the queue of pop-up windows
  bool singletonMode = false;      // kept in the pool when closed
  int showPanelPowerValue = 1;
  std::optional<double> fadeInDelay;
  std::optional<double> beforeOpa;
  Fn<void()> onActive;  // called when a panel was removed and this one is on top

 protected:
  void construct() override;
  void retired() override;
  virtual void deviceFitOffset();

 private:
  void fitRootChild(Node& child, double designHeight, double usable);
  void placeAdvertOnTitleIn(Node& group, double adHeight);
  void fitBottomBackground(Node& group);

  bool isMade_ = false;  // stays false in the stand-in for a missing class
  bool hasEntered_ = false;
  bool isClosedUnshown_ = false;
  Weak<Node> closeButton_;
  Weak<Context> shown_;
};

// A panel with simpler fitting rules, designed for a height of 1136.
class basePanelEx : public basePanel {
 public:
  double getNeedAdjustXForScale() const { return 0; }
  double getTargetScale() const { return 1; }

 protected:
  void deviceFitOffset() override;
};
