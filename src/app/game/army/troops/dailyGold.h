// Work that is done at once for gold. The player is asked before the first one of each day; from
// then on only his gold is checked.
#pragma once

#include <string>
#include <string_view>

#include "engine/scene/view.h"

struct DailyGold {
  std::string_view key;  // the setting that holds when he last agreed
  std::string question;
  std::string buyTitle;
};
// The price may change while the question stands.
void spendGoldAtOnce(View& screen, const DailyGold& how, Fn<double()> price, Fn<void()> act);
