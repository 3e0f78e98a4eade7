// The upper part of a resource's output: the totals, and a bar for each source.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"

class cityinfoResHead : public basePanel {
 public:
  // Shows the hourly output of the buildings alone, and the total with all bonuses.
  void showOutput(int resid, double base, double total);

  struct Source {
    const char *bar, *title;  // the end of the name of the bar's node, and a text key
    double curval;
  };
  // Shows each source as a share of `max`.
  void initProgressBar(const std::vector<Source>& sources, double max);
};
