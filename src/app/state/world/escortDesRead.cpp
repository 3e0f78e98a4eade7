#include "app/state/world/escortDesRead.h"

#include <algorithm>

namespace {
constexpr int kBestCart = 5;
}

std::string escortDesRead::getCarName(const Value& cartLv) {
  return "escort_cart_name_" + std::to_string(std::clamp(cartLv.integer(), 1, kBestCart));
}
