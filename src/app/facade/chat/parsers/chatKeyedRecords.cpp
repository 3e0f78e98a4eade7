// Converts mails, entries of message boards and escort logs, and messages of teams and chat rooms.
// Also makes date rows.
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/world/escortDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/chat/langAbbrRead.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/chat/translateCtrl.h"
#include "app/state/player/settingCtrl.h"
#include "engine/system/clock.h"

using chatDataParser::finish, chatDataParser::markTranslation, chatDataParser::newRecord,
    chatDataParser::setDresses, chatDataParser::setSide, chatDataParser::setTime;

namespace {

// The id of the next board entry. The server sends these entries without ids, so the client numbers
// them.
long long __gChatId__ = 1;

// An audioLen of 7 gives 7'', the text that a voice message shows in place of its content.
std::string lengthText(const Value& audioLen) { return audioLen.text() + "''"; }

// Level 0 counts as no VIP, so 0 gives false and 3 gives true.
bool hasVip(const Value& level) { return level.num() != 0; }

// ---- mails

void setMailSender(ChatRecord& record, const Value& player) {
  record.alliance(player["allianceAbbr"]);
  // An alliance id of 0 is stored as nothing, so a sender without an alliance doesn't appear to
  // belong to an alliance numbered 0.
  record.allianceId(player["aid"].num() == 0 ? Value() : player["aid"]);
  record.nickName(player["nickName"].text());
  record.vipLv(player["vipLv"]);
  record.isVip(hasVip(player["vipLv"]));
}

// ---- chat rooms

void setVoice(ChatRecord& record, const Value& voice) {
  // Needs the table that holds the audio fields, which is either the content or the data around
  // it. The caller has already stored a content and customData; both are replaced here, so that
  // the record describes the clip and not the whole message.
  record.dataType(gChatDataType::dataType_audio);
  record.content(lengthText(voice["audioLen"]));
  record.customData(voice);
  record.audioLen(voice["audioLen"].num());
  record.audioId(voice["audioId"]);
}

// Fills in a message that a player wrote, between newRecord and finish in wrapChatRoomData. The
// order matters: the unread check at the end reads the data type and isSelf, and markTranslation
// reads isSelf and the translation.
void setRoomLine(ChatRecord& record, const Table& message) {
  Value user = message["user"], data = message["data"], content = data["content"];
  record.playerId(user["uid"]);
  record.imageId(user["imageId"]);
  record.avatarUrl(user["avatar"]);
  record.nickName(user["nickName"].text());
  // The index lies inside the content when that is a table, as a voice message's can be, and
  // beside it in data when the content is plain text.
  Value index = content.isTable() ? content["chatIndex"] : data["chatIndex"];
  if (!index.isNothing()) record.chatIndex(lineNumber(index));
  record.vipLv(user["vipLv"]);
  // Needs both: the isVip field must be present, whatever it holds, and the level must not be 0.
  record.isVip(!user["isVip"].isNothing() && hasVip(user["vipLv"]));
  record.isGM(user["isGM"].isTrue());
  record.isKing(user["isKing"].isTrue());
  record.isLegendKing(data["isLegendKing"].isTrue());
  record.isHegemon(data["isHegemon"].isTrue());
  setDresses(record, data.table(), true);
  // A time that arrives as text isn't parsed; it counts as 0.
  setTime(record, message["t"].isText() ? Value(0) : message["t"]);
  record.alliance(user["alliance"]);
  record.allianceId(user["allianceId"]);
  record.content(content.text());
  switch (data["chatType"].integer()) {
    case gChatRoomChatType::EMOJI:
      record.dataType(gChatDataType::dataType_emotion);
      // Without a usable packetId, the emoticon is looked for in the default package. The content
      // is then the id of the emoticon, not a text to read.
      record.packetId(data["packetId"].isTrue() ? data["packetId"] : Value(gDefaultPackageId));
      record.emoticonId(content);
      break;
    case gChatRoomChatType::VOICE:
      setVoice(record, content.isNothing() ? data : content);
      // Some voice messages have no content and carry audioLen and audioId directly in data.
      break;
  }
  // The answer can be missing. Then isSelf and the side stay as newRecord set them, instead of
  // counting the message as another player's.
  if (auto isSelf = chatFunctions::getIsPlayerSelf(record.playerId())) {
    record.isSelf(*isSelf);
    setSide(record, *isSelf);
  }
  record.translation(data["translation"]);
  record.isShowTranslate(markTranslation(record));
  // A clip is unread if another player sent it and its status is UNREAD. A message without a
  // status counts as UNREAD too.
  bool isUnheard = record.dataType() == gChatDataType::dataType_audio &&
                   !record.isSelf().isTrue() &&
                   message["status"].num(gMsgStatus::UNREAD) == gMsgStatus::UNREAD;
  record.readStatus(isUnheard ? gChatReadStatus::unread : gChatReadStatus::normal);
}

}  // namespace

