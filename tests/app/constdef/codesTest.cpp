#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <utility>

#include "app/common/device/spriteSheetLists.h"
#include "app/common/messages/messageNames.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/alliance/allianceLogDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/languageDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/constdef/serverConstant.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/constdef/world/romeActivityDef.h"
#include "engine/system/files.h"

namespace {

// Screens tell states and kinds apart by their code alone, so a record must use each value only
// once. The test reads the headers, so that it also checks records that are added later.
TEST(Codes, AreDistinctWithinTheirRecord) {
  // These hold measures, texts and requests of many modules, not codes.
  const std::set<std::string> others = {"gBattleDef",     "gChatCheckOutTime", "gChatMaxLength",
                                        "gCmd",           "gDefaultPNG",       "gDressVersion",
                                        "gQuestMainUiDef"};
  const std::filesystem::path root = std::filesystem::path(files::resourceFolder()) / "../src";
  int records = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(root / "app/constdef")) {
    if (file.path().extension() != ".h") continue;
    std::ifstream in(file.path());
    std::string record, word, last;
    std::map<std::string, std::string> names;
    while (in >> word) {
      if (word == "//") {
        std::getline(in, word);
      } else if (last == "namespace") {
        record = word;
        names.clear();
        ++records;
      } else if (word == "}") {
        record.clear();
      } else if (!record.empty() && word == "=" && in >> word &&
                 (word.back() == ',' || word.back() == ';')) {
        word.pop_back();
        auto [at, isNew] = names.emplace(word, last);
        EXPECT_TRUE(isNew || others.count(record)) << record << ": " << at->second << ", " << last;
      }
      last = word;
    }
  }
  EXPECT_GT(records, 200);
}

// Where one field or list holds codes of two records, these must differ or mean the same.
TEST(Codes, OfOneFieldDoNotMeet) {
  // A treasure's row holds the owner's or the helper's state.
  EXPECT_LT(gTreasureDigStatus::REWARD, gTreasureHelpStatus::CAN_HELP);
  // An alliance building's state is compared with values of both records.
  EXPECT_EQ(gAllianceBuildingStatus::NONE, gAllianceBuildingWorldState::NONE);
  EXPECT_GT(gAllianceBuildingStatus::DESTROY, gAllianceBuildingWorldState::recovering);
  // The message about the end of a queue has one of these in `optype`: that the work was cancelled,
  // or what was done to the building.
  EXPECT_GT(QUEUE_OPERATE_TYPE::CANCLE, BUILD_OPERATE_TYPE::UNLOCK_BUILD);
  // `getSpeedUpItemList` takes one of these kinds or a queue type, and queue types begin at 1200.
  EXPECT_LT(gAbbrSpeedUpType::TECH, 1200);
  // Activities don't use the ids of the common events.
  EXPECT_GT(gActivityTimeActivityID::ABC_CLUB, 9000999);
  // The activity centre lists its own entries together with the timed activities.
  EXPECT_GT(gACtivityCenterUIEnum::CUMU_ACTIVITY, gActivityTimeActivityID::WORLDCUP_SIEGE_COMBAT);
  // Chat cells with a tag are pooled under numbers above those of all types.
  EXPECT_GT(gChatNodeTypeTag(1), gChatNodeType::group_troy_treasure);
}

// The client compares a building's `objId` with both records, and looks up its name and picture by
// it.
TEST(Codes, AllianceBuildingsAreTheKindsOfTheMap) {
  using namespace gMapAllianceBuildType;
  EXPECT_EQ(gAllianceBuilding::PALACE, subTypeAlliancePalace);
  EXPECT_EQ(gAllianceBuilding::LOW_PALACE, subTypeAllianceLowPalace);
  EXPECT_EQ(gAllianceBuilding::FLAG, subTypeAllianceFlag);
  EXPECT_EQ(gAllianceBuilding::CANNON, subTypeAllianceCannon);
  EXPECT_EQ(gAllianceBuilding::HEIGHT_CANNON, subTypeAllianceHeightCannon);
  EXPECT_GT(gAllianceBuilding::ALTAR, subTypeAllianceNeutralBuild);
}

