// The device's time, its zone and the calendar. Tests replace the clock with one that they step.
#pragma once

#include <string>

class Clock {
 public:
  virtual ~Clock() = default;
  // Seconds since 1970-01-01 00:00 UTC, according to the device.
  virtual double time() const = 0;
  // Seconds since an arbitrary moment; they never decrease.
  virtual double steadyTime() const = 0;

  // The clock in use. `use(nullptr)` restores the device's own.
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
  // Changes the device's time, as a player may do, but not the steady time.
  void setTime(double time) { time_ = time; }

 private:
  Clock* before_;
  double time_;
  double steady_ = 0;
};

double deviceTime();
// The device's time in whole seconds.
double deviceSeconds();
double steadyTime();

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

// Formats a time by a strftime pattern, in the device's zone or, if the pattern begins with "!", in
// UTC.
std::string formatTime(const std::string& pattern, double time);

// Sets a time zone such as "Europe/Paris" or "UTC"; "" restores the device's own.
void setTimeZone(const std::string& name);
