/*
 * Shows the chat background for the current theme: a theme message picks the day or the night
 * picture again, and where `gzym()` holds, `chatGround` converts the picked name before it is
 * used.
 */
#include "app/game/chat/chatRooms/commonChatBg.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/edition.h"

VIEW_CLASS(commonChatBg, .isPart = true);

std::string chatGround(const std::string& byDay, const std::string& byNight) {
  const std::string& frame = gCurrentChatTheme == gChatTheme::dark ? byNight : byDay;
  return gzym() ? VornDConverToZYMName(frame) : frame;
}

void commonChatBg::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CHAT_THEME_CHANGED", [this](const Table&) { updateTheme(); });
}

void commonChatBg::updateTheme() {
  chatBg_->setFrame(chatGround("chat_ground_day.png", "chat_ground_night.png"));
}
