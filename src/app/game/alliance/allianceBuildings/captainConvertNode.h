// The button that makes another player the captain of a garrison.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"

class captainConvertNode : public baseView {
 public:
  // The `mType` of an alliance's building. Any other value means another kind of place.
  static constexpr int kAllianceBuilding = 1;
  void initData(PlayerId uid, int posX, int posY, int mType);

 protected:
  void ctor(const Args& params) override;

 private:
  Value uid_;
  int x_ = 0, y_ = 0, type_ = kAllianceBuilding;
};
