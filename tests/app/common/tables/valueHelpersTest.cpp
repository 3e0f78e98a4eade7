// Cooldowns, streams over lists and derived values.
#include <gtest/gtest.h>

#include "app/common/rules/CDComponent.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/TableStream.h"
#include "app/common/tables/exData.h"
#include "app/common/tables/utilTables.h"
#include "engine/system/clock.h"

TEST(CDComponent, CoolsDownOnTheServersClock) {
  SteppedClock clock;
  Table kept;
  CDComponent cooldowns(kept);
  cooldowns.setCD("a", serviceFunctions::systemTime() - 5, 10);
  EXPECT_TRUE(CDComponent(kept).inCD("a"));
  EXPECT_EQ(cooldowns.getCDRemainTime("a"), 5);
  clock.step(5);
  EXPECT_FALSE(cooldowns.inCD("a"));
  EXPECT_TRUE(kept.isEmpty());
  cooldowns.setCD("b", 0, 1, true);
  EXPECT_TRUE(cooldowns.inCD("b"));
  cooldowns.resetCD("b");
  EXPECT_FALSE(cooldowns.inCD("b"));
}

TEST(TableStream, ChainsItsSteps) {
  auto written = [](const TableStream& stream) { return util::serialize(stream.value()); };
  auto add = [](const Value& sum, const Value& n, int) { return Value(sum.num() + n.num()); };
  TableStream numbers = table::stream(Table::list({3, 1, 2}));
  EXPECT_EQ(written(numbers.sort()), "{[1]=1,[2]=2,[3]=3}");
  EXPECT_EQ(written(numbers), "{[1]=3,[2]=1,[3]=2}");
  EXPECT_EQ(numbers.reduce(add), 6);
  auto twice = [](const Value& n, int) { return Value(n.num() * 2); };
  auto isGreat = [](const Value& n, int) { return n.num() > 3; };
  EXPECT_EQ(written(numbers.map(twice).filter(isGreat)), "{[1]=6,[2]=4}");
  auto pair = [](const Value& n, int place) { return Value(Table::list({n, place})); };
  EXPECT_EQ(numbers.flatMap(pair).value().size(), 6);
  auto isThree = [](const Value& n) { return n == 3; };
  EXPECT_FALSE(table::stream(Table::list({1, false, 3})).any(isThree));
  EXPECT_TRUE(table::stream(Table::list({3, 3})).all(isThree));
}

TEST(ExData, IsComputedAgainOnlyAfterAChange) {
  int base = 1, runs = 0;
  auto a = make<exData>([&](exData&) { return Value(base); });
  auto b = make<exData>(
      [&](exData&) {
        ++runs;
        return Value(a->v().num() * 10);
      },
      std::vector<Ref<exData>>{a});
  EXPECT_EQ(b->v(), 10);
  base = 2;
  EXPECT_EQ(b->v(), 10);
  a->refresh();  // does nothing, since `a` isn't marked as changed
  EXPECT_EQ(b->v(), 10);
  a->forceDirty();
  EXPECT_EQ(b->v(), 20);
  EXPECT_EQ(runs, 2);
}
