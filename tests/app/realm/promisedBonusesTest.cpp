// Every bonus that a configuration table promises changes at least one of the player's figures.
#include <map>
#include <set>

#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/battles/marchFights.h"
#include "app/state/activities/treviFountainCtrl.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/configTable.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildOperations.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/stuffWorkshopCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/player/vipLocalData.h"
#include "app/state/revival/resurrectionCtrl.h"
#include "app/state/world/digging.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "realmTest.h"

namespace {

using Numbers = std::vector<double>;

// A table's rows, which the test may change.
Table rowsOf(const char* table) {
  static auto* tables = new std::map<std::string, ConfigTable>;  // keeps the rows for the whole run
  // Opens a table on the first call and hands out the same one afterwards. A changed row therefore
  // stays changed, even for later tests, until the old value is put back.
  return tables->try_emplace(table, table).first->second.rows();
}

// Measures the player as one long list of numbers. A test changes one promise, measures again and
// expects any number to differ, so it needn't know which figure a bonus belongs to. It must then
// restore the promise, because the first list serves for the whole loop.
class PromisedBonuses : public RealmTest {
 protected:
  void SetUp() override {
    RealmTest::SetUp();
    // Comes after the base class has set up the realm, because it writes into the realm's records.
    ownEverything();
  }

  // Gives the player what brings bonuses: all research, strong heroes, all skills and all war gems.
  static void ownEverything() {
    Table levels = records("technology")["levels"].table();
    for (const Table::Entry& e : rowsOf("technology")) levels.set(e.key, e.value["maxLevel"]);
    Table heroes = records("heroes")["heroes"].table();
    // Replaces the record of each hero in the table, so heroes that the player already had get the
    // same level and stars.
    for (const Table::Entry& e : rowsOf("hero"))
      heroes.set(e.key, Table{{"id", Value(e.key).integer()}, {"lv", 50}, {"star", 6}});
    for (const Table::Entry& e : records("allianceScience")["technologies"].table())
      e.value.table().set("lv", 10);
    Table skills;
    int slot = 20;  // after the slots in which one skill replaces another
    // The first skill goes into slot 21 and each further one into a slot of its own, so that all
    // of them work side by side.
    for (const Table::Entry& e : rowsOf("beautySkill")) skills.set(++slot, e.key.text());
    records("companions")["companions"].table().byId(1).table().set("skills", skills);
    Table holes;
    for (const Table::Entry& e : rowsOf("warGem")) holes.push(Value(e.key).integer() + 5);
    records("warGems")["panel"].table().set("0", holes);
    module<conquestWarCtrl>().setState(gConquestWarState::OPENING);
  }

  // Gives all heroes of the table, so that a bonus shows whichever hero brings it.
  static Table heroIds() {
    Table ids;
    for (const Table::Entry& e : rowsOf("hero")) ids.push(Value(e.key).integer());
    return ids;
  }

