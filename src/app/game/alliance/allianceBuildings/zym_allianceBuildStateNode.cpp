/*
 * Sizes and places the lines of the building state list for the second edition, with a background
 * behind every second line.
 */
#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/game/alliance/allianceBuildings/allianceBuildStateNode.h"

class zym_allianceBuildStateNode : public allianceBuildStateNode {
 protected:
  void ctor(const Args& params) override {
    underline = {0, 110, 170};
    underlineWidth = 3;
    allianceBuildStateNode::ctor(params);
  }

  double contentHeight(int count) const override { return kLine * count; }

  // Makes the background as high as the lines, up to a limit.
  double fitList(double contentHeight) override {
    constexpr double kWidth = 620, kMost = 370, kAround = 130, kFrame = 140;
    // Three lines are 186 high, so the background gets 316 and the list 176. From 370 on, the
    // content no longer makes the background higher than 500.
    const double height = std::min(contentHeight, kMost) + kAround;
    node().at("Image_iron").setSize(kWidth, height);
    // Without lines the result would be 130 - 140 = -10, so it is held at 0.
    return std::max(0.0, height - kFrame);
  }

  Point lineAt(int index, double contentHeight) const override {
    constexpr double kStep = 60, kListWidth = 600;
    // The index starts at 1 and the lines go downwards. With three lines in a height of 186, they
    // are at 124, 64 and 4.
    return {VornDFPosXForRight(0, kListWidth), contentHeight - (index - 1) * kStep - kLine};
  }

  void decorate(Node& line, int index) const override {
    line.at("Image_single_bg").setVisible(index % 2 == 0);
  }

 private:
  static constexpr double kLine = 62;
};

VIEW_OVERLAY(allianceBuildStateNode, .isPart = true);
