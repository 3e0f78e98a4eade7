// How the auction's lists describe items and times.
#pragma once

#include <string>

#include "app/common/language/directionMarks.h"
#include "app/common/language/timeText.h"
#include "app/state/overall/publicRead.h"

namespace auctionText {

inline std::string item(int id, int count) {
  return publicRead::getName(id) + _q("x") + std::to_string(count);
}
inline std::string time(double serverTime) {
  return VornDConvertTimeToDate(serverTime, false, true, true);
}

}  // namespace auctionText
