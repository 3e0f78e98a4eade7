// Shows how much gold the player has.
#include "app/constdef/gameIDDef.h"
#include "app/facade/costs/commonResBanner.h"

class commonGoldTop : public commonResBanner {
 protected:
  void ctor(const Args&) override { setResources({gIDDef::GOLD}); }
};

VIEW_CLASS(commonGoldTop);
