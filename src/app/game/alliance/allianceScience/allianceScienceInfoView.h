// Where members give resources or gold to a technology that still lacks stars.
#pragma once

#include <optional>

#include "app/common/panels/touchBaseView.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "engine/base/scheduler.h"
#include "engine/scene/secondTap.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class allianceScienceInfoView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& scienceData) override;  // an AllianceTechnology
  void onExitPanel() override;
  Tab tabMain() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

  void refreshView();

 private:
  struct Full {
    bool isFull;  // takes no more donations
    int maxLv;
  };
  Full isDonateFull() const;

  // ---- contents of the screen
  void refreshData();
  void showPublic();
  void showCosts();
  void showEffects();
  void refreshProgress();
  void updateQueue();
  void refreshCdTime();
  Tab tabDonateCdTime();
  void initRecommend();
  void setRecommend();
  void bindDetail(const char* button, const char* icon, Fn<std::string()> title,
                  Fn<std::string()> text);

  // ---- donations
  void donateClicked(int type, bool atRelease);  // gAScienceDonateNewType
  bool doIronDonate(bool atRelease);
  bool doGoldDonate(bool atRelease);
  bool isUnseen(Button& button);
  bool canDonate() const;
  bool donateBtnCallBack(int type);
  Tab tabDonate(int type);
  void onRefreshDonateSuccess();
  void showFull();

  // ---- the effects after a donation (allianceScienceInfoEffects.cpp)
  void danteCrit(const Table& data);
  Tab tabShowCritAni(double critPoint);
  void contributeEffect(const Table& data);
  void runDoubleAnimation(int bType);
  void runProgress();

  AllianceTechnology tableScienceData;
  int donateCount = 0;      // donations left
  int donateGlodCount = 1;  // the number of the next gold donation
  bool isReq = false;       // a donation hasn't been answered yet
  bool isFirstOpen = true;  // until the first donation
  const std::optional<Point> openedBy_ = lastTap();
  const double openedAt_ = Scheduler::main().time();

  Child<Button> donate_{this, "Button_donate"}, gold_{this, "Button_gold"},
      recommend_{this, "Button_recommend"};
  Child<Text> time_{this, "Text_time"};
  Child<Node> timeBg_{this, "Panel_timeBg"}, tip_{this, "Panel_Tip"};
};
