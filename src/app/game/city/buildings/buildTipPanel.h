// The ring around the building that the player has tapped: its name above, its operations on an arc
// below. One ring serves all buildings; the city view positions it and tells it which building to
// show.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/constdef/ids.h"
#include "app/game/city/buildings/buildTipButton.h"

class buildTipPanel : public baseView {
 public:
  // Shows the building immediately if an id is given.
  void ctor(const Args& bid) override;
  void onMessageListener() override;

  // ---- the building
  void showBuilding(const Building& building);
  void setRelyBuildBtnId(const Value& index) { relyBuildBtnId = index; }
  void setRelyBuildCfgId(BuildingId bid) { relyBuildCfgId = bid; }
  void setRelyBuildIid(PlotId iid) { relyBuildIid = iid; }
  void setRelyBuildUId(const Value& uid) { relyBuildUId = uid; }
  void setRelyBuildEntity(const Value& entity);
  Value getBuildIndex() const { return relyBuildBtnId; }
  Value getBuildEntity() const { return Value(relyBuildEntity); }
  int getBuildState() const;  // BUILD_STATE

  // Lays out the operations of the current building, after a short delay.
  void initView();
  void hideTip();

  // ---- buttons
  using Buttons = std::vector<Handle<buildTipButton>>;
  const Buttons& buttons() const { return buttonList; }
  Buttons GetButtonArrayByOpList(const Table& operations);
  void RearrangeBtnByCircle(const Buttons& buttons);
  Handle<buildTipButton> getBtnByOpName(std::string_view opName) const;
  bool getHasAnySpeedUpTool() const;
  Table getSpeedUpItemList(const Value& queueType) const;
  static std::optional<int> getSpeedUpType(const Value& queueType);  // gAbbrSpeedUpType

  // Runs the operation after a tap, once the button has done its own part.
  void operate(const BuildOperation& operation);

  // Placeholders until the city view sets the building.
  Value relyBuildBtnId = 1, relyBuildCfgId = 1, relyBuildIid = 0, relyBuildUId = 1;
  Ref<buildingEntity> relyBuildEntity;

 private:
  struct Choice {
    Table operations;
    double offset;  // the height of the arc's middle above the origin
  };
  Choice chooseOperations(const CityBuildingInfo& info) const;
  Table idleOperations(const CityBuildingInfo& info) const;
  void addExtras(Table operations) const;
  void addBuildingExtras(Table operations) const;
  void addSpeedUpByTool(Table operations) const;
  void delayInitView();
  Handle<buildTipButton> createButtonByOpType(const BuildOperation& operation);
  void recycleAllBtns();
  void buildTipShowBegin();
  void buildTipShowEnd();
  void showBtnHand(const Table& message);

  // ---- operations
  struct Operation;
  static const Operation kOperations[];
  void close();
  void openUpgrade(bool isNameShown);
  void openTraining(int trainType);
  void openDecoration();
  void openCityGift();
  Table buildingData() const;
  static int castleLv();  // -1 without a castle

  Child<Node> nameFrame_{this, "BuildingNameFrame"};
  Child<Text> name_{this, "LabelBuildName"};
  double circleOffsetY = 170;
  Buttons tbBtnInuse, tbBtnNotUse, buttonList;
  // Whether the building was boosted, and its level, when the buttons were chosen.
  bool isBoosted_ = false;
  int lv_ = 0;
};
