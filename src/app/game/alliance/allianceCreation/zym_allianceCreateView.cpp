// The second edition: the button to found an alliance stays disabled during the pause after the
// player dissolved one, and dims together with everything on it. A slogan of spaces alone is an
// error.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/ascii.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/alliance/allianceCreation/allianceCreateView.h"

namespace {

constexpr Color kDimmed{200, 200, 200};
constexpr Color kPrice{255, 230, 100};

class zym_allianceCreateView : public allianceCreateView {
 protected:
  void initCfg() override {
    isCantCloseByReturn = true;
    errLabelColor_ = {127, 105, 57};
    errorColor_ = {190, 20, 0};
    captionColor_ = caption_->textColor();
  }

  void enableCreate(bool isEnabled) override {
    isEnabled = isEnabled && !isCoolingDown();
    create_->setEnabled(isEnabled);
    coin_->setGray(!isEnabled);
    cost_->setTextColor(isEnabled ? kPrice : kDimmed);
    caption_->setTextColor(isEnabled ? captionColor_ : kDimmed);
  }

  void OnInputSlogan() override {
    std::string text = slogan_->text();
    if (!text.empty() && std::all_of(text.begin(), text.end(), ascii::isSpace))
      return showHint(*sloganHint_, i18n("notice_0071"), errorColor_);
    showLettersLeft(*sloganHint_,
                    ALLIANCE_DES_MAX - serviceFunctions::convertStringToArray(text).size());
  }

 private:
  Child<Text> caption_{this, "Text_create"};
  Child<Image> coin_{this, "Image_gold"};
  Color captionColor_;
};
VIEW_OVERLAY(allianceCreateView);

}  // namespace
