// Functions that look up names and other facts, most of them called by name as the chat does.
#include "app/constdef/wholeDefine.h"
#include "app/facade/army/islandltCtrl.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/shieldedWordsltCtrl.h"
#include "app/state/city/mainCityFunctions.h"
#include "app/state/items/equipDesRead.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "app/state/world/kingdomCtrl.h"
#include "clientTest.h"

namespace {

TEST_F(ClientTest, ReadersNameWhatChatsTellOf) {
  const struct {
    const char *reader, *operation;
    int id;
    const char* name;
  } cases[] = {{"famousCityRead", "getFamousCityName", 1, "Sunport"},
               {"remainsWarRead", "getBuildName", 2, "Sunken Temple"},
               {"remainsWarRead", "getDanName", 3, "Gold"},
               {"cloudPeakRead", "getCloudPeakBuildingName", 1, "Cloud Palace"},
               {"pyramidBuildingRead", "getName", 1, "Great Pyramid"},
               {"pyramidBuildingRead", "getWarCampName", 2, "Lion Camp"},
               {"hegemonRead", "getNameBySubMaptype", 1, "Throne of Legends"},
               {"petDesRead", "getName", 3001, "Sand Fox"},
               {"equipDesRead", "getName", 70005, "Sunblade"},
               {"islandltCtrl", "getChapterName", 4, "The Pirates' Cove"},
               {"taskDetailRead", "getTaskDesDetail", 501, "Gather food on the world map 5 times."},
               {"famousCityRead", "getFamousCityName", 99, ""},
               {"hegemonRead", "getNameBySubMaptype", 99, ""}};
  for (const auto& c : cases)
    EXPECT_EQ(askModule(c.reader, c.operation, {c.id}), c.name) << c.reader << " " << c.id;
  EXPECT_EQ(askModule("circusTroupeRead", "getCooprateTaskIdBySelfTaskId", {601}), 602);
  EXPECT_EQ(askModule("equipDesRead", "getAttrColor", {gQualityDef::GREEN})["g"], 226);
}

TEST_F(ClientTest, TheWorkshopHasSixMaterialsOfEachQuality) {
  for (int quality = gQualityDef::WHITE; quality <= gQualityDef::ORANGE; ++quality) {
    const Table materials = equipDesRead::getFactoryList(quality);
    ASSERT_EQ(materials.size(), 6);
    EXPECT_FALSE(itemDesRead::getName(materials[6]["mid"]).empty());
  }
}

TEST_F(ClientTest, TasksTellTheirRewardAndTheWay) {
  EXPECT_EQ(taskDetailRead::getTaskReward(501, "id", "num")[1]["num"], 2);
  EXPECT_FALSE(taskDetailRead::canTaskJump(601));
  taskDetailRead::doTaskJump({}, {{"view", "bagView"}});
  step(0.5);
  EXPECT_TRUE(isShown("Panel_bg") || reads("Items") || reads("Bag"));
}

TEST_F(ClientTest, ShieldedWordsAreFoundAndMasked) {
  using namespace shieldedWordsltCtrl;
  EXPECT_TRUE(hasShieldedWord("you bastard!"));
  EXPECT_EQ(replaceShieldedWords("you bastard!"), "you *******!");
  EXPECT_TRUE(hasShieldedWord("Bullshit")) << "as phones write a first word";
  EXPECT_FALSE(hasShieldedWord("good morning"));
  EXPECT_TRUE(isNameShieldWord("GameMaster7"));
  EXPECT_TRUE(hasShieldedWord("اسكت يا ابن الكلب"));
  // Real names, and a phrase that means "contrary to what is possible".
  for (const char* innocent : {"Amina", "Yamashita", "ابن الكلباني", "عكس امكان"})
    EXPECT_FALSE(isNameShieldWord(innocent)) << innocent;
}

TEST_F(ClientTest, KingdomsAreKnownByTheirNumber) {
  EXPECT_EQ(module<kingdomCtrl>().isFoundKingdomID(17)->kname(), "High Ridge");
  EXPECT_FALSE(module<kingdomCtrl>().isFoundKingdomID(999));
  EXPECT_TRUE(module<kingdomCtrl>().getKingdomLocked(12)["3"].isTrue());
  EXPECT_EQ(module<KWKingdomCtrl>().getKingdomName(true), "Saltmarsh#12");
  EXPECT_GT(module<KWKingdomCtrl>().getKingdomCastaleModel(), 0);
  EXPECT_EQ(mainCityFunctions::getBuildIndexByBid(101, 0), 1050);
  EXPECT_FALSE(mainCityFunctions::getBuildIndexByBid(101, 1));
}

}  // namespace
