// Passes accelerometer readings to named handlers. The sensor is only on while there are any.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/devices/accelerometer.h"

class shakeOffsetModule {
 public:
  // Receives the acceleration along each axis, in thousandths of gravity.
  using Handler = Fn<void(const Acceleration&)>;

  static shakeOffsetModule& getInstance();

  // Adds a handler, replacing one of the same name.
  void addHandl(Handler fun, std::string_view name);
  void delHandl(std::string_view name);
  void checkAndClean(std::string_view name);
  void clean() { callBackList.clear(); }
  void run();
  void stop();
  void setAccelerometerInterval(double seconds);
  // The layer in the running scene that holds the sensor, or null.
  AccelerometerLayer* getShackPanel();
  void caculateShack(const Acceleration& reading);
  void destroy();

 private:
  struct Entry {
    Handler fun;
    std::string name;
  };
  std::vector<Entry> callBackList;
};

void VornDAddShakeOffsetHandl(shakeOffsetModule::Handler handl, std::string_view funName);
void VornDDelShakeOffsetHandl(std::string_view funName);
