// A hero's head with level, stars and name, or an empty slot. The node has no size; its origin is
// the centre.
#pragma once

#include <string>

#include "app/common/panels/baseView.h"
#include "engine/base/record.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

// The hero to show. For the player's own heroes, `initData` looks up missing levels and stars.
struct HeroItemData : Record {
  RECORD(HeroItemData)
  FIELD(int, heroId)
  FIELD(std::optional<int>, level)
  FIELD(std::optional<int>, star)
  FIELD(int, order)  // a number on the head: the hero's position in a team or list
  FIELD(bool, isLocked)
};

class rewardHeroItem : public baseView {
 public:
  using Handler = Fn<void(const Table& data, rewardHeroItem& item)>;

  // Shows a hero of the player; `initDataOther` shows somebody else's.
  virtual void initData(const Table& record);
  void initDataOther(const Table& record);
  // The record that `initData` or `initDataOther` was given.
  const Table& getData() const { return data_.table; }

  void setHandler(Handler tapped) { tapped_ = std::move(tapped); }
  void setDefaultHandler(const Fn<void(const Table& data)>& tapped);
  void setRemoveHandler(Handler removed) { removed_ = std::move(removed); }
  void setIsShowRemoveButtonMode(bool isOn);
  void setHeroUnTouch() { button_->setTouchEnabled(false); }
  // Whether a locked slot can be tapped.
  void setEnabledTouchAsLock(bool isEnabled) { isLockTouchable_ = isEnabled; }

  void hideHeroName() { name_->setVisible(false); }
  // Hides the hero's level, stars and class.
  void uiForSimple();
  void setNameBestSize(Size size);
  void setNameDefaultColor(Color color);
  void setCustomName(const std::string& text);
  void forceShowOrder();

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void show();
  void showStars(int count);
  void fitName();

  Child<Image> background_{this, "Image_bg"};
  Child<Image> head_{this, "Image_hero"};
  Child<Node> lock_{this, "Image_lock"}, add_{this, "Image_add"};
  Child<Image> type_{this, "Image_type"};
  Child<Node> levelGround_{this, "Image_lv"};
  Child<Text> level_{this, "Text_lv"};
  Child<Node> stars_{this, "Node_star"};
  Child<Text> name_{this, "Text_Hero_Name"};
  Child<Text> order_{this, "Text_order"};
  Child<Button> button_{this, "Button_item"};
  Child<Button> remove_{this, "Button_remove"};
  HeroItemData data_;
  Handler tapped_, removed_;
  std::optional<Color> nameColor_;
  Size nameRoom_{112, 44};  // for two lines of text
  bool isLockTouchable_ = false, isRemovable_ = false, isSimple_ = false;
};
