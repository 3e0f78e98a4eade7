/*
 * Runs a screen that lists the dresses of the shop or the wardrobe by tab and keeps one of them
 * chosen. updateView is its center: it loads the entries for the current mode and type, settles
 * the choice, lays out the cells and refreshes the details. Tabs, the mode button and jumps clear
 * the choice before calling it, while data messages keep it. A choice is announced with
 * MESSAGE_CASTLE_SKIN_CHANGE, which this screen also receives to dress its stage. selectedIndex_
 * counts from 1, but cells, placeOf and scrollTo count from 0.
 */
#include "app/game/items/dress/older/oldCastle.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/costs/commonGoldSmallBtn.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/scene/action.h"

VIEW_CLASS(oldCastle);
VIEW_OPERATION(oldCastle, setIsSkipRecover);
VIEW_OPERATION(oldCastle, jumpToDressByID);
VIEW_SAMPLE(oldCastle, [] { return Args{}; });
VIEW_PHASE(oldCastle, nameplate, [] { return chosenLater("oldCastle", 80520011); });
VIEW_PHASE(oldCastle, march, [] { return chosenLater("oldCastle", 80530021); });

namespace {

constexpr int kCastleSlot = 1050;
constexpr double kTabWidth = 131, kTabHeight = 38;
constexpr int kColumns = 3;
constexpr double kRowHeight = 215, kFirstColumn = 528.33, kColumnWidth = 208.33;

struct DressTab {
  int type;  // gDressType
  const char* text;
};
// The order here is the order on the strip, while `type` becomes the button's tag and the key of
// the data. Type 4, for example, sits in third place.
constexpr DressTab kTabs[] = {{1, "commom_page_01"},
                              {2, "commom_page_02"},
                              {4, "commom_page_03"},
                              {5, "commom_page_04"},
                              {3, "commom_page_05"}};

}  // namespace

// Chooses the dress after a delay, because the stage exists only once the screen has been entered.
Args chosenLater(const char* screen, int dress) {
  Scheduler::main().after(0.5, [=] {
    // The panel is looked up when the delay ends instead of being captured, so a screen that was
    // closed meanwhile is skipped.
    if (auto* open = dynamic_cast<oldCastle*>(VornDSearchPanelFromManagerByName(screen)))
      open->jumpToDressByID(dress, true);
  });
  return {};
}

void oldCastle::ctor(const Args&) {
  needCallBack2SDK = true;
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", true}});
  bindOwnControls();
  flying_ = make<Sprite>("icon_skin_selce_04.png");
  flying_->setVisible(false);
  node().addChild(flying_, 2);
  showOwnHead();
  bindClick(*jump_, [this] {
    // The stage is made only after its images have loaded, so an earlier tap does nothing.
    if (stage_) stage_->changeWorld(!stage_->isWorld(), contentNow());
  });
  bindClick(node().at("Button_cart"), [] { openPanel("castleChangeCartView"); });
  bindClick(node().at("Button_shop"), [this] { changeMode(); });
  // The first function makes a cell and wires its handlers, and the second fills a cell for an
  // index. Since a cell can be filled more than once, whatever depends on the entry belongs in the
  // second.
  cells_ = make<WindowedList>(
      list(),
      [this](int) {
        auto cell = createView<castleChangeSingle>();
        cell->setScroll(&list());
        cell->setHandle(
            [this](const DressRecord& entry, bool wasNew) { singleBack(entry, wasNew); });
        cell->setActionHandle(
            [this](const std::optional<Point>& from, int dress) { runCartAction(from, dress); });
        return cell.node();
      },
      [this](int index, Node& row) {
        auto& cell = row.as<castleChangeSingle>();
        cell.initData(entries_[index]);
        cell.updateCurDress(selected_ ? *selected_ : entries_[0]);
      });
  // The order matters: buildTabs sets the type, updateView loads the entries of that type into
  // cells_, and tabTapped may then use them, as newCastle does for its carousel.
  buildTabs();
  updateView();
  tabTapped();
  VorndCreateTimer(this, [this](double) { openTimeUp(); });
  updateMenuRed();
}

