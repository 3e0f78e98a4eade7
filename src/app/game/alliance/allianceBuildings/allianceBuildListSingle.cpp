#include "app/game/alliance/allianceBuildings/allianceBuildListSingle.h"

#include <cmath>

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceBuildings/buildCategories.h"
#include "app/state/alliance/allianceDesRead.h"
#include "engine/scene/stage.h"

VIEW_CLASS(allianceBuildListSingle);

using namespace gAllianceBuildUIListType;

namespace {

constexpr double kWidth = 640, kBackground = 616;
constexpr double kFlagHeight = 785, kStateHeight = 630, kDesignHeight = 960;
constexpr double kFirstColumn = 480, kSecondColumn = 160;  // x in right-to-left layouts
constexpr Color kCount{255, 210, 138};
constexpr int kCellDepth = 2;

}  // namespace

void allianceBuildListSingle::construct() {
  baseView::construct();
  node().setAnchor(0.5, 1);
  node().setTouchEnabled(false);
}

void allianceBuildListSingle::ctor(const Args&) {
  initCfg();
  panel_->setSize(kWidth, 0);
  Node& arrow = node().at("Sprite_arrow");
  VornDFScaleX(arrow);  // points in the reading direction
  arrow.setRotation(VornDFPosX(openRotation, 0));
  bindCellTap(node().at("Panel_new_touch"), [this] {
    setState(!isOpen_);
    if (changed_) changed_(category_, true);
  });
}

void allianceBuildListSingle::setScroll(ScrollView& scroll) {
  cells_ = make<WindowedList>(
      scroll,
      [this](int) {
        Ref<Node> cell = VornDCreatePanel(buildCategories::cellOf(category_)).node();
        const int depth = category_ == STATE ? 0 : category_ == FLAG ? flagDepth : kCellDepth;
        cell->setZ(depth);
        return cell;
      },
      [this](int index, Node& cell) { cell.as<basePanel>().initData({entries_[index + 1]}); });
  cells_->setWindow({.below = 3, .above = 2});
}

void allianceBuildListSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILDING_CHANGE", [this](const Table&) {
    const double before = getSingleH();
    refresh();
    if (getSingleH() != before && changed_) changed_(category_, false);
  });
}

void allianceBuildListSingle::initData(int category) {
  category_ = category;
  name_->setText(allianceDesRead::getBuildClassName(category));
  refresh();
}

void allianceBuildListSingle::refresh() {
  entries_ = buildCategories::entriesOf(category_);
  refreshCount();
  if (!isOpen_) return;
  layOut();
  updateScrollSingle();
}

void allianceBuildListSingle::refreshCount() {
  const buildCategories::Count count = buildCategories::countOf(category_, entries_);
  std::string text = std::to_string(count.standing);
  if (count.most >= 0) text += "/" + std::to_string(count.most);
  showCount(text, count.isAlarm);
}

void allianceBuildListSingle::showCount(const std::string& count, bool isAlarm) {
  count_->setText(count);
  count_->setTextColor(isAlarm ? kAlarm : kCount);
}

// ---- open and closed

double allianceBuildListSingle::panelHeight() const {
  if (entries_.isEmpty()) return 0;
  if (category_ == FLAG) return kFlagHeight;
  if (category_ == STATE) return kStateHeight + Stage::get().display().height - kDesignHeight;
  return itemSingleHeight * std::ceil(entries_.size() / 2.0);
}

double allianceBuildListSingle::getSingleH() const {
  return header_->height() + (isOpen_ ? panelHeight() : 0) + singleSpace;
}

void allianceBuildListSingle::setState(bool isOpen) {
  if (isOpen == isOpen_) return;
  isOpen_ = isOpen;
  node().at("Sprite_arrow").setRotation(VornDFPosX(isOpen ? closeRotation : openRotation, 0));
  layOut();
}

void allianceBuildListSingle::layOut() {
  const double height = isOpen_ ? panelHeight() : 0;
  panel_->setSize(kWidth, height);
  panel_->setVisible(height > 0);
  if (Node* ground = node().find("Image_bg")) {
    ground->setVisible(height > 0);
    ground->setSize(kBackground, height);
  }
  if (!isOpen_) updateScrollSingle();
}

void allianceBuildListSingle::updateScrollSingle() {
  if (!cells_) return;
  std::vector<RowSlot> slots;
  const Point top{node().x(), node().y() - header_->height()};
  for (int i = 1; isOpen_ && i <= entries_.size(); ++i) {
    const double x = buildCategories::isSingle(category_)
                         ? kWidth / 2
                         : VornDFPosX(i % 2 ? kFirstColumn : kSecondColumn);
    const int line = buildCategories::isSingle(category_) ? 0 : (i - 1) / 2;
    slots.push_back({.at = {x, top.y - line * itemSingleHeight}});
  }
  cells_->setSlots(std::move(slots));
}

void allianceBuildListSingle::clear() {
  if (cells_) cells_->clear();
}
