/*
 * Reads the kept lines of the four channels, cuts them into pages for the player and builds new
 * lines. Each channel's lines lie in the record `chat` with the oldest first, and their ids rise
 * from a start of the channel's own. Paging and the search for a line both rest on these ids.
 * Pages hold copies whose red packets are brought up to date, whereas the find functions return
 * the kept line itself.
 */
#include "app/state/chat/chatDataModuleAPI.h"

#include <algorithm>
#include <vector>

#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/records.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"

PLAYER_MODULE(chatDataModuleAPI);

namespace {

// The distance between the first ids of two channels, large enough that their ids never overlap.
constexpr long long kIdsOfChannel = 1'000'000'000;

// Ties a channel to the name of its record in `chat` and to the type that its ordinary lines
// carry.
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

// A copy of a line with the current state of its red packet.
Value copyOf(const ChatServerRecord& line) {
  // The copy is deep because the state of the packet is changed below, and the kept line must not
  // change with it.
  const ChatServerRecord copy = line.table.deepCopy();
  const Value given = copy.content()["redPacketInfo"];
  if (!given.isTable()) return copy;
  RedPacketInfo packet = given;
  // A packet that the player has already opened keeps that state, even if it has since run out or
  // been emptied.
  if (packet.getStatus() == gUserRedEnvelopesStatus::ALREADY_GET) return copy;
  // Time is checked first, so a packet that is both over and empty counts as timed out.
  if (redenvelopesCtrl::isOver(packet)) {
    packet.isGet(eRedEnvState::timeout);
  } else if (packet.left().num() < 1) {
    packet.isGet(eRedEnvState::allgeted);
  }
  return copy;
}

}  // namespace

KeptChannel chatDataModuleAPI::channel(int chatChannel) const {
  const auto known = std::ranges::find(kChannels, chatChannel, &ChannelFile::channel);
  // An unknown channel gives an empty record, so callers find no lines rather than an error.
  return known == std::end(kChannels) ? KeptChannel() : KeptChannel(records("chat")[known->name]);
}

// `chatChannel` must be one of `kChannels`, whose entry supplies the `chatType`. The line is only
// returned, not added to the channel.
ChatServerRecord chatDataModuleAPI::makeLine(int chatChannel, const Table& said) const {
  auto known = std::ranges::find(kChannels, chatChannel, &ChannelFile::channel);
  const KeptChannel channel = this->channel(chatChannel);
  const List<ChatServerRecord> lines = channel.lines();
  // A new id follows the last line's. In an empty channel it follows the channel's start or the
  // last id read, whichever is higher: channel 2 begins with 2,000,000,001, but with 2,000,000,058
  // if the player has read up to 2,000,000,057. Otherwise a new line could count as read.
  long long before = lines.size() == 0 ? std::max(chatChannel * kIdsOfChannel, channel.readId())
                                       : lineNumber(lines[lines.size()].msgID());
  Value uid = said["from"];
  auto lord = module<realmWorld>().lord(uid);
  Table line{{"msgID", before + 1},
             {"chatType", known->chatType},
             {"contentType", gChatTypeDef::chat_content_text}};
  // For an author whom the realm doesn't know, the line has just the basic fields and what `said`
  // brings.
  if (lord) {
    PlayerInfo player = lord->uinfo();
    line.merge({{"nickName", player.nickName()},
                {"imageId", player.iconID()},
                {"avatar", player.avatar()},
                {"kid", player.sourceKid() ? player.sourceKid()
                                           : module<lordInfoCtrl>().getMapSourceKid()},
                {"allianceName", player.allianceAbbr()},
                {"allianceId", lord->minfo().aid()},
                {"alv", lord->minfo().rank()},
                {"vip", vipBadgeOf(player)}});
    // The player's lines carry their chat dresses; those of others aren't known.
    if (uid.num() == double(module<realmWorld>().own().uinfo().uid()))
      line.merge(module<dressCtrl>().getChatDress());
  }
  // Merged last, so that `said` can override the defaults above, such as `contentType`.
  line.merge(said);
  // A plain `text` is shorthand; it is moved into `content`, in the form of a text message.
  if (Value text = said["text"]; !text.isNothing()) {
    line.set("text", {});
    line.set("content", Table{{"textType", gChatTextType::text_plain}, {"text", text}});
  }
  return line;
}

// ---- what was said

bool chatDataModuleAPI::isIn(const ChatServerRecord& line, int chatSet) {
  switch (chatSet) {
    case gChatSet::NOTICE:
      return line.sysType() != 0 || line.chatType() == gChatTypeDef::chat_send_message_prop ||
             line.chatType() == gChatTypeDef::chat_send_message_gold;
    case gChatSet::RED_PACKET:
      return line.contentType() == gChatTypeDef::chat_content_red_packet;
  }
  // Any other set, such as TOTAL, takes every line.
  return true;
}

// With ids 1 to 10 and a page size of 3, forward from 8 gives 7, 6, 5 and more to come; backwards
// from 8 gives 10, 9, 8 and no more.
chatDataModuleAPI::Page chatDataModuleAPI::pageOf(int chatChannel, int chatSet, long long startId,
                                                  int pageSize, int direction) const {
  const List<ChatServerRecord> lines = channel(chatChannel).lines();
  bool isBackwards = direction == gDirection::BACKWARDS;
  std::vector<Value> page;  // in order from `startId`
  bool hasMore = false;
  auto take = [&](const ChatServerRecord& line) {
    long long id = lineNumber(line.msgID());
    // Backwards includes the line `startId` itself, forward leaves it out. Forward from 0 has no
    // limit and starts at the newest line.
    bool isBeyond = isBackwards ? id >= startId : !startId || id < startId;
    if (!isBeyond || !isIn(line, chatSet) || module<chatCtrl>().isShielded(line.from())) return;
    // Only a further matching line after the page is full sets `hasMore`. Lines of other sets or
    // by blocked players count neither for the page nor for this.
    hasMore = int(page.size()) >= pageSize;
    if (!hasMore) page.push_back(copyOf(line));
  };
  if (isBackwards) {
    for (int i = 1; i <= lines.size() && !hasMore; ++i) take(lines[i]);
    // Collected from the oldest up, so it is turned round to put the newest line first.
    std::ranges::reverse(page);
  } else {
    for (int i = lines.size(); i > 0 && !hasMore; --i) take(lines[i]);
  }
  Page result{.hasMore = hasMore};
  for (const Value& line : page) result.lines.push(line);
  return result;
}

chatDataModuleAPI::Page chatDataModuleAPI::newestOf(int chatChannel) const {
  return pageOf(chatChannel, gChatSet::TOTAL, 0, gChatPageSize(chatChannel), gDirection::FORWARD);
}

ChatServerRecord chatDataModuleAPI::find(const Value& msgID) const {
  // The id itself tells the channel: 2,000,000,057 / 1,000,000,000 gives 2, so just that channel
  // is searched.
  for (const ChatServerRecord& line : channel(int(msgID.num() / kIdsOfChannel)).lines())
    if (line.msgID().num() == msgID.num()) return line;
  return {};
}

// The id of a packet doesn't tell its channel, so all are searched in the order of `kChannels`,
// and the first match is returned.
ChatServerRecord chatDataModuleAPI::findRedPacket(const Value& RID) const {
  for (const ChannelFile& c : kChannels)
    for (const ChatServerRecord& line : channel(c.channel).lines())
      if (isIn(line, gChatSet::RED_PACKET) &&
          RedPacketInfo(line.content()["redPacketInfo"]).RID().text() == RID.text())
        return line;
  return {};
}
