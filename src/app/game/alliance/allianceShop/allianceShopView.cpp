/*
 * Shows two pages of goods, the store and the goods for stocking it, and lets curType decide which
 * list, balance and help text belong on screen. Switching pages takes two calls in this order:
 * changeState sets the type and the header, then updateScrollWithData fills the list. The first
 * fill of a page also builds its layout, while later fills replace the goods inside the same
 * eventTable. The store messages lead to that same refill.
 */
#include "app/game/alliance/allianceShop/allianceShopView.h"

#include <algorithm>
#include <vector>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/yellowTab.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/game/alliance/allianceShop/alliancePoints.h"
#include "app/game/alliance/allianceShop/allianceShopSingle.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/base/keepAsking.h"

VIEW_CLASS(allianceShopView);
VIEW_OPERATION(allianceShopView, setJumpToItemId);
VIEW_OPERATION(allianceShopView, changeState);
VIEW_SAMPLE(allianceShopView, [] { return Args{}; });

namespace {

constexpr double kMargin = 6;
constexpr Size kStoreCell{314, 163}, kStockingCell{314, 150};

}  // namespace

void allianceShopView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_192"));
  // Read once for the life of the panel. stockingList later picks from it the goods that are on
  // offer.
  allianceItems_ = allianceltCtrl::getAllianceItemList();
  for (const Page& page : pages_)
    bindClick(node().at(page.button), [this, type = page.type] {
      // Has to come before the refill, which chooses goods and list by curType.
      changeState(type == gIDDef::ALLIANCE_HONOR);
      updateScrollWithData();
    });
  bindClick(node().at("Button_help"), [this] { showHelp(); });
  bindClick(node().at("Button_log"), [this] { openPanel("allianceShopLogView", {curType}); });
  empty_->setVisible(false);
  // Stays over the store's list until updateScrollWithData runs for that page and closes it.
  VornDShowLoading(&node().at(pages_[0].list));
  // Sets only the header and buttons. The list stays unfilled until the data arrives or a page
  // button is tapped.
  changeState(true);
}

void allianceShopView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_STORE_LIST_SUCCESS",
                  [this](const Table&) { updateScrollWithData(); });
  // A new balance changes no goods, so the lists are left alone.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_SCIENCE_POINT_UPDATE",
                  [this](const Table&) { updatePoint(); });
  if (gzym())
    VornDAddMessage(this, "MESSAGE_ALLIACNE_STORE_REFRESH",
                    [this](const Table&) { updateScrollWithData(); });
}

void allianceShopView::endShow() {
  // Leaves before the first request is sent.
  if (allianceDesRead::isPlayerMigrated()) return closePanel();
  keepAsking(*this, [this] {
    return module<allianceStore>().reqAllianceStoreData().then(own([this](const Answer& answer) {
      // Any answer that is not done still fills the list with what the store module holds, which
      // also ends the loading sign. For the others the refill comes from the messages registered
      // above.
      if (!answer.isDone()) updateScrollWithData();
    }));
  });
}

// Changes neither the lists nor the balance, so a caller that switches pages later must call
// updateScrollWithData as well.
void allianceShopView::changeState(bool isStore) {
  curType = isStore ? gIDDef::ALLIANCE_HONOR : gIDDef::ALLIANCE_SCORE;
  for (const Page& other : pages_) {
    Button& button = node().at<Button>(other.button);
    button.setBright(other.type == curType);
    showChosenOnYellow(button, other.type == curType);
    // The button of the current page takes no touches, so a second tap on it does not fill the
    // list again.
    button.setTouchEnabled(other.type != curType);
  }
  setChildText(node(), "Text_type", i18n(page().title));
  node().at("Sprite_type").showFrame(page().icon);
}

void allianceShopView::updatePoint() {
  setChildText(node(), "Text_point", thousandsText(alliancePoints(curType)));
}

// ---- the lists

