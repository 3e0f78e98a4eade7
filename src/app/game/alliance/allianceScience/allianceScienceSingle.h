// A technology's card in an unfolded group of the list.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/alliance/allianceScience/technologyRow.h"
#include "engine/widgets/scrollView.h"

class allianceScienceSingle : public technologyRow {
 public:
  allianceScienceSingle();
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& card) override;  // a TechnologyCard

  // Sets the list around the card, which shows a loading mark while a research is being requested.
  void setScroll(ScrollView* scroll) { scroll_ = Weak<ScrollView>(scroll); }
  void singleHeightUpdateCallBack(Fn<void()> handle) { handle_ = std::move(handle); }
  static constexpr double getSingleH() { return 130; }
  Node* getGuideBtn() { return &node().at("Panel_touch"); }
  void setBgTextureRecommend();
  bool shows(ScienceId technologyId) { return singleData.data().id() == technologyId.num(); }

 protected:
  void researchAsked() override;

 private:
  void updateView();
  void updateProgressState(int level);
  void setColorState(bool isOpened, bool isFullLevel);
  void reload(ScienceId id, bool isHeightTold);

  std::optional<int> oldLv;  // when last shown
  Weak<ScrollView> scroll_;
  Fn<void()> handle_;
  Child<Button> donate_{this, "Button_Donate"};
  Child<Node> notice_{this, "Text_notice"}, barBg_{this, "Image_barBg"};
};
