// Everything that a player can buy, win or make has a use.
#include <algorithm>
#include <map>
#include <set>

#include "app/common/tables/keyedTables.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/shared/allianceGifts.h"
#include "app/realm/shared/goods.h"
#include "app/state/activities/meritRead.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/configTable.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/exchangeDataModuleAPI.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/resDesRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/overall/publicRead.h"
#include "app/state/player/vipLocalData.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/smugglerCtrl.h"
#include "clientTest.h"
#include "realmTest.h"

namespace {

using UsefulThings = RealmTest;
using ToldUses = ClientTest;

// The tables that list what a player can get.
constexpr const char* kSources[] = {"allianceGift",
                                    "allianceShop",
                                    "allianceTreasure",
                                    "allianceWarReward",
                                    "arena",
                                    "beautyTribute",
                                    "competition",
                                    "conquestWar",
                                    "dailyChest",
                                    "dailyQuest",
                                    "dailyTreasure",
                                    "dressCollection",
                                    "itemExchange",
                                    "loginReward",
                                    "merchante",
                                    "mobilization",
                                    "privilegeGift",
                                    "recharge",
                                    "shop",
                                    "task",
                                    "timeReward",
                                    "vip",
                                    "weeklyCalendar",
                                    "workshopMaterial",
                                    "worldBoss"};

// Items that aren't used from the bag, each with what uses it up.
const std::map<int, const char*> kUsedElsewhere{{301101, "war levels"},
                                                {301102, "high war levels"},
                                                {301103, "war technologies"},
                                                {301301, "the Resurgence Tree"},
                                                {500601, "companions"},
                                                {811351, "the springs of life"},
                                                {802632, "an Old Iron Chest"},
                                                {805301, "red packets"},
                                                {500301, "treasure hunts"},
                                                {501401, "sawmills"},
                                                {501501, "farms"},
                                                {501601, "mines"},
                                                {501701, "steelworks"},
                                                {502001, "the chat"}};

void collect(const Value& value, std::set<int>& items) {
  if (value.isTable())
    for (const Table::Entry& e : value.table()) {
      collect(Value(e.key), items);
      collect(e.value, items);
    }
  else if (backpackltCtrl::isItem(value.integer()))
    items.insert(value.integer());
}

}  // namespace

TEST_F(UsefulThings, WhateverAPlayerGetsHasAUse) {
  std::set<int> items{811004};  // the springs of life give it for fallen soldiers
  static auto* tables = new std::map<std::string, ConfigTable>;  // keeps the rows for the whole run
  for (const char* source : kSources)
    collect(tables->try_emplace(source, source).first->second.rows(), items);
  EXPECT_GT(items.size(), 100u);
  for (int id : items) {
    const int effect = backpackltCtrl::getResultType(id);
    const bool isUsed = effect == gItemEffectDef::EXCHANGE
                            ? !module<exchangeDataModuleAPI>().getExchangeList(id).isEmpty()
                            : effect != gItemEffectDef::NONE;
    EXPECT_TRUE(isUsed || kUsedElsewhere.contains(id) ||
                !backpackltCtrl::getDropGainItems().byId(id).isNothing())
        << id << " " << itemDesRead::getName(id);
  }
}

