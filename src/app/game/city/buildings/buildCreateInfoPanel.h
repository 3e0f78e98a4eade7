// The panel in which the player builds on a free plot, upgrades a building, or unlocks a building
// or an area of the city. It lists the requirements; above it, the city shows the building.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/vBox.h"
#include "app/constdef/ids.h"
#include "app/game/city/buildings/buildCreateSingle.h"
#include "app/game/city/buildings/warLevelDial.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildingEntity.h"
#include "engine/scene/node.h"
#include "engine/widgets/scrollView.h"

class buildCreateInfoPanel : public touchBaseView {
 public:
  // `data` holds one of the tables described below, and its BUILD_OPERATE_TYPE.
  void initData(const Args& data) override;
  // ---- purposes of the panel; call one of these, then `show`
  // {buildID = {bid}, buildData, buildType = {buildType, buildIndex}}
  void initBuildData(const Table& info);
  // {bid, iid, index, buildEntity}; `index` is the building's slot
  void initUpgradeData(const Table& info);
  void initUnlockBuildData(const Table& info);
  void initUnlockData(int areaid);

  // Whether the panel was opened from the build list. The list then moves the city's camera back.
  void setFromCreate(bool isFromCreate) { isFromCreate_ = isFromCreate; }
  // With `isSkip`, the city stays at the building of `setBuildIndex` when the panel closes.
  // Otherwise it returns to its previous place.
  void setSkip(bool isSkip) { isSkip_ = isSkip; }
  void setBuildIndex(const Value& index) { curBuildIndex_ = index; }

  void resUpdate();
  Node* gameGuide_getTarget(std::string_view name, const Table& parameters = {}) override;
  // Whether the player has everything that the area costs. If not, offers what is missing.
  bool doCheckAreaUnlockGuide();
  void resCallback(const Table& data);
  void updateBgSize();

  void onMessageListener() override;
  void onEnterPanel() override;
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  // What prevents the work. If there are several obstacles, the last one found counts.
  enum BuildState {
    CAN_BUILD = 0,
    CANT_BY_BUILD = 1,
    CANT_BY_BUILDER = 2,
    CANT_BY_RES = 3,
    CANT_BY_TOOL = 4,
    NEED_BUY_BUILDER = 5,  // the second builder must be hired, or hired for longer
  };
  struct Work {
    Value bid, iid;  // no iid for a new building
    Ref<buildingEntity> buildEntity;
    BuildData buildData;
    int buildIndex = 0;  // the slot
    Value areaid;
    Value unlockedID;  // id of the next thing that upgrades unlock
  };
  // What differs between the kinds of work.
  using Self = buildCreateInfoPanel;
  struct WorkKind {
    int type;      // BUILD_OPERATE_TYPE
    int shopType;  // RESBUYVIEW_TYPE
    void (*showView)(Self&);
    void (*reload)(Self&);                  // reads the player's current resources
    void (*start)(Self&, int operateMode);  // `operateMode` has no effect on unlocking
    void (*startNow)(Self&) = nullptr;      // pays with gold; null if the work takes no time
  };
  static const WorkKind kWorkKinds[4];  // in buildCreateInfoWorks.cpp

  // ---- filling
  void load(int type, Work work);
  void resetLayout();
  void showBuildView();
  void showUpgradeView();
  void showUnlockView(const std::string& description);
  void showPrice();
  void showFreeTip();
  void setBuildBtnTouchEnable(bool isWanted);
  void layoutAll();
  Table upgradeInfo() const;
  int levelNow() const;
  bool hasBegun() const;
  void closeSoon();

