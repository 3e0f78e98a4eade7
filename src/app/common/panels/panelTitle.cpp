/*
 * Writes a panel's title into whichever frame the layout holds. A title bar has a view of its own,
 * which gets the text through `setTitle`; without one, the text goes onto a ribbon that is widened
 * to suit it.
 */
#include "app/common/panels/panelTitle.h"

#include <algorithm>

#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"

namespace {

constexpr const char* kTitleBar = "Top_CCS_commonFramTitle_title";
constexpr double kRibbonEnds = 90;    // width of the ribbon's ends, which hold no text
constexpr double kBesideRibbon = 50;  // room for the close button

}  // namespace

void showTitle(basePanel& panel, const std::string& text) {
  if (Node* bar = panel.node().find(kTitleBar)) {
    Handle<View> title(bar->view<View>());
    if (!title) title = VornDGetExtendChildFromCCSByName(&panel.node(), kTitleBar);
    title->call("setTitle", {text});
    return;
  }
  Text& title = panel.node().at<Text>("Text_title");
  Node& ribbon = panel.node().at("Image_title");
  title.setText(text);
  ribbon.setVisible(!text.empty());
  const double widest = ribbon.parent()->width() - 2 * kBesideRibbon;
  // The ribbon grows but never shrinks. A title 500 wide asks for 590, yet in a parent 640 wide
  // the ribbon stops at 540, which leaves 450 for the label.
  if (const double width = std::min(title.width() + kRibbonEnds, widest); width > ribbon.width())
    ribbon.setSize(width, ribbon.height());
  VornDAutoScaleLabel(&title, ribbon.width() - kRibbonEnds);
  if (!panel.closeButton()) panel.bindBtnClose();
}
