/*
 * Takes a player's message from a local row to the server and, if that fails, to another try.
 * sendMessage numbers the message, builds a row, adds it to the chat's list, starts a timer and
 * then delivers what the row holds; a retry after a click on the mark goes through the same
 * deliver. The row's netStatus ties these steps together: the timer and the answers to a message
 * box act only while it has the status they expect. The limits on sending and reporting compare
 * steadyTime with members that reset clears along with timers and numbering.
 */
#include "app/facade/chat/chatSendMgr.h"

#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/chat/chatAudioMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatTranslateMgr.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/facade/native/recordings.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatroomCtrl.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/chat/shieldedWordsltCtrl.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/scene/view.h"
#include "engine/system/clock.h"

CHAT_MANAGER(chatSendMgr);

namespace {

constexpr double deltaCheckSendTime = 5;
constexpr double kAboveKeyboard = 700;

bool isEmoticonInterval(int type) {
  switch (type) {
    case gChatSendIntervalType::kingdomEmotion:
    case gChatSendIntervalType::allianceEmotion:
    case gChatSendIntervalType::areaEmotion:
    case gChatSendIntervalType::campEmotion:
      return true;
  }
  return false;
}

void setNetStatus(const ChatRecord& record, int netStatus) {
  chatMgr<chatDataMgr>().setNetStatus(record, netStatus);
}

bool isVoice(const ChatRecord& record) {
  return record.dataType() == gChatDataType::dataType_audio;
}

// Tells the player that a message got lost, unless its row is visible and shows a mark for that.
void tellUnseenLoss(const ChatRecord& line, const Request& sending) {
  sending.then([line](const Answer& answer) {
    // A record without a row counts as unseen, so its loss is told. The status is read when the
    // answer comes, because the timer may have changed it since the request began.
    const View* row = line.rowAs<View>();
    const bool isSeen = row && row->node().isShown();
    if (answer.isLost && line.netStatus() == gChatNetStatus::warn_sending && !isSeen) tellLoss();
  });
}

// The fields of a message that are sent with a mail or to a chat room.
Table sentFields(const ChatRecord& data) {
  // Dereferences the message's number, so one must be set before: sendMessage assigns it through
  // the new row, confirmSend gives one to a record that lacks it.
  return {{"content", data.content()},           {"packetId", data.packetId()},
          {"chatIndex", *data.chatIndex()},      {"isKing", data.isKing()},
          {"isLegendKing", data.isLegendKing()}, {"isHegemon", data.isHegemon()}};
}

// Adds the sender's bubble, frame and head wear to the content of a voice message. The older chat
// stores them in the message; otherwise the ones that the player wears now are used.
void addDress(Table content, const ChatRecord& voice) {
  const Value worn = voice.otherData();
  // originBubbleId alone decides between the two sources; with it absent the current dress is
  // merged in and the function ends here.
  if (worn["originBubbleId"].isNothing()) return content.merge(module<dressCtrl>().getChatDress());
  for (const char* field :
       {"bubbleId", "avatarFrameId", "headWearId", "originBubbleId", "originAvatarFrameId"})
    content.set(field, worn[field]);
  // Empties the flag that sentFields has put into the same table, so addDress has to run after
  // that merge.
  content.set("isHegemon", {});
}

void setSender(ChatRecord& record) {
  record.playerId(chatFunctions::getSelfId());
  record.isSelf(true);
  chatDataParser::setSide(record, true);
  chatDataParser::setOwnSender(record);
  record.isKing(chatFunctions::getIsSelfKing());
  record.isLegendKing(chatFunctions::getIsSelfLegendKing());
  record.isHegemon(chatFunctions::getIsSelfHegemon());
}

void setMessage(ChatRecord& record, const SendingMessage& param) {
  record.content(param.message.text());
  switch (param.messageType) {
    case gChatTypeDef::chat_content_expression:
      record.dataType(gChatDataType::dataType_emotion);
      record.packetId(param.packetId);
      record.emoticonId(param.message);
      break;
    case gChatTypeDef::chat_content_audio:
      record.dataType(gChatDataType::dataType_audio);
      // Replaces the `sending` that createSendingMessage set, so setMessage has to run after it.
      // sendMsgTimeOut passes over a row in this state.
      record.netStatus(gChatNetStatus::uploading);
      record.content(param.message["audioLen"].text() + "''");
      // Keeps the whole voice message, since a later delivery, upload or download reads audioId,
      // audioLen or localAudioId from here.
      record.customData(param.message);
      record.audioLen(param.message["audioLen"].num());
      record.audioId(param.message["audioId"]);
      break;
  }
}

}  // namespace

