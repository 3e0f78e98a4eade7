/*
 * Drives a dress screen's strip: it gathers the records, keeps a selection across refreshes and
 * announces the look to preview. A refresh runs through updateView, which has updateData fill
 * strip_ through the subclass's collect, refreshes the description and lets buildStrip make the
 * cells. Taps and programmatic selection share the list's handler, which leads to select.
 * Refreshes do nothing while isInit_ is true, so a subclass has to clear it before the first one.
 */
#include "app/game/items/dress/dressingView.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/world/navigation.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/others/allianceRecords.h"
#include "engine/widgets/scrollView.h"

VIEW_OPERATION(dressingView, setIsSkipRecover);
VIEW_OPERATION(dressingView, setIsVoiceType);
VIEW_OPERATION(dressingView, setIsPlaySound);

void dressingView::ctor(const Args&) {
  needCallBack2SDK = true;
  if (!VornDIsInMainCity()) isHideCurrentSceneView = true;
  // Read before the scene is hidden, because giveCityBack later sends this zoom back. Without a
  // running city it stays 1.
  if (isCityRunning()) oldScale_ = askCity("getMapScale").num(1);
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", true}});
  listDress = createView<commonListView>(&node().at("ListView_dress"));
  listDress->setQuickRefresh(true);
  // While buildStrip fills the list, selection callbacks are ignored; otherwise a half-built strip
  // could overwrite curDressData_ and listDressIndex_.
  listDress->setHandle([this](Node& item, bool, int index) {
    if (!isBuilding_) select(item, index);
  });
  node().at("Button_left").onClick(own([this] { scrollBy(-1); }));
  node().at("Button_right").onClick(own([this] { scrollBy(1); }));
  bindClick(node().at("Button_Illustration"), [] { openPanel("castleIllustrationView"); });
}

