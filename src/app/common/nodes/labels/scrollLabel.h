// A label that scrolls sideways when its text is wider than the room for it. Its parent has to clip
// the text.
#pragma once

#include <string>

#include "engine/scene/view.h"
#include "engine/text/text.h"

enum ScrollDirection { scrollDirLeft = -1, scrollDirRight = 1 };
enum ScrollBeginPosType {
  scrollBeginPosLeft = 1,
  scrollBeginPosRight = 2,
  scrollBeginPosCenter = 3
};
enum ScrollLabelType {
  scrollTypeRepeat = 1,         // doesn't scroll
  scrollTypeRepeatReverse = 2,  // there and back, with a rest at both ends
  scrollTypeRepeatReset = 3,    // starts again from the beginning
};

// Created with `createView<scrollLabel>(label, {width, speed})`, which makes a new label if `label`
// is null.
class scrollLabel : public View {
 public:
  void ctor(const Args& params) override;  // width, speed in points per second

  // Restarts with these values, scrolling there and back.
  void setUp(double width, double speed);

  // Sets the text and restarts the scrolling, even if the text is the same.
  void setString(const std::string& text);
  void setScrollType(int scrollType);
  void beginScroll();

  int getScrollDir() const;
  int getScrollBeginPosType() const;
  struct Travel {
    double start, length;
  };
  Travel getPosAndLen() const;
  void beginScrollRepeat() {}
  void beginScrollRepeatReverse();
  void beginScrollRepeatReset();

  double maxContentWidth = 120;
  double scrollSpeed = 10;
  int scrollType = scrollTypeRepeatReverse;
  int dir = scrollDirLeft;
  int beginPosType = scrollBeginPosLeft;
  double oriX = 0;  // the label's x when it first became a scroll label

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  Text& label() const { return static_cast<Text&>(node()); }
};

// Lets the label scroll there and back if its text is wider than `width`.
Handle<scrollLabel> VornDCreateScrollLabel(Text& textLabel, double width, double speed);
