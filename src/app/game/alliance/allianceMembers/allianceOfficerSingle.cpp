// The card of a vacant post, shown among the officers' cards.
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/facade/players/memberRow.h"
#include "app/game/alliance/allianceMembers/vacantPost.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceOfficerDesRead.h"

namespace {

class allianceOfficerSingle : public vacantPost {
 public:
  // The handler reads type_ only when the tap comes, after initData has run.
  void ctor(const Args&) override {
    bindCellTap(*explain_, [this] { showOfficerInfo(type_); });
  }

  void initData(const Args& args) override {
    // Has to come before the lookup below, which needs type_ for the post's name.
    vacantPost::initData(args);
    post_->setText(i18n(allianceOfficerDesRead::getOfficerName(type_)));
  }

 private:
  Child<Text> post_{this, "Text_officerName"};
  // The two editions name the node that takes the tap differently, so the name is chosen while the
  // card is being constructed.
  Child<Node> explain_{this, gzym() ? "Button_3" : "Button_officer"};
};
VIEW_CLASS(allianceOfficerSingle);
VIEW_SAMPLE(allianceOfficerSingle, [] {
  return Args{gAllianceOfficerType::PLANNER, module<allianceMgr>().getOwnAid()};
});

}  // namespace
