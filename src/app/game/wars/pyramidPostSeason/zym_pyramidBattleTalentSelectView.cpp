/*
 * Gives the talent view a heading on a plate and a separate text for the case that no talent is
 * active. The base class calls the three overrides: initUi once from its ctor, the others at each
 * refresh.
 */
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/game/wars/pyramidPostSeason/pyramidBattleTalentSelectView.h"

namespace {

constexpr double kStep = 100, kGap = 55, kTipGap = 10;
constexpr double kPlateMargin = 40, kPlateHeight = 45;
constexpr Color kOn{255, 255, 255}, kOff{200, 200, 200};

}  // namespace

class zym_pyramidBattleTalentSelectView : public pyramidBattleTalentSelectView {
 protected:
  void initUi() override {
    none_->setText(i18n("alliance_officer_1"));
    heading_->setText(i18n("common_text_1765") + " : ");
    // The plate takes its width from the heading, so the text has to be set before; then the
    // heading is centred on it.
    plate_->setSize(heading_->width() + kPlateMargin, kPlateHeight);
    heading_->setX(plate_->width() / 2);
  }

  // Replaces the base method without calling it, because that would write the note about an empty
  // list into the heading as well.
  void updateActivedTalentInfo() override {
    const bool isEmpty = getActivedAttrList().empty();
    none_->setVisible(isEmpty);
    if (isEmpty)
      VornDAlignNodeArray({plate_.get(), none_.get(), row_.get()}, VornDFIsRA(), {kTipGap, kGap});
    else
      VornDAlignNodeArray({plate_.get(), row_.get()}, VornDFIsRA(), {kGap});
    showActived(kStep);
  }

  void showConfirm(bool canConfirm) override {
    pyramidBattleTalentSelectView::showConfirm(canConfirm);
    confirm_->setTitleColor(canConfirm ? kOn : kOff);
  }

 private:
  Child<Text> none_{this, "Text_tip_2"};
  Child<Node> plate_{this, "Image_tip_bg"};
};

VIEW_OVERLAY(pyramidBattleTalentSelectView, .height = 1136);
