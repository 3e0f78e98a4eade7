// The upper part of a resource's output: its sums, and a bar for everything that adds to them.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"

class cityinfoResHead : public basePanel {
 public:
  // What the buildings yield in an hour by themselves, and in all.
  void showOutput(int resid, double base, double total);

  struct Source {
    const char *bar, *title;  // the end of the bar's name, and a text's key
    double curval;
  };
  // Each as a share of `max`.
  void initProgressBar(const std::vector<Source>& sources, double max);
};