void oldCastle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CASTLE_SKIN_CHANGE",
                  [this](const Table& m) { refreshCastleSkin(m); });
  VornDAddMessages(this, {"MESSAGE_ITEM_CASTLE_CART_CHANGE", "MESSAGE_ITEM_CASTLE_DRESS_CHANGE"},
                   [this](const Table&) { updateView(); });
  VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", [this](const Table&) {
    updateView();
    updateMenuRed();
  });
  VornDAddMessage(this, "MESSAGE_FILE_DOWNLOAD_SUCCESS_BY_KEY",
                  [this](const Table& m) { fileDownloadByKey(m); });
}

void oldCastle::onExitPanel() {
  // Carries no skinID, so refreshCastleSkin ignores it and the stage of this screen stays as it
  // is.
  VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", {{"isEnd", true}});
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", false}});
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
                    {"buildIndex", kCastleSlot},
                    {"scale", 0.9},
                    {"skip", true}});
}

void oldCastle::bindOwnControls() {
  extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_castle")
      ->setTitle(i18n("common_text_1798"));
  VornDGetExtendChildFromCCSByName(&node(), "CCS_commonGoldTop_gold");
  setChildText(node(), "Text_notice", i18n("common_text_2748"));
  auto buyWear = extendedChild<commonGoldSmallBtn>(*this, "CCS_commonGoldSmallBtn_use");
  buyWear->setTitle(i18n("common_text_426"));
  buyWear->onBuy(own([this] { ask("common_text_563", "common_text_426", true); }));
  node().at("Button_buy").onClick([this] { buyOrWear(); });
}

// ---- tabs

void oldCastle::buildTabs() {
  ScrollView& strip = node().at<ScrollView>("ScrollView_class");
  Button& first = node().at<Button>("Button_class");
  // The five tabs need 5 * 131 = 655. A wider strip keeps its own width, so that mirrored
  // positions are still measured from its far edge.
  const double width = std::max(kTabWidth * std::size(kTabs), strip.width());
  strip.setInnerSize({width, kTabHeight});
  for (int i = 0; i < int(std::size(kTabs)); ++i) {
    Ref<Node> made = i == 0 ? Ref<Node>(&first) : first.clone();
    if (i > 0) strip.addChild(made);
    Ref<Button> tab(static_cast<Button*>(made.get()));
    tab->setTag(kTabs[i].type);
    tab->setTitle(i18n(kTabs[i].text));
    tab->setPosition(VornDFPosXForRight((i + 0.5) * kTabWidth, width), tabY());
    bindCellTap(*tab, own([this, type = kTabs[i].type] {
      selectTab(type);
      // Without a choice, updateView takes the first entry of the new tab, returns to the start of
      // the list and announces that dress.
      selected_.reset();
      updateView();
      tabTapped();
    }));
    tabs_.push_back(tab);
  }
  VornDFIsRA() ? strip.jumpToRight() : strip.jumpToLeft();
  // Has to follow the loop, because selectTab goes through tabs_ to color and enable the buttons.
  selectTab(kTabs[0].type);
}

Button& oldCastle::tab(int type) const {
  return **std::ranges::find_if(tabs_, [&](const Ref<Button>& tab) { return tab->tag() == type; });
}

void oldCastle::selectTab(int type) {
  type_ = type;
  for (const Ref<Button>& tab : tabs_) {
    const bool isChosen = tab->tag() == type;
    tab->setEnabled(!isChosen);
    tab->setTitleColor(isChosen ? Color{255, 200, 135} : Color{140, 130, 120});
  }
  tabChosen();
}

// ---- the list

