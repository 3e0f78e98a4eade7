#include "app/state/chat/chatDataModuleAPI.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/putOff.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "engine/system/digest.h"

PLAYER_MODULE(chatDataModuleAPI);

namespace {

// Ids tell their channel, so that a translation finds its line.
constexpr long long kIdsOfChannel = 100000;
constexpr int kShortestSilence = 20, kLongestSilence = 60;  // seconds

struct ChannelFile {
  int channel;
  const char* name;
  int chatType;
};
constexpr ChannelFile kChannels[] = {
    {gChatChannel::KINGDOM, "kingdom", gChatTypeDef::chat_kingDom_message},
    {gChatChannel::ALLIANCE, "alliance", gChatTypeDef::chat_alliance_message},
    {gChatChannel::AREA, "area", gChatTypeDef::chat_area_message},
    {gChatChannel::CAMP, "camp", gChatTypeDef::chat_camp_message}};

bool isIn(const ChatServerRecord& line, int chatSet) {
  switch (chatSet) {
    case gChatSet::NOTICE:
      return line.sysType() != 0 || line.chatType() == gChatTypeDef::chat_send_message_prop ||
             line.chatType() == gChatTypeDef::chat_send_message_gold;
    case gChatSet::RED_PACKET:
      return line.contentType() == gChatTypeDef::chat_content_red_packet;
  }
  return true;
}

RedPacketInfo packetOf(const ChatServerRecord& line) {
  return line.content()["redPacketInfo"].table();
}

// The player's own dresses travel with what he says; of others none are known.
void signOwn(Table line) {
  const vipCtrl& vip = module<vipCtrl>();
  const dressCtrl& dress = module<dressCtrl>();
  bool isVip = vip.isCurrentVipActived() && vip.getIsShowVipOnChat();
  line.set("vip", isVip ? vip.getCurrentVipLv() : 0);
  line.set("bubbleId", dress.getCurDressID(gDressType::CHAT_TEXT_FRAME));
  line.set("avatarFrameId", dress.getCurDressID(gDressType::CHAT_AVATAR_FRAME));
  line.set("headWearId", dress.getCurDressID(gDressType::CHAT_AVATAR_CROWN));
}

}  // namespace

chatDataModuleAPI::chatDataModuleAPI() {
  Table file = realm("chat");
  for (const ChannelFile& c : kChannels) {
    Channel& channel = channels_[c.channel];
    Table saved = file[c.name].table();
    for (const Value& said : saved["lines"].table().values())
      channel.lines.push_back(makeLine(c.channel, said.table()));
    channel.talk = saved["talk"].table();
    int count = int(channel.lines.size()), unread = saved["unread"].integer();
    if (count > unread) channel.readId = lineNumber(channel.lines[count - unread - 1].msgID());
  }
  VornDAddMessages(this,
                   {"MESSAGE_ALLIANCE_QUIT_SUCCESS", "MESSAGE_ALLIANCE_DISMISS_SUCCESS",
                    "MESSAGE_ALLIACNE_BE_KICKED"},
                   [this](const Table&) { forgetAlliance(); });
}

chatDataModuleAPI::~chatDataModuleAPI() { Scheduler::main().cancel(talking_); }

