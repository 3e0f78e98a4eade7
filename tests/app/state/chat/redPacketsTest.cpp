// Red packets: who gets the shares, what becomes of the rest, and when allies give new packets.
#include <algorithm>
#include <vector>

#include "app/common/rules/calendar.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/records.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/chat/rechargeRedEnvelopesltCtrl.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "clientTest.h"

class RedPackets : public ClientTest {
 protected:
  // Moves the clock in one jump and then runs the client for a moment, so that it can deal with
  // what came due. With 0 seconds only the second part happens.
  void pass(double seconds) {
    clock_.step(seconds);
    step(1.1);
  }
};

// The chats of a new player already contain red packets, whose shares must add up, too.
TEST_F(RedPackets, WhoGotWhatNamesEverybodyWhoTookAShare) {
  for (const int channel : {gChatChannel::KINGDOM, gChatChannel::ALLIANCE})
    for (const ChatServerRecord& line : module<chatDataModuleAPI>().channel(channel).lines()) {
      const RedPacketInfo packet = line.content()["redPacketInfo"];
      // Ordinary lines carry no packet and give an empty table.
      if (packet.table.isEmpty()) continue;
      const Table& told = packet.table;
      double gold = told["goldLeft"].num();
      for (const Value& share : packet.log().values()) gold += share["gold"].num();
      // Each share taken has one log entry: a packet of 50 shares with 47 left must list three.
      // Likewise the gold left and the gold in the log must add up to the whole amount.
      EXPECT_EQ(packet.log().size(), told["num"].num() - packet.left().num())
          << packet.RID().text();
      EXPECT_EQ(gold, told["gold"].num()) << packet.RID().text();
    }
}

TEST_F(RedPackets, OthersTakeTheirSharesAndTheRestComesBack) {
  constexpr int kPacket = 800501;
  pass(0);
  playerGoods::gain(gIDDef::GOLD, 1000);
  const double gold = playerGoods::count(gIDDef::GOLD);
  module<backpackCtrl>().reqUseItem(
      kPacket, 1, Table{{"gold", 300}, {"num", 50}, {"text", "For you"}, {"type", 1}});
  // The whole 300 gold is paid when the packet is given, before anybody takes a share.
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 300);
  // This object is kept while time passes; its log and remaining shares must reflect what others
  // take later.
  const RedPacketInfo packet =
      module<chatDataModuleAPI>().findRedPacket("given_1").content()["redPacketInfo"];
  pass(3600);
  EXPECT_LT(packet.left().num(), 50);
  pass(86400);
  double taken = 0;
  for (const Value& share : packet.log().values()) taken += share["gold"].num();
  EXPECT_LT(taken, 300) << "the alliance has fewer members than the packet has shares";
  // The player also gains gold from other sources, so the exact amount that comes back is read from
  // the mail about it.
  EXPECT_GE(playerGoods::count(gIDDef::GOLD), gold - taken);
  // One more day goes by before the mails are counted, so a second return of the same gold would
  // show up as a second mail.
  pass(86400);
  int told = 0;
  for (const Mail& mail : module<mailMgr>().getMails()) {
    const Table data = mail.property().data();
    // A mail counts only if title, text and amount all match: if allies took 120 of the 300 gold,
    // it must bring back 180.
    told += mailFunctions::getTold(data["title"]) == "Red Packet" &&
            mailFunctions::getTold(data["content"]) == "What nobody takes comes back to you." &&
            data["goods"][1]["num"] == 300 - taken;
  }
  EXPECT_EQ(told, 1);
}

TEST_F(RedPackets, OthersTakeTheirSharesAlsoWhileTheGiverIsAwayForDays) {
  constexpr int kPacket = 800501;
  pass(0);
  playerGoods::gain(gIDDef::GOLD, 1000);
  module<backpackCtrl>().reqUseItem(
      kPacket, 1, Table{{"gold", 300}, {"num", 10}, {"text", "For you"}, {"type", 1}});
  const RedPacketInfo packet =
      module<chatDataModuleAPI>().findRedPacket("given_1").content()["redPacketInfo"];
  // Three days pass in a single jump, so the client handles all the takes only afterwards.
  pass(3 * 86400);
  ASSERT_EQ(packet.log().size(), 10);
  // The last of the ten shares must still be dated within an hour of the packet's start, not at
  // the moment the client caught up.
  EXPECT_LT(packet.log()[10]["time"].num(), packet.begintime().num() + 3600);
}

// The player must find secret packets in the chat after the festival's first day, too.
TEST_F(RedPackets, AlliesGiveSecretOnesWhileTheFestivalLasts) {
  constexpr double kHour = 3600;
  module<activityShowCtrl>().setState(gActivityTimeActivityID::SKYDROPGIFT, gActivityState::OPEN);
  // The rest of today leads to midnight, 36 hours more to noon a day later, and 40 minutes to
  // 12:40.
  pass(VornDTodayLeftSeconds() + 36 * kHour + 40 * 60);  // to 12:40 on the day after tomorrow
  // Reads the records anew at each call and keeps the packets the player can still open, so it
  // serves both during the festival and after it.
  const auto waiting = [] {
    List<RedPacketInfo> packets;
    for (const Value& entry : records("chat")["given"].table().values())
      if (const RedPacketInfo packet = entry["packet"]; redenvelopesCtrl::isWaiting(packet))
        packets.push(packet);
    return packets;
  };
  const List<RedPacketInfo> packets = waiting();
  // Stops the test here if there is none, because the next line takes the last entry of the list.
  ASSERT_GT(packets.size(), 0);
  const RedPacketInfo newest = packets[packets.size()];
  // The packet must come from an ally, not from the player.
  EXPECT_NE(newest.table["sender"].num(), double(ownUid()));
  const ChatServerRecord line = module<chatDataModuleAPI>().findRedPacket(newest.RID());
  EXPECT_FALSE(rechargeRedEnvelopesltCtrl::phraseOf(line.content()).empty());
  const double gold = playerGoods::count(redenvelopesCtrl::kFestivalGold);
  module<redenvelopesCtrl>().sendGet(newest.RID());
  EXPECT_GT(playerGoods::count(redenvelopesCtrl::kFestivalGold), gold);
  module<activityShowCtrl>().setState(gActivityTimeActivityID::SKYDROPGIFT, gActivityState::CLOSE);
  pass(2 * 24 * kHour);
  // Two days after the festival closes, neither old packets nor new ones may be waiting.
  EXPECT_EQ(waiting().size(), 0);
}

// An ally writes something as soon as the player is back.
TEST_F(RedPackets, WhatWasGivenMeanwhileStandsBeforeWhatIsSaidNow) {
  module<activityShowCtrl>().setState(gActivityTimeActivityID::SKYDROPGIFT, gActivityState::OPEN);
  module<chatDataModuleAPI>().begin();
  // Goes day by day, so packets given in between are added in several rounds, each of which could
  // put them behind a newer line.
  for (int day = 0; day < 4; ++day) pass(24 * 3600);
  std::vector<double> dates;
  for (const ChatServerRecord& line :
       module<chatDataModuleAPI>().channel(gChatChannel::ALLIANCE).lines())
    dates.push_back(line.table["date"].num());
  // Equal dates pass; only a line dated earlier than the one before it fails.
  EXPECT_TRUE(std::ranges::is_sorted(dates));
}
