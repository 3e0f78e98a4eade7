#include "app/realm/chat/speaking.h"

#include <map>
#include <string>
#include <vector>

#include "app/common/device/sdkHooks.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/alliance/presence.h"
#include "app/realm/base/rule.h"
#include "app/realm/chat/ownLines.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/base/recordWrites.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/shop/shopltCtrl.h"
#include "engine/system/digest.h"

namespace {

constexpr int kChannels[] = {gChatChannel::KINGDOM, gChatChannel::ALLIANCE, gChatChannel::AREA,
                             gChatChannel::CAMP};

chatDataModuleAPI& chats() { return module<chatDataModuleAPI>(); }

// Translates the lines of the area's chat into the player's current language, because everybody
// there speaks the same language.
void speakOneLanguage() {
  const std::string language = GameLanguageCopy.empty() ? "en" : GameLanguageCopy;
  // The known sentences in `language`, by their text in any language.
  std::map<std::string, Value> sentences;
  for (const Table::Entry& sentence : records("translations")["texts"].table()) {
    const Table translations = sentence.value["to"].table();
    const Value known =
        sentence.value["from"] == language ? Value(sentence.key.text()) : translations[language];
    if (!known.isText()) continue;
    sentences[sentence.key.text()] = known;
    for (const Table::Entry& other : translations) sentences[other.value.text()] = known;
  }
  for (const ChatServerRecord& line : chats().channel(gChatChannel::AREA).lines()) {
    const Value text = line.content()["text"];
    if (line.from() == Value(ownUid()) || !text.isText()) continue;
    const auto known = sentences.find(text.text());
    if (known != sentences.end() && known->second != text)
      line.content().table().set("text", known->second);
  }
}

// Completes the lines, of which the initial file only contains the writer and the text.
const FeatureEntry<RecordsBeginning> toldInShort(
    {"chat", [](Table) {
       for (int id : kChannels) {
         KeptChannel channel = chats().channel(id);
         if (channel.table.has("readId")) continue;
         const Table said = channel.lines().table;
         channel.lines(List<ChatServerRecord>());
         for (const Value& line : said.values())
           channel.lines().push(chats().makeLine(id, line.table()));
         const int read = channel.lines().size() - channel.table["unread"].integer();
         channel.readId(read > 0 ? lineNumber(channel.lines()[read].msgID()) : 0);
       }
     }});

// ---- the player

std::string_view whyNotIn(int chatChannel) {
  if (!module<chatCtrl>().canChat()) return gErrDef::Err_CONDITION_NOT_REACH;
  if (chatChannel == gChatChannel::ALLIANCE && !module<allianceMgr>().hasJoinAlliance())
    return gErrDef::Err_NO_JOIN_ALLIANCE;
  return gErrDef::Err_None;
}

Answer say(int chatChannel, const Table& content, int contentType, const Table& more = {}) {
  const std::string_view error = whyNotIn(chatChannel);
  if (error != gErrDef::Err_None) return refusal(error);
  speak(chatChannel, ownUid(), contentType, content, more);
  return {};
}

// Sends the line to the readers of the channel.
void tellLine(int chatChannel, const ChatServerRecord& line) {
  for (int set : {gChatSet::TOTAL, gChatSet::NOTICE, gChatSet::RED_PACKET})
    if (chatDataModuleAPI::isIn(line, set))
      push("MESSAGE_CHAT_SERVER_NEW_MESSAGE", {{"chatChannel", chatChannel},
                                               {"chatDataSet", set},
                                               {"data", Table::list({line.table.deepCopy()})},
                                               {"isNeedScroll", line.from() == Value(ownUid())}});
}

// In test builds, a line of the kingdom's chat may be a developers' command.
void obey(int chatChannel, const Table& content) {
  if (chatChannel == gChatChannel::KINGDOM && sdkHooks().isBeta())
    module<cheatGMCtrl>().sendGmCmd(content["text"].text());
}

const Rule send(chatCtrl::say, [](int chatChannel, const Table& content, int contentType, int) {
  obey(chatChannel, content);
  const ChatServerRecord known = chats().find(ownLines::idOf(chatChannel, content));
  if (!known.table.isEmpty()) {
    tellLine(chatChannel, known);
    return Answer();
  }
  const Answer answer = say(chatChannel, content, contentType);
  const List<ChatServerRecord> lines = chats().channel(chatChannel).lines();
  if (answer.isDone()) ownLines::keep(chatChannel, content, lines[lines.size()].msgID());
  return answer;
});

// Takes the price, and shows the text to the whole kingdom as a horn notice.
Answer blowHorn(const std::string& text, int chatType, int goods, double price,
                std::string_view lacking) {
  const std::string_view error = whyNotIn(gChatChannel::KINGDOM);
  if (error != gErrDef::Err_None) return refusal(error);
  if (!playerGoods::pay(goods, price)) return refusal(lacking);
  speak(gChatChannel::KINGDOM, ownUid(), gChatTypeDef::chat_content_text,
        Table{{"textType", gChatTextType::text_plain}, {"text", text}}, {{"chatType", chatType}});
  return {};
}

const Rule hornOwned(chatCtrl::sendServiceMessageByProp, [](const std::string& text) {
  constexpr int kHorn = 502001;
  return blowHorn(text, gChatTypeDef::chat_send_message_prop, kHorn, 1,
                  gErrDef::Err_ITEM_NOT_REACH);
});
const Rule hornBought(chatCtrl::sendServiceMessageByGold, [](const std::string& text) {
  constexpr int kHornInShop = 1000059;
  return blowHorn(text, gChatTypeDef::chat_send_message_gold, gIDDef::GOLD,
                  shopltCtrl::getPrice(kHornInShop), gErrDef::Err_GOLD_NOT_REACH);
});

std::string_view cardOf(int shareType) {
  switch (shareType) {
    case gChatShareType::VOICE_CHAT_ROOM:
      return gChatSysMsgType::share_voice_room;
    case gChatShareType::SHARE_DRESS:
      return gChatSysMsgType::dress_share;
    case gChatShareType::BEAUTIFUL_TOWN_VOTE:
      return gChatSysMsgType::beautiful_town_vote;
    case gChatShareType::WISH_ASK_HELP:
      return gChatSysMsgType::wish_askhelp;
    case gChatShareType::SHARE_RACE_TIME:
      return gChatSysMsgType::race_time;
    case gChatShareType::SHARE_MAP_POS:
      return gChatSysMsgType::map_pos;
  }
  return {};
}

const Rule share(chatCtrl::share, [](int chatChannel, int shareType, const Table& data) -> Answer {
  const std::string_view card = cardOf(shareType);
  if (card.empty()) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  return say(chatChannel,
             {{"textType", gChatTextType::text_custom},
              {"chatSysMsgType", card},
              {"values", data},
              {"shareData", data}},
             gChatTypeDef::chat_content_text, {{"sysType", 1}});
});

// ---- lines by other players

constexpr int kShortestSilence = 20, kLongestSilence = 60;  // seconds

void planTalk(double now) {
  records("chat").set("nextTalk", now + Random::whole(kShortestSilence, kLongestSilence));
}

// The member of the alliance who says a line: its writer or, if they aren't a member, another one
// who speaks their language. Members whom the leader has silenced are left out.
Value memberFor(const Value& writer) {
  const realmWorld& world = module<realmWorld>();
  const auto alliance = world.alliance(module<allianceMgr>().getOwnAid());
  if (!alliance) return {};
  const auto author = world.lord(writer);
  std::vector<long long> speakers;
  for (const Member& member : world.members(*alliance)) {
    const long long uid = member.uinfo().uid();
    if (uid == ownUid() || module<allianceMsg>().isLordInShieldList(uid)) continue;
    if (uid == lineNumber(writer)) return writer;
    if (author && member.uinfo().language() == author->uinfo().language()) speakers.push_back(uid);
  }
  if (speakers.empty()) return {};
  return speakers[std::size_t(Random::whole(0, (long long)speakers.size() - 1))];
}

const FeatureEntry<Clockwork> talk({[](double, double now) {
  const Value next = records("chat")["nextTalk"];
  if (next.isNothing() || next.num() > now) return;
  planTalk(now);
  // After an absence nobody talks immediately, so that lines about what happened meanwhile come
  // first.
  if (now - next.num() > kLongestSilence) return;
  const bool isInAlliance = module<allianceMgr>().hasJoinAlliance();
  const int id =
      isInAlliance && Random::whole(0, 1) ? gChatChannel::ALLIANCE : gChatChannel::KINGDOM;
  KeptChannel channel = chats().channel(id);
  const int count = channel.talk().size();
  if (!count) return;
  const Value said = channel.talk()[channel.talked() % count + 1];
  channel.talked(channel.talked() + 1);
  const Value speaker = id == gChatChannel::ALLIANCE ? memberFor(said["from"]) : said["from"];
  // A speaker who was looking for an alliance may have found one since.
  const bool isOver =
      said["looksForAlliance"].isTrue() && module<realmWorld>().lord(speaker)->minfo().aid();
  if (!speaker.isNothing() && !isOver)
    speak(id, speaker, gChatTypeDef::chat_content_text,
          Table{{"textType", gChatTextType::text_plain}, {"text", said["text"]}});
}});

// A player who leaves the alliance no longer sees its lines. All of them count as read.
const FeatureEntry<AllianceChange> change({.left = [] {
  KeptChannel channel = chats().channel(gChatChannel::ALLIANCE);
  const List<ChatServerRecord> lines = channel.lines();
  if (lines.size() > 0) channel.readId(lineNumber(lines[lines.size()].msgID()));
  channel.lines(List<ChatServerRecord>());
}});

// ---- reading

const Rule begin(chatDataModuleAPI::begin, [] {
  speakOneLanguage();
  for (int channel : kChannels) {
    const chatDataModuleAPI::Page newest = chats().newestOf(channel);
    push("MESSAGE_CHAT_SERVER_LOAD_SUCCESS", {{"chatChannel", channel},
                                              {"chatDataSet", gChatSet::TOTAL},
                                              {"data", newest.lines},
                                              {"more", newest.hasMore},
                                              {"isLogin", channel == gChatChannel::KINGDOM}});
  }
  planTalk(serviceFunctions::systemTime());
  return Answer();
});

const Rule load(chatDataModuleAPI::load,
                [](int chatChannel, int chatSet, const Value& requestId, long long startId,
                   int pageSize, int direction) -> Answer {
                  const chatDataModuleAPI::Page page =
                      chats().pageOf(chatChannel, chatSet, startId, pageSize, direction);
                  return {"MESSAGE_CHAT_SERVER_LOAD_SUCCESS",
                          {{"chatChannel", chatChannel},
                           {"chatDataSet", chatSet},
                           {"data", page.lines},
                           {"direction", direction},
                           {"more", page.hasMore},
                           {"requestId", requestId},
                           {"startId", startId}}};
                });

const Rule countUnread(chatDataModuleAPI::reqPromptInfo, [](int chatChannel) -> Answer {
  const KeptChannel channel = chats().channel(chatChannel);
  const double read = double(channel.readId());
  Value first;
  int num = 0;
  bool hasRedPacket = false;
  for (const ChatServerRecord& line : channel.lines()) {
    if (module<chatCtrl>().isShielded(line.from())) continue;
    if (redenvelopesCtrl::isWaiting(line.content()["redPacketInfo"])) hasRedPacket = true;
    if (line.msgID().num() <= read || line.from() == Value(ownUid())) continue;
    if (++num == 1) first = line.msgID();
  }
  return {"MESSAGE_CHAT_SERVER_UN_READ_BACK",
          {{"channel", chatChannel},
           {"chatId", first.num()},
           {"num", num},
           {"hasRedPacket", hasRedPacket}}};
});

const Rule read(chatDataModuleAPI::readChatMsg, [](int chatChannel, long long chatId) {
  KeptChannel channel = chats().channel(chatChannel);
  if (chatId > channel.readId()) channel.readId(chatId);
  return Answer();
});

// Records whether the line's voice message was heard.
const Rule noteStatus(chatCtrl::reportAllianceChatMsgStatus, [](const Value& msgID, int status) {
  ChatServerRecord line = chats().find(msgID);
  if (!line.table.isEmpty()) line.status(status);
  return Answer();
});

constexpr int kKeptLines = 1000;  // in each channel: enough for most of a busy day

}  // namespace

void speak(int chatChannel, PlayerId uid, int contentType, const Value& content,
           const Table& more) {
  showUp(uid);
  Table said{{"from", uid},
             {"date", serviceFunctions::systemTime()},
             {"contentType", contentType},
             {"content", content.isTable() ? Value(content.table().deepCopy()) : content},
             {"newChatData", true}};
  said.merge(more);
  const ChatServerRecord line = chats().makeLine(chatChannel, said);
  Table lines = chats().channel(chatChannel).lines().table;
  lines.push(line);
  while (lines.size() > kKeptLines) lines.remove(1);
  if (!module<chatCtrl>().isShielded(uid)) tellLine(chatChannel, line);
}