void chatSendMgr::reset() {
  // Numbers start at 1 again below, so a timer that survived could mark a new message that got the
  // number of an old one.
  sendTimer_.clear();
  tblSendInterval_.clear();
  restartChatIndex();
  forgetReports();
}

// ---- whether a message may be sent

bool chatSendMgr::checkIntervalTime(int chatIntervalType, bool isKeyboardShow) {
  double now = std::floor(steadyTime());
  auto last = tblSendInterval_.find(chatIntervalType);
  // Both times are rounded down and the comparison is strict. With an interval of 3, a message at
  // 10.9 is stored as 10; at 13.9 the difference is 3 and refused, at 14.0 it is 4 and passes. A
  // refused attempt leaves the stored time alone, so trying again doesn't prolong the wait.
  if (last == tblSendInterval_.end() || now - last->second > gChatSendInterval(chatIntervalType)) {
    tblSendInterval_[chatIntervalType] = now;
    return true;
  }
  if (isEmoticonInterval(chatIntervalType)) {
    VornDShowMsgTip(i18n("common_text_509"), "#icon_mail_lock.png");
  } else {
    TipOptions options;
    if (isKeyboardShow) options.customY = kAboveKeyboard;
    VornDShowMsgTip(i18n("common_text_508"), "#icon_mail_lock.png", nullptr, options);
  }
  return false;
}

// A true result already records the report, before anything is sent. forgetReport takes back only
// the id, so lastReport_ still holds back the next report until the interval is over.
bool chatSendMgr::checkReportMsg(const Value& chatId) {
  if (chatId.isNothing()) return false;
  double now = std::floor(steadyTime());
  if (reported_.contains(chatId.text())) {
    VornDShowMsgTip(i18n("common_text_1454"));
    return false;
  }
  // Unlike in checkIntervalTime, a difference equal to the interval passes: with 3, a report at 10
  // allows the next at 13.
  if (lastReport_ && now - *lastReport_ < gChatSendInterval(gChatSendIntervalType::reportMsg)) {
    VornDShowMsgTip(i18n("common_text_1455"));
    return false;
  }
  lastReport_ = now;
  reported_.insert(chatId.text());
  return true;
}

// ---- the line that is shown immediately

ChatRecord chatSendMgr::createSendingMessage(const SendingMessage& param) {
  int channel = param.place.chatChannel;
  ChatRecord record = chatDataParser::newRecord(gChatChannel2ChatTypeUI(channel));
  record.netStatus(gChatNetStatus::sending);
  setSender(record);
  record.chatIndex(param.chatIndex);
  record.alv(param.alv);
  record.chatId(1);  // replaced by the real id when the server's copy arrives
  chatDataParser::setDresses(record, module<dressCtrl>().getChatDress(), false);
  // The king's look replaces only the normal bubble and head wear, so another dress that the king
  // wears stays. Needs the values from setSender and setDresses.
  if (record.isKing()) {
    if (record.bubbleId() == gBubbleId::BUBBLE_ID_NORMAL)
      record.bubbleId(gBubbleId::BUBBLE_ID_KING);
    if (record.headWearId() == gHeadWearId::HEAD_ID_NORMAL)
      record.headWearId(gHeadWearId::HEAD_ID_KING);
  }
  record.chatSet(param.place.chatSet);
  record.key(param.place.key);
  if (channel == gChatChannel::KINGDOM) {
    int from = module<lordInfoCtrl>().getSourceKid();
    record.kid(from > 0 ? from : module<lordInfoCtrl>().getMapSourceKid());
  }
  chatDataParser::setTime(record, serviceFunctions::systemTime());
  setMessage(record, param);
  chatDataParser::finish(record);
  return record;
}

Table chatSendMgr::wrapSendMessageContent(const Value& message, long long chatIndex,
                                          const Value& packetId) {
  return {{"textType", gChatTextType::text_plain},
          {"text", message},
          {"chatIndex", chatIndex},
          {"packetId", packetId}};
}

// Both replacements run in turn, the second on the result of the first and without a check
// beforehand. The record keeps the player's own words, as confirmSend_noraml uses the result only
// for what it sends.
std::string chatSendMgr::withoutShieldedWords(std::string text) {
  if (shieldedWordsltCtrl::hasShieldedWord(text))
    text = shieldedWordsltCtrl::replaceShieldedWords(text);
  return shieldedWordsltCtrl::replaceShieldedWordsVi(text);
}

