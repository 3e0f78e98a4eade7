// The items for coffee with the companions, which the player can use and buy.
#include "app/common/language/i18n.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/items/itemUseView.h"

namespace {

class divineBuyView : public itemUseView {
 protected:
  void ctor(const Args& params) override {
    itemUseView::ctor(params);
    initData({gItemEffectDef::BEAUTY_DIVINE});
  }
  std::string title() const override { return i18n("beauty_title_24"); }
};
VIEW_CLASS(divineBuyView, .layout = "itemUseView");
VIEW_SAMPLE(divineBuyView, [] { return Args(); });

}  // namespace
