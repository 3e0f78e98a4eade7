#include "app/common/rules/calendar.h"

#include <algorithm>
#include <filesystem>

#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/ascii.h"
#include "app/constdef/dayPeriodDef.h"
#include "engine/base/value.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"

CalendarDate VornDTimeToDate(std::optional<double> time) {
  return deviceDate(time.value_or(deviceSeconds()));
}

CalendarDate VornDNowDate() { return VornDTimeToDate(); }
double VornDDateToTime(const CalendarDate& date) { return timeOfDate(date); }
CalendarDate VornDIgnoreTimeZoneToDate(double time) { return utcDate(time); }

int VornDGetDayPeriod() {
  int hour = VornDNowDate().hour;
  if (hour < 4 || hour >= 20) return gDay::DAY_NIGHT;
  if (hour < 6) return gDay::DAY_DAWN;
  return hour < 18 ? gDay::DAY_TIME : gDay::DAY_DUSK;
}

namespace {

// The last six digits of the time, the last one first, times a random fraction.
void reseed() {
  std::string digits = numberText(deviceSeconds());
  std::reverse(digits.begin(), digits.end());
  double base = parseNumber(digits.substr(0, 6)).value_or(0);
  Random::seed(std::uint64_t(base * Random::fraction()));
}

}  // namespace

std::vector<double> VornDGetRandNum(int count, double minNum, std::optional<double> maxNum,
                                    bool needFloat) {
  reseed();
  double shared = needFloat ? Random::fraction() : 0;
  std::vector<double> numbers;
  for (int i = 0; i < count; ++i) {
    double drawn = maxNum ? double(Random::whole((long long)minNum, (long long)*maxNum))
                          : Random::fraction() * minNum;
    numbers.push_back(drawn + shared);
  }
  return numbers;
}

bool VornDGetIsWindows() { return std::filesystem::path::preferred_separator == '\\'; }

namespace {

// Whether a dot and at least one letter or digit, and nothing else, end the name there.
bool isExtension(std::string_view name, std::size_t dot) {
  return dot != name.npos && dot + 1 < name.size() &&
         std::all_of(name.begin() + long(dot) + 1, name.end(), ascii::isLetterOrDigit);
}

}  // namespace

std::string VornDStripExtension(std::string_view filename) {
  std::size_t dot = filename.rfind('.');
  bool isStripped = dot != 0 && isExtension(filename, dot);
  return std::string(isStripped ? filename.substr(0, dot) : filename);
}

std::optional<std::string> VornDGetFileName(std::string_view filename, bool isWindows) {
  std::size_t at = filename.rfind(isWindows ? '\\' : '/');
  if (at == filename.npos) return std::string(filename);
  std::string_view last = filename.substr(at + 1);
  bool isName = isWindows ? isExtension(last, last.rfind('.'))
                          : !last.empty() && ascii::isLetterOrDigit(last.back());
  if (at == 0 || !isName) return std::nullopt;
  return std::string(last);
}

int VornDTodayLeftSeconds() {
  constexpr long long day = 24 * 60 * 60;
  long long now = (long long)(serviceFunctions::systemTime()) + gZeroTimeZoneDiffTime();
  return int(day - now % day);
}

double VornDGetSocketTime() { return deviceTime(); }
