// Covers a change of scene with clouds that draw together and part again.
#include "app/common/panels/mainSceneBase.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

namespace {

constexpr int kZ = 18;  // above the panels, below the alerts
constexpr double kClosing = 0.3, kParting = 0.5;

// A cloud's position, as shares of the screen's width and height, and its scale.
struct Cloud {
  double x, y, scale;
};
constexpr Cloud kClouds[] = {
    {0.1, 0.95, 1.4},  {0.9, 0.9, 1.5},  {0.2, 0.7, 1.5},  {0.8, 0.66, 1.6}, {0.15, 0.46, 1.6},
    {0.85, 0.42, 1.5}, {0.2, 0.22, 1.5}, {0.8, 0.2, 1.6},  {0.1, 0.02, 1.5}, {0.9, 0.0, 1.4},
    {0.5, 0.8, 1.5},   {0.5, 0.5, 1.7},  {0.5, 0.25, 1.6}, {0.5, 0.03, 1.5}};

}  // namespace

class switcherView_kest : public View {
 public:
  // With `isAtOnce` the clouds are there immediately, for a change that can't wait.
  void showSwitcher(const Value& scene, bool isAtOnce) {
    Ref<Node> parent = scene.object<Node>();
    if (!parent) return;
    parent->addChild(Ref<Node>(&node()), kZ);
    for (const Ref<Node>& cloud : node().children()) {
      Point place = cloud->position();
      if (isAtOnce) continue;
      cloud->setPosition(outside(*cloud));
      cloud->run(moveTo(kClosing, place).eased(curve::sineEaseOut));
    }
  }

  void closeSwitcher() {
    if (!node().isTouchEnabled()) return;  // the clouds are already parting
    for (const Ref<Node>& cloud : node().children()) {
      cloud->stopActions();
      cloud->run(moveTo(kParting, outside(*cloud)).eased(curve::sineEaseIn));
      cloud->run(fadeOut(kParting));
    }
    node().setTouchEnabled(false);
    node().run(sequence({delay(kParting), removeSelf()}));
  }

 protected:
  Ref<Node> makeNode(const ViewTarget&) override {
    const Display& display = Stage::get().display();
    Ref<Node> cover = make<Node>("switcherView_kest");
    cover->setSize(display.width, display.fullHeight());
    cover->setY(-display.insetBottom);
    cover->setTouchEnabled(true);  // blocks taps on what lies behind
    for (const Cloud& one : kClouds) {
      Ref<Sprite> cloud = make<Sprite>("scene_cloud.png");
      cloud->setPosition(one.x * cover->width(), one.y * cover->height());
      cloud->setScale(one.scale);
      cover->addChild(cloud);
    }
    return cover;
  }

 private:
  // The place just outside the screen, on the side nearer to the cloud.
  Point outside(const Node& cloud) const {
    double reach = cloud.width() * cloud.scaleX() / 2;
    bool isLeft = cloud.x() < node().width() / 2;
    return {isLeft ? -reach : node().width() + reach, cloud.y()};
  }
};

VIEW_CLASS(switcherView_kest);
VIEW_OPERATION(switcherView_kest, showSwitcher);
VIEW_OPERATION(switcherView_kest, closeSwitcher);
