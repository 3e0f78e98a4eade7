/*
 * Keeps one allianceWarData for each tab and shows the chosen one as a windowed list. Entries come
 * from kingdomMapCell when the panel is entered or reloaded, and from messages in between. The
 * data objects report changes through the Owner callbacks, which act on the shown tab and ignore
 * the others. A rebuild sets the content's size, then turns the sections into row slots, from
 * which rows_ creates and fills the rows near the view. The throttle limits rebuilds caused by
 * single changes; a delayed one is made up for by the timer or by scrolling.
 */
#include "app/game/alliance/warHall/allianceWarView.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"

VIEW_CLASS(allianceWarView);
VIEW_OPERATION(allianceWarView, tabChange);
VIEW_OPERATION(allianceWarView, jumpToWarSingle);
VIEW_SAMPLE(allianceWarView, [] { return Args{}; });

namespace {

constexpr double kWidth = 640;
constexpr double kBeyond = 200;  // points above and below the view in which rows are kept
constexpr double kStep = 230;    // points to scroll before the rows are updated
// Part of a section's singleH, not added to it: a row is singleH - kGap high.
constexpr double kGap = 10;

KingdomMapCell& source() { return module<kingdomMapCtrl>().kingdomMapCell; }

struct WarTab {
  const char *button, *title;
  int tag;
  int (KingdomMapCell::*count)() const;
};
// The order matters: when no tab was asked for, onEnterPanel opens the first one here that has
// entries. The buttons, the counts and queueDatas_ are all set up from this table.
constexpr WarTab kTabs[] = {{"Button_atk", "common_text_008", gAllianceQueueClassType::pvp,
                             &KingdomMapCell::getWarHallAttackCount},
                            {"Button_def", "common_text_041", gAllianceQueueClassType::pvp_def,
                             &KingdomMapCell::getWarHallDefendCount},
                            {"Button_activity", "common_text_835", gAllianceQueueClassType::pve,
                             &KingdomMapCell::getWarHallActivityCount}};

// The kinds of rows in the list, and the class that shows each kind.
enum RowKind { SingleMarches, Rally, BuildingRally };
// Indexed by RowKind, so the order must match the enum.
constexpr std::string_view kRowClasses[] = {"allianceWarListSingle", "allianceWarListRallySingle",
                                            "allianceWarListRallyAllianceBuildSingle"};

}  // namespace

void allianceWarView::initCfg() {
  lightColor = {255, 253, 231};
  darkColor = {166, 160, 143};
}

void allianceWarView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  // Must run before the tabs are set up below, since their titles take the colours it sets.
  initCfg();
  needCallBack2SDK = true;
  freeImagesOnExit = !VornDCurrentSceneShowView("worldMapView");
  // Built in place in the map, whose elements keep their addresses, so curWarData_ can point at
  // one of them.
  for (const WarTab& tab : kTabs)
    queueDatas_.try_emplace(tab.tag, static_cast<allianceWarData::Owner*>(this), tab.tag,
                            list_->height());

  showTitle(*this, i18n("common_text_047"));
  for (const WarTab& tab : kTabs) {
    Button& button = node().at<Button>(tab.button);
    button.setTitle(i18n(tab.title));
    button.setTag(tab.tag);
    button.setPressZoom(false);
    const bool isFirst = tab.tag == gAllianceQueueClassType::pvp;
    button.setTitleColor(isFirst ? lightColor : darkColor);
    button.setBright(isFirst);
    button.at("Sprite_green").setVisible(false);
    bindClick(button, [this, tag = tab.tag] { tabChange(tag); });
  }
  filterHeader_->setVisible(false);
  filterHeader_->setZ(2);
  setChildText(*filterHeader_, "Text_filer", i18n("set_title_07"));

  Node& setting = node().at("Button_setting");
  bindClick(setting, [] {
    Handle<basePanel> panel = VornDCreatePanel("allianceWarSettingView");
    panel->call("setViewType", {2});
    panel->show();
  });
  // Read once, while the screen is built. The record button is dimmed but stays clickable, so that
  // a click can tell the player why the history is closed.
  const bool isInNewTrial = worldMapDefine::isInNewTrial();
  setting.setVisible(!isInNewTrial);
  record_->setBright(!isInNewTrial);
  bindClick(*record_, [isInNewTrial] {
    if (isInNewTrial) return void(VornDShowMsgTip(i18n("devilvalley_tips_09")));
    openPanel("allianceWarHistory");
  });
  initUi();
  // The first callback creates a row of the class for its kind, the second fills it from its item.
  // Both look the index up in rows_->slots(), so they need rows_ to be assigned already.
  rows_ = make<WindowedList>(
      *list_,
      [this](int index) {
        return createView<warListRow>(kRowClasses[rows_->slots()[index].kind]).node();
      },
      [this](int index, Node& row) {
        // The cast holds because placeRows puts nothing but WarListItem into the slots.
        const auto& item = static_cast<const WarListItem&>(*rows_->slots()[index].item);
        row.as<warListRow>().initData(item.indexID, item.data, item.isFilter);
      });
  rows_->setWindow({.below = 0, .above = 0, .points = kBeyond, .step = kStep});
  rows_->onPutAside([](Node& row) { row.as<warListRow>().resetData(); });
}

