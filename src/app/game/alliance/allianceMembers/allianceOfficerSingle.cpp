// A vacant post as a card, among those of the officers.
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/facade/players/memberRow.h"
#include "app/game/alliance/allianceMembers/vacantPost.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceOfficerDesRead.h"

namespace {

constexpr double kButtonTitleWidth = 112, kVacantWidth = 120, kPostWidth = 93;

class allianceOfficerSingle : public vacantPost {
 public:
  void ctor(const Args&) override {
    VornDSingleLineScaleBtn(*withdraw_, kButtonTitleWidth);
    VornDSingleLineScale(*vacant_, kVacantWidth);
    bindCellTap(*explain_, [this] { showOfficerInfo(type_); });
  }

  void initData(const Args& args) override {
    vacantPost::initData(args);
    VornDSingleLineScaleBtn(*apply_, kButtonTitleWidth);
    post_->setText(i18n(allianceOfficerDesRead::getOfficerName(type_)));
    VornDSingleLineScale(*post_, kPostWidth);
  }

 private:
  Child<Text> vacant_{this, "Text_powerLab"};
  Child<Text> post_{this, "Text_officerName"};
  Child<Node> explain_{this, gzym() ? "Button_3" : "Button_officer"};
};
VIEW_CLASS(allianceOfficerSingle);
VIEW_SAMPLE(allianceOfficerSingle, [] {
  return Args{gAllianceOfficerType::PLANNER, module<allianceMgr>().getOwnAid()};
});

}  // namespace
