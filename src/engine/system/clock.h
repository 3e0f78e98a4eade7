// The device's time, its zone and the calendar. Tests replace the clock by one that they step.
#pragma once

#include <string>

class Clock {
 public:
  virtual ~Clock() = default;
  // Seconds since 1970-01-01 00:00 UTC, as the device has it.
  virtual double time() const = 0;
  // Seconds that only ever grow, from any beginning.
  virtual double steadyTime() const = 0;

  // The clock in use; `null` gives the device's back.
  static Clock& current();
  static void use(Clock* clock);
};

// A clock that stands still until it is stepped. While it lives, it is the client's clock.
class SteppedClock : public Clock {
 public:
  explicit SteppedClock(double time = 1700000000);
  ~SteppedClock() override;
  double time() const override { return time_; }
  double steadyTime() const override { return steady_; }
  void step(double seconds);
  // The device's time is put to another value, as a player may do; steady time isn't touched.
  void setTime(double time) { time_ = time; }

 private:
  Clock* before_;
  double time_;
  double steady_ = 0;
};

double deviceTime();
// Whole seconds.
double deviceSeconds();
double steadyTime();

// A moment's reading in a calendar.
struct CalendarDate {
  int year = 1970;
  int month = 1;
  int day = 1;
  int hour = 0;
  int min = 0;
  int sec = 0;
  int weekday = 1;  // 1 is Sunday
  int yearday = 1;
  bool isSummerTime = false;
};
CalendarDate deviceDate(double time);
CalendarDate utcDate(double time);
// The moment of a date in the device's zone; fields beyond their range are carried over.
double timeOfDate(const CalendarDate& date);

// A time by a strftime pattern in the device's zone, or in UTC when it begins with "!".
std::string formatTime(const std::string& pattern, double time);

// Another zone than the device's ("Europe/Paris", "UTC"); "" gives the device's back.
void setTimeZone(const std::string& name);
