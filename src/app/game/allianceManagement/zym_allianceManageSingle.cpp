// The second edition: the entries stand closer, so their names are fitted.
#include "app/common/nodes/labels/labelFit.h"
#include "app/game/allianceManagement/allianceManageSingle.h"

namespace {

class zym_allianceManageSingle : public allianceManageSingle {
 public:
  void initData(const Args& mid) override {
    allianceManageSingle::initData(mid);
    name_->setScale(1);  // the last name may have shrunk it
    VornDMultiLineFitWithoutAutoFit(*name_, {.width = 140, .tempHeight = 40, .isIsotropic = true});
  }
};
VIEW_OVERLAY(allianceManageSingle);

}  // namespace
