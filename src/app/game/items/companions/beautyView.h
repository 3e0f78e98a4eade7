// The hall of the companions. Shows one companion, her love for the player, and what the player can
// do with her: drink coffee at first, and give presents once she knows the player better.
#pragma once

#include <string>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/ids.h"
#include "app/game/items/companions/beauty3dScene.h"
#include "app/game/items/companions/beautyDialogNode.h"
#include "app/game/items/companions/beautyPresentSingle.h"
#include "app/state/companions/beautyCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/scrollView.h"

class beautyView : public basePanel {
 public:
  enum class eLoveStage { level_1 = 1, level_2 = 2, locked = 3 };
  enum eClothStage { level_1 = 1, level_2 = 2, level_3 = 3 };

  void initData(const Args& data) override;  // the companion's id; by default the one seen last
  int getCurrentBeautyId() const { return beautyId_; }
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters = {}) override;
  void onMessageListener() override;
  // Shows the companion seen last if the caller hasn't named one, as when the main screen opens the
  // panel.
  void onEnterPanel() override {
    if (beautyIdList_.empty()) initData({});
  }
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  // ---- beautyView.cpp: the companion on the screen, and her love
  void fitScreen();
  void findTexts();
  void bindButtons();
  Beauty beauty() const { return module<beautyCtrl>().getBeautyMgr().getBeauty(beautyId_); }
  bool isLocked() const { return curLoveStage_ == eLoveStage::locked; }
  void jumpTo(int way);
  void refreshBtns();
  void changeBeautyModel(bool isEnter = false);
  void changeCloth(int clothLv);
  void changeBGM();
  int getUserLocalClothStage() const;
  void findStages();
  void refreshView(const Table& record = {});
  void showControls();
  void refreshLoveBar();
  void refreshLove(const char* marker, double love, double needed);
  void refreshTip();
  void playHeadAction(const char* marker);
  void refreshCoffeeCount();
  void refreshPresentCount();
  void refreshBagRedPoint();
  void refreshGiftCount();
  void refreshSkillRedPoint();
  void refreshPatronizeRedPoint();
  void refreshDivinationRedPoint();
  bool canLearn() const { return !beauty().getSkillList().isEmpty(); }
  void runShowAction(bool isShown, bool isNow = false);
  void toggleBottom();
  void hideDesktopOrPresent();
  void switchVisibleForDate(bool flag);
  void switchToAllowTouch(bool flag);
  void onBtnClose();
  void onWardrobe();
  void onSkill();
  void onDivination();
  void onShowBeautyInfo();

  // ---- beautyViewActions.cpp: her actions, and presents for her
  void playBeautyAction(int condition, bool noDialog = false);
  void showLine(const std::string& lineKey);
  void onBeautyTrick(std::string_view type);
  void playEffect(const char* layout, const std::vector<std::pair<const char*, Fn<void()>>>& events,
                  Fn<void()> end);

  // ---- beautyViewCoffee.cpp
  bool canDivination(bool needTip);
  void onClickCoffee();
  void showDialog(const List<BeautyTalk>& lines, int index);
  Handle<beautyDialogNode> createDialogView(const BeautyTalk& line, Fn<void()> closeCallback,
                                            Fn<void(const BeautyTalkOption&)> optionHandler = {});
  void onAnswerQuestion(const BeautyTalkOption& option);
  void reqDivine(int optionId);
  void playCoffeeAction(const Table& data);
  void endDivination();
  void redrawLoveLater();

  // ---- presents
  void initPresentList();
  void onPresentItemClicked(beautyPresentSingle& cell);
  bool canSendPresent(bool needTip, bool needChangeBtnState);
  void onSendPresent();
  void onResetPresent();
  void playPresentAction(ItemId presentId, double addLove);
  void presentArrived(Node& flying, ItemId presentId, double addLove);

  // ---- patronage, skills, outfits
  bool canPatronize(bool needTip);
  void onPatronize();
  void playPatronizeAction(const Table& data);
  void showNewSkillUnlockedAction(const Table& data);
  void createUndressGuideEffect();
  void playChangeClothActionForGuide();
  void revealOutfit(Point feet, double way);
  void playChangeClothAction(int clothStage);
  int reachedOutfit() const;
  Ref<Node> createFlowerParticle();
  void createStarParticle();

  std::vector<int> beautyIdList_;
  int allCount_ = 0, curIndex_ = 1, beautyId_ = 0;
  eLoveStage curLoveStage_ = eLoveStage::locked;
  struct {
    int whose = 0, stage = 0;
  } chosenOutfit_;  // the outfit chosen in the wardrobe, until her model wears it
  // The selected outfit stage, and the stage that her model wears.
  int curClothStage_ = level_1, wornClothStage_ = level_1;
  double coffeeItemId_ = 0;
  bool isBottomShow_ = true;
  double offsetY_ = 0, offsetBgY_ = 0, offsetDialogY_ = 0, offsetScale_ = 0;
  std::vector<beautyPresentSingle*> presentItems_;
  std::size_t curPresentIndex_ = 0;
  Value curSelectedPresentItemId_;
  int curCondition_ = 0;  // gBeautyCondition
  bool canGuideUndress_ = false;
  int beautySceneId_ = 0;
  Weak<Node> lastDialogNode_;

  Handle<beauty3dScene> scene_;
  Handle<basePanel> lockedCover_;
  Handle<commonFramTitle> title_;
  Child<Node> topNode_{this, "Top_node"}, bottomNodes_{this, "Bottom_nodes"};
  Child<Node> bubble_{this, "Top_node_dialog"}, love_{this, "Bottom_node_love"};
  Child<Node> desktop_{this, "Bottom_node_desktop"}, present_{this, "Bottom_node_present"};
  Child<Node> favorability_{this, "Bottom_node_favorability"}, bar_{this, "Bottom_node_bar"};
  Child<Node> fingerHolder_{this, "Center_Node_animate_tip"};
  Child<Node> effectHolder_{this, "FNoChange_IncludeSelf_Bottom_Node_animate"};
  Child<Node> lockedHolder_{this, "FNoChange_IncludeSelf_Bottom_Node_animate_locked"};
  Child<Node> particleHolder_{this, "FNoChange_IncludeSelf_Bottom_Node_particle"};
  Child<Node> actionCarrier_{this, "FNoChange_IncludeSelf_Bottom_Node_beauty_action"};
  Child<Node> flightHolder_{this, "FNoChange_IncludeSelf_Node_beauty_present_animate"};
  Child<Node> dialogMask_{this, "Size_Panel_dialog_mask"}, dialogHolder_{this, "Node_dialog"};
  Child<Node> touchMask_{this, "FNoChange_IncludeSelf_Size_Panel_mask"};
  Child<Node> progressBg_{this, "Image_progress_bg"};
  Child<Text> tip_{this, "Text_tip"}, left_{this, "Text_left"}, hasSend_{this, "Text_has_send"};
  Child<Button> coffee_{this, "Button_coffee"}, send_{this, "Button_send_present"};
  Child<Button> reset_{this, "Button_reset"};
  Child<ScrollView> presentRow_{this, "ScrollView_content_present"};
};
