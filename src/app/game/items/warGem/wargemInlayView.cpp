/*
 * Lists the places for war gems as rows in a scroll view and keeps them up to date with the gem
 * data and the war level. The constructor builds the rows at once, even before gem data exists,
 * and a loading sign stays until the data is there. Later messages read the gems again into panel_
 * and pass a new table to the same list. createRow then builds a row from panel_ and warLevel_, so
 * both must be current before updateScroll runs.
 */
#include "app/game/items/warGem/wargemInlayView.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"

VIEW_CLASS(wargemInlayView);

namespace {

constexpr double kHolePitch = 146, kHoleY = -11;
constexpr Size kRow{640, 230};
// A row is 230 high but the next one covers its last 8, so moving on by one row means 222.
constexpr double kJump = 222;  // height of a row without the part that the next row covers
constexpr double kListHeight = 810, kListDesign = 1136;
constexpr double kWallPitch = 366.5;
constexpr int kGuideLv = 0, kGuideIdx = 2;

}  // namespace

Ref<Node> wargemInlayView::makeNode(const ViewTarget&) { return loadLayout("wargemInlayView"); }

void wargemInlayView::ctor(const Args&) {
  template_->setVisible(false);
  list_ = createView<ctGridScroll>(&*scroll_);
  for (auto [name, title, screen] :
       {std::tuple("Button_preview", "soul_stone_title_08", "wargemAttributeListView"),
        std::tuple("Button_gem_shop", "common_text_3882", "wargemGemShopView")}) {
    Button& button = node().at<Button>(name);
    button.setTitle(i18n(title));
    bindClick(button, [screen = screen] { openOverview(screen); });
  }
  bindClick(node().at("Button_help"), [] { VornDShowHelpMsgTip(i18n("common_text_4038")); });
  fitScreen();
  // This must precede updateScroll, because createRow compares each hole with warLevel_ to decide
  // whether it is locked. With the initial 0, holes above level 0 would show as locked.
  showWarLevel();
  updateScroll();
  repeatWall();
  // The sign has to exist before the check below, since fill closes it. If the data has not
  // arrived yet, MESSAGE_UI_WARGEM_DATA calls fill later.
  VornDCreatrNewLoading(wait_.get());
  if (!module<warGemCtrl>().getGemData().isEmpty()) fill();
}

void wargemInlayView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_WARGEM_DATA", [this](const Table&) { fill(); });
  VornDAddMessages(this, {"MESSAGE_UI_WARGEM_DATA_INLAY", "MESSAGE_UI_WARGEM_DATA_BAG"},
                   [this](const Table&) { refill(); });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", [this](const Table&) {
    // This message can arrive without a change of the war level. Rebuilding the rows is skipped
    // then.
    if (warLevel_ == miracleWarLevel()) return;
    showWarLevel();
    refill();
  });
}

void wargemInlayView::showWarLevel() {
  warLevel_ = miracleWarLevel();
  node()
      .at<Text>("Text_help")
      .setText(i18n_html(
          "soul_stone_des_01", {{"lv", warLevel_}},
          {{"lv", Table{{"color", "#FFE600"}}}, {"__default", Table{{"color", "#ffffff"}}}}));
  VornDToCenter(&node().at("Node_Sub_Title"), 7, VornDFIsRA(), true);
}

void wargemInlayView::fitScreen() {
  setTiled(node().at("Top_Size_Bg1"));
  // The list takes up the whole difference from the design height. A display 1136 high gives 810,
  // and one 1400 high gives 1074.
  const double height = Stage::get().display().height - kListDesign + kListHeight;
  scroll_->setSize(kRow.width, height);
  node().at("Node_Bottom").setY(scroll_->y() - height);
}

