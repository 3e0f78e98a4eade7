// A drop-down box with the player's formations: a row for each, and one that says what unlocks the
// next.
#pragma once

#include <vector>

#include "app/common/language/mirroring.h"
#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonDropDownBox.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class troopFlagDropDownBox : public basePanel {
 public:
  void ctor(const Args& params) override;
  // A touch on `panel` closes the open list.
  void initPanelTouch(Node* panel) { touchPanel_ = panel; }
  // Rebuilds the rows. In the second edition, takes whether a recommended formation is listed, as
  // number 0, and whether the player can edit the formations.
  void initData(const Args& recommendAndEditor) override;
  // Called with the formation's number. `isUnlockBtn` is true for the row about the next formation.
  void setOptionSelectedHandler(Fn<void(int number, bool isUnlockBtn)> handler) {
    optionSelectedHandler_ = std::move(handler);
  }
  void setOptionEditorClick(Fn<void(int number)> handle) {
    optionEditorHandler_ = std::move(handle);
  }
  // Pass nothing to clear the selection.
  virtual void setSelectOption(std::optional<int> index) { setTitleByArmyIndex(index); }
  void setTitleByArmyIndex(std::optional<int> index);
  void onSelected(Node& btn);

 protected:
  virtual Color formatColor() const { return {0, 216, 34}; }
  virtual void afterInitUi() { arrow_->setRotation(VornDFIsRA() ? 180 : 0); }
  virtual void initDropBox();

  std::string nameOf(int number) const;
  // Places the rows from the top: space for `above` rows, the formations, and the unlock row.
  void placeRows(int above);

  Child<Node> arrow_{this, "spriteArrow"};
  Child<ScrollView> scroll_{this, "scrollviewFormation"};
  Child<Node> template_{this, "btn1"};
  std::vector<Ref<Node>> btns_;  // formation 1 first
  int rows_ = 0;
  Handle<commonDropDownBox> box_;
  Fn<void(int)> optionEditorHandler_;

 private:
  Child<Text> title_{this, "textFormation"};
  Child<Node> unlock_{this, "btnUnlock"};
  Weak<Node> touchPanel_;
  Fn<void(int, bool)> optionSelectedHandler_;
  std::optional<int> titled_;  // the formation that the title names
};
