// The bubble behind the content of a message: a stretchable picture with decorations. It determines
// the places of the content and of the line with the time, and receives the taps.
#pragma once

#include "app/game/chat/chatRooms/cells/chatBaseNode.h"
#include "app/state/chat/chatSkinRead.h"

class Image;
struct Touch;

class chatBubbleNode : public chatBaseNode {
 public:
  // Returns the size including the margins. The content must have been measured before.
  static Size measureSize(const ChatRecord& record);
  void init(ChatRecord record) override;

  // The lower left and the lower right corner of the content, and the lower left corners of the
  // time and of the tip.
  Point getContentPos() const { return content_.corner(); }
  Point getContentPosRB() const { return {content_.right(), content_.y}; }
  Point getBottomPos() const { return bottom_; }
  Point getBottomTipPos() const { return bottomTip_; }
  double getBubbleWidth() const { return background_.width; }

  // If no handler for long presses is set, they count as taps.
  void setClickHandle(Fn<void()> handle);
  void setLongClickHandle(Fn<void()> handle);

  // Where the message's menu opens, in world coordinates, and on which side (a gMenuAlignVType).
  struct MenuPlace {
    Point worldPos;
    int alignv;
  };
  MenuPlace getMenuWorldPos() const;

 protected:
  void ctor(const Args& params) override;

 private:
  void placeContent();
  void showBackground();
  void initWidgets();
  void showWidget(class Sprite& sprite, const BubbleWidget& widget);
  Point getWidgetPos(const Table& padding) const;
  void listen();
  void onTouchBg(const Touch& touch);

  ChatRecord data_;
  BubbleCfg cfg_;
  bool isLeft_ = false;
  Rect background_, content_;
  Point bottom_, bottomTip_;
  Image* image_ = nullptr;
  Node* widgets_ = nullptr;
  Fn<void()> click_, longClick_;
  double pressedAt_ = 0;
};
