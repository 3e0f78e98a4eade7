// Chooses an alliance's flag: the emblem from a grid, the colour on a bar.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

class AllianceFlagFigure;

// The number of emblems, and of colours, that a founder can choose from.
inline constexpr int kFlagChoices = 10;

struct FlagChoice : Record {
  RECORD(FlagChoice)
  FIELD(int, flagId)
  FIELD(int, colorId)
  FIELD(Function, comfirmHandle)  // called with emblem and colour when the player confirms
};

class allianceCreateFlagView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& choice) override;

 private:
  void addEmblems();
  void onSelectFlag(int flagId);
  void refreshColorNode(int colorId);
  void refreshFlag2();
  void onColorSelect(const Touch& touch);
  void onBarTouched(const Touch& touch);
  void onRandomFlag();
  void onConfirm();
  double stepWidth() const { return bar_->width() / 10; }

  Child<Node> emblems_{this, "Node_emblems"};
  Child<Node> template_{this, "Node_clone"};
  Child<Node> flag_{this, "Node_flag"};
  Child<Node> flag2_{this, "Node_flag2"};
  Child<Image> bar_{this, "Image_bar"};
  Child<Image> knob_{this, "Image_knob"};
  Child<Image> swatch_{this, "Image_swatch"};

  AllianceFlagFigure* figure_ = nullptr;  // the flag shown in `flag_`
  Node* selected_ = nullptr;              // the marked cell in `emblems_`
  int flagId_ = 1, colorId_ = 1;
  int colorAtBegin_ = 1;  // the colour when the drag began
  Function comfirmHandle_;
};
