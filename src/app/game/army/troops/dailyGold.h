// Finishes work immediately for gold. The player is asked to confirm this only the first time each
// day.
#pragma once

#include <string>
#include <string_view>

#include "engine/scene/view.h"

struct DailyGold {
  std::string_view key;  // the setting that stores when the player last agreed
  std::string question;
  std::string buyTitle;
};
// `price` is called again while the question is open, because the price may change.
void spendGoldAtOnce(View& screen, const DailyGold& how, Fn<double()> price, Fn<void()> act);
