// A material that the workshop can refine. The player drags it from here onto the wheel.
#include "app/common/effects/drawingNodes.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/basePanel.h"
#include "app/state/items/itemDesRead.h"
#include "engine/scene/touch.h"

class materialFactoryMainSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& material) override;

 private:
  Table material_;  // {mid, time}
  ClippedSprite ground_;
  Child<Node> button_{this, "Button_bg"};
  Child<Image> icon_{this, "Image_icon"};
};

VIEW_CLASS(materialFactoryMainSingle, .isPart = true);

namespace {

constexpr double kRound = 84;
constexpr Point kMiddle{52, 52};
constexpr double kWithoutFrame = 1.35;  // large enough that the background's frame is cut off

}  // namespace

void materialFactoryMainSingle::ctor(const Args&) {
  ground_ = VornDClipCircleImg("frame_item_base_01.png");
  if (ground_.sprite->width() > 0) ground_.clip->setScale(kRound / ground_.sprite->width());
  ground_.clip->setPosition(kMiddle);
  ground_.sprite->setScale(kWithoutFrame);
  button_->addChild(ground_.clip, -1);
  button_->setSwallowsTouches(false);
  button_->onTouch([this](const Touch& touch) {
    if (touch.phase != TouchPhase::Began || material_.isEmpty()) return;
    VornDSendMessage("MESSAGE_UI_MATERIAL_FACTORY_PRESS",
                     {{"data", material_}, {"pos", Table{{"x", node().x()}, {"y", node().y()}}}});
  });
}

void materialFactoryMainSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_MATERIAL_FACTORY_TOUCH_CHANGE", [this](const Table& m) {
    if (m["mid"] == material_["mid"]) icon_->setVisible(m["show"].isTrue());
  });
}

void materialFactoryMainSingle::initData(const Args& material) {
  material_ = material[0].table();
  ground_.sprite->setFrame(itemDesRead::getBg(material_["mid"]), true);
  icon_->setFrame(itemDesRead::getIcon(material_["mid"]));
  icon_->setVisible(true);  // the icon is hidden while a finger drags the previous material
}
