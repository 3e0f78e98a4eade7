/*
 * Shows the rules as titled sections in a scrolling list. The constructor adapts the layout to the
 * display before `fillRules` runs, since that reads the list's height. `fillRules` works in two
 * passes: it fills and measures the blocks, then places them from the top down.
 */
#include "app/game/wars/allianceCompetition/allianceCompetitionRuleView.h"

#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/HtmlRichText.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(allianceCompetitionRuleView);

namespace {

constexpr double kDesign = 1136;
constexpr double kTextWidth = 570, kInnerWidth = 582;
constexpr double kTop = 20, kMargin = 40, kTitleGap = 20, kPitch = 50;

struct Section {
  const char *title, *text;
};
constexpr Section kSections[] = {{"showdown_tips_047", "showdown_tips_048"},
                                 {"showdown_tips_049", "showdown_tips_050"}};

std::string styled(const char* text) {
  // Builds an image tag which replaces the `image` parameter in the text.
  const std::string mark = VornDWrapReplaceTag(
      {{"param", "#zym_common_icon_zsd.png"}, {"width", 35}, {"height", 22}, {"offsety", 5}});
  return i18n_embed_html(text, Table{{"s1", inColor("#BE5028")}, {"__default", inColor("#323232")}},
                         {}, Table{{"image", mark}});
}

}  // namespace

Ref<Node> allianceCompetitionRuleView::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("allianceCompetitionRuleView");
}

void allianceCompetitionRuleView::ctor(const Args&) {
  // Negative on displays lower than 1136: at 960 it is -176, so the boxes shrink by 176 and the
  // button moves up by as much.
  const double more = Stage::get().display().height - kDesign;
  for (const char* name : {"Image_rule_bg", "ScrollView"}) {
    Node& grown = node().at(name);
    grown.setSize(grown.width(), grown.height() + more);
  }
  Button& details = node().at<Button>("Button_rule");
  details.setY(details.y() - more);
  details.setTitle(i18n("showdown_tips_159"));
  bindClick(details, [] { VornDCreatePanel("allianceCompetitionDetailRuleView")->show(); });
  fillRules();
}

void allianceCompetitionRuleView::fillRules() {
  ScrollView& list = node().at<ScrollView>("ScrollView");
  Node& model = node().at("Node_rule");
  model.setVisible(false);
  const double heading = model.at("Image_4_0").height();
  std::vector<std::pair<Ref<Node>, double>> made;
  // Y counts from the bottom of the inner area, so no block can be placed until the total height
  // is known.
  double height = kMargin;
  for (const Section& section : kSections) {
    Ref<Node> block = model.clone();
    block->setVisible(true);
    list.addChild(block);
    setChildText(*block, "Text_title", i18n(section.title));
    Text& text = HtmlRichText::create(&block->at<Text>("Text_des"))->label();
    text.setMarkup(true);
    text.setText(styled(section.text));
    // The height depends on the text, so it is measured after `setText`.
    const double textHeight = VornDGetAutoHeightLabel(text, kTextWidth);
    made.push_back({block, textHeight});
    height += textHeight + heading + kTitleGap;
  }
  height = std::max(height, list.height());
  list.setInnerSize({kInnerWidth, height});
  double y = height - kTop;
  // Texts of 300 and 200 with a heading of 30 make 640 in all (40 + 350 + 250). The first block
  // then lies at 620 and the second at 270, because each step is the text plus `kPitch`.
  for (const auto& [block, textHeight] : made) {
    block->setPosition(kInnerWidth / 2, y);
    y -= kPitch + textHeight;
  }
  list.jumpToTop();
}
