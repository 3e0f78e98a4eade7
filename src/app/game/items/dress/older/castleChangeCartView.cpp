// The cart of the older dress screens, which buys everything that is ticked in one go.
#include <map>
#include <vector>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/panelDef.h"
#include "app/game/items/dress/older/castleChangeCartSingle.h"
#include "app/state/base/shownPrice.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/windowedList.h"

namespace {

// Rows are placed upwards from the bottom edge. Three entries ask for a height of 420, which puts
// the rows at 290, 160 and 30.
constexpr double kPitch = 130, kRoomOfRow = 140;

}  // namespace

// entries_ says which rows exist, and tableBuyList_ what each one adds to the bill. Rows report
// ticks and removals to dressBack, while a cart message makes fill rebuild both.
class castleChangeCartView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_2750"));
    bindClick(*buy_, [this] { buy(); });
    // The first callback makes a row, the second fills it for an index from 0. The tick comes from
    // tableBuyList_, not from the price, so an unticked dress stays unticked when its row is
    // filled again.
    rows_ = make<WindowedList>(
        *list_,
        [this](int) {
          auto row = createView<castleChangeCartSingle>();
          row->setScroll(list_.get());
          row->setHandle(
              [this](int item, std::optional<double> charge) { dressBack(item, charge); });
          return row.node();
        },
        [this](int index, Node& row) {
          const DressRecord& entry = entries_[index];
          row.as<castleChangeCartSingle>().initData(entry, tableBuyList_[*entry.shopItemID()]);
        });
    // Has to follow the creation of rows_, which fill uses.
    fill();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ITEM_CASTLE_CART_CHANGE", [this](const Table&) {
      // Closes the loading display that buy opened after a confirmed purchase.
      VornDCloseLoading(this);
      fill();
    });
  }

 private:
  // Reloads the whole cart and charges each entry its full price, so dresses the player had
  // unticked are ticked again.
  void fill() {
    entries_.clear();
    tableBuyList_.clear();
    for (const Value& group : module<shopCtrl>().getDressShoppingCartList().records.values())
      for (const Value& record : group.table().values()) {
        const DressRecord entry(record);
        entries_.push_back(entry);
        tableBuyList_[*entry.shopItemID()] = dressEntry::price(entry);
      }
    node().at("Text_notice").setVisible(entries_.empty());
    // With fewer entries than before, the old slots go before the size changes, so that no row is
    // filled from an index past the end of entries_.
    if (entries_.size() < rows_->slots().size()) rows_->setSlots({});
    list_->setInnerSize({list_->width(), kRoomOfRow * double(entries_.size())});
    std::vector<RowSlot> slots;
    for (int i = 1; i <= int(entries_.size()); ++i)
      slots.push_back({{320, list_->innerSize().height - kPitch * i}});
    rows_->setSlots(slots);
    updateBtn();
  }

  // Keeps an unticked dress at 0 and erases a removed one. entries_ is left alone until the next
  // fill.
  void dressBack(int shopItemID, std::optional<double> charge) {
    if (charge) {
      tableBuyList_[shopItemID] = *charge;
    } else {
      tableBuyList_.erase(shopItemID);
    }
    updateBtn();
  }

  // Unticked dresses count as 0: one ticked at 500 and one unticked at 300 give 500.
  double total() const {
    double sum = 0;
    for (const auto& [item, charge] : tableBuyList_) sum += charge;
    return sum;
  }

  void updateBtn() {
    setChildText(node(), "Text_gold", thousandsText(total()));
    buy_->setEnabled(total() > 0);
  }

  // The list and the price are copied when the dialog opens, so the answer applies to what the
  // player was shown, even if fill runs in the meantime.
  void buy() {
    Table buyList;
    for (const auto& [item, charge] : tableBuyList_)
      if (charge > 0) buyList.set(item, 1);
    VornDShowBuyBox(i18n("common_text_2746"), total(), i18n("common_text_054"),
                    own([this, buyList, price = total()](int answer) {
                      if (answer != MSGBOX_CALLBACK_YES) return;
                      // Made before the purchase call and alive until the callback ends, so it
                      // spans that call.
                      const ShownPrice shown(price);
                      module<shopCtrl>().buyInDressShoppingCart(buyList);
                      VornDCreatrNewLoading(this);
                    }));
  }

  std::vector<DressRecord> entries_;
  std::map<int, double> tableBuyList_;  // price by shop item, 0 if it isn't ticked
  Ref<WindowedList> rows_;
  Child<ScrollView> list_{this, "Size_ScrollView_cart"};
  Child<Button> buy_{this, "Button_buy"};
};

VIEW_CLASS(castleChangeCartView);
VIEW_PHASE(castleChangeCartView, empty, [] {
  for (const Value& group : module<shopCtrl>().getDressShoppingCartList().records.values())
    for (const Value& dress : group.table().values())
      module<shopCtrl>().removeFromShoppingCart(dress["shopItemID"].integer());
  return Args{};
});
// Puts every third dress into the cart (0, 3, 6 and so on); the count runs on across the
// categories.
VIEW_SAMPLE(castleChangeCartView, [] {
  int count = 0;
  for (const Table::Entry& category : module<shopCtrl>().getDressShopList().lists)
    for (const Value& dress : category.value.table().values())
      if (count++ % 3 == 0) module<shopCtrl>().addToShoppingCart(dress["shopItemID"].integer());
  return Args{};
});
