// Shows what marches together: heroes, companions and soldiers. The caller sets the width; the
// height depends on the content.
#pragma once

#include <optional>
#include <vector>

#include "app/facade/army/rewardHeroItem.h"

struct TroopsData : Record {
  RECORD(TroopsData)
  FIELD(long long, uid)  // the player whose troops these are
  FIELD(Table, armys)    // [{id, num}]
  FIELD(Table, heros)    // [{id, lv, star}]
  FIELD(Table, pets)     // [{id}]
  FIELD(double, width)
  FIELD(double, heroItemPosx)  // x of the first hero; the last one is as far from the other edge
  FIELD(double, offsetYWhenNoHero)
  FIELD(std::optional<bool>, showSingleBg)  // a background behind each kind of soldier
};

struct TroopsLook {
  std::string picturnPath = {};  // the background behind each kind of soldier
  std::optional<Color> armyNameColor = {}, armyNumColor = {};
  Rect capInsetsParam = {};
  double bgOpacity = 255;
};

class commonTroopsPanel : public baseView {
 public:
  // Sets how the panel looks; call it before `initData`.
  void setParam(const TroopsLook& look) { look_ = look; }
  void initData(const TroopsData& data);
  Size getContentSize() const { return node().size(); }
  const std::vector<Handle<rewardHeroItem>>& getHeroItems() const { return heroes_; }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  // Both return the height that their rows take, in points.
  double addHeroes(const TroopsData& data);
  double addSoldiers(const TroopsData& data);

  TroopsLook look_;
  std::vector<Handle<rewardHeroItem>> heroes_;
};
