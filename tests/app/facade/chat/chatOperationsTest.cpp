// What the menu of a message offers, whom it blocks, and what its card opens.
#include <regex>

#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/city/buildDef.h"
#include "app/facade/chat/chatMenuHandlerMgr.h"
#include "app/facade/chat/chatMenuMgr.h"
#include "app/facade/chat/chatTest.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"

namespace {

using namespace chatConst::OpId;
using namespace gChatDataType;
using Menu = std::vector<int>;

// Fixture whose setters change the realm's data directly, so a test can put rank and building
// levels on either side of a limit without playing up to them.
class ChatOperationsTest : public ChatTest {
 protected:
  static void setLevel(int bid, int level) {
    // Each building of this kind gets the level. If the city has none, nothing happens, and a test
    // would then go on with the old state.
    for (const Value& building : playerCity().getBuildList().values())
      if (building["bid"].integer() == bid) building.table().set("lv", level);
  }
  static void setRank(int rank) { module<realmWorld>().own().minfo().rank(rank); }
  // A text by a player of another alliance.
  ChatRecord strangersText(int channel) {
    // Works on a copy, so the line in the store stays as it is. Channel and chat type are set
    // together to agree with each other.
    ChatRecord text(line(gChatChannel::KINGDOM, dataType_text).table.copy());
    text.chatChannel(channel);
    text.chatType(gChatChannel2ChatTypeUI(channel));
    text.playerId(1201994);
    text.allianceId(3106);
    text.alliance("IRM");
    return text;
  }
  static Menu menuOf(const ChatRecord& record) { return chatMgr<chatMenuMgr>().getMenus(record); }
  void choose(int opId, const ChatRecord& record) {
    chatMgr<chatMenuHandlerMgr>().onMenuClick(opId, record);
    step(0.5);
  }
};

}  // namespace

TEST_F(ChatOperationsTest, ALeaderSilencesPlayersAndAlliances) {
  ChatRecord text = strangersText(gChatChannel::ALLIANCEMSG);
  const allianceMsg& board = module<allianceMsg>();
  // The limit lies between these two ranks: R5 gets no entry for silencing, R6 does. What is added
  // depends on the channel, too: two entries on the board, but OpForbidLord in the alliance's
  // chat.
  setRank(gAllianceRank::R5);
  EXPECT_EQ(menuOf(text), (Menu{OpCopy, OpTranslate, OpShield, OpReport}));
  setRank(gAllianceRank::R6);
  EXPECT_EQ(menuOf(text), (Menu{OpCopy, OpTranslate, OpShield, OpReport, OpShieldThisLord,
                                OpShieldThisAlliance}));
  EXPECT_EQ(menuOf(strangersText(gChatChannel::ALLIANCE)),
            (Menu{OpCopy, OpTranslate, OpShield, OpReport, OpForbidLord}));

  choose(OpShieldThisLord, text);
  EXPECT_FALSE(board.isLordInShieldList(text.playerId()));
  tap("Confirm");
  choose(OpShieldThisAlliance, text);
  EXPECT_TRUE(reads("IRM"));
  tap("Confirm");
  step(0.5);
  EXPECT_TRUE(board.isLordInShieldList(text.playerId()));
  EXPECT_TRUE(board.isAllianceInShieldList(3106));
  // The entries for the board turn into their opposites, while OpShield stays, because the
  // player's private block is a separate matter.
  EXPECT_EQ(menuOf(text), (Menu{OpCopy, OpTranslate, OpShield, OpReport, OpUnShieldThisLord,
                                OpUnShieldThisAlliance}));
  // The same author loses OpForbidLord in the alliance's chat once the board has blocked him.
  EXPECT_EQ(menuOf(strangersText(gChatChannel::ALLIANCE)),
            (Menu{OpCopy, OpTranslate, OpShield, OpReport}));
  // Unblocking needs no confirmation.
  choose(OpUnShieldThisLord, text);
  choose(OpUnShieldThisAlliance, text);
  EXPECT_FALSE(board.isLordInShieldList(text.playerId()));
  EXPECT_FALSE(board.isAllianceInShieldList(3106));
}

