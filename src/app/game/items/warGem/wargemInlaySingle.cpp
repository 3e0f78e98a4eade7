/*
 * Shows one hole for a war gem and answers taps on it. initData stores the hole record, and
 * refresh then sets which parts are visible before handing over to one of three methods for the
 * locked, filled or empty state. Those methods rely on refresh having run first, since they change
 * only what differs from its defaults. A tap takes the same three-way choice and ends in a tip or
 * in a panel for removing or choosing a gem.
 */
#include "app/game/items/warGem/wargemInlaySingle.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/facade/items/warGemEffect.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/layout/layout.h"
#include "engine/scene/touch.h"

VIEW_CLASS(wargemInlaySingle);

namespace {

constexpr Color kLocked{255, 69, 69}, kOpen{255, 255, 255};
enum Sound { kEmptyTapped = 1, kGemTapped = 2 };

}  // namespace

Ref<Node> wargemInlaySingle::makeNode(const ViewTarget&) { return loadLayout("wargemInlaySingle"); }

void wargemInlaySingle::ctor(const Args&) {
  upgrade_->setVisible(false);
  // The touch must also reach the list behind the button, or a drag that begins on a hole could
  // not scroll it.
  btnBg_->setSwallowsTouches(false);
  btnBg_->onTouch([this](const Touch& touch) { touched(touch); });
}

void wargemInlaySingle::onMessageListener() {
  // Only the looks are worked out anew here. The lock flag stays as stored in hole_ until initData
  // brings a new record.
  VornDAddMessage(this, "MESSAGE_UPDATE_TECHNOLOGY", [this](const Table&) { refresh(); });
}

void wargemInlaySingle::initData(const GemHoleRecord& hole) {
  hole_ = hole;
  const int gem = hole_.tid();
  upgrade_->setVisible(gem > 0 && (warGemltCtrl::isReplaceBestGem(gem) || canMergeFurther(gem)));
  refresh();
}

void wargemInlaySingle::refresh() {
  // A locked hole counts as having no gem, even if its record carries a tid.
  const bool isLocked = hole_.lock(), hasGem = !isLocked && hole_.tid() > 0;
  lock_->setVisible(isLocked);
  name_->setTextColor(isLocked ? kLocked : kOpen);
  for (Node* part :
       {&*item_, &*levelGround_, static_cast<Node*>(&*level_), static_cast<Node*>(&*imgIcon_)})
    part->setVisible(hasGem);
  // An empty hole shows no name. showLocked turns the name back on for its own text, so this has
  // to come first.
  for (Node* part : {&*nameGround_, static_cast<Node*>(&*name_)}) part->setVisible(hasGem);
  add_->setVisible(false);
  disc_->setVisible(!isLocked);
  if (isLocked) return showLocked();
  hasGem ? showGem() : showEmpty();
}

void wargemInlaySingle::showGem() {
  const int gem = hole_.tid();
  name_->setText(wargemResRead::getName(gem));
  level_->setText(i18n("common_text_100", {{"lv", wargemResRead::getLevel(gem)}}));
  imgIcon_->setFrame(wargemResRead::getIcon(gem));
  VornDAdjustGemScale(imgIcon_.get(), gem);
  frame_->setFrame(wargemResRead::getColorBgNew(gem));
  disc_->setFrame(wargemResRead::getBgRound(gem));
  VornDWarGemItemEffect(gem, *item_, true);
}

void wargemInlaySingle::showEmpty() {
  // The plus sign appears only if gemsForHole finds a gem for this colour. tapped makes the same
  // check, so a hole without the sign answers with a tip.
  add_->setVisible(gemsForHole(color()).size() > 0);
  frame_->setFrame("zym_baoshiyouhua_di.png");
  disc_->setFrame(wargemResRead::getColorBgRound(color()));
}

void wargemInlaySingle::showLocked() {
  // Only holes one level above the war level get a caption. At war level 4, a hole of lv 5 shows
  // it, while one of lv 6 shows just the lock.
  const bool isNext = hole_.lv() == miracleWarLevel() + 1;
  nameGround_->setVisible(isNext);
  name_->setVisible(true);
  name_->setText(isNext ? i18n("soul_stone_des_02") : "");
  name_->setVerticalAlign(VerticalAlign::Center);
  frame_->setFrame("zym_baoshiyouhua_di.png");
}

void wargemInlaySingle::touched(const Touch& touch) {
  // The list takes drags that begin on the hole.
  const bool wasDrag = touch.phase == TouchPhase::Canceled && touch.isTaken;
  // Began and moved phases are ignored, as is a cancelled touch that nobody has taken.
  if (touch.phase != TouchPhase::Ended && !wasDrag) return;
  // A drag, or a release on a hole outside the visible part of the list, plays a sound but opens
  // nothing.
  if (wasDrag || !VornDIsNodeVisibleOnScroll(*btnBg_, scroll_.get(), touch))
    return (void)VornDPlaySound();
  tapped();
}

void wargemInlaySingle::tapped() {
  if (hole_.lock()) {
    VornDPlaySound();
    VornDShowMsgTip(i18n("common_text_3881", {{"level", hole_.lv()}}));
  } else if (hole_.tid() > 0) {
    VornDPlaySound(soundFileRead::getWarGemSound(kGemTapped));
    openPanel("wargemRemove", {hole_.tid(), hole_});
  } else if (gemsForHole(color()).size() == 0) {
    VornDShowMsgTip(i18n("warstone_inset_null_des"));
  } else {
    VornDPlaySound(soundFileRead::getWarGemSound(kEmptyTapped));
    openPanel("wargemItemSelect", {color(), hole_});
  }
}
