// Keeps a few expensive screens alive after they are closed, as configured; currently none.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class basePanel;

inline constexpr int GUISingletonMaxNum = 2;

struct SingletonConf {
  bool single = false;
  int weights = 0;  // the lowest are dropped first
};
struct SingletonEntry {
  std::string name;
  SingletonConf conf;
};
std::vector<SingletonEntry>& GUISingletonConf();

bool VornDIsSingletonUI(std::string_view name);
// Puts a panel into the pool as the newest and shows it. If the pool is too full, the other panel
// with the lowest weight is dropped.
void VornDPushPanelToUiSingleton(std::string_view name, basePanel* panel);
basePanel* VornDGetPanelFromUiSingleton(std::string_view name);
void VornDHidePanelFromUiSingleton(std::string_view name);
// Drops the panel from the pool. An open panel is only dropped with `isForce`.
void VornDDeleteSingletonPanelByKey(std::string_view name, bool isForce = false);
void VornDDeleteAllSingletonPanel(bool isForce = false);

struct PanelWeight {
  std::string name;
  int weight = 0;
};
std::vector<PanelWeight> VornDGetPanelWeights();
// The panel with the lowest weight except the one named; the name is empty if there is no other.
PanelWeight VornDGetLowWeightsPanelKey(std::string_view exceptName);

void VornDPanelOnShow(basePanel& panel);
void VornDPanelOnHide(basePanel& panel);
void VornDPanelOnRemove(basePanel& panel);
void VornDSetSingletonMode(basePanel* panel);
bool VornDIsSingletonMode(const basePanel* panel);
