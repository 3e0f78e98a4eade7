// A technology in a list: its progress, the running research, or the button to begin it.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/allianceScience/technologyCard.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"

class technologyRow : public basePanel {
 public:
  // The clock of the technology under research runs while the row is on stage.
  Tab tabMain() override;
  Tab timeClock();
  void stopClock();

 protected:
  // The names of the nodes that differ between the layouts.
  struct Names {
    const char *icon, *name, *level, *recommended, *bar, *barText;
  };
  explicit technologyRow(const Names& names);

  void ctor(const Args& params) override;
  // Lets a tap on the area open the technology.
  void bindOpening(Node& area);
  virtual void researchAsked() {}

  void showTechnology(int lv);  // shows name, picture, level and mark
  void showResearchButton();    // shows the duration of the research, too
  void showResearching();       // shows a progress bar
  void showPoints(double have, double need);

  TechnologyCard singleData;
  Child<Button> studying_{this, "Button_studying"};
  Child<Text> researching_{this, "Text_Researching"};
  Child<Text> level_, barText_;
  Child<LoadingBar> bar_;

 private:
  void showTimeLeft(Context& clock);
  void startClock();

  Child<Text> name_;
  Child<Node> icon_, recommended_;
};
