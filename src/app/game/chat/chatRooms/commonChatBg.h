// The background of a chat, by day and by night.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/pictures/sprite.h"

// Returns the background picture for the present theme.
std::string chatGround(const std::string& byDay, const std::string& byNight);

class commonChatBg : public baseView {
 public:
  void updateTheme();
  void onMessageListener() override;
  // The background picture, which its screen moves together with the messages.
  Node& chatBg() const { return *chatBg_; }

 private:
  Child<Image> chatBg_{this, "chatBg"};
};