void allianceWarView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_WAR_MAIN_ADD_NEW", [this](const Table& m) {
    allianceWarData* data = dataOf(m);
    if (data && m.has("data")) data->dataLinkAdd(m["indexID"], m["data"]);
  });
  VornDAddMessages(
      this, {"MESSAGE_ALLIACNE_WAR_UPDATE_STATUS_NEW", "MESSAGE_ALLIACNE_WAR_MAIN_FILER_STATUS"},
      [this](const Table& m) {
        allianceWarData* data = dataOf(m);
        if (data && m.has("data")) data->dataLinkUpdate(m["indexID"], m["data"]);
      });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_WAR_MAIN_DELETE_NEW", [this](const Table& m) {
    allianceWarData* data = dataOf(m);
    if (!data) return;
    // A delete message that carries data is treated as an update: the entry gets its new state.
    // Without data it is removed.
    if (m.has("data")) {
      data->dataLinkUpdate(m["indexID"], m["data"]);
    } else {
      data->dataLinkDelete(m["indexID"]);
    }
  });
  VornDAddMessages(this, {"MESSAGE_ALLIACNE_WAR_SETTING", "MESSAGE_ALLIACNE_WAR_MAIN_REFRESH"},
                   [this](const Table&) { reload(); });
  VornDAddMessage(this, "MESSAGE_GREEN_POINT_UPDATE", [this](const Table&) { showCounts(); });
  VornDAddMessage(this, "MESSAGE_MAINSCEN_GOTO_FOREG_BACK_GROUD",
                  [this](const Table&) { closePanel(); });
}

// Finds the tab's data for a message. The class type is read from the entry if the message carries
// one, otherwise from the message itself, as for a plain deletion. A missing type counts as pvp; a
// type without a tab gives null, and the callers skip the message.
allianceWarData* allianceWarView::dataOf(const Table& message) {
  const Value entry = message["data"];
  const Value type = entry.isTable() ? entry["newClassType"] : message["newClassType"];
  auto found = queueDatas_.find(type.integer(gAllianceQueueClassType::pvp));
  return found == queueDatas_.end() ? nullptr : &found->second;
}

void allianceWarView::onEnterPanel() {
  basePanel::onEnterPanel();
  // Entries are loaded and counted before a tab is chosen, because the choice below depends on
  // which green marks are visible.
  loadQueues();
  showCounts();
  // Set by jumpToWarSingle, or left from the last time the panel was entered. The tab is forced,
  // since tabChange would otherwise take it for already shown and do nothing.
  if (curClassType_) {
    tabChange(*curClassType_, true);
    jump();
  } else {
    auto filled = std::ranges::find_if(kTabs, [this](const WarTab& tab) {
      return node().at(tab.button).at("Sprite_green").isVisible();
    });
    tabChange(filled == std::end(kTabs) ? gAllianceQueueClassType::pvp : filled->tag, true);
  }
  list_->onScroll([this](ScrollEvent event) {
    if (event == ScrollEvent::Scrolling) scrolled();
  });
  // Entering the panel again must not start a second timer.
  if (timer_) return;
  timer_ = node().every(1, [this](double seconds) {
    if (throttle_.isDue(seconds)) refresh();
  });
}

void allianceWarView::loadQueues() {
  for (const Table::Entry& e : source().getAllWarHallQueue()) {
    const WarHallEntry entry = e.value;
    auto data = queueDatas_.find(entry.newClassType());
    if (data != queueDatas_.end()) data->second.dataLinkAdd(e.key, entry, true);
  }
}

// Does nothing before a tab has been chosen, because refresh needs curWarData_. The data of all
// tabs is loaded anew, but rows are built for the shown tab; the others get theirs in tabChange.
void allianceWarView::reload() {
  if (!curWarData_) return;
  for (auto& [classType, data] : queueDatas_) data.clean();
  loadQueues();
  refresh();
}

// The numbers come from kingdomMapCell, not from the lists kept here. onEnterPanel relies on a
// mark being visible exactly when its count is above 0.
void allianceWarView::showCounts() {
  for (const WarTab& tab : kTabs) {
    const int count = (source().*tab.count)();
    Node& mark = node().at(tab.button).at("Sprite_green");
    mark.setVisible(count > 0);
    setChildText(mark, "Text_green", thousandsText(count));
  }
}

// ---- tabs

void allianceWarView::tabChange(int classType, bool force) {
  auto data = queueDatas_.find(classType);
  if (data == queueDatas_.end() || (!force && curClassType_ == classType)) return;
  list_->jumpToTop();
  curClassType_ = classType;
  curWarData_ = &data->second;
  for (const WarTab& tab : kTabs) {
    const bool isChosen = tab.tag == classType;
    Button& button = node().at<Button>(tab.button);
    button.setTitleColor(isChosen ? lightColor : darkColor);
    button.setTouchEnabled(!isChosen);
    button.setBright(isChosen);
  }
  refresh();
}

