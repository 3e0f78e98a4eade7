/*
 * Checks the table helpers: writing and reading tables as text, cutting, merging, comparing,
 * drawing, access by path, weak tables and monitors. Tables are shared by reference, so many tests
 * change or compare an original after the call to see whether the helper copied it. Writing and
 * reading belong together: the text has to lead back to the same content, and texts outside the
 * accepted form give nullopt. Weak tables are swept by the stage's frames, which the test has to
 * run itself.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "app/common/tables/tableMonitor.h"
#include "app/common/tables/utilTables.h"
#include "engine/base/error.h"
#include "engine/scene/stage.h"
#include "engine/system/digest.h"

namespace {

std::string written(const Value& t) { return util::serialize(t.table()); }

}  // namespace

TEST(UtilTables, AreWrittenAsText) {
  Table twice = Table::list({Table()});
  // Puts the same inner table in a second time. Tables that occur again are written as assignments
  // behind the closing brace, here "ret[2]=ret[1]", which keeps them one table and lets a table
  // hold itself.
  twice.push(twice[1]);
  Table self;
  self.push(self);
  Table inner;
  Table named{{"b", inner}, {"c", Table::list({inner})}};
  struct Case {
    Table t;
    const char* text;
  } cases[] = {{{}, "{}"},
               {Table::list({1, Table::list({true})}), "{[1]=1,[2]={[1]=true}}"},
               {{{"a", "x\"\\\n\r"}, {"b", -0.5}}, "{[\"a\"]=\"x\\\"\\\\\\\n\\r\",[\"b\"]=-0.5}"},
               {Table::list({0, 100000, -2e9, 0.0001, 1e300}),
                "{[1]=0,[2]=100000,[3]=-2000000000,[4]=0.0001,[5]=1e+300}"},
               {twice, "{[1]={}}ret[2]=ret[1]"},
               {self, "{}ret[1]=ret"},
               {named, "{[\"b\"]={},[\"c\"]={}}ret.[\"c\"][1]=ret.[\"b\"]"}};
  for (auto& c : cases) EXPECT_EQ(util::serialize(c.t), c.text);
  // The assignments behind the brace aren't part of what unserialize accepts, so such a text can
  // be written but not read back.
  EXPECT_EQ(util::unserialize(util::serialize(self)), std::nullopt);
  // Cuts the table's reference to itself.
  self.clear();
  EXPECT_THROW(util::serialize({{"f", [](const Args&) {}}}), Error);
}

TEST(UtilTables, ComeBackFromTheirText) {
  std::string bytes;
  // Every byte value has to survive, including zero, quotes and line ends. The added "\n1" puts a
  // digit right behind an escaped character, where it could be taken for a part of the escape.
  for (int i = 0; i < 256; ++i) bytes += char(i);
  bytes += "\n1";
  // 5e-324 is the smallest double above zero, so it shows whether enough digits are written.
  Table t{{"bytes", bytes}, {"", false},       {"pi", M_PI},       {"tiny", 5e-324},
          {"big", 1e300},   {"inf", INFINITY}, {"neg", -INFINITY}, {"list", Table::list({1, "2"})}};
  t.set(-3, 1e15);
  t.set(1, 1);
  std::optional<Table> back = util::unserialize(util::serialize(t));
  ASSERT_TRUE(back);
  EXPECT_TRUE(back->hasSameContent(t));
  EXPECT_EQ(written(*util::unserialize(" {\t[1] = 1 ,\n[2]={ } } ")), "{[1]=1,[2]={}}");
  // An escape with digits is a decimal byte value: \65 is "A".
  EXPECT_EQ((*util::unserialize("{[1]=\"\\t\\65\\n\"}"))[1], "\tA\n");
  // 400 zeros exceed a double's range either way: the first number shrinks to 0, and the second
  // overflows to infinity, which is written as 1e999.
  std::string zeros(400, '0');
  EXPECT_EQ(written(*util::unserialize("{[1]=0." + zeros + "1,[2]=1" + zeros + "e-1}")),
            "{[1]=0,[2]=1e999}");
}

TEST(UtilTables, ReadsNothingFromOtherTexts) {
  // Near misses of the accepted form, such as a comma at the end, a bare value, a fractional key
  // or an escape above 255. The million open braces must be refused without using up the stack.
  std::string texts[] = {"",
                         "{",
                         "{}x",
                         "{}{}",
                         "{[1]=1,}",
                         "{1}",
                         "{a=1}",
                         "{[1]=}",
                         "{[1]=nil}",
                         "{[true]=1}",
                         "{[1.5]=1}",
                         "{[1]=0x10}",
                         "{[1]=1e}",
                         "{[1]=-}",
                         "{[1]=+1}",
                         "{[1]=\"a}",
                         "{[1]=\"\\q\"}",
                         "{[1]=\"\\300\"}",
                         "{[1]='a'}",
                         "{[1]=\"a\nb\"}",
                         "{[1]=os.exit()}",
                         std::string(1000000, '{')};
  // Unlike the bare braces, each level here is a proper beginning of an entry, so the reader
  // really goes down level by level.
  std::string deep;
  for (int i = 0; i < 100000; ++i) deep += "{[1]=";
  for (const std::string& text : texts) {
    EXPECT_EQ(util::unserialize(text), std::nullopt) << text.substr(0, 50);
  }
  EXPECT_EQ(util::unserialize(deep), std::nullopt);
}

TEST(UtilTables, AreShownLineByLine) {
  using Lines = std::vector<std::string>;
  Table t = Table::list({2});
  t.set("a", 1);
  EXPECT_EQ(vardump(t), (Lines{"<var> = {", "    2,", "    a = 1,", "}"}));
  t.set("a", "x");
  t.set("0", Table());
  t.set("self", t);
  // The entry that leads back to the table itself is left out, so the output ends. With 5 as the
  // second argument the first line has no label.
  EXPECT_EQ(vardump(t, 5), (Lines{"{", "    2,", "    0 = {", "    },", "    a = \"x\",", "}"}));
  t.set("self", nullptr);
  EXPECT_EQ(vardump({}), (Lines{"<var> = nil"}));
}

TEST(UtilTables, AreCutMergedAndPruned) {
  Table five = Table::list({1, 2, 3, 4, 5});
  // The numbers are the first position and a count, so 2, 2 gives the elements 2 and 3. A count
  // beyond the end is cut off.
  EXPECT_EQ(written(table::slice(five, 4, 10)), "{[1]=4,[2]=5}");
  EXPECT_EQ(written(table::slice(five, 2, 2)), "{[1]=2,[2]=3}");
  EXPECT_TRUE(table::slice("x", 1).isEmpty());
  EXPECT_EQ(written(table::reverse(table::slice(five, 3))), "{[1]=5,[2]=4,[3]=3}");
  EXPECT_TRUE(util::isInArray(five, 3));
  EXPECT_FALSE(util::isInArray(five, "3"));

  Table inner{{"x", 1}};
  Table dest{{"a", Table{{"y", 2}}}, {"b", 1}};
  // Two tables under one key are merged field by field, as in "a"; a plain value such as "b" gives
  // way to the table, and "c" is new.
  table::merge(dest, {{"a", inner}, {"b", inner}, {"c", inner}});
  // The merge has to copy: this change of the source must not show up in dest.
  inner.set("x", 5);
  EXPECT_EQ(written(dest), R"({["a"]={["y"]=2,["x"]=1},["b"]={["x"]=1},["c"]={["x"]=1}})");
  table::replaceSameKey(dest, {{"b", 7}, {"d", 8}});
  EXPECT_EQ(dest["b"], 7);
  EXPECT_FALSE(dest.has("d"));

  // The first element holds just an empty table, so it becomes empty itself and goes too. What is
  // left is the 0, which doesn't count as empty.
  Table hollow = Table::list({Table::list({Table()}), 0, Table()});
  hollow.set("k", Table());
  EXPECT_EQ(table::removeEmpty(hollow).count(), 1);

  Table records =
      Table::list({Table{{"id", 1}, {"n", 5}}, 7, Table{{"id", 2}}, Table{{"id", 1}, {"n", 6}}});
  // Maps each record's "id" to its "n". The 7 is no record, id 2 has no "n", and of the two
  // records with id 1 the later one wins, so 6 is kept.
  EXPECT_EQ(written(table::pickupkv(records, "id", "n")), "{[1]=6}");
}

TEST(UtilTables, DifferByWhatWasAddedChangedAndDeleted) {
  Table before{{"same", 1}, {"old", 2}, {"in", Table{{"a", 1}, {"gone", 3}}}};
  Table after{{"same", 1}, {"new", 4}, {"in", Table{{"a", 2}}}};
  // With true the changes are sorted into add, modify and delete, at every depth; the fourth
  // argument leaves out the deleted part. Without true the result also holds unchanged entries
  // such as "same".
  EXPECT_EQ(written(table::diff(before, after, true)),
            R"({["add"]={["new"]=4},["modify"]={["in"]={["a"]=2}},)"
            R"(["delete"]={["in"]={["gone"]=3},["old"]=2}})");
  EXPECT_FALSE(table::diff(before, after, true, true).has("delete"));
  EXPECT_TRUE(table::diff(before, before.deepCopy(), true).isEmpty());
  EXPECT_EQ(written(table::diff(before, after)), R"({["same"]=1,["new"]=4,["in"]={["a"]=2}})");
  EXPECT_TRUE(table::compare(before, before.deepCopy()));
  EXPECT_FALSE(util::tableEquals(before, after));
  EXPECT_FALSE(util::tableEquals(1, "1"));
}

TEST(UtilTables, GiveRandomElements) {
  // A fixed seed makes the draws repeat, so the limits below don't fail by chance from run to run.
  Random::seed(5);
  Table ten;
  for (int i = 0; i < 10; ++i) ten.push(i);
  int counts[10] = {};
  for (int i = 0; i < 5000; ++i) {
    Table drawn = table::randomset(ten, 3).table();
    ASSERT_EQ(drawn.size(), 3);
    ASSERT_FALSE(drawn[1] == drawn[2] || drawn[2] == drawn[3] || drawn[1] == drawn[3]);
    for (const Value& v : drawn.values()) ++counts[v.integer()];
  }
  // 5000 draws of 3 out of 10 elements make 15000 / 10 = 1500 for each element, if all are equally
  // likely.
  for (int count : counts) EXPECT_NEAR(count, 1500, 150);
  EXPECT_EQ(ten.size(), 10);
  EXPECT_TRUE(table::randomset(ten, 10).table() == ten);
  // Without a count the result is a bare element and not a list. True as the third argument asks
  // for a list even for one element.
  EXPECT_TRUE(table::randomset(ten).isNumber());
  EXPECT_EQ(table::randomset(Table::list({5})), 5);
  EXPECT_TRUE(table::randomset(Table::list({5}), 1, true).isTable());
  EXPECT_TRUE(table::randomset(Table()).isTable());
}

TEST(UtilTables, AreReachedByPath) {
  Table t;
  table::setByPath(t, "a.b", 1);
  // Behind a dot, "[2]" is the number 2. As the whole path, on the next line, it is the text
  // "[2]", as the expected keys show.
  table::setByPath(t, "a.[2].c", false);
  table::setByPath(t, "[2]", "text");
  EXPECT_EQ(written(t), R"({["a"]={["b"]=1,[2]={["c"]=false}},["[2]"]="text"})");
  struct Case {
    // A stored false reads as nothing, and so does a path that leads through a plain value, such
    // as "a.b.c". Writing through a plain value throws instead.
    const char* path;
    Value value;
  } cases[] = {{"a.b", 1},         {"[2]", "text"},   {"a.[2].c", Value()}, {"a.[3]", Value()},
               {"a.b.c", Value()}, {"none", Value()}, {"a..b", Value()}};
  for (auto& c : cases) EXPECT_EQ(table::getByPath(t, c.path), c.value) << c.path;
  EXPECT_TRUE(table::getByPath(t, "a.[2]").isTable());
  EXPECT_TRUE(table::getByPath(t, "") == t);
  // A key that is itself the text "[7]" is found by the same path when there is no number 7.
  t["a"].table().set("[7]", "by name");
  EXPECT_EQ(table::getByPath(t, "a.[7]"), "by name");
  EXPECT_THROW(table::setByPath(t, "a.b.c", 1), Error);
}

TEST(UtilTables, LetGoOfWhatOnlyTheyHold) {
  struct Thing : Object {};
  Ref<Thing> kept = make<Thing>();
  Weak<Thing> gone;
  // The modes are written as in Lua: "k" for weak keys, "v" for weak values.
  Table shared, weak = table::leak({{"kept", kept}, {"table", shared}, {"plain", 1}}, "kv");
  Table other = table::leak({}, "v"), strong = table::leak({}, "k");
  {
    Ref<Thing> thing = make<Thing>();
    gone = thing;
    weak.set("gone", thing);
    other.push(thing);
    strong.set("alone", Table());
  }
  // The weak table still holds the thing although nobody else does; it is let go when a frame
  // runs.
  EXPECT_TRUE(gone);
  Stage::get().frame(0);
  EXPECT_FALSE(gone);
  // Values that are held elsewhere stay, and so does the plain 1, which can't be let go of.
  EXPECT_EQ(weak.count(), 3);
  EXPECT_TRUE(other.isEmpty());
  // With weak keys alone the value stays, though nobody else holds it.
  EXPECT_TRUE(strong.has("alone"));
  kept = nullptr;
  shared = Table();
  Stage::get().frame(0);
  EXPECT_EQ(util::serialize(weak), "{[\"plain\"]=1}");
}

TEST(TableMonitor, TellsEveryChangeWithItsPath) {
  Table t{{"x", 1}, {"cfg", Table{{"list", Table::list({1, 2})}}}};
  std::string log;
  auto tell = [&](const std::string& path, const Value& value, const Value& old) {
    log += path + ":" + old.text() + ">" + value.text() + " ";
  };
  Ref<TableMonitor> m = table::monitor(t, tell);
  // Setting the value that is there already isn't a change and calls nobody.
  m->set("x", 1);
  EXPECT_EQ(log, "");
  m->set("x", 2);
  // A child reports through the outermost monitor, so the path starts there, and a number key is
  // written in brackets. The write goes through to t.
  m->child("cfg")->child("list")->set(3, 9);
  EXPECT_EQ(log, "x:1>2 cfg.list.[3]:>9 ");
  EXPECT_EQ(table::getByPath(t, "cfg.list.[3]"), 9);
  EXPECT_TRUE(m->get("cfg") == m->get("cfg"));
  EXPECT_EQ(m->get("__ismonitor__"), true);

  log.clear();
  (*m)("new.deep.[1]", 5);
  // Called with a path alone the monitor reads, with a value it writes and creates the tables in
  // between, and with nothing it gives the table itself.
  EXPECT_EQ((*m)("new.deep.[1]"), 5);
  EXPECT_EQ(log, "new.deep.[1]:>5 ");
  EXPECT_TRUE((*m)() == t);
  // "[path]" is no key but asks for the monitor's own path, which the outermost one here doesn't
  // have.
  EXPECT_EQ((*m)("[path]"), Value());
  EXPECT_EQ((*m->child("cfg"))("[path]"), "cfg");

  // A table that replaces a watched one is watched from then on.
  log.clear();
  m->set("cfg", Table{{"y", 1}});
  // Putting a table in isn't told, while later changes inside it are.
  EXPECT_EQ(log, "");
  m->child("cfg")->set("y", 2);
  EXPECT_EQ(log, "cfg.y:1>2 ");
  EXPECT_EQ(t["cfg"]["y"], 2);
}

TEST(TableMonitor, CallbacksComeAndGoAtTheTop) {
  int first = 0, second = 0;
  TableMonitor::Callback a = [&](auto&...) { ++first; }, b = [&](auto&...) { ++second; };
  Ref<TableMonitor> m = table::monitor({{"in", Table()}}, a, "top");
  m->addCallback(b);
  // Adding the same callback twice makes it run twice per change, so second is 2 after one change.
  // Removing it once takes away both.
  m->addCallback(b);
  m->child("in")->removeCallback(b);  // no effect, since this isn't the outermost table
  m->child("in")->set("x", 1);
  EXPECT_EQ(first, 1);
  EXPECT_EQ(second, 2);
  m->removeCallback(b);
  m->set("x", 1);
  EXPECT_EQ(second, 2);
  EXPECT_EQ(m->child("in")->path(), "top.in");
  // monitor_ keeps the callback it was made with: b is added but isn't called, and second stays 2.
  Ref<TableMonitor> fixed = table::monitor_({}, a);
  fixed->addCallback(b);
  fixed->set("x", 1);
  EXPECT_EQ(first, 3);
  EXPECT_EQ(second, 2);
}
