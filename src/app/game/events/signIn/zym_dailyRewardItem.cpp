// The second edition: a row keeps its button after the reward was claimed.
#include "app/game/events/signIn/dailyRewardItem.h"

namespace {

class zym_dailyRewardItem : public dailyRewardItem {
 public:
  void setItemImgBGGray() override {
    constexpr const char* kPlate = "zym_common_farme_wck.png";
    setLook(EnumReceiveType::hadReceive, "common_text_1892", false, kPlate, kPlate);
    changeBtnColor(true);
    setPicturesGray(true);
  }

 protected:
  Cfg cfg() const override {
    return {{66, 55}, 89, "zym_common_btn_claim_small.png", "zym_common_btn_green_small.png"};
  }
  void changeBtnColor(bool isReceive) override {
    Text& title = btnGetReward()->title();
    title.setTextColor(isReceive ? Color{88, 68, 60} : Color{255, 255, 255});
    title.setOutline({43, 24, 12}, isReceive ? 0 : 1.5);  // an outline would blur dark letters
  }
};
VIEW_OVERLAY(dailyRewardItem);

}  // namespace
