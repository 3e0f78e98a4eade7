#include "app/game/events/signIn/dailyRewardGiver.h"

#include <algorithm>

#include "app/state/companions/beautyCtrl.h"
#include "app/state/companions/beautyltCtrl.h"
#include "engine/effects/skeleton.h"

VIEW_CLASS(dailyRewardGiver, .isPart = true);

namespace {

// Points above her feet, at her full size.
constexpr double kTall = 890, kChin = 690, kHips = 440;
constexpr double kSmallest = 0.72, kLargest = 1.2;
constexpr double kLargestAdviser = 2, kAdvisersChin = 0.45;  // a share of her picture

int dearest() {
  const BeautyMgr companions = module<beautyCtrl>().getBeautyMgr();
  int found = 0;
  double most = -1;
  for (const Value& id : companions.getAllbeautyId().values()) {
    const Beauty her = companions.getBeauty(id);
    if (her.getIsLocked() || her.getLove() <= most) continue;
    most = her.getLove();
    found = id.integer();
  }
  return found;
}

}  // namespace

void dailyRewardGiver::ctor(const Args&) {
  companion_ = dearest();
  if (!companion_) {
    const Ref<Skeleton> figure = make<Skeleton>("spine/hero/hero_5502007.skel");
    figure->setAnimation(0, "animation", true);
    adviser_ = figure;
    node().addChild(adviser_);
    return;
  }
  const Beauty her = module<beautyCtrl>().getBeautyMgr().getBeauty(companion_);
  scene_ = createView<beauty3dScene>(make<Node>());
  scene_->init();
  scene_->switchTouch(false);
  scene_->setModel(beautyltCtrl::getBeautyModel(companion_), her.getCurMaxClothStage());
  scene_->playAnimation("enter", false);
  node().addChild(scene_.node());
}

double dailyRewardGiver::stand(double top, double table) {
  if (adviser_) {
    const double tall = adviser_->children().front()->height(), foot = table * 0.42;
    const double scale = std::min(kLargestAdviser, (top - foot) / tall);
    adviser_->setScale(scale);
    adviser_->setY(foot + tall * scale / 2);
    return foot + tall * scale * kAdvisersChin;
  }
  const double scale = std::clamp((top - table) / (kTall - kHips), kSmallest, kLargest);
  scene_->setModelScale(scale);
  scene_->node().setY(top - kTall * scale);
  return top - (kTall - kChin) * scale;
}

void dailyRewardGiver::give() {
  if (scene_) scene_->playAnimation("patronize", false);
}

std::string dailyRewardGiver::hall() const {
  return companion_ ? beautyltCtrl::getBeautyBg(companion_) : "beauty_hall_1.png";
}
