#include "app/game/city/cityBuffs/citybuffSingle.h"

namespace {

class zym_citybuffSingle : public citybuffSingle {
 protected:
  Look look() const override {
    return {"zym_common_city_bg.png", "icon_conquestwar_buff_victory.png"};
  }
  void showUsedUi(bool isShown) override {
    for (const char* mark : {"Sprite_1", "Sprite_1_0"}) node().at(mark).setVisible(isShown);
  }
};
VIEW_OVERLAY(citybuffSingle);

}  // namespace
