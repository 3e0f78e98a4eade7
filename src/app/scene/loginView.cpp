#include "app/scene/loginView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/screenFit.h"
#include "app/constdef/edition.h"
#include "app/constdef/loginDef.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/stage.h"

VIEW_CLASS(loginView);
VIEW_SAMPLE(loginView, [] { return Args{}; });

namespace {

// A stage of the login, with its share of the whole bar.
struct LoginStage {
  int range;
  const char* text;
  double share;
};
constexpr LoginStage kStages[] = {
    {gLoginRangeTbl::gameUpdate, "login_range_gameUpdate", 0.1},
    {gLoginRangeTbl::obbUpdate, "login_range_obbUpdate", 0},
    {gLoginRangeTbl::obbValidate, "login_range_obbValidate", 0},
    {gLoginRangeTbl::loadImages, "login_range_loadImages", 0.6},
    {gLoginRangeTbl::connectServer, "login_range_connectServer", 0.3},
};
constexpr double kBarSpeed = 260;  // percent a second

}  // namespace

void loginView::ctor(const Args&) {
  fillScreen(node());
  // The picture covers the whole screen, whatever its proportions.
  const Display& display = Stage::get().display();
  Ref<Texture> texture =
      SpriteFrames::get().texture(gzym() ? "art/city/zym_login.png" : "art/city/kest_login.png");
  if (texture) {
    Ref<Sprite> picture = make<Sprite>();
    Ref<SpriteFrame> frame = SpriteFrames::get().add("login.png", texture);
    frame->isOpaque = true;
    picture->setFrame(frame);
    picture->setPosition(display.width / 2, display.height / 2);
    Size size = coveringSize(picture->size(), {display.width, display.fullHeight()});
    picture->setScale(size.width / picture->width());
    node().addChild(picture, -1);
  }
  bar_->setPercent(0);
  node().every(0, own([this](double seconds) { move(seconds); }));
}

void loginView::loadWhenTheRightRange(int rangeId, double percent) {
  for (const LoginStage& stage : kStages) {
    if (stage.range != rangeId) continue;
    done_[rangeId] = std::min(100.0, done_[rangeId] + percent);
    stage_->setText(i18n(stage.text));
  }
}

double loginView::progress() const {
  double sum = 0;
  for (const LoginStage& stage : kStages) sum += done_[stage.range] * stage.share;
  return sum;
}

void loginView::move(double seconds) {
  double to = progress();
  if (shown_ == to) return;
  shown_ = std::min(to, shown_ + kBarSpeed * seconds);
  bar_->setPercent(shown_);
  percent_->setText(percentText(std::floor(shown_)));
}
