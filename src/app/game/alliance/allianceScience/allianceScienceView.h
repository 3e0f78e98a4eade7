// The alliance's technologies, group by group, beginning with those that officers recommend.
#pragma once

#include <map>
#include <vector>

#include "app/constdef/ids.h"
#include "app/game/alliance/allianceScience/allianceScienceMenuSingle.h"
#include "app/game/alliance/allianceScience/allianceScienceRecommend.h"

class allianceScienceView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void endShow() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

  // Unfolds only the technology's group, and shows the technology's card.
  void jumpToSicence(ScienceId technologyId);
  // `updateData` folds the groups as at the beginning; `refreshDataAndView` leaves them as the
  // player has set them.
  void updateData();
  void refreshDataAndView();

 private:
  void readGroups();
  void updateBottomResearchTech();
  void initScroll();
  void initStates();
  allianceScienceMenuSingle& rowOf(int rowNumber);
  void updateScrollView();

  std::vector<ScienceGroup> tableScienceList;
  std::vector<Handle<allianceScienceMenuSingle>> tableSingle;
  std::map<int, bool> tableAllianceScienceListState;  // whether each row is open; rows start at 1
  Handle<allianceScienceRecommend> recommendView;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_science"};
};
