// A place at a mine or a garden: taken by a member's march, which unfolds to its troops, or free,
// or locked. A tap on a free place sends the player's troops there.
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/basePanel.h"
#include "app/constdef/tile.h"
#include "app/facade/army/commonTroopsPanel.h"
#include "engine/pictures/sprite.h"

// What the places need to know about their building.
struct MemberSite {
  std::string id;  // unique among mines and gardens
  int bid = 0;
  Value iid = {};
  CityTile pos = {};
  std::string name = {};
  int status = 0;  // gAllianceBuildingStatus
  int maxNumOfQueue = 0;
};

class memberSlotSingle : public basePanel {
 public:
  // `type` is a gAWarRallyMemberType; only FULL has a march.
  void initData(const Table& data, int type, const MemberSite& site);
  using basePanel::initData;
  // Folds or unfolds the troops.
  virtual void setState(bool isLaunched);
  bool getState() const { return isLaunched_; }
  double getSingleH() const { return node().height(); }
  // `handle` runs when the row's height has changed.
  void setClickCallBack(Fn<void()> handle) { handle_ = std::move(handle); }
  // Shows on a free place whether the building can take more soldiers.
  void updateOpenShow(bool isFull);
  void initMaxCount(double maxMassNum, double massNum);
  void onMessageListener() override;

 protected:
  // The look of the row; a size of 0 means the picture's own size.
  struct Look {
    const char* lockPicture;
    Size lockSize;
    const char* openPicture;
    Size openSize;
    double headSize;
    double captainArea = 100;  // below the troops, for the button that sends the member home
    double memberMargin = 30;
  };
  void ctor(const Args& params) override;
  virtual void initCfg() = 0;
  virtual void showMember() = 0;
  virtual void fillTroops(commonTroopsPanel& troops, TroopsData data) = 0;
  virtual std::string openText() const = 0;
  // Sends the player's troops.
  virtual void join() = 0;
  virtual void turnArrow() = 0;
  virtual bool hasTapSound() const { return true; }

  // Sets a label of the row itself, not of the unfolded troops.
  void showText(const char* label, const std::string& text);
  bool isBuilding() const;
  Table listOf(const char* lists) const;  // `lists` is "heros" or "pets"
  double soldiers() const;
  double captainArea() const { return isCaptain_ ? look_.captainArea : 0; }
  void dispatch(int dispatchType, int instanceType, std::optional<double> maxCount,
                const Table& otherData = {});

  Look look_;
  Table tableMemberData_;
  MemberSite site_;
  int type_;
  bool isLaunched_ = false, isCaptain_ = false;  // isCaptain_: can send the member home
  std::optional<double> maxCount_;               // soldiers that the building still takes
  Child<Image> icon_{this, "Image_icon"};
  Child<Node> arrow_{this, "Node_arrow"};

 private:
  void showPlace(const char* picture, Size size, const std::string& notice);
  void tapped();

  Child<Node> all_{this, "Node_all"};
  Child<Node> panel_{this, "Panel_member"};
  Child<Node> ground_{this, "Image_member"};
  Ref<Node> troops_;
  Weak<View> dispatchPanel_;
  Fn<void()> handle_;
  double foldedHeight_ = 0;
};
