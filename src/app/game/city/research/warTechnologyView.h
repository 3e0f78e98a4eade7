// The war academy: its tree, and the progress of its research.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/game/city/research/warTechnologyScrollView.h"
#include "app/state/city/queueCtrl.h"

class warTechnologyView : public basePanel {
 public:
  void initData(const Args& data) override {}
  void jumpToTechnologyByID(TechnologyId tid);
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;
  void onEnterPanel() override;

  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  virtual void placeTree();
  virtual void uiFit() {}

  Handle<warTechnologyScrollView> tree_;
  Child<Text> des_{this, "Text_des"};

 private:
  void updateStudy();
  void openTimeUp();
  void openDetails();

  Child<Node> header_{this, "Bottom_Node"};
  Handle<commonProgressBar> bar_;
  int studied_ = 0;
  std::string type_;
  std::optional<Queue> queue_;
  TimerId timer_ = 0;
};
