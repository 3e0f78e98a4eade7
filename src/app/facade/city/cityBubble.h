// A speech bubble beside a building of the city, with a picture or a short text. Its owner keeps it
// and changes its content as needed.
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/baseView.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class cityBubble : public baseView {
 public:
  struct Setting {
    int boxType = 0;          // cityBuildConstDef::TipBoxType
    std::string content;      // name of the picture, or the text
    double maxWidth = 125;    // a longer text wraps
    bool needCenter = false;  // centres the text instead of aligning it to a side
    Size imgSize = {};        // replaces the picture's own size
    bool needFade = false;    // the bubble pulses
    bool autoDelete = false;  // hides after `delayTime`; if not set, after 3 to 6 seconds
    std::optional<double> delayTime = {};
    Fn<void()> callback = {};
  };
  void setTipbox(const Setting& record);
  void onPressed() {
    if (callback_) callback_();
  }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  virtual void hidden() {}

 private:
  void showPicture(const Setting& record);
  void showText(const Setting& record);
  void showLongText(const Setting& record);
  void setArea(Size size);

  Fn<void()> callback_;
  Ref<Image> ground_, tail_, picture_;
  Ref<Text> text_;
  TimerId hiding_ = 0;
};

class buildingTipbox : public cityBubble {};

class cityBuildTipBox : public cityBubble {
 public:
  // `follow` is the city's guard; the bubble then moves with him.
  void initWithData(const Setting& record, Node* follow = nullptr);
  void startTimer(Node& follow);
  void stopTimer();

 protected:
  void hidden() override { stopTimer(); }

 private:
  TimerId following_ = 0;
};
