#include <algorithm>

#include "app/common/nodes/clicks.h"
#include "app/game/chat/redPackets/sendRedPacketNewView.h"

class zym_sendRedPacketNewView : public sendRedPacketNewView {
 public:
  void ctor(const Args& params) override {
    sendRedPacketNewView::ctor(params);
    for (auto [name, step] : {std::pair{"FLIP_Button_right", 1}, {"FLIP_Button_left", -1}})
      bindClick(node().at(name), [this, step = step] {
        const int last = int(wheel_->getItems().size()) - 1;
        wheel_->scrollTo(std::clamp(wheel_->getCurSelectedIndex() + step, 0, last));
      });
  }

  void initData(const Args& itemID) override {
    sendRedPacketNewView::initData(itemID);
    if (!wheel_.get()) return;
    wheel_->setMinOpacity(1);
    wheel_->setShowNodeGray(true);
  }

 protected:
  void setBtnStatus() override {
    const int count = wheel_.get() ? int(wheel_->getItems().size()) : 0;
    const int index = count ? wheel_->getCurSelectedIndex() : 0;
    node().at("FLIP_Button_right").setVisible(index < count - 1);
    node().at("FLIP_Button_left").setVisible(index > 0);
  }
};

VIEW_OVERLAY(sendRedPacketNewView, .height = 1136);
