#include "app/facade/items/itemSingleView.h"

#include <algorithm>
#include <cmath>

#include "app/common/effects/grayNodes.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/items/itemEffects.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/publicRead.h"
#include "engine/effects/particleSystem.h"
#include "engine/layout/layout.h"
#include "engine/layout/timeline.h"
#include "engine/scene/touch.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(itemSingleView);

namespace {

constexpr int kVoucher = 3;            // time configuration of items that expire at a fixed time
constexpr double kPictureShare = 0.8;  // the picture's share of the item's background
constexpr double kInside = 12;         // from the edge to the numbers, inside the rim
constexpr double kNumberShare = 0.3;   // height of the centre number in the frame, first edition
constexpr double kSecondNumberScale = 0.75;
constexpr double kRim = 9;  // width of the glow around precious items
constexpr Color kDark{120, 120, 120};
constexpr Color kWhite{255, 255, 255};
enum Layer { Item = 1, Frame = 2, Number = 3, Time = 4, New = 5 };

// Turns a distance towards the end of a line into an x offset, negative in right-to-left languages.
double endwards(double x) { return VornDFIsRA() ? -x : x; }

Ref<Image> plate(const char* frame, Size size) {
  auto image = make<Image>(frame);
  image->setSize(size);
  return image;
}

Point middleOf(const Node& node) { return {node.width() / 2, node.height() / 2}; }

}  // namespace

const itemSingleView::Look& itemSingleView::look() {
  static constexpr Look kFirst{.cell = {"common_frame00.png", {153, 153}},
                               .frame = {"common_frame01.png", {146, 146}},
                               .item = {"common_frame00.png", {134, 134}},
                               .count = {"common_troopdetail_frame_black.png", {135, 30}},
                               .expiry = {"common_castlewall_frame01.png", {140, 33}},
                               .newMark = {"Items_new.png", {}},
                               .countY = -51,
                               .countFont = "fonts/usualfont/usualfont.fnt",
                               .time = {"common_castlewall_frame01.png", {131, 33}},
                               .timeY = 0,
                               .expiryAside = 34,
                               .timeSize = 20,
                               .expirySize = 24,
                               .timeColor = {255, 23, 23}};
  static constexpr Look kSecond{.cell = {"zym_common_color_di.png", {128, 128}},
                                .frame = {"zym_common_touming.png", {128, 128}},
                                .item = {"zym_common_touming.png", {128, 128}},
                                .count = {"zym_common_touming.png", {128, 30}},
                                .expiry = {"zym_common_beibaodibian.png", {128, 33}},
                                .newMark = {"zym_common_icon_ts_n.png", {36, 36}},
                                .countY = -45,
                                .countFont = "fontsEx/zym_font_wupin.fnt",
                                .time = {"zym_common_beibaodibian.png", {128, 33}},
                                .timeY = 12,  // below the mark for new items
                                .expiryAside = -34,
                                .timeSize = 18,
                                .expirySize = 18,
                                .timeColor = {254, 253, 197}};
  return gzym() ? kSecond : kFirst;
}

Ref<Node> itemSingleView::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>("itemSingleView");
}

void itemSingleView::ctor(const Args& params) {
  enableGid_ = params[0].isTrue();
  initUi();
}

void itemSingleView::joinGroup(Node& part, int group) const {
  if (enableGid_) part.setGroupID(group);
}

void itemSingleView::joinEffectGroup(Node* effect) const {
  if (!effect || !enableGid_) return;
  effect->setGroupID(gBagViewGroupIdDefine::GROUPID_NEW_EFFECT_NODE);
  effect->setGroupsChildren(true);
}

void itemSingleView::initUi() {
  const Look& own = look();
  btnItem = node().add(make<Button>(own.cell.frame));
  btnItem->setAnchor(0, 1);
  btnItem->setSize(own.cell.size);
  btnItem->setPressZoom(false);
  btnItem->onTouch([this](const Touch& touch) { heard(touch); });
  joinGroup(*btnItem, gBagViewGroupIdDefine::GROUPID_FRAME_BG_NODE);

  Point middle = middleOf(*btnItem);
  frame_ = btnItem->add(plate(own.frame.frame, own.frame.size), Frame);
  frame_->setPosition(middle);
  joinGroup(*frame_, gBagViewGroupIdDefine::GROUPID_OUT_FRAME_NODE);

  newMark_ = btnItem->add(make<Sprite>(own.newMark.frame), New);
  if (own.newMark.size.width > 0) newMark_->setScale(own.newMark.size.width / newMark_->width());
  double markSide = newMark_->width() * newMark_->scale();
  newMark_->setPosition(middle.x + endwards(own.frame.size.width / 2 - markSide / 2 - kRim),
                        middle.y + own.frame.size.height / 2 - markSide / 2 - kRim);
  newMark_->setVisible(false);
  joinGroup(*newMark_, gBagViewGroupIdDefine::GROUPID_NEW_NODE);

  centerNumber_ = btnItem->add(make<Text>("", 60, own.countFont), Number);
  centerNumber_->setAnchor(0.5, 0.5);
  centerNumber_->setPosition(middle);
  joinGroup(*centerNumber_, gBagViewGroupIdDefine::GROUPID_TEXT_BMF);
}

