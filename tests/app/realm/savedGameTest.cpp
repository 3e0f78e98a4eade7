// Saved games, which go on in the next run.
#include <algorithm>
#include <functional>
#include <string>
#include <utility>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/items/buffs.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/mails.h"
#include "app/realm/shared/queues.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/base/realmFile.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/city/buildPlots.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/system/files.h"
#include "realmTest.h"
#include "scratchFolder.h"

namespace {

constexpr int kSpeedUp = 200102;

class SavedGameTest : public RealmTest {
 protected:
  void TearDown() override {
    keepRecords({});
    files::clearSearchPaths();
    RealmTest::TearDown();
  }
  // Starts the realm anew, from the game saved in `folder_` if there is one.
  void start() {
    stopRealm();
    keepRecords(folder_.path("realm.db"));
    startRealm();
  }
  void update(const std::string& file, std::string_view content) {
    files::write(folder_.path("config/realm/" + file), content);
    files::addSearchPath(folder_.path(""));
  }
  ScratchFolder folder_;
};

}  // namespace

TEST_F(SavedGameTest, AnUpdateOfTheClientLeavesThePlayerHisCity) {
  start();
  {
    const RealmActs acts;
    playerGoods::gain(gIDDef::GOLD, 7);
    playerGoods::gain(kSpeedUp, 3);
    playerGoods::gain(gIDDef::FOOD, 100);
    saveRecords();
  }
  const Table before{{"gold", playerGoods::count(gIDDef::GOLD)},
                     {"speedUps", playerGoods::count(kSpeedUp)},
                     {"city", records("city").deepCopy()}};
  for (const char* file : {"lordInfo.json", "backpack.json", "city.json"})
    update(file, R"({"stocks": {}, "isNew": true})");
  start();
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), before["gold"]);
  EXPECT_EQ(playerGoods::count(kSpeedUp), before["speedUps"]);
  Table city = records("city").deepCopy();
  EXPECT_TRUE(city["isNew"].isTrue());
  city.set("isNew", nullptr);
  EXPECT_TRUE(city.hasSameContent(before["city"].table()));
}

TEST_F(SavedGameTest, AWishBringsWhatTheUpdateSays) {
  start();
  {
    const RealmActs acts;
    records("fountain").merge({{"free", 2}, {"wells", Table{{"1006", 300}}}});
    saveRecords();
  }
  start();
  EXPECT_EQ(records("fountain")["free"], 2);
  EXPECT_TRUE(records("fountain")["wells"].table().hasSameContent(
      realmFile::read("fountain")["wells"].table()));
}

TEST_F(SavedGameTest, ABuffOfAnOlderGameRunsOn) {
  constexpr int kShield = gBuffEffect::PEACE_SHIELD;
  start();
  {
    const RealmActs acts;
    cityBuffs::add(kShield, 600, 0);
    records("buffs")["city"].table().byId(kShield).table().set(
        "property", Table{{"id", kShield}, {"time", 600}, {"value", 0}});
    saveRecords();
  }
  start();
  const auto shield = module<buffCtrl>().queryCityBuff(kShield);
  ASSERT_TRUE(shield);
  EXPECT_EQ(shield->property().effect(), kShield);
}

TEST_F(SavedGameTest, ANewLordsGameGoesOnWithWhatHeBeganWith) {
  stopRealm();
  keepRecords(folder_.path("realm.db"), true);
  startRealm();
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(playerCity().getCastleLv(), 1);
    EXPECT_EQ(module<mailMgr>().getMails().size(), i);
    {
      const RealmActs acts;
      mails::tell("To the new lord", "Welcome");
      saveRecords();
    }
    EXPECT_GT(module<realmWorld>().lords().size(), 100u);
    start();
  }
}

TEST_F(SavedGameTest, OtherPlayersAndAlliancesTakeTheirNamesFromTheUpdate) {
  const realmWorld& world = module<realmWorld>();
  const long long lord = world.lords()[1].minfo().uid(),
                  aid = world.alliances()[0].property().aid();
  const std::string name = world.lord(lord)->uinfo().nickName(),
                    alliance = world.alliance(aid)->property().name();
  start();
  {
    const RealmActs acts;
    module<realmWorld>().own().uinfo().nickName("Newcomer");
    module<realmWorld>().lord(lord)->uinfo().nickName("Mo");
    module<realmWorld>().alliance(aid)->property().name("Longer Than A Player May");
    saveRecords();
  }
  start();
  EXPECT_EQ(module<realmWorld>().own().uinfo().nickName(), "Newcomer");
  EXPECT_EQ(module<realmWorld>().lord(lord)->uinfo().nickName(), name);
  EXPECT_EQ(module<realmWorld>().alliance(aid)->property().name(), alliance);
}

