// The screen of the alliance's territory. One page shows what the territory yields to the player,
// the other the alliance's buildings and its warehouse.
#pragma once

#include <map>

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/allianceBuildings/allianceBuildListSingle.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class allianceBuildView : public basePanel {
 public:
  using basePanel::initData;
  void initData(const Args& data) override;  // the category to unfold, or nothing
  // Opens the list of the buildings in danger.
  void setBuildBuringState();
  // Sets the tile for the next building, and unfolds the category (gAllianceBuildUIListType) from
  // which the player chooses the building.
  void setBuildPos(const Value& pos, const Value& category);
  void onMessageListener() override;
  void endShow() override;
  void onExitPanel() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

 protected:
  void ctor(const Args& params) override;

 private:
  enum Page { pageTypeBuild = 1, pageTypeTerritory = 2 };

  void bindButtons();
  void request();
  void reload();
  void reStack(int tapped = 0);
  void clearRows();
  void refreshWarehouse();
  void refreshRedPoints();
  void chooseHelp();
  void choosePage(Page page);
  void showPage();

  Child<ScrollView> list_{this, "Top_Size_ScrollView_build"};
  Child<Node> territoryPage_{this, "Bottom_Node_territory"};
  Handle<basePanel> tip_;  // explains a resource while its button is held
  Child<Node> warehouse_{this, "Top_Node_warehouse"};
  Handle<basePanel> territory_;
  std::map<int, Handle<allianceBuildListSingle>> rows_;  // by category
  std::map<int, bool> openStates_;                       // which rows `reload` opens
  int open_ = 0;                                         // category of the open row
  Page page_ = pageTypeTerritory;
  bool hasSeenBuildings_ = false;
};
