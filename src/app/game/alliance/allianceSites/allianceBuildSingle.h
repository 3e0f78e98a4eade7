// A mine among the alliance's buildings: whether it can be built, its progress, and a link to its
// place on the map.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/timerLabel.h"
#include "app/state/world/allianceBuild.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

class allianceBuildSingle : public basePanel {
 public:
  void initData(const Args& data) override;  // the mine
  Tab tabMain() override;

 protected:
  void ctor(const Args& params) override;
  virtual void showGray(bool isGray);
  virtual void showBarred(const std::string& text);  // shows why the mine can't be built
  virtual void showFree();
  virtual void showLifeTime(double seconds);

  AllianceMine tableSingleData_;
  Child<Image> picture_{this, "Image_build"};
  Child<Text> des_{this, "Text_des"};
  Child<Node> info_{this, "Button_info"};
  Child<Button> build_{this, "Button_build"};
  Handle<timerLabel> time_;

 private:
  void reset();
  void showPlaced();
  void showWork();
  void goThere();
  void build();
  void place();
  void explain();
};
