/*
 * Shows the night picture for the dark theme and the day picture for any other, and chooses again
 * at each theme change; with gzym() the frame name is converted first.
 */
#include "app/game/chat/commonChatBg.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/edition.h"

VIEW_CLASS(commonChatBg, .isPart = true);

void commonChatBg::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CHAT_THEME_CHANGED", [this](const Table&) { updateTheme(); });
}

void commonChatBg::updateTheme() {
  std::string_view frame =
      gCurrentChatTheme == gChatTheme::dark ? "chat_ground_night.png" : "chat_ground_day.png";
  chatBg_->setFrame(gzym() ? VornDConverToZYMName(frame) : frame);
}
