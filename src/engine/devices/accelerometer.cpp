/*
 * Polls the accelerometer with a repeating timer that exists only while the layer is enabled and
 * there is a sensor. Both setters go through `listen`, which replaces the timer, and each tick
 * hands its reading to `hear`, which drops it while the node is off the stage.
 */
#include "engine/devices/accelerometer.h"

#include <SDL.h>

#include "engine/system/clock.h"

namespace {

// Null on devices without a sensor, such as most desktops.
SDL_Sensor* sensor() {
  // The search runs once, on the first call, and its result is kept, even a null one.
  static SDL_Sensor* found = [] {
    SDL_InitSubSystem(SDL_INIT_SENSOR);
    for (int i = 0; i < SDL_NumSensors(); ++i) {
      if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL) return SDL_SensorOpen(i);
    }
    return static_cast<SDL_Sensor*>(nullptr);
  }();
  return found;
}

}  // namespace

void AccelerometerLayer::setAccelerometerEnabled(bool isEnabled) {
  if (isEnabled_ == isEnabled) return;
  isEnabled_ = isEnabled;
  listen();
}

void AccelerometerLayer::setAccelerometerInterval(double seconds) {
  interval_ = seconds;
  listen();
}

void AccelerometerLayer::hear(const Acceleration& reading) {
  if (isEnabled_ && isOnStage()) listener_(reading);
}

void AccelerometerLayer::listen() {
  cancel(timer_);
  timer_ = 0;
  if (!isEnabled_ || !sensor()) return;
  timer_ = every(interval_, [this](double) {
    float axes[3] = {};
    SDL_SensorUpdate();
    // A nonzero result means failure: the tick is skipped rather than reported as zeros.
    if (SDL_SensorGetData(sensor(), axes, 3)) return;
    hear({axes[0] / SDL_STANDARD_GRAVITY, axes[1] / SDL_STANDARD_GRAVITY,
          axes[2] / SDL_STANDARD_GRAVITY, steadyTime()});
  });
}
