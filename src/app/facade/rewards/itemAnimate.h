// Moves the nodes that a panel hands over with MESSAGE_ZYM_CITY_ITEM_ANIMATE, and then ends the
// panel. They are rewards, unlocked buildings, heroes, or lights that draw a trail. Runs as
// `gamePlay.itemAnimate`.
#pragma once

#include <string>
#include <vector>

#include "app/common/tabMachine/context.h"

class Node;
class animationMailGainItems;

class itemAnimate : public engineContext {
 public:
  // Returns the running flow, which starts on the first call.
  static Ref<itemAnimate> running();

  // Ends once the trail of that name has arrived.
  Tab tabWaitRewardByKey(const std::string& name);
  const char* className() const override { return "itemAnimate"; }

 protected:
  Tab steps() override;

 private:
  void s1();
  void animate(const Table& message);
  void flyTrail(animationMailGainItems& panel, const Ref<Node>& light, const Table& trail);

  std::vector<std::string> trails_;  // names of the trails under way
};
