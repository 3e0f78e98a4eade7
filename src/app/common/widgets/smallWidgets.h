// Small widgets made in a line, and screens opened with their data.
#pragma once

#include <string>
#include <vector>

#include "app/common/nodes/labels/scrollLabel.h"
#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonScoreLabel.h"
#include "app/common/widgets/lists/wheelScrollView.h"

// Runs from side to side when the text is wider than the width.
Handle<scrollLabel> VornDCreateScrollLabel(Text& textLabel, double width, double speed);
Handle<wheelScrollView> VornDCreateWheelScrollView(const std::vector<Ref<Node>>& itemArray,
                                                   Size viewSize, double cellHeight,
                                                   std::optional<double> circleRadius = {},
                                                   double posX = 0);
// Over a label, or a new one; a label that has the class keeps it.
Handle<commonScoreLabel> VornDCreateScoreLabel(Text* label = nullptr, bool isThousandFormat = false,
                                               const Fn<void(double)>& callFunc = {});
Handle<commonScoreBar> VornDCreateScoreBar(LoadingBar* progressBar);

struct WaveLabelParams {
  Color color = {0, 255, 0};
  double fontSize = 24;
  int zOrder = 1;
  Point pos = {};
  double moveH = 80;
  double duration = 1;
};
// Rises, and is gone.
Text* VornDCreateWaveLabel(const std::string& text, Node& parent,
                           const WaveLabelParams& params = {});
Handle<basePanel> VornDCreateGuideNPC(double scale, Point pos, bool isFlipX = false);
Handle<basePanel> VornDGreateScrollIndicator(int count, double intervalWidth, int begin = 1);
// For developers: on the desktop, or anywhere with `forceShow`.
void VornDTestButton(Node& parent, const Fn<void()>& fun = {}, bool forceShow = false);

Handle<basePanel> VornDCreateChatView(const Value& data);
Handle<basePanel> VornDCreateChatRoom(const Value& data);
void VornDCreateAllianceChatView(const Table& data);

// 1 for the buildings that produce, of which a city has several.
int VornDGetBuildTypeByBid(const Value& buildBid);
int VornDGetBuildTypeByIndex(const Value& buildIndex);
bool VornDIsFixedBuild(int buildIndex);

// Plain sprites add their light to what lies below.
void VornDSetNodeArrayAdditive(const std::vector<Node*>& nodeArray);