// Repeats the wall behind the rows up to both ends of the screen.
void wargemInlayView::repeatWall() {
  Node& strip = node().at("Center_Node_bg");
  // The origin is at the top and y grows upwards, so the strip's y is negative and this is its
  // distance from the top of the screen.
  const double below = -strip.y(), height = Stage::get().display().height;
  auto copyAt = [&](double y) {
    Node* copy = node().add(make<Node>(), strip.z());
    copy->setPosition(kRow.width / 2, y);
    for (const Ref<Node>& part : strip.children()) copy->addChild(part->clone());
  };
  // Counts the copies needed beyond the half pitch that the strip itself covers on this side. With
  // a height of 1136 and the strip at 568, (568 - 183.25) / 366.5 is 1.05, so two copies go below,
  // and likewise two above. A count of zero or less adds none.
  const int down = int(std::ceil((height - below - kWallPitch / 2) / kWallPitch));
  const int up = int(std::ceil((below - kWallPitch / 2) / kWallPitch));
  for (int i = 1; i <= down; ++i) copyAt(-(below + kWallPitch * i));
  for (int i = 1; i <= up; ++i) copyAt(-(below - kWallPitch * i));
}

void wargemInlayView::fill() {
  VornDCloseLoading(wait_.get());
  refill();
}

void wargemInlayView::refill() {
  // The gems are read before the rows are built, because createRow looks them up in panel_ and not
  // in the controller's current data.
  panel_ = module<warGemCtrl>().getGemPanel();
  updateScroll();
}

void wargemInlayView::updateScroll() {
  Table rows;
  for (const HolePlace& place : holePlaces()) rows.push(Table{{"data", place}});
  // The old guide hole belongs to rows that are about to be replaced. createRow sets it again when
  // the row with that hole is made, so it may stay null for a while.
  guideHole_ = {};
  // The list is initialised once, with the row builder and row size. Later calls only exchange its
  // table.
  if (std::exchange(isListMade_, true)) return list_->setNewTable(rows);
  list_->init(
      rows, [this](const Value& place, int) { return createRow(place); }, kRow);
  list_->begin2Run();
}

Ref<Node> wargemInlayView::createRow(const HolePlace& place) {
  Ref<Node> row = template_->clone();
  row->setVisible(true);
  row->at("Image_bg").showFrame(place.bg());
  showHallLink(*row, place);
  Text& title = row->at<Text>("Text_Title");
  title.setText(i18n(place.desc()));
  title.setTextColor(VornDHtmlColor2RGB(place.titleColor()));

  const int count = place.data().size();
  int k = 0;
  for (const GemHole& hole : place.data()) {
    Handle<wargemInlaySingle> single = createView<wargemInlaySingle>();
    single->setScroll(scroll_.get());
    row->at("Node_Cells").addChild(single.node());
    single->initData(Table{{"tid", warGemCtrl::gemIn(panel_, hole.castleLv(), hole.idx())},
                           {"lv", hole.castleLv()},
                           {"idx", hole.idx()},
                           {"lock", warLevel_ < hole.castleLv()}});
    // Centres the holes around x = 0. Three holes stand at -146, 0 and 146, four at -219, -73, 73
    // and 219. Right-to-left layouts negate x, which reverses the order.
    const double x = (++k - count / 2.0 - 0.5) * kHolePitch;
    single->node().setPosition(VornDFIsRA() ? -x : x, kHoleY);
    if (hole.castleLv() == kGuideLv && hole.idx() == kGuideIdx) guideHole_ = single;
  }
  return row;
}

void wargemInlayView::showHallLink(Node& row, const HolePlace& place) {
  Button& link = row.at<Button>("Button_Go");
  const std::optional<int> hall = wargemResRead::getSoulHallTypeByColor(place.color());
  // A colour without a hall hides the button, and the return below leaves its title and click
  // alone.
  link.setVisible(hall.has_value());
  if (!hall) return;
  link.setTitle(i18n("soulstone_hall_text_11",
                     {{"name", i18n(wargemResRead::getSoulHallNameByType(*hall))}}));
  bindClick(link, [hall] { openPanel("wargemPalaceAppointHallView", {*hall}); });
}

void wargemInlayView::jumpToPageIndex(int page) {
  // This is the inner position at which the first row is at the top. With a view of 810 and
  // contents of 1380 it is -570. Page 1 then gives -348, and page 3 would give 96, which is cut to
  // 0 so that the list does not scroll past its end.
  const double top = scroll_->height() - scroll_->innerSize().height;
  scroll_->setInnerPosition({scroll_->innerPosition().x, std::min(0.0, top + kJump * page)});
  list_->updateScroll();
}