// A game that was closed for the night has the same troops, stocks and dug goods in the morning as
// one that stayed open.
TEST_F(SavedGameTest, AClosedGameGoesOnLikeAnOpenOne) {
  constexpr double kHour = 3600;
  constexpr int kRecruits = 501, kFasterDigging = 21005;
  const auto play = [&](int looks) {
    stopRealm();
    beginRealmAnew();
    clock_.setTime(1700000000);
    startRealm();
    tick(1);
    {
      const RealmActs acts;
      cityBuffs::add(gBuffEffect::PEACE_SHIELD, 86400, 0);
      queues::start(gQueueTypeDef::range_queue, 8 * kHour,
                    {{"armyid", kRecruits}, {"armycount", 100000}});
      queues::start(gQueueTypeDef::technology_upgrade_queue, kHour,
                    {{"technologyID", kFasterDigging}});
    }
    module<kingdomMapCtrl>().dispatch(
        {.queueType = gMapMoveLineServerType::moveLineTypeSuperResource,
         .toPoint = {404, 411},
         .army = Table::list({Table{{"id", 404}, {"num", 1500}}})});
    for (int i = 0; i < looks; ++i) tick(9 * kHour / looks);
    Table dug;
    for (const MarchQueue& march : module<KingdomMapCell>().ownMarches())
      dug.push(module<allianceBuild>().dugBy(march));
    EXPECT_GT(dug.size(), 0);
    return Table{
        {"stocks", records("city")["stocks"]}, {"troops", records("army")["troops"]}, {"dug", dug}}
        .deepCopy();
  };
  const Table open = play(540), closed = play(1);
  for (const char* part : {"stocks", "troops", "dug"})
    EXPECT_TRUE(closed[part].table().hasSameContent(open[part].table())) << part;
}

// Wars, events and traders come and go at their times, whether the game is open or not.
TEST_F(SavedGameTest, EventPhasesAreTheSameWhetherThePlayerWasAwayOrNot) {
  constexpr double kWeeks = 14 * 86400;
  constexpr std::string_view kPhase[] = {"state",        "status",   "round",         "finishTime",
                                         "stateEndTime", "nextTime", "stateBeginTime"};
  const auto phasesAfter = [&](int looks) {
    stopRealm();
    beginRealmAnew();
    clock_.setTime(1700000000);
    startRealm();
    tick(1);
    for (int i = 0; i < looks; ++i) tick(kWeeks / looks);
    std::string phases;
    const std::function<void(const Table&, const std::string&)> tell =
        [&](const Table& table, const std::string& path) {
          for (const Table::Entry& e : table) {
            const std::string name = path + "/" + e.key.text();
            if (e.value.isTable()) tell(e.value.table(), name);
            if (std::ranges::count(kPhase, e.key.text()) && e.value.isNumber())
              phases += name + " " + e.value.text() + "\n";
          }
        };
    for (const char* topic : {"activities", "luckyDay", "merchant", "salesRoom", "pyramidWar",
                              "pyramidPostSeason", "conquestWar", "competition"})
      tell(records(topic), topic);
    return phases;
  };
  EXPECT_EQ(phasesAfter(1), phasesAfter(4));
}

// Catching up with everything since 1970 would take too long.
TEST_F(SavedGameTest, ADamagedTimeHoldsNothingUp) {
  constexpr double kYear = 366 * 86400;
  const std::pair<const char*, const char*> times[] = {{"clock", "time"},
                                                       {"clock", "ahead"},
                                                       {"pyramidWar", "stateEndTime"},
                                                       {"pyramidWar", "playoffs"},
                                                       {"conquestWar", "stateEndTime"},
                                                       {"luckyDay", "finishTime"},
                                                       {"merchant", "nextTime"}};
  listen("MESSAGE_LORDINFO_UPDATE_BASE");
  for (const double odd : {1.0, -1e14, 1e14}) {
    start();
    {
      const RealmActs acts;
      for (const auto& [topic, time] : times) records(topic).set(time, odd);
      saveRecords();
    }
    start();
    for (int i = 0; i < 3; ++i) tick(1);
    EXPECT_NEAR(serviceFunctions::systemTime(), clock_.time(), 1) << odd;
    for (const auto& [topic, time] : times)
      if (std::string_view(time).ends_with("Time"))
        EXPECT_NEAR(records(topic)[time].num(), clock_.time(), kYear) << topic << " " << odd;
    EXPECT_LT(heard_.size(), 1000u) << odd;
    heard_.clear();
  }
}

