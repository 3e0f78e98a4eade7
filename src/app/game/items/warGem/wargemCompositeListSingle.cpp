#include "app/game/items/warGem/wargemCompositeListSingle.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/longPressTabs.h"
#include "app/facade/items/warGemEffect.h"
#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/layout/layout.h"

VIEW_CLASS(wargemCompositeListSingle);

namespace {

constexpr double kHoldInterval = 0.05;
constexpr Color kLack{190, 20, 0}, kEnough{60, 25, 10};

}  // namespace

Ref<Node> wargemCompositeListSingle::makeNode(const ViewTarget&) {
  return loadLayout("wargemCompositeListSingle");
}

void wargemCompositeListSingle::ctor(const Args&) {
  useController = true;
  button_->setPressZoom(false);
  button_->setSwallowsTouches(false);
  for (Node* hidden : {static_cast<Node*>(&*remove_), &*mark_, &*universal_, &*light_})
    hidden->setVisible(false);
  VornDCreatAnimation("wargemCompositeListSingle", &node());
}

Tab wargemCompositeListSingle::tabMain() {
  // Calls `act` for a tap, and again and again while the button is held, until `act` returns false.
  auto hold = [](Context& c, Node& button, const char* name, Fn<bool(bool isEnd)> act) {
    auto press = [flow = Weak<Context>(&c), name, act](bool isPressValid, bool isEnd) {
      if (!isPressValid || act(isEnd) || isEnd) return;
      if (Ref<Context> running = flow.lock())
        if (Ref<Context> pressed = running->getSub(name)) pressed->invoke("stopLongPress");
    };
    c.call(tabLongPress_Interval(button, press, kHoldInterval), name);
  };
  return {{"s1",
           [this, hold](Context& c) {
             hold(c, *button_, "tabLongPress_Select",
                  [this](bool isEnd) { return clicked(isEnd); });
             hold(c, *remove_, "tabLongPress_Remove", [this](bool) { return removed(); });
           }},
          {"event", g_t::empty_event}};
}

// ---- presses

bool wargemCompositeListSingle::clicked(bool isEnd) {
  VornDPlaySound();
  if (isEnd && warGemltCtrl::getGemMaterialIDAfterMerge(tid) <= 0) {
    VornDShowMsgTip(i18n("common_text_3900"));
    return false;
  }
  return clicked_(tid, index, *this);
}

bool wargemCompositeListSingle::removed() {
  VornDPlaySound();
  return !removed_ || removed_(tid, index, *this);
}

// ---- contents of the cell

void wargemCompositeListSingle::setUp(int gemId, int place, bool isLocked, bool isInlaid) {
  tid = gemId;
  index = place;
  lock = isLocked || tid == 0;
  inlay = inlay || isInlaid;
  button_->setTouchEnabled(true);
}

void wargemCompositeListSingle::initData(int gemId, int place, bool isLocked, bool isInlaid) {
  setUp(gemId, place, isLocked, isInlaid);
  isForLevelUp_ = false;
}

void wargemCompositeListSingle::initDataForLevelUp(int gemId, int place, bool isLocked,
                                                   bool isInlaid) {
  setUp(gemId, place, isLocked, isInlaid);
  isForLevelUp_ = true;
  remove_->setVisible(true);
  mark_->setVisible(true);
  universal_->setVisible(wargemResRead::isUniversalWargemId(gemId));
}

void wargemCompositeListSingle::updateView(bool isLocked, const Table& chosen, int id) {
  lock = isLocked;
  lockNode_->setVisible(lock);
  isForLevelUp_ ? updateLevelUpViewGem(chosen, id) : updateViewGem();
}

void wargemCompositeListSingle::showCount(const std::string& count) { count_->setText(count); }

void wargemCompositeListSingle::updateViewGem() {
  item_->setVisible(!lock);
  for (Node* part :
       {static_cast<Node*>(&*icon_), static_cast<Node*>(&*level_), static_cast<Node*>(&*count_)})
    part->setVisible(tid > 0);
  if (tid <= 0) return;
  level_->setText(i18n("common_text_100", {{"lv", wargemResRead::getLevel(tid)}}));
  icon_->setFrame(wargemResRead::getIcon(tid));
  const double owned = module<warGemCtrl>().getItemCount(tid) + (inlay ? 1 : 0);
  const int next = warGemltCtrl::getGemMaterialIDAfterMerge(tid);
  const int needed = next > 0 ? warGemltCtrl::getGemMaterialCount(next, tid) : 0;
  count_->setTextColor(next > 0 && owned < needed ? kLack : kEnough);
  showCount(thousandsText(owned) + (next > 0 ? "/" + std::to_string(needed) : ""));
}

void wargemCompositeListSingle::updateLevelUpViewGem(const Table& chosen, int id) {
  item_->setVisible(id != 0 && !lock);
  if (id == 0) return;
  for (Node* part :
       {static_cast<Node*>(&*icon_), static_cast<Node*>(&*level_), static_cast<Node*>(&*count_)})
    part->setVisible(tid > 0);
  if (tid <= 0) return;
  level_->setText(i18n("common_text_100", {{"lv", wargemResRead::getLevel(tid)}}));
  const double owned = module<warGemCtrl>().getItemCount(tid);
  // The gem in the hole is its own first material, but not a gem of the bag.
  double picked = chosen[std::to_string(tid)].num();
  if (inlay && picked >= 1) --picked;
  showCount((picked > 0 ? thousandsText(picked) + "/" : "") + thousandsText(owned));
  remove_->setVisible(picked > 0);
  mark_->setVisible(picked > 0);

  icon_->setFrame(wargemResRead::getIcon(tid));
  VornDAdjustGemScale(icon_.get(), tid);
  cover_->setVisible(owned == 0);
  if (owned != 0) VornDWarGemItemEffect(tid, *item_);
  for (const char* effect : {"effect_top", "effect_bottom"})
    item_->at(effect).setVisible(owned != 0);
  const auto config = warGemltCtrl::getGemCfg(tid);
  item_->at("Sprite_bg")
      .showFrame(wargemResRead::getColorBgByQuality(config ? config->quality() : 1));
  item_->at("Sprite_frame").showFrame(wargemResRead::getFrameBgNew(tid));
  const std::string color = wargemResRead::getFrameBgNewLvColor(tid);
  if (!color.empty()) level_->setTextColor(VornDHtmlColor2RGB(color));
}
