// The second edition: a pop-up with a paper background.
#include "app/common/language/i18n.h"
#include "app/common/panels/panelTitle.h"
#include "app/game/wars/pyramidWar/pyramidBattleSignUp.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"

class zym_pyramidBattleSignUp : public pyramidBattleSignUp {
 protected:
  // Deliberately empty: the base version of this step doesn't run in this edition.
  void initCfg() override {}
  void initUi() override { showTitle(*this, i18n("common_text_3323")); }
  // The row reads its match time through the member pointer in the look, so the format of the time
  // is chosen here together with the colours. The object is static because a reference to it is
  // returned.
  const PyramidBattleSignUpSingle::Look& look() const override {
    static constexpr PyramidBattleSignUpSingle::Look kLook{
        146,           &pyramidWarltCtrl::getMatchtimeRangeHM,
        {203, 94, 14}, {193, 20, 4},
        {203, 94, 14}, {0, 101, 2},
        "#006400",     "#006400"};
    return kLook;
  }
};

VIEW_OVERLAY(pyramidBattleSignUp, .height = 1136);
