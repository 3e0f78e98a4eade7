// The dress screen's categories and filters, and the strip of dresses that pass the filters.
#include <algorithm>
#include <tuple>

#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/facade/progress/unlocks.h"
#include "app/facade/world/navigation.h"
#include "app/game/items/dress/zym_castleChangeView.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/dress/skinCtrl.h"
#include "app/state/shop/shopCtrl.h"

namespace {

// The number is the dress type kept in curDressType_. The button comes from the row's position
// instead: number 9 is in the second row and so belongs to Button_seclet_2. Moving a row therefore
// moves the category to another button.
struct Category {
  int number;
  const char* label;
  const char* title;
};
// In the order of their buttons.
constexpr Category kCategories[] = {{1, "buildDes_name_101", "cityeffect_name_10"},
                                    {9, "zym_common_07", "zym_common_07"},
                                    {2, "dressup_text_06", "dressup_text_06"},
                                    {3, "common_text_4429", "common_text_4429"},
                                    {10, "castle_effects_01", "castle_effects_01"}};
constexpr int kScenes = 9, kCastles = 1;
// Read as kFilters[filter - 1], so the order has to follow the values of the filters, which count
// from 1.
constexpr const char* kFilters[] = {"common_text_635", "common_text_4589", "common_text_102"};
constexpr double kFilterStep = 38, kFilterFirst = 30;
constexpr Color kChosen{255, 223, 138}, kOther{236, 220, 184}, kGray{140, 132, 120};

}  // namespace

// ---- categories

Button& zym_castleChangeView::categoryButton(int category) const {
  for (int i = 0; i < int(std::size(kCategories)); ++i)
    if (kCategories[i].number == category)
      return node().at<Button>("Button_seclet_" + std::to_string(i + 1));
  // An unknown category falls back to the first button, so callers always get a valid reference.
  return node().at<Button>("Button_seclet_1");
}

void zym_castleChangeView::buildCategories() {
  for (const Category& category : kCategories) {
    Button& button = categoryButton(category.number);
    // Scenes stay locked until all obstacles in the city are demolished. A locked button still
    // gets its click handler, because tapCategory() checks the condition again and explains it to
    // the player.
    const bool isLocked = category.number == kScenes && !gIsAllObstacleDemolished();
    button.at("Node_center_lock").setVisible(isLocked);
    button.at("Text_btn").setVisible(!isLocked);
    setChildText(button, isLocked ? "Text_btn_lock" : "Text_btn", i18n(category.label));
    if (isLocked) VornDToCenter(&button.at("Node_center_lock"), 5, VornDFIsRA(), true);
    VornDAddNoMoveClick(button, own([this, number = category.number] { tapCategory(number); }));
  }
  // Only marks the castles as chosen. The strip itself is filled later in onEnterPanel().
  selectCategory(kCastles);
}

// Sets the category and the parts that depend on it, but doesn't reload the strip. That is left to
// the caller.
void zym_castleChangeView::selectCategory(int chosen) {
  curDressType_ = chosen;
  for (const Category& category : kCategories) {
    Button& button = categoryButton(category.number);
    const bool isChosen = category.number == chosen;
    // The chosen button takes no touches, so tapping it again can't restart the strip.
    button.setTouchEnabled(!isChosen);
    button.at<Text>("Text_btn").setTextColor(isChosen ? kChosen : kOther);
    if (!isChosen) continue;
    node().at("Image_btn_mask").setPosition(button.position());
    extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_lord")
        ->setTitle(i18n(category.title));
  }
  const bool isCityCastle = chosen == kCastles && VornDIsInMainCity();
  node().at("Button_jump").setVisible(isCityCastle);
  node().at("Button_Illustration").setVisible(isCityCastle);
  node().at("Tab_day_night").setVisible(isCityCastle && !(stage_ && stage_->isWorld()));
}

void zym_castleChangeView::tapCategory(int category) {
  // Returns before anything is changed, so the former category and strip stay as they are.
  if (category == kScenes && !gIsAllObstacleDemolished()) {
    VornDShowMsgTip(i18n("quest_unlockland_33"));
    return;
  }
  btntag_ = category;
  showFilters(false);
  // Must come before isOwnAllDress(), which looks at curDressType_.
  selectCategory(category);
  // jumpToDressByID() and showScene() set isShowSence_ before they call this, so a category opened
  // by code makes no sound.
  if (!isShowSence_) VornDPlaySound();
  if (isOwnAllDress()) return useFilter(All);
  isShowSence_ = false;
  // Makes collect() rank the looks again. Otherwise ranking_ would still hold the skins of the
  // former category.
  isSort_ = true;
  startOver();
}

// ---- filters

