// Moving marks at the buildings: workers, the burst at the end of their work, offers, and goods
// that rise.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/city/cityBubble.h"
#include "app/facade/city/cityEffects.h"
#include "app/facade/costs/giftOffers.h"
#include "app/facade/native/userSDKManager.h"
#include "app/scene/cityView.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/privilegeGiftCtrl.h"
#include "engine/base/error.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"
#include "engine/text/text.h"

namespace {

using Slot = cityBuilding::Slot;

constexpr double kAside = 46;  // from the building's own badge to an ornament beside it
// Where ornaments are on the castle: no neighbour's bar covers this place.
constexpr Point kOverTower{-130, -120};

// Returns the view of that class in the slot, or null.
template <class T>
T* shownAt(cityBuilding& building, Slot slot) {
  if (!building.has(slot)) return nullptr;
  // Several classes share a slot: Slot::Work can hold workers, the burst and the daily light at
  // once. The class tells them apart, and the first child with a view of class T is the answer.
  for (const Ref<Node>& child : building.slot(slot).children())
    if (T* view = child->view<T>()) return view;
  return nullptr;
}

template <class T>
T& hangAt(cityBuilding& building, Slot slot, Point aside = {}) {
  Handle<T> view = createView<T>();
  view.node()->setPosition(aside);
  // From here the slot holds the view, so the returned reference is good only while the view hangs
  // there. Nothing checks for an earlier view: callers ask shownAt first, or they would stack two.
  building.slot(slot).addChild(view.node());
  return *view;
}

}  // namespace

// The messages about resources and gifts at the end only set areOffersNew_, while the two before
// them refresh the offers at once.
void cityView::hearOrnaments() {
  for (MessageName change : {MessageName("MESSAGE_MAINCITYVIEW_ADD_BUILD_ANIM_WORKER"),
                             MessageName("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_ANIM_WORKER")})
    VornDAddMessage(this, change, [this](const Table& m) {
      if (cityBuilding* building = meantBy(m)) refreshMarks(*building);
    });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_ADD_BUILD_WORK_DONE_EFFECT", [this](const Table& m) {
    if (cityBuilding* building = meantBy(m)) showWorkDone(*building);
  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_REMOVE_BUILD_WORK_DONE_EFFECT",
                  [this](const Table& m) {
                    cityBuilding* building = meantBy(m);
                    if (!building) return;
                    if (auto* effect = shownAt<cityBuildWorkDoneEffect>(*building, Slot::Work))
                      effect->hideAnimation();
                  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_ADD_BUILD_TOP_TIP_HAND", [this](const Table& m) {
    if (cityBuilding* building = meantBy(m)) showHand(*building);
  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TOP_TIP_HAND", [this](const Table&) {
    for (const Ref<cityBuilding>& building : buildings_)
      if (auto* hand = shownAt<cityBuildTopTipHand>(*building, Slot::Bubble)) hand->endTime();
  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_REMOVE_CASTLE_GIFT_TOP_TIP", [this](const Table&) {
    // Must come before the refresh: showGift compares the current gift with seenGift_, and takes
    // the badge away when they match.
    seenGift_ = module<privilegeGiftCtrl>().getCurCanBuyRechargeID()[1];
    refreshOffers();
  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_SHOW_COMMUNITYCENTER_MSG",
                  [this](const Table&) { refreshOffers(); });
  // These messages may change what the player can pay for, the castle's gift, or the daily reward.
  VornDAddMessages(this,
                   {"MESSAGE_RESOURCE_UPDATE", "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                    "MESSAGE_SERVER_LUCKY_DAY_UPDATE", "MESSAGE_SERVER_CASTLE_GIFT_CHANGED",
                    "MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH"},
                   [this](const Table&) { areOffersNew_ = true; });
}

// Compares what hangs at the building with what the entity says, and acts on the difference, so a
// repeated call doesn't double an ornament.
void cityView::showOrnaments(cityBuilding& building, const buildingEntity& entity) {
  auto* workers = shownAt<cityBuildWorker>(building, Slot::Work);
  if (!entity.getBuildQueue()) {
    if (workers) workers->hideAnimBuildWorker();
  } else if (!workers) {
    // The lookup above asks for cityBuildWorker, so builders must stay derived from that class.
    // Otherwise it wouldn't be found, and each refresh would hang another.
    gzym() ? hangAt<builders>(building, Slot::Work) : hangAt<cityBuildWorker>(building, Slot::Work);
  }
  auto* blessing = shownAt<blessToptip>(building, Slot::Level);
  if (!entity.getHasBuff()) {
    if (blessing) blessing->node().removeFromParent();
  } else if (!blessing) {
    blessing = &hangAt<blessToptip>(building, Slot::Level, {-kAside / 2, 0});
    blessing->setToptip("cityBless");
    building.takeTapsAt(blessing->node().at("imgBless"));
  }
}

// Shows a light while the daily reward waits.
void cityView::showDailyReward(cityBuilding& centre) {
  auto* effect = shownAt<cityBuildEffect>(centre, Slot::Work);
  const bool isWaiting =
      module<loginRewardCtrl>().getLoginRewardData()["isReceive"] == EnumReceive::notReceive;
  if (isWaiting && !effect) hangAt<cityBuildEffect>(centre, Slot::Work);
  if (!isWaiting && effect) effect->hideEffect();
}

