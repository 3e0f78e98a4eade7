// What the player has just collected in the city: a stream of small pictures with their amounts,
// which rise from the middle of the screen and fall away, or fly into the bag.
#pragma once

#include <vector>

#include "app/common/panels/baseView.h"

class animationCollectItems : public baseView {
 public:
  void onMessageListener() override;
  void onEnterOther() override;
  void msgShowCollectItems(const Table& data) {
    initWithData(data["items"].table(), data["actTpye"]);
  }
  // Queues the entries, {id, num}. `actType`, an itemActType, decides whether they fall away or fly
  // into the bag.
  void initWithData(const Table& entries, const Value& actType = {});

 protected:
  // As large as the screen, without a layout.
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  void updateTime();
  void showAnimationItem(const Table& entry, Point end);
  static Ref<Node> getNewItem(const Table& entry);
  Point belowMiddle() const;
  Point bagButton() const;

  std::vector<Table> itemList_, itemListBag_;
};
