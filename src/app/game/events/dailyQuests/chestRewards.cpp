#include "app/game/events/dailyQuests/chestRewards.h"

#include "app/common/language/directionMarks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/overall/publicRead.h"

void showChestReward(const ChestRewardLine& shown) {
  const Value id = shown.reward["id"], num = shown.reward["num"];
  Node& icon = shown.line.at("item_icon");
  icon.setVisible(!shown.isAsItem);
  if (!shown.isAsItem) {
    icon.showFrame(publicRead::getIcon(id));
  } else {
    Node* known = shown.line.child("reward");
    Handle<rewardEventItem> item = known ? Handle<rewardEventItem>(&known->as<rewardEventItem>())
                                         : createView<rewardEventItem>();
    if (!known) {
      item->node().setName("reward");
      shown.line.addChild(item.node());
    }
    item->setResUseBigImg(shown.isLarge);
    item->initData({{"itemID", id}});
    item->hideItemCount();
    item->node().setScale(0.75);
    item->node().setPosition(icon.position());
  }
  setChildText(shown.line, "text_name", publicRead::getName(id));
  shown.line.at("img_bg").setVisible(shown.place % 2 == 1);
  setChildText(shown.line, "text_num",
               shown.isCountAsItStands ? num.text() : _q("x") + thousandsText(num.num()));
}