// Creates the parts that only a filled cell needs.
void itemSingleView::initItemUi() {
  if (item) return;
  const Look& own = look();
  item = btnItem->add(make<Node>("item"), Item);
  item->setAnchor(0.5, 0.5);
  item->setSize(own.item.size);
  item->setPosition(middleOf(*btnItem));
  Point middle = middleOf(*item);

  Image* background = item->add(plate(own.item.frame, own.item.size));
  background->setName("Image_bg");
  background->setPosition(middle);
  joinGroup(*background, gBagViewGroupIdDefine::GROUPID_ITEM_BG_NODE);
  Image* icon = item->add(plate(
      own.item.frame, {own.item.size.width * kPictureShare, own.item.size.height * kPictureShare}));
  icon->setName("Image_item");
  icon->setPosition(middle);
  joinGroup(*icon, gBagViewGroupIdDefine::GROUPID_ITEM_ICON_NODE);

  Image* ground = item->add(plate(own.count.frame, own.count.size));
  ground->setName("Image_num");
  ground->setPosition(middle.x, middle.y + own.countY);
  ground->setFlipped(VornDFIsRA(), false);
  joinGroup(*ground, gBagViewGroupIdDefine::GROUPID_TEXT_BG_NODE);
  count_ = item->add(make<Text>("", 20));
  count_->setName("Text_num");
  count_->setAnchor(VornDFAPForRight(1, 0.5));
  count_->setPosition(middle.x + endwards(own.item.size.width / 2 - kInside),
                      middle.y + own.countY);
  if (gzym()) count_->setShadow({0, 0, 0}, {1, -1});
  joinGroup(*count_, gBagViewGroupIdDefine::GROUPID_TEXT_NODE);
  picture_ = createView<commonItems>(item);

  auto timePlate = [&](const Plate& ground, double fontSize, int group, Text*& text) {
    Image* plateNode = btnItem->add(plate(ground.frame, ground.size), Time);
    plateNode->setPosition(middleOf(*btnItem) + Point{0, own.timeY});
    plateNode->setVisible(false);
    text = plateNode->add(make<Text>("", fontSize));
    text->setAnchor(0.5, 0.5);
    text->setPosition(middleOf(*plateNode));
    text->setTextColor(own.timeColor);
    joinGroup(*plateNode, group);
    joinGroup(*text, gBagViewGroupIdDefine::GROUPID_TEXT_NODE);
    return plateNode;
  };
  Text* expiryText = nullptr;
  spriteTimeBg_ = timePlate(own.expiry, enableGid_ ? own.timeSize : own.expirySize,
                            gBagViewGroupIdDefine::GROUPID_ITEM_ICON_NODE, expiryText);
  timeNum_ = VornDCreateTimerLabel(*expiryText);
  remainTime_ =
      timePlate(own.time, own.timeSize, gBagViewGroupIdDefine::GROUPID_TEXT_BG_NODE, remainText_);
}

void itemSingleView::initData(const Table& record) {
  tableItem_ = record;
  setNewVisible(false);
  Value data = record["itemData"];
  if (!data.isTable()) {
    if (item) {
      item->setVisible(false);
      spriteTimeBg_->setVisible(false);
      removeTimeHandle();
    }
    hideItemCenterNum();
    placeItemEffect(*frame_, nullptr, {});
    return;
  }
  BagItem entry(data);
  Value id = entry.id();
  initItemUi();
  picture_->initData({{"itemID", id}, {"itemCount", entry.count()}});
  picture_->addBgEffect(id, enableGid_ ? gBagViewGroupIdDefine::GROUPID_ITEM_BG_NODE : 0);
  addFrameEffect(id);
  item->setVisible(true);
  countDown(entry);
  showExpiry(entry);
  showCenterNumber(id);
}

void itemSingleView::showCenterNumber(ItemId itemId) {
  std::optional<std::string> number = itemDesRead::getNumByID(itemId);
  centerNumber_->setVisible(number.has_value());
  if (!number) return;
  centerNumber_->setText(shortDurationText(*number));
  centerNumber_->setScale(gzym()
                              ? kSecondNumberScale
                              : kNumberShare * look().frame.size.height / centerNumber_->height());
}

