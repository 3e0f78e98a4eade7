/*
 * Checks that typed ids compare alike whether made from a number or its text, that a missing id
 * differs from 0, and which conversions compile.
 */
#include <gtest/gtest.h>

#include "engine/base/id.h"
#include "engine/base/record.h"

namespace {

using AnyId = IdOf<struct AnyKind>;
using ShipId = IdOf<struct ShipKind, AnyId>;
using PortId = IdOf<struct PortKind>;

struct Voyage : Record {
  RECORD(Voyage)
  FIELD(ShipId, ship)
};

// A ship's id serves wherever the general `AnyId` is wanted, but not the reverse, and unrelated
// kinds don't mix.
static_assert(std::is_convertible_v<ShipId, AnyId> && !std::is_convertible_v<AnyId, ShipId>);
static_assert(!std::is_convertible_v<ShipId, PortId> && !std::is_convertible_v<bool, ShipId>);

TEST(Ids, ANumberAndItsTextNameTheSameAndNothingNamesNone) {
  const Value text = "1200042";
  EXPECT_EQ(ShipId(text), 1200042);
  EXPECT_EQ(ShipId(1200042), text);
  EXPECT_EQ(Value(ShipId(text)), 1200042);
  EXPECT_EQ(AnyId(ShipId(text)).text(), "1200042");
  EXPECT_TRUE(ShipId(Value()).isNothing() && Value(ShipId()).isNothing());
  EXPECT_TRUE(AnyId(ShipId()).isNothing());
  EXPECT_FALSE(ShipId(0).isNothing());
  EXPECT_FALSE(ShipId() == 0);
  EXPECT_EQ(ShipId().integer(-1), -1);
}

TEST(Ids, RecordsAndOperationsReadThem) {
  EXPECT_EQ(Voyage(Table{{"ship", "7"}}).ship(), 7);
  EXPECT_TRUE(Voyage(Table()).ship().isNothing());
  EXPECT_EQ(as<ShipId>(Value(7)), 7);
}

TEST(Ids, ADamagedNumberIsZero) {
  for (double damaged : {1e300, -1e300, double(NAN)}) EXPECT_EQ(ShipId(Value(damaged)), 0);
  // Too large for an int but not damaged, so it is cut to the limit instead of becoming 0.
  EXPECT_EQ(ShipId(5e12).integer(), INT_MAX);
}

}  // namespace
