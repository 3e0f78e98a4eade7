/*
 * Pins down the results of the shared rule functions: days and time zones, prices in gold, text,
 * ids, player codes, weighted choice, conditions, map geometry and table reshaping. Most tests
 * walk a list of cases with literal expected values, so a changed rounding or limit shows up as a
 * wrong number. Edition, time zone, player hooks, random seed and the report log are shared by the
 * whole program, so a test sets what it needs first and puts back the edition or zone it changed.
 * Lists held in a Table count from 1.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "app/common/rules/kingdomPointDefine.h"
#include "app/common/rules/playerHooks.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/logger.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"
#include "ownHooks.h"

using namespace serviceFunctions;

namespace {

constexpr double kDay = 86400;

// Seconds since 1970 of a date in UTC.
double at(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
  // Years are counted from March, so that a leap day is the last day of its year. For 1 January
  // 1970, y = 1969 and m = 10: 365 * 1969 + 492 - 19 + 4 = 719162, plus 306 days since March, less
  // 719468, gives day 0.
  int y = month <= 2 ? year - 1 : year, m = (month + 9) % 12;
  int days = 365 * y + y / 4 - y / 100 + y / 400 + (m * 306 + 5) / 10 + day - 1 - 719468;
  return days * kDay + hour * 3600 + minute * 60 + second;
}

class Time3 : public testing::Test {
 protected:
  ~Time3() override {
    // Zone and edition outlive the fixture, so without this the next test would run with the ones
    // chosen here.
    setTimeZone("");
    setEdition("err");
  }
  void serverTime(double time) {
    // The time is copied into the hook, because the hook is called long after this parameter is
    // gone.
    playerHooks().serverTime = [time] { return time; };
  }
  OwnPlayerHooks hooks_;
};

std::string joined(const Table& list, const char* separator = "|") {
  std::string text;
  // The separator goes in front of a value once there is some text, so empty values at the start
  // leave no trace. Where that matters, compare the size of the list as well.
  for (const Value& v : list.values()) text += (text.empty() ? "" : separator) + v.text();
  return text;
}

}  // namespace

// A day of "zym" begins at midnight UTC, one of "kest" at 21:00 UTC. So 21:00 UTC on Wednesday 1
// May is already Thursday for "kest", and its next midnight is 45 hours after Wednesday's midnight
// UTC. Half seconds survive the calculation, and the second before 1970 has the time -1, which
// must be rounded down to its day and not towards zero.
TEST_F(Time3, DaysOfTheServerBeginAtItsOwnMidnight) {
  const double wednesday = at(2024, 5, 1);
  struct Case {
    const char* edition;
    double time, tomorrow;
    int weekday;
    double monday;
  } cases[] = {
      {"zym", wednesday, wednesday + kDay, 3, at(2024, 4, 29)},
      {"zym", wednesday + 3600.5, wednesday + kDay + .5, 3, at(2024, 4, 29) + .5},
      {"kest", wednesday, wednesday + 21 * 3600, 3, at(2024, 4, 29)},
      {"kest", wednesday + 21 * 3600, wednesday + 45 * 3600, 4, at(2024, 4, 28)},
      {"kest", at(2024, 5, 5, 23), at(2024, 5, 6, 21), 1, at(2024, 5, 5)},
      {"kest", at(2024, 5, 5, 20), at(2024, 5, 5, 21), 7, at(2024, 4, 29)},
      {"zym", at(1969, 12, 31, 23, 59, 59), 0, 3, at(1969, 12, 29)},
  };
  for (auto& c : cases) {
    setEdition(c.edition);
    EXPECT_EQ(getTomorrowZeroHourUTC(c.time), c.tomorrow) << c.edition << c.time;
    EXPECT_EQ(getWeekDay(c.time), c.weekday) << c.edition << c.time;
    EXPECT_EQ(getMondayZeroTime(c.time), c.monday) << c.edition << c.time;
  }
}

// Asked on a Monday for weekday 1, the answer is the Monday a week later; asked on the Sunday
// before, it is the next day. Weekdays run from 1 for Monday to 7 for Sunday, and a number outside
// that range, a text or nil gives no date.
TEST_F(Time3, NextWeekdayNeverIsToday) {
  setEdition("zym");
  double monday = at(2024, 4, 29, 12);
  EXPECT_EQ(getNextWeekDayUTC(1, monday), at(2024, 5, 6));
  EXPECT_EQ(getNextWeekDayUTC(1, monday - kDay), at(2024, 4, 29));
  EXPECT_EQ(getNextWeekDayUTC(7, monday), at(2024, 5, 5));
  for (Value wrong : {Value(0), Value(8), Value("1"), Value()}) {
    EXPECT_EQ(getNextWeekDayUTC(wrong, monday), std::nullopt);
  }
}

TEST_F(Time3, WhatIsLeftOutIsTheServersTime) {
  setEdition("kest");
  // At 22:00 UTC it is 01:00 on 2 May for "kest". Today's start and the remaining time still
  // follow the UTC day, which leaves 2 hours or 7200 seconds, while tomorrow's start follows the
  // server's day and falls at 21:00 UTC.
  serverTime(at(2024, 5, 1, 22));
  EXPECT_EQ(getTodayZeroHourUTC(), at(2024, 5, 1));
  EXPECT_EQ(getTodayRemainTime(), 7200);
  EXPECT_EQ(getTomorrowZeroHourUTC(), at(2024, 5, 2, 21));
  EXPECT_TRUE(isSameDayByServerTimeZone(at(2024, 5, 2, 20)));
  EXPECT_FALSE(isSameDayByServerTimeZone(at(2024, 5, 1, 20)));
  // The third argument replaces the server's zone: with 0, both times fall on 1 May in UTC, though
  // 21:00 UTC separates them for "kest".
  EXPECT_TRUE(isSameDayByServerTimeZone(at(2024, 5, 1, 20), {}, 0));
  EXPECT_EQ(getServerTimeDesWithUtc(systemTime()), "(UTC+3) 2024-05-02 01:00:00");
  setEdition("zym");
  EXPECT_EQ(getServerTimeDesWithUtc(systemTime()), "(UTC+0) 2024-05-01 22:00:00");
  serverTime(at(2024, 5, 1));
  // Exactly at midnight a full day remains, not 0.
  EXPECT_EQ(getTodayRemainTime(), kDay);
}

TEST_F(Time3, DaysOfTheDeviceFollowItsZone) {
  setTimeZone("Asia/Shanghai");  // eight hours ahead of UTC
  double midnight = at(2024, 4, 30, 16);
  EXPECT_TRUE(isSameDay(midnight, midnight + kDay - 1));
  EXPECT_FALSE(isSameDay(midnight, midnight - 1));
  // Midnights between the two times are counted, not spans of 24 hours: two hours across midnight
  // make 1 day, in either order, and 2 days and 22 hours that cross two midnights make 2.
  EXPECT_EQ(differDays(midnight - 3600, midnight + 3600), 1);
  EXPECT_EQ(differDays(midnight + 3600, midnight - 3600), 1);
  EXPECT_EQ(differDays(midnight + 3600, midnight + 2 * kDay + 23 * 3600), 2);
  EXPECT_EQ(differDays(midnight, midnight + 3600), 0);
  EXPECT_EQ(differDays({}, midnight), std::nullopt);

  // Device and server are a day apart here, which shows whose time is used: getCurDate takes the
  // device's, getWeehoursUTC the server's. Both find midnight in the device's zone.
  SteppedClock device(midnight + 60.25);
  serverTime(midnight + kDay);
  EXPECT_EQ(getCurDate(), midnight);
  EXPECT_EQ(getWeehoursUTC(), midnight + kDay);
  EXPECT_TRUE(isInWeehours());
  EXPECT_FALSE(isInSundayWeehours());
  serverTime(midnight + 4 * kDay);  // 2024-05-05
  EXPECT_TRUE(isInSundayWeehours());
}

// Rounding goes up and not away from zero: 5.5 hours in Kolkata become 6, and -3.5 in St. John's
// become -3. The dates are in January, outside the summer time of St. John's.
TEST_F(Time3, HoursFromUtcAreRoundedUp) {
  struct Case {
    const char* zone;
    int hours;
  } cases[] = {{"Asia/Shanghai", 8},
               {"Asia/Kolkata", 6},
               {"America/St_Johns", -3},
               {"UTC", 0},
               {"Pacific/Honolulu", -10}};
  SteppedClock device(at(2024, 1, 31, 20));
  for (auto& c : cases) {
    // Every hour is tried because the local date can differ from the UTC date. From 16:00 UTC on,
    // Shanghai is already at 1 February, so a difference taken from the day of the month would
    // jump from 31 to 1.
    for (int hour = 0; hour < 24; ++hour) {
      device.setTime(at(2024, 1, 31, hour));
      setTimeZone(c.zone);
      EXPECT_EQ(getDeviceTimeZone(), c.hours) << c.zone << hour;
    }
  }
}

// The price isn't proportional to the count: of resource 1002, 1 costs 2, 1000 cost 5 and 100000
// cost 345. Between 499090 and 499091 a single unit raises the price from 1099 to 1100. Ids may be
// given as text, and a count of zero or less costs nothing.
TEST(Prices, ResourcesCostWhatTheServerAsks) {
  struct Case {
    Value id;
    double count, gold;
  } cases[] = {{1002, 1, 2},         {1002, 1000, 5},      {"1003", 1000, 5},
               {1004, 1000, 25},     {1005, 1000, 101},    {1027, 1000, 401},
               {1006, 1000, 5},      {1002, 100000, 345},  {1027, 100000, 34368},
               {1002, 499090, 1099}, {1002, 499091, 1100}, {1002, 0, 0},
               {1027, -50, 0}};
  for (auto& c : cases)
    EXPECT_EQ(resConvertToGold(c.id, c.count), c.gold) << c.id.text() << c.count;
}

TEST(Prices, TimeCostsWhatTheServerAsks) {
  struct Case {
    double seconds, plain, army, alliance, factory;
  } cases[] = {{23, 1, 2, 1, 1},
               {3600, 150, 164, 41, 30},
               {86400, 3600, 3743, 936, 720},
               {200000, 8159, 8159, 2040, 1667},
               {0, 0, 0, 0, 0},
               {-5, 0, 0, 0, 0}};
  for (auto& c : cases) {
    EXPECT_EQ(timeConvertToGold(c.seconds), c.plain) << c.seconds;
    EXPECT_EQ(timeConvertToGold(c.seconds, true), c.army) << c.seconds;
    EXPECT_EQ(timeConvertToGold(c.seconds, false, true), c.alliance) << c.seconds;
    EXPECT_EQ(timeConvertToGold(c.seconds, false, false, true), c.factory) << c.seconds;
  }
  // With both flags set, the alliance price of 41 wins over the factory price of 30.
  EXPECT_EQ(timeConvertToGold(3600, false, true, true), 41);
  // The refinery charges by the same two minutes: 120 seconds still cost 1, and the 121st makes it
  // 2. A missing time costs nothing.
  double factory[][2] = {{1, 1}, {60, 1}, {61, 1}, {120, 1}, {121, 2}, {0, 0}};
  for (auto& [seconds, gold] : factory) EXPECT_EQ(refineryTimeCovertToGold(seconds), gold);
  EXPECT_EQ(refineryTimeCovertToGold({}), 0);
}

TEST(Texts, AreCutIntoCharacters) {
  EXPECT_EQ(joined(convertStringToArray("éa")), "é|a");
  EXPECT_EQ(convertStringToArray("").size(), 0);
  // A stray byte, and a character that is cut short.
  EXPECT_EQ(convertStringToArray("\x80z\xE2\x82").size(), 3);
  // A value that isn't text becomes the single entry of the list.
  EXPECT_EQ(convertStringToArray(12)[1], 12);
}

// The text must hold one well-formed character. A surrogate such as D800 is accepted, but an
// overlong form (C0 80), a lone continuation byte, a cut sequence and a code above 10FFFF are not;
// F4 90 80 80 would be 110000.
TEST(Texts, DecodesOneCharacter) {
  struct Case {
    std::string text;
    std::optional<int> code;
  } cases[] = {{"a", 'a'},
               {"ş", 0x15F},
               {"€", 0x20AC},
               {"😀", 0x1F600},
               {"\xED\xA0\x80", 0xD800},
               {"\xC0\x80", {}},
               {"\x80", {}},
               {"\xE2\x82", {}},
               {"\xF4\x90\x80\x80", {}},
               {"\xFF\xBF\xBF\xBF\xBF\xBF\xBF\xBF", {}},
               {"", {}}};
  for (auto& c : cases) EXPECT_EQ(utf8_decode(c.text), c.code) << c.text;
}

TEST(Texts, TellsLettersAndEmojiApart) {
  // Half of a surrogate pair counts as an emoji too.
  for (const char* emoji : {"😀", "☀", "\xED\xA0\x80"}) EXPECT_TRUE(isEmojiChar(emoji)) << emoji;
  for (Value other : {Value("a"), Value("ş"), Value(""), Value(5)})
    EXPECT_FALSE(isEmojiChar(other));
  for (const char* letter : {"ş", "ğ", "ı", "É"}) EXPECT_TRUE(isTrAlphabet(letter)) << letter;
  for (const char* letter : {"ب", "ک"}) EXPECT_TRUE(isArAlphabet(letter)) << letter;
  // The Turkish and Arabic checks want a single letter outside ASCII, so "a" fails, and so does
  // "şş" with its two letters.
  for (const char* other : {"a", "€", "şş"}) {
    EXPECT_FALSE(isTrAlphabet(other)) << other;
    EXPECT_FALSE(isArAlphabet(other)) << other;
  }
  // One English letter anywhere in the text is enough here, so whole texts have to be checked
  // character by character, as isMatchPerfectly does.
  EXPECT_TRUE(isEnAlphabet("1a"));
  EXPECT_FALSE(isEnAlphabet("1ş"));
  LogRecorder log;
  EXPECT_FALSE(isTrAlphabet(Value()));
  EXPECT_TRUE(log.has("serviceFunctions.isTrAlphabet: c = nil"));
}

TEST(Texts, MatchWhole) {
  auto isLetter = [](const std::string& c) { return isEnAlphabet(c); };
  // The result is the text itself when every character passes. An empty text or a missing check
  // gives nothing, so success can't be mistaken for an empty match.
  EXPECT_EQ(isMatchPerfectly("abc", isLetter), "abc");
  EXPECT_EQ(isMatchPerfectly("ab1", isLetter), std::nullopt);
  EXPECT_EQ(isMatchPerfectly("", isLetter), std::nullopt);
  EXPECT_EQ(isMatchPerfectly("abc", {}), std::nullopt);
  EXPECT_EQ(isMatchEnAndNumPerfectly("aB3"), "aB3");
  EXPECT_EQ(isMatchEnAndNumPerfectly("aB 3"), std::nullopt);
  // Whatever isn't an ASCII letter or digit ends a piece and is dropped, which is why é parts "c"
  // from "2".
  EXPECT_EQ(joined(formatStr2Table("ab-1, cé2")), "ab|1|c|2");
  EXPECT_EQ(vagueCompare("abc", "abc"), Vague::Equal);
  // Case is ignored, and the shorter text has to stand at the start: "b" occurs in "abc" but is
  // Different.
  EXPECT_EQ(vagueCompare("Ab", "abc"), Vague::Begins);
  // Characters that have a meaning in search patterns are compared as they are.
  EXPECT_EQ(vagueCompare("[%", "[%d"), Vague::Begins);
  EXPECT_EQ(vagueCompare("b", "abc"), Vague::Different);
  // Values that aren't text are Different even when they are equal.
  EXPECT_EQ(vagueCompare(1, 1), Vague::Different);
}

TEST(Texts, SplitAtPlainSeparators) {
  struct Case {
    Value text;
    const char* separator;
    const char* pieces;
    int count;
  } cases[] = {{"a;b;;c", ";", "a|b||c", 4}, {"abc", ";", "abc", 1}, {"a;", ";", "a|", 2},
               {"a.b", ".", "a|b", 2},       {"a", "", "a", 1},      {"", ";", "", 1},
               {Value(), ";", "", 0}};
  // An empty text gives one empty piece and nil gives none. Both join to the same string, so the
  // size has to be compared too. An empty separator leaves the text whole.
  for (auto& c : cases) {
    Table pieces = serviceFunctions::split(c.text, c.separator);
    EXPECT_EQ(pieces.size(), c.count) << c.text.text();
    EXPECT_EQ(joined(pieces), c.pieces);
  }
}

TEST(Ids, HaveClasses) {
  LogRecorder log;
  Log::setLevel(1);
  struct Case {
    Value id;
    std::optional<int> type;
  } cases[] = {{1001, gIDType::GOLD},
               {"100005", gIDType::ITEM},
               {10000401, gIDType::TROOP},
               {101, gIDType::BUILD},
               {301, gIDType::BUILD},
               {20099999, gIDType::FAKE_ITEM},
               {1550000, {}},
               {Value(), {}}};
  // The last two cases have no type, yet aren't reported as invalid. This is checked before the
  // loop below, which does write such reports.
  for (auto& c : cases) EXPECT_EQ(getIDType(c.id), c.type) << c.id.text();
  EXPECT_FALSE(log.has("invalid id:"));
  for (int id : {0, 302, 1015, 20100000}) EXPECT_EQ(getIDType(id), std::nullopt) << id;
  EXPECT_TRUE(log.has("invalid id: 1015"));
  // The level belongs to the whole program, so it is put back for the tests that follow.
  Log::setLevel(0);
}

TEST(Ids, OfTroopsTrapsAndResources) {
  // The last three digits decide for the long ids as well: 10002405 ends in 405 and is a troop,
  // 10000801 ends in 801 and isn't.
  for (int id : {405, 799, 10002405}) EXPECT_TRUE(isArmyID(id)) << id;
  for (Value id : {Value(), Value(801), Value(10000801), Value(1001)}) EXPECT_FALSE(isArmyID(id));
  EXPECT_FALSE(isTrapID(800));
  EXPECT_TRUE(isTrapID(801));
  EXPECT_TRUE(isTrapID(899));
  EXPECT_FALSE(isTrapID(900));
  for (int id : {1002, 1006, 1022, 1025, 1027}) EXPECT_TRUE(isResourceID(id)) << id;
  for (int id : {1001, 1021, 1028}) EXPECT_FALSE(isResourceID(id)) << id;
  EXPECT_EQ(transformArmyID(405, 1), 10000405);
  // With a second argument n above 0, a troop's id becomes 10000000 + (n - 1) * 1000 + its last
  // three digits, so n = 3 turns 405 into 10002405. An n that the id already carries is replaced.
  EXPECT_EQ(transformArmyID(10000405, 3), 10002405);
  EXPECT_EQ(transformArmyID(405, 0), 405);
  // Traps, and values that are no troop id, come back unchanged.
  EXPECT_EQ(transformArmyID(850, 2), 850);
  EXPECT_EQ(transformArmyID("x", 2), "x");
}

TEST(Codes, StandForPlayers) {
  // The last result is larger than 32 bits can hold, so these numbers are kept as doubles.
  double players[][2] = {
      {5, 97108858}, {1234567, 52983160}, {2554432, 999999}, {3554422, 9}, {12345678, 98167523505}};
  for (auto& [uid, number] : players) EXPECT_EQ(calPidFromUid(uid), number) << uid;
  std::pair<const char*, const char*> codes[] = {
      {"1", "1194302"}, {"10", "9597141"}, {"123456", "6153759"}};
  for (auto& [uid, code] : codes) EXPECT_EQ(create7NoRepeatNumber(Value(uid)), code);
  // Steps of 997 give 1004 samples below a million whose last digits keep changing. The code has
  // seven digits up to there and grows with larger ids.
  for (int uid = 1; uid < 1000000; uid += 997) EXPECT_EQ(create7NoRepeatNumber(uid).size(), 7u);
  EXPECT_EQ(create7NoRepeatNumber(1000000).size(), 8u);
  // This id is above 4294967296, so cutting it to 32 bits on the way would change the code.
  EXPECT_EQ(create7NoRepeatNumber(6179869183).size(), 10u);
}

TEST(Codes, AreReadAndWrittenInBinary) {
  EXPECT_EQ(convertTo32Binary(5), std::string(29, '0') + "101");
  // Bits above the lowest 32 are dropped, so 2^32 + 5 reads like 5.
  EXPECT_EQ(convertTo32Binary(4294967296.0 + 5), std::string(29, '0') + "101");
  EXPECT_EQ(convertToBinary(10), "1010");
  // Without a fixed width there are no digits for zero, and negative numbers, fractions and text
  // are refused as well.
  for (Value none : {Value(0), Value(-1), Value(1.5), Value("5")}) {
    EXPECT_EQ(convertToBinary(none), std::nullopt);
  }
  EXPECT_EQ(convertToTen("1010"), 10);
  EXPECT_EQ(convertToTen("102"), std::nullopt);
  EXPECT_EQ(convertToTen(""), std::nullopt);
  // Each digit is flipped and the length stays, leading zero included.
  EXPECT_EQ(convertToInverse("1010"), "0101");
  LogRecorder log;
  EXPECT_EQ(getPermillageValue(10250), 250);
  EXPECT_EQ(serviceFunctions::getValue(20007), 7);
  // This has to come before the next call, which writes an error on purpose.
  EXPECT_TRUE(log.errors().empty());
  EXPECT_EQ(serviceFunctions::getValue(10007), 0);
  EXPECT_TRUE(log.has("getValue valueType is error v=10007"));
  // The part is rounded down, so -2.5 gives -3, but a number within a tiny distance below a whole
  // one counts as that whole number: 2.9999995 gives 3.
  double whole[][2] = {{2.9999995, 3}, {2.5, 2}, {-2.5, -3}, {4, 4}};
  for (auto& [x, part] : whole) EXPECT_EQ(getIntPart(x), part) << x;
}

TEST(Choice, FollowsTheWeights) {
  EXPECT_EQ(randomItem(Table()), std::nullopt);
  EXPECT_EQ(randomItem(5), std::nullopt);
  // When no weight is above zero, the answer is 0, which is no position in the list.
  EXPECT_EQ(randomItem(Table::list({0, 0})), 0);
  setRandomSeed(7);
  int counts[4] = {};
  // Positions start at 1, so counts[0] stays unused. The weight 0 is never drawn, and 0.25 of
  // 10000 draws is about 2500; the fixed seed keeps the result the same from run to run.
  for (int i = 0; i < 10000; ++i) ++counts[*randomItem(Table::list({0, 0.25, 0.75}))];
  EXPECT_EQ(counts[1], 0);
  EXPECT_NEAR(counts[2], 2500, 250);
  setRandomSeed(7);
  long long first = Random::whole(1, 1000000);
  setRandomSeed(7);
  EXPECT_EQ(Random::whole(1, 1000000), first);
  // Without a given seed, the last digits of the time are used in reverse order.
  OwnPlayerHooks hooks;
  playerHooks().serverTime = [] { return 1714570123.7; };
  setRandomSeed();
  first = Random::whole(1, 1000000);
  // The whole seconds are 1714570123; their last six digits, 570123, read backwards are 321075.
  setRandomSeed(321075);
  EXPECT_EQ(Random::whole(1, 1000000), first);
}

// Levels are compared with what the hooks report, and a level equal to the demand is enough. The
// item condition doesn't decide anything here: the same list fails without a VIP level and passes
// with one.
TEST(Conditions, NeedLevels) {
  Table vip{{"condKey", gConditionType::VIP_LEVEL}, {"condValue", 3}};
  Table castle{{"condKey", gConditionType::CASTLE_LEVEL}, {"condValue", 10}};
  Table item{{"condKey", gConditionType::ITEM}, {"condValue", 99}};
  OwnPlayerHooks hooks;
  EXPECT_TRUE(checkCondtion(Table()));
  EXPECT_FALSE(checkCondtion(Table::list({item, vip})));  // the VIP level isn't known yet
  playerHooks().vipLevel = [] { return std::optional(3); };
  playerHooks().castleLevel = [] { return 9; };
  EXPECT_TRUE(checkCondtion(Table::list({item, vip})));
  ConditionResult result = checkCondtion(Table::list({vip, castle}));
  EXPECT_FALSE(result);
  // The result also carries the condition that failed, here a castle of level 9 where 10 is
  // needed.
  EXPECT_EQ(result.condKey, gConditionType::CASTLE_LEVEL);
  EXPECT_EQ(result.condValue, 10);
}

// A hit must lie on both segments, end points included. In the fourth case the lines would meet at
// (1.5, 1.5), beyond the end of the first at (1, 1). A vertical segment has no finite slope, so it
// is tried as the first and as the second argument.
TEST(Map, SegmentsCross) {
  struct Case {
    Point a, b, c, d;
    std::optional<Point> hit;
    bool isParallel;
  } cases[] = {
      {{0, 0}, {2, 2}, {0, 2}, {2, 0}, Point{1, 1}, false},
      {{0, 0}, {2, 2}, {1, 1}, {3, 3}, {}, true},
      {{0, 0}, {0, 2}, {0, 1}, {0, 3}, {}, false},
      // These lines would only meet if they were longer.
      {{0, 0}, {1, 1}, {0, 3}, {3, 0}, {}, false},
      {{1, 0}, {1, 5}, {0, 2}, {3, 2}, Point{1, 2}, false},
      {{0, 2}, {3, 2}, {1, 0}, {1, 5}, Point{1, 2}, false},
      // These lines touch end to end.
      {{0, 0}, {3, 0.3}, {3, 0.3}, {7, -9.1}, Point{3, 0.3}, false},
  };
  for (auto& c : cases) {
    Hit hit = getHitPoint(c.a, c.b, c.c, c.d);
    EXPECT_EQ(hit.point, c.hit) << c.a.x << c.b.x << c.c.x;
    EXPECT_EQ(hit.isParallel, c.isParallel);
  }
  MapRange range{0, 0, 10, 10};
  EXPECT_TRUE(lineIntersectRang({5, 5}, {15, 6}, range));
  EXPECT_TRUE(lineIntersectRang({-5, 5}, {5, 5}, range));
  LogRecorder log;
  // Both ends lie inside the range, so no border is crossed; the answer is false and the
  // coordinates are logged.
  EXPECT_FALSE(lineIntersectRang({1, 2}, {3, 4}, range));
  EXPECT_TRUE(
      log.has("lineIntersectRang false,x=1,y=2,x1=3,y1=4,startX=0,startY=0,endX=10,endY=10"));
}

TEST(Map, Distances) {
  // Map distances are in hundredths: the 3-4-5 triangle gives 5 * 100.
  EXPECT_EQ(getMapDistance(0, 0, 3, 4), 500);
  // Beyond an end of the segment, the distance to that end counts: (13, 4) is 3 and 4 away from
  // (10, 0), which makes 5. A segment without length is treated as a point.
  double points[][3] = {{5, 3, 3}, {-3, 4, 5}, {13, 4, 5}, {0, 0, 0}, {4, 0, 0}};
  for (auto& [x, y, distance] : points) {
    EXPECT_NEAR(pointToLine(0, 0, 10, 0, x, y), distance, 1e-6) << x;
  }
  EXPECT_EQ(pointToLine(1, 1, 1, 1, 4, 5), 5);
  EXPECT_EQ(getPosFromMapKey(getMapKey(123, 456)), (Point{123, 456}));
  EXPECT_EQ(getMapObjSizeByMapType(gMapObjTypeDef::mapTypeDragon),
            getMapObjSizeByMapType(gMapObjTypeDef::mapObjTypePlayer));
  EXPECT_NE(getMapObjSizeByMapType(gMapObjTypeDef::mapObjTypeCastale), getMapObjSizeByMapType(0));
}

// Kingdom 1 lies in the middle and the ids wind outwards through a square of 21 * 21 = 441 fields,
// with coordinates from -10 to 10. Neighbours are listed as y + 1, y - 1, x - 1, x + 1, and 0
// stands for none. Ids off the map get the point (10000, 10000).
TEST(Kingdoms, LieOnASpiral) {
  struct Case {
    int kingdom;
    Point point;
    std::array<int, 4> neighbours;
  } cases[] = {{1, {0, 0}, {2, 6, 8, 4}},          {2, {0, 1}, {11, 1, 9, 3}},
               {441, {-10, 10}, {0, 440, 0, 362}}, {400, {10, -9}, {399, 401, 325, 0}},
               {0, {10000, 10000}, {0, 0, 0, 0}},  {442, {10000, 10000}, {0, 0, 0, 0}}};
  for (auto& c : cases) {
    EXPECT_EQ(kingdomPointDefine::getKingdomPointWithID(c.kingdom), c.point) << c.kingdom;
    EXPECT_EQ(kingdomPointDefine::getNeighbourKingdoms(c.kingdom), c.neighbours) << c.kingdom;
  }
  // Going there and back must return the same id, and each kingdom must lie one step beside the
  // one before it; a mistake at a corner of the spiral would break one or the other.
  for (int id = 1; id <= 441; ++id) {
    Point p = kingdomPointDefine::getKingdomPointWithID(id);
    ASSERT_EQ(kingdomPointDefine::getKingdomIDWithPoint(p), id);
    if (id == 1) continue;
    Point before = kingdomPointDefine::getKingdomPointWithID(id - 1);
    ASSERT_EQ(std::fabs(p.x - before.x) + std::fabs(p.y - before.y), 1) << id;
  }
  EXPECT_EQ(kingdomPointDefine::getDir(1, 1), 3);
  EXPECT_EQ(kingdomPointDefine::getDir(1, 2), 3);
  EXPECT_EQ(kingdomPointDefine::getDir(1, 4), 1);
  // Kingdom 3 lies diagonally from 1, which is no direction and gives 0.
  EXPECT_EQ(kingdomPointDefine::getDir(1, 3), 0);
  EXPECT_EQ(kingdomPointDefine::getDir(442, 442), 0);
  setEdition("kest");
  // Without a name, the edition chooses the word that stands before the number.
  EXPECT_EQ(getKingdomFormatName("", 12), "Kingdom#12");
  setEdition("zym");
  EXPECT_EQ(getKingdomFormatName(Value(), 12), "State#12");
  EXPECT_EQ(getKingdomFormatName("Rome", Value("12")), "Rome#12");
  setEdition("err");
}

namespace {

// The ids are out of order on purpose, and kind "a" occurs twice, so that sorting and grouping
// show in the results.
Table goods() {
  return Table::list({Table{{"id", 3}, {"kind", "a"}}, Table{{"id", 1}, {"kind", "b"}},
                      Table{{"id", 2}, {"kind", "a"}}});
}

bool isSmaller(const Value& a, const Value& b) { return a["id"].num() < b["id"].num(); }

// Joins the ids in the order of the table, so one comparison checks both which records are there
// and how they are sorted.
std::string ids(const Value& records) {
  std::string text;
  for (auto [key, record] : records.table()) text += record["id"].text();
  return text;
}

}  // namespace

TEST(Tables, FlatListsBecomeRecords) {
  Table flat = Table::list({1001, 5, 1002, 7});
  Table records = tableFormat(flat, {"id", "count"});
  EXPECT_EQ(records.size(), 2);
  EXPECT_EQ(records[2]["id"], 1002);
  EXPECT_EQ(records[2]["count"], 7);
  // Without field names, the list comes back as it is.
  EXPECT_TRUE(tableFormat(flat, {}) == flat);
  EXPECT_EQ(tableFormatToMap(flat)[1002], 7);
  // A ninth-wheel value: the list no longer divides into pairs, and both functions refuse it
  // instead of dropping the rest.
  flat.push(1);
  EXPECT_THROW(tableFormat(flat, {"id", "count"}), Error);
  EXPECT_THROW(tableFormatToMap(flat), Error);
}

TEST(Tables, AreKeyedGroupedAndFiltered) {
  EXPECT_EQ(singleKeyDictionary(goods(), "id")[3]["kind"], "a");
  EXPECT_EQ(ids(singleKeyList(goods(), "kind")["a"]), "32");
  EXPECT_EQ(ids(singleKeyList(goods(), "kind", isSmaller)["a"]), "23");
  EXPECT_EQ(doubleKeyDictionary(goods(), "kind", "id")["a"][2]["id"], 2);
  // TABLE_KEY stands for the record's own position, and position 2 holds the record with id 1.
  EXPECT_EQ(doubleKeyDictionary(goods(), "TABLE_KEY", "kind")[2]["b"]["id"], 1);
  auto isA = [](const Value& record, const Value&) { return record["kind"] == "a"; };
  EXPECT_EQ(ids(tableFilter_list(goods(), isA, isSmaller)), "23");
  EXPECT_EQ(tableFilter_map(goods(), isA, "id")[2]["id"], 2);
  EXPECT_TRUE(tableFilter_map(
                  goods(), [](auto&, auto&) { return false; }, "id")
                  .isEmpty());
  EXPECT_EQ(tableSome(goods(), isA)["id"], 3);
  EXPECT_EQ(ids(mapConvertArrayAndSort(singleKeyDictionary(goods(), "id"), isSmaller)), "123");
  // An empty field name, a field the records lack, and TABLE_KEY as the single key are all errors.
  EXPECT_THROW(singleKeyDictionary(goods(), ""), Error);
  EXPECT_THROW(singleKeyDictionary(goods(), "count"), Error);
  EXPECT_THROW(singleKeyDictionary(goods(), "TABLE_KEY"), Error);
  EXPECT_THROW(tableSome(Table(), isA), Error);
}

TEST(Tables, MergeSharesWhatIsNew) {
  Table dest{{"a", Table{{"x", 1}}}, {"b", 5}, {"c", 1}};
  Table fresh{{"n", 1}};
  LogRecorder log;
  // Tables on both sides are merged key by key, and a plain value replaces a plain value. Where a
  // number meets a table, the old value stays and the mismatch is logged.
  deepMerge(dest, {{"a", Table{{"y", 2}}}, {"b", Table()}, {"c", 2}, {"d", fresh}});
  EXPECT_EQ(dest["a"]["x"], 1);
  EXPECT_EQ(dest["a"]["y"], 2);
  EXPECT_EQ(dest["b"], 5);
  EXPECT_TRUE(log.has("serviceFunctions.deepMerge type not same"));
  EXPECT_EQ(dest["c"], 2);
  // The new table was put in by reference and not copied, so a later change to fresh is seen
  // through dest.
  fresh.set("n", 2);
  EXPECT_EQ(dest["d"]["n"], 2);
}

TEST(Reports, KeepTheLastLines) {
  LogRecorder recorder;
  // The reports are kept for the whole run, so lines of earlier tests would spoil the count.
  serviceFunctions::log().clear();
  SteppedClock clock(1000);
  for (int i = 1; i <= 250; ++i) serviceFunctions::print({"line", i, Value(), true});
  EXPECT_EQ(serviceFunctions::log().size(), 201);
  EXPECT_EQ(serviceFunctions::log()[201], "1000line250true");
  EXPECT_TRUE(getLoginFailType(3).starts_with("3: 1 1000line50true\r\n 2 "));
  serviceFunctions::log().clear();
  serviceFunctions::exception("misused");
  EXPECT_TRUE(recorder.has("EXCEPTION: misused"));
}