TEST_F(ChatOperationsTest, TheOlderMenuOfABoardHasItsOwnOrder) {
  ChatRecord text = strangersText(gChatChannel::ALLIANCEMSG);
  text.content("Gold at x:212 y:344 and x:5 y:6");
  // The board must belong to the player's own alliance; the last line shows that otherwise there
  // is no menu at all.
  text.targetAllianceId(module<realmWorld>().own().minfo().aid());
  auto menu = [&] {
    Menu ids;
    // Dereferences the result, so this helper may only be used where a menu exists. The last check
    // calls the function itself for that reason.
    Table offered = chatFunctions::getMenuDataForData(text)->menu;
    for (const Value& id : offered.values()) ids.push_back(id.integer());
    return ids;
  };
  setRank(gAllianceRank::R6);
  setLevel(BUILDID::CASTLE, 10);
  EXPECT_EQ(menu(),
            (Menu{OpTranslate, OpViewInfo, OpCopy, OpSendEmail, OpSendFlower, OpShieldThisAlliance,
                  OpShieldThisLord, OpViewAlliance, OpCoordinate, OpReport}));
  setLevel(BUILDID::CASTLE, 9);
  // Two things change at once: the castle falls from 10 to 9 and the author becomes a member.
  // Three entries go, OpSendFlower, OpShieldThisAlliance and OpViewAlliance, and the rest keep
  // their order.
  text.member(true);
  EXPECT_EQ(menu(), (Menu{OpTranslate, OpViewInfo, OpCopy, OpSendEmail, OpShieldThisLord,
                          OpCoordinate, OpReport}));
  text.targetAllianceId(3106);  // the text is on another alliance's board
  EXPECT_FALSE(chatFunctions::getMenuDataForData(text));
}

