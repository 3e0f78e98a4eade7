#include <algorithm>
#include <cmath>

#include "app/common/rules/playerHooks.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/logger.h"
#include "app/common/strings/utilText.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/wholeDefine.h"
#include "engine/base/log.h"
#include "engine/system/digest.h"

namespace {

constexpr int kWarLevelIds = 10000000;  // where the ids of the first war level begin
constexpr int kIdsOfAWarLevel = 1000;   // the number of ids for each war level

std::optional<double> lastSeed;

std::string digitsOf(long long number) {
  std::string digits;
  for (; number > 0; number /= 2) digits.insert(digits.begin(), char('0' + number % 2));
  return digits;
}

// Inverts the binary digits of the number, from its highest set digit down.
long long invertedDigits(long long number) {
  long long power = 1;
  while (power <= number) power *= 2;
  return power - 1 - number;
}

// The uid as a number, or 0 if it is invalid.
long long uidOf(PlayerId uid) {
  constexpr double kGreatest = 1e15;
  double number = uid.num();
  return number > 0 && number < kGreatest ? (long long)number : 0;
}

// Reads a value such as 10250: the digits above the last four are its kind.
int valueOfKind(int kind, double v, const char* who) {
  constexpr int kKindUnit = 10000;
  if (std::floor(v / kKindUnit) == kind) return int(v - double(kind) * kKindUnit);
  logError(std::string(who) + " valueType is error v=" + numberText(v));
  return 0;
}

bool isBinary(std::string_view digits, const char* who) {
  if (digits.find_first_not_of("01") == digits.npos) return true;
  Log::i("serviceFunctions." + std::string(who) + ": not 0 or 1");
  return false;
}

}  // namespace

std::optional<int> serviceFunctions::getIDType(const Value& id) {
  if (id.isNothing()) return std::nullopt;
  double number = id.num();
  const IdRange* range = std::upper_bound(std::begin(ID_RANGE), std::end(ID_RANGE), number,
                                          [](double n, const IdRange& r) { return n < r.START; });
  if (range == std::begin(ID_RANGE) || number > (--range)->END) {
    Log::i("invalid id:", "%s", {id});
    return std::nullopt;
  }
  return range->IDTYPE == gIDType::PACKAGE_TWO ? std::nullopt : std::optional(range->IDTYPE);
}

bool serviceFunctions::isArmyID(ArmyId armyId) {
  int id = armyIdBelowWarLevels(armyId.integer());
  return id >= eArmyIdRange[gArmyClass::infantry].min &&
         id <= eArmyIdRange[gArmyClass::charists].max;
}

bool serviceFunctions::isTrapID(ArmyId armyid) { return armyid.num() > 800 && armyid.num() <= 899; }

bool serviceFunctions::isResourceID(ResourceId resId) {
  constexpr int kResources[] = {gIDDef::FOOD,        gIDDef::WOOD,      gIDDef::IRON,
                                gIDDef::MITHRIL,     gIDDef::STEEL,     gIDDef::CRYSTAL,
                                gIDDef::FOOD_SAFE,   gIDDef::WOOD_SAFE, gIDDef::IRON_SAFE,
                                gIDDef::MITHRIL_SAFE};
  return std::find(std::begin(kResources), std::end(kResources), resId.num()) !=
         std::end(kResources);
}

Value serviceFunctions::transformArmyID(const Value& armyID, int wlv) {
  constexpr double kNone = -1;
  double id = armyID.num(kNone);
  if (id == kNone || wlv < 1) return armyID;
  double candidate = kWarLevelIds + (wlv - 1.0) * kIdsOfAWarLevel + std::fmod(id, kIdsOfAWarLevel);
  if (!isArmyID(candidate)) return armyID;
  Log::d("army log:", "serviceFunctions.transformArmyID  oldArmyID(%s) -> newArmyID(%s), wlv(%s)",
         {armyID, candidate, wlv});
  return candidate;
}

void serviceFunctions::setRandomSeed(std::optional<double> num) {
  if (!num) {
    std::string digits = numberText(std::floor(systemTime()));
    std::reverse(digits.begin(), digits.end());
    num = parseNumber(digits.substr(0, 6));  // the digits that change most
  }
  lastSeed = num.value_or(0);
  Random::seed(std::uint64_t((long long)*lastSeed));
}

