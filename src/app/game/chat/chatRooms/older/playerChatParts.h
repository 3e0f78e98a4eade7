// The parts of a row of the older chat, besides the head: the name line and the content.
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/baseView.h"
#include "app/state/chat/chatRecords.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

// A part that is as large as its content. Its origin is the lower left corner.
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
    int kid = 0;  // set for players from another kingdom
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
  // `labelSize` is the size of the text, if it is already known.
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
