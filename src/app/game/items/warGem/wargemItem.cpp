/*
 * Shows the bag's gems in a grid of four columns and lets the player choose one. fill filters the
 * bag, placeCells adds or removes cells and positions them, and fillShown gives a cell its gem
 * only when it comes near the visible part. A choice opens an information box under its row, which
 * moves the later rows down and makes the content taller. Cell positions count upwards from the
 * bottom of the content, so each change of height must reposition the cells and correct the scroll
 * position through setContent.
 */
#include "app/game/items/warGem/wargemItem.h"

#include <algorithm>
#include <tuple>

#include "app/common/dialogs/loading.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/player/warGemDef.h"
#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"

VIEW_CLASS(wargemItem);

namespace {

constexpr int kColumns = 4, kLeastOfType = 16;
constexpr double kRowHeight = 152, kColumnStep = 142;
constexpr double kFirstColumn = 21, kFirstColumnRA = 449;
constexpr double kBagWidth = 620, kBelowTitle = 140;
constexpr double kInfoHeight = 215, kRaised = 5, kLowered = 150;
constexpr double kInfoAboveRow = 30, kInfoAboveRowInlay = 10;
constexpr int kMirroredZ = 999;
constexpr Point kFramePlace{78, -77};  // the place of the frame in the chosen cell

// Rounds up to whole rows: 17 becomes 20, while 16 and 0 stay as they are.
int rounded(int count) { return (count + kColumns - 1) / kColumns * kColumns; }

}  // namespace

Ref<Node> wargemItem::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("wargemItem");
}

void wargemItem::ctor(const Args&) {
  // This reference holds the frame while it has no parent. showFrame takes it out of one cell
  // before adding it to another, and a cell that holds it may be removed.
  frameNode_ = Ref<Node>(&*frame_);
  showFrame(false);
  info_->setVisible(false);
  list_->onScroll([this](ScrollEvent) { fillShown(); });
}

void wargemItem::onMessageListener() {
  VornDAddMessages(this, {"MESSAGE_UI_WARGEM_DATA", "MESSAGE_UI_WARGEM_DATA_BAG"},
                   [this](const Table&) { fill(); });
}

void wargemItem::initData(int gemType, bool inlay, const Table& otherData,
                          bool notIncludeUniversalGem) {
  gemType_ = gemType;
  isInlay_ = inlay;
  hole_ = otherData;
  leavesOutUniversal_ = notIncludeUniversalGem;
  // In inlay mode the grid keeps the size from its layout.
  if (!isInlay_) fitScreen();
  VornDCreatrNewLoading(&*list_);
  if (!module<warGemCtrl>().getGemData().isEmpty()) fill();
}

void wargemItem::fitScreen() {
  const double height = Stage::get().display().height - kBelowTitle;
  list_->setSize(kBagWidth, height);
  for (auto [ground, width, more] :
       {std::tuple("Image_bg_1", 640, 0), std::tuple("Image_bg_2", 600, 200),
        std::tuple("Image_bg_3", 74, 0)})
    if (Node* image = node().find(ground)) image->setSize(width, height + more);
}

// ---- the cells

void wargemItem::fill() {
  VornDCloseLoading(&*list_);
  const List<GemStack> bag = module<warGemCtrl>().getGemBagList();
  std::vector<GemStack> gems;
  for (const GemStack& gem : bag) {
    // With a type set, only that type passes and the flag for universal gems has no effect. The
    // flag counts only when all types are shown.
    const bool isLeftOut =
        gemType_ != 0 ? wargemResRead::getGemType(gem.id()) != gemType_
                      : leavesOutUniversal_ && wargemResRead::isUniversalWargemId(gem.id());
    if (!isLeftOut) gems.push_back(gem);
  }
  // Empty cells pad the grid. Five gems of one type still get 16 cells, and 18 get 20. Without a
  // type, the size follows the whole bag, including universal gems that were left out.
  const int capacity = gemType_ != 0 ? std::max(kLeastOfType, rounded(int(gems.size())))
                                     : std::max(WAR_GEM_BAG_CELL_MAX_SHOW, rounded(bag.size()));
  placeCells(gems, capacity);
}

