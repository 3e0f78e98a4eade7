// A kind of soldier or trap on the wheel of the training screen.
#pragma once

#include "app/constdef/ids.h"
#include "app/facade/army/soldierItem.h"
#include "app/state/city/armyLogic.h"
#include "engine/text/text.h"

class soldiersTrainScrollSingle : public baseView {
 public:
  void initData(const TrainKind& kind, const std::optional<ArmySpecialInfo>& specialInfo);
  // Hides everything except the soldier.
  void hideInTraining();
  static bool canPromotion(ArmyId armyId);

  TrainKind tableSingleData;

 private:
  Handle<soldierItem> item_ = {};
  Child<Node> mask_{this, "Sprite_Mask"}, up_{this, "Image_up"}, lock_{this, "Image_lock"};
  Child<Node> nameBg_{this, "Image_name_bg"}, names_{this, "Node_name"},
      counts_{this, "Node_count"};
  Child<Text> count_{this, "Text_count"};
};