std::optional<int> serviceFunctions::randomItem(const Value& params) {
  constexpr double kUnit = 10000;  // lets weights be fractions
  Table weights = params.table();
  if (weights.size() == 0) return std::nullopt;
  if (!lastSeed) setRandomSeed();
  double sum = 0;
  std::vector<double> bounds;
  for (const Value& weight : weights.values()) bounds.push_back((sum += weight.num()) * kUnit);
  long long last = (long long)bounds.back();
  if (last < 1) return 0;
  double drawn = double(Random::whole(1, last));
  return int(std::lower_bound(bounds.begin(), bounds.end(), drawn) - bounds.begin()) + 1;
}

std::optional<std::string> serviceFunctions::convertToBinary(const Value& ten) {
  double number = ten.isNumber() ? ten.num() : 0;
  if (!(number > 0 && number < 9e18) || number != std::floor(number)) return std::nullopt;
  return digitsOf((long long)number);
}

std::optional<std::string> serviceFunctions::convertTo32Binary(const Value& ten) {
  constexpr std::size_t kDigits = 32;
  std::optional<std::string> digits = convertToBinary(ten);
  if (!digits) return std::nullopt;
  std::string padded = std::string(kDigits, '0') + *digits;
  padded.erase(0, padded.size() - kDigits);
  Log::d("two=", "%s", {padded});
  return padded;
}

std::optional<double> serviceFunctions::convertToTen(const Value& two) {
  std::string_view digits = two.view();
  if (digits.empty() || !isBinary(digits, "convertToTen")) return std::nullopt;
  double number = 0;
  for (char digit : digits) number = number * 2 + (digit - '0');
  return number;
}

std::optional<std::string> serviceFunctions::convertToInverse(const Value& two) {
  if (two.view().empty() || !isBinary(two.view(), "convertToInverse")) return std::nullopt;
  std::string digits = two.text();
  for (char& digit : digits) digit = digit == '0' ? '1' : '0';
  return digits;
}

double serviceFunctions::calPidFromUid(PlayerId uid) {
  constexpr long long kGreatUids = 10000000;
  long long u = uidOf(uid);
  bool isGreat = u > kGreatUids;
  long long start = isGreat ? 1000000000 : 10000000;
  std::string number = std::to_string(invertedDigits(start * (u % 10 + 1) + u));
  if (isGreat && number.size() < 11) number.insert(0, 11 - number.size(), '9');
  if (number.size() == 7) number.insert(0, 1, '9');
  return parseNumber(number).value_or(0);
}

std::string serviceFunctions::create7NoRepeatNumber(PlayerId uid) {
  long long u = uidOf(uid);
  long long start = u >= 10000000 ? 10000000000 : u >= 1000000 ? 100000000 : 1500000 * (u % 10 + 1);
  std::string code = std::to_string(invertedDigits(start + u));
  if (u >= 1000000) return code;
  if (code.size() < 6) code.insert(0, 6 - code.size(), '0');
  return code.size() == 6 ? "9" + code : code;
}

int serviceFunctions::getPermillageValue(double v) {
  return valueOfKind(1, v, "getPermillageValue");
}

int serviceFunctions::getValue(double v) { return valueOfKind(2, v, "getValue"); }

double serviceFunctions::getIntPart(double x) {
  constexpr double kLost = 0.000001;
  return std::ceil(x) - x < kLost ? std::ceil(x) : std::floor(x);
}

bool serviceFunctions::isNilOrZero(const Value& value) { return value.isNothing() || value == 0; }

bool serviceFunctions::isSameButNotNil(const Value& first, const Value& second) {
  return !isNilOrZero(first) && !isNilOrZero(second) && first == second;
}

serviceFunctions::ConditionResult serviceFunctions::checkCondtion(const Table& condition) {
  auto holds = [](int key, double wanted) {
    if (key == gConditionType::CASTLE_LEVEL) return wanted <= playerHooks().castleLevel();
    if (key != gConditionType::VIP_LEVEL && key != gConditionType::VIP_LEVEL_AND_ACTIVE)
      return true;
    std::optional<int> level = playerHooks().vipLevel();
    return level && *level >= wanted;
  };
  for (const Value& c : condition.values()) {
    Value key = c["condKey"], value = c["condValue"];
    if (!holds(key.integer(), value.num())) return {false, value, key, condition};
  }
  return {};
}