  // All figures that bonuses can change.
  static Numbers counted() {
    // The calls run in a fixed order, so two lists can be compared place by place.
    Numbers all;
    countCity(all);
    countArmies(all);
    countMarches(all);
    // Some bonuses work only on the pyramid's battleground, so some figures are taken a second
    // time there.
    module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 0);
    add(all, armyAdditions::ofArmy({{404, 100}}, {}));
    all.push_back(buildLogic::getExpArmyCount().total);
    // Goes back to the kingdom, or the next list would start on the other battleground and differ
    // without any change of a bonus.
    module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::CUR_KINGDOM, 0);
    return all;
  }

 private:
  // Flattens nested tables into the list, depth first. An entry that is added or missing changes
  // the list's length and so counts as a difference too.
  static void add(Numbers& all, const Table& table) {
    for (const Table::Entry& e : table)
      if (e.value.isTable())
        add(all, e.value.table());
      else
        all.push_back(e.value.num());
  }

  static void countCity(Numbers& all) {
    constexpr int kLevel = 20;
    // Mixes times, capacities and shares without regard to units, because the lists are compared
    // for being equal and not for being better.
    all.insert(
        all.end(),
        {buildLogic::getBuildTime(BUILDID::CASTLE, kLevel),
         module<technologyCtrl>().getResearchTime(1e6, 0), armyLogic::getArmyTrainTime(404),
         armyLogic::getArmyTrainTime(801), armyLogic::getArmyCureTime(404),
         armyLogic::getTotalTrapCapacity().total, armyLogic::getHostpitalMaxCapacity().total.num(),
         module<armyCtrl>().getTotalArmyCostFood(), playerCity().getSafeRes(gIDDef::FOOD),
         hurriedTime(600, PlayerBonus::Stamina), bonusOf(PlayerBonus::TimeSavedByAllies)});
    add(all, buildLogic::getBuildCosts(BUILDID::CASTLE, kLevel));
    for (int ofTree : {21001, 22001, 23001, 24001, 25001, 26101, 27111})
      add(all, technologyCtrl::getResearchCosts(ofTree, 10));
    // Each kind of resource has its own building, and a bonus may raise just one of them, so all
    // five are asked.
    for (int bid : {BUILDID::FARM, BUILDID::SAWMILL, BUILDID::IRON_MINE, BUILDID::STEEL,
                    BUILDID::CRYSTAL_MINE}) {
      all.push_back(buildLogic::getResOutputHour(bid, kLevel, 0).total);
      // The harvest of a full building.
      all.push_back(playerCity().harvestOf(Table{{"bid", bid}, {"lv", kLevel}}));
    }
    add(all, module<treviFountainCtrl>().getTreviFountainData());
    add(all, module<allianceLargeRes>().getLargeResOutputSpeed());
    all.push_back(module<allianceTerritoryAPI>().getCurrentFlagLimit());
  }

  static void countArmies(Numbers& all) {
    Table army;
    // Different soldiers fight side by side, because a bonus may help just one kind of them.
    for (int id : {404, 504, 604, 704, 803, 805}) army.setById(id, 100);
    // Twelve kinds of soldiers with three attributes each add 36 numbers.
    for (int special : {405, 408, 411, 505, 508, 511, 605, 608, 611, 705, 708, 711})
      for (std::string_view attribute : {ARMY_ATTR::ATTACK, ARMY_ATTR::DEFENSE, ARMY_ATTR::LIFE})
        all.push_back(armyltCtrl::getSpecialAttrValue(special, attribute));
    add(all, armyAdditions::ofDefence(army, heroIds()));
    all.insert(all.end(), {buildLogic::getWallDefence().total, module<dressCtrl>().getDread()});
    // With 100000 soldiers, a change of a tenth of a percent already moves 100 of them, so small
    // bonuses don't vanish in rounding.
    const Table soldiers{{404, 100000}};
    // The least that a march needs here: its owner, its army and an empty data table, into which
    // takeLosses writes the wounded that are read below.
    const MarchQueue march =
        Table{{"uid", ownUid()},
              {"from", Table{{"army", Table::list({marchFights::goods(404, 100000)})}}},
              {"data", Table()}};
    marchFights::takeLosses(march, {.sent = soldiers});
    add(all, march.data()["wounded"].table());
  }

  static void countMarches(Numbers& all) {
    const Table heroes = heroIds();
    const kingdomMapCtrl& map = module<kingdomMapCtrl>();
    // Two targets and two kinds of march give four times, because a bonus may speed up just one of
    // these combinations.
    for (int target : {gMapObjTypeDef::mapObjTypeNpc, gMapObjTypeDef::mapObjTypePlayer})
      for (int kind : {worldMapDefine::worldMapTipButtonType_jijie,
                       worldMapDefine::worldMapTipButtonType_zhencha})
        all.push_back(map.getArmyMoveTime(target, kind, {}, {100000, 100000}, heroes));
    all.insert(all.end(), {map.getArmyWeightPlus(heroes), buildLogic::getExpArmyCount(heroes).total,
                           double(buildLogic::getExpQueueCount().total),
                           buildLogic::getHallofwarCapacity().total,
                           buildLogic::getEmbassyReinforcements().total});
    Table lead;
    for (const Value& id : heroes.values()) lead.push(Table{{"id", id}});
    // The heroes are filed under the uid of the player who leads them, as one march can hold the
    // heroes of several players.
    const MarchQueue diggers = Table{
        {"uid", ownUid()}, {"totalNum", 1000}, {"from", Table{{"heros", Table{{ownUid(), lead}}}}}};
    // A bonus may speed up the digging of one resource alone, so each is measured.
    for (int resource : {gIDDef::GOLD, gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL})
      all.push_back(diggingSpeed(diggers, resource));
  }
};

}  // namespace

