/*
 * Moves the stones and soldiers of the opening film and restarts its blasts. Both views are used
 * in two stages: `initData` reads the marks and fixes the duration or the look, then `go` or
 * `startMoving` runs the action. A stone removes its flying node on arrival, whereas a soldier
 * changes from a walking loop to an attacking loop that has no end.
 */
#include "app/game/lord/opening/openingNodes.h"

#include <cmath>

#include "app/scene/worldMap/worldMapFunction.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/action.h"

VIEW_CLASS(OpeningAnimationParticleStone);
VIEW_CLASS(OpeningAnimationSolider);

// ---- stones

void OpeningAnimationParticleStone::ctor(const Args&) {
  flying_ = &node().at("node");
  for (const char* trail :
       {"Particle_2", "Particle_2_0", "Particle_2_1", "Particle_2_2", "Particle_2_3"})
    flying_->at<ParticleSystem>(trail).setFollow(ParticleSystem::Follow::Free);
}

void OpeningAnimationParticleStone::initData(Node& group) {
  struct Flight {
    std::string_view group;
    int frames;
  };
  constexpr Flight kFlights[] = {{"stone1", 65},  {"stone2", 110}, {"stone3", 115}, {"stone4", 130},
                                 {"stone5", 140}, {"stone6", 90},  {"stone7", 105}, {"stone8", 85}};
  // Used for a group that isn't in the table.
  int frames = 100;
  for (const Flight& flight : kFlights)
    if (group.name() == flight.group) frames = flight.frames;
  // The table counts frames at 60 per second: "stone2" flies 110 / 60, about 1.83 seconds.
  seconds_ = frames / 60.0;
  control_ = group.at("ctrl").position();
  end_ = group.at("ended").position();
}

void OpeningAnimationParticleStone::go() {
  // Must not be called after `stop`, which clears the pointer.
  flying_->setVisible(true);
  flying_->run(
      sequence({bezierTo(seconds_, node().position(), control_, end_), own([this] { stop(); })}));
}

void OpeningAnimationParticleStone::stop() {
  // Clearing the pointer first makes a second call harmless.
  if (Node* flying = std::exchange(flying_, nullptr)) flying->removeFromParent();
}

// ---- blasts

void OpeningAnimationParticleBlow(Node& blast) {
  for (const char* part : {"Particle_4", "Particle_2", "Particle_3", "Particle_6"})
    blast.at<ParticleSystem>(part).restart();
}

// ---- soldiers

void OpeningAnimationSolider::initData(int soliderType, Point cityCenter) {
  type_ = soliderType;
  city_ = cityCenter;
  // Must be set before the picture is chosen, because the direction of the march depends on it.
  end_ = node().at("ended").position();
  createArmyImage();
}

void OpeningAnimationSolider::createArmyImage() {
  const worldMapFunction::SoldierLook look =
      worldMapFunction::getSoliderImgAngel(solider_->position(), end_);
  direction_ = look.angle;
  solider_->setFlipped(look.isFlipped, false);
  solider_->setFrame(worldMapDefine::getSoliderImageNameByType(type_) + "_yd_" + direction_ +
                     "_01.png");
}

void OpeningAnimationSolider::startMoving() {
  constexpr double kSpeed = 150;  // points per second
  moving();
  const Point way = end_ - solider_->position();
  // The duration follows from the distance, so all soldiers march equally fast: 300 points take 2
  // seconds.
  solider_->run(
      sequence({moveTo(std::hypot(way.x, way.y) / kSpeed, end_), own([this] { fighting(); })}));
}

void OpeningAnimationSolider::moving() { act("_yd_", direction_); }

void OpeningAnimationSolider::fighting() {
  // The city is converted from world coordinates into those of `end_`. The soldier may have to
  // turn, so angle and flip are determined anew.
  const worldMapFunction::SoldierLook look =
      worldMapFunction::getSoliderImgAngel(end_, node().toNode(city_));
  solider_->setFlipped(look.isFlipped, false);
  // The walking loop never ends by itself and would compete with the attack for the picture.
  solider_->stopActions();
  act("_gj_", look.angle);
}

void OpeningAnimationSolider::act(const char* what, const std::string& direction) {
  constexpr int kPictures = 8;
  constexpr double kRound = 0.7;  // seconds
  const std::string pattern =
      worldMapDefine::getSoliderImageNameByType(type_) + what + direction + "_0%d.png";
  // Each picture stays for 0.7 / 8 = 0.0875 seconds, and the pattern runs from "_01" to "_08".
  solider_->run(
      repeatForever(animate(numberedFrames(pattern.c_str(), 1, kPictures, kRound / kPictures))));
}
