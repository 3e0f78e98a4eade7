/*
 * Runs the animations that the city places at its buildings. The shared base creates its particle
 * systems once, hidden, and keeps them in particles_; the subclasses then decide when they burst.
 * Entering the stage starts an effect, and hide() stops its actions and particles before it takes
 * the node out of its parent.
 */
#include "app/facade/city/cityEffects.h"

#include <string>

#include "app/common/effects/effectNodes.h"
#include "engine/layout/timeline.h"
#include "engine/scene/action.h"

VIEW_CLASS(cityBuildWorker);
VIEW_CLASS(builders, .layout = "cityBuildWorker");
VIEW_CLASS(cityBuildWorkDoneEffect);
VIEW_CLASS(cityBuildEffect);

void cityEffect::ctor(const Args&) {
  for (int i = 1; Node* place = node().find(Key(places_ + std::to_string(i))); ++i) {
    Ref<ParticleSystem> particles = util::createParticle({.plist = plist_});
    if (!particles) return;
    particles->setVisible(false);
    place->addChild(particles);
    particles_.push_back(particles);
  }
}

void cityEffect::play() { playTimeline(node(), layout_); }

void cityEffect::hide() {
  node().stopActions();
  hideParticles();
  node().removeFromParent();
}

void cityEffect::showParticles() {
  for (const Ref<ParticleSystem>& particles : particles_) {
    particles->setVisible(true);
    particles->restart();
  }
}

void cityEffect::hideParticles() {
  for (const Ref<ParticleSystem>& particles : particles_) {
    // Ends the worker's endless sequence first; otherwise its next round would make the particles
    // visible again.
    particles->stopActions();
    particles->setVisible(false);
    particles->stop();
  }
}

void cityBuildWorker::showAnimatinWorker() {
  constexpr double kRest = 1, kBurst = 0.417;
  node().stopActions();
  play();
  for (const Ref<ParticleSystem>& particles : particles_) {
    particles->stopActions();
    particles->setVisible(false);
    // One round lasts 1 + 0.417 = 1.417 seconds, with the burst starting after the first second.
    particles->run(repeatForever(sequence({delay(kRest),
                                           [particles = particles.get()] {
                                             // A raw pointer, because the particles own this
                                             // action: a Ref in it would make them keep themselves
                                             // alive.
                                             particles->setVisible(true);
                                             particles->restart();
                                           },
                                           delay(kBurst)})));
  }
}

void cityBuildWorker::setIsHideHammer(bool isHidden) {
  constexpr const char* kHammer = "animNode5";
  if (Node* hammer = node().find(kHammer); hammer && isHidden) hammer->setVisible(false);
}

void cityBuildEffect::showEffect() {
  node().stopActions();
  play();
  showParticles();
}
