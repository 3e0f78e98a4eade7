// A panel over a dark backdrop which a touch beside its content closes.
#pragma once

#include "app/common/panels/basePanel.h"

class touchBaseView : public basePanel {
 public:
  touchBaseView();
  ~touchBaseView() override;

  void setEnableTouchCloseSelf(bool isEnabled) { enableTouchCloseSelf = isEnabled; }
  // Runs when the player closes the panel: by a touch beside it, its close button or the back key.
  // It closes afterwards, unless the function answers true.
  void setCloseCallBack(Fn<bool()> callBack) { closeCallBack_ = std::move(callBack); }
  // Whether touches beside the content reach the screens below too.
  void setSwallowTouches(bool swallows) { node().setSwallowsTouches(swallows); }

  void close(const Touch& touch) override;
  void onCloseByReturnBtn() override;

  bool enableTouchCloseSelf = true;
  double delayTouch = 0;  // seconds for which touches beside the content are ignored

 protected:
  void construct() override;
  void deviceFitOffset() override;
  void onEnterOther() override;
  // Closes, or asks `setCloseCallBack`.
  virtual void closeByPlayer();
  // Whether something of the panel is seen there.
  bool isContentAt(Point world) const;

 private:
  Fn<bool()> closeCallBack_;
  double shownAt_ = 0;
};

// A pop-up that only shows a layout and needs no class of its own.
Handle<touchBaseView> VornDCreateTouchPanel(std::string_view layoutName, double delayTouch = 0);
