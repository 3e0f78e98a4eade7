// A label whose text moves sideways when it is wider than the room it has. It moves itself only:
// the node around it cuts off what lies outside.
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
  scrollTypeRepeat = 1,         // stands still
  scrollTypeRepeatReverse = 2,  // there and back, with a rest at both ends
  scrollTypeRepeatReset = 3,    // again and again from the start
};

// Made over a label, or over a new one: createView<scrollLabel>(label, {width, speed}).
class scrollLabel : public View {
 public:
  void ctor(const Args& params) override;  // width, speed in points a second

  // Begins anew with these, there and back.
  void setUp(double width, double speed);

  // Any change of the label's text begins anew; this does so in any case.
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
  double oriX = 0;  // where it stood when it first became a scroll label

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  Text& label() const { return static_cast<Text&>(node()); }
};

// Runs from side to side when the text is wider than the width.
Handle<scrollLabel> VornDCreateScrollLabel(Text& textLabel, double width, double speed);