// Shows the castle's offer, until the player has looked at it.
void cityView::showGift(cityBuilding& castle) {
  auto* badge = shownAt<cityBuildTopTip>(castle, Slot::Bubble);
  const Value gift = module<privilegeGiftCtrl>().getCurCanBuyRechargeID()[1];
  // With gift 7 seen, 7 keeps the badge away; when the current gift becomes 8, this test fails and
  // the badge comes back. Having no gift at all also takes the badge down.
  if (gift.isNothing() || gift == seenGift_) {
    if (badge) badge->hideTopTipEffect();
    return;
  }
  if (badge) return;
  badge = &hangAt<cityBuildTopTip>(castle, Slot::Bubble, kOverTower);
  badge->setTipText(i18n("buildOp_OpCityGift"));
  // The gift is read at the tap rather than when the badge is made, because the badge stays in
  // place when one unseen gift replaces another.
  bindClick(badge->node().at("BtnTip"), [] {
    VornDOpenCastleGiftView(module<privilegeGiftCtrl>().getCurCanBuyRechargeID()[1],
                            gRechargeEntranceEnumV3::ROAD31);
    // Comes back to the handler in hearOrnaments, which notes the gift as seen and so takes this
    // badge down.
    VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_CASTLE_GIFT_TOP_TIP");
  });
}

void cityView::showMessageCount(cityBuilding& centre) {
  const int count = userSDKManager::sdkMessageCount.value_or(userSDKManager::MessageCount()).sum();
  auto* bubble = shownAt<cityBubble>(centre, Slot::Bubble);
  // At zero the bubble is hidden, not removed, and shownMessageCount_ keeps its number. So the
  // counts 3, 0, 3 just show the old bubble again, with its content unchanged.
  if (bubble) bubble->node().setVisible(count > 0);
  if (count <= 0) return;
  if (!bubble) {
    bubble = gzym() ? static_cast<cityBubble*>(&hangAt<buildingTipbox>(centre, Slot::Bubble))
                    : &hangAt<cityBuildTipBox>(centre, Slot::Bubble);
    // A new bubble has no content yet. The count is above zero here, so storing 0 makes the
    // comparison below see a change, and the content gets set.
    shownMessageCount_ = 0;
  }
  if (std::exchange(shownMessageCount_, count) == count) return;
  // The callback goes through tapped(), so the bubble obeys move mode just as a tap on the
  // building does.
  bubble->setTipbox({.boxType = cityBuildConstDef::TipBoxType::TEXT_TYPE_1,
                     .content = std::to_string(count),
                     .needCenter = true,
                     .needFade = true,
                     .callback = own([this, &centre] { tapped(centre); })});
}

void cityView::showWorkDone(cityBuilding& building) {
  constexpr double kTime = 2.5;
  // A second message during the burst neither adds another nor restarts the 2.5 seconds.
  if (shownAt<cityBuildWorkDoneEffect>(building, Slot::Work)) return;
  auto& effect = hangAt<cityBuildWorkDoneEffect>(building, Slot::Work);
  effect.node().after(kTime, [&effect] { effect.hideAnimation(); });
}

void cityView::showHand(cityBuilding& building) {
  if (auto* hand = shownAt<cityBuildTopTipHand>(building, Slot::Bubble)) return hand->beginTime(5);
  hangAt<cityBuildTopTipHand>(building, Slot::Bubble, {0, kAside});
}

// Each item starts 0.25 seconds after the one before, then takes 0.1 to appear and 1.2 to rise.
// The third of three therefore waits 0.5 and is gone at 1.8.
void cityView::floatGoods(const cityBuilding& building, const Table& items) {
  constexpr double kApart = 0.25, kTime = 1.2, kWay = 90, kSize = 34;
  double wait = 0;
  for (const Value& item : items.values()) {
    Ref<Node> goods = make<Node>();
    Ref<Image> icon = goods->add(make<Image>(publicRead::getIcon(item["id"])));
    icon->setSize({kSize, kSize});
    if (const double count = item["num"].num(); count > 0) {
      Ref<Text> label = goods->add(make<Text>("+" + thousandsText(count), 18));
      label->setAnchor(0, 0.5);
      label->setX(kSize / 2 + 4);
      label->setTextColor({125, 226, 125});
      label->setOutline({18, 40, 12}, 1);
    }
    goods->setPosition(building.middle());
    // Invisible at first, because all the nodes are added at once while the later ones still wait
    // for their turn.
    goods->setOpacity(0);
    // Rising and fading share the 1.2 seconds: full opacity for 0.6, then a fade of 0.6. The last
    // step removes the node, since nothing else here keeps track of it.
    goods->run(sequence({delay(wait), fadeTo(0.1, 255),
                         parallel({moveBy(kTime, {0, kWay}).eased(curve::sineEaseOut),
                                   sequence({delay(kTime / 2), fadeOut(kTime / 2)})}),
                         removeSelf()}));
    // Layer 3 is above the ring, which showRing adds to marks_ at 2.
    marks_->addChild(goods, 3);
    wait += kApart;
  }
}

void cityView::refreshOffers() {
  for (const Ref<cityBuilding>& building : buildings_) {
    const Building& record = building->building();
    const bool isIdle = module<cityBuildMgr>().entityOf(record)->checkCanTrainOrUpgrade();
    // A busy building is ruled out first, without asking buildLogic.
    building->setIsCanUpgrade(isIdle &&
                              buildLogic::isCanUpgrade(record.bid(), record.iid()).isPossible);
    if (record.bid() == BUILDID::CASTLE) guarded([&] { showGift(*building); });
    if (record.bid() == BUILDID::HELP) guarded([&] { showMessageCount(*building); });
    if (record.bid() == BUILDID::EVENT_CENTER) guarded([&] { showDailyReward(*building); });
  }
}