void zym_castleChangeView::buildFilters() {
  Node& list = node().at("Panel_Sort");
  const Node& row = node().at("Panel_Default");
  for (int filter = All; filter <= Owned; ++filter) {
    Ref<Node> button = row.clone();
    button->setVisible(true);
    button->setTag(filter);
    button->setAnchor(0.5, 0.5);
    // The list fills from the top down: filter 1 is at 30 + 2 * 38 = 106, filter 2 at 68 and
    // filter 3 at 30.
    button->setPosition(list.width() / 2,
                        kFilterFirst + (int(std::size(kFilters)) - filter) * kFilterStep);
    setChildText(*button, "Text_Sort_Desc", i18n(kFilters[filter - 1]));
    bindClick(*button, own([this, filter] { tapFilter(filter); }));
    list.addChild(button);
  }
  // Finds the buttons by their tags, so it can only run once all of them have been added.
  colorFilters();
  showFilters(false);
}

void zym_castleChangeView::colorFilters() {
  const bool isComplete = isOwnAllDress();
  for (int filter = All; filter <= Owned; ++filter) {
    Node& button = *node().at("Panel_Sort").childByTag(filter);
    // Gray takes precedence over the colour of the chosen filter, since a filter for missing
    // dresses has nothing to show once the category is complete.
    button.at<Text>("Text_Sort_Desc")
        .setTextColor(filter == NotOwned && isComplete ? kGray
                      : filter == tag_                 ? kChosen
                                                       : kOther);
  }
}

// Opens or closes the list of filters. The arrow points down while the list is open.
void zym_castleChangeView::showFilters(bool areShown) {
  node().at("Panel_Sort").setVisible(areShown);
  node().at("Button_moreselect").setScaleY(areShown ? 1 : -1);
}

void zym_castleChangeView::tapFilter(int filter) {
  VornDPlaySound();
  // The refusal leaves tag_ and the strip alone. The colours are refreshed because the category
  // may have become complete since they were last set.
  if (filter == NotOwned && isOwnAllDress()) {
    VornDShowMsgTip(i18n("dressup_text_69"));
    colorFilters();
    return showFilters(false);
  }
  useFilter(filter);
}

void zym_castleChangeView::useFilter(int filter) {
  // collect() reads tag_ and isSort_, so both have to be set before the strip starts over.
  setFilter(filter);
  showFilters(false);
  isShowSence_ = false;
  startOver();
}

// Changes the filter and its controls without restarting the strip. This lets collect() call it
// while it is filling the strip.
void zym_castleChangeView::setFilter(int filter) {
  tag_ = filter;
  isSort_ = true;
  node().at<Text>("Text_selectShow").setText(i18n(kFilters[filter - 1]));
  for (int other = All; other <= Owned; ++other)
    node().at("Panel_Sort").childByTag(other)->setTouchEnabled(other != filter);
  colorFilters();
}

// ---- all dresses, as records by skin

Table zym_castleChangeView::looks(int category) const {
  if (category == kScenes) return castleSkinRead::getScenesDress();
  // The copy keeps collect(), which puts the player's own records into this table, from changing
  // the shop's list.
  return module<shopCtrl>().getDressShopList_new().byId(category).table().copy();
}

// Returns the player's dresses of the category, one per look: the worn one if there are several, or
// else the one that lasts longest. An item that gives the look counts only if the look isn't owned.
Table zym_castleChangeView::held(int category) const {
  const dressCtrl& dresses = module<dressCtrl>();
  // The parts are compared from left to right. An owned dress beats an item even if the item would
  // last forever. Among equals in that respect the worn one wins, then a permanent one, then the
  // one with more time left. A missing time counts as 0.
  auto weight = [&](const DressRecord& record) {
    return std::tuple(!record.itemID(), dresses.isCurrentSetting(record.dressID()),
                      record.forever(), record.remainTime().value_or(0));
  };
  Table bySkin;
  for (const Value& record : dresses.getWardrobeOf(category).values()) {
    const int skin = dressltCtrl::skinOf(record["dressID"]);
    // Only a strictly greater weight replaces a record, so the first one stays on a tie.
    if (!bySkin.has(skin) || weight(record) > weight(bySkin[skin])) bySkin.set(skin, record);
  }
  return bySkin;
}

// Compares looks, not dress ids, and held() includes items, so a look available only through an
// item counts as owned. A category without looks counts as complete.
bool zym_castleChangeView::isOwnAllDress() const {
  const Table held = this->held(curDressType_);
  for (const Table::Entry& e : looks(curDressType_))
    if (!held.has(e.key)) return false;
  return true;
}

// ---- the strip

