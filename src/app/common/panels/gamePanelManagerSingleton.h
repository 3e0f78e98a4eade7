// Keeps a few expensive screens alive after they are closed. Which ones is configuration: at the
// moment none.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class basePanel;

inline constexpr int GUISingletonMaxNum = 2;

struct SingletonConf {
  bool single = false;
  int weights = 0;  // those that weigh least are dropped first
};
// How a screen is kept, by its module name.
struct SingletonEntry {
  std::string name;
  SingletonConf conf;
};
std::vector<SingletonEntry>& GUISingletonConf();

bool VornDIsSingletonUI(std::string_view name);
// Puts a panel into the pool as the newest and shows it. A full pool drops the least valuable
// other.
void VornDPushPanelToUiSingleton(std::string_view name, basePanel* panel);
basePanel* VornDGetPanelFromUiSingleton(std::string_view name);
void VornDHidePanelFromUiSingleton(std::string_view name);
// A panel that is open stays, unless forced.
void VornDDeleteSingletonPanelByKey(std::string_view name, bool isForce = false);
void VornDDeleteAllSingletonPanel(bool isForce = false);

struct PanelWeight {
  std::string name;
  int weight = 0;
};
std::vector<PanelWeight> VornDGetPanelWeights();
// The least valuable panel beside the one named; no name when there is no other.
PanelWeight VornDGetLowWeightsPanelKey(std::string_view exceptName);

void VornDPanelOnShow(basePanel& panel);
void VornDPanelOnHide(basePanel& panel);
void VornDPanelOnRemove(basePanel& panel);
void VornDSetSingletonMode(basePanel* panel);
bool VornDIsSingletonMode(const basePanel* panel);