void oldCastle::updateView() {
  // Read before updateData, which chooses the first entry if there was no choice. Only a list that
  // starts without a choice goes back to its start and announces a dress; a refresh after a
  // message leaves the scroll position alone.
  const bool hadNone = !selected_;
  updateData();
  updateScrollSize();
  if (hadNone) list().setOffset({VornDFIsRA() ? list().innerSize().width : 0, 0});
  updataDressInfo();
  updateGreen();
  if (hadNone && selected_)
    VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", {{"skinID", selected_->dressID()}});
}

void oldCastle::updateData() {
  const Table all = mode_ == Shop ? module<shopCtrl>().getDressShopList().lists
                                  : module<dressCtrl>().getDressWardrobeData();
  entries_.clear();
  for (const Value& entry : all[type_].table().values()) entries_.emplace_back(entry);
  if (entries_.empty()) return selected_.reset();
  if (!selected_) return select(1);
  const int dress = selected_->dressID();
  // Tries the old position first, because the same ID can occur twice, as an owned dress and as an
  // item. If entry 4 was chosen and an earlier one is gone, the search finds the dress at offset 2
  // and selects 3. If the dress itself is gone, the first entry is chosen.
  if (selectedIndex_ <= int(entries_.size()) && entries_[selectedIndex_ - 1].dressID() == dress)
    return select(selectedIndex_);
  auto found = std::ranges::find_if(
      entries_, [&](const DressRecord& entry) { return entry.dressID() == dress; });
  select(found == entries_.end() ? 1 : int(found - entries_.begin()) + 1);
}

// `index` counts from 1 and must lie within entries_. selected_ is a record of its own, so it
// remains when updateData clears the list.
void oldCastle::select(int index) {
  selected_ = entries_[index - 1];
  selectedIndex_ = index;
}

Size oldCastle::contentSize(int count) const {
  // Integer division rounds up to full rows: 7 looks give (7 + 2) / 3 = 3 rows, which are 645
  // high.
  return {list().width(), (count + kColumns - 1) / kColumns * kRowHeight};
}

Point oldCastle::placeOf(int index) const {
  const double column = kColumnWidth * (index % kColumns), row = index / kColumns;
  // With a list 640 wide and content 645 high, index 4 is in column 1 of row 1: x is 640 - 528.33
  // + 208.33 = 320 and y is 645 - 215 - 107.5 = 322.5.
  return {VornDFIsRA() ? kFirstColumn - column : list().width() - kFirstColumn + column,
          list().innerSize().height - kRowHeight * row - kRowHeight / 2};
}

void oldCastle::updateScrollSize() {
  // entries_ is already the new list here. When it has become shorter, the old rows go first, so
  // that none past its end is filled while the size changes.
  if (entries_.size() < cells_->slots().size()) cells_->setSlots({});
  // Must come before the loop, since placeOf measures from the inner size.
  list().setInnerSize(contentSize(int(entries_.size())));
  std::vector<RowSlot> slots;
  for (int i = 0; i < int(entries_.size()); ++i) slots.push_back({placeOf(i)});
  cells_->setSlots(slots);
  if (Node* notice = node().find("Text_notice")) notice->setVisible(entries_.empty());
}

void oldCastle::singleBack(const DressRecord& entry, bool updateRed) {
  selected_ = entry;
  // Only the rows on show are updated. The others get their highlight from selected_ when they are
  // filled.
  for (int index : cells_->shownRows())
    if (cells_->row(index)->as<castleChangeSingle>().updateCurDress(entry))
      selectedIndex_ = index + 1;
  updataDressInfo();
  if (updateRed) updateMenuRed();
  VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", {{"skinID", entry.dressID()}});
}

void oldCastle::setMode(Mode mode) {
  mode_ = mode;
  node()
      .at("Sprite_shop")
      .showFrame(mode_ == Shop ? "icon_castle_skin_shop.png" : "icon_castle_skin_closet.png");
}

