// What the player has just received, up to twelve things at once: they pop out of the middle of the
// screen, rest and fly away. Screens call VornDMailGainItems.
//
// In the second edition, and for all but rewards, the panel only makes the nodes: it hands them to
// itemAnimate, which moves them and ends the panel.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/scene/action.h"

class animationMailGainItems : public basePanel {
 public:
  void initData(const Args& data) override { initView(data[0].table(), data[1]); }
  // [{iid, itemCount, quality}]; `param` is for who moves them.
  virtual void initView(const Table& entries, const Value& param = {});
  void initViewForBuild(const Table& infos);  // [{bid, wPos}], each from its place in the world
  void initViewForPet();
  void initViewForHero(const Table& heroIds);
  void initBuffAndItem(const Table& infos);  // [{type, itemID, count}]
  // A light flies from a place of the panel to another: after the chest of the daily tasks has
  // opened, or at once.
  Tab tabInitViewForDailyQuest(const Value& infos, const Value& target, const Value& start,
                               const Value& index);
  Tab tabLightFlying(const Value& target, const Value& start, const Value& index);

  // Runs when the animation has ended.
  void setEndCallback(const Value& callback) { endCallback_ = callback; }

  // ---- for whoever moves the nodes
  // The callback runs, the panel goes.
  void endAnimation();
  // A copy of the template that shows a reward, small and in the middle of the screen.
  Ref<Node> makeCell(const Table& entry);

  // Pops a cell out to the entry's place, `pos`.
  virtual void scaleOut(Node& cell, const Table& entry);
  // Lets the cell rest, flies it to the point and ends the panel.
  void scaleIn(Node& cell, Point point);

  static constexpr double kPopSeconds = 0.5;
  static Point wayOut();  // where rewards fly to

 protected:
  void ctor(const Args& params) override;

  static constexpr int kMostCells = 12, kInRow = 4;
  // The first of the entries, each told its place: in rows of `inRow`, the last one centred and
  // lowest.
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

// A record {x, y}, as others hand places over.
Table placeRecord(Point place);
Point placeOf(const Value& record);
