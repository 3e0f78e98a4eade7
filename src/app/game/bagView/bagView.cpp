// The bag, and beside it the shop that fills it.
#include "app/common/basePanel.h"
#include "app/common/i18n.h"
#include "app/common/nodeLookup.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/game/bagView/bagItemsView.h"
#include "app/game/bagView/bagShopView.h"

// Both pages share `content_`. Each is built on its first visit and then kept, so later switches
// only change which one is visible.
class bagView : public basePanel {
 public:
  // The things in the bag, or the shop.
  void initShowBtn(bool showBag) {
    // Marks the tab and also switches the page through `choose`; choosing the same page twice does
    // no harm, as it is built once.
    pages_->updateBtnState(showBag ? Items : Shop);
    choose(showBag ? Items : Shop);
  }
  // Whether the shop shows and sells the thing.
  bool shopViewJump(const Value& itemID) {
    // `shop_` is empty until the shop is first opened, so it is tested before its node is touched.
    // A hidden shop gives false and isn't searched.
    return shop_ && shop_->node().isVisible() && shop_->jumpTo(itemID);
  }

 protected:
  void ctor(const Args&) override {
    title_ = extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_title");
    pages_ = extendedChild<commonTabButtonNode>(*this, "CCS_commonTabButtonNode_tabs");
    auto chosen = [this](int page) { choose(page); };
    pages_->initData({{i18n("bag_items"), chosen, Items}, {i18n("bag_shop"), chosen, Shop}});
    choose(Items);
  }

 private:
  // These values are also the tags of the tab buttons, which `choose` gets back.
  enum Page { Items = 1, Shop = 2 };

  void choose(int page) {
    title_->setTitle(i18n(page == Items ? "bag_items" : "bag_shop"));
    if (page == Items && !items_) items_ = place<bagItemsView>();
    if (page == Shop && !shop_) shop_ = place<bagShopView>();
    if (items_) items_->node().setVisible(page == Items);
    if (shop_) shop_->node().setVisible(page == Shop);
  }

  template <class T>
  Handle<T> place() {
    auto page = createView<T>();
    content_->addChild(&page->node());
    // The height comes from `content_`, so a page fills the panel's content area.
    page->setHeight(content_->height());
    return page;
  }

  Child<Node> content_{this, "Size_Panel_content"};
  Handle<commonFramTitle> title_;
  Handle<commonTabButtonNode> pages_;
  Handle<bagItemsView> items_;
  Handle<bagShopView> shop_;
};

VIEW_CLASS(bagView);
VIEW_OPERATION(bagView, initShowBtn);
VIEW_OPERATION(bagView, shopViewJump);
VIEW_SAMPLE(bagView, [] { return Args(); });
