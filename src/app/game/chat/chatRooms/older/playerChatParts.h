// What the older rows of the chat are made of, besides the head: the name line and the content.
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/baseView.h"
#include "app/state/chat/chatRecords.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

// A part that is as large as what it shows. Its origin is the lower left.
class playerChatPart : public baseView {
 public:
  double getItemWidth() const { return node().width(); }
  double getItemHeight() const { return node().height(); }
  bool getIsTouchPointInPlayer(Point world) const { return node().hits(world); }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  Text* addText(double fontSize, Color color);
};

class playerNameBox : public playerChatPart {
 public:
  struct Line {
    std::string name;
    bool isVip = false;
    int vipLv = 0;
    bool isGM = false;
    int kid = 0;  // a player of another kingdom
  };
  void initWithData(const Line& line);

 protected:
  void ctor(const Args& params) override;

 private:
  Text *badge_ = nullptr, *name_ = nullptr;
};

// A text, a voice message, a red packet or a share, in a bubble with a line of information.
class playerChatContent : public playerChatPart {
 public:
  // `labelSize` is that of the text, when it is known from before.
  void initWithData(const ChatRecord& record, const std::string& content, const std::string& info,
                    std::optional<Size> labelSize);
  Size getLabelSize() const { return labelSize_; }
  void showPlayAudioAnim();
  void stopPlayAudioAnim();

 protected:
  void ctor(const Args& params) override;

 private:
  Image *bubble_ = nullptr, *icon_ = nullptr;
  Text *text_ = nullptr, *info_ = nullptr;
  Size labelSize_;
};

class playerChatEmotion : public playerChatPart {
 public:
  void initWithData(const ChatRecord& record, const std::string& info);

 protected:
  void ctor(const Args& params) override;

 private:
  Image* picture_ = nullptr;
  Text* info_ = nullptr;
};
