// A row for a building that produces a resource, with a button that leads there.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/city/cityInfo/cityProduction.h"

class cityinfoResSingle : public basePanel {
 public:
  void showBuilding(const ResBuilding& building);
  void ctor(const Args& params) override;

 private:
  void showWork();
  void showOutput();
  void goThere();

  ResBuilding building_;
};
