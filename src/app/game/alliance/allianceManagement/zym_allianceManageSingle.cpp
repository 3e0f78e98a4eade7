// The second edition: the entries stand closer, so their names are fitted.
#include "app/game/alliance/allianceManagement/allianceManageSingle.h"

namespace {

class zym_allianceManageSingle : public allianceManageSingle {
 public:
  void initData(const Args& mid) override { allianceManageSingle::initData(mid); }
};
VIEW_OVERLAY(allianceManageSingle);

}  // namespace
