/*
 * Picks the guide's picture by the lord's sex and sizes it by the display.
 */
#include "app/facade/guide/animationNPC.h"
#include "app/facade/players/playerFacts.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kTallScreen = 1136;

}  // namespace

class zym_animationNPC : public animationNPC {
 public:
  void setNpcImage(const std::string& name, std::optional<Point> pos) override {
    animationNPC::setNpcImage(name, pos);
    // The scale follows the base call, which takes the new picture. A display 1135 high gets 0.6,
    // one of exactly 1136 gets 0.75.
    image_->setScale(Stage::get().display().height < kTallScreen ? 0.6 : 0.75);
  }

 protected:
  // A woman guides a male lord, and a man a female one.
  void initUi() override {
    setNpcImage(VornDIsMale() ? "spine/guide/image/npc_female_normal_01.png"
                              : "spine/guide/image/npc_male_normal_01.png",
                Point{});
  }
};

VIEW_OVERLAY(animationNPC);
