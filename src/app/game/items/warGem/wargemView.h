// The screen of war gems: their holes, and the gem palace.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/items/warGem/wargemInlayView.h"

class wargemView : public basePanel {
 public:
  enum eTabType { eTabTypeInlay = 1, eTabTypePalace = 3 };
  void switchToTargetType(int type);
  // Scrolls to the holes of a hall's colour, 1 to 5.
  void jumpToTargetColor(int index);

  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;
  void onMessageListener() override;
  void onEnterPanel() override;
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void OnBtnChangeClick(int type);
  void initShowBtn();
  void createPalace();
  void showTab(Button& button, int type, Node* view);
  void refreshRedPoint();

  Child<Button> inlayButton_{this, "Button_inlay"};
  Child<Button> palaceButton_{this, "Button_palace"};
  Handle<wargemInlayView> inlay_;
  Handle<basePanel> palace_;  // made when it is first shown
  int btnTabType = eTabTypeInlay;
  bool haveSeenBag = false;  // the player has tapped a tab, so new gems needn't stay marked as new
};
