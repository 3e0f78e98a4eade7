/*
 * Draws random numbers and hands out running numbers. Each call of `VornDGetRandNum` first reseeds
 * the generator, mixing the device's clock with a fraction drawn from the generator's previous
 * state.
 */
#include "app/common/rules/chance.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "engine/base/value.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"

std::optional<int> VornDRandomItem(const Table& params) {
  return serviceFunctions::randomItem(params);
}

namespace {

void reseed() {
  std::string digits = numberText(deviceSeconds());
  // Reversing puts the fastest-changing digits first, so that the six kept differ from second to
  // second: 1700000123 gives 321000.
  std::reverse(digits.begin(), digits.end());
  double base = parseNumber(digits.substr(0, 6)).value_or(0);
  Random::seed(std::uint64_t(base * Random::fraction()));
}

}  // namespace

std::vector<double> VornDGetRandNum(int count, double minNum, std::optional<double> maxNum,
                                    bool needFloat) {
  reseed();
  // Drawn once per call, before the loop, so whole numbers stay whole steps apart even with the
  // fraction added.
  double shared = needFloat ? Random::fraction() : 0;
  std::vector<double> numbers;
  for (int i = 0; i < count; ++i) {
    // The bounds lose their fractions here: 2.9 counts as 2.
    double drawn = maxNum ? double(Random::whole((long long)minNum, (long long)*maxNum))
                          : Random::fraction() * minNum;
    numbers.push_back(drawn + shared);
  }
  return numbers;
}

int VornDGetUniqueNumber() {
  static int last = 0;
  return ++last;
}
