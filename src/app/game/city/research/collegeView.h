// The college: the categories of research, and below them the running research or, if there is
// none, two recommended technologies.
#pragma once

#include <span>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/game/city/research/collegeMainSingle.h"
#include "app/state/city/queueCtrl.h"
#include "engine/widgets/loadingBar.h"

class collegeView : public basePanel {
 public:
  // Updates everything on the screen.
  void initData(const Args& data) override;
  void updateLuckyDay();
  void onEnterPanel() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  // The categories in the order of their buttons.
  virtual std::span<const std::string_view> order() const;
  virtual void initUI() {}
  virtual void UIFit() {}

  Child<ScrollView> scroll_{this, "Top_Size_ScrollView"};
  Child<Node> panelResearching_{this, "Panel_Researching"};
  Child<Text> notice_{this, "Text_not_research_tip"};

 private:
  void showCollege();
  void showResearch();
  void showStudied();
  void showRecommended();
  void updateRcommendTech(Node& row, const std::optional<Table>& record, int index);
  void tick();
  void showOffer(const char* picture, const std::string& title);
  void btnSpeedUp();
  void btnStudyingNow();

  Child<Node> panelRecommend_{this, "Panel_Recommend"};
  Child<Text> title_{this, "Text_Recommend_Title"};
  Child<Text> luckyDes_{this, "Text_luckyDes"};
  Child<Button> speedUp_{this, "Button_speedUp"};
  Child<Text> speedUpText_{this, "Text_speedUp"};
  Child<Text> speedUpTime_{this, "Text_speedUp_time"};
  Child<Button> studyingNow_{this, "Button_studyingNow"};
  Child<Text> gold_{this, "Text_gold"};
  Child<LoadingBar> bar_{this, "LoadingBar_time"};
  std::vector<Handle<collegeMainSingle>> tableBtn_;
  int studied_ = 0;  // the technology under research
  std::string type_;
  std::optional<Queue> queue_;
  TimerId timer_ = 0, luckyTimer_ = 0;
  double studyingNowX_ = 0;
};
