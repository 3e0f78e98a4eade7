/*
 * Switches the chat between themes and gives the messages already loaded the matching bubbles. The
 * chosen theme lives in the global `gCurrentChatTheme`, which `init` fills from the settings and
 * `changeToChatTheme` writes back. A change then runs through the loaded lists, where
 * `updateBubbleTheme` works out the bubbles of the records again before their rows are rebuilt.
 */
#include "app/facade/chat/chatThemeMgr.h"

#include "app/common/device/settings.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatTranslateMgr.h"
#include "app/facade/chat/parsers/chatDataParser.h"

CHAT_MANAGER(chatThemeMgr);

namespace {

constexpr const char* kSetting = "ChatTheme~integer";

bool bubbleThemeMap(int bubbleId) {
  return bubbleId >= gBubbleId::BUBBLE_ID_SELF && bubbleId <= gBubbleId::BUBBLE_ID_SYSTEM_NIGHT;
}

}  // namespace

void chatThemeMgr::init() { gCurrentChatTheme = VornDConfigGet(kSetting).integer(); }
int chatThemeMgr::getCurChatTheme() const { return gCurrentChatTheme; }
void chatThemeMgr::saveCurChatTheme() { VornDConfigSet(kSetting, gCurrentChatTheme); }

void chatThemeMgr::changeToChatTheme(int theme) {
  // The global changes first, so that listeners calling `getCurChatTheme` get the new theme.
  gCurrentChatTheme = theme;
  saveCurChatTheme();
  VornDSendMessage("MESSAGE_CHAT_THEME_CHANGED");
  for (int set : {gChatSet::TOTAL, gChatSet::NOTICE})
    for (int channel :
         {gChatChannel::KINGDOM, gChatChannel::AREA, gChatChannel::CAMP, gChatChannel::ALLIANCE})
      updateBubbleTheme(channel, set);
  for (int channel : {gChatChannel::MAIL, gChatChannel::ALLIANCEMSG, gChatChannel::CHATROOM})
    updateBubbleThemeSet(channel, gChatSet::TOTAL);
}

void chatThemeMgr::updateBubbleTheme(int chatChannel, int chatSet, const Value& key) {
  auto& store = chatMgr<chatDataMgr>();
  if (!store.hasData(chatChannel, chatSet, key)) return;
  Ref<ChatRows> rows = store.getData(chatChannel, chatSet, key);
  for (ChatRecord record : *rows) {
    ChatRow* row = record.itemNode();
    // Bubbles outside this range stay as they are; the row, if there is one, is only told of the
    // change.
    if (!bubbleThemeMap(record.bubbleId())) {
      if (row) row->onThemeUpdate();
      continue;
    }
    // Starts again from the original id, as `bubbleId` still holds the one chosen for the previous
    // theme.
    record.bubbleId(record.oriBubbleId());
    record.bubbleId(chatFunctions::getShowBubbleId(record).bubbleId);
    record.showBubbleId(record.bubbleId());
    chatDataParser::setMarkup(record);
    // `showTranslate` wraps the translation anew only if nothing is stored here.
    record.tHtmlText({});
    if (record.isShowTranslate().isTrue())
      chatMgr<chatTranslateMgr>().showTranslate(record, {.ignoreUpdateScroll = true});
    if (row) row->reInit(true);
  }
  VornDSendMessage("MESSAGE_CHAT_UPDATE_SCROLLVIEW",
                   {{"chatChannel", chatChannel}, {"chatSet", chatSet}, {"key", key}});
}

void chatThemeMgr::updateBubbleThemeSet(int chatChannel, int chatSet) {
  for (const ChatPlace& place : chatMgr<chatDataMgr>().getDataSet(chatChannel, chatSet))
    updateBubbleTheme(place.chatChannel, place.chatSet, place.key);
}