// Shops show in red that an item has no use yet.
TEST_F(UsefulThings, ItemsThatHaveNoUseYetAreMarked) {
  const auto opens = [](const Value& bid) {
    return cityltCtrl::buildLvInfo(bid, 1, BUILD_LVINFO::PRECOND)[2].integer();
  };
  constexpr int kCoin = 500301, kCompanion = 1;
  const int companion = beautyltCtrl::getUnlockLevel(kCompanion);
  const int horn = Value(constantRead::getValueByKey("CHAT_BUGLE_CASTLE_LV")).integer();
  const std::map<int, int> ofOthers{{gBadgeItemID::COMMON_BADGE_ID, opens(BUILDID::MIRACLE)},
                                    {gBadgeItemID::ADVANCED_BADGE_ID, opens(BUILDID::MIRACLE)},
                                    {500601, companion},
                                    {500611, companion},
                                    {kCoin, opens(BUILDID::WISHING_WELL)},
                                    {501601, opens(BUILDID::IRON_MINE)},
                                    {501701, opens(BUILDID::STEEL)},
                                    {502001, horn},
                                    {811037, MOBILIZATION_CASTLE_NEED}};
  // The castle level from which the item can be used.
  const auto levelFor = [&](const Value& item) {
    const auto other = ofOthers.find(item.integer());
    if (other != ofOthers.end()) return other->second;
    const int type = backpackltCtrl::getItemType(item);
    if (type == gItemType::PEACE_SHIELD || type == gItemType::ANTI_SCOUT) return CASTLE_LV6_LIMITED;
    const Value held = backpackltCtrl::getResult(item)[1]["id"];
    switch (backpackltCtrl::getResultType(item)) {
      case gItemEffectDef::ABBR_SPEED_UP:
        return backpackltCtrl::getSpeedUpType(item) == gAbbrSpeedUpType::TECH
                   ? opens(BUILDID::COLLEGE)
                   : 0;
      case gItemEffectDef::WAR_GEM:
        return opens(BUILDID::MIRACLE);
      case gItemEffectDef::BEAUTY_GIFT:
      case gItemEffectDef::BEAUTY_SKILL:
        return companion;
      case gItemEffectDef::ITEM:
        return held == gIDDef::IRON      ? opens(BUILDID::IRON_MINE)
               : held == gIDDef::MITHRIL ? opens(BUILDID::STEEL)
                                         : 0;
    }
    return 0;
  };
  int early = 0;
  for (const Value& item : backpackltCtrl::ids().values()) {
    const int level = levelFor(item);
    if (level <= 1) continue;
    ++early;
    for (const bool isEarly : {true, false}) {
      playerCity().findMeant(BUILDID::CASTLE, {}, {})->lv(isEarly ? level - 1 : level);
      EXPECT_EQ(publicRead::checkLevelCondition(item), isEarly) << item.text() << " " << level;
    }
  }
  EXPECT_GT(early, 40);
  setEdition("zym");  // here the wishing well, which takes this coin, exists from the start
  playerCity().findMeant(BUILDID::CASTLE, {}, {})->lv(1);
  EXPECT_FALSE(publicRead::checkLevelCondition(kCoin));
}

// Research for something that the city can't have yet would bring the player nothing for weeks.
TEST_F(UsefulThings, NoResearchIsForBuildingsThatTheCityCannotHaveYet) {
  static const ConfigTable technologies("technology");
  const auto opens = [](int bid) {
    return cityltCtrl::buildLvInfo(bid, 1, BUILD_LVINFO::PRECOND)[2].integer();
  };
  constexpr std::pair<int, int> kOfBuilding[] = {
      {21003, BUILDID::IRON_MINE}, {21008, BUILDID::IRON_MINE},  {21004, BUILDID::STEEL},
      {23003, BUILDID::STABLES},   {23004, BUILDID::RANGE},      {23005, BUILDID::CHARIOT_PLANT},
      {24002, BUILDID::FORTRESS},  {26103, BUILDID::HALL_OF_WAR}};
  for (const auto& [tid, bid] : kOfBuilding)
    EXPECT_GE(technologies.value(tid, "collegeLv").integer(), opens(bid)) << tid;
  EXPECT_GE(opens(BUILDID::BLACK_SMITH), opens(BUILDID::MATERIAL_WORKSHOP)) << "it works faster";
}

// If the merchant traded goods that a beginner can't use, a single tap could turn all of the
// beginner's food into iron.
TEST_F(ToldUses, TheMerchantBringsABeginnerWhatHeCanUse) {
  playerCity().findMeant(BUILDID::CASTLE, {}, {})->lv(1);
  Table before;
  for (int visit = 0; visit < 5; ++visit) {
    askModule("merchant", "setOpen", {true});
    const Table goods = module<smugglerCtrl>().getShopItemArray();
    EXPECT_EQ(goods.size(), 12);
    for (const Value& id : goods.values()) {
      const Value item = merchanteRead::getItemInfo(id)["itemId"];
      EXPECT_FALSE(publicRead::checkLevelCondition(item)) << itemDesRead::getName(item);
      if (visit > 1) EXPECT_FALSE(VornDisInList(id, before)) << "he pays for other goods";
    }
    before = goods;
  }
}

