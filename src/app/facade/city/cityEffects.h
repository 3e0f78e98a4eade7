// Animations at the buildings of the city: workers, the burst when their work is done, and an
// effect that draws attention to a building. Each starts when it is added to the city, and is
// removed when it is hidden.
#pragma once

#include <vector>

#include "engine/effects/particleSystem.h"
#include "engine/scene/view.h"

// Plays the layout's timeline, and shows particles at the nodes that are named `places` and a
// number: 1, 2 and so on, up to the first number without a node.
class cityEffect : public View {
 protected:
  cityEffect(const char* layout, const char* places, const char* particles)
      : layout_(layout), places_(places), plist_(particles) {}
  void ctor(const Args& params) override;
  void play();
  void hide();
  void showParticles();
  void hideParticles();

  std::vector<Ref<ParticleSystem>> particles_;

 private:
  const char *layout_, *places_, *plist_;
};

class cityBuildWorker : public cityEffect {
 public:
  cityBuildWorker() : cityEffect("cityBuildWorker", "buildParticle", "puff_work") {}
  void onEnter() override { showAnimatinWorker(); }
  void showAnimatinWorker();
  void hideAnimBuildWorker() { hide(); }
  void setIsHideHammer(bool isHidden);
};

// The same class, under its name in the second edition.
class builders : public cityBuildWorker {};

class cityBuildWorkDoneEffect : public cityEffect {
 public:
  cityBuildWorkDoneEffect()
      : cityEffect("cityBuildWorkDoneEffect", "buildParticleWorkDone", "complete_work") {}
  void onEnter() override { showAnimation(); }
  void showAnimation() { showParticles(); }
  void hideAnimation() { hide(); }
};

class cityBuildEffect : public cityEffect {
 public:
  cityBuildEffect() : cityEffect("cityBuildEffect", "effectNode", "light_building") {}
  void onEnter() override { showEffect(); }
  void showEffect();
  void hideEffect() { hide(); }
};
