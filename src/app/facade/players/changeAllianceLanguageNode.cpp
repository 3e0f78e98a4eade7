#include "app/facade/players/changeAllianceLanguageNode.h"

#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/alliance/permissionCtrl.h"

VIEW_CLASS(changeAllianceLanguageNode);
VIEW_SAMPLE(changeAllianceLanguageNode, [] { return Args{}; });

namespace {

constexpr double kRow = 65;

}  // namespace

static int spoken() { return module<allianceMgr>().getAllianceProperty("language").integer(); }

void changeAllianceLanguageNode::ctor(const Args&) {
  const int now = spoken();
  int rows = LanguageCells::rows();
  list_->setInnerSize({list_->width(), rows * kRow});
  languages_.fill(list_->inner(), {rows * kRow, kRow}, now, [this](int language) {
    module<allianceSetting>().reqModifyLanguage(language).then(own([this](const Answer& answer) {
      if (!answer.isDone()) languages_.choose(spoken());
    }));
  });
  int place = placeOfId(module<permissionCtrl>().getLanguageMenu(), now);
  if (place > 0) list_->jumpToPercent(100.0 * ((place - 1) / 2) / (rows - 1));
}
