// The editor that opens below an entry of the alliance's settings.
#pragma once

#include "app/common/panels/basePanel.h"

class settingsEditor : public basePanel {
 public:
  virtual double getSingleH() const { return node().at("Panel_size").height(); }
};
