/*
 * Supplies the time through one replaceable clock and converts it to and from calendar dates and
 * text. The free functions ask Clock::current() each time, so a clock put in use takes effect at
 * once. The date functions work on a time passed in and on the process's time zone, which
 * setTimeZone changes for all of them.
 */
#include "engine/system/clock.h"

#include <chrono>
#include <cmath>
#include <cstdlib>
#include <ctime>

namespace {

class DeviceClock : public Clock {
 public:
  double time() const override { return seconds(std::chrono::system_clock::now()); }
  // This clock runs on while the device sleeps, so that countdowns are right when the player comes
  // back.
  double steadyTime() const override {
#ifdef CLOCK_BOOTTIME
    std::timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
#else
    return seconds(std::chrono::steady_clock::now());
#endif
  }

 private:
  template <class T>
  static double seconds(T time) {
    return std::chrono::duration<double>(time.time_since_epoch()).count();
  }
};

Clock* inUse = nullptr;

std::tm fieldsOf(double time, bool isUtc) {
  // Rounds down rather than towards zero: -0.5 belongs to second -1, the last one of 1969 in UTC.
  std::time_t seconds = std::time_t(std::floor(time));
  std::tm fields{};
  isUtc ? gmtime_r(&seconds, &fields) : localtime_r(&seconds, &fields);
  return fields;
}

CalendarDate dateOf(const std::tm& fields) {
  // The C fields count years from 1900 and months, weekdays and days of the year from 0, so Sunday
  // turns from 0 into 1.
  return {fields.tm_year + 1900, fields.tm_mon + 1,  fields.tm_mday,
          fields.tm_hour,        fields.tm_min,      fields.tm_sec,
          fields.tm_wday + 1,    fields.tm_yday + 1, fields.tm_isdst > 0};
}

}  // namespace

Clock& Clock::current() {
  static DeviceClock device;
  return inUse ? *inUse : device;
}

void Clock::use(Clock* clock) { inUse = clock; }

// Remembers the clock in use before replacing it, so stepped clocks can be nested; they must end
// in reverse order, or a dead one would be put back in use.
SteppedClock::SteppedClock(double time) : before_(inUse), time_(time) { use(this); }
SteppedClock::~SteppedClock() { use(before_); }

void SteppedClock::step(double seconds) {
  time_ += seconds;
  steady_ += seconds;
}

double deviceTime() { return Clock::current().time(); }
double deviceSeconds() { return std::floor(deviceTime()); }
double steadyTime() { return Clock::current().steadyTime(); }

CalendarDate deviceDate(double time) { return dateOf(fieldsOf(time, false)); }
CalendarDate utcDate(double time) { return dateOf(fieldsOf(time, true)); }

double timeOfDate(const CalendarDate& date) {
  std::tm fields{};
  fields.tm_year = date.year - 1900;
  fields.tm_mon = date.month - 1;
  fields.tm_mday = date.day;
  fields.tm_hour = date.hour;
  fields.tm_min = date.min;
  fields.tm_sec = date.sec;
  // Lets mktime work out whether summer time applies; the date's own isSummerTime, weekday and
  // yearday aren't read.
  fields.tm_isdst = -1;
  return double(std::mktime(&fields));
}

std::string formatTime(const std::string& pattern, double time) {
  bool isUtc = pattern.starts_with('!');
  // Adds 1 for UTC, which skips the "!".
  const char* format = pattern.c_str() + isUtc;
  if (!*format) return {};
  std::tm fields = fieldsOf(time, isUtc);
  std::string text(64, '\0');
  // An empty result may be correct ("%p" in some locales), so the text only grows up to a limit.
  constexpr std::size_t longest = 4096;
  std::size_t length = 0;
  // strftime returns 0 when the text doesn't fit, so the room doubles from 64 up to 4096, the last
  // size tried.
  while (!(length = std::strftime(text.data(), text.size(), format, &fields)) &&
         text.size() < longest) {
    text.resize(text.size() * 2);
  }
  text.resize(length);
  return text;
}

void setTimeZone(const std::string& name) {
  // Both statics are filled on the first call, before TZ is changed below; later calls would read
  // the zone set here instead of the device's.
  static const bool isSet = std::getenv("TZ") != nullptr;
  static const std::string device = isSet ? std::getenv("TZ") : "";
  if (name.empty() && !isSet) {
    unsetenv("TZ");
  } else {
    setenv("TZ", name.empty() ? device.c_str() : name.c_str(), 1);
  }
  tzset();
}
