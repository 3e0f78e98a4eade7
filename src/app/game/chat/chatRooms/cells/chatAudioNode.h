// A voice message in its bubble, which is wider for longer messages: a speaker that is animated
// during playback, and the length in seconds.
#pragma once

#include "app/game/chat/chatRooms/cells/chatContentNode.h"
#include "engine/pictures/sprite.h"

class chatAudioNode : public chatContentNode {
 public:
  static Size measureSize(const ChatRecord& record);
  void setPlayStatus(int status);  // gPlayStatus

 protected:
  void ctor(const Args& params) override;
  void initContent(const ChatRecord& record) override;
  void alignContent() override;
  // The middle of the speaker's lower edge, and the middle of the seconds.
  struct Places {
    Point icon, seconds;
  };
  virtual Places placesOf(bool isRA) const;
  double secondsWidth() const { return seconds_->width(); }

  std::optional<BubbleCfg> skin_;

 private:
  void showPlayAudioAnim();
  void stopPlayAudioAnim();

  Sprite* icon_ = nullptr;
  Text* seconds_ = nullptr;
  Color idleColor_, playingColor_;
};