Request chatSendMgr::sendToChannel(int chatChannel, const Table& content, int contentType) {
  chatCtrl& chat = module<chatCtrl>();
  switch (chatChannel) {
    case gChatChannel::KINGDOM:
      return chat.sendKingDomMessage(content, contentType);
    case gChatChannel::ALLIANCE:
      return chat.sendAllianceMessage(content, contentType);
    case gChatChannel::AREA:
      return chat.sendAreaMessage(content, contentType);
    case gChatChannel::CAMP:
      return chat.sendCampMessage(content, contentType);
  }
  return {};
}

void chatSendMgr::sendMessage(SendingMessage message, const Table& to) {
  // Overwrites a number that the caller may have set, so that the row, the timer and the sent
  // content share a fresh one.
  message.chatIndex = getNewChatIndex();
  ChatRecord echo = createSendingMessage(message);
  // The recipient is kept in the row, where confirmSend_mail and confirmSend_chatroom look for it,
  // also when the message is sent again.
  if (!to.isEmpty()) echo.otherData(to);
  chatMgr<chatDataMgr>().addChatData({.place = message.place,
                                      .data = Table::list({echo}),
                                      .isWrapped = true,
                                      .isNeedScroll = true});
  sendMsgTimeOutManage(message.chatIndex, message.place);
  // False means that no recipient is known or the channel has no case in deliver. The mark is set
  // at once, and the timer started above later finds the row no longer in `sending`.
  if (!deliver(echo)) setNetStatus(echo, gChatNetStatus::warn_sending);
}

// ---- lines that the server hasn't confirmed

void chatSendMgr::sendMsgTimeOutManage(long long index, const ChatPlace& place) {
  sendTimer_.after(deltaCheckSendTime, [this, index, place] { sendMsgTimeOut(index, place); });
}

void chatSendMgr::sendMsgTimeOut(long long index, const ChatPlace& place) {
  Ref<ChatRows> rows = chatMgr<chatDataMgr>().getData(place);
  if (!rows) return;
  for (const ChatRecord& record : *rows) {
    // Other players' messages may carry the same number, so a match counts only on the player's
    // own row.
    if (!record.isSelf().isTrue() || record.chatIndex() != index) continue;
    if (record.netStatus() == gChatNetStatus::sending)
      setNetStatus(record, gChatNetStatus::warn_sending);
    return;
  }
}

// ---- the mark beside a line that failed

void chatSendMgr::handleNodeStatusClick(ChatRecord data) {
  auto ask = [&](const char* question, void (chatSendMgr::*answered)(int, ChatRecord)) {
    VornDShowMsgBox(i18n(question), i18n("common_text_054"), {},
                    [this, data, answered](int eventType) { (this->*answered)(eventType, data); });
  };
  switch (data.netStatus()) {
    case gChatNetStatus::warn_sending:
      return ask("common_text_896", &chatSendMgr::confirmSend);
    case gChatNetStatus::warn_uploading:
      return ask("common_text_896", &chatSendMgr::confirmUpload);
    case gChatNetStatus::warn_downloading:
      return ask("common_text_2090", &chatSendMgr::confirmDownload);
    // A failed translation is requested again without a question. A status without a case here
    // makes the click do nothing.
    case gChatNetStatus::warn_translating:
      return chatMgr<chatTranslateMgr>().reqTranslate(
          std::string(gChatChannel2From(data.chatChannel())), {data}, false, data.key());
  }
}

void chatSendMgr::confirmSend(int eventType, ChatRecord data) {
  // The message may have reached the server while the box was open.
  if (eventType != MSGBOX_CALLBACK_YES || data.netStatus() != gChatNetStatus::warn_sending) return;
  // Delivery and the timer dereference the number. An existing one is kept, so the server's copy
  // of either attempt matches this row.
  if (!data.chatIndex()) data.chatIndex(getNewChatIndex());
  // Set before delivery, because the new timer marks only a row that is in `sending`.
  setNetStatus(data, gChatNetStatus::sending);
  if (!deliver(data)) return setNetStatus(data, gChatNetStatus::warn_sending);
  sendMsgTimeOutManage(*data.chatIndex(), {data.chatChannel(), data.chatSet(), data.key()});
}

