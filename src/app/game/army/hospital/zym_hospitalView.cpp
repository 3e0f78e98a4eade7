/*
 * Adapts the hospital panel to another layout through the hooks of its base class: row spacing,
 * tiled backgrounds and a power text with markup.
 */
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/strings/numberText.h"
#include "app/game/army/hospital/hospitalView.h"

namespace {

class zym_hospitalView : public hospitalView {
 protected:
  Rows rows() const override { return {137, 0, 3}; }
  void initUi() override {
    for (const char* ground : {"Image_3", "Image_3_0"}) setTiled(node().at(ground));
  }
  void setTextWounded(double power) override {
    // Must be on for the colour markup in the text to take effect.
    force_->setMarkup(true);
    force_->setText(i18n_html("common_text_2534", {{"num", thousandsText(power)}},
                              {{"__default", inColor("#FFFFFF")}}));
  }
};
VIEW_OVERLAY(hospitalView);

}  // namespace
