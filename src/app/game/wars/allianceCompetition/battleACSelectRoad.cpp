/*
 * Shows soldiers marching up three roads while one road is highlighted. setUp() creates the
 * figures and starts their march, and a delay of the same length leads to s3, which halts them and
 * reports "prepare_end". selectIndex() and cheerByIndex() take lanes counted from 1 and can be
 * called from outside while the flow runs.
 */
#include "app/game/wars/allianceCompetition/battleACSelectRoad.h"

#include "app/common/tabMachine/g_t.h"
#include "app/constdef/player/armyDef.h"
#include "engine/scene/action.h"

namespace {

constexpr int kSoldiers = 12;
constexpr int kTypes[] = {gArmyType::cavalry, gArmyType::infantryDf, gArmyType::archer};
constexpr double kBegin = -230, kPost = -70;  // where the soldiers' march begins and ends
constexpr double kMarch = 1.4, kScale = 0.8;
constexpr double kJump = 0.16, kJumpHeight = 14;
constexpr int kJumps = 3;
constexpr double kUnlit = 130;

}  // namespace

Tab battleACSelectRoad::steps() {
  return {{"s1",
           [this](Context& c, const Args& args) {
             setUp(args[0].integer());
             c.call(g_t::delay(kMarch), "s2");
           }},
          {"s3",
           [this](Context& c) {
             for (const Lane& lane : lanes_) lane.soldiers->stand();
             c.upwardNotify(Table{{"name", "prepare_end"}});
           }},
          {"event", g_t::empty_event},
          {"final", [this](Context&) {
             // The flow can end before setUp() has filled each lane, hence the check.
             for (const Lane& lane : lanes_)
               if (lane.soldiers) lane.soldiers->removeFromParent();
           }}};
}

void battleACSelectRoad::setUp(int chosen) {
  for (int i = 0; i < 3; ++i) {
    Lane& lane = lanes_[i];
    lane.road = &field_->at("Image_road_" + std::to_string(i + 1));
    lane.soldiers = make<soldierFigures>(kTypes[i], kSoldiers, 0);
    lane.soldiers->setScale(kScale);
    lane.soldiers->setPosition(lane.road->x(), kBegin);
    field_->addChild(lane.soldiers);
    lane.soldiers->walk();
    lane.soldiers->run(moveTo(kMarch, {lane.road->x(), kPost}));
  }
  selectIndex(chosen);
}

// A number outside 1 to 3 dims all roads. Before setUp() the roads are null and nothing happens.
void battleACSelectRoad::selectIndex(int chosen) {
  for (int i = 0; i < 3; ++i)
    if (lanes_[i].road) lanes_[i].road->setOpacity(chosen == i + 1 ? 255 : kUnlit);
}

void battleACSelectRoad::cheerByIndex(int chosen) {
  if (chosen < 1 || chosen > 3 || !lanes_[chosen - 1].soldiers) return;
  soldierFigures& soldiers = *lanes_[chosen - 1].soldiers;
  soldiers.strike();
  const Point post{lanes_[chosen - 1].road->x(), kPost};
  std::vector<Action> jumps;
  // Three jumps up and down take 3 * 2 * 0.16 = 0.96 seconds. The targets are absolute, so the
  // soldiers end at their post wherever they started.
  for (int i = 0; i < kJumps; ++i) {
    jumps.push_back(moveTo(kJump, {post.x, post.y + kJumpHeight}));
    jumps.push_back(moveTo(kJump, post));
  }
  // Ends a march or an earlier cheer that is still running, which would otherwise move the same
  // node at the same time.
  soldiers.stopActions();
  soldiers.run(sequence(jumps));
}
