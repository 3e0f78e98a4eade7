/*
 * Checks the basic data types: how a `Value` converts and compares, how a `Table` shares, orders
 * and removes its entries, and how a `Record` reads and writes typed fields of a table. Tables are
 * handles to shared content, which many of the cases rely on.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>

#include "engine/base/log.h"
#include "engine/base/record.h"
#include "engine/base/value.h"

TEST(Value, TellsNothingFalseZeroAndEmptyApart) {
  Value values[] = {{}, false, 0, ""};
  for (int i = 0; i < 4; ++i)
    for (int j = 0; j < 4; ++j) EXPECT_EQ(values[i] == values[j], i == j) << i << ' ' << j;
  // Just nothing and false count as untrue; zero and the empty text are true.
  EXPECT_FALSE(Value().isTrue());
  EXPECT_FALSE(Value(false).isTrue());
  EXPECT_TRUE(Value(0).isTrue());
  EXPECT_TRUE(Value("").isTrue());
  EXPECT_FALSE(Value("1001") == 1001);
}

TEST(Value, ReadsNumbersFromTextsAndWritesThemShort) {
  struct Case {
    const char* text;
    double number;
  } cases[] = {{"12", 12},  {" -3.5 ", -3.5}, {"0x1F", 31}, {"1e3", 1000}, {"", -1},
               {"12a", -1}, {"--1", -1},      {"inf", -1},  {".5", .5}};
  // The -1 is the fallback for texts that aren't numbers as a whole: "12a" gives -1, not 12.
  for (auto& c : cases) EXPECT_EQ(Value(c.text).num(-1), c.number) << c.text;
  EXPECT_EQ(Value(3.3).text(), "3.3");
  EXPECT_EQ(Value(0.1 + 0.2).text(), "0.3");
  EXPECT_EQ(Value(1e9).text(), "1000000000");
}

TEST(Value, ANumberBeyondAllCanBeCountedOn) {
  for (const double odd : {2147483647.0, -2147483648.0, 1e300, -1e300}) {
    // Huge numbers are cut to a limit that leaves room, so adding or subtracting 1 neither
    // overflows nor changes the sign.
    const int number = Value(odd).integer();
    EXPECT_GT(std::abs(number), 2'000'000'000) << odd;
    EXPECT_EQ(std::signbit(number + 1), std::signbit(odd)) << odd;
    EXPECT_EQ(std::signbit(number - 1), std::signbit(odd)) << odd;
  }
  EXPECT_EQ(Value(NAN).integer(7), 7);
  EXPECT_EQ(Value(-2.9).integer(), -2);
}

TEST(Table, IsSharedAndKeepsOrder) {
  Table t{{"b", 1}, {"a", 2}};
  Table other = t;
  other.set("c", 3);
  // Setting null removes the entry, and as `other` shares its content with `t`, "b" is missing
  // from the order read below.
  other.set("b", nullptr);
  std::string order;
  for (auto [key, value] : t) order += key.text() + value.text();
  EXPECT_EQ(order, "a2c3");
  EXPECT_EQ(t["b"], Value());
}

TEST(Table, ListPartClosesGapsAndShrinks) {
  Table t;
  t.set(3, "c");
  t.set(1, "a");
  // The size counts keys without a gap from 1 on, so 3 is left out until 2 is set; then the size
  // jumps from 1 to 3.
  EXPECT_EQ(t.size(), 1);
  t.set(2, "b");
  EXPECT_EQ(t.size(), 3);
  EXPECT_EQ(t.count(), 3);
  t.set(3, nullptr);
  EXPECT_EQ(t.size(), 2);
  // Inserting moves "a" from 1 to 2, and removing the first entry moves it back.
  t.insert(1, "z");
  EXPECT_EQ(t[2], "a");
  EXPECT_EQ(t.remove(1), "z");
  EXPECT_EQ(t[1], "a");
}

TEST(Table, EntriesMayBeRemovedOnTheWay) {
  Table t = Table::list({1, 2, 3});
  t.set("a", 4);
  t.set("b", 5);
  std::string seen;
  for (auto [key, value] : t) {
    seen += value.text();
    // Removes the entry that the loop stands on; the loop must still reach the others.
    t.set(key, nullptr);
  }
  EXPECT_EQ(seen, "12345");
  EXPECT_TRUE(t.isEmpty());
}

TEST(Table, ValuesOutliveATableThatNobodyNames) {
  std::string text;
  // The table is a temporary that no variable keeps, so what `values` returns has to hold the
  // content during the loop.
  for (const Value& v : Table::list({"a", "b"}).values()) text += v.text();
  Table kept = Table::list({"c"});
  for (const Value& v : Value(kept).table().values()) text += v.text();
  EXPECT_EQ(text, "abc");
  EXPECT_EQ(kept.size(), 1);
}

TEST(Table, FindsFieldsAmongManyThatComeAndGo) {
  Table t;
  for (int round = 0; round < 3; ++round) {
    for (int i = 0; i < 1000; ++i) t.set("key" + std::to_string(i), i);
    // Removes the even keys, so each later round fills gaps among 500 entries that stayed.
    for (int i = 0; i < 1000; i += 2) t.set("key" + std::to_string(i), nullptr);
    for (int i = 0; i < 1000; ++i) EXPECT_EQ(t["key" + std::to_string(i)].num(-1), i % 2 ? i : -1);
    EXPECT_EQ(t.count(), 500);
  }
}

TEST(Table, FindsIdsAsNumberAndAsText) {
  Table t{{"1001", "text"}};
  t.set(2002, "number");
  EXPECT_EQ(t.byId(1001), "text");
  EXPECT_EQ(t.byId("1001"), "text");
  EXPECT_EQ(t.byId("2002"), "number");
  EXPECT_EQ(t.byId("02002"), Value());
  // Finds the entry under the number 2002 and changes it there; a second entry under the text
  // would make the count 3.
  t.setById("2002", "changed");
  EXPECT_EQ(t.count(), 2);
}

TEST(Table, DeepCopySharesNothingAndKeepsCycles) {
  Table inner{{"n", 1}};
  Table t{{"one", inner}, {"two", inner}};
  t.set("self", t);
  Table copy = t.deepCopy();
  copy["one"].table().set("n", 2);
  EXPECT_EQ(inner["n"], 1);
  // Both fields held the same table, and they share one copy as well, so a change through "one"
  // shows in "two".
  EXPECT_EQ(copy["two"]["n"], 2);
  EXPECT_TRUE(copy["self"].table() == copy);
  // Opens both cycles, so that neither table holds itself any longer.
  t.set("self", nullptr);
  copy.set("self", nullptr);
}

namespace {
struct Gift : Record {
  RECORD(Gift)
  FIELD(int, status)
  FIELD(std::optional<int>, point)
  FIELD(std::string, name)
};
}  // namespace

TEST(Record, IsAViewOverItsTable) {
  Table t{{"status", 1}, {"extra", "kept"}};
  Gift gift(t);
  EXPECT_EQ(gift.point(), std::nullopt);
  gift.point(5);
  gift.status(0);
  EXPECT_EQ(t["point"], 5);
  EXPECT_EQ(Value(gift)["extra"], "kept");
  List<Gift> list;
  list.push(gift);
  // Each `Gift` in the loop is a view of the same table, so the name set here is read through
  // `gift` below.
  for (Gift g : list) g.name("seen");
  EXPECT_EQ(gift.name(), "seen");
}

TEST(Record, NamesAFieldThatHoldsAnotherKindOfValue) {
  LogRecorder log;
  // A text that reads as a number, and a number where a text is wanted, are converted without an
  // error; "?" and true can't be read as numbers.
  Gift fine(Table{{"status", "12"}, {"name", 3}}), wrong(Table{{"status", "?"}, {"point", true}});
  EXPECT_EQ(fine.status(), 12);
  EXPECT_EQ(fine.name(), "3");
  EXPECT_EQ(log.errors().size(), 0u);
  wrong.status();
  wrong.point();
  EXPECT_EQ(log.errors(), (std::vector<std::string>{"Gift.status is a text, not a number",
                                                    "Gift.point is a bool, not a number"}));
}
