// The war hall: attacks, defences and activities of the alliance as they happen. Each tab is a list
// of which only the rows near the view exist.
#pragma once

#include <map>

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/warHall/allianceWarData.h"
#include "app/game/alliance/warHall/refreshThrottle.h"
#include "app/game/alliance/warHall/warListRow.h"
#include "engine/widgets/button.h"
#include "engine/widgets/windowedList.h"

class allianceWarView : public basePanel, private allianceWarData::Owner {
 public:
  // Shows a tab (a gAllianceQueueClassType). Without `force`, nothing happens if it is shown
  // already.
  void tabChange(int classType, bool force = false);
  // Makes the screen open on the entry's tab, with the list scrolled to the entry. Call it before
  // `show`.
  void jumpToWarSingle(const Value& indexID, const Value& classType);
  void onMessageListener() override;
  void onEnterPanel() override;

 protected:
  void ctor(const Args& params) override;
  // What differs in the second edition.
  virtual void initCfg();
  virtual void initUi() {}
  Color lightColor, darkColor;  // for the title of the chosen tab and for the others
  Child<Button> record_{this, "Bottom_Button_record"};

 private:
  void refreshByData(int classType, const Ref<WarListItem>& item, bool isDelete) override;
  void refreshSinggleByData(int classType, const Ref<WarListItem>& item) override;
  allianceWarData* dataOf(const Table& message);

  void loadQueues();
  void reload();
  void showCounts();
  // With `keepsRows`, rows that are still in the list are only moved. Otherwise all are filled
  // again.
  void refresh(bool keepsRows = false);
  void updateSize();
  void placeRows();
  void scrolled();
  void jump();
  int indexOf(const Ref<WarListItem>& item) const;

  Child<ScrollView> list_{this, "Top_Size_ScrollView_war"};
  Child<Node> notice_{this, "Center_Text_notice"};
  Child<Node> filterHeader_{this, "Node_filer"};

  std::map<int, allianceWarData> queueDatas_;  // by gAllianceQueueClassType
  std::optional<int> curClassType_;
  allianceWarData* curWarData_ = nullptr;
  Ref<WindowedList> rows_;
  double offsetY_ = 0;  // the content's y when the list was last built or scrolled far enough
  RefreshThrottle throttle_;
  Value eventID_;
  TimerId timer_ = 0;
};
