// What moves at a building of the city: workers, the burst when their work is done, an effect that
// draws the eye there. Each begins when it comes into the city, and leaves when it is hidden.
#pragma once

#include <vector>

#include "engine/effects/particleSystem.h"
#include "engine/scene/view.h"

// The timeline of the layout, and particles at the places that the layout numbers from 1 on, up to
// the first number that is missing.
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

// The same in the second edition.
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
