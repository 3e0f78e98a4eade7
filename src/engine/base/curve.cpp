/*
 * Computes easing curves as plain functions of the elapsed fraction k, without state, and finds
 * them by name. The In curves start slowly, and the Out curves are their mirror images that slow
 * down at the end. The InOut curves join both at k = 0.5, each squeezed into half the time and
 * half the height. None of them clamps k, so callers must keep it between 0 and 1.
 */
#include "engine/base/curve.h"

#include <cmath>

namespace curve {
namespace {

constexpr double kBack = 1.70158;  // the Back curves overshoot by a tenth
// Each half of easeInOutBack is scaled by 0.5; the larger factor makes up for that, so the
// overshoot stays at about a tenth.
constexpr double kBackInOut = kBack * 1.525;
// Makes one swing of the sine last 3 units of 10k, which is 0.3 of the time.
constexpr double kElastic = 2 * M_PI / 3;
// One swing lasts 4.5 units of 20k, or 0.225 of the time.
constexpr double kElasticInOut = 4 * M_PI / 9;
constexpr double kBounce = 7.5625;
constexpr double kBounceWidth = 2.75;

double pow2(double x) { return x * x; }
double pow3(double x) { return x * x * x; }
double pow4(double x) { return pow2(pow2(x)); }
double pow5(double x) { return pow4(x) * x; }

}  // namespace

double defaultLine(double k) { return k; }

double circleEaseIn(double k) { return 1 - std::sqrt(1 - k * k); }
double circleEaseOut(double k) { return std::sqrt(1 - pow2(k - 1)); }
double circleEaseInOut(double k) {
  // u runs from 0 to 2, so u < 1 is the first half of the time; the other InOut curves that use u
  // do the same.
  double u = 2 * k;
  if (u < 1) return -0.5 * (std::sqrt(1 - u * u) - 1);
  return 0.5 * (std::sqrt(1 - pow2(u - 2)) + 1);
}

double quadEaseIn(double k) { return k * k; }
double quadEaseOut(double k) { return -k * (k - 2); }
double quadEaseInOut(double k) {
  double u = 2 * k;
  if (u < 1) return 0.5 * u * u;
  double w = u - 1;
  // w starts again at 0 for the second half: k = 0.5 gives 0.5, and k = 1 gives -0.5 * (-1 - 1) =
  // 1.
  return -0.5 * (w * (w - 2) - 1);
}

double cubicEaseIn(double k) { return pow3(k); }
double cubicEaseOut(double k) { return pow3(k - 1) + 1; }
double cubicEaseInOut(double k) {
  double u = 2 * k;
  return u < 1 ? 0.5 * pow3(u) : 0.5 * (pow3(u - 2) + 2);
}

double sineEaseIn(double k) { return 1 - std::cos(k * M_PI / 2); }
double sineEaseOut(double k) { return std::sin(k * M_PI / 2); }
double sineEaseInOut(double k) { return -0.5 * (std::cos(M_PI * k) - 1); }

double expoEaseIn(double k) { return std::exp2(10 * (k - 1)); }
// The power never reaches 0: without the test, k = 1 would end at 1 - 1/1024, just short of the
// target.
double expoEaseOut(double k) { return k == 1 ? 1 : 1 - std::exp2(-10 * k); }
double expoEaseInOut(double k) {
  if (k == 0 || k == 1) return k;
  double u = 2 * k;
  return u < 1 ? 0.5 * std::exp2(10 * (u - 1)) : 0.5 * (2 - std::exp2(-10 * (u - 1)));
}

double quintEaseIn(double k) { return pow5(k); }
double quintEaseOut(double k) { return pow5(k - 1) + 1; }
double quintEaseInOut(double k) {
  double u = 2 * k;
  return u < 1 ? 0.5 * pow5(u) : 0.5 * (pow5(u - 2) + 2);
}

double easeInQuart(double k) { return pow4(k); }
double easeOutQuart(double k) { return 1 - pow4(1 - k); }
double easeInOutQuart(double k) { return k < 0.5 ? 8 * pow4(k) : 1 - pow4(2 - 2 * k) / 2; }

double easeInBack(double k) { return (kBack + 1) * pow3(k) - kBack * k * k; }
double easeOutBack(double k) { return 1 + (kBack + 1) * pow3(k - 1) + kBack * pow2(k - 1); }
double easeInOutBack(double k) {
  double u = 2 * k;
  if (u < 1) return 0.5 * (u * u * ((kBackInOut + 1) * u - kBackInOut));
  double w = u - 2;
  return 0.5 * (w * w * ((kBackInOut + 1) * w + kBackInOut) + 2);
}

double easeInElastic(double k) {
  // The wave is small but not 0 at the far end, so both ends are returned exactly.
  if (k == 0 || k == 1) return k;
  return -std::exp2(10 * k - 10) * std::sin((10 * k - 10.75) * kElastic);
}
double easeOutElastic(double k) {
  if (k == 0 || k == 1) return k;
  return std::exp2(-10 * k) * std::sin((10 * k - 0.75) * kElastic) + 1;
}
double easeInOutElastic(double k) {
  if (k == 0 || k == 1) return k;
  double w = 20 * k;
  double wave = std::sin((w - 11.125) * kElasticInOut);
  // The halves meet at w = 10, where the wave is -1 and both formulas give 0.5.
  return w < 10 ? -0.5 * std::exp2(w - 10) * wave : 0.5 * std::exp2(10 - w) * wave + 1;
}

double easeInBounce(double k) { return 1 - easeOutBounce(1 - k); }
double easeOutBounce(double k) {
  // Four parabolas of equal steepness, each reaching 1 where it hands over to the next. The added
  // constants are their lowest points, so the bounces get smaller. For k = 0.5, x is 1.375 and the
  // second one gives about 0.766.
  double x = k * kBounceWidth;
  if (x < 1) return kBounce * k * k;
  if (x < 2) return kBounce * pow2(k - 1.5 / kBounceWidth) + 0.75;
  if (x < 2.5) return kBounce * pow2(k - 2.25 / kBounceWidth) + 0.9375;
  return kBounce * pow2(k - 2.625 / kBounceWidth) + 0.984375;
}
double easeInOutBounce(double k) {
  double u = 2 * k;
  return u < 1 ? 0.5 - 0.5 * easeOutBounce(1 - u) : 0.5 + 0.5 * easeOutBounce(u - 1);
}

Curve byName(std::string_view name) {
  static constexpr struct {
    std::string_view name;
    Curve curve;
  } kCurves[] = {
#define CURVE(name) {#name, name}
      CURVE(defaultLine),   CURVE(circleEaseIn),   CURVE(circleEaseOut),   CURVE(circleEaseInOut),
      CURVE(quadEaseIn),    CURVE(quadEaseOut),    CURVE(quadEaseInOut),   CURVE(cubicEaseIn),
      CURVE(cubicEaseOut),  CURVE(cubicEaseInOut), CURVE(sineEaseIn),      CURVE(sineEaseOut),
      CURVE(sineEaseInOut), CURVE(expoEaseIn),     CURVE(expoEaseOut),     CURVE(expoEaseInOut),
      CURVE(quintEaseIn),   CURVE(quintEaseOut),   CURVE(quintEaseInOut),  CURVE(easeInQuart),
      CURVE(easeOutQuart),  CURVE(easeInOutQuart), CURVE(easeInBack),      CURVE(easeOutBack),
      CURVE(easeInOutBack), CURVE(easeInElastic),  CURVE(easeOutElastic),  CURVE(easeInOutElastic),
      CURVE(easeInBounce),  CURVE(easeOutBounce),  CURVE(easeInOutBounce),
#undef CURVE
  };
  // The match is exact, including upper and lower case.
  for (const auto& c : kCurves)
    if (c.name == name) return c.curve;
  return nullptr;
}

}  // namespace curve
