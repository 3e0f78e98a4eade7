// A badge above a building that asks for a tap, to collect goods or to help with work. A new
// setting only updates what has changed.
#pragma once

#include <string>

#include "app/common/panels/baseView.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class buildingToptip : public baseView {
 public:
  struct Setting {
    std::string ccs = "buildingTopTip";  // name of the layout
    std::string imgIcon = {}, textTip = {}, textTipKey = {};
    std::string sound = {};  // played by a tap; none if empty
    bool isWobbling = true;
    bool autoDelete = false;  // the badge hides by itself
    int topType = 0;          // stored for the owner, not used here
    Fn<void()> callback = {};
  };
  void setToptip(const Setting& record);
  int topType() const { return shown_.topType; }
  void show() { node().setVisible(true); }
  void hide();
  void onPressed();

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& icon) override {
    if (!icon.empty()) setToptip({.imgIcon = icon[0].text()});
  }

 private:
  void load(const std::string& ccs);
  void wobble(bool isOn);

  Setting shown_;
  Ref<Node> badge_;
  bool isWobbling_ = false, isTapped_ = false;
  TimerId hiding_ = 0;
};
