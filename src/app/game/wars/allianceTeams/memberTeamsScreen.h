// The base of the screens that list the members' teams: groups of buttons, a panel for sorting, a
// table, and how they fit the display.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/game/wars/allianceTeams/allianceTeamAttrSwitchNode.h"
#include "app/game/wars/allianceTeams/foldingPanel.h"
#include "app/state/base/request.h"

class memberTeamsScreen : public basePanel {
 public:
  void onExitPanel() override;

 protected:
  // Creates the table with rows of `rowClass`. `height` is a row's usual height; `measure` returns
  // the height of a given row.
  void initTable(const char* rowClass, double height, Fn<double(Node& row)> measure);
  // Shows the rows from the top, or a notice if there are none.
  void showRows(const Table& rows);
  void initSort(const std::vector<std::string>& titles, Fn<void(int)> chosen);
  // Stretches the list on a tall screen, and scales everything down on a short one. `ground` is the
  // second edition's background of the list; the nodes `atBottom` stay below the list.
  void adaptDevice(const char* ground, const std::vector<const char*>& atBottom);
  Request closingIfRefused(const Request& request);

  Child<ScrollView> scroll_{this, "Size_ScrollView_content"};
  Child<Node> notice_{this, "Bottom_Node_notice"};
  Handle<commonTableView> table_;
  Handle<foldingPanel> sortPanel_;
  Handle<allianceTeamAttrSwitchNode> sorts_;
};
