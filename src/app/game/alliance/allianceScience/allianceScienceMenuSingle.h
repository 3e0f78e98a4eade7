// A group of technologies in the list: a header that unfolds its cards.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/game/alliance/allianceScience/allianceScienceSingle.h"

struct ScienceGroup {
  Table data;  // technologies; only their ids if the group is locked
  bool isOpened = true;
  int needLv = 0;  // the total level that opens a locked group
};

class allianceScienceMenuSingle : public basePanel {
 public:
  using ClickCallBack = Fn<void(allianceScienceMenuSingle& row, bool isUnfolded)>;

  void ctor(const Args& params) override;
  using basePanel::initData;
  // Row 1 holds the technologies that officers recommend, and row n + 1 holds group n.
  void initData(int rowNumber, const ScienceGroup& rowEntry);
  void setState(bool isUnfolded);
  bool isLaunched() const { return isLaunched_; }
  int index() const { return index_; }

  void setClickCallBack(ClickCallBack callback) { handl_ = std::move(callback); }
  void setScroll(ScrollView* scroll) { scroll_ = scroll; }
  // The height of the header and the unfolded cards. The row's position is that of its upper edge.
  double getSingleH() const;
  // Scrolls the technology's card to the middle of the list, if it is in this group.
  void jumpToSicence(ScienceId technologyId);
  Node* getGuideBtn() const;

 protected:
  // Measures of the layout, which the second edition overrides.
  struct Look {
    double cardTop, cardPitch;  // height of the lowest card's top, and the distance between cards
    double areaRest;            // height of the area without the cards
    double folded, unfolded;    // rotation of the arrow, in degrees
  };
  virtual Look look() const;
  virtual void cardMade(allianceScienceSingle&, bool isRecommend) {}
  virtual void updateSingleH();
  void updateOtherUI();

 private:
  void headerTapped();
  void initScience();
  void removeScience();
  void placeCards();
  void turnArrow();
  void fitTitle();
  bool isLocked() const { return !tableSingleData.isOpened; }
  // The technology's id, whether its group is open or not.
  static Value idOf(const Value& technology);

  ScienceGroup tableSingleData;
  int index_ = 0;
  bool isLaunched_ = false, isRecommend = false;
  std::vector<Handle<allianceScienceSingle>> tableSinglePoint;  // from the bottom up
  ClickCallBack handl_;
  ScrollView* scroll_ = nullptr;

  Child<Node> touch_{this, "Panel_touch"}, member_{this, "Panel_member"}, lock_{this, "Panel_Lock"},
      arrow_{this, "Sprite_FLIP_arr"};
  Child<Text> title_{this, "Text_des"}, total_{this, "Text_TotalLv"};
};