double wargemItem::rowsHeight() const { return int(cells_.size()) / kColumns * kRowHeight; }

void wargemItem::placeCells(const std::vector<GemStack>& gems, int capacity) {
  gems_ = gems;
  // Surplus cells go from the end and the others are reused, so a cell's index, name and tap
  // handler stay valid.
  while (int(cells_.size()) > capacity) {
    cells_.back()->node().removeFromParent();
    cells_.pop_back();
  }
  const double height = std::max(list_->height(), capacity / kColumns * kRowHeight);
  for (int i = 0; i < capacity; ++i) {
    if (i == int(cells_.size())) {
      cells_.push_back(createView<wargemItemSingle>());
      cells_.back()->setnoShowRpMark(hidesMarks_);
      cells_.back()->setItemDelegate([this](wargemItemSingle& cell) { tapped(cell); });
      cells_.back()->node().setName("wargemItemSingle" + std::to_string(i));
      list_->addChild(cells_.back().node());
    }
    Node& cell = cells_[std::size_t(i)]->node();
    const int column = i % kColumns, row = i / kColumns;
    if (row > 0 && column == 1) cell.at("Image_divider").setVisible(true);
    // Later cells lie above earlier ones. Mirrored layouts turn this round, so that the cell
    // further to the right is on top in both.
    cell.setZ(VornDFIsRA() ? kMirroredZ - i : i);
    cell.setPosition(
        VornDFIsRA() ? kFirstColumnRA - kColumnStep * column : kFirstColumn + kColumnStep * column,
        height - kRowHeight * row);
  }
  // Any cell may now stand for another gem, so all must be filled again when they come into view.
  isFilled_.assign(cells_.size(), false);
  keepSelection();
  // Keeps the distance from the top of the content. If the height grows from 1000 to 1152 at
  // position -400, the new position is -552. This is computed after keepSelection, which may close
  // the information box and so change both inner values.
  const double offset = list_->innerPosition().y - (height - list_->innerSize().height);
  setContent(height, offset);
  // The loop above placed the rows without a gap, so the box of a kept choice must be opened
  // again.
  if (selected_ >= 0) {
    showFrame(true);
    openInfo();
  }
}

// Fills the cells as they come into view.
void wargemItem::fillShown() {
  // The range reaches one row height beyond the view at both ends. With a view of 600 at inner
  // position -400, the visible part is 400 to 1000, and cells with y from 248 to 1304 are filled.
  const double bottom = -list_->innerPosition().y - kRowHeight;
  const double top = bottom + list_->height() + 2 * kRowHeight;
  for (std::size_t i = 0; i < cells_.size(); ++i) {
    const double y = cells_[i]->node().y();
    if (isFilled_[i] || y - kRowHeight > top || y < bottom) continue;
    isFilled_[i] = true;
    // Cells beyond the last gem get an empty stack, which also clears a gem they showed before.
    cells_[i]->initData(i < gems_.size() ? gems_[i] : GemStack());
  }
}

void wargemItem::setContent(double height, double offset) {
  const double least = list_->height() - height;
  list_->setInnerSize({list_->width(), height});
  // The lower bound is capped at 0, because std::clamp needs its bounds in order even if the
  // content is lower than the view.
  list_->setInnerPosition({0, std::clamp(offset, std::min(least, 0.0), 0.0)});
  fillShown();
}

// ---- the choice

// Selects the same gem again after the bag has changed. If the gem is gone, nothing is selected.
void wargemItem::keepSelection() {
  if (selected_ < 0) return;
  showFrame(false);
  const auto found =
      std::ranges::find_if(gems_, [this](const GemStack& gem) { return gem.id() == selectedGem_; });
  // The gem is found by its id, since its place may have changed. The first match wins.
  if (found != gems_.end()) {
    selected_ = int(found - gems_.begin());
    return;
  }
  selected_ = -1;
  closeInfo();
}