bool chatSendMgr::deliver(ChatRecord data) {
  switch (data.chatChannel()) {
    case gChatChannel::KINGDOM:
    case gChatChannel::ALLIANCE:
    case gChatChannel::AREA:
    case gChatChannel::CAMP:
      return confirmSend_noraml(data);
    case gChatChannel::MAIL:
      return confirmSend_mail(data);
    case gChatChannel::CHATROOM:
      return confirmSend_chatroom(data);
  }
  return false;
}

bool chatSendMgr::confirmSend_noraml(ChatRecord data) {
  Value voice = data.customData();
  Table content = isVoice(data)
                      ? chatAudioMgr::wrapSendAudioContent(
                            voice["audioId"], voice["audioLen"].integer(), *data.chatIndex())
                      : wrapSendMessageContent(withoutShieldedWords(data.content()),
                                               *data.chatIndex(), data.packetId());
  // The true below only says that the message had somewhere to go; a lost answer shows up later,
  // through this request.
  tellUnseenLoss(
      data, sendToChannel(data.chatChannel(), content, gChatDataType2MessageType(data.dataType())));
  return true;
}

bool chatSendMgr::confirmSend_mail(ChatRecord data) {
  Value target = data.otherData()["target"];
  if (target.isNothing()) return false;
  bool isEmoticon = data.dataType() == gChatDataType::dataType_emotion;
  Table content{{"contentType", isVoice(data) ? gChatMailContentType::content_audio
                                : isEmoticon  ? gChatMailContentType::content_emo
                                              : gChatMailContentType::content_text}};
  content.merge(sentFields(data));
  if (isVoice(data)) {
    content.merge({{"audioLen", data.customData()["audioLen"]},
                   {"audioId", data.customData()["audioId"]},
                   {"isRead", false},
                   {"isSendToAll", data.isSendToAll()}});
    addDress(content, data);
  }
  tellUnseenLoss(data, module<mailCtrl>().sendChatMail(target, content));
  return true;
}

bool chatSendMgr::confirmSend_chatroom(ChatRecord data) {
  Value crid = data.otherData()["crid"];
  if (crid.isNothing()) return false;
  bool isEmoticon = data.dataType() == gChatDataType::dataType_emotion;
  Value voice = data.customData();
  Table message{{"chatType", isVoice(data) ? gChatRoomChatType::VOICE
                             : isEmoticon  ? gChatRoomChatType::EMOJI
                                           : gChatRoomChatType::TEXT}};
  message.merge(sentFields(data));
  if (isVoice(data)) {
    message.set("content", chatAudioMgr::wrapSendAudioContent(
                               voice["audioId"], voice["audioLen"].integer(), *data.chatIndex()));
    // The number was handed to wrapSendAudioContent above, so the field from sentFields is
    // emptied.
    message.set("chatIndex", {});
    addDress(message, data);
  }
  tellUnseenLoss(data, module<chatroomCtrl>().reqChatRoomSendMsg(crid, message));
  return true;
}

void chatSendMgr::confirmUpload(int eventType, ChatRecord data) {
  if (eventType != MSGBOX_CALLBACK_YES || !isVoice(data) ||
      data.netStatus() != gChatNetStatus::warn_uploading)
    return;
  setNetStatus(data, gChatNetStatus::uploading);
  std::string localId = data.customData()["localAudioId"].text();
  // The time-out is set up before the upload starts. A record without a number is passed as 0, and
  // localId is what both calls share.
  chatMgr<chatAudioMgr>().uploadAudioTimeOutManage({data.chatChannel(), data.chatSet(), data.key()},
                                                   data.chatIndex().value_or(0), localId);
  userSDKManager::uploadRec(localId);
}

void chatSendMgr::confirmDownload(int eventType, ChatRecord data) {
  if (eventType != MSGBOX_CALLBACK_YES || !isVoice(data) ||
      data.netStatus() != gChatNetStatus::warn_downloading)
    return;
  setNetStatus(data, gChatNetStatus::downloading);
  ChatPlace place{data.chatChannel(), data.chatSet(), data.key()};
  std::string audioId = data.customData()["audioId"].text();
  auto& audio = chatMgr<chatAudioMgr>();
  // The entry for playing is saved before the download begins, so it is there when the file
  // arrives. Unlike an upload, a download goes by audioId.
  audio.saveWaitPlayAudio({.param = place, .audioId = audioId, .itemData = data});
  audio.downloadAudioTimeOutManage(place, audioId);
  userSDKManager::downloadRec(audioId);
}
