#include "app/facade/guide/animationNPC.h"

#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/player/lordLocalData.h"
#include "engine/effects/skeleton.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

VIEW_CLASS(animationNPC, .isPart = true);
VIEW_SAMPLE(animationNPC, [] { return Args(); });

namespace {

constexpr Point kFigurePlace{260, -100};
constexpr double kLordScale = 0.5;

}  // namespace

void animationNPC::ctor(const Args&) {
  loadImages({{.name = "Ui/buildResBuy"}});
  node().setSize(0, 0);
  node().setPosition(0, 0);
  image_->setVisible(false);
  initUi();
}

void animationNPC::initUi() {
  const bool isRescue = module<queueCtrl>().queryQueue(gQueueTypeDef::rescue_task).has_value();
  const Ref<Skeleton> hero = isRescue ? make<Skeleton>("spine/hero/hero_5503004.skel", 0.75)
                                      : make<Skeleton>("spine/hero/hero_5502007.skel", 0.8);
  if (isRescue) hero->setScaleX(-hero->scaleX());
  hero->setAnimation(0, "animation", true);
  hero->setPosition(kFigurePlace);
  figure_->addChild(hero);
}

void animationNPC::setNPCPosition(const Value& x, const Value& y) {
  const Display& display = Stage::get().display();
  group_->setPosition(x.num(display.width / 2), y.num(display.height / 2));
}

void animationNPC::setNPCFlippedX() {
  group_->setX(node().width() - group_->x());
  node().setScaleX(-1);
}

void animationNPC::setNpcImage(const std::string& name, std::optional<Point> pos) {
  for (const Ref<Node>& hero : figure_->children()) hero->setVisible(false);
  image_->setKeepsSize(false);
  image_->setFrame(name);
  image_->setAnchor(0.5, 0);
  if (pos) image_->setPosition(*pos);
  image_->setVisible(true);
}

// Uses the vertical scale for the width, too, so that the picture keeps its proportions.
void animationNPC::setImgFlippedX(bool isFlipped) {
  image_->setScaleX(isFlipped ? -image_->scaleY() : image_->scaleY());
}

void animationNPC::setSpineNpcOffsetPos(double dx, double dy) {
  figure_->setPosition(figure_->position() + Point{dx, dy});
}

void animationNPC::addLordSpineAnimation(const Value& imageId, Point pos) {
  image_->setVisible(false);
  figure_->removeAllChildren();
  const Ref<Node> lord = lordLocalData::getSpineAnimationNode(imageId, Ref<Node>(figure_.get()));
  lord->setScale(-kLordScale, kLordScale);
  lord->setPosition(pos);
}

void animationNPC::playBlinkAction() {
  Node* eyes = node().find("Node_eyes");
  if (!eyes) return;
  eyes->setVisible(true);
  eyes->setScaleY(0);
  eyes->run(repeatForever(sequence({delay(1), parallel({scaleTo(0.1, 1), fadeIn(0.1)}),
                                    parallel({scaleTo(0.3, 1, 0), fadeOut(0.2)}), delay(1)})));
}

Handle<basePanel> VornDCreateGuideNPC(double scale, Point pos, bool isFlipX) {
  auto npc = VornDCreatePanel("animationNPC").as<animationNPC>();
  if (!npc) return npc;
  npc->setNPCScale(scale);
  npc->setNPCPosition(pos.x, pos.y);
  if (isFlipX) npc->setNPCFlippedX();
  return npc;
}
