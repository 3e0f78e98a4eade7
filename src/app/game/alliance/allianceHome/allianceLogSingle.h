// An entry of the alliance log in one line, which scrolls if it is too long.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/allianceHome/allianceLogText.h"
#include "app/game/alliance/allianceHome/allianceLogTimeSingle.h"
#include "engine/pictures/sprite.h"

class allianceLogSingle : public basePanel {
 public:
  using LogHandler = Fn<void(const AllianceLogRecord& log)>;

  void ctor(const Args& params) override;
  void initData(const Args& entry) override;
  void setTime(const Args& entry) { time_->initData(entry); }
  // Sets what a tap does. Without a handler, taps are left to the view that contains the entry.
  void setTouchEventCallBack(LogHandler handle);
  // Shows an arrow in place of the background.
  void setArrow(bool isShown);
  double getSingleH() const;

 protected:
  virtual Color toneColor(LogTone tone) const;
  virtual void showLog(const AllianceLogRecord& log);
  void showText(const std::string& text);

  AllianceLogRecord log_;

 private:
  void runText();

  Child<Node> touchArea_{this, "Panel_touch"};
  Child<Image> background_{this, "Image_bg"};
  Child<Image> arrow_{this, "Image_arrow_FLIP"};
  Child<Image> icon_{this, "Image_icon"};
  Child<Node> window_{this, "Panel_text"};
  Child<Text> text_{this, "Text_log"};
  Handle<allianceLogTimeSingle> time_;
};