// Reads three nested tables: the mail, its property (sender, time, mid) and the property's data
// (content and flags), which also holds the sender's playerInfo. finish comes last because it
// works from the fields set here.
ChatRecord chatDataParser::wrapMailData(const Table& mailTable) {
  Table property = mailTable["property"].table(), data = property["data"].table();
  Value player = data["playerInfo"];
  ChatRecord record = newRecord(gChatTypeUI::mail);
  record.customData(data);
  switch (data["contentType"].integer()) {
    case gChatMailContentType::content_emo:
      record.dataType(gChatDataType::dataType_emotion);
      record.packetId(data["packetId"].isTrue() ? data["packetId"] : Value(gDefaultPackageId));
      record.emoticonId(data["content"]);
      break;
    case gChatMailContentType::content_audio:
      record.dataType(gChatDataType::dataType_audio);
      record.audioLen(data["audioLen"].num());
      record.audioId(data["audioId"]);
      break;
  }
  record.mail(mailTable);
  record.textType(gChatTextType::text_plain);
  record.content(data["content"].text());
  if (!data["chatIndex"].isNothing()) record.chatIndex(lineNumber(data["chatIndex"]));
  record.isKing(data["isKing"].isTrue());
  record.isLegendKing(data["isLegendKing"].isTrue());
  record.isHegemon(data["isHegemon"].isTrue());
  record.mid(property["mid"]);
  record.kid(player["sourceKID"]);
  setDresses(record, data, true);
  record.imageId(player["iconID"]);
  record.avatarUrl(player["avatar"]);
  record.isGM(player["isGM"].isTrue());
  // Both must hold: a mail of another type isn't marked, even if its data has the flag.
  record.isSendToAll(data["isSendToAll"].isTrue() && property["mailType"].num() == gMailType::CHAT);

  Value sender = property["sender"];
  auto isSelf = chatFunctions::getIsPlayerSelf(sender);
  // isSelf has three states: own, another's and unknown. An unknown sender keeps the default side
  // and then goes to the else branch below, where the name and alliance come from the mail.
  if (isSelf) {
    record.isSelf(*isSelf);
    setSide(record, *isSelf);
  }
  if (isSelf == true) {
    chatDataParser::setOwnSender(record);
    // Replaces the sourceKID that was read from the mail above, so this has to come after it.
    record.kid(chatFunctions::getSelfSourceKID());
  } else {
    setMailSender(record, player);
  }
  record.translation(data["translation"]);
  record.isShowTranslate(markTranslation(record));
  // A mail without a mid gets the chatId 1, so several such mails share one id.
  record.chatId(property["mid"].isNothing() ? 1 : lineNumber(property["mid"]));
  record.playerId(sender);
  setTime(record, property["time"]);
  // Here the mail itself knows whether the clip was played. Unlike in chat rooms, it makes no
  // difference who sent it.
  bool isUnheard =
      record.dataType() == gChatDataType::dataType_audio && !Mail(mailTable).isVoiceMsgView();
  record.readStatus(isUnheard ? gChatReadStatus::unread : gChatReadStatus::normal);
  finish(record);
  return record;
}

