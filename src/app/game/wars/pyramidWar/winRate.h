#pragma once

#include <string>

#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/common/strings/utilText.h"

// A share of battles that were won, with one decimal: "45.6%".
inline std::string winRateText(double share) {
  return leftToRight(VornDAddPercentSign(string::format("%.1f", {share * 100})));
}
