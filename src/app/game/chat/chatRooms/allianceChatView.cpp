/*
 * Runs the message board of one alliance as a chat with a single channel, whose entries are stored
 * under a key made from the alliance's id. initWithData enters the channel, resets the stored
 * state, binds the list and keeps requesting history through doRequestHistoryMsg. Entries that the
 * player writes go to allianceMsg instead. On exit the parameters and entries under the same key
 * are cleared again.
 */
#include "app/game/chat/chatRooms/allianceChatView.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/facade/chat/chatStart.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/kingdomSettingAPI.h"

VIEW_CLASS(allianceChatView);
VIEW_OPERATION(allianceChatView, initWithData);
VIEW_SAMPLE(allianceChatView, [] {
  startChat();
  return Args{Table{{"allianceId", module<allianceMgr>().getAllianceProperty("aid")}}};
});

void allianceChatView::ctor(const Args&) {
  initSingle(i18n("common_text_181"), gChatChannel::ALLIANCEMSG, "allianceChatView",
             chatConst::ChatInputType::Input_Text, gChatMaxLength::allianceChatLength);
}

// The key is kept after its first use, so a new allianceId_ takes effect only with `forceUpdate`.
// initWithData does this before it passes key_ on.
std::string allianceChatView::getChatKey(bool forceUpdate) {
  if (key_.empty() || forceUpdate)
    key_ =
        chatDataMgr::getAllianceMsgChatKey(gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, allianceId_);
  return key_;
}

HistoryRequest allianceChatView::place() {
  return {.place = {gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, getChatKey()}};
}

void allianceChatView::initWithData(const Table& data) {
  // endShow sets isAway_ for a player who has migrated. Nothing is set up then, and initSuccess_
  // stays false for onExitPanel.
  if (isAway_) return;
  allianceId_ = data["allianceId"];
  getChatKey(true);
  enterChannel({{"chatChannel", gChatChannel::ALLIANCEMSG},
                {"chatSet", gChatSet::TOTAL},
                {"key", key_},
                {"allianceId", allianceId_}});
  initSuccess_ = true;
  auto& store = chatMgr<chatDataMgr>();
  // Entries from an earlier visit are removed before the list is bound, and nextIndex goes back to
  // 1 with them.
  store.cleanAllianceMsgData(key_);
  store.setSetParam(gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, key_,
                    {{"nextIndex", 1}, {"allianceId", allianceId_}});
  list_->initWithChatChannel(place(), true);
  keepAsking(*this, [this] { return doRequestHistoryMsg(); });
}

// Requests a page of entries. Only the first request shows a loading mark.
Request allianceChatView::doRequestHistoryMsg() {
  HistoryRequest page = place();
  // std::exchange returns the old value, so `isQuiet` is false for the first request and true from
  // the second on.
  page.isQuiet = std::exchange(hasAsked_, true);
  return chatMgr<chatSendMgr>().requestHistory(page);
}

// Sends an entry for the board. It appears when the server sends it back.
bool allianceChatView::chatSendOneMessage(const ChatSending& what) {
  int type = what.messageType;
  // The board has its own type numbers for texts and emoticons. Other types are sent unchanged.
  if (type == gChatTypeDef::chat_content_text) type = gAllianceChatMsgType::text;
  if (type == gChatTypeDef::chat_content_expression) type = gAllianceChatMsgType::emoticon;
  auto allowed = kingdomSettingAPI::canLeaveMsgInAlliance();
  if (!allowed.isAllowed) {
    VornDShowMsgTip(i18n("common_text_3671", {{"lv", allowed.level}}));
    return false;
  }
  std::string text = what.message.text();
  // Cuts leading blanks but not trailing ones. If the text has nothing but blanks,
  // find_first_not_of returns npos and `erase` removes the whole text.
  text.erase(0, text.find_first_not_of(" \t\n\v\f\r"));
  text = chatSendMgr::withoutShieldedWords(text);
  // An empty text is not sent, yet the result is true as for a sent one; false is kept for a
  // player who may not write here.
  if (text.empty()) return true;
  module<allianceMsg>()
      .reqSendAllianceMsg(allianceId_, {{"contentType", type}, {"content", text}})
      .then(own([this, type, text](const Answer& answer) {
        // Only a text returns to the input after a failure. An emoticon has nothing to restore
        // there.
        if (!answer.isDone() && type == gAllianceChatMsgType::text) bottom_->giveBack(text);
      }));
  return true;
}

void allianceChatView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [](const Table& m) {
    if (m["clientData"]["from"] == "allianceChat") openPanel("allianceInfoView", {m["alliance"]});
  });
}

void allianceChatView::endShow() {
  isAway_ = allianceDesRead::isPlayerMigrated();
  if (isAway_) closePanel();
}

void allianceChatView::onExitPanel() {
  // Without a completed initWithData there are no parameters or entries under key_ to clear, so
  // just the channel is left.
  if (initSuccess_) {
    auto& store = chatMgr<chatDataMgr>();
    store.cleanSetParam(gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, key_);
    leaveSingle();
    store.cleanAllianceMsgData(key_);
  } else {
    leaveSingle();
  }
}
