/*
 * Checks the helpers that split texts and that sort, search and thin out tables. Tables are
 * compared through written(), which turns them into text with their keys, so both the content and
 * the positions count. Some helpers return a new table and others change the one they get; the
 * tests look at the original where that matters.
 */
#include <gtest/gtest.h>

#include "app/common/strings/textSplitting.h"
#include "app/common/tables/keyedTables.h"
#include "app/common/tables/utilTables.h"

namespace {

using Pieces = std::vector<std::string>;

std::string written(const Value& t) { return util::serialize(t.table()); }

}  // namespace

TEST(TextSplitting, KeepsEmptyPiecesBetweenSeparators) {
  EXPECT_EQ(VornDStringSplit("a,,b", ","), (Pieces{"a", "", "b"}));
  // An empty text still counts as one empty piece here, whereas VornDSplitString below returns
  // none.
  EXPECT_EQ(VornDStringSplit("", ","), Pieces{""});
  // The separator is a pattern in Lua's style, where "%." stands for a plain dot.
  EXPECT_EQ(VornDStringSplit("1.2.3", "%."), (Pieces{"1", "2", "3"}));
  EXPECT_EQ(VornDStringSplit("a;", ";"), (Pieces{"a", ""}));
  EXPECT_EQ(VornDStringsSplit("a::b", "::"), (Pieces{"a", "b"}));
  EXPECT_EQ(VornDStringsSplit("a::", "::"), (Pieces{"a", ""}));
  EXPECT_EQ(VornDStringsSplit("a", ""), Pieces{});
}

TEST(TextSplitting, DropsEmptyRuns) {
  EXPECT_EQ(VornDSplitString(" a - b  c "), (Pieces{"a", "b", "c"}));
  EXPECT_EQ(VornDSplitString("a;,b", ",;"), (Pieces{"a", "b"}));
  EXPECT_EQ(VornDSplitString("  "), Pieces{});
}

TEST(KeyedTables, AreWalkedInTheOrderOfTheirKeys) {
  Table map{{"b", Table{}}, {"a", Table{}}, {10, Table{}}, {9, Table{}}};
  // Numbers come first, by size and not as text, so 9 stands before 10; then the names follow.
  // Each element also gets its place written under "place", which is why "a" holds 3.
  std::vector<Key> keys = VornDSortHashTable(map, {}, "place");
  EXPECT_EQ(keys, (std::vector<Key>{9, 10, "a", "b"}));
  EXPECT_EQ(map["a"]["place"], 3);
  KeyOrder falling = [](const Value& a, const Value& b) { return a.num() > b.num(); };
  EXPECT_EQ(spairs({{1, "x"}, {2, "y"}}, falling)[0].value, "y");
  // The old keys 3 and 7 give the order and are then replaced by 1 and 2.
  EXPECT_EQ(written(VornDSortMessTable({{7, "b"}, {3, "a"}})), "{[1]=\"a\",[2]=\"b\"}");
}

TEST(KeyedTables, LoseOneElementInACopy) {
  Table list = Table::list({10, 20, 30});
  EXPECT_EQ(written(VornDRemoveTableEx(list, 2)), "{[1]=10,[2]=30}");
  // Without a position the last element is left out.
  EXPECT_EQ(written(VornDRemoveTableEx(list)), "{[1]=10,[2]=20}");
  for (int none : {0, 4}) EXPECT_EQ(VornDRemoveTableEx(list, none), Value(list));
  EXPECT_EQ(list.size(), 3);
}

TEST(KeyedTables, AreSearched) {
  Table list = Table::list({1, 2, 3});
  struct Case {
    Value searched;
    bool isFound;
    // For a single value this is its position in the list, or 0. For a table it is the position,
    // within that table, of the first element that the list lacks: {1, 5} gives 2 because of the
    // 5, and 0 means that all were found.
    int index;
  } cases[] = {{3, true, 3},
               {7, false, 0},
               {"3", false, 0},
               {Table::list({1, 5}), false, 2},
               {Table::list({3, 1}), true, 0},
               {Table(), true, 0},
               {true, false, 0}};
  for (const Case& c : cases) {
    ListSearch found = VornDisInList(c.searched, list);
    EXPECT_EQ(found.isFound, c.isFound) << c.searched.text();
    EXPECT_EQ(found.index, c.index) << c.searched.text();
  }
  EXPECT_FALSE(VornDisInList(1, "1"));
}

TEST(KeyedTables, PairUpAndLoseWhatACallerNames) {
  // Takes the list two by two, so "b" and 2 become the second record. An odd number of elements
  // can't be paired and isn't done; an empty list is.
  PairedList paired = VornDchangeToMap(Table::list({"a", 1, "b", 2}));
  ASSERT_TRUE(paired.isDone);
  EXPECT_EQ(paired.records[2]["key"], "b");
  EXPECT_EQ(paired.records[2]["value"], 2);
  EXPECT_FALSE(VornDchangeToMap(Table::list({"a", 1, "b"})).isDone);
  EXPECT_TRUE(VornDchangeToMap(Table()).isDone);

  auto isTwo = [](const Value& element) { return element == 2; };
  // Removal changes the table itself, so each of the two calls needs its own.
  Table all = Table::list({1, 2, 2, 3}), first = all.copy();
  VornDRemoveFromArray(all, isTwo);
  // With true the removal ends after the first match: 1, 2, 2, 3 keeps its second 2.
  VornDRemoveFromArray(first, isTwo, true);
  EXPECT_EQ(written(all), "{[1]=1,[2]=3}");
  EXPECT_EQ(written(first), "{[1]=1,[2]=2,[3]=3}");
  Table fields{{"a", 1}, {"b", 2}, {"c", 2}};
  VornDRemoveFromTable(fields, [](Key, const Value& value) { return value == 2; });
  EXPECT_EQ(written(fields), "{[\"a\"]=1}");
}