TEST_F(PromisedBonuses, EveryBonusInTheTablesTakesEffect) {
  constexpr std::pair<const char*, const char*> kPromises[] = {
      {"technology", "effectValue"}, {"heroSkill", "perLv"}, {"beautySkill", "value"},
      {"allianceScience", "value"},  {"warGem", "bonus"},
  };
  const std::string kCannons = "35003";  // the cannons' damage only shows in a battle
  // Measured once, which is enough because each promise is restored before the next one is tried.
  const Numbers usual = counted();
  for (const auto& [table, column] : kPromises)
    for (const Table::Entry& e : rowsOf(table)) {
      // Rows without the column promise nothing in this way.
      if (e.key.text() == kCannons || !e.value.table().has(column)) continue;
      // The row is the table's own and not a copy, so the change reaches the code that counts.
      Table row = e.value.table();
      const Value told = row[column];
      // Halves the promise: 10 becomes 5, and some figure must notice. A promise of 0 would stay 0
      // and fail the test, as it should for a bonus that gives nothing.
      row.set(column, told.num() / 2);
      EXPECT_TRUE(counted() != usual) << table << " " << e.key.text();
      // Puts back the value as it was read, instead of doubling the half, so that its type stays
      // the same too.
      row.set(column, told);
    }
}

// Players wouldn't pay for a level that only adds power.
TEST_F(PromisedBonuses, EveryBuildingThatCanBeRaisedBringsMore) {
  for (const char* edition : {"kest", "zym"}) {
    // The edition is set first, so that the new realm begins with it. What SetUp gave the player
    // is not given again here.
    setEdition(edition);
    beginRealmAnew();
    // Adds what depends on the levels of the buildings that stand in the city. counted() asks for
    // the output at a fixed level, so it wouldn't notice a mine that is raised.
    const auto counts = [] {
      Numbers all = counted();
      for (const Building building : playerCity().getBuildList().values())
        all.push_back(
            buildLogic::getResOutputHour(building.bid(), building.lv(), building.iid()).total);
      all.insert(all.end(),
                 {armyLogic::getMaxTrainCount(BUILDID::BARRACKS).total,
                  armyLogic::getMaxTrainCount(BUILDID::STABLES).total,
                  armyLogic::getMaxTrainCount(BUILDID::RANGE).total,
                  armyLogic::getMaxTrainCount(BUILDID::CHARIOT_PLANT).total,
                  armyLogic::getMaxTrainCount(BUILDID::FORTRESS).total,
                  armyLogic::getMaxTrainCount(BUILDID::ELITE_PALACE).total,
                  armyLogic::getPromotionCount(), buildLogic::getMarketWeight().total,
                  buildLogic::getTurretAttack().total, module<stuffWorkshopCtrl>().getDiscount(),
                  module<resurrectionCtrl>().getResurrectionArmyBaseCount()});
      return all;
    };
    const Numbers usual = counts();
    for (Building building : playerCity().getBuildList().values()) {
      const int bid = building.bid(), lv = building.lv();
      const auto info = CBInfoGetBuildInfoByCfgId(bid);
      // A building can be raised if its normal operations include the upgrade. One without any
      // information can't, and places with a level below 1 are passed over as well.
      const bool canRise = info && info->NormalOperateList().has(BOP_NAME::BOP_UPGRADE);
      // A new level of the college unlocks research instead.
      if (!canRise || lv < 1 || bid == BUILDID::COLLEGE) continue;
      // Sets the level directly, without costs or building time, so that nothing but the level
      // differs from the usual city.
      building.lv(lv + 1);
      EXPECT_TRUE(counts() != usual) << edition << " " << bid;
      // Back to the old level, or the next building would be compared with a city that has already
      // changed.
      building.lv(lv);
    }
  }
}

