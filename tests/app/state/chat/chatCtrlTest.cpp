/*
 * Sends chat and alliance requests in a test realm and checks what ends up in the kingdom channel,
 * the alliance channel and an alliance's message board. Each test acts through module<...>()
 * objects, mostly lets time pass with tick, and then reads the lines back from chatDataModuleAPI
 * or takes a named message with reply. The tests in which other lords have to talk call begin()
 * first and then tick through minutes or hours.
 */
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/others/realmWorld.h"
#include "realmTest.h"

namespace {

class ChatRealm : public RealmTest {
 protected:
  static Table text(const char* words) { return {{"textType", 0}, {"text", words}}; }
  static int lines() {
    return module<chatDataModuleAPI>().channel(gChatChannel::KINGDOM).lines().size();
  }
};

TEST_F(ChatRealm, ATextSentTwiceArrivesTwiceAndAHornIsPaidOnce) {
  constexpr int kHorn = 502001;
  playerGoods::gain(kHorn, 5);
  // Read after the gain, so horns the player already had don't disturb the comparison below.
  const double horns = playerGoods::count(kHorn);
  const int before = lines();
  atOnce_.reset();  // the second message is sent while the first is under way
  for (int i = 0; i < 2; ++i) {
    module<chatCtrl>().sendKingDomMessage(text("Thanks!"), gChatTypeDef::chat_content_text);
    module<chatCtrl>().sendServiceMessageByProp("Who joins us?");
  }
  tick();
  // Four sends leave three lines: both equal texts count, but only one of the two horn messages
  // arrives, and one horn is used up for it.
  EXPECT_EQ(lines(), before + 3);
  EXPECT_EQ(playerGoods::count(kHorn), horns - 1);
}

TEST_F(ChatRealm, ABoardsPagesRepeatNothingWhenSomebodyWritesMeanwhile) {
  const Value board = module<allianceMgr>().getOwnAid();
  auto write = [&](int number) {
    module<allianceMsg>().reqSendAllianceMsg(
        board, {{"contentType", gAllianceChatMsgType::text}, {"content", std::to_string(number)}});
  };
  for (int i = 1; i <= 30; ++i) write(i);
  listen("MESSAGE_ALLIANCE_HISTORY_ALLIANCE_MSG");
  module<allianceMsg>().reqAllianceMsgList(board, 1);
  const Table first = reply("MESSAGE_ALLIANCE_HISTORY_ALLIANCE_MSG");
  // The newest message comes first and a page holds at least 20, so with 30 messages entry 1 is
  // "30" and entry 20 is "11".
  EXPECT_EQ(first["retdata"]["msglist"][1]["content"]["content"], "30");
  EXPECT_EQ(first["retdata"]["msglist"][20]["content"]["content"], "11");
  EXPECT_EQ(first["allianceId"], board);
  // Message 31 pushes every older one a place down. A second page that simply skipped 20 entries
  // would begin with "11" again, but going on from nextindex it must begin with "10".
  write(31);
  module<allianceMsg>().reqAllianceMsgList(board, first["nextindex"].integer());
  EXPECT_EQ(
      reply("MESSAGE_ALLIANCE_HISTORY_ALLIANCE_MSG")["retdata"]["msglist"][1]["content"]["content"],
      "10");
}

// Expelled and silenced members are no longer heard in the alliance.
TEST_F(ChatRealm, OnlyMembersWhoMaySpeakTalkInTheAlliance) {
  constexpr int kExpelled = 1201797, kSilenced = 1201852;
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  module<allianceMgr>().reqExpelMember(kExpelled);
  module<allianceMsg>().reqOperateShieldList(gAShieldListOperate::add, {{"uid", kSilenced}});
  module<chatDataModuleAPI>().begin();
  // Fetches the lines anew at each call, so the loop below notices those that arrive during tick.
  const auto said = [] {
    return module<chatDataModuleAPI>().channel(gChatChannel::ALLIANCE).lines();
  };
  const int before = said().size(), all = 20;
  while (said().size() < before + all) tick(60);
  // Lines count from 1, so before + 1 is the first one written after the expulsion and the
  // silencing; older lines by these two members may remain.
  for (int i = before + 1; i <= said().size(); ++i) {
    EXPECT_NE(said()[i].from().num(), kExpelled);
    EXPECT_NE(said()[i].from().num(), kSilenced);
  }
}

TEST_F(ChatRealm, APlayerWhoHasFoundAnAllianceNoLongerLooksForOne) {
  constexpr int kLonely = 1206802;
  module<chatDataModuleAPI>().begin();
  // Lets two hours pass in steps of a minute, then counts this lord's lines in the whole channel,
  // not just the new ones. Equal counts before and after joining therefore mean that the second
  // two hours added nothing.
  const auto countAfterHours = [this] {
    for (int minute = 0; minute < 120; ++minute) tick(60);
    int count = 0;
    for (const ChatServerRecord& line :
         module<chatDataModuleAPI>().channel(gChatChannel::KINGDOM).lines())
      count += line.from() == Value(kLonely);
    return count;
  };
  const int before = countAfterHours();
  realmWorld& world = module<realmWorld>();
  world.enter(*world.lord(kLonely), *world.alliance(3106), gAllianceRank::R1);
  EXPECT_EQ(countAfterHours(), before);
}

TEST_F(ChatRealm, TheMembersOfTheNextAllianceTalkToo) {
  constexpr int kNextAlliance = 3106;
  module<chatDataModuleAPI>().begin();
  module<allianceMgr>().reqQuitAlliance();
  module<allianceMgr>().reqJoinAlliance(kNextAlliance);
  // Taken after the change of alliance and before anybody talks; the same object must show the
  // lines that arrive later.
  const KeptChannel chat = module<chatDataModuleAPI>().channel(gChatChannel::ALLIANCE);
  for (int minute = 0; minute < 60; ++minute) tick(60);
  EXPECT_GT(chat.lines().size(), 5);
  // Checks each author's present alliance, so a line left over from a member of the former
  // alliance would fail here, too.
  for (const ChatServerRecord& line : chat.lines())
    EXPECT_EQ(module<realmWorld>().lord(line.from())->minfo().aid(), kNextAlliance);
}

}  // namespace
