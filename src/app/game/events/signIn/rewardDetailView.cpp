// The items of a reward, one per line, with a button to receive them if the caller wants one.
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/touchBaseView.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"

namespace {

namespace btnState {
constexpr int noReach = 1, received = 2, canReceive = 3;
}

// ctor leaves the view as a plain list, initData fills it, and setHandle turns it into a dialog
// with a button. The two editions differ in showItem, which draws the picture of one line.
class rewardDetailView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    // The button and the touch panel stay off until setHandle supplies something to call, so a
    // click can't reach an empty handler_.
    receive_->setVisible(false);
    touch_->setTouchEnabled(false);
    Node& strip = node().at("Image_mbg");
    // Half-transparent black, 127.5 of 255. Cascading is switched off below so that the lines
    // added to the strip keep their own colours and full opacity.
    strip.setColor({0, 0, 0});
    strip.setOpacity(127.5);
    strip.setColorCascades(false);
    strip.setOpacityCascades(false);
    bindClick(*receive_, [this] {
      // The handler may close or replace panels, so this handle holds the view until closePanel
      // has run.
      Handle<rewardDetailView> alive(this);
      handler_();
      closePanel();
    });
  }

  // `data`: a list of id, count, id, count, …
  void initData(const Args& data) override {
    constexpr double kLine = 80, kFree = 85;
    const Table reward = data[0].table();
    // An id without a count makes the list unusable. Returning here leaves the view as it was.
    if (reward.size() % 2) return;
    const int count = reward.size() / 2;
    const double width = Stage::get().display().width, height = kLine * count;
    Node& strip = node().at("Image_mbg");
    // Drops the lines of an earlier call, so initData can run again.
    strip.removeAllChildren();
    strip.setSize(Size{width, height});
    touch_->setSize(Size{touch_->width(), height + kFree});
    node().at("frame_line_up").setY(height / 2);
    node().at("frame_line_down").setY(-height / 2);
    for (int k = 1; k <= count; ++k) {
      Ref<Node> line = node().at("Panel_item").clone();
      line->setVisible(true);
      // Lines are stacked from the top down. Three lines make a strip 240 high and stand at y 160,
      // 80 and 0.
      line->setPosition(width / 2, height - kLine * k);
      strip.addChild(line);
      showItem(*line, reward[2 * k - 1]);
      setChildText(*line, "Text_name", publicRead::getName(reward[2 * k - 1]));
      setChildText(*line, "Text_count", _q("x") + reward[2 * k].text());
      line->at("Image_line").setVisible(k < count);
    }
  }

  void setHandle(const Value& handler) {
    handler_ = [handler] { handler.call(); };
    receive_->setVisible(true);
    touch_->setTouchEnabled(true);
  }

  void setBtnStatus(int state) {
    // An unknown state leaves the button as it is.
    if (state < btnState::noReach || state > btnState::canReceive) return;
    receive_->setBright(state == btnState::canReceive);
    receive_->setTouchEnabled(state == btnState::canReceive);
    // noReach and canReceive share a title; they differ in brightness and in whether the button
    // takes touches.
    receive_->setTitle(i18n(state == btnState::received ? "common_text_1892" : "common_text_1146"));
  }

 protected:
  virtual void showItem(Node& line, const Value& id) {
    line.at("Image_itemBg").showFrame(publicRead::getBg(id));
    line.at("Image_item").showFrame(publicRead::getIcon(id));
  }

 private:
  Fn<void()> handler_;
  Child<Button> receive_{this, "Button_receive"};
  Child<Node> touch_{this, "Panel_touch"};
};
VIEW_CLASS(rewardDetailView);
VIEW_OPERATION(rewardDetailView, setHandle);
VIEW_OPERATION(rewardDetailView, setBtnStatus);
VIEW_SAMPLE(rewardDetailView, [] { return Args{loginreward::rows()[1]["reward"]}; });

class zym_rewardDetailView : public rewardDetailView {
 protected:
  void showItem(Node& line, const Value& id) override {
    // Uses the view that the place already holds and creates one if there is none.
    Node& place = line.at("CCS_rewardEventItem_item");
    Handle<rewardEventItem> item = place.view<rewardEventItem>()
                                       ? Handle<rewardEventItem>(place.view<rewardEventItem>())
                                       : createView<rewardEventItem>(&place);
    item->initData({{"itemID", id}});
    // The line shows the count in Text_count, so the item's own count would repeat it.
    item->hideItemCount(true);
  }
};
VIEW_OVERLAY(rewardDetailView);

}  // namespace
