/*
 * Checks small helpers that work on loose values and functions, then the short text functions of
 * util::lambda and a coroutine that runs one function after another. The rules for values follow
 * Lua: nothing and false count as no, and everything else, 0 included, as yes. Call counters show
 * when a helper stops early, skips a function or answers from memory. Functions get their
 * arguments as one Args list.
 */
#include <gtest/gtest.h>

#include "app/common/strings/logger.h"
#include "app/common/tables/reuseCoroutine.h"
#include "app/common/tables/utilValues.h"
#include "engine/base/error.h"
#include "engine/base/log.h"

namespace {

std::string joined(const Value& list) {
  std::string text;
  for (const Value& v : list.table().values()) text += (text.empty() ? "" : " ") + v.text();
  return text;
}

Value isBig(const Args& a) { return a[0].num() > 2; }
Value sum(const Args& a) { return a[0].num() + a[1].num(); }

}  // namespace

TEST(UtilValues, ChooseByPresence) {
  EXPECT_EQ(iff(0, 1, 2), 1);
  EXPECT_EQ(iff(false, 1, 2), 2);
  EXPECT_EQ(ifnil(false, 1), false);
  EXPECT_EQ(ifnil({}, 1), 1);
}

TEST(UtilValues, TryRaisesWhatTheCatcherAnswers) {
  int finals = 0;
  Function finally = [&](const Args&) { ++finals; };
  // The return type has to be written out, since a body that just throws would give void.
  Function bad = [](const Args&) -> Value { throw Error("bad"); };
  EXPECT_EQ(try_([](const Args&) { return 5; }, {}, finally), 5);
  EXPECT_EQ(finals, 1);
  // Without a catcher the error is swallowed and the result is nothing.
  EXPECT_EQ(try_(bad, {}, finally), Value());
  std::string heard;
  EXPECT_EQ(try_(
                bad, [&](const Args& a) { heard = a[0].text(); }, finally),
            Value());
  EXPECT_EQ(heard, "bad");
  // A catcher that answers with a value makes try_ throw. When it answers nothing, as above, the
  // error counts as handled.
  EXPECT_THROW(try_(
                   bad, [](const Args&) { return "worse"; }, finally),
               Error);
  // Still 1: finally runs after a success, but not after an error, whether or not it was caught.
  EXPECT_EQ(finals, 1);
}

TEST(UtilValues, WalksEndAtTheFirstGap) {
  // The false at position 3 counts as the end of the list, so the walks below see just 3 and 1,
  // and not the 4.
  Table list = Table::list({3, 1, false, 4});
  EXPECT_EQ(joined(util::filter(isBig, list)), "3");
  EXPECT_EQ(joined(util::map(sum, list)), "4 3");  // each element plus its position
  Table entries{{"a", 3}, {"b", 1}, {"c", 5}, {"d", false}, {"e", 7}};
  // Keyed entries are walked in the order of their keys and also end at a false: "d" hides "e",
  // although 7 is big.
  EXPECT_TRUE(util::filter(isBig, entries, true).hasSameContent(Table{{"a", 3}, {"c", 5}}));
  EXPECT_EQ(joined(util::flatMap(
                [](const Args& a) {
                  return Table::list({a[0], a[1]});
                },
                list)),
            "3 1 1 2");
  int calls = 0;
  util::each([&](const Args&) { ++calls; }, list);
  EXPECT_EQ(calls, 2);
  // False as the start value counts as none, so the sum is 1 + 2 + 3 = 6; with 10 it is 16.
  EXPECT_EQ(util::reduce(sum, Table::list({1, 2, 3}), false), 6);
  EXPECT_EQ(util::reduce(sum, Table::list({1, 2, 3}), 10), 16);
  // isBig(1) gives false, and neither the empty step nor sum changes that result.
  EXPECT_EQ(util::pipeline(1, {Function(isBig), Value(), Function(sum)}), false);
}

