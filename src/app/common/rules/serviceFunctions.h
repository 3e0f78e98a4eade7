// Rules that must match the server's (time, prices, ids, the map), and functions that reshape
// configuration tables.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/constdef/ids.h"
#include "engine/base/geometry.h"
#include "engine/base/value.h"

namespace serviceFunctions {

// ---- time (serviceFunctionsTime.cpp)
//
// Times are in seconds since 1970 in UTC; an omitted time is the server's current time. Weekdays
// run from 1 (Monday) to 7 (Sunday). The server's days begin at midnight in its own time zone, the
// device's days at the player's midnight.
using Time = std::optional<double>;

// The server's clock, on which every countdown runs.
double systemTime();
double getTodayZeroHourUTC(Time time = {});
double getTodayRemainTime();                    // seconds until the next midnight in UTC
double getTomorrowZeroHourUTC(Time time = {});  // the server's next midnight
int getWeekDay(double time);                    // from Monday (1), by the server's calendar
double getMondayZeroTime(double time);
// The start of the first day after that of `beginTime` that falls on the given weekday; nothing for
// an invalid weekday.
Time getNextWeekDayUTC(const Value& nextWeekDay, Time beginTime = {});
bool isSameDay(double time1, Time time2 = {});  // by the device's calendar
// Whether two times are on the same day on the server, or in a time zone `timezone` seconds east of
// UTC.
bool isSameDayByServerTimeZone(double time1, Time time2 = {}, Time timezone = {});
// The number of days between two times, by the device's calendar.
std::optional<int> differDays(Time time1, Time time2 = {});
// The device's midnight at which the day of `time` began, by default the current day.
double getCurDate(Time time = {});
double getWeehoursUTC();
bool isInWeehours();  // whether it is 0:00:00 in the device's time zone
bool isInSundayWeehours();
int getDeviceTimeZone();  // hours east of UTC, rounded up
// "(UTC+3) 2024-05-01 13:28:43"
std::string getServerTimeDesWithUtc(double time);

// ---- prices in gold (serviceFunctionsPrices.cpp)

double resConvertToGold(ResourceId resid, double rescount);
// The gold needed to skip `time` seconds of work.
double timeConvertToGold(double time, bool isArmy = false, bool isAllianceTech = false,
                         bool isMaterialFactory = false);
double refineryTimeCovertToGold(Time mTime);

// ---- texts in UTF-8 (serviceFunctionsText.cpp)

// The characters of a text.
Table convertStringToArray(const Value& input);
// The code point of the one character in `s`; nothing when it is malformed.
std::optional<int> utf8_decode(std::string_view s);
bool isEmojiCodePoint(int codePoint);
bool isEmojiChar(const Value& c);
bool isEnAlphabet(const Value& c);  // whether `c` contains an English letter
bool isArAlphabet(const Value& c);  // whether `c` is one letter of the Arabic block
bool isTrAlphabet(const Value& c);  // whether `c` is one accented Latin letter, as in Turkish
// Returns the text if it isn't empty and `matchFun` accepts all its characters, otherwise nothing.
std::optional<std::string> isMatchPerfectly(const Value& str,
                                            const Fn<bool(const std::string&)>& matchFun);
std::optional<std::string> isMatchEnAndNumPerfectly(const Value& str);
bool isMatchEnNumAndArPerfectly(const Value& str);
// Splits a text into its runs of English letters and digits.
Table formatStr2Table(std::string_view str);
enum class Vague { Different, Equal, Begins };
// Whether `origStr` equals `comStr`, or begins with it when case is ignored.
Vague vagueCompare(const Value& comStr, const Value& origStr);
// Splits a text at a separator, which is plain text and not a pattern.
Table split(const Value& szFullString, std::string_view szSeparator);

// ---- ids, choices and codes (serviceFunctionsIds.cpp)

// The gIDType of an id, or nothing.
std::optional<int> getIDType(const Value& id);
bool isArmyID(ArmyId armyId);
bool isTrapID(ArmyId armyid);
bool isResourceID(ResourceId resId);
// The id of the same troop at a war level, or `armyID` if there is none.
Value transformArmyID(const Value& armyID, int wlv);
void setRandomSeed(std::optional<double> num = {});
// A weighted random choice: the position of the chosen weight, counted from 1.
std::optional<int> randomItem(const Value& params);
// Convert a positive whole number to binary digits and back; `convertToInverse` flips the digits.
std::optional<std::string> convertToBinary(const Value& ten);
std::optional<std::string> convertTo32Binary(const Value& ten);
std::optional<double> convertToTen(const Value& two);
std::optional<std::string> convertToInverse(const Value& two);
// The player number, and a code of at least seven digits, both derived from a uid.
double calPidFromUid(PlayerId uid);
std::string create7NoRepeatNumber(PlayerId uid);
// Read configuration values: 10250 stands for 250 per mille, and 20250 for a plain 250.
int getPermillageValue(double v);
int getValue(double v);
// Rounds down. A number that is below a whole one only by a rounding error counts as that one.
double getIntPart(double x);
bool isNilOrZero(const Value& value);
bool isSameButNotNil(const Value& first, const Value& second);
struct ConditionResult {
  bool isMet = true;
  Value condValue, condKey;  // the value and the key of the condition that failed
  Table condition;
  explicit operator bool() const { return isMet; }
};
ConditionResult checkCondtion(const Table& condition);

// ---- map (serviceFunctionsMap.cpp)

struct MapRange {
  double startX = 0, startY = 0, endX = 0, endY = 0;
};
struct Hit {
  std::optional<Point> point;
  bool isParallel = false;
};
// Where two segments cross.
Hit getHitPoint(Point p1, Point p2, Point p3, Point p4);
// Whether a segment meets the rectangle's border.
bool lineIntersectRang(Point p1, Point p2, const MapRange& rang);
double lineSpace(double x1, double y1, double x2, double y2);
double getTwoPointDistance(double x1, double y1, double x2, double y2);
double getMapDistance(double x1, double y1, double x2, double y2);
// The distance from a point to a segment.
double pointToLine(double x1, double y1, double x2, double y2, double x0, double y0);
bool isPointSame(Point p1, Point p2);
int getMapObjSizeByMapType(int mapType);
double getMapKey(double x, double y);
Point getPosFromMapKey(double mapKey);
// "Kingdom#12"
std::string getKingdomFormatName(const Value& kingdomName, KingdomId kingdomId);

// ---- reshaping tables (serviceFunctionsTables.cpp)

using Order = Fn<bool(const Value&, const Value&)>;  // whether the first goes before the second
using Filter = Fn<bool(const Value& record, const Value& key)>;

// Cuts a flat list into records with the fields `keys`, in this order.
Table tableFormat(const Table& t, const std::vector<Key>& keys);
// Reads a flat list as key, value, key, value, …
Table tableFormatToMap(const Table& t);
// Arrange records by the values of two fields, by those of one field, and in lists of records that
// share a field's value. In `doubleKeyDictionary`, "TABLE_KEY" means the record's own key.
Table doubleKeyDictionary(const Table& formData, std::string_view first_prop,
                          std::string_view second_prop);
Table singleKeyDictionary(const Table& formData, std::string_view prop);
Table singleKeyList(const Table& formData, std::string_view prop, const Order& sortFunc = {});
Table tableFilter_list(const Table& formData, const Filter& filterFunc, const Order& sortFunc = {});
Table tableFilter_map(const Table& formData, const Filter& filterFunc, std::string_view prop);
// The first element that matches, or nothing.
Value tableSome(const Table& formData, const Filter& matchFunc);
Table mapConvertArrayAndSort(const Table& map, const Order& sortFun);
// Merges `src` into `dest`. Tables that `dest` lacks are shared, not copied.
void deepMerge(Table dest, const Table& src);

// ---- controllers and reports (serviceFunctionsTables.cpp)

// The player's controller of that name, or nothing.
Value getModule(std::string_view moduleName);
// Logs the arguments and keeps the line for the login report.
void print(const Args& args);
Table& log();
std::string getLoginFailType(const Value& failType);
// Logs a misuse with a stack trace, then returns.
void exception(std::string_view errorMessage);

}  // namespace serviceFunctions
