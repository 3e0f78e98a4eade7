// The moving parts of the opening cutscene. Each is attached to a node of its layout.
#pragma once

#include "engine/effects/particleSystem.h"
#include "engine/scene/view.h"

// A stone that flies in a curve with a trail of fire and disappears at its end.
class OpeningAnimationParticleStone : public View {
 public:
  // `group` contains the marks "ctrl" and "ended" of the curve. Its name determines the duration of
  // the flight.
  void initData(Node& group);
  void go();
  void stop();

 protected:
  void ctor(const Args& params) override;

 private:
  Node* flying_ = nullptr;
  Point control_, end_;
  double seconds_ = 0;
};

// Restarts the particles of an explosion.
void OpeningAnimationParticleBlow(Node& blast);

// A soldier that marches to its mark, turns to the city and attacks it.
class OpeningAnimationSolider : public View {
 public:
  // `cityCenter` is in world coordinates.
  void initData(int soliderType, Point cityCenter);
  void startMoving();
  int getSoliderType() const { return type_; }
  Sprite* getSoliderImg() const { return &*solider_; }

 private:
  void moving();
  void fighting();
  void createArmyImage();
  // Loops the eight pictures of a movement.
  void act(const char* what, const std::string& direction);

  Child<Sprite> solider_{this, "solider"};
  int type_ = 0;
  Point city_, end_;
  std::string direction_;
};
