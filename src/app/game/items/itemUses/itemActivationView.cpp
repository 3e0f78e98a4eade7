// Opens an item that needs other items, and sells those that are missing.
#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/backpackDef.h"
#include "app/game/items/itemUses/materialView.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/shop/shopCtrl.h"

namespace {

constexpr double kNameWidth = 400, kRecount = 0.5;

}  // namespace

class itemActivationView : public materialView {
 public:
  void ctor(const Args&) override {
    prepare({"common_text_2099", "common_text_2100", "common_text_246", "common_text_2098"});
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                    [this](const Table& m) { changed(m["itemMap"].table()); });
  }

  void initData(const Args& data) override {
    tableMaterial_ = backpackltCtrl::getUseCondition(data[0], gItemUseCondType::ITEM);
    fill(data[0], tableMaterial_, kNameWidth);
  }

 private:
  double held() const { return module<backpackCtrl>().getItemCount(curItemID_); }

  void changed(const Table& counts) {
    // If the item itself isn't in the message, its materials may be, so the counts are refreshed
    // at once. Otherwise its own count changed: the panel closes when none are left, or recounts
    // after half a second.
    if (!counts.has(curItemID_.text())) return updateView();
    if (!gzym()) playUseEffect();
    if (held() <= 0) return closePanel();
    node().after(kRecount, [this] { updateView(); });
  }

  void updateView() override {
    // Limited by the scarcer side: 5 items with materials for 3 give 3. An item without conditions
    // is limited by its own count.
    canUse_ = tableMaterial_.isEmpty() ? held() : std::min(held(), enoughFor());
    missing_ = {};
    // Stops at the first lacking material that the shop sells and passes over those it doesn't.
    // Table entries count from 1 and cells from 0, hence i + 1.
    for (int i = 0; i < tableMaterial_.size() && !missing_; ++i)
      if (tableMaterialSingle_[std::size_t(i)]->getMergeCount() <= 0)
        missing_ = module<shopCtrl>().getShopItemByItemID(tableMaterial_[i + 1]["id"]);
    all_->setTitle(i18n(missing_ ? "common_text_282" : "common_text_2098"));
    if (!gzym()) return;
    all_->setNormalImage(missing_ ? "zym_common_btn_green_long.png"
                                  : "zym_common_btn_claim_long.png");
    one_->setNormalImage(missing_ ? "zym_common_btn_claim_long.png"
                                  : "zym_common_btn_brown_long.png");
  }

  void pressed(bool isAll) override {
    // Counts again because the update after a change can be delayed, and the stored numbers may be
    // old.
    updateView();
    if (canUse_ > 0)
      return void(module<backpackCtrl>().reqUseItem(curItemID_, isAll ? canUse_ : 1));
    // Matches the title set in updateView(): the button that otherwise uses as many items as
    // possible now offers the missing material for sale.
    if (isAll && missing_) {
      openPanel("shopSingleBuy", {*missing_, Table{{"curValue", held()}, {"maxCount", held()}}});
      return;
    }
    VornDShowMsgTip(i18n("common_text_2101"), itemDesRead::getIcon(curItemID_, true),
                    isAll ? &*all_ : &*one_);
  }

  Table tableMaterial_;
  double canUse_ = 0;
  std::optional<ShopItem> missing_;  // the first missing item that the shop sells
};

VIEW_CLASS(itemActivationView);
VIEW_SAMPLE(itemActivationView, [] { return Args{802631}; });
VIEW_PHASE(itemActivationView, missing, [] {
  // Takes away the whole stock of the material by gaining a negative count, so that the sample
  // starts without it.
  askModule("playerGoods", "gain", {802632, -module<backpackCtrl>().getItemCount(802632)});
  return Args{802631};
});
