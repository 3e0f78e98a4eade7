// The prices on buttons.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/rowCentering.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/state/overall/publicRead.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

// A title, the picture of the currency, and the price. The view's owner fills the nodes.
class commonItemUse : public View {};
VIEW_CLASS(commonItemUse);
VIEW_SAMPLE(commonItemUse, [] { return Args(); });

// A price in money, with the price before a discount struck out.
class rechargeButton : public View {
 public:
  void setPrice(const std::string& listPrice, const std::string& price, bool isFree, bool isGems) {
    bool isReduced = !isFree && !listPrice.empty() && listPrice != price;
    old_->setText(listPrice);
    old_->setVisible(isReduced);
    old_->setStrike({200, 60, 40}, 2);
    price_->setText(isFree ? i18n("common_text_free") : price);
    // In the Vietnamese version, the currency has a picture instead of a sign.
    const bool isThirdCash = userSDKManager::isVietnamVersion() && !isGems;
    if (isThirdCash) gem_->showFrame(publicRead::getSIcon(gIDDef::THIRD_CASH));
    gem_->setVisible((isGems || isThirdCash) && !isFree);
    VornDToCenterEx({gem_.get(), price_.get()}, node().width() / 2, VornDFIsRA(), 4, true, true);
  }
  void setVoucherVisible(bool isVisible) { voucher_->setVisible(isVisible); }

 private:
  Child<Text> old_{this, "Text_oldPrice"};
  Child<Text> price_{this, "Text_price"};
  Child<Node> gem_{this, "Image_gem"};
  Child<Node> voucher_{this, "Image_voucher"};
};
VIEW_CLASS(rechargeButton);
VIEW_OPERATION(rechargeButton, setPrice);
VIEW_OPERATION(rechargeButton, setVoucherVisible);
VIEW_SAMPLE(rechargeButton, [] { return Args(); });
