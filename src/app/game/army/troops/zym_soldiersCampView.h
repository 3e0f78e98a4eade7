// The second edition's training screen: fewer values, but shortcuts to the other places for troops.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/army/troops/soldiersCampView.h"
#include "app/game/army/troops/soldiersTrainScrollSingle.h"

// Leaves the course of the training to soldiersCampView and replaces single steps of it. The
// shortcuts are members too, because they need the chosen kind and the cells of the same screen.
class zym_soldiersCampView : public soldiersCampView {
 public:
  void initData(const Args& data) override;
  void initDataWithArmyID(ArmyId armyId, int type) override;
  void onExitPanel() override;

 protected:
  void initNewUi() override;
  void decorate() override;
  void showSoldier() override;
  void playVoice() override;
  bool isBuildingBusy() override;
  void showTrainedArmy(const Queue& queue) override;
  // Limits the proposed count to the army module's cap, if there is one.
  double startCount(double count) const override;
  Color editBoxColor() const override { return {255, 230, 100}; }
  double portraitScale() const override;
  double costsY() const override { return 205; }
  void trainNow(const Table& message) override;
  void queueTicked() override;

 private:
  void createSecelted();
  void initTrapInfoState();
  void initSpecialEffect();
  int promotedTo() const;

  // ---- shortcuts (zym_soldiersCampShortcuts.cpp)
  void bindShortcuts();
  void initArmyButtonState();
  void initPromotionButton();
  void btnPromotionClickCallBack();
  void promotionAddSpeedHandle();
  void goPromotionHandle(int armyId);
  // `jump` may run at once, later or not at all, so it should capture values and not rely on the
  // screen.
  void askOnceADay(bool isPromotion, const char* question, Fn<void()> jump);
  void onToPromotionIndex();
  void onUnLockClick();
  // Static, as both work on the stored settings alone. The default stands for the speed-up
  // question.
  static bool isNoMoreTipToday(bool isPromotion = false);
  static void setNoMoreTipConfig(bool isPromotion = false);

  Child<Node> columnBg_{this, "Image_bg_1"};
  Child<Button> promotion_{this, "Button_promotion"};
  // Its image's tag holds the kind that the tip offers.
  Child<Node> promotionTip_{this, "Node_promotion_tip"};
};