TEST_F(SavedGameTest, DamagedNumbersAreReadAsSoundOnes) {
  constexpr double kOdd = 2147483647;
  start();
  const Table works = records("queues")["buildQueues"].table();
  const int before = works.size();
  {
    const RealmActs acts;
    Table(works).push(Table{
        {"qtype", -kOdd}, {"finishTime", 1}, {"data", Table{{"build_type", kOdd}, {"iid", 0}}}});
    records("pyramidWar").set("battleNumber", kOdd);
    records("city").set("zym_plots", Table::list({Table{{"index", 7}, {"x", kOdd}, {"y", -kOdd}}}));
    for (const Member& lord : module<realmWorld>().lords()) lord.uinfo().cityLevel(int(kOdd));
    records("mobilization")["activity"].table().set("status", kOdd);
    records("allianceScience")["donation"].table().merge(
        {{"donateCount", kOdd}, {"donateResCountCheckTime", -kOdd}});
  }
  tick(1);
  EXPECT_EQ(works.size(), before) << "it would end for ever";
  EXPECT_EQ(module<pyramidWarCtrl>().battleNumber(), 0);
  setEdition("zym");
  const std::vector<BuildPlot> plots = buildPlots::free();
  ASSERT_EQ(plots.size(), 1u);
  EXPECT_EQ(plots[0].x(), 40);
  EXPECT_EQ(plots[0].y(), 0);
  tick(2 * 86400);
  EXPECT_EQ(module<allianceScience>().getDonateInfo()->donateCount(), DonateInfo::kMost);
}

TEST_F(SavedGameTest, TheRealmGoesOnWithoutOtherLords) {
  // The damaged file isn't reported here. Otherwise the player of the next test would be told of
  // it.
  const auto told = std::exchange(realmFile::damaged, [](const std::string&) {});
  update("lords.json", "");
  start();
  tick(1);
  tick(12 * 3600);
  EXPECT_TRUE(module<realmWorld>().lords().empty());
  EXPECT_EQ(records("clock")["time"], serviceFunctions::systemTime());
  realmFile::damaged = told;
}

// The game's time must go on. Armies would otherwise stay away, and seasons wouldn't begin, until
// the clock reached its old time again.
TEST_F(SavedGameTest, APlayerWhoSetsTheClockBackWaitsNoLonger) {
  constexpr double kHour = 3600, kHalfDay = 12 * kHour;  // the player mixes up a.m. and p.m.
  auto passed = [last = 0.0]() mutable {
    return serviceFunctions::systemTime() - std::exchange(last, serviceFunctions::systemTime());
  };
  start();
  clock_.setTime(clock_.time() + kHalfDay);
  tick(1);
  passed();
  clock_.setTime(clock_.time() - kHalfDay);
  tick(1);
  EXPECT_EQ(passed(), 0);
  tick(60);
  EXPECT_EQ(passed(), 60);
  clock_.step(8 * kHour);
  start();
  EXPECT_EQ(passed(), 8 * kHour) << "he was away for a night";
  clock_.setTime(clock_.time() + kHalfDay);
  start();
  EXPECT_EQ(serviceFunctions::systemTime(), clock_.time()) << "the clock is right again";
}

// Players set the clock right by hours and minutes only, so the clock is still some seconds late.
TEST_F(SavedGameTest, APlayerWhoCorrectsTheClockByHandMissesNothing) {
  constexpr double kWeek = 7 * 86400;
  start();
  for (const bool isRunning : {true, false}) {
    tick(1);
    const double before = serviceFunctions::systemTime();
    clock_.setTime(clock_.time() - kWeek);
    tick(1);
    clock_.setTime(clock_.time() + kWeek - 30);
    isRunning ? tick(1) : start();
    EXPECT_NEAR(serviceFunctions::systemTime(), before, 5) << isRunning;
  }
}
