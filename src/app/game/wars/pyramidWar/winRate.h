#pragma once

#include <string>

#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/common/strings/utilText.h"

// The share of battles won, with one decimal: "45.6%".
inline std::string winRateText(double share) {
  return leftToRight(VornDAddPercentSign(string::format("%.1f", {share * 100})));
}
