// A category of research: its tree, and a strip that shows the running research, whatever its
// category is.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/city/research/collegeScrollView.h"
#include "engine/widgets/loadingBar.h"

class collegeStudyingView : public basePanel {
 public:
  void initData(const Args& data) override;  // the category
  void jumpToTechnologyByID(TechnologyId tid);
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  virtual void placeTree();

  Handle<collegeScrollView> tree_;

 private:
  void showStatus();
  void moveStatus();
  void tick();
  void showButton(const char* picture, const std::string& title);
  void btnSpeed();

  Child<Node> status_{this, "Item_Study_Status"};
  Child<Button> speed_{this, "Button_Speed"};
  Child<Text> time_{this, "Text_Time_INfo"};
  Child<LoadingBar> bar_{this, "LoadingBar_1"};
  double statusY_ = 0;  // y of the strip while it is shown
  bool isMoving_ = false, isFree_ = false;
  TimerId timer_ = 0;
};