TEST_F(PromisedBonuses, EveryVipLevelBringsMore) {
  // Gathers what a VIP level grants. Two levels differ as soon as one of the four numbers does.
  const auto brought = [](int lv) {
    return Numbers{double(vipLocalData::getMarchCount(lv)),
                   double(vipLocalData::getArmyCompileCount(lv)), vipLocalData::getFreeTime(lv),
                   double(vipLocalData::hasSecondBuilder(lv))};
  };
  // Stops before the highest level, because each one is compared with the next: levels 0 to 3
  // would give the pairs 0 and 1, 1 and 2, 2 and 3.
  for (int lv = VIP_MIN_LV; lv < VIP_MAX_LV; ++lv) EXPECT_NE(brought(lv + 1), brought(lv)) << lv;
}

// A grown city has more beds than it ever needs, so research for more beds must also keep soldiers
// from dying.
TEST_F(PromisedBonuses, MoreBedsSaveSoldiersAlsoWhereTheHospitalIsNeverFull) {
  // Lets an army of one kind of soldier take its losses and returns how many are wounded. That
  // kind makes up the whole army, so the first entry of the list is enough.
  const auto saved = [] {
    constexpr int kSoldiers = 100000;
    const MarchQueue march =
        Table{{"uid", ownUid()},
              {"from", Table{{"army", Table::list({marchFights::goods(404, kSoldiers)})}}},
              {"data", Table()}};
    marchFights::takeLosses(march, {.sent = Table{{"404", kSoldiers}}});
    return march.data()["wounded"][1]["num"].num();
  };
  Table levels = records("technology")["levels"].table();
  // Sets two other pieces of research back to 0, so that the difference below comes from 22004
  // alone.
  for (const char* other : {"22009", "29006"}) levels.set(other, 0);
  levels.set("22004", 0);
  const double before = saved();
  levels.set("22004", 10);
  // The research must save more than a tenth: 1000 wounded without it mean more than 1100 with it.
  EXPECT_GT(saved(), before * 1.1);
}

// A young city never fills its room for traps, and has few fallen soldiers to revive. So the
// research for that room must also let more traps be made at a time, and the Hall of Return must
// also speed up healing.
TEST_F(PromisedBonuses, RoomForTrapsAndAHallOfReturnHelpAYoungCityAtOnce) {
  constexpr int kTrap = 801, kSoldier = 404;
  // Begins without any traps, so that the number that can be made isn't held down by traps that
  // are already there.
  records("army").set("traps", Table());
  Table levels = records("technology")["levels"].table();
  // Compares no research with level 10. SetUp has given all research, so the level has to be taken
  // away first.
  levels.set("24003", 0);
  const double traps = armyLogic::getMaxTrapBuildCount(kTrap);
  levels.set("24003", 10);
  EXPECT_GT(armyLogic::getMaxTrapBuildCount(kTrap), traps * 1.1);

  Building hall =
      playerCity().getBuildCell(cityBuildConstDef::fixedBuildDef::ResurrectionHall, 0)->info();
  // Writes through to the city's own building, which is why getArmyCureTime notices the new level.
  hall.lv(1);
  const double cure = armyLogic::getArmyCureTime(kSoldier);
  hall.lv(10);
  // Nine levels must save more than 3 percent: 1000 seconds have to become less than 970.
  EXPECT_LT(armyLogic::getArmyCureTime(kSoldier), cure * 0.97);
}

