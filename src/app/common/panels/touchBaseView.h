// A panel over a dark backdrop. A touch beside its content closes it.
#pragma once

#include "app/common/panels/basePanel.h"

class touchBaseView : public basePanel {
 public:
  touchBaseView();
  ~touchBaseView() override;

  void setEnableTouchCloseSelf(bool isEnabled) { enableTouchCloseSelf = isEnabled; }
  // Sets the function that runs when the player closes the panel by a touch beside it, its close
  // button or the back key. If it returns true, the panel stays open.
  void setCloseCallBack(Fn<bool()> callBack) { closeCallBack_ = std::move(callBack); }
  // Sets whether touches beside the content are kept from the screens below.
  void setSwallowTouches(bool swallows) { node().setSwallowsTouches(swallows); }

  void close(const Touch& touch) override;
  void onCloseByReturnBtn() override;

  bool enableTouchCloseSelf = true;
  double delayTouch = 0;  // seconds for which touches beside the content are ignored

 protected:
  void construct() override;
  void deviceFitOffset() override;
  void onEnterOther() override;
  // Runs the function of `setCloseCallBack`, then closes the panel unless it returned true.
  virtual void closeByPlayer();
  // Whether the panel shows something at that world point.
  bool isContentAt(Point world) const;

 private:
  Fn<bool()> closeCallBack_;
  double shownAt_ = 0;
};

// A pop-up that only shows a layout and needs no class of its own.
Handle<touchBaseView> VornDCreateTouchPanel(std::string_view layoutName, double delayTouch = 0);
