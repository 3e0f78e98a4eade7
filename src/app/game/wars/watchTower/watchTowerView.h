// The watch tower: all marches towards the player. Only rows near the visible part have nodes, and
// changes in quick succession are shown together.
#pragma once

#include <memory>
#include <string>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/game/wars/watchTower/watchTowerData.h"
#include "app/game/wars/watchTower/watchTowerSingle.h"
#include "engine/widgets/button.h"
#include "engine/widgets/windowedList.h"

class watchTowerView : public basePanel, public WatchTowerOwner {
 public:
  // The name of an object on the map, by its kind (gMapObjTypeDef), sub-kind and id.
  static std::string reOutDoor(const Value& mapID, const Value& subID, ObjId objId = {});

  using basePanel::initData;
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void refreshByData() override;
  void refreshSinggleByData(const WatchTowerRow& row) override;

  void initData();
  void refreshView();
  void refreshData();
  void updateScrollSize();
  void scrollEventCallBack();
  bool needRefresh();
  void openTimeUp(double seconds);
  double offset() const { return -list_->innerPosition().y; }

  void showLevel();
  void showIgnoreButton();
  void showRaid();
  void btnIgnoreAllClick();
  void btnSettingClick();
  void handlEscort(const Table& message);

  Child<ScrollView> list_{this, "Top_Size_ScrollView_tower"};
  Child<Node> filter_{this, "Node_filer"};
  Child<Button> ignoreAll_{this, "Button_ignoreAll"};
  std::unique_ptr<watchTowerData> curWarData_;
  Ref<WindowedList> rows_;
  double offsetY_ = 0;  // the scroll offset at the last refresh
  double scrollInnerH_ = 0;
  TimerId timer_ = 0;
  double preClockTime_ = 0;  // when the list was last refreshed
  bool is_delay_ = false;
  double delay_time_ = 0;
};