TEST(UtilValues, CountsItsOwnWay) {
  struct Case {
    Table range;
    const char* text;
  } ranges[] = {{util::range(), ""},
                {util::range(3), "1 2 3"},
                {util::range(2, 4), "2 3 4"},
                {util::range(5, 0, -2), "5 3 1"},
                {util::range(1, 2, .5), "1 1.5 2"}};
  for (auto& c : ranges) EXPECT_EQ(joined(c.range), c.text);
  EXPECT_THROW(util::range(1, 2, 0), Error);
  // Counts from 0 up to and including the number, so 3 makes 4 calls, 0 makes one and -1 makes
  // none.
  for (auto [times, expected] : {std::pair{3, 4}, {0, 1}, {-1, 0}}) {
    int calls = 0;
    util::times(times, [&](const Args&) { ++calls; });
    EXPECT_EQ(calls, expected);
  }
  EXPECT_EQ(util::find(1, isBig, {3, 4}), 3);
  // The first argument limits how many elements are looked at, not how many are found: here just
  // the 1 is tested, and the 4 isn't reached. With 3 below, the elements 3, 1 and 5 are tested and
  // 3 and 5 are returned.
  EXPECT_EQ(util::find(1, isBig, {1, 4}), Value());
  EXPECT_EQ(joined(util::find(3, isBig, {3, 1, 5, 6})), "3 5");
  EXPECT_TRUE(util::all(isBig, {}));
  // The walk ends at the false, so the 1 behind it can't spoil the answer.
  EXPECT_TRUE(util::all(isBig, {3, 4, false, 1}));
  EXPECT_FALSE(util::all(isBig, {3, 1}));
  EXPECT_TRUE(util::any(isBig, {1, 3}));
  EXPECT_FALSE(util::any(isBig, {1, false, 3}));
  Function count = [](const Args& a) { return a.size(); };
  EXPECT_EQ(util::apply(count, util::range(8)), 8);
  // A list of more than 8 arguments isn't passed on, and the result is nothing.
  EXPECT_EQ(util::apply(count, util::range(9)), Value());
}

TEST(UtilValues, MemoryKeepsWhatIsSomething) {
  int calls = 0;
  Value result = false;
  util::Memory memory = util::memorize([&](const Args&) { return ++calls, result; });
  EXPECT_EQ(memory["a"], false);
  // The first argument alone is the key, so this is answered from memory and calls stays 1.
  memory({"a", "ignored"});
  EXPECT_EQ(calls, 1);
  Table one, two;
  // Four new calls: two empty tables are different keys, and so are the text "1" and the number 1.
  // The second memory[one] is remembered.
  memory[one], memory[two], memory[one], memory["1"], memory[1];
  EXPECT_EQ(calls, 5);
  result = Value();
  // An empty result isn't kept, so both lookups call the function, which brings calls from 5 to 7.
  // A false, as above, is kept.
  memory["b"], memory["b"];
  EXPECT_EQ(calls, 7);
  memory.clear();
  memory["a"];
  EXPECT_EQ(calls, 8);
}

TEST(UtilLambda, Computes) {
  Table record{{"lv", 5}, {"list", Table::list({7, 8})}, {"name", "ab"}};
  // The rules are Lua's. Powers group from the right and bind before the minus: 2^3^2 is 2^9 =
  // 512, and -2^2 is -4. The remainder takes the sign of the divisor, so -7%3 is 2. Joining comes
  // after the sums: "3" and "12" make "312". "and" and "or" return one of their sides and don't
  // compute the right one without need, or nil+1 would throw.
  struct Case {
    const char* text;
    Value result;
  } cases[] = {
      {"|a,b|a+b", 7},  // a = 3, b = 4
      {"|a, b| a .. '-' .. b", "3-4"},
      {"|a|a", 3},
      {"||1", 1},
      {"|x|2^3^2", 512},
      {"|x|-2^2", -4},
      {"|x|2*3+4*5-6/4", 24.5},
      {"|x|-7%3", 2},
      {"|x|7%-3", -2},
      {"|x|1+2 ..3*4", "312"},
      {"|x|not nil==true", true},
      {"|x|not (1==2)", true},
      {"|x|1<2 and 'a'<\"b\" and 2<=2 and 3~=4", true},
      {"|x|nil and nil+1", Value()},
      {"|x|0 or nil+1", 0},
      {"|x|false or nil", Value()},
      {"|x|1 and 2 or 3", 2},
      {"|x|nil and 2 or 3", 3},
      {"|x|1 == '1'", false},
      {"|x|#'abc' + 0x10 + 1e2", 119},
      {"|x|(1 + 2) * 3", 9},
      {"|x|(x)", 3},
      {"|x|'\\'\\65'", "'A"},
  };
  for (auto& c : cases) EXPECT_EQ(util::lambda(c.text)({3, 4}), c.result) << c.text;
  // Without bars the text may use "_" for its one argument.
  std::pair<const char*, Value> fields[] = {{"_.lv>3", true},    {"#_.list", 2},
                                            {"_.list[1+1]", 8},  {"_['na' .. 'me']", "ab"},
                                            {"_.none", Value()}, {"_ == _", true}};
  for (auto& [text, result] : fields) EXPECT_EQ(util::lambda(text)({record}), result) << text;
}

