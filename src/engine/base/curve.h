// How a change progresses over time: a curve maps the elapsed fraction of the time, 0 to 1, to the
// fraction of the change. All curves begin at 0 and end at 1; those named Back and Elastic leave
// that range in between.
#pragma once

#include <string_view>

using Curve = double (*)(double k);

namespace curve {

double defaultLine(double k);
double circleEaseIn(double k);
double circleEaseOut(double k);
double circleEaseInOut(double k);
double quadEaseIn(double k);
double quadEaseOut(double k);
double quadEaseInOut(double k);
double cubicEaseIn(double k);
double cubicEaseOut(double k);
double cubicEaseInOut(double k);
double sineEaseIn(double k);
double sineEaseOut(double k);
double sineEaseInOut(double k);
double expoEaseIn(double k);
double expoEaseOut(double k);
double expoEaseInOut(double k);
double quintEaseIn(double k);
double quintEaseOut(double k);
double quintEaseInOut(double k);
double easeInQuart(double k);
double easeOutQuart(double k);
double easeInOutQuart(double k);
double easeInBack(double k);
double easeOutBack(double k);
double easeInOutBack(double k);
double easeInElastic(double k);
double easeOutElastic(double k);
double easeInOutElastic(double k);
double easeInBounce(double k);
double easeOutBounce(double k);
double easeInOutBounce(double k);

// The curve of that name; null when there is none.
Curve byName(std::string_view name);

}  // namespace curve
