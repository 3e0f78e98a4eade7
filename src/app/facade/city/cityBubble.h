// A speech bubble beside a building of the city, with a picture or a short text. It stays with its
// owner, who lays it out anew.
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
    std::string content;      // the picture, or the text
    double maxWidth = 125;    // a longer text wraps
    bool needCenter = false;  // the text in the middle, not at its side
    Size imgSize = {};        // in place of the picture's own
    bool needFade = false;    // pulses
    bool autoDelete = false;  // hides after `delayTime`, or three to six seconds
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
  // With `follow`, the city's guard, the bubble goes where he goes.
  void initWithData(const Setting& record, Node* follow = nullptr);
  void startTimer(Node& follow);
  void stopTimer();

 protected:
  void hidden() override { stopTimer(); }

 private:
  TimerId following_ = 0;
};