TEST_F(ChatOperationsTest, ACardOpensItsScreen) {
  auto values = [](const Table& v) { return Table{{"values", v}}; };
  // An empty screen means that nothing may open. The fields in more belong beside the card and not
  // inside it, such as the author of a wish.
  struct Case {
    int dataType;
    Table card;
    const char* screen;
    Table more = {};
  };
  const std::vector<Case> cases{
      {dataType_equip_create, {{"id", 7}}, "storageBoxInfoView.onlyShow({\"id\":7})"},
      {dataType_pyramid_share, {}, "pyramidView"},
      {dataType_rally, {}, "allianceWarView"},
      {dataType_alliance_beast_rally, {}, "allianceWarView"},
      {dataType_pet, values({{"petid", 3001}, {"rank", 6}}), ""},
      {dataType_pet, values({{"petid", 3001}}), ""},
      {dataType_hero_share, values({{"heroID", 1401}}), "heroShowHeroView({\"heroID\":1401})"},
      {dataType_hero_share, values({}), ""},
      {dataType_dress_share,
       {},
       "castleChangeView.setIsVoiceType().jumpToDressByID(80510211,true).setIsPlaySound(true)",
       {{"serverMsg", Table{{"content", values({{"ItemID", 80510211}})}}}}},
      {dataType_allianceTreasure, {}, "allianceStoreHouseView.gotoBtn(3)"},
      {dataType_solomonKey_reward, values({{"item", Table{{"keyID", 31}}}}), "solomonKeyView(31)"},
      {dataType_alliance_team_attr, {{"attrInfo", 5}}, "allianceTeamAttrDetailView(5,true)"},
      {dataType_race_time, {}, "eventUIShowView(9001059).jumpToActivity(9001059)"},
      // Only the wishes of members open a screen.
      {dataType_wish_askhelp,
       {},
       "wishFountainView(12,1200747,\"Aldo\",true)",
       {{"playerId", 1200747}, {"nickName", "Aldo"}, {"serverMsg", Table{{"kid", 12}}}}},
      {dataType_wish_askhelp, {}, "", {{"playerId", 1201994}}},
      {dataType_text, {}, ""}};
  auto tapCard = [&](const Case& c) {
    Table card{{"dataType", c.dataType}, {"customData", c.card}};
    card.merge(c.more);
    forget();
    choose(OpCommonView, ChatRecord(card));
    const std::string screens = opened();
    // The list of activities that `battleActivityMain` receives isn't tested here.
    return std::regex_replace(screens, std::regex(R"(setDataList\(.*\)\.switch)"),
                              "setDataList().switch");
  };
  // These are the lowest levels at which the cards open. The state must be set before the loop, as
  // the race card depends on the open activity.
  setLevel(BUILDID::CASTLE, 8);
  setLevel(BUILDID::DEPOT, 6);
  module<activityShowCtrl>().setState(gActivityTimeActivityID::SEA_WAR_ACT, gActivityState::OPEN);
  for (const Case& c : cases) EXPECT_EQ(tapCard(c), c.screen) << c.dataType;
  // `battleActivityMain` opens with the current battles.
  const std::string hub = tapCard({dataType_signup_pyramidwar_success, {}, ""});
  EXPECT_TRUE(hub.starts_with("battleActivityMain().setDataList(")) << hub;
  EXPECT_TRUE(hub.ends_with(").switchToPyramidBattle()")) << hub;

  // Now both buildings are one level too low, and the activity is over.
  setLevel(BUILDID::CASTLE, 7);
  setLevel(BUILDID::DEPOT, 5);
  module<activityShowCtrl>().setState(gActivityTimeActivityID::SEA_WAR_ACT, gActivityState::CLOSE);
  // Only four types are looked at again. For wishes this includes the member's card, which opened
  // above and now stays closed.
  for (const Case& c : cases) switch (c.dataType) {
      case dataType_pyramid_share:
      case dataType_allianceTreasure:
      case dataType_race_time:
      case dataType_wish_askhelp:
        EXPECT_EQ(tapCard(c), "") << c.dataType;
    }
}

TEST_F(ChatOperationsTest, AnAllysTreasureOpensInTheSecondEditionWithAnyDepot) {
  // The edition is chosen first, then chat and depot are set up in it. With level 1 the card
  // opens, though level 5 was too low in the test above.
  begin({.edition = "zym"});
  startChat();
  setLevel(BUILDID::DEPOT, 1);
  choose(OpCommonView, ChatRecord(Table{{"dataType", dataType_allianceTreasure}}));
  EXPECT_EQ(opened(), "allianceStoreHouseView.gotoBtn(3)");
}

TEST_F(ChatOperationsTest, TheChatLeavesTheAllianceWithThePlayer) {
  auto shown = [&] { return store().getGChatChannel(); };
  // The channel is kept here in the server's numbering, hence the conversion in this line and in
  // the last check.
  module<chatCtrl>().setChatChannel(gChatChannel2Server(gChatChannel::ALLIANCE));
  startChat();  // opens the channel that was chosen last
  step(0.1);
  EXPECT_EQ(shown(), gChatChannel::ALLIANCE);
  VornDSendMessage("MESSAGE_ALLIACNE_BE_KICKED");
  // Being kicked out only empties the rows; the channel changes with the message about leaving.
  // Then the remembered choice changes too, so the next start doesn't lead back to the alliance.
  EXPECT_EQ(shown(), gChatChannel::ALLIANCE);
  EXPECT_TRUE(rows(gChatChannel::ALLIANCE)->isEmpty());
  VornDSendMessage("MESSAGE_ALLIANCE_QUIT_SUCCESS");
  EXPECT_EQ(shown(), gChatChannel::KINGDOM);
  EXPECT_EQ(module<chatCtrl>().getChatChannel(), gChatChannel2Server(gChatChannel::KINGDOM));
}