// Fills in what a server knows of whoever said it.
ChatServerRecord chatDataModuleAPI::makeLine(int chatChannel, const Table& said) {
  auto known = std::ranges::find(kChannels, chatChannel, &ChannelFile::channel);
  const std::vector<ChatServerRecord>& lines = channels_[chatChannel].lines;
  long long before = lines.empty()
                         ? std::max(chatChannel * kIdsOfChannel, channels_[chatChannel].readId)
                         : lineNumber(lines.back().msgID());
  Value uid = said["from"];
  auto lord = module<realmWorld>().lord(uid);
  Table line{{"msgID", before + 1},
             {"chatType", known->chatType},
             {"contentType", gChatTypeDef::chat_content_text}};
  if (lord) {
    PlayerInfo player = lord->uinfo();
    line.merge({{"nickName", player.nickName()},
                {"imageId", player.iconID()},
                {"avatar", player.avatar()},
                {"kid", player.sourceKid() ? player.sourceKid()
                                           : module<lordInfoCtrl>().getMapSourceKid()},
                {"allianceName", player.allianceAbbr()},
                {"allianceId", lord->minfo().aid()},
                {"alv", lord->minfo().rank()}});
    if (uid.num() == double(module<realmWorld>().own().uinfo().uid())) signOwn(line);
  }
  line.merge(said);
  if (Value text = said["text"]; !text.isNothing()) {
    line.set("text", {});
    line.set("content", Table{{"textType", gChatTextType::text_plain}, {"text", text}});
  }
  return line;
}

// ---- requests

chatDataModuleAPI::Page chatDataModuleAPI::pageOf(int chatChannel, int chatSet, long long startId,
                                                  int pageSize, int direction) const {
  auto channel = channels_.find(chatChannel);
  if (channel == channels_.end()) return {};
  const std::vector<ChatServerRecord>& lines = channel->second.lines;
  bool isBackwards = direction == gDirection::BACKWARDS;
  std::vector<Value> page;  // from the start on
  bool hasMore = false;
  auto take = [&](const ChatServerRecord& line) {
    long long id = lineNumber(line.msgID());
    bool isBeyond = isBackwards ? id >= startId : !startId || id < startId;
    if (!isBeyond || !isIn(line, chatSet) || module<chatCtrl>().isShielded(line.from())) return;
    hasMore = int(page.size()) >= pageSize;
    if (!hasMore) page.push_back(line.table.deepCopy());
  };
  if (isBackwards) {
    for (auto line = lines.begin(); line != lines.end() && !hasMore; ++line) take(*line);
    std::ranges::reverse(page);
  } else {
    for (auto line = lines.rbegin(); line != lines.rend() && !hasMore; ++line) take(*line);
  }
  Page result{.hasMore = hasMore};
  for (const Value& line : page) result.lines.push(line);
  return result;
}

chatDataModuleAPI::Page chatDataModuleAPI::newestOf(int chatChannel) const {
  return pageOf(chatChannel, gChatSet::TOTAL, 0, gChatPageSize(chatChannel), gDirection::FORWARD);
}

Request chatDataModuleAPI::load(int chatChannel, int chatSet, const Value& requestId,
                                long long startId, int pageSize, int direction) {
  return putOff("chatDataModuleAPI.load",
                std::tie(chatChannel, chatSet, requestId, startId, pageSize, direction),
                [this](int chatChannel, int chatSet, const Value& requestId, long long startId,
                       int pageSize, int direction) {
                  Page page = pageOf(chatChannel, chatSet, startId, pageSize, direction);
                  answer("MESSAGE_CHAT_SERVER_LOAD_SUCCESS", {{"chatChannel", chatChannel},
                                                              {"chatDataSet", chatSet},
                                                              {"data", page.lines},
                                                              {"direction", direction},
                                                              {"more", page.hasMore},
                                                              {"requestId", requestId},
                                                              {"startId", startId}});
                });
}

Request chatDataModuleAPI::reqPromptInfo(int chatChannel) {
  return putOff("chatDataModuleAPI.reqPromptInfo", std::tie(chatChannel), [this](int chatChannel) {
    const Channel& channel = channels_[chatChannel];
    Value first;
    int num = 0;
    bool hasRedPacket = false;
    for (const ChatServerRecord& line : channel.lines) {
      if (module<chatCtrl>().isShielded(line.from())) continue;
      if (redenvelopesCtrl::isWaiting(packetOf(line))) hasRedPacket = true;
      if (line.msgID().num() <= double(channel.readId)) continue;
      if (++num == 1) first = line.msgID();
    }
    answer("MESSAGE_CHAT_SERVER_UN_READ_BACK", {{"channel", chatChannel},
                                                {"chatId", first.num()},
                                                {"num", num},
                                                {"hasRedPacket", hasRedPacket}});
  });
}

