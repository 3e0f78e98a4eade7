// Shows up to twelve things that the player has just received: they pop out of the middle of the
// screen, rest and fly away. Screens call VornDMailGainItems.
//
// In the second edition, and for anything but rewards, the panel only creates the nodes. It hands
// them to itemAnimate, which moves them and ends the panel.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/scene/action.h"

class animationMailGainItems : public basePanel {
 public:
  void initData(const Args& data) override { initView(data[0].table(), data[1]); }
  // `entries` is [{iid, itemCount, quality}]. `param` is passed on to the code that moves them.
  virtual void initView(const Table& entries, const Value& param = {});
  // Shows the badges of unlocked buildings, [{bid, wPos}], each at the point `wPos` of the screen.
  void initViewForBuild(const Table& infos);
  void initViewForPet();
  void initViewForHero(const Table& heroIds);
  void initBuffAndItem(const Table& infos);  // [{type, itemID, count}]
  // Both flows fly a light from `start` to `target`, two points in the panel: `tabLightFlying`
  // immediately, `tabInitViewForDailyQuest` after the chest of the daily tasks has opened.
  Tab tabInitViewForDailyQuest(const Value& infos, const Value& target, const Value& start,
                               const Value& index);
  Tab tabLightFlying(const Value& target, const Value& start, const Value& index);

  void setEndCallback(const Value& callback) { endCallback_ = callback; }

  // ---- for the code that moves the nodes
  // Removes the panel and runs the callback.
  void endAnimation();
  // Creates a copy of the template that shows a reward, small and in the middle of the screen.
  Ref<Node> makeCell(const Table& entry);

  // Pops a cell out to the entry's `pos`.
  virtual void scaleOut(Node& cell, const Table& entry);
  // Lets the cell rest, flies it to the point and ends the panel.
  void scaleIn(Node& cell, Point point);

  static constexpr double kPopSeconds = 0.5;
  static Point wayOut();  // where rewards fly to

 protected:
  void ctor(const Args& params) override;

  static constexpr int kMostCells = 12, kInRow = 4;
  // Returns the first `kMostCells` entries, each with its position as `pos`. They form rows of
  // `inRow`, of which the last is centred and lowest.
  static Table placed(const Table& entries, int inRow, double lowestY);
  static Action popOut(const Table& entry);
  static void playSound(const Table& entries);
  void handOver(const Value& itemList, const Table& more = {});

  Value endCallback_;

 private:
  static bool isHasGold(const Table& entries);
  Tab tabTrail(const Value& target, const Value& start, const Value& index, double moveTime);

  Child<Node> template_{this, "Center_Image_itemBg"};
};

// Conversions between a point and a record {x, y}.
Table placeRecord(Point place);
Point placeOf(const Value& record);
