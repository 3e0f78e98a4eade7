// A line of text spoken by an adviser. It ends when the player taps, or after a set time.
// VornDCreateGuideView opens it.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class gameGuideOpeningView : public basePanel {
 public:
  void initData(const Args& data) override;  // the line's text key
  // Seconds until the line shows, and from then until a touch can end it.
  void setDelay(double delay, double delayForTouch);
  void setMsg(const std::string& msg) { msg_->setText(msg); }
  void setAutoClose(double seconds) { autoClose_ = seconds; }
  // `callback` runs once, when the line has ended, but not if the panel is removed before that.
  void setEndCallBack(Fn<void()> callback) { endCallback_ = std::move(callback); }
  // Shows the hint that a touch continues. `alignR` moves it to the other side.
  void showLabelTouch(bool alignR);

  // ---- the adviser: a figure, a picture, or the player's lord
  void setNpcImage(const std::string& frame);
  void setNpcZorder(int z) { adviser_->setZ(z); }
  // Moves the adviser to the right side. With `needFlippedX` they also look the other way.
  void setNpcAlignR(bool needFlippedX);
  void setNewPos(Point pos);
  void setNPCScale(double scale);
  void setSpineNpcOffsetPos(Point offset = {0, 130});
  void addLordSpineAnimation(const Value& imageId, Point pos);

  void onEnterPanel() override;
  void onCloseByReturnBtn() override { end(); }

 protected:
  void ctor(const Args& params) override;
  void changeSides();
  // Replaces the current picture or figure of the adviser.
  void showFigure(const Ref<Node>& figure);

  double delay_ = 0, delayForTouch_ = 1.4;

 private:
  void end();

  Child<Node> adviser_{this, "Node_npc"};
  Child<Text> msg_{this, "Text_msg"};
  Child<Text> touch_{this, "Text_touch"};
  Ref<Node> figure_;
  Fn<void()> endCallback_;
  double autoClose_ = 0;
  bool canTouch_ = false;
};