void itemSingleView::showExpiry(const BagItem& entry) {
  double left = entry.invalidtime().value_or(0) - serviceFunctions::systemTime();
  // A voucher's own countdown already shows when it expires.
  bool isToldAlready =
      remainTime_->isVisible() && backpackltCtrl::getTimeConfigType(entry.id()) == kVoucher;
  bool isShown = left > 0 && !isToldAlready;
  spriteTimeBg_->setVisible(isShown);
  placeExpiry();
  if (isShown) {
    timeNum_->beginTime(left);
  } else {
    timeNum_->endTime();
  }
}

// Moves the expiry time next to the other countdown while that is visible.
void itemSingleView::placeExpiry() {
  double aside = remainTime_->isVisible() ? look().expiryAside : 0;
  spriteTimeBg_->setY(middleOf(*btnItem).y + look().timeY + aside);
}

// Shows the remaining uses and time of an item that has them or, for a peace shield, the cooldown
// that all shields share.
void itemSingleView::countDown(const BagItem& entry) {
  removeTimeHandle();
  Value id = entry.id();
  if (backpackltCtrl::getBackpackTypeEx(id) == gBackpackDef::NORMAL) {
    bool isVoucher = backpackltCtrl::getTimeConfigType(id) == kVoucher;
    auto& bags = module<backpackCtrl>();
    Value dynamicId = entry.nDynamicId();
    auto owned = isVoucher ? bags.canUseDaiJinQuanItem(dynamicId).item
                           : bags.canUseSurpriseItem(dynamicId).item;
    int most = backpackltCtrl::getMaxSurpriseOpenTime(id);
    int left = isVoucher ? 1 : most - (owned ? owned->getUseNum() : 0);
    count_->setText(std::to_string(left) + "/" + std::to_string(most));
    startCountdown(
        [owned, isVoucher] {
          if (!owned) return 0.0;
          if (!isVoucher) return owned->getRemainTime();
          return owned->invalidTime() - serviceFunctions::systemTime();
        },
        isVoucher);
  } else if (backpackltCtrl::getItemType(id) == gItemType::PEACE_SHIELD) {
    startCountdown([] { return module<buffCtrl>().getShieldCd(); }, false);
  }
}

void itemSingleView::startCountdown(Fn<double()> secondsLeft, bool withDays) {
  auto show = [this, secondsLeft, withDays] {
    double left = std::max(std::round(secondsLeft()), 0.0);
    remainText_->setText(withDays ? VornDConvertSecondToString(left)
                                  : VornDConvertSecondToStringNoDay(left));
    remainTime_->setVisible(left > 0);
    placeExpiry();
  };
  show();
  timeHandle_ = node().every(1, [show](double) { show(); });
}

void itemSingleView::removeTimeHandle() {
  node().cancel(std::exchange(timeHandle_, 0));
  if (remainTime_) remainTime_->setVisible(false);
}

void itemSingleView::setScroll(ScrollView* scroll) { scroll_ = scroll; }

void itemSingleView::heard(const Touch& touch) {
  bool isInside = !scroll_ || VornDIsNodeVisibleOnScroll(*btnItem, scroll_.get(), touch);
  touched_(*this, touch, isInside);
  if (touch.phase != TouchPhase::Ended || !isInside || touch.isDragged) return;
  VornDPlaySound();
  setNewVisible(false);
  tapped_(*this);
}

void itemSingleView::setDark(bool isDark) {
  Color color = isDark ? kDark : kWhite;
  centerNumber_->setColor(color);
  if (!item) return;
  for (const char* name : {"Image_bg", "Image_item"})
    VornDSetNodeGray(&item->at(name), isDark, true);
  count_->setColor(color);
}

void itemSingleView::addFrameEffect(ThingId itemID) {
  Node* effect = placeItemEffect(*frame_, publicRead::getQualityEfFrame(itemID), middleOf(*frame_));
  if (effect) effect->setScale(frame_->width() / kQualityFrameSide);
  joinEffectGroup(effect);
}

void itemSingleView::addItemUseEffect() {
  VornDPlaySound(soundFileRead::getNormalSound(3));
  Node* effect = frame_->child("et_bag_node");
  if (!effect) {
    Ref<Node> made = tryLoadLayout("bagEF");
    if (!made) return;
    made->setName("et_bag_node");
    made->setPosition(middleOf(*frame_));
    effect = frame_->add(made);
    if (Ref<ParticleSystem> sparks = ParticleSystem::load("et_itemuse_01.plist")) {
      sparks->setName("Particle_1");
      effect->at("Node_1").addChild(sparks);
    }
    joinEffectGroup(effect->find("Node_1"));
  }
  if (auto* sparks = static_cast<ParticleSystem*>(effect->find("Particle_1"))) sparks->restart();
  effect->stopActions();
  playTimeline(*effect, "bagEF", {.isLooped = false});
}
