// The competition's rules in five pictures that the player can leaf through.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/commonListView.h"

// Builds five pages by cloning hidden models out of the layout, puts them into a list, and keeps a
// row of points and two arrow buttons in step with it. `position_` is the shared state: the list's
// handlers set it from the tag of the chosen page, and `turn` sets it from the arrows. Both then
// go through `refresh`, which is the one place that updates points and arrows.
class allianceCompetitionDetailRuleView : public touchBaseView {
 public:
  void ctor(const Args& params) override;

 private:
  Ref<Node> makePage(int position) const;
  void makePoints();
  void refresh();
  void turn(int step);

  int position_ = 1;  // the place of the visible picture, from the left
  Handle<commonListView> pages_;
};

VIEW_CLASS(allianceCompetitionDetailRuleView, .height = 960);
VIEW_SAMPLE(allianceCompetitionDetailRuleView, [] { return Args{}; });

namespace {

constexpr int kPages = 5;
constexpr const char* kTitles[] = {"showdown_tips_131", "showdown_tips_132", "showdown_tips_133",
                                   "showdown_tips_134", "showdown_tips_135"};
constexpr double kShrinking = 0.2, kPointGap = 10;

// Mirrors the order when `VornDFIsRA()` holds: position 1 then shows page 5, and position 5 shows
// page 1. The mapping is its own inverse, so it also turns a page into its position, as `ctor`
// does to start on page 1.
int pageAt(int position) { return VornDFIsRA() ? kPages + 1 - position : position; }

}  // namespace

void allianceCompetitionDetailRuleView::ctor(const Args&) {
  showTitle(*this, i18n("showdown_tips_159"));
  node().at("panel_rule_single").setVisible(false);
  node().at("Node_pages").setVisible(false);
  pages_ = createView<commonListView>(&node().at("ListView_rule"));
  pages_->setDistanceMultiple(kShrinking);
  for (int position = 1; position <= kPages; ++position)
    pages_->pushBackCustomItem(makePage(position));
  pages_->setQuickRefresh(true);
  makePoints();
  position_ = pageAt(1);
  // The list counts its items from 0 while positions count from 1.
  pages_->jumpToItem(position_ - 1, {0.5, 0.5}, {0.5, 0.5});
  pages_->setCurSelectedIndex(position_ - 1);
  auto chosen = [this](Node& page, bool, int) {
    position_ = page.tag();
    refresh();
  };
  pages_->setHandle(chosen);
  pages_->setEndHandle(chosen);
  bindClick(node().at("FLIP_Button_left"), [this] { turn(-1); });
  bindClick(node().at("FLIP_Button_right"), [this] { turn(1); });
  refresh();
}

Ref<Node> allianceCompetitionDetailRuleView::makePage(int position) const {
  const int page = pageAt(position);
  Ref<Node> item = node().at("panel_rule_single").clone();
  item->setVisible(true);
  item->setOpacityCascades(true);
  // The tag is how the list's handlers learn the position of the page they are given.
  item->setTag(position);
  Ref<Node> content = node().at("Node_page_" + std::to_string(page)).clone();
  content->setPosition(item->width() / 2, item->height() / 2);
  item->addChild(content);
  setChildText(*content, "Text_title", i18n(kTitles[page - 1]));
  // These labels are looked up with `find` first because a page's layout need not have them.
  if (content->find("BitmapFontLabel_1"))
    setChildText(*content, "BitmapFontLabel_1", VornDFIsRA() ? "0:3" : "3:0");
  if (content->find("Text_KillCount"))
    setChildText(*content, "Text_KillCount", i18n("showdown_tips_179"));
  return item;
}

void allianceCompetitionDetailRuleView::makePoints() {
  Node &model = node().at("Image_point"), &row = node().at("Node_page_point");
  model.setVisible(false);
  for (int position = 1; position <= kPages; ++position) {
    Ref<Node> point = model.clone();
    point->setVisible(true);
    point->setTag(position);
    row.addChild(point);
  }
  VornDToCenter(&row, kPointGap);
}

void allianceCompetitionDetailRuleView::refresh() {
  // Points carry their position as a tag, so exactly the one that matches `position_` shows its
  // mark.
  for (const Ref<Node>& point : node().at("Node_page_point").children())
    point->at("Image_select").setVisible(point->tag() == position_);
  node().at("FLIP_Button_left").setVisible(position_ > 1);
  node().at("FLIP_Button_right").setVisible(position_ < kPages);
}

// There is no range check here. The position stays within 1 to 5 because `refresh` hides the left
// arrow at 1 and the right arrow at 5.
void allianceCompetitionDetailRuleView::turn(int step) {
  position_ += step;
  pages_->setCurSelectedIndex(position_ - 1);
  refresh();
}
