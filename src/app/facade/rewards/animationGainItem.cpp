/*
 * Presents a single gained item: it pops up from a tenth of its size, rests, then shrinks away
 * towards the bottom of the screen. `ctor` sets up the small start, and `initData` or
 * `initDataByIcon` fills in the pictures and starts `palyAnimation`. That runs one sequence on
 * `group_`, with `handler1_` at its start and `handler2_` at its end. Once the item has popped up,
 * the close callback leads to `stopAction`, which replaces the rest of the sequence with a quicker
 * exit.
 */
#include "app/facade/rewards/animationGainItem.h"

#include "app/common/language/directionMarks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/services/sound.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/items/resDesRead.h"
#include "app/state/overall/publicRead.h"
#include "engine/layout/timeline.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

VIEW_CLASS(animationGainItem);
VIEW_OPERATION(animationGainItem, initDataByIcon);
VIEW_SAMPLE(animationGainItem, [] { return Args{Table{{"itemID", 200101}, {"itemCount", 24}}}; });

namespace {

constexpr double kBackdrop = 127.5;
constexpr double kFirstScale = 0.1, kPopScale = 1.6, kRestScale = 1.5;
constexpr double kRest = 1.1;
constexpr double kAway = 0.5, kAwayAtOnce = 0.4;  // seconds
constexpr int kSound = 3;
constexpr int kZ = 201;

// Shared by the normal and the hurried exit. The curve pulls back slightly before it speeds up, so
// the item seems to take a run-up.
Action flyAway(double seconds) {
  const Point bottom{Stage::get().display().width / 2, 0};
  return parallel({moveTo(seconds, bottom), scaleTo(seconds, kFirstScale)})
      .eased(curve::easeInBack);
}

}  // namespace

void animationGainItem::ctor(const Args&) {
  const Display& display = Stage::get().display();
  enableTouchCloseSelf = false;
  setBackGround(kBackdrop);
  // Any touch closes the view, even one on the item itself.
  node().onTouch([this](const Touch& touch) {
    // Touches count only after `initData` has set the flag. A view filled by `initDataByIcon`
    // leaves it off and goes away by itself.
    if (enableTouchCloseSelf && touch.phase == TouchPhase::Ended) closeByPlayer();
  });
  if (Node* particle = VornDGetChildByName(this, "Node_particle")) particle->setVisible(false);
  group_->setPosition(display.width / 2, display.height / 2 + 100);
  group_->setScale(kFirstScale);
}

void animationGainItem::initData(const Args& data) {
  const Value item = data[0], id = item["itemID"];
  enableTouchCloseSelf = true;
  // The handlers must be stored before `palyAnimation`, whose sequence calls them.
  handler1_ = item["handler1"];
  handler2_ = item["handler2"];
  if (VornDGetChildByName(this, "a3")) playTimeline(node(), className());
  showThing(gIDDef::isKnown(id.integer()) ? resDesRead::getBIcon(id) : publicRead::getIcon(id),
            publicRead::getBg(id), item["itemCount"]);
  palyAnimation(data[1]);
}

void animationGainItem::initDataByIcon(const Table& data, const Value& pos) {
  showThing(data["icon"].text(), data["bg"].text(), data["itemCount"]);
  palyAnimation(pos);
}

// Ignores the given parent and layer, and adds the view directly to the scene. Without a scene it
// returns false and changes nothing.
bool animationGainItem::show(Node*, int) {
  Node* scene = Stage::get().scene();
  if (!scene) return false;
  node().setName("AnimationGainItem");
  scene->addChild(Ref<Node>(&node()), kZ);
  endShow();
  return true;
}

void animationGainItem::showThing(const std::string& icon, const std::string& bg,
                                  const Value& count) {
  icon_->setFrame(icon);
  // An empty name keeps the background that is already there.
  if (!bg.empty()) background_->setFrame(bg);
  count_->setText(count.isNothing() ? "" : _q("x") + count.text());
}

void animationGainItem::palyAnimation(const Value& pos) {
  const Display& display = Stage::get().display();
  // Each coordinate has its own default. With no position at all, the item rises from 100 points
  // above the middle, where `ctor` put it, to 150 above.
  const Point place{pos["x"].num(display.width / 2), pos["y"].num(display.height / 2 + 150)};
  VornDPlaySound(soundFileRead::getNormalSound(kSound));
  if (gzym()) playTimeline(node(), className(), {.isLooped = false});
  // Set only after the pop, so that the item reaches its full size before it can be sent away.
  const auto letHurry = [this] {
    setCloseCallBack([this] {
      stopAction();
      return true;
    });
  };
  const auto end = [this] {
    handler2_.call();
    node().removeFromParent();
  };
  // Takes about 1.9 seconds in all: 0.3 for the pop, 1.1 at rest and 0.5 for the way out. The move
  // of 0.2 seconds runs within the pop.
  group_->run(
      sequence({[this] { handler1_.call(); },
                parallel({sequence({scaleTo(0.2, kPopScale), scaleTo(0.1, kRestScale), letHurry}),
                          moveTo(0.2, place).eased(curve::expoEaseOut)}),
                delay(kRest), flyAway(kAway), end}));
}

void animationGainItem::stopAction() {
  setCloseCallBack([] { return true; });  // so that this runs only once
  // This also drops the removal at the end of the sequence, so the quicker exit needs its own.
  group_->stopActions();
  group_->run(sequence({flyAway(kAwayAtOnce), [this] { node().removeFromParent(); }}));
}
