/*
 * Shows prices on labels and buttons, either as plain text or as markup with a currency picture,
 * and asks other modules how a gift is paid for and which first-purchase screen to open. A label
 * is converted to rich text when it first needs markup. A button instead gets an extra child
 * label, kept in its fields so that later calls find it. The same node can therefore be given a
 * price repeatedly, and a button can switch between both forms.
 */
#include "app/facade/payment/rechargePrices.h"

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/native/regionalVariants.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/resDesRead.h"
#include "engine/widgets/button.h"

namespace {

constexpr const char* kPriceNode = "priceNode";  // a button's field with its price label

std::string thirdCashText(const Value& amount) {
  const Table yellow{{"color", "#FFFF00"}};
  return i18n_html("common_text_4728",
                   {{"value", thousandsText(amount.num())}, {"image1", thirdCashPicture(32)}},
                   {{"__default", yellow}, {"value", yellow}});
}

void showMarkup(Text& label, const std::string& markup) {
  // Converts the label only once; later prices just replace its text.
  if (!label.view<HtmlRichText>()) VornDChangeTextToHtml(label);
  label.setText(markup);
}

Ref<Text> priceNode(Button& button) { return button.fields()[kPriceNode].object<Text>(); }

// Font size and centre are taken from the button when the label is made. A later change of the
// button's size or title font isn't carried over.
Text& madePriceNode(Button& button) {
  if (Ref<Text> made = priceNode(button)) return *made;
  Ref<Text> label = make<Text>();
  label->setFontSize(button.title().fontSize());
  label->setPosition({button.width() / 2, button.height() / 2});
  button.addChild(label);
  // `priceNode` looks here on the next call. Without this entry, each new price would add another
  // label on top of the old one.
  button.fields().set(kPriceNode, Value(label));
  return *label;
}

}  // namespace

std::string thirdCashPicture(double width) {
  return VornDWrapReplaceTag({{"param", "#" + resDesRead::getSIcon(gIDDef::THIRD_CASH)},
                              {"name", "图片2"},
                              {"width", width},
                              {"height", 20},
                              {"custom", "Sprite"},
                              {"offsety", 2},
                              {"scale", 0.65}});
}

double VornDSetRechargePriceString(Node& node, const Value& priceOrStr, bool isNotPrice,
                                   const Fn<std::string(const std::string&)>& strWrapFunc) {
  const bool isThirdCash = userSDKManager::isVietnamVersion() && !isNotPrice;
  std::string text = isThirdCash ? thirdCashText(priceOrStr) : priceOrStr.text();
  // The wrapper receives markup, and its result is shown as markup too. It isn't called for plain
  // prices.
  if (isThirdCash && strWrapFunc) text = strWrapFunc(text);
  if (Text* label = dynamic_cast<Text*>(&node)) {
    isThirdCash ? showMarkup(*label, text) : label->setText(text);
  } else if (Button* button = dynamic_cast<Button*>(&node)) {
    // The title is emptied so that it doesn't show together with the price label.
    button->setTitle(isThirdCash ? "" : text);
    if (isThirdCash) showMarkup(madePriceNode(*button), text);
    // Looks the label up without making one, so a button that has only had plain text gets no
    // extra child. One left from an earlier price is hidden when the title is used again.
    if (Ref<Text> price = priceNode(*button)) price->setVisible(isThirdCash);
  }
  return VornDRechargeTopNodeOffsetY();
}

bool VornDIsSparPrivilegeGift(PackId giftId) {
  // With a gift version above 0, the gift's own entry decides. Otherwise one answer holds for all
  // gifts, and `giftId` plays no part.
  if (askModule("privilegeGiftCtrl", "getGiftVersion").num() > 0)
    return askModule("privilegeGiftRead", "getRechargeGiftByID", {giftId})["isSpar"] == 1;
  return askModule("privilegeGiftCtrl", "IsDollarGiftType") == false;
}

void VornDShowFirstRechargeTask() {
  // Only a clear yes opens the first-purchase screen. Any other answer leads to the list of tasks.
  const bool isFirst = askModule("rechargeActivityCtrl", "getIsAccountFirstRecharge").isTrue();
  openPanel(isFirst ? "rechargeAccountFirstContinousMain"
                    : "rechargeAccountFirstContinousTaskList");
}