Request chatDataModuleAPI::readChatMsg(int chatChannel, long long chatId) {
  return putOff("chatDataModuleAPI.readChatMsg", std::tie(chatChannel, chatId),
                [this](int chatChannel, long long chatId) {
                  long long& readId = channels_[chatChannel].readId;
                  readId = std::max(readId, chatId);
                  answer();
                });
}

// ---- what a server does by itself

void chatDataModuleAPI::begin() {
  for (const ChannelFile& c : kChannels) {
    Page newest = newestOf(c.channel);
    announce("MESSAGE_CHAT_SERVER_LOAD_SUCCESS", {{"chatChannel", c.channel},
                                                  {"chatDataSet", gChatSet::TOTAL},
                                                  {"data", newest.lines},
                                                  {"more", newest.hasMore},
                                                  {"isLogin", c.channel == gChatChannel::KINGDOM}});
  }
  othersTalk();
}

void chatDataModuleAPI::othersTalk() {
  Scheduler::main().cancel(talking_);
  talking_ =
      Scheduler::main().after(double(Random::whole(kShortestSilence, kLongestSilence)), [this] {
        bool isInAlliance = module<allianceMgr>().hasJoinAlliance();
        int channelId =
            isInAlliance && Random::whole(0, 1) ? gChatChannel::ALLIANCE : gChatChannel::KINGDOM;
        Channel& channel = channels_[channelId];
        if (int count = channel.talk.size()) {
          Value said = channel.talk[channel.talked++ % count + 1];
          say(channelId, said["from"], gChatTypeDef::chat_content_text,
              Table{{"textType", gChatTextType::text_plain}, {"text", said["text"]}});
        }
        othersTalk();
      });
}

void chatDataModuleAPI::say(int chatChannel, const Value& uid, int contentType,
                            const Value& content, const Table& more) {
  Table said{{"from", uid},
             {"date", serviceFunctions::systemTime()},
             {"contentType", contentType},
             {"content", content.isTable() ? Value(content.table().deepCopy()) : content},
             {"newChatData", true}};
  said.merge(more);
  ChatServerRecord line = makeLine(chatChannel, said);
  channels_[chatChannel].lines.push_back(line);
  if (module<chatCtrl>().isShielded(uid)) return;
  for (int set : {gChatSet::TOTAL, gChatSet::NOTICE, gChatSet::RED_PACKET})
    if (isIn(line, set))
      announce("MESSAGE_CHAT_SERVER_NEW_MESSAGE",
               {{"chatChannel", chatChannel},
                {"chatDataSet", set},
                {"data", Table::list({line.table.deepCopy()})},
                {"isNeedScroll", uid.num() == double(module<realmWorld>().own().uinfo().uid())}});
}

// What an alliance says is its own: the player's next one has other lines, with other ids.
void chatDataModuleAPI::forgetAlliance() {
  Channel& channel = channels_[gChatChannel::ALLIANCE];
  if (!channel.lines.empty()) channel.readId = lineNumber(channel.lines.back().msgID());
  channel.lines.clear();
  channel.talk = Table();
}

// ---- for the other controllers of the chat

ChatServerRecord chatDataModuleAPI::find(const Value& msgID) const {
  auto channel = channels_.find(int(msgID.num() / kIdsOfChannel));
  if (channel == channels_.end()) return {};
  for (const ChatServerRecord& line : channel->second.lines)
    if (line.msgID().num() == msgID.num()) return line;
  return {};
}

ChatServerRecord chatDataModuleAPI::findRedPacket(const Value& RID) const {
  for (const auto& [id, channel] : channels_)
    for (const ChatServerRecord& line : channel.lines)
      if (isIn(line, gChatSet::RED_PACKET) && packetOf(line).RID().text() == RID.text())
        return line;
  return {};
}
