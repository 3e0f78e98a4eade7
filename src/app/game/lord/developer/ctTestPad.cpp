// Three pictures that follow the tilt of the phone. The nearer ones move further.
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/services/shakeOffsetModule.h"
#include "app/common/session/debugTools.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/game/lord/developer/printing.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/scrollView.h"

namespace {

// The key under which the tilt handler is added, and by which it is removed again.
constexpr const char* kHandler = "test";

class ctTestPad : public basePanel {
 public:
  void ctor(const Args&) override {
    extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_ctTestPad")
        ->setTitle("ctTestPad");
    ScrollView& pad = node().at<ScrollView>("Top_Size_ScrollView_pad");
    const Size size = pad.innerSize();
    dump(Table{{"width", size.width}, {"height", size.height}}, "pad", 2);
    rest_ = {size.width / 2, size.height / 2};
    struct Layer {
      const char* frame;
      int z;
      double ratio;
    };
    constexpr Layer kLayers[] = {{"#zym_lianmeng_qizhi.png", 2, 1},
                                 {"#zym_lianmeng_heiban.png", 1, 0.9},
                                 {"#zym_lianmeng_ganzi.png", 3, 1.1}};
    // The container sits in the middle of the pad, so shakeFun() can set each picture's position
    // as an offset from (0, 0) instead of adding to the last one, and no drift builds up.
    Node* container = pad.holder().add(make<Node>(), 10);
    container->setPosition(rest_);
    for (const Layer& layer : kLayers)
      layers_.push_back({container->add(make<Sprite>(layer.frame), layer.z), layer.ratio});
    Button* test = VornDTestButton(
        node(), [this] { switchHandler(); }, true);
    test->setSize(Size{50, 30});
    test->setX(130);
  }

  void onExitPanel() override {
    basePanel::onExitPanel();
    // Also runs if the handler is off. Without it, a handler that is on would stay registered
    // after the panel is left.
    VornDDelShakeOffsetHandl(kHandler);
  }

 private:
  void switchHandler() {
    isOn_ = !isOn_;
    // After switching off, the pictures stay where the last reading put them.
    if (!isOn_) return VornDDelShakeOffsetHandl(kHandler);
    VornDAddShakeOffsetHandl(own([this](const Acceleration& tilt) { shakeFun(tilt); }), kHandler);
  }

  void shakeFun(const Acceleration& tilt) {
    constexpr double kPointsPerReading = 0.0225;
    // A reading of 1000 moves the middle picture by 22.5 points, the one behind by 20.25 and the
    // one in front by 24.75.
    for (const auto& [picture, ratio] : layers_)
      picture->setPosition(Point{tilt.x, tilt.y} * kPointsPerReading * ratio);
  }

  struct Layer {
    Node* picture;
    double ratio;
  };
  std::vector<Layer> layers_;
  Point rest_;
  bool isOn_ = false;
};
VIEW_CLASS(ctTestPad);
VIEW_SAMPLE(ctTestPad, [] { return Args{}; });

}  // namespace