// Work that needs a resource which the castle can't have yet could only be paid for with gold, or
// not at all.
TEST_F(UsefulThings, NoWorkNeedsAResourceThatTheCastleCannotHaveYet) {
  static const ConfigTable soldiers("army"), technologies("technology");
  const auto check = [](const Table::Entry& work, int castleLv) {
    const Table costs = work.value["costRes"].table();
    for (int i = 1; i < costs.size(); i += 2)
      EXPECT_LE(resDesRead::getUnLockLevel(costs[i]), castleLv)
          << work.key.text() << " needs " << resDesRead::getName(costs[i]);
  };
  for (const Table::Entry& soldier : soldiers.rows()) {
    const int opens =
        cityltCtrl::buildLvInfo(soldier.value["barrackID"], 1, BUILD_LVINFO::PRECOND)[2].integer();
    check(soldier, std::max(opens, soldier.value["barrackLevel"].integer()));
  }
  for (const Table::Entry& technology : technologies.rows()) {
    int level = 0;  // of the college, for this technology and all that it requires
    for (Value next(technology.key); !next.isNothing();
         next = technologies.value(next, "needTech")[1])
      level = std::max(level, technologies.value(next, "collegeLv").integer());
    check(technology, level);
  }
  Member own = module<realmWorld>().own();
  own.uinfo().cityLevel(9);
  for (int lv = 0; lv < 3; ++lv) EXPECT_NE(own.getDonateData(31001, lv, 1), gIDDef::IRON) << lv;
}

TEST_F(UsefulThings, TheFirstOffersToANewLordAreOfUseAtOnce) {
  keepRecords({}, true);
  std::vector<Value> offered;
  for (const Value& id : module<smugglerCtrl>().getShopItemArray().values())
    offered.push_back(merchanteRead::getItemInfo(id)["itemId"]);
  for (int i = 1; i <= meritRead::treasureCount(); ++i)
    offered.push_back(module<newDailyQuestCtrl>().getTreasureInfo(i).item());
  EXPECT_EQ(playerCity().getCastleLv(), 1);
  for (const Value& item : offered)
    EXPECT_FALSE(publicRead::checkLevelCondition(item)) << itemDesRead::getName(item);
  keepRecords({});
}

// The player can't choose what a pack contains, so even a new player must be able to use all of it.
TEST_F(UsefulThings, PacksAreOfUseToEveryCastle) {
  playerCity().getBuildCell(BUILDID::CASTLE, 0)->info().lv(1);
  Table goods;
  for (int lv = VIP_MIN_LV; lv <= VIP_MAX_LV; ++lv)
    for (const Value& good : playerGoods::records(vipLocalData::getExclusiveGift(lv)).values())
      goods.push(Table{{"itemID", good["id"]}});
  EXPECT_GT(goods.size(), VIP_MAX_LV);
  for (const Value& good : goods.values())
    EXPECT_FALSE(publicRead::checkLevelCondition(good["itemID"]))
        << itemDesRead::getName(good["itemID"]);
}

TEST_F(UsefulThings, AWonDuelBringsWhatTheCastleCanUse) {
  for (int castle : {14, 15}) {
    playerCity().getBuildCell(BUILDID::CASTLE, 0)->info().lv(castle);
    const Table rewards = arenaRead::getFightReward(true);
    EXPECT_EQ(rewards.size(), 2);
    for (const Value& reward : rewards.values())
      EXPECT_FALSE(publicRead::checkLevelCondition(reward["itemID"])) << castle;
  }
}

TEST_F(UsefulThings, AlliesGiftsBringWhatTheCastleCanUse) {
  constexpr int kWishingCoin = 500301, kOfHunters = 1003;
  for (const int castle : {7, 8}) {
    playerCity().getBuildCell(BUILDID::CASTLE, 0)->info().lv(castle);
    const double coins = playerGoods::count(kWishingCoin);
    for (int i = 0; i < 40; ++i) allianceGifts::add(gAllianceGiftType::NORMAL, kOfHunters);
    module<allianceGiftCtrl>().reqOnekeyReward();
    EXPECT_EQ(playerGoods::count(kWishingCoin) > coins, castle == 8) << castle;
  }
}

TEST_F(UsefulThings, TheDaysTreasuresAreWhatTheCastleCanUse) {
  constexpr int kWishingCoin = 500301;
  playerGoods::gain(gIDDef::GOLD, 1e4);
  newDailyQuestCtrl& day = module<newDailyQuestCtrl>();
  for (int castle : {7, 8}) {
    playerCity().getBuildCell(BUILDID::CASTLE, 0)->info().lv(castle);
    int coins = 0;
    for (int i = 0; i < 40; ++i) {
      day.requestRefreshTreasure(1);
      coins += day.getTreasureInfo(1).item() == kWishingCoin;
    }
    EXPECT_EQ(coins > 0, castle == 8) << castle;
  }
}