// Sorts the looks: the worn one first, then the others that the player owns, then the rest. Within
// each group the newest comes first.
void zym_castleChangeView::rankLooks(const Table& all, const Table& held) {
  const dressCtrl& dresses = module<dressCtrl>();
  std::vector<std::pair<int, int>> ranks;
  for (const Table::Entry& e : all) {
    // The keys are skins written as text. The result is used without a check, so each key must be
    // a number.
    const int skin = int(*parseNumber(e.key.text()));
    bool isWorn = false;
    // Several dresses can share a look, and wearing any one of them puts the look first.
    for (const Value& id : dressltCtrl::getSameDressList(skin).values())
      isWorn = isWorn || dresses.isCurrentSetting(id);
    ranks.push_back({isWorn ? 3 : held.has(e.key) ? 2 : 1, skin});
  }
  // Pairs compare by rank and then by skin, both descending: (3, 101), (2, 205), (2, 204), (1,
  // 300). A higher skin number is taken as newer.
  std::ranges::sort(ranks, std::greater());
  ranking_.clear();
  for (auto [rank, skin] : ranks) ranking_.push_back(skin);
}

// Only appends, so strip_ has to be empty when this is called.
void zym_castleChangeView::collect() {
  // Once the player owns every dress, the filter for missing dresses would show nothing.
  if (tag_ == NotOwned && isOwnAllDress()) setFilter(All);
  Table all = looks(curDressType_);
  const Table held = this->held(curDressType_);
  if (tag_ == All) {
    // The player's record replaces the shop's record for the same look, and owned looks that the
    // shop doesn't list are added.
    for (const Table::Entry& e : held) all.set(e.key, e.value);
    // The ranking is kept until isSort_ is set again, so wearing a dress doesn't reorder the strip
    // under the player's finger.
    if (isSort_) rankLooks(all, held);
    isSort_ = false;
    // A ranked skin that no longer has a record is skipped.
    for (int skin : ranking_)
      if (const Value record = all[skin]; record.isTable()) strip_.push_back(record);
  } else if (tag_ == NotOwned) {
    for (const Table::Entry& e : all)
      if (!held.has(e.key)) strip_.push_back(e.value);
    std::ranges::sort(strip_, [](const DressRecord& a, const DressRecord& b) {
      return a.dressID() > b.dressID();
    });
  } else {
    // Takes the wardrobe as it is rather than through held(), so several records with the same
    // look each get a cell.
    const Table dresses = module<dressCtrl>().getWardrobeOf(curDressType_);
    for (const Value& record : dresses.values()) strip_.push_back(record);
  }
}

void zym_castleChangeView::fitCell(castleChangeScrollSingle& cell) {
  const dressCtrl& dresses = module<dressCtrl>();
  const int dress = cell.getClassData().dressID();
  // The classic dress keeps its colours even without an ownership record.
  if (!dresses.ownDress(dress) && !dresses.isClassic(dress))
    VornDSetNodeGray(cell.getIcon(), true, true);
}

void zym_castleChangeView::select(Node& item, int index) {
  // The background marks the cells that aren't chosen, so the chosen one is the only cell without
  // it.
  for (Node* other : listDress->getItems()) cellOf(*other).getBg()->setVisible(other != &item);
  dressingView::select(item, index);
  // Comes after the base class has handled the choice, because the marks on the arrows depend on
  // listDressIndex_.
  refreshDressRed();
}

void zym_castleChangeView::refreshDressRed() {
  const skinCtrl& marks = module<skinCtrl>();
  for (const Category& category : kCategories)
    categoryButton(category.number)
        .at("Sprite_RedPoint")
        .setVisible(marks.isNewDressType(std::to_string(category.number)));
  bool isLeftNew = false, isRightNew = false;
  const auto& items = listDress->getItems();
  for (int i = 0; i < int(items.size()); ++i) {
    castleChangeScrollSingle& cell = cellOf(*items[std::size_t(i)]);
    cell.updateRed();
    const bool isNew = marks.isNewSkin(cell.getClassData().dressID());
    // With index 3 chosen, a new dress at 1 marks the left arrow and one at 5 the right arrow. The
    // chosen dress marks neither, but puts a mark on its action buttons below.
    isLeftNew = isLeftNew || (isNew && i < listDressIndex_);
    isRightNew = isRightNew || (isNew && i > listDressIndex_);
  }
  node().at("Button_left").at("Sprite_red").setVisible(isLeftNew);
  node().at("Button_right").at("Sprite_red").setVisible(isRightNew);
  const bool isNew = curDressData_ && marks.isNewSkin(curDressData_->dressID());
  for (const char* button : {"Button_Acquisition", "Button_obtain"})
    node().at(button).at("Sprite_RedPoint").setVisible(isNew);
}