void oldCastle::changeMode() {
  setMode(mode_ == Shop ? Wardrobe : Shop);
  selected_.reset();
  updateView();
  updateMenuRed();
}

void oldCastle::updateMenuRed() {
  const Table wardrobe = module<dressCtrl>().getDressWardrobeData();
  for (const Ref<Button>& tab : tabs_) {
    // Reads the wardrobe instead of entries_, because each tab needs its own answer and not just
    // the open one. In the shop the marks are all off.
    const bool hasNew =
        mode_ == Wardrobe &&
        std::ranges::any_of(wardrobe[tab->tag()].table().values(), [](const Value& entry) {
          const Value item = entry["itemID"];
          return item.isTrue() && module<backpackCtrl>().getNewItemInfo(item).byId(item).isTrue();
        });
    tab->at("Sprite_red").setVisible(hasNew);
  }
}

void oldCastle::jumpToDressByID(DressId dressID, bool toShop) {
  const int type = int(Value(dressltCtrl::getDressType(dressID)).num());
  setMode(toShop ? Shop : Wardrobe);
  const bool hasTab =
      std::ranges::any_of(kTabs, [&](const DressTab& tab) { return tab.type == type; });
  // For a type without a tab, the current tab stays, the loop below is skipped and the player gets
  // the tip.
  if (hasTab) selectTab(type);
  selected_.reset();
  updateView();
  for (int i = 0; hasTab && i < int(entries_.size()); ++i) {
    if (entries_[i].dressID() != dressID.num()) continue;
    // Sets the index here because singleBack finds it only among the rows on show. The scrolling
    // comes before singleBack to bring the cell into view for its highlight.
    select(i + 1);
    scrollTo(i);
    return singleBack(entries_[i], true);
  }
  VornDShowMsgTip(i18n("common_text_3828"));
}

void oldCastle::scrollTo(int index) {
  // With a list 480 high and a cell at y 322.5, the content moves to 240 - 322.5 = -82.5, which
  // centers the cell.
  list().setInnerPosition({0, list().height() / 2 - placeOf(index).y});
}

// ---- the cart

void oldCastle::runCartAction(const std::optional<Point>& from, int dressID) {
  Node& cart = node().at("Sprite_cart");
  // A second tap can come while the last animation still runs. Both are stopped, and the rotation
  // is reset because the wobble may have been cut off at an angle.
  flying_->stopActions();
  cart.stopActions();
  cart.setRotation(0);
  if (!from) {
    flying_->setVisible(false);
    return updateGreen();
  }
  flying_->setFrame(castleSkinRead::getIcon(dressID));
  flying_->setScale(1);
  flying_->setOpacity(255);
  flying_->setPosition(node().toNode(*from));
  flying_->setVisible(true);
  const Point to = node().toNode(cart.toWorldFromAnchor({0, 0}));
  // The picture flies for 0.3 seconds, fades for 0.2 and waits for 0.2, so the count changes after
  // 0.7 seconds. It is hidden before updateGreen, which would return early otherwise. The cart
  // starts to wobble as the picture arrives.
  flying_->run(sequence({parallel({scaleTo(0.3, 0.5), moveTo(0.3, {to.x, to.y + 50})}),
                         fadeOut(0.2), delay(0.2), own([this] {
                           flying_->setVisible(false);
                           updateGreen();
                         })}));
  std::vector<Action> wobble{delay(0.3)};
  for (double angle : {15, -10, 8, -5, 0}) wobble.push_back(rotateTo(0.1, angle));
  cart.run(sequence(wobble));
}

void oldCastle::updateGreen() {
  // While the picture flies, a cart message may already have led here through updateView. The old
  // count stays until the animation ends and calls this again.
  if (flying_->isVisible()) return;
  const int count = module<shopCtrl>().getDressShoppingCartList().count;
  node().at("Sprite_green").setVisible(count > 0);
  setChildText(node(), "Text_green", thousandsText(count));
}