TEST(Codes, ThatTheServerNeverSendsMatchNothing) {
  // While nothing is known about a season, the player doesn't count as signed up for it.
  EXPECT_NE(Value(), gRegularSeasonState::APPLY_ED);
  EXPECT_NE(Value().integer(), gRegularSeasonState::APPLY_ED);
  EXPECT_LT(gRegularSeasonState::APPLY_ED, gRegularSeasonState::NOT_OPEN);
  // The first edition has no bar and no hall. A plot without a building must not be taken for
  // either.
  EXPECT_LT(BUILDID::BAR, 0);
  EXPECT_LT(BUILDID::RESURECTION_HALL, 0);
  EXPECT_EQ(ZYM_BUILDID::BAR, 308);
  EXPECT_EQ(ZYM_BUILDID::RESURECTION_HALL, 309);
}

TEST(Codes, StandInTheOrderThatScreensRelyOn) {
  EXPECT_LT(gAllianceRank::R4, gAllianceRank::R6);
  // The free places of a garrison are listed below all marches.
  EXPECT_GT(gAWarRallyMemberType::OPEN, gAWarRallyMemberType::FULL);
  EXPECT_GT(gAWarRallyMemberType::OPEN, gAWarRallyMemberType::QUEUE);
  for (int recharge : {gCumuActivityType::CUMURECHARGE, gCumuActivityType::IOS_CUMURECHARGE,
                       gCumuActivityType::ANDROID_CUMURECHARGE})
    EXPECT_EQ(recharge % 2, 1);
  for (int spending : {gCumuActivityType::CUMUCONSUM, gCumuActivityType::IOS_CUMUCONSUM,
                       gCumuActivityType::ANDROID_CUMUCONSUM})
    EXPECT_EQ(spending % 2, 0);
  // Fields that aren't set read as these values.
  EXPECT_EQ(gChatDataType::dataType_text, 0);
  EXPECT_EQ(gChatDirection::left, 0);
  EXPECT_EQ(gChatTheme::normal, 0);
}

TEST(Codes, MessagesAreSortedForTheSearch) {
  EXPECT_EQ(std::size(kMessageNames), 565u);
  for (std::size_t i = 1; i < std::size(kMessageNames); ++i)
    EXPECT_LT(std::string_view(kMessageNames[i - 1]), kMessageNames[i]);
}

TEST(Codes, ActivityCentreKnowsEveryActivity) {
  EXPECT_EQ(gACtivityCenterUIEnum::ROME_ACTIVITY, gActivityTimeActivityID::ROME_ACTIVITY);
  EXPECT_EQ(gBossType2ActivityId(gBossType::heroBattleBoss3),
            gActivityTimeActivityID::HERO_BATTLE_BOSS);
  EXPECT_EQ(gBossType2ActivityId(gBossType::pirateStronghold), 0);
}

TEST(Codes, FollowTheEdition) {
  setEdition("kest");
  EXPECT_EQ(gZeroTimeZoneDiffTime(), 10800);
  EXPECT_EQ(GetPointRewardNeedPoint(3, 1000), 3000);
  EXPECT_EQ(gChangePandectType::pyramid(), gPandectType::pyramid);
  EXPECT_TRUE(commonArrayImagesPath().empty());
  setEdition("zym");
  EXPECT_EQ(gZeroTimeZoneDiffTime(), 0);
  EXPECT_EQ(GetPointRewardNeedPoint(3, 1000), 203000);
  EXPECT_EQ(gChangePandectType::pyramid(), gZYMPandectType::salon);
  EXPECT_EQ(commonArrayImagesPath().size(), 145u);
  setEdition("kest");
}

TEST(Codes, PointRewardsAndSignUps) {
  EXPECT_EQ(GetPointRewardGold(5, 100, gActivityID::KILL_ENEMY), 250);
  EXPECT_EQ(GetPointRewardGold(5, 100, gActivityID::COLLECT_RESOURCE), 150);
  const int alliances[] = {0, 6, 14, 22, 30};
  for (int kingdoms = 0; kingdoms < 5; ++kingdoms)
    EXPECT_EQ(getRegularSeasonApplyMaxAllianceNum(kingdoms), alliances[kingdoms]);
  EXPECT_EQ(ALLIANCE_CREATETIME_MIN(true), 0);
  EXPECT_EQ(ALLIANCE_CREATETIME_MIN(false), 7 * 86400);
  EXPECT_EQ(getRegularSeasonApplyKey(12), "REDISKEY_PW_REGULAR_SEASON_APPLY_12");
  EXPECT_EQ(getPersionalScoreKey_Redis(12, 7), getPersionalScoreKey_Redis(7, 12));
  EXPECT_EQ(getPersionalScoreKey_Redis(12, 7), "REDIS_KEY_CONQUESTWAR_PERSIONAL_SCORE_7_12");
}

