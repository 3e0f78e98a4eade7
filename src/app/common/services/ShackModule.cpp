#include "app/common/services/ShackModule.h"

#include <cmath>

#include "app/common/services/shakeOffsetModule.h"

namespace {

constexpr double kShake = 1800;  // in thousandths of gravity; a phone at rest feels 1000
constexpr double kRest = 1;      // minimum seconds between two shakes

std::string handlerName(std::string_view className) {
  return "ShackModule:" + std::string(className);
}

}  // namespace

void ShackModule::init(Fn<void()> handl, std::string_view className) {
  VornDAddShakeOffsetHandl(
      [handl, last = -kRest](const Acceleration& reading) mutable {
        double force = std::hypot(reading.x, reading.y, reading.z);
        if (force < kShake || reading.timestamp - last < kRest) return;
        last = reading.timestamp;
        handl();
      },
      handlerName(className));
}

void ShackModule::remove(std::string_view className) {
  VornDDelShakeOffsetHandl(handlerName(className));
}

void VornDShackON(View& target, Fn<void()> handl, const Value&) {
  ShackModule::init(std::move(handl), target.className());
}
void VornDShackOFF(View& target) { ShackModule::remove(target.className()); }
