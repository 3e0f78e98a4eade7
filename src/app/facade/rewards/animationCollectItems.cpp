/*
 * Plays a short flight for each collected item, one after another. A message fills two queues
 * through `initWithData`, and an action that `onEnterOther` starts calls `updateTime` at a fixed
 * pace. Each tick takes at most one entry from each queue and gives it to `showAnimationItem`,
 * whose node removes itself after its flight. The queues are the only link between the two sides,
 * so new entries may arrive while others are still flying.
 */
#include "app/facade/rewards/animationCollectItems.h"

#include <cmath>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/items/mailItemBox.h"
#include "app/state/overall/publicRead.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/text/text.h"

VIEW_CLASS(animationCollectItems);
VIEW_SAMPLE(animationCollectItems, [] {
  // Replaces the main scene's own view. The items are sent once the sample's view is on screen.
  if (Node* other = Stage::get().scene()->find("animationCollectItems")) other->removeFromParent();
  Stage::get().atFrameEnd([] {
    Table items;
    for (int id : {1002, 1003, 200101, 1004, 300201})
      items.push(Table{{"id", id}, {"num", id < 2000 ? 12500 : 2}});
    VornDSendMessage("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS", {{"items", items}});
  });
  return Args();
});

namespace {

using namespace cityBuildConstDef;

constexpr double kTick = 0.15;  // seconds between two items of a list
constexpr Size kResourceSize{64.5, 67.5};
constexpr double kItemWidth = 70;
constexpr double kWayUp = 30, kWayDown = 260;         // from the middle of the screen
constexpr double kRiseSpeed = 300, kFallSpeed = 650;  // points a second
constexpr double kRest = 0.15;
constexpr double kFadeShare = 1.5;  // fading takes this many times as long as the fall
enum Layer { kFalling = 1, kRising = 2 };

}  // namespace

// The flights are calculated from half of this node's width and height, so it has to cover the
// screen for them to start in the middle.
Ref<Node> animationCollectItems::makeNode(const ViewTarget&) {
  Ref<Node> screen = make<Node>(className());
  const Display& display = Stage::get().display();
  screen->setSize(display.width, display.height);
  return screen;
}

void animationCollectItems::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS",
                  [this](const Table& data) { msgShowCollectItems(data); });
}

// An action instead of a timer, because a login ends all timers of screens but leaves this view
// open.
void animationCollectItems::onEnterOther() {
  // Without this, entering again would add a second ticker and the queues would empty twice as
  // fast.
  node().stopActions();
  node().run(repeatForever(sequence({delay(kTick), [this] { updateTime(); }})));
}

void animationCollectItems::initWithData(const Table& entries, const Value& actType) {
  const int type = actType.integer(itemActType::default_);
  // A missing type counts as the default. Entries of other types are dropped, not queued.
  if (type != itemActType::default_ && type != itemActType::actBag) return;
  std::vector<Table>& list = type == itemActType::actBag ? itemListBag_ : itemList_;
  for (const Value& entry : entries.values()) list.push_back(entry.table());
}

// The two lists don't hold each other up, as both advance in the same tick. With five entries in
// one list, the last starts four ticks, or 0.6 seconds, after the first.
void animationCollectItems::updateTime() {
  auto showFirst = [this](std::vector<Table>& list, Point end) {
    if (list.empty()) return;
    const Table entry = list.front();
    list.erase(list.begin());
    showAnimationItem(entry, end);
  };
  // The bag button is looked up on every tick, even if the list is empty, so `bagButton` must cope
  // with screens that have none.
  showFirst(itemListBag_, bagButton());
  showFirst(itemList_, belowMiddle());
}

void animationCollectItems::showAnimationItem(const Table& entry, Point end) {
  const Point middle{node().width() / 2, node().height() / 2};
  const Point top = middle + Point{0, kWayUp};
  // The item starts 30 points below the middle and ends 30 above it: 60 points at 300 a second
  // take 0.2 seconds. A fall to `belowMiddle` covers 290 points at 650 a second, about 0.45
  // seconds. The way to the bag takes longer the farther off the button is.
  const double rise = 2 * kWayUp / kRiseSpeed;
  const double fall = std::hypot(end.x - top.x, end.y - top.y) / kFallSpeed;
  Node* item = node().add(getNewItem(entry), kRising);
  item->setPosition(middle - Point{0, kWayUp});
  item->setScale(0.7);
  item->setOpacity(0);
  auto beginFall = [item, fall] {
    // Puts the item behind those that are still rising. The fade runs beside the sequence and is
    // planned for 1.5 times the fall, so the item is removed while it is still faintly visible.
    item->setZ(kFalling);
    item->run(fadeOut(fall * kFadeShare));
  };
  item->run(sequence(
      {parallel({moveTo(rise, top).eased(curve::easeOutBounce), scaleTo(rise, 1), fadeIn(rise)}),
       delay(kRest), beginFall,
       parallel({moveTo(fall, end).eased(curve::sineEaseIn), scaleTo(fall, 0.6)}), removeSelf()}));
}

Ref<Node> animationCollectItems::getNewItem(const Table& entry) {
  const Value id = entry["id"];
  Ref<Node> item = make<Node>();
  if (gIDDef::isKnown(id.integer())) {
    Ref<Image> picture = make<Image>(publicRead::getIcon(id));
    picture->setSize(kResourceSize);
    item->addChild(picture);
  } else {
    Handle<mailItemBox> box = createView<mailItemBox>({}, {Table{{"id", id}}});
    // Scales the box to a width of 70 points whatever its own size: a box 140 wide would get a
    // scale of 0.5.
    box->node().setScale(kItemWidth / box->getItemWidth());
    item->addChild(box.node());
  }
  Ref<Text> amount = make<Text>("+" + thousandsText(entry["num"]), 16);
  amount->setTextColor({0, 255, 0});
  amount->setOutline({0, 0, 0}, 1);
  amount->setAlign(Align::Center);
  amount->setAnchor(0.5, 0);
  amount->setPosition(0, -30);
  item->addChild(amount);
  return item;
}

Point animationCollectItems::belowMiddle() const {
  return {node().width() / 2, node().height() / 2 - kWayDown};
}

// The main screen's bag button. Without one the items fall like all others.
Point animationCollectItems::bagButton() const {
  const Node* button = VornDGetChildByName(VornDCurrentMainUI(), "items");
  if (!button) return belowMiddle();
  // The button lies in another part of the scene, so its centre goes through world coordinates
  // into those of this view, in which the items move.
  return node().toNode(button->toWorld(Point{button->width() / 2, button->height() / 2}));
}
