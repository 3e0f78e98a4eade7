// A reward: the item's picture on the background of its quality, and its count. A finger that rests
// on it shows a description. The origin is the middle, and the node has no size of its own.
#pragma once

#include <string>

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class ScrollView;

class rewardEventItem : public baseView {
 public:
  enum Style { Plain = 1, Named = 2, Bare = 3 };  // Named: name below; Bare: no background

  // `reward` is {itemID, num} or {itemID, count}; without a count no number shows. `packId` names
  // the pack that the reward comes from.
  void initData(const Table& reward, PackId packId = {});
  void setItemInfo(ThingId itemId, const Value& count);

  void hideItemCount(bool isHidden = true);
  void hideItemBottomName(bool isHidden = true);
  void setNameColor(Color color) { name_->setTextColor(color); }
  void setItemStyle(int style);
  // Whether resources show their large pictures.
  void setResUseBigImg(bool isBig) { usesBigImage_ = isBig; }
  void setDark(bool isDark);

  // The scroll views around the reward, which can't be touched while it is scrolled out of them.
  void setScroll(ScrollView* scroll);
  void setParentScorll(ScrollView* scroll);
  // Whether a tap opens a screen with all that the reward contains.
  void setClickedShowContent(bool isShown) { showsContent_ = isShown; }
  void setTouchOn(bool isOn) { button_->setTouchEnabled(isOn); }
  // A record for the analytics, handed to the screen that a tap opens.
  void setLogParam(const Table& record) { logParam_ = record; }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void touched(const Touch& touch);
  void showTip();
  void hideTip();
  void showContent();

  Child<Image> background_{this, "Image_bg"};
  Child<Image> icon_{this, "Image_item"};
  Child<Node> countGround_{this, "Image_num"};
  Child<Text> count_{this, "Text_num"};
  Child<Text> name_{this, "Text_name"};
  Child<Button> button_{this, "Button_item"};
  Handle<View> worth_;  // the reward's worth, written over the picture
  Value itemId_;
  Table logParam_;
  Weak<Node> scroll_, parentScroll_, tip_;
  bool showsContent_ = false, usesBigImage_ = false, hidesCount_ = false;
};
