// A row of the sign-in screen: the reward for a day, or for the day's first purchase.
#pragma once

#include "engine/layout/timeline.h"
#include "engine/scene/view.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace EnumDailyItemItemType {
inline constexpr int dailyAward = 1, dailyFirstRecharge = 2;
}
namespace EnumReceiveType {
inline constexpr int hadReceive = 1, notReceive = 2, toBeReceiveToday = 3,
                     firstRechargeGiftUnavailable = 4;
}

class dailyRewardItem : public View {
 public:
  void ctor(const Args& params) override;
  void setDailyRewardType(int kind) { dailyAwardType_ = kind; }
  // `reward` is id, count, id, count, …
  void initData(const Table& reward, int day);

  // ---- states of the cell
  void setItemImgBGNormal();
  void showSelected();
  virtual void setItemImgBGGray();
  void setFirstRechargeGiftUnavailable();
  void showGotVisible(bool isShown) { node().at("Image_got").setVisible(isShown); }

  Button* btnGetReward() const { return button_.get(); }

 protected:
  // What differs between the editions.
  struct Cfg {
    Point firstCell;
    double pitch;
    const char *claim, *go;  // the button's pictures
  };
  virtual Cfg cfg() const;
  virtual void changeBtnColor(bool isReceive) {}
  void setLook(int state, const char* textKey, bool isBright,
               const char* picture = "common_btn_green_third.png", const char* dimPicture = "");
  void setPicturesGray(bool isGray);

 private:
  void initRewardList();
  void getReward() const;

  Table reward_;
  int dailyAwardType_ = EnumDailyItemItemType::dailyAward;
  int canReceiveType_ = EnumReceiveType::notReceive;
  Child<Button> button_{this, "Button_go"};
  Ref<Timeline> shine_;
};
