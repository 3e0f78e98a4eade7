#include "app/facade/items/commonToolSource.h"

#include "app/common/language/i18nHtml.h"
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
  const Value id = data[0]["id"], need = data[0]["needCount"];
  Handle<rewardEventItem> item = createView<rewardEventItem>();
  item->initData({{"itemID", id}});
  item->setTouchOn(false);
  item_->addChild(item.node());
  name_->setText(publicRead::getName(id));
  des_->setText(publicRead::getDes(id));
  const double owned = VornDGetResCount(id).value_or(0);
  const bool isEnough = owned >= need.num();
  own_->setText(i18n_html(need.isNothing() ? "tool_source_own" : "tool_source_need",
                          {{"member", thousandsText(owned)}, {"total", thousandsText(need)}},
                          {{"member", Table{{"color", isEnough ? "#2c7a12" : "#c0261a"}}}}));
  const bool isSold = module<shopCtrl>().getShopItemByItemID(id).has_value();
  shop_->setVisible(isSold);
  others_->setVisible(!isSold);
  shop_->onClick([this, id] {
    closePanel();
    VornDJumpBagShopByItem(id);
  });
}
