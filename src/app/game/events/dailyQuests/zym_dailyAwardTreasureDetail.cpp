// The second edition: the offer shows its discount, and can be seen before the player has enough
// points.
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/priceColors.h"
#include "app/game/events/dailyQuests/dailyAwardTreasureDetail.h"
#include "app/state/items/itemDesRead.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

namespace {

// Shows the offer with its discount, both prices and the points it needs, and leaves the steps of
// buying and refreshing to the base. isReached() decides the colours and whether buy() goes
// through. The loading sign spans two hooks: flip() shows it and flipped() closes it.
class zym_dailyAwardTreasureDetail : public dailyAwardTreasureDetail {
 public:
  void ctor(const Args& params) override {
    // Set ahead of the base ctor, so that the flag already holds while that runs.
    useController = true;
    dailyAwardTreasureDetail::ctor(params);
    // showOffer writes markup into this label, which a plain text would show as raw tags.
    VornDChangeTextToHtml(node().at<Text>("text_item_name"));
    if (VornDFIsRA()) node().at("FLIP_Image_arrow").setScaleY(-1);
  }

  Tab tabMain() override {
    return {{"s1", [this](Context&) {
               VornDCreatAnimation("dailyAwardTreasureDetail", &node(), false);
             }}};
  }

 protected:
  void updateItemAndDiscount(const TreasureOffer& offer) override {
    item_->initData({{"itemID", offer.item()}});
    item_->hideItemCount();
    // This is the share still to be paid, not the part saved: 150 instead of 200 gives 75, and 100
    // instead of 300 is rounded to 33. A price of 0 counts as 100, which avoids a division by
    // zero.
    const double share = offer.price() > 0 ? offer.offPrice() / offer.price() * 100 : 100;
    setChildText(node(), "BMFont_Discount", percentText(std::round(share)));
  }

  void showOffer(const TreasureOffer& offer) override {
    const bool canBuy = isReached();
    // Only the look of the button depends on the points here. buy() checks them again and answers
    // an early tap with a tip.
    buy_->setBright(canBuy);
    setChildText(node(), "Text_bottom_tip",
                 i18n_html("task_daily_01", {{"num", record_.score()}},
                           {{"num", Table{{"color", canBuy ? "#37df16" : "#FF1919"}}},
                            {"__default", Table{{"color", "#FFFFFF"}}}}));
    const std::string num = Value(offer.num()).text();
    // The count has its own bitmap font, so it is left empty in the name's text and appended as a
    // custom tag. For 5 items the tag shows "×5", or "5×" in a mirrored layout. The JSON is
    // URL-encoded because its quotes and braces would otherwise clash with the markup around it.
    const Table font{{"file", "fontsEx/zym_font_zhanli.fnt"},
                     {"str", VornDFIsRA() ? num + "×" : "×" + num}};
    setChildText(
        node(), "text_item_name",
        i18n_html(
            "common_text_036", {{"name", itemDesRead::getName(offer.item())}, {"num", ""}},
            {{"name", Table{{"color", "#000000"}}}, {"__default", Table{{"color", "#ffffff"}}}}) +
            VornDWrapReplaceTag({{"param", urlEncode(json::write(font))},
                                 {"name", "Fnt"},
                                 {"custom", "Fnt"},
                                 {"scale", 0.6},
                                 {"offsety", 7}}));
    showPrice("text_ori_gold", offer.price(), canBuy ? Color{71, 63, 63} : kDim);
    showPrice("text_cur_gold", offer.offPrice(), canBuy ? Color{55, 17, 0} : kDim);
    // Centering needs the widths of the new prices, and the line below copies the place and width
    // of the full price. So the order is prices, centering, line.
    VornDToCenter(&node().at("Node_center_gold"), 10, VornDFIsRA(), true, true);
    Node& full = node().at("text_ori_gold");
    Node& line = node().at("Sprite_line");
    line.setSize(Size{full.width(), line.height()});
    line.setX(full.x());
  }

  void showRefresh() override {
    dailyAwardTreasureDetail::showRefresh();
    refresh_->at<Text>("label_gold")
        .setTextColor(VornDEnoughGold(refreshGold_, true) ? kGoldEnough : kGoldShort);
    // A refresh that costs 0 gets the claim picture.
    refresh_->setNormalImage(refreshGold_ > 0 ? "zym_common_btn_brown_small.png"
                                              : "zym_common_btn_claim_small.png");
  }

  void flip() override {
    VornDShowLoading(this, {.isTransparent = true});
    dailyAwardTreasureDetail::flip();
  }
  void refilled() override {
    VornDCreatAnimation("dailyAwardTreasureRefreshEff", &node().at("dailyAwardTreasureRefreshEff"),
                        false);
  }
  void flipped() override { VornDCloseLoading(this); }

  void buy() override {
    if (isReached()) return dailyAwardTreasureDetail::buy();
    VornDShowMsgTip(i18n("task_daily_02"));
  }

 private:
  // Also the mark by which showPrice decides on an outline: another pale colour would get none.
  static constexpr Color kDim{220, 220, 220};

  void showPrice(const char* label, double gold, Color color) {
    Text& text = node().at<Text>(label);
    text.setText(Value(gold).text());
    text.setTextColor(color);
    // The pale colour is readable on the paper only with an outline.
    text.setOutline(Color{74, 44, 22}, color == kDim ? 2 : 0);
  }
};
VIEW_OVERLAY(dailyAwardTreasureDetail);

}  // namespace
