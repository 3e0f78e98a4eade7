// A game that goes on in the next run.
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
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
  // The client starts, with what stands in the folder in place of its own files.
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

// Else his armies would come home, and the next season begin, when it is as late again.
TEST_F(SavedGameTest, WhoSetsHisClockBackWaitsNoLonger) {
  constexpr double kHour = 3600, kHalfDay = 12 * kHour;  // the morning taken for the evening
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

// Who sets it right again picks hours and minutes, so that it is still some seconds late.
TEST_F(SavedGameTest, WhoSetsHisClockRightByHandMissesNothing) {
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
