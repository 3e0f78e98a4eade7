/*
 * Shows one slot as filled, missing or locked and answers touches according to that state.
 * initData has to come first, since it sets the gem and the two flags that the touch handlers
 * read. Pressing a filled slot shows its tip until the touch ends, while releasing a missing slot
 * offers to open the shop panel.
 */
#include "app/game/items/warGem/wargemCompositeSingle.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/constdef/edition.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"

VIEW_CLASS(wargemCompositeSingle);

namespace {

constexpr double kTipX = 350, kTipXRA = -200;
constexpr double kOvershoot = 5;
constexpr const char* kEmptyDisc = "qijijianzhu_circle16.png";

}  // namespace

void wargemCompositeSingle::ctor(const Args&) {
  tip_->setVisible(false);
  tip_->setGroupID(kTipGroup);
  tip_->setGroupsChildren(true);
  button_->setZ(1);
  // Cancels the slot's own rotation, so that the button stays upright however the slot is turned.
  button_->setRotation(-node().rotation());
  button_->onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Began) pressed();
    // A canceled touch has to hide the tip as well, or it would stay open.
    if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled) released();
  });
}

void wargemCompositeSingle::initData(int gemId, bool isMissing, bool isLocked) {
  gem_ = gemId;
  lock = isLocked;
  // Locked wins over missing, so a slot is in exactly one state: locked, missing or, when neither
  // flag is set, filled.
  needMore = isMissing && !isLocked;
  isTipFilled_ = false;
  tip_->setVisible(false);
  const bool isFilled = !lock && !needMore;
  for (Node* part : {&*icon_, &*levelGround_, static_cast<Node*>(&*level_)})
    part->setVisible(isFilled);
  button_->setTouchEnabled(!lock);
  lockMark_->setVisible(lock);
  add_->setVisible(needMore);
  // Where gzym() holds, an unfilled slot has no disc; elsewhere it shows the empty one.
  disc_->setVisible(isFilled || !gzym());
  disc_->showFrame(isFilled ? wargemResRead::getBgRound(gem_) : kEmptyDisc);
  if (!isFilled) return;
  icon_->showFrame(wargemResRead::getIcon(gem_));
  level_->setText(i18n("common_text_100", {{"lv", wargemResRead::getLevel(gem_)}}));
}

void wargemCompositeSingle::pressed() {
  if (lock || needMore) return;
  // The texts are filled in at the first press after initData, which resets the flag, and are
  // reused by later presses.
  if (!std::exchange(isTipFilled_, true)) {
    setChildText(*tip_, "Text_name",
                 wargemResRead::getName(gem_) + " " +
                     i18n("common_text_100", {{"lv", wargemResRead::getLevel(gem_)}}));
    setChildText(*tip_, "Text_des", wargemResRead::getAttrByID(gem_));
  }
  tip_->setVisible(true);
}

void wargemCompositeSingle::released() {
  VornDPlaySound();
  tip_->setVisible(false);
  if (needMore) offerMore();
}

void wargemCompositeSingle::offerMore() {
  VornDShowMsgBox(i18n("common_text_4091"), i18n("common_text_477"), {},
                  onYes([] { openPanel("vipBuyView", {gItemType::WAR_GEM}); }));
}

void wargemCompositeSingle::enterAction(double delay) {
  const double way = bar_->width() * (VornDFIsRA() ? -1 : 1);
  const double over = kOvershoot * (VornDFIsRA() ? -1 : 1);
  bar_->setX(bar_->x() - way);
  // The three moves add up to `way`: a bar 100 wide goes 105 forward, 10 back and 5 forward, and
  // so ends where the layout had it.
  bar_->run(sequence({moveBy(0.5 * delay, {way + over, 0}), moveBy(0.25 * delay, {-2 * over, 0}),
                      moveBy(0.25 * delay, {over, 0})}));
  // Read before the scale is set to 0, because the animation has to end at this value.
  const double scale = disc_->scale();
  disc_->setRotation(disc_->rotation() - 180);
  disc_->setScale(0);
  disc_->setOpacity(0);
  disc_->run(parallel({scaleTo(0.5 * delay, scale), rotateBy(0.5 * delay, 180), fadeIn(delay)}));
}

void wargemCompositeSingle::toggleTipsPos() { tip_->setX(VornDFIsRA() ? kTipXRA : kTipX); }
void wargemCompositeSingle::lowerTip() { tip_->setY(0); }