void wargemItem::showFrame(bool isShown) {
  frameNode_->removeFromParent();
  frameNode_->setVisible(isShown);
  if (!isShown) return;
  frameNode_->setPosition(kFramePlace);
  cells_[std::size_t(selected_)]->node().addChild(frameNode_);
}

void wargemItem::tapped(wargemItemSingle& cell) {
  for (int i = 0; i < int(cells_.size()); ++i)
    if (cells_[std::size_t(i)].get() == &cell) return select(i);
}

void wargemItem::select(int place) {
  // Kept in a local because deselect resets selected_. A second tap on the chosen cell therefore
  // only clears the choice, and so does a tap on an empty cell.
  const int before = selected_;
  if (before >= 0) deselect();
  if (place == before || place >= int(gems_.size())) return;
  selected_ = place;
  selectedGem_ = gems_[std::size_t(place)].id();
  showFrame(true);
  openInfo();
  if (showsFraction_) cells_[std::size_t(place)]->setNumStyle(true);
  // Called last, so that the handler can already read the new choice with getSelectItem.
  chosen_();
}

void wargemItem::deselect() {
  // selected_ is still needed here to find the cell, so it is reset at the end.
  cells_[std::size_t(selected_)]->setNumStyle(false);
  closeInfo();
  showFrame(false);
  selected_ = -1;
}

void wargemItem::openInfo() {
  const int row = selected_ / kColumns;
  const double height = std::max(list_->height(), rowsHeight() + kInfoHeight);
  // Rows up to the chosen one sit 5 below their grid line and later rows 150, which opens a gap of
  // 145 between them.
  for (int i = 0; i < int(cells_.size()); ++i)
    cells_[std::size_t(i)]->node().setY(height - kRowHeight * (i / kColumns) -
                                        (i / kColumns <= row ? kRaised : kLowered));
  const double y =
      height - kRowHeight * (row + 1) + (isInlay_ ? kInfoAboveRowInlay : kInfoAboveRow);
  info_->setY(y);
  Table record = getSelectItem();
  record.set("itemPos", selected_ % kColumns);
  if (!details_.get()) details_ = extendedChild<wargemItemInfo>(*this, "CCS_wargemItemInfo_info");
  details_->initData(record);
  // When the box would end less than its own height above the bottom, the list scrolls to the end.
  // Otherwise the position drops by 215 to match content that has grown by 215 from below, so the
  // rows above stay in place on the screen.
  const bool isNearEnd = y - kInfoHeight < kInfoHeight;
  setContent(height, isNearEnd ? 0 : list_->innerPosition().y - kInfoHeight);
  info_->setVisible(true);
  isInfoOpen_ = true;
}

void wargemItem::closeInfo() {
  // Does nothing if the box is already closed. Otherwise the scroll position would be shifted by
  // 215 a second time.
  if (!std::exchange(isInfoOpen_, false)) return;
  const double height = std::max(list_->height(), rowsHeight());
  info_->setVisible(false);
  for (int i = 0; i < int(cells_.size()); ++i)
    cells_[std::size_t(i)]->node().setY(height - kRowHeight * (i / kColumns) - kRaised);
  setContent(height, list_->innerPosition().y + kInfoHeight);
}

Table wargemItem::getSelectItem() const {
  // Callers must check isSelect first, as the record holds no gem without a choice.
  if (selected_ < 0) return {{"isSelect", false}};
  const Value gem = gems_[std::size_t(selected_)];
  if (!isInlay_) return {{"itemData", gem}, {"isComposite", true}, {"isSelect", true}};
  return {{"itemData", gem},
          {"lv", hole_["lv"]},
          {"idx", hole_["idx"]},
          {"isInlay", true},
          {"isSelect", true}};
}

Node* wargemItem::gameGuide_getTarget(std::string_view itemName) {
  if (itemName == "gemSingle" && !cells_.empty()) select(0);
  return VornDGetChildByName(this, itemName);
}
