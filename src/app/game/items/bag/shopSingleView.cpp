// The plain cell of the item shop, made without a layout: an item with its price, and how many are
// left.
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/game/items/bag/shopGoodCell.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/shopCtrl.h"

namespace {

constexpr Color kName{175, 175, 175};
constexpr Color kOldPrice{145, 145, 145}, kSoldOutPrice{125, 125, 125}, kPrice{255, 255, 255};
constexpr Size kButton{176, 64}, kOldPriceArea{85, 25};
// Without an old price, the price stands at half the button's height of 64. With one, it moves up
// to 42 to make room for the old price at 18.
constexpr double kPriceY = 32, kRaisedPriceY = 42, kOldPriceY = 18, kStrikeMargin = 3;

// Names, sizes and places a part and adds it to its parent. A width of 0, the default, leaves the
// part's size alone, as for the labels.
template <class T>
T* put(Node& parent, const Ref<T>& part, const char* name, Point at, Size size = {}) {
  part->setName(name);
  // The cast makes the compiler look up `setSize` in `Node`, so a function of the same name in `T`
  // can't hide it.
  if (size.width > 0) static_cast<Node&>(*part).setSize(size);
  part->setPosition(at);
  parent.addChild(part);
  // The parent's width is read at this moment, so a parent needs its size before parts are put
  // into it.
  VornDFTargetForRight(*part, parent.width());
  // The caller's `Ref` is often a temporary. The plain pointer relies on the parent to keep the
  // part alive.
  return part.get();
}

}  // namespace

// Builds its nodes in `ctor` and fills them in `initData`, which also runs again after a purchase.
// `initData` uses `oldPrice_`, `strike_` and `veil_` unchecked, so `ctor` must come first.
class shopSingleView : public shopGoodCell {
 public:
  void initData(const ShopItem& good) override {
    good_ = good;
    picture_->initData({{"itemID", good.id()}});
    showName(*name_, kName);
    hot_->setVisible(good.hot());
    price_->setText(thousandsText(good.price()));
    showOldPrice();
    showStock();
  }

  void onMessageListener() override {
    VornDAddMessages(this, {"MESSAGE_MALL_BUY_SUCCESS"}, [this](const Table& message) {
      // Filling the cell again with its own goods makes `showStock` ask `shopCtrl` for the new
      // count, if the goods have no original price.
      if (message["shopItemID"] == good_.shopItemID()) initData(good_);
    });
  }

 protected:
  double tipDelay() const override { return 0.2; }
  bool tellsSoldOut() const override { return false; }

  Ref<Node> makeNode(const ViewTarget& target) override {
    return target.node ? target.node : make<Node>("shopSingleView");
  }

  void ctor(const Args& params) override {
    Node* icon = put(node(), make<Node>(), "Node_1", {21, -108}, {92, 92});
    put(*icon, make<Image>("frame_item_base_01.png"), "Image_bg", {46, 46}, {92, 92});
    put(*icon, make<Image>("common_transparent.png"), "Image_item", {46, 46}, {76, 76});
    put(*icon, make<Image>("common_troopdetail_frame_black.png"), "Image_1", {46, 14}, {86, 22});
    put(*icon, label(16, {255, 255, 255}), "Text_num", {46, 14});
    put(*icon, make<Image>("common_frame01.png"), "frame_square_frm", {46, 46}, {98, 98});
    // The transparent button lies at the icon's position plus half the icon's size: 21 + 46 = 67
    // and -108 + 46 = -62. At 96 points it is slightly larger than the icon's 92.
    Button* tip =
        put(node(), make<Button>("common_transparent.png"), "Button_tip", {67, -62}, {96, 96});
    tip->setPressZoom(false);
    Image* hot =
        put(node(), make<Image>("common_btn_red_small.png"), "Items_hot_1", {33, -20}, {62, 26});
    Text* hotText = put(*hot, label(16, kPrice), "Text_hot", {31, 13});
    hotText->setText("HOT");
    Text* name = put(node(), label(19, kName), "Text_name", {214, -42});
    name->setTextArea({180, 62});
    name->setAlign(VornDFIsRA() ? Align::Right : Align::Left);

    Button* buy =
        put(node(), make<Button>("common_btn_green_long.png"), "Button_buy", {214, -110}, kButton);
    put(*buy, make<Image>(publicRead::getSIcon(gIDDef::GOLD)), "icon_point", {34, kPriceY},
        {30, 30});
    put(*buy, label(22, kPrice), "Text_point", {108, kPriceY});
    oldPrice_ = put(*buy, label(20, kOldPrice), "Text_oldPrice", {108, kOldPriceY});
    oldPrice_->setTextArea(kOldPriceArea);
    oldPrice_->setAlign(Align::Center);
    // The old price has a fixed area, so the line has a fixed width too: 85 + 2 * 3 = 91. It needs
    // no new size when the text changes.
    strike_ = put(*buy, make<Image>("color_white.png"), "Image_strike", {108, kOldPriceY},
                  {kOldPriceArea.width + 2 * kStrikeMargin, 4});
    strike_->setColor(kOldPrice);

    // Put in last, so that it lies over the other parts when `showStock` shows it for sold-out
    // goods.
    veil_ = put(node(), make<Image>("common_Items_bg01.png"), "Image_veil", {160, -75}, {325, 160});
    veil_->setCapInsets({30, 30, 129, 107});
    veil_->setOpacity(153);
    // The base class's `ctor` comes last here, when the nodes it may need exist and have their
    // names.
    shopGoodCell::ctor(params);
  }

 private:
  // Makes a text with its anchor in the middle, so the positions in `ctor` are those of a text's
  // centre.
  static Ref<Text> label(double size, Color color) {
    auto text = make<Text>("", size);
    text->setAnchor(0.5, 0.5);
    text->setTextColor(color);
    return text;
  }

  void showOldPrice() {
    const auto original = good_.originalPrice();
    oldPrice_->setVisible(original.has_value());
    strike_->setVisible(original.has_value());
    // Sets the height in both cases, because a cell can be filled again with goods of the other
    // kind.
    price_->setY(original ? kRaisedPriceY : kPriceY);
    if (original) oldPrice_->setText(thousandsText(*original));
  }

  // Shows how many are left. For goods of the discount shop, the numbers are in `good_`; for all
  // others, `shopCtrl` has them.
  void showStock() {
    const Value cur = good_.table["cur"];
    // A missing `cur` doesn't mean sold out. With an original price and `cur` at 0, the button is
    // disabled, the price turns grey and the veil appears; with no `cur`, the goods can still be
    // bought.
    const bool isSoldOut = good_.originalPrice() && !cur.isNothing() && cur.num() <= 0;
    buy_->setEnabled(!isSoldOut);
    price_->setTextColor(isSoldOut ? kSoldOutPrice : kPrice);
    veil_->setVisible(isSoldOut);
    if (good_.originalPrice()) return showLeft(cur, good_.table["max"]);
    const Table left = module<shopCtrl>().getLimitDataByID(good_.shopItemID()).value_or(Table());
    showLeft(left["cur"], left["max"]);
  }

  // These don't own their nodes, which live as long as the tree of nodes holds them.
  Text* oldPrice_ = nullptr;
  Image* strike_ = nullptr;
  Image* veil_ = nullptr;
};

VIEW_CLASS(shopSingleView);
VIEW_OPERATION(shopSingleView, initData);
