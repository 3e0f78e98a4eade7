/*
 * Shows one group of soldiers as a looping animation chosen by type, state and direction. The
 * constructor creates the sprite before it calls updateArmyAction, which needs it. Each such call
 * also turns the soldiers by a random angle.
 */
#include "app/game/wars/autoFight/autoBaseArmy.h"

#include <cstdlib>

#include "app/common/rules/serviceFunctions.h"
#include "app/scene/worldMap/worldMapFunction.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/action.h"

namespace {

constexpr int kMostTurned = 45;  // degrees
constexpr double kPictureTime = 0.125;

}  // namespace

autoBaseArmy::autoBaseArmy(int soliderType, const std::string& imgNameAngle) : type_(soliderType) {
  sprite_ = make<Sprite>(worldMapDefine::getSoliderImageNameByType(type_) + "_yd_" + imgNameAngle +
                         "_01.png");
  addChild(sprite_);
  updateArmyAction();
}

// Goes through world coordinates, so `space` needn't be a parent of this node.
Rect autoBaseArmy::getArmyRect(const Node& space) const {
  const Size size = worldMapDefine::getSoliderSize(type_);
  return space.toWorld().inverse()(toWorld()(Rect{0, 0, size.width, size.height}));
}

std::string autoBaseArmy::getArmyActionName() const {
  if (state_ == SoldierState::SoldierStateHit) return "_gj_";
  return state_ == SoldierState::SoldierStateDeath ? "_sw_" : "_yd_";
}

void autoBaseArmy::updateRotation() {
  serviceFunctions::setRandomSeed();
  // Turns by -45 to 45 degrees from the current direction; the turns add up over several calls.
  rotation_ += std::rand() % (2 * kMostTurned + 1) - kMostTurned;
}

void autoBaseArmy::updateArmyAction() {
  sprite_->stopActions();
  updateRotation();
  const worldMapFunction::SoldierLook look =
      worldMapFunction::getSoliderImgAngelByRotation(rotation_);
  sprite_->setFlipped(look.isFlipped, false);
  const std::string name =
      "autoFight" + std::to_string(type_) + std::to_string(int(state_)) + look.angle;
  // Animations are shared by name. Flipping is left out of the name because it is set on the
  // sprite.
  if (!keptAnimation(name)) {
    const std::string pattern = worldMapDefine::getSoliderImageNameByType(type_) +
                                getArmyActionName() + look.angle + "_0%d.png";
    // Eight pictures of 0.125 seconds make a loop of one second.
    keepAnimation(name, numberedFrames(pattern.c_str(), 1, 8, kPictureTime));
  }
  sprite_->run(repeatForever(animate(*keptAnimation(name))));
}