TEST(Codes, ChatChannels) {
  for (int channel = gChatChannel::KINGDOM; channel <= gChatChannel::CAMP; ++channel) {
    EXPECT_EQ(gChatTypeUI2ChatChannel(gChatChannel2ChatTypeUI(channel)), channel);
    EXPECT_EQ(gChatTypeUIFrom2Channel(gChatChannel2From(channel)), channel);
    if (int code = gChatChannel2Server(channel)) EXPECT_EQ(gServer2ChatChannel(code), channel);
  }
  EXPECT_EQ(gChatChannel2From(gChatChannel::TEAMMSG), gChatTypeUIFrom::teamMsg);
  EXPECT_FALSE(gNeedInsertDate(gChatChannel::ESCORTALLIANCE));
  EXPECT_FALSE(gNeedInsertDate(11));
  EXPECT_EQ(gChatChannel2MsgInterval(gChatChannel::MAIL, gMailType::ALLIANCE_GROUP_MAIL),
            gChatSendIntervalType::groupMailText);
}

TEST(Codes, ChatDataTypesHaveTheirOwnRow) {
  using namespace gChatDataType;
  for (int type : {dataType_pet, dataType_equip_create, dataType_hero_share})
    EXPECT_EQ(gChatDataTypeCfg(type)->tailType, gChatTailType::custom);
  EXPECT_EQ(gChatDataTypeCfg(dataType_pet)->name, "dataType_pet");
  EXPECT_EQ(gChatDataTypeCfg(dataType_chatroom_sys_op)->name, "dataType_chatroom_sys_op");
  EXPECT_EQ(gChatDataTypeCfg(-1), nullptr);
  EXPECT_EQ(gChatDataType2NodeType(dataType_audio), gChatNodeType::group_audio);
  EXPECT_EQ(gChatDataType2MessageType(dataType_emotion), gChatTypeDef::chat_content_expression);
}

TEST(Codes, EveryBubbleThatIsNoDressIsOfOneSort) {
  for (int id = 0; id <= gBubbleId::BUBBLE_ID_NEWYEAR + 1; ++id) {
    const bool isNamed = id >= gBubbleId::BUBBLE_ID_NORMAL && id <= gBubbleId::BUBBLE_ID_NEWYEAR;
    EXPECT_EQ(gBubbleIsNoraml(id) + gBubbleIsSystem(id) + gBubbleIdNoCheck(id), isNamed) << id;
  }
}

TEST(Codes, RoomWithoutANameGetsOne) {
  const auto textOf = [](std::string_view key) { return "text of " + std::string(key); };
  EXPECT_EQ(gGetCrName(__gCrName_, textOf), "text of " + std::string(__gCrName_));
  EXPECT_EQ(gGetCrName("Falcons", textOf), "Falcons");
  EXPECT_EQ(gGetCrName("", textOf), "");
}

TEST(Codes, AllianceLanguages) {
  EXPECT_EQ(gAllianceID("zh-TW"), gLanguage::ZH_TW);
  EXPECT_EQ(gAllianceID("en"), gLanguage::EN);
  EXPECT_EQ(gAllianceID("xx"), gLanguage::ALL);
}

TEST(Codes, AllianceLogEntriesAreFresh) {
  gALogData(gALogType::SET_BUILDING)["pos"].table().set("x", 7);
  EXPECT_EQ(gALogData(gALogType::SET_BUILDING)["pos"]["x"], 0);
  EXPECT_TRUE(gALogData(gALogType::MODIFY_PERMISSION).isTable());
  EXPECT_TRUE(gALogData(gALogType::ROSE_GARDEN).isNothing());
}

TEST(Codes, ServerConstants) {
  auto before = std::exchange(serverConstant, nullptr);
  EXPECT_FALSE(ROME_ACTIVITY_TIMES_ATKTIME());
  serverConstant = [](std::string_view key) {
    return std::string(key == "ROME_ACTIVITY_INTERVAL" ? "300" : "soon");
  };
  EXPECT_EQ(ROME_ACTIVITY_TIMES_ATKTIME(), 300);
  EXPECT_FALSE(ROME_ACTIVITY_TOTAL_TIMES());
  serverConstant = before;
}

TEST(Codes, EntrancesOfOlderRecords) {
  EXPECT_EQ(gRechargeActiveFromDesc(gRechargeActiveFromEnum::ROAD41), "entrance 41");
  for (std::string_view unknown : {"00", "22", "9", ""})
    EXPECT_EQ(gRechargeActiveFromDesc(unknown), "");
}

}  // namespace