void dressingView::onMessageListener() {
  // tellPreview sends this same message, so refreshCastleSkin must also cope with a table that
  // holds just a skinID.
  VornDAddMessage(this, "MESSAGE_CASTLE_SKIN_CHANGE",
                  [this](const Table& m) { refreshCastleSkin(m); });
  VornDAddMessages(this,
                   {"MESSAGE_ITEM_CASTLE_CART_CHANGE", "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                    "MESSAGE_ITEM_CASTLE_DRESS_CHANGE"},
                   [this](const Table&) { updateView(); });
}

void dressingView::onExitPanel() {
  VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", {{"isEnd", true}});
  VornDSendMessage("MESSAGE_CASTLE_PREVIEW_END");
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", false}});
}

void dressingView::giveCityBack(int building) {
  VornDSendMessage("MESSAGE_ZYM_CITY_GOTO",
                   {{"bid", building}, {"duration", 0}, {"toScale", oldScale_}});
}

// ---- the strip

void dressingView::updateView() {
  if (isInit_) return;
  listDress->setIsSoundInit(false);
  // Saved first, because updateData may replace curDressData_.
  const bool hadDress = curDressData_.has_value();
  const Value shown = hadDress ? Value(curDressData_->dressID()) : Value();
  ScrollView& info = node().at<ScrollView>("ScrollView_info");
  const Point place = info.offset();
  updateData();
  updataDressInfo();
  buildStrip();  // last, because it tries on the selected look
  // Puts the description back where the player had scrolled it, but only for the same dress;
  // another dress has another text.
  if (hadDress && curDressData_ && shown == curDressData_->dressID()) info.setOffset(place);
  if (!hadDress && curDressData_) tellPreview();
}

// Refills strip_ and looks for the former selection in it: first the same item with the same
// count, then the worn dress with the same look, then the same dress ID.
void dressingView::updateData() {
  strip_.clear();
  collect();
  const dressCtrl& dresses = module<dressCtrl>();
  // The order matters: worn_ must hold the new dress before lastsFor is asked about it, while
  // `before` and `lasted` keep the old values for the comparison below.
  const Value before = std::exchange(worn_, dresses.getCurDressID(std::to_string(curDressType_)));
  const double lasted = std::exchange(wornFor_, dresses.lastsFor(worn_));
  if (!curDressData_) {
    if (!strip_.empty()) curDressData_ = strip_.front();
    return;
  }
  // Keeps the same look selected, because worn dresses may move to the front. If the look was just
  // put on or extended, selects the worn dress, not an item that gives it.
  const DressRecord chosen = *curDressData_;
  const auto isSameItem = [&](const DressRecord& record) {
    return record.itemID() && record.itemID() == chosen.itemID() &&
           record.itemNum() == chosen.itemNum();
  };
  const auto isWorn = [&](const DressRecord& record) {
    return !record.itemID() && dresses.isCurrentSetting(record.dressID()) &&
           dressltCtrl::skinOf(record.dressID()) == dressltCtrl::skinOf(chosen.dressID());
  };
  // Time running out only lowers wornFor_, so a rise means an extension: with the same dress worn,
  // 100 seconds becoming 3700 counts, 100 becoming 90 doesn't.
  const bool isPutOn = (worn_.num() != before.num() || wornFor_ > lasted) &&
                       dressltCtrl::skinOf(worn_) == dressltCtrl::skinOf(chosen.dressID());
  auto place = isPutOn ? strip_.end() : std::ranges::find_if(strip_, isSameItem);
  if (place == strip_.end()) place = std::ranges::find_if(strip_, isWorn);
  if (place == strip_.end())
    place = std::ranges::find_if(
        strip_, [&](const DressRecord& record) { return record.dressID() == chosen.dressID(); });
  // Without a match the old record and index stay; buildStrip resets the index if it now lies past
  // the end.
  if (place == strip_.end()) return;
  curDressData_ = *place;
  listDressIndex_ = int(place - strip_.begin());
}

void dressingView::buildStrip() {
  isBuilding_ = true;
  listDress->removeAllChildren();
  const Node& holder = node().at("Panel_castle");
  for (const DressRecord& record : strip_) {
    Ref<Node> item = holder.clone();
    item->setVisible(true);
    auto cell = createView<castleChangeScrollSingle>();
    // cellOf finds the cell by this name, so both places must change together.
    cell->node().setName("castleSingl");
    cell->node().setAnchor(0.5, 0.5);
    cell->node().setPosition(item->width() / 2, item->height() / 2);
    cell->initData(record, btntag_);
    fitCell(*cell);
    item->addChild(cell.node());
    listDress->pushBackCustomItem(item);
  }
  // Must be cleared before setCurSelectedIndex, or the handler would ignore that selection.
  isBuilding_ = false;
  // Settles the arrows for an empty strip too: 0 > 0 and 0 < -1 are both false, so both are
  // hidden.
  showArrows(0);
  if (strip_.empty()) return;
  if (listDressIndex_ >= int(strip_.size())) listDressIndex_ = 0;
  listDress->setCurSelectedIndex(listDressIndex_);
}

castleChangeScrollSingle& dressingView::cellOf(Node& item) const {
  return item.at("castleSingl").as<castleChangeScrollSingle>();
}

// Clearing curDressData_ makes updateData take the first record and updateView send the preview
// again.
void dressingView::startOver() {
  listDressIndex_ = 0;
  curDressData_.reset();
  updateView();
}

void dressingView::select(Node& item, int index) {
  // Set before the calls below, which read curDressData_.
  curDressData_ = cellOf(item).getClassData();
  for (Node* other : listDress->getItems()) cellOf(*other).getName()->setVisible(other == &item);
  listDressIndex_ = index;
  showArrows(index);
  updataDressInfo();
  tellPreview();
  onlyOnMap_.tell(curDressData_->dressID());
}

// The loop doesn't stop at a match, so the last alike dress in the strip wins.
void dressingView::chooseAlike(DressId dressId) {
  const Table alike = castleSkinRead::getCastleList(dressId);
  int index = 0;
  for (int i = 0; i < int(strip_.size()); ++i)
    if (placeOfId(alike, strip_[std::size_t(i)].dressID())) index = i;
  if (!strip_.empty()) listDress->setCurSelectedIndex(index);
}

void dressingView::showArrows(int index) {
  node().at("Button_left").setVisible(index > 0);
  node().at("Button_right").setVisible(index < int(strip_.size()) - 1);
}

void dressingView::scrollBy(int step) {
  // std::clamp needs an upper bound that isn't below the lower one, and an empty strip would give
  // -1.
  if (strip_.empty()) return;
  const int index = std::clamp(listDress->getCurSelectedIndex() + step, 0, int(strip_.size()) - 1);
  showArrows(index);
  listDress->scrollTo(index);
}

void dressingView::tellPreview() {
  if (!curDressData_) return;
  const Table dress{{"skinID", curDressData_->dressID()}};
  VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", dress);
  VornDSendMessage("MESSAGE_CASTLE_PREVIEW", dress);
}
