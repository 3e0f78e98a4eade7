// The cutscene that a new player sees first: a city falls, and its people found another one. One
// timeline plays it, and the timeline's events start the advisers' lines, the flying stones and the
// marching soldiers. The player can skip it at any moment.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/facade/guide/guideDialogue.h"
#include "engine/layout/timeline.h"
#include "engine/pictures/sheetUse.h"
#include "engine/widgets/button.h"

class OpeningAnimation : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onCloseByReturnBtn() override { didFinish(); }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  void skipDialog();
  void play(int fromFrame);
  void playAnimation(Node& groupNode);
  void layGround();
  void onFrameEvent(const std::string& name, Node& node);

  // One line of a dialogue. `talk` calls `then` after the last line.
  struct Line {
    GuideLine line;
    int step = 0;  // the guide's step, reported when the previous line has ended
  };
  void talk(std::vector<Line> lines, Fn<void()> then);
  void showDialog1();
  void showText();
  void showDialog2();
  void showDialog3();
  void showMigrate(Node& cityNode);
  void didFinish();

  void actionPause() { main_->pause(); }
  void actionResume() { main_->resume(); }
  void playEFX1();
  void playEFX2();
  void stopEFX(std::string& path);
  void stopBGM();

  SheetUse soldiers_{"art/battle/soldiers"};
  Child<Node> stage_{this, "Panel_main"}, touch_{this, "Panel_touch"};
  Child<Button> skip_{this, "Button_skip"};
  Ref<Timeline> main_;
  Point cityCenter_;  // in world coordinates
  std::string firstSound_, secondSound_;
  bool isFinished_ = false;
};
