/*
 * Runs a conversation by mail in a panel that can be open more than once. The opening data yields
 * a partner and a store key; the key then selects the mails in the list, the new messages that are
 * marked as read and the place that sent messages go to. If the panel below shows the same
 * conversation, it gives up its rows while this one is open and gets them back on exit.
 */
#include "app/game/chat/chatRooms/mailChatView.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/mailDef.h"
#include "app/facade/chat/chatStart.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/chat/kingdomSettingAPI.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/others/realmWorld.h"

VIEW_CLASS(mailChatView, .layout = "allianceChatView");
VIEW_OPERATION(mailChatView, initWithData);
VIEW_SAMPLE(mailChatView, [] {
  startChat();
  return Args{Table{{"targetType", gMailType::CHAT},
                    {"target", 1200273},
                    {"nickName", "Haruka"},
                    {"allianceAbbr", "HBL"}}};
});
VIEW_PHASE(mailChatView, alliance, [] {
  startChat();
  return Args{Table{{"targetType", gMailType::ALLIANCE_GROUP_MAIL},
                    {"target", module<allianceMgr>().getAllianceProperty("aid")}}};
});

namespace {

// Both the number of mails asked for at a time and the count below which showMails requests the
// newest page.
constexpr int kPage = 20;

// Prefers the lord's present name and alliance, because `data` may contain an old name, or no
// alliance.
std::string titleOf(const Table& data, const Value& target) {
  const auto lord = module<realmWorld>().lord(target);
  const Table partner = lord ? lord->uinfo().table : data;
  return mailFunctions::getWrappedName(partner["allianceAbbr"], partner["nickName"]);
}

// Falls back to `uid` when the data has no target. The key and `target_` both come from here, so
// they always mean the same partner.
Value partner(const Table& data) {
  return data["target"].isNothing() ? data["uid"] : data["target"];
}

Value keyOf(const Table& data) {
  return chatDataMgr::getMailChatKey(gChatChannel::MAIL, gChatSet::TOTAL,
                                     data["targetType"].integer(gMailType::CHAT), partner(data));
}

}  // namespace

void mailChatView::ctor(const Args&) {
  // Each match replaces the one before, so the last conversation in the manager's order is kept.
  for (basePanel* open : VornDPanelManager())
    if (auto* conversation = dynamic_cast<mailChatView*>(open))
      below_ = Weak<mailChatView>(conversation);
  initSingle("", gChatChannel::MAIL, "mailChatView", chatConst::ChatInputType::Input_Text_Emo_Audio,
             gChatMaxLength::normalChatLength);
}

void mailChatView::initWithData(const Table& data) {
  const int mailType = data["targetType"].integer(gMailType::CHAT);
  target_ = partner(data);
  place_ = {.chatChannel = gChatChannel::MAIL, .key = keyOf(data)};
  showTitle(*this, mailType == gMailType::ALLIANCE_GROUP_MAIL ? i18n("mail_to_alliance")
                                                              : titleOf(data, target_));
  bottom_->setTargetType(mailType);
  enterChannel({{"chatChannel", place_.chatChannel},
                {"chatSet", place_.chatSet},
                {"key", place_.key},
                {"target", target_}});
  // Must happen before showMails fills this list, or both lists would have cells for the same
  // records.
  if (below_ && below_->place_.key == place_.key)
    below_->list_->initWithData(make<ChatRows>(), true);
  showMails();
  markRead();
}

void mailChatView::showMails() {
  Ref<ChatRows> mails = chatMgr<chatDataMgr>().getMailChatData(place_.key);
  // With 7 stored mails the newest page is requested; with 20, or when the store returns no list,
  // it is not.
  const bool needsMore = mails && mails->size() < kPage;
  // The loading mark stays until the missing mails have arrived.
  list_->initWithChatChannel({.place = place_, .num = kPage, .mailSetType = gMailSetType::CHAT},
                             needsMore);
  if (needsMore) list_->requestFirst();
}

void mailChatView::onExitPanel() {
  leaveSingle();
  if (!below_) return;
  // Undoes the emptying in initWithData. A page with another key has kept its rows.
  if (below_->place_.key == place_.key) below_->showMails();
  // Puts the page below back in its place, which the text field of this conversation has changed.
  below_->offsetPage(below_->emotionOffsetX());
}

void mailChatView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CHAT_ADD_MESSAGE", [this](const Table& m) {
    if (m["key"].text() == place_.key.text()) markRead();
  });
}

void mailChatView::markRead() {
  Ref<ChatRows> rows = chatMgr<chatDataMgr>().getMailChatData(place_.key);
  if (!rows) return;
  for (const ChatRecord& row : *rows) {
    // Rows without a mail id and mails already read are passed over, so a repeated call for a new
    // message handles just what is still unread.
    Mail::Property mail = Mail(row.mail()).property();
    if (!mail.mid() || mail.isRead()) continue;
    module<mailCtrl>().viewMail(mail.mid());
  }
}

// False means that sending is not allowed yet, and a tip has named the level. True means that the
// message was handed to chatSendMgr, not that it has arrived.
bool mailChatView::chatSendOneMessage(const ChatSending& what) {
  auto allowed = kingdomSettingAPI::canSendChatMail();
  if (!allowed.isAllowed) {
    VornDShowMsgTip(i18n("common_text_3668", {{"lv", allowed.level}}));
    return false;
  }
  Value message = what.message;
  // Other message types are passed on unchanged.
  if (what.messageType == gChatTypeDef::chat_content_text)
    message = chatSendMgr::withoutShieldedWords(message.text());
  chatMgr<chatSendMgr>().sendMessage({.place = place_,
                                      .messageType = what.messageType,
                                      .message = message,
                                      .packetId = what.packetId},
                                     {{"key", place_.key}, {"target", target_}});
  return true;
}
