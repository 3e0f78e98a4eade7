// What moves in the opening cutscene by itself. Each lies over a node of its layout.
#pragma once

#include "engine/effects/particleSystem.h"
#include "engine/scene/view.h"

// Flies in a curve to its end, with a trail of fire, and is gone.
class OpeningAnimationParticleStone : public View {
 public:
  // `group` holds the marks "ctrl" and "ended"; its name tells how long the flight takes.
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

// Bursts each time it is made.
void OpeningAnimationParticleBlow(Node& blast);

// Marches to its mark, turns to the city and attacks it.
class OpeningAnimationSolider : public View {
 public:
  // The city's centre in the world.
  void initData(int soliderType, Point cityCenter);
  void startMoving();
  int getSoliderType() const { return type_; }
  Sprite* getSoliderImg() const { return &*solider_; }

 private:
  void moving();
  void fighting();
  void createArmyImage();
  // Eight pictures that follow each other for ever.
  void act(const char* what, const std::string& direction);

  Child<Sprite> solider_{this, "solider"};
  int type_ = 0;
  Point city_, end_;
  std::string direction_;
};