ChatRecord chatDataParser::wrapAllianceMsgData(const Table& entry, const Table& custom) {
  ChatRecord record = newRecord(gChatTypeUI::allianceMsg);
  record.isShowTranslate(false);
  Value content = entry["content"];
  record.content(content["content"].text());
  if (content["contentType"].integer() == gAllianceChatMsgType::emoticon) {
    record.dataType(gChatDataType::dataType_emotion);
    // The package is fixed here: a packetId in the entry isn't read, as it is for teams, mails and
    // chat rooms.
    record.packetId(gDefaultPackageId);
    record.emoticonId(content["content"]);
  }
  record.targetAllianceId(custom["target"]);
  record.imageId(entry["iconID"]);
  record.avatarUrl(entry["avatar"]);
  record.playerId(entry["uid"]);
  record.nickName(entry["nickName"].text());
  record.allianceId(entry["aid"]);
  record.alliance(entry["aname"]);
  record.allianceFlag(entry["flag"]);
  record.allianceColour(entry["allianceColour"]);
  record.member(entry["member"]);
  record.isGM(entry["isGM"].isTrue());
  // Each call takes a new number, so wrapping the same entry twice gives two different chatIds.
  // Don't use them to recognise an entry.
  record.chatId(__gChatId__++);
  // The side depends on the alliance and not on the player: on the board of alliance 12, everyone
  // with aid 12 is on the own side, even if the player belongs to another alliance.
  setSide(record, entry["aid"].num() == custom["target"].num());
  record.vipLv(false);
  setTime(record, entry["time"]);
  record.bubbleId(gBubbleId::BUBBLE_ID_NORMAL);
  finish(record);
  return record;
}

ChatRecord chatDataParser::wrapTeamMsg(const Table& entry, const Table& custom) {
  ChatRecord record = newRecord(gChatTypeUI::teamMsg);
  Value content = entry["content"];
  Table user = entry["sender"]["userInfo"].table();
  record.isShowTranslate(false);
  record.content(content["content"].text());
  if (content["formatType"].integer() == gChatMsgContentFormatType::EMOTICON) {
    record.dataType(gChatDataType::dataType_emotion);
    record.packetId(content["packetId"].isTrue() ? content["packetId"] : Value(gDefaultPackageId));
    record.emoticonId(content["content"]);
  }
  record.targetAllianceId(custom["target"]);
  record.imageId(user["iconID"]);
  record.avatarUrl(user["avatar"]);
  record.playerId(user["uid"]);
  record.nickName(user["nickName"].text());
  // In team messages the field alliance holds the id and allianceAbbr the short name. Chat rooms
  // send the short name as alliance and the id as allianceId, so the two blocks can't be swapped.
  record.allianceId(user["alliance"]);
  record.alliance(user["allianceAbbr"]);
  record.allianceFlag(user["flag"]);
  record.member(user["member"]);
  record.chatId(lineNumber(entry["msgID"]));
  record.isGM(user["isGM"].isTrue());
  if (auto isSelf = chatFunctions::getIsPlayerSelf(record.playerId())) {
    record.isSelf(*isSelf);
    setSide(record, *isSelf);
  }
  record.isKing(user["isKing"].isTrue());
  record.isLegendKing(user["isLegendKing"].isTrue());
  record.isHegemon(user["isHegemon"].isTrue());
  record.kid(user["kid"]);
  setDresses(record, user, false);
  record.vipLv(false);
  // The other parsers here that call setTime leave withMark at its default, true.
  setTime(record, entry["time"], false);
  finish(record);
  return record;
}

// The raw message is stored first, so it is there for every msgType. The type then decides who
// fills in the rest: the system text, setRoomLine, or a fixed text.
ChatRecord chatDataParser::wrapChatRoomData(const Table& message) {
  ChatRecord record = newRecord(gChatTypeUI::chatRoom);
  record.customData(message);
  record.serverMsg(message);
  record.chatId(lineNumber(message["msgid"]));
  const int type = message["msgType"].integer();
  if (type == gChatRoomMsgType::SYSTEM) {
    record.dataType(gChatDataType::dataType_chatroom_sys_op);
    record.content(parseChatRoomSysOp(message));
    setTime(record, message["t"]);
    record.readStatus(gChatReadStatus::normal);
  } else if (type == gChatRoomMsgType::CHAT) {
    setRoomLine(record, message);
  } else {
    // A msgType that isn't handled still gives a row, with this fixed text. Its sender and time
    // stay as newRecord made them.
    record.content(i18n("common_text_4425"));
  }
  finish(record);
  return record;
}

// ---- escorts

