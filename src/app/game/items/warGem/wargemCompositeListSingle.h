// A gem and how many of it the player has: a level in the strip of the merging screen, or material
// that can be fed to another gem. A long press repeats the action.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class wargemCompositeListSingle : public baseView {
 public:
  // Returns whether a long press may go on calling the handler.
  using Handler = Fn<bool(int gemId, int index, wargemCompositeListSingle& cell)>;
  void setClickCallBack(Handler clicked) { clicked_ = std::move(clicked); }
  void setRemoveBtnClickCallBack(Handler removed) { removed_ = std::move(removed); }

  // For merging: shows how many the player has and how many are needed.
  void initData(int gemId, int index, bool lock, bool inlay);
  // For the material of a level-up. `inlay`: this is the gem that is levelled up.
  void initDataForLevelUp(int gemId, int index, bool lock, bool inlay);
  // Refreshes the counts. `chosen` holds how many of each gem are fed, keyed by the id as text.
  void updateView(bool lock, const Table& chosen = {}, int id = 0);
  void updateIsInlay(int gemId) { inlay = tid == gemId; }
  void setLightShow(bool isShown) { light_->setVisible(isShown); }
  void setlockHide(bool isShown) { lockNode_->setVisible(isShown); }

  bool isUsedToLvUp() const { return remove_->isVisible(); }
  Node& getImgIcon() const { return *icon_; }
  int getTid() const { return tid; }

  Tab tabMain() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void setUp(int gemId, int index, bool lock, bool inlay);
  void updateViewGem();
  void updateLevelUpViewGem(const Table& chosen, int id);
  void showCount(const std::string& count);
  bool clicked(bool isEnd);
  bool removed();

  Child<Button> button_{this, "Button_bg"};
  Child<Button> remove_{this, "Button_Remove"};
  Child<Node> lockNode_{this, "Node_lock"};
  Child<Node> item_{this, "Node_item"};
  Child<Text> level_{this, "Text_lv"};
  Child<Text> count_{this, "Text_num"};
  Child<Sprite> icon_{this, "Sprite_icon"};
  Child<Node> universal_{this, "Image_universal"};
  Child<Node> mark_{this, "Image_select"};
  Child<Node> light_{this, "Image_light"};
  Child<Node> cover_{this, "Image_cover"};
  int tid = 0, index = 0;
  bool lock = false, inlay = false;
  bool isForLevelUp_ = false;
  Handler clicked_, removed_;
};
