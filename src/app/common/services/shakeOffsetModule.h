// The accelerometer hub: the sensor is on while anybody listens, and every reading goes to all the
// named handlers.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/devices/accelerometer.h"

class shakeOffsetModule {
 public:
  // Hears the axes in thousandths of gravity.
  using Handler = Fn<void(const Acceleration&)>;

  static shakeOffsetModule& getInstance();

  // Takes the place of a handler of the same name.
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