// All work is finished long before the player comes back, so faster smiths must also make more
// pieces.
TEST_F(PromisedBonuses, HurriedSmithsMakeMoreAlsoForWhoComesOnceADay) {
  constexpr int kSilk = 60003, kDays = 10;
  Building smithy = playerCity().getBuildCell(BUILDID::BLACK_SMITH, 0)->info();
  // Works for ten days at the given level and returns the silk made. Each day the player gives
  // orders at three places, stays away for a day and then collects everything.
  const auto madeAt = [&](int level) {
    smithy.lv(level);
    // Counts just the gain, so the silk from the first run doesn't add to the second.
    const double before = playerGoods::count(kSilk);
    for (int day = 0; day < kDays; ++day) {
      for (int place = 1; place <= 3; ++place)
        module<stuffWorkshopCtrl>().sendRefinery(kSilk, place);
      tick(86400);
      module<stuffWorkshopCtrl>().sendGetStuff();
      // Lets the answer arrive, so that the silk is in the bag before the next day's orders or the
      // final count.
      tick(1);
    }
    return playerGoods::count(kSilk) - before;
  };
  const double few = madeAt(1);
  // Each of the 30 orders must bring at least one piece.
  EXPECT_GE(few, 3 * kDays);
  // On 30 pieces, a fifth more would be 6. Asking for 5 leaves a little room.
  EXPECT_GE(madeAt(11), few + 5);  // the smiths work a fifth faster
}

TEST_F(PromisedBonuses, EveryNumberInTheDetailsOfBuildingsTakesEffect) {
  const Numbers usual = counted();
  for (const Table::Entry& e : rowsOf("build"))
    for (const char* column : {"output", "capacity", "defValue"}) {
      // The columns hang in a table of their own inside the building's row. It is shared with the
      // code that counts, so the change and the restoring work as for the bonuses above.
      Table levels = e.value["levels"].table();
      if (!levels.has(column)) continue;
      const Value told = levels[column];
      levels.set(column, told.num() / 2);
      EXPECT_TRUE(counted() != usual) << e.key.text() << " " << column;
      levels.set(column, told);
    }
}

// Looks, posts, won wars, items and heroes all name their bonuses by the same ids.
TEST_F(PromisedBonuses, EveryBuffThatCanBeHadCounts) {
  // A set, because many things name the same bonus and one check for each is enough.
  std::set<int> buffs;
  // Each bonus is a list that begins with its id, and the amount isn't needed here.
  const auto name = [&buffs](const Value& bonuses) {
    for (const Value& bonus : bonuses.table().values()) buffs.insert(bonus[1].integer());
  };
  for (const Table::Entry& e : rowsOf("dress")) name(e.value["use"]), name(e.value["own"]);
  for (const Value& honour : rowsOf("dressCollection")["honour"].table().values())
    buffs.insert(honour["buffID"][1].integer());
  for (const Value& post : rowsOf("allianceOfficer")["posts"].table().values())
    buffs.insert(post["attribute"][1].integer());
  // The first entry of an item's result is a buff only if the item's effect is BUFF, so other
  // items are left out.
  for (const Table::Entry& e : rowsOf("item"))
    if (e.value["effect"] == gItemEffectDef::BUFF) buffs.insert(e.value["result"][1].integer());
  // These two aren't expected to change a figure in counted(), so they are taken out.
  for (int other : {gBuffEffect::PEACE_SHIELD, gBuffEffect::ANTI_SCOUT}) buffs.erase(other);

  const Numbers usual = counted();
  for (int buff : buffs) {
    // Grants each buff by way of the VIP bonuses, which take any id. So the player needn't wear
    // the look, hold the post or use the item that brings it.
    Table ofVip = rowsOf("vipTime")["bonuses"].table();
    const Value before = ofVip.byId(buff);
    // Adds to what is there: 15 becomes 115, and a buff that VIP players don't have yet becomes
    // 100.
    ofVip.setById(buff, before.num() + 100);
    EXPECT_TRUE(counted() != usual) << buff;
    // Restores the old bonus, so that the next buff is again the one difference from the usual
    // figures.
    ofVip.setById(buff, before);
  }
}