void allianceShopView::updateScrollWithData() {
  updatePoint();
  const bool isStore = curType == gIDDef::ALLIANCE_HONOR;
  // The copy is needed because mergeOldShopItem appends sold-out goods, which must not end up in
  // the store module's own list.
  Table goods = isStore ? mergeOldShopItem(module<allianceStore>().getItemList().table.copy())
                        : stockingList();
  empty_->setVisible(goods.isEmpty());
  for (const Page& other : pages_) node().at(other.list).setVisible(other.type == curType);

  // Positions count from 1, and 1 stands for no jump.
  int jump = 1;
  // Empties jumpTo_ at once, so the wish counts for one fill only. It is dropped even if the item
  // is not found or the page already has its layout.
  const Value wanted = std::exchange(jumpTo_, {});
  // Runs backwards so that the first match wins. With the items 5, 7, 7 and 7 wanted, jump becomes
  // 3 and then 2.
  for (int i = goods.size(); i >= 1 && !wanted.isNothing(); --i)
    if (goods[i]["itemID"].num() == wanted.num()) jump = i;

  Page& shown = page();
  if (shown.goods) {
    // The layout was built on this very eventTable, so its contents are replaced and the table
    // itself is kept. The scroll position is not set here.
    shown.goods->replace(goods);
  } else {
    shown.goods = make<eventTable>();
    // The goods go in before the layout is made, since the jump below refers to a position among
    // them.
    shown.goods->replace(goods);
    makeLayout(shown);
    if (jump > 1) {
      shown.layout->scrollToIndex(jump);
    } else {
      node().at<ScrollView>(shown.list).jumpToTop();
    }
  }
  VornDCloseLoading(&node().at(shown.list));
}

// Keeps sold-out goods in place of letting them vanish while the panel is open. If 1, 2, 3 were
// shown and the store now has 1 and 3, the result is 1, 3 and then 2 with a count of 0. On the
// first call nothing is remembered and the goods come back unchanged.
Table allianceShopView::mergeOldShopItem(Table goods) {
  if (remembered_.isTable()) {
    for (const Value& old : remembered_.table().values()) {
      const bool isThere = std::ranges::any_of(goods.values(), [&](const Value& good) {
        return good["itemID"].num() == old["itemID"].num();
      });
      if (isThere) continue;
      // Copied so that the zero count is not written into the remembered row.
      Table gone = old.table().copy();
      gone.set("itemCount", 0);
      goods.push(gone);
    }
  }
  // Remembers the merged list, not just the store's, so goods that are gone also survive the fills
  // after this one.
  remembered_ = goods;
  return goods;
}

// Returns the goods with which officers can stock the store now, limited offers first.
Table allianceShopView::stockingList() const {
  const Table offers = module<allianceStore>().getShopItemList();
  std::vector<Table> stocking;
  for (const Value& item : allianceItems_.values()) {
    const Value offer = offers.byId(item["itemID"]);
    // Goods without a current offer are left out.
    if (!offer.isTable()) continue;
    Table good = item.table().copy();
    good.set("timeinfo", offer["timeinfo"]);
    good.set("timeOrder", offer["timeinfo"].isNothing() ? 0 : 1);
    stocking.push_back(good);
  }
  // Limited goods have timeOrder 1 and come first, then the lower itemID. Limited 12, plain 3 and
  // limited 7 become 7, 12, 3.
  std::ranges::stable_sort(stocking, [](const Table& a, const Table& b) {
    const double first = a["timeOrder"].num(), second = b["timeOrder"].num();
    return first != second ? first > second : a["itemID"].num() < b["itemID"].num();
  });
  return Table::listOf(stocking);
}

// Called once for each page, after its goods exist. Cells fill from the right in right-to-left
// languages.
void allianceShopView::makeLayout(Page& page) {
  ScrollView& scroll = node().at<ScrollView>(page.list);
  const bool isStore = page.type == gIDDef::ALLIANCE_HONOR;
  page.layout = VornDCreateLayout(
      scroll.inner(),
      {.eTable = page.goods,
       .scroll = &scroll,
       .createCell = [](const CellInfo&) { return createView<allianceShopSingle>().node(); },
       .refreshCell =
           [type = page.type](const CellInfo& info) {
             info.cell->as<allianceShopSingle>().setItemData(info.getData().table(), type);
           },
       .getCellSize = [isStore](const Value&) { return isStore ? kStoreCell : kStockingCell; },
       .start = VornDFIsRA() ? gStartCorner::top_right : gStartCorner::top_left,
       .padding = {.left = kMargin, .right = kMargin}});
}

void allianceShopView::showHelp() {
  const bool isStore = curType == gIDDef::ALLIANCE_HONOR;
  const std::string text = isStore ? i18n("alliance_score_001")
                                   : i18n("common_text_274") + "\n\n" + i18n("common_text_275");
  VornDShowMsgBox(text, i18n("common_text_204"), {}, {}, {.data = {.title = i18n(page().title)}});
}
