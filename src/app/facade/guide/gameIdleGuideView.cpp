#include "app/facade/guide/gameIdleGuideView.h"

#include "engine/effects/skeleton.h"

VIEW_CLASS(gameIdleGuideView);
VIEW_SAMPLE(gameIdleGuideView, [] { return Args{"guide_sample"}; });

void gameIdleGuideView::setNpcSpine(const std::string& name) {
  const Ref<Skeleton> figure = make<Skeleton>("spine/guide/" + name + ".skel");
  figure->setAnimation(0, "animation", true);
  showFigure(figure);
}
