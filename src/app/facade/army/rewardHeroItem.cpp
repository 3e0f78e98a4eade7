/*
 * Shows one hero, or an empty or locked slot, from the record kept in data_. Both init methods
 * store the record and run show(), which redraws the item except for its order number. The setters
 * change flags or single nodes; name colour, name room, simple mode and remove mode outlast a new
 * record. Taps hand the record and the item to the handlers.
 */
#include "app/facade/army/rewardHeroItem.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/services/sound.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/items/itemDesRead.h"
#include "engine/layout/layout.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(rewardHeroItem);
VIEW_OPERATION(rewardHeroItem, initData);
VIEW_OPERATION(rewardHeroItem, initDataOther);
VIEW_SAMPLE(rewardHeroItem, [] { return Args{Table{{"heroId", 1404}}}; });

namespace {

constexpr double kStarSide = 16;

}  // namespace

Ref<Node> rewardHeroItem::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("rewardHeroItem");
}

void rewardHeroItem::ctor(const Args& params) {
  button_->setSwallowsTouches(false);
  button_->onClick([this] {
    // A locked slot ignores taps, without a sound, unless setEnabledTouchAsLock allowed them.
    if (data_.isLocked() && !isLockTouchable_) return;
    if (isRemovable_ && isSecondTap()) return;  // the first tap was on the remove button
    VornDPlaySound();
    tapped_(data_.table, *this);
  });
  remove_->onClick([this] {
    VornDPlaySound();
    removed_(data_.table, *this);
  });
  if (params[0].isTable()) initData(params[0].table());
}

void rewardHeroItem::initData(const Table& record) {
  data_ = record;
  auto own = module<heroCtrl>().getHero(data_.heroId());
  // Fills only gaps: a record with level 5 keeps it even if the player's hero is at 8, and a hero
  // the player lacks stays without a level.
  if (own && !data_.level()) data_.level(own->lv());
  if (own && !data_.star()) data_.star(own->star());
  show();
}

void rewardHeroItem::initDataOther(const Table& record) {
  data_ = record;
  show();
}

void rewardHeroItem::show() {
  Value id = data_.heroId();
  // An id of 0 or below means an empty slot: head, class and level are hidden, the name is blank
  // and the background is that of quality 0.
  bool hasHero = id.num() > 0;
  bool hasLevel = hasHero && !isSimple_ && data_.level();
  background_->setFrame(itemDesRead::getBgByLv(hasHero ? heroRead::getHeroQuality(id) : 0));
  head_->setVisible(hasHero);
  if (hasHero) head_->setFrame(heroRead::getHeroHead(id));
  type_->setFrame(heroRead::getHeroTypeIcon(id));
  type_->setVisible(hasHero && !isSimple_);
  lock_->setVisible(data_.isLocked());
  for (Node* part : {&*levelGround_, static_cast<Node*>(&*level_)}) part->setVisible(hasLevel);
  if (hasLevel) level_->setText(i18n("common_text_lv", {{"lv", *data_.level()}}));
  showStars(isSimple_ ? 0 : data_.star().value_or(0));
  name_->setText(hasHero ? heroRead::getHeroName(id) : "");
  name_->setTextColor(nameColor_.value_or(heroRead::getHeroNameColorByQuality(id)));
  fitName();
  // Runs again for each record, as the choice between remove and add depends on the new hero and
  // lock.
  setIsShowRemoveButtonMode(isRemovable_);
}

void rewardHeroItem::showStars(int count) {
  stars_->removeAllChildren();
  for (int i = 0; i < count; ++i) {
    auto star = make<Image>("common_star_01.png");
    star->setSize({kStarSide, kStarSide});
    stars_->addChild(star);
  }
  VornDToCenter(stars_.get(), 0, VornDFIsRA());
}

void rewardHeroItem::fitName() {
  auto* label = name_->view<autoFitLabel>();
  if (!label) label = VornDAutoFitLabel(*name_, nameRoom_.width, nameRoom_.height).get();
  label->setFitSize(nameRoom_);
  label->setAutoFitString(name_->text());
}

void rewardHeroItem::setDefaultHandler(const Fn<void(const Table&)>& tapped) {
  tapped_ = [tapped](const Table& data, rewardHeroItem&) { tapped(data); };
}

void rewardHeroItem::setIsShowRemoveButtonMode(bool isOn) {
  isRemovable_ = isOn;
  // With the mode on, a hero gets the remove button and an unlocked empty slot the add sign. A
  // locked empty slot gets neither.
  const bool hasHero = data_.heroId() > 0;
  remove_->setVisible(isOn && hasHero);
  add_->setVisible(isOn && !hasHero && !data_.isLocked());
}

void rewardHeroItem::uiForSimple() {
  isSimple_ = true;
  show();
}

void rewardHeroItem::setNameBestSize(Size size) {
  nameRoom_ = size;
  fitName();
}

void rewardHeroItem::setNameDefaultColor(Color color) {
  nameColor_ = color;
  name_->setTextColor(color);
}

// The next show() puts the hero's own name back, so set a custom name after the record.
void rewardHeroItem::setCustomName(const std::string& text) {
  name_->setText(text);
  fitName();
}

// show() leaves the number alone, so call this again after a new record to bring it up to date.
void rewardHeroItem::forceShowOrder() {
  order_->setVisible(true);
  order_->setText(std::to_string(data_.order()));
}
