#include "app/facade/items/commonToolSource.h"

#include "app/common/language/i18nHtml.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/strings/numberText.h"
#include "app/facade/costs/ownedAmounts.h"
#include "app/facade/items/itemSources.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/shopCtrl.h"

VIEW_CLASS(commonToolSource);
VIEW_SAMPLE(commonToolSource, [] { return Args{Table{{"id", 300201}, {"needCount", 40}}}; });

void commonToolSource::ctor(const Args&) { bindBtnClose(); }

void commonToolSource::initData(const Args& data) {
  const Value id = id_ = data[0]["id"];
  need_ = data[0]["needCount"];
  Handle<rewardEventItem> item = createView<rewardEventItem>();
  item->initData({{"itemID", id}});
  item->setTouchOn(false);
  item_->addChild(item.node());
  name_->setText(publicRead::getName(id));
  des_->setText(publicRead::getDes(id));
  showOwned();
  const bool isSold = module<shopCtrl>().getShopItemByItemID(id).has_value();
  shop_->setVisible(isSold);
  others_->setVisible(!isSold);
  shop_->onClick([this, id] {
    closePanel();
    VornDJumpBagShopByItem(id);
  });
}

// Shows the new count when goods arrive that were ordered on another screen.
void commonToolSource::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", "MESSAGE_RESOURCE_UPDATE",
                    "MESSAGE_LORDINFO_UPDATE_BASE"},
                   [this](const Table&) { showOwned(); });
}

void commonToolSource::showOwned() {
  const double owned = VornDGetResCount(id_).value_or(0);
  const bool isEnough = owned >= need_.num();
  own_->setText(i18n_html(need_.isNothing() ? "tool_source_own" : "tool_source_need",
                          {{"member", thousandsText(owned)}, {"total", thousandsText(need_)}},
                          {{"member", Table{{"color", isEnough ? "#2c7a12" : "#c0261a"}}}}));
}
