// The check finds nodes that the code places without mirroring them, and only those.
#include <gtest/gtest.h>

#include "app/common/language/mirroring.h"
#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"
#include "tour/mirrorImage.h"

namespace {

class halfMirroredScreen : public basePanel {
 protected:
  Ref<Node> makeNode(const ViewTarget&) override {
    Ref<Node> node = make<Node>("screen");
    node->setSize(640, 1136);
    add(*node, "mirrored", VornDFPosXForRight(100), VornDFAPForRight(0, 0));
    // Starts at 100 in both directions, while its mirror image would end at 640 - 100 = 540. That
    // is far beyond the slack of 25 points.
    add(*node, "lost", 100, {0, 0});
    // Turning the anchor alone shifts the text by no more than its own width, which doesn't bring
    // it near 540.
    add(*node, "alignedOnly", 100, VornDFAPForRight(0, 0));
    add(*node, "map_FNoChange", 100, {0, 0});
    return node;
  }

 private:
  // All labels share one text and height, so they differ only in side and anchor. The name pairs
  // them up between the two directions and appears in the result.
  static void add(Node& screen, const char* name, double x, Point anchor) {
    Node* text = screen.add(make<Text>("News", 20));
    text->setName(name);
    text->setPosition(x, 500);
    text->setAnchor(anchor);
  }
};
VIEW_CLASS(halfMirroredScreen);

}  // namespace

TEST(MirrorImageTest, FindsWhatStaysOnItsSide) {
  std::string lost;
  for (const LostMirror& mirror : lostMirrors("halfMirroredScreen", "kest"))
    lost += mirror.node + "; ";
  EXPECT_EQ(lost, "screen/lost; screen/alignedOnly; ");
}