  // ---- conditions
  struct Builders {
    int usable = 1;
    bool isSecondOwned = false;
  };
  Builders builders() const;
  Table screenQueueList();
  void initScroll();
  void reloadScroll();
  buildCreateSingle& addRow(int type, const Table& data, int index);
  void judgeBuilders();
  void placeList(int rowCount, double innerBefore, double percentBefore);
  void scrollSingleCallBack(const BuildCondition& record);
  void speedUpQueue(const Queue& queue);
  void goToBuilding(BuildingId bid);
  void buyItem(const Table& item);
  void buyBadges(const BuildCondition& record);
  Table costList() const;
  // The drawing group of the button that the guide points at. The group is drawn over the list,
  // which would otherwise clip the guide's finger.
  static constexpr int kGuideGroup = 301;
  void removeGuideFinger();
  void updateLuckyDay();
  void tickLuckyDay();

  // ---- actions
  void btnUpCallBack();
  void btnUpNowCallBack();
  void afterCastleGate(Fn<void()> goOn);
  void begin();
  void buyMissing();
  int modeOf(int mode) const;
  void build(int mode);
  void upgrade(int mode);
  void askBuildNow();
  void askUpgradeNow();
  void askNow(const char* question, const char* confirm, void (Self::*answered)(int));
  void buildNow(int answer);
  void upgradeNow(int answer);
  bool canPayNow() const;
  // Whether nothing is missing and the work takes no time.
  bool costsNothingNow() const { return isFree_ && isEnough_; }
  void resBuyCallBack();
  void unlockBuild();
  void unlockArea();
  void openBuilderSources(Fn<void()> hired);
  void LightBlink();
  void btnUnlockedCallBack();
  void reportWarBadgeNotEnough();

  // ---- benefits of the next level
  void initWarView();
  void showUnlockedInfo();
  void initUpgradeDes();

  Child<Node> bottom_{this, "Bottom_Panel"}, background_{this, "Image_bottomBg"};
  Child<Node> btns_{this, "Panel_btns"}, des_{this, "Panel_des"};
  Child<Node> scrollBg_{this, "Panel_scrollBg"};
  Child<ScrollView> scroll_{this, "ScrollView_up"};
  Child<Node> upgradeDes_{this, "Panel_upgradeDes"}, unlockInfo_{this, "Panel_unlockInfo"};
  Child<Text> description_{this, "Text_des"};
  Child<Text> nextLv_{this, "Text_nextLv"};
  Child<Node> line_{this, "Node_line"};
  Child<Button> up_{this, "Button_up"}, upNow_{this, "Button_upNow"};
  Child<Text> upText_{this, "Text_up"}, upTime_{this, "Text_upTime"};
  Child<Text> nowText_{this, "Text_upNow"}, goldNow_{this, "Text_goldNow"};
  Child<Node> timeIcon_{this, "Image_time"};
  Child<Text> luckyDay_{this, "Text_luckyDay"};
  Child<Node> war_{this, "Node_war"};
  Child<Button> help_{this, "Button_help"}, unlocked_{this, "Button_unlocked"};

  std::vector<vBox> boxes_;  // inner boxes come first, because outer ones need their sizes
  Work tableBuildInfo_;
  // A level that the player has ordered to be completed immediately. Until the server answers, the
  // panel still shows the costs of this level.
  struct AwaitedLevel {
    int bid = 0, iid = 0, lv = 0;
    bool operator==(const AwaitedLevel&) const = default;
  };
  AwaitedLevel awaited_;
  const WorkKind* kind_ = kWorkKinds;
  BuildState buildType_ = CAN_BUILD;
  bool isFree_ = false, isEnough_ = false;
  bool luckyDayIsOpen_ = false, guardianIsOpen_ = false;
  bool isFromCreate_ = false, isSkip_ = false;
  Value curBuildIndex_;
  Point upPlace_;
  double listHeight_ = 0;  // the list's height in the layout
  std::vector<Handle<buildCreateSingle>> rows_;
  std::vector<Ref<Node>> upgradeLines_;
  TimerId luckyTimer_ = 0;

  int needWarBadgeBuy_ = 0, needWarBadgeType_ = 0;
  Value needWarBadgeID_;

  int warLv_ = 0, warToLv_ = 0;
  double warCurPro_ = 0;
  std::optional<warLevelDial> warDial_;
};