// Just notes the tab and the entry; onEnterPanel shows the tab and scrolls. A type without a tab
// changes nothing, so the screen picks a tab by itself.
void allianceWarView::jumpToWarSingle(const Value& indexID, const Value& classType) {
  const int type = classType.integer(gAllianceQueueClassType::pvp);
  if (!queueDatas_.contains(type)) return;
  curClassType_ = type;
  curWarData_ = &queueDatas_.at(type);
  eventID_ = indexID;
}

void allianceWarView::jump() {
  // Taken out of eventID_, so that entering the panel again doesn't scroll to the same entry.
  const Value id = std::exchange(eventID_, {});
  if (id.isNothing()) return;
  auto y = curWarData_->getQueuePosByID(id);
  if (!y) return;
  // Heights count from the bottom of the content, so the inner position is 0 at its end and
  // -lowest at its top. With content of 2000 and a view of 800, lowest is 1200. An entry at 900
  // gives 900 - 200 - 400 = 300 and position -300: the view covers 300 to 1100, with the entry 200
  // above its middle. An entry at 1900 stops at the top, one at 300 at the end.
  const double lowest = list_->innerSize().height - list_->height();
  const double offset = std::min(lowest, *y - kBeyond - 0.5 * list_->height());
  list_->setInnerPosition({0, std::min(0.0, -offset)});
  rows_->update();
}

// ---- the list

void allianceWarView::refresh(bool keepsRows) {
  throttle_.refreshed();
  updateSize();
  // With no slots left there are no rows to carry over, so placeRows has them all filled again.
  if (!keepsRows) rows_->moveSlots({});
  placeRows();
  if (notice_->isVisible()) list_->jumpToTop();
  // The point from which scrolled measures the next kStep.
  offsetY_ = list_->innerPosition().y;
}

void allianceWarView::updateSize() {
  const auto [height, filtered] = curWarData_->getScrollMaxHeight();
  notice_->setVisible(!curWarData_->isHasQueue());
  filterHeader_->setVisible(filtered > 0);
  filterHeader_->setY(filtered);
  // Keeps the distance between the view and the top of the content.
  const double y = list_->innerPosition().y - (height - list_->innerSize().height);
  // y had to be worked out from the old size first. With a view of 800 at -1000 and content
  // growing from 2000 to 2240, y becomes -1240, and the view stays 200 below the top.
  list_->setInnerSize({kWidth, height});
  // For content lower than the view, the lower bound would be above 0 without the min, and clamp
  // needs ordered bounds. Such content ends up at 0.
  list_->setInnerPosition({0, std::clamp(y, std::min(0.0, list_->height() - height), 0.0)});
}

void allianceWarView::placeRows() {
  std::vector<RowSlot> slots;
  for (const allianceWarData::Section& section : curWarData_->getTableData()) {
    // Rows are laid out downwards from the section's top. With beginHeight 1000 and singleH 240,
    // the first covers 770 to 1000 and the second 530 to 760, which leaves the gap of 10.
    double y = section.beginHeight;
    for (const Ref<WarListItem>& item : *section.queue) {
      const RowKind kind = section.isAllianceBuild ? BuildingRally
                           : item->isMass          ? Rally
                                                   : SingleMarches;
      y -= section.singleH;
      slots.push_back({{0, y + kGap}, {kWidth, section.singleH - kGap}, kind, item});
    }
  }
  rows_->moveSlots(std::move(slots));
}

// Rebuilds a list whose rebuild was delayed, once the player has scrolled far enough.
void allianceWarView::scrolled() {
  const double y = list_->innerPosition().y;
  if (std::abs(y - offsetY_) < kStep) return;
  // Moves on even when no rebuild is waiting, so the next check comes after another kStep.
  offsetY_ = y;
  if (throttle_.isDelayed()) refresh();
}

// An item that isn't in the list gives the number of slots, one past the last index.
int allianceWarView::indexOf(const Ref<WarListItem>& item) const {
  return int(std::ranges::find(rows_->slots(), item, &RowSlot::item) - rows_->slots().begin());
}

// ---- changes of the lists

void allianceWarView::refreshByData(int classType, const Ref<WarListItem>& item, bool isDelete) {
  // The tab is compared first, so changes in hidden tabs don't reach the throttle.
  if (classType != curClassType_ || !throttle_.needRefresh()) return;
  refresh(true);
  if (isDelete) rows_->refill(indexOf(item));  // the entry may have moved to another section
}

// Updates one row in place, without a new layout and without asking the throttle. An entry away
// from the view has no row; it is filled from its item once the row is created.
void allianceWarView::refreshSinggleByData(int classType, const Ref<WarListItem>& item) {
  if (classType != curClassType_) return;
  if (Node* row = rows_->row(indexOf(item)))
    row->as<warListRow>().updateData(item->indexID, item->data, item->isFilter);
}
