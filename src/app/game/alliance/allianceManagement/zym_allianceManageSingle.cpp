// The second edition differs only in its layout.
#include "app/game/alliance/allianceManagement/allianceManageSingle.h"

namespace {

class zym_allianceManageSingle : public allianceManageSingle {
 public:
  void initData(const Args& mid) override { allianceManageSingle::initData(mid); }
};
VIEW_OVERLAY(allianceManageSingle);

}  // namespace
