#include "app/facade/players/changeAllianceLanguageNode.h"

#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/alliance/permissionCtrl.h"

VIEW_CLASS(changeAllianceLanguageNode);
VIEW_SAMPLE(changeAllianceLanguageNode, [] { return Args{}; });

namespace {

constexpr double kRow = 65;

}  // namespace

void changeAllianceLanguageNode::ctor(const Args&) {
  int own = module<allianceMgr>().getAllianceProperty("language").integer();
  int rows = LanguageCells::rows();
  list_->setInnerSize({list_->width(), rows * kRow});
  languages_.fill(list_->inner(), {rows * kRow, kRow}, own,
                  [](int language) { module<allianceSetting>().reqModifyLanguage(language); });
  int place = placeOfId(module<permissionCtrl>().getLanguageMenu(), own);
  if (place > 0) list_->jumpToPercent(100.0 * ((place - 1) / 2) / rows);
}
