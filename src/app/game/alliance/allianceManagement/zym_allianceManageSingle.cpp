// The second edition: the entries stand closer, so their names are fitted.
#include "app/game/alliance/allianceManagement/allianceManageSingle.h"
#include "engine/text/textFit.h"

namespace {

class zym_allianceManageSingle : public allianceManageSingle {
 public:
  void initData(const Args& mid) override {
    allianceManageSingle::initData(mid);
    fitText(*name_, {140, 46});
  }
};
VIEW_OVERLAY(allianceManageSingle);

}  // namespace