TEST(UtilLambda, RefusesWhatIsNoExpression) {
  struct Case {
    const char* text;
    const char* error;
  } cases[] = {{"a+b", "not a string lambda"},
               {"|a", "bad string lambda"},
               {"|a|", "bad string lambda"},
               {"|a|b", "unexpected symbol"},
               {"|a|a(1)", "unexpected symbol"},
               {"|a|{}", "unexpected symbol"},
               {"|a|1+", "unexpected symbol"},
               {"|a|1..2", "unexpected symbol"},
               {"|1|1", "no name"},
               {"|a_|a", "unexpected symbol"},
               {"", "not a string lambda"}};
  for (auto& c : cases) {
    try {
      // These texts are refused while they are read, before there is a function to call.
      util::lambda(c.text);
      ADD_FAILURE() << c.text;
    } catch (const Error& error) {
      EXPECT_NE(std::string(error.what()).find(c.error), std::string::npos) << error.what();
    }
  }
  // This text reads well and fails when called, because "a" is missing and has no field "b". The
  // comparison of a number with a text fails in the same way.
  EXPECT_THROW(util::lambda("_.a.b")({Table()}), Error);
  EXPECT_THROW(util::lambda("|x|x<'a'")({1}), Error);
  // Deep nesting has to end in an Error and not in a stack overflow. A long flat sum isn't nested
  // and must still work: 1 + 100000 = 100001.
  EXPECT_THROW(util::lambda("|x|" + std::string(100000, '(')), Error);
  EXPECT_THROW(util::lambda("|x|" + std::string(100000, '-') + "1"), Error);
  std::string sum = "|x|x";
  for (int i = 0; i < 100000; ++i) sum += "+1";
  EXPECT_EQ(util::lambda(sum)({1}), 100001);
}

TEST(UtilLambda, ReadsEachTextOnce) {
  Value first = util::lambdaMemorize()["|a|a+1"];
  EXPECT_EQ(first.call({1}), 2);
  // The same text gives the very same function. After clearing, the text is read again and gives
  // another one.
  EXPECT_TRUE(util::lambdaMemorize()["|a|a+1"] == first);
  util::clearLambdaMemorize();
  EXPECT_FALSE(util::lambdaMemorize()["|a|a+1"] == first);
}

TEST(ReuseCoroutine, RunsOneFunctionAfterTheOther) {
  using util::Pausing;
  util::ReuseCoroutine c = util::createReuseCoroutine();
  std::string log;
  auto plain = [&]() -> Pausing {
    log += c.status();
    co_return Args{1, 2};
  };
  EXPECT_EQ(c.status(), "suspended");
  EXPECT_EQ(c.call(plain).values, (Args{1, 2}));
  EXPECT_EQ(log, "running");
  auto pausing = [&]() -> Pausing {
    // The body stops here and hands "half" to the caller; it goes on when c is called the next
    // time.
    Pausing::Next next = co_yield Args{"half"};
    EXPECT_TRUE(next);
    co_return Args{"whole"};
  };
  EXPECT_EQ(c.call(pausing).values, (Args{"half"}));
  EXPECT_EQ(c.call(plain).values, (Args{"whole"}));
  EXPECT_EQ(log, "running");  // the second call resumed the paused function
  auto calling = [&]() -> Pausing {
    util::ReuseCoroutine inner;
    inner.call([&]() -> Pausing {
      // While the inner coroutine runs, the outer one is neither running nor suspended, and its
      // status is "normal".
      log = c.status();
      co_return Args{};
    });
    // A running coroutine can't be called again; the call fails through isOk and the caller goes
    // on.
    EXPECT_FALSE(c.call(plain).isOk);
    co_return Args{};
  };
  EXPECT_TRUE(c.call(calling).isOk);
  EXPECT_EQ(log, "normal");
  auto bad = [&]() -> Pausing {
    throw Error("bad");
    // Not reached, but without it the lambda would be no coroutine, and the error would be thrown
    // outside of one.
    co_return Args{};
  };
  util::ReuseCoroutine::Result result = c.call(bad);
  EXPECT_FALSE(result.isOk);
  EXPECT_EQ(result.values, (Args{"bad"}));
  // An error ends the coroutine for good: the next call fails without running its function.
  EXPECT_EQ(c.status(), "dead");
  EXPECT_FALSE(c.call(plain).isOk);
  util::ReuseCoroutine ended;
  // An empty function is the orderly way to end it, so the call succeeds and the status is "dead"
  // afterwards.
  EXPECT_TRUE(ended.call({}).isOk);
  EXPECT_EQ(ended.status(), "dead");
}