ChatRecord chatDataParser::wrapEscortMsg(const Table& entry) {
  // Any channel other than ALLIANCE counts as the kingdom's.
  bool isAlliance = entry["channel"].integer() == gEscortIntelChannel::ALLIANCE;
  ChatRecord record =
      newRecord(isAlliance ? gChatTypeUI::escortAlliance : gChatTypeUI::escortKingdom);
  record.serverMsg(entry);
  EscortText text = parseEscortMsg(entry);
  record.content(text.text);
  record.isRobbed(text.isRobbed);
  return record;
}

// An intelType without a case, or a robbery without a target, ends at the last return: the text is
// then "undefined" and isRobbed is false.
chatDataParser::EscortText chatDataParser::parseEscortMsg(const Table& entry) {
  Value data = entry["data"], actor = data["opPlayer"], target = data["targetPlayers"][1];
  auto named = [](const Value& player) {
    return mailFunctions::getWrappedName(player["alliance"], player["nickName"]);
  };
  switch (data["intelType"].integer()) {
    case gEscortIntelType::ESCORT_WITH_MAX_LEVEL_CART:
      return {i18n("mail_text_237", {{"name", named(actor)}})};
    case gEscortIntelType::OPEN_ALLIANCE_GAIN_PLUS: {
      double time = entry["t"].num() + gZeroTimeZoneDiffTime();
      // alliancePlus is a fraction: 0.25 is shown as 25.
      return {i18n("mail_text_240", {{"name", named(actor)},
                                     {"time", _p(formatTime("!%Y-%m-%d %H:%M:%S", time))},
                                     {"addValue", data["alliancePlus"].num() * 100}})};
    }
    case gEscortIntelType::ESCORT_ROB: {
      if (!target.isTable()) break;
      Table names{{"nameAtk", named(actor)}, {"nameDef", named(target)}};
      double own = module<allianceMgr>().getOwnAid();
      // With own alliance 12, attacker 30 and target 12, this is true and mail_text_238 is used.
      // If the attacker is in 12 too, it is false. The check for 0 keeps a player without an
      // alliance from matching a target without one.
      bool isRobbed =
          own != 0 && actor["allianceId"].num() != own && target["allianceId"].num() == own;
      return {i18n(isRobbed ? "mail_text_238" : "mail_text_239", names), isRobbed};
    }
  }
  return {};
}

// ---- days, translations

bool chatDataParser::markTranslation(const ChatRecord& record) {
  Table translation = record.translation().table();
  // The player's own messages, those without a table of translated text, and all messages while no
  // target language is set are left as they are.
  if (record.isSelf().isTrue() || !translation["tText"].isTable() ||
      module<settingCtrl>().getTranslateLanguage().empty())
    return false;
  auto need = module<translateCtrl>().needTranslate(translation);
  auto info = getTranlsateInfo(translation);
  // Stops if the text still needs translating, if there is no text to show, or if the source
  // language is unknown. The translation is changed after all three checks, so a false result
  // leaves it without translateInfo.
  if (need.isNeeded || !need.text || !info) return false;
  translation.set("translateInfo", *info);
  return true;
}

// The row takes over the message's chatId, so the id alone doesn't tell the two apart; the data
// type and node type do.
ChatRecord chatDataParser::wrapDateData(const ChatRecord& source) {
  ChatRecord record = newRecord(source.chatType());
  record.nodeType(gChatNodeType::date);
  record.dataType(gChatDataType::dataType_date);
  record.align(0);
  // The same for every date row. The day of the message goes into the date field below.
  record.content("2015-5-15");
  record.chatId(source.chatId());
  record.playerId(source.playerId());
  record.imageId(source.imageId());
  record.nickName(source.nickName());
  record.time(source.time());
  record.alliance(source.alliance().isNothing() ? Value("NoA") : source.alliance());
  // If the message has no date, the device's current time decides the day.
  record.date(_p(formatTime("%Y-%m-%d", source.date().num(deviceTime()))));
  return record;
}

// The code in sl is looked up as a text key and translated. A code without a known name is shown
// as it is, so "xx" gives a text that names the language "xx".
std::optional<std::string> chatDataParser::getTranlsateInfo(const Table& translation) {
  Value code = translation["sl"];
  if (code.text().empty()) return {};
  std::string key = langAbbrRead::getAbbrName(code.text());
  return i18n("common_text_1635", {{"language", key.empty() ? code.text() : i18n(key)}});
}
