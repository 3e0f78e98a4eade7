// Shows a notice when a building, research, soldiers or traps are finished.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/atLogin.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityBase.h"

namespace {

std::string told(const Table& end) {
  constexpr double kJustNow = 5;  // seconds; work that ended earlier needs no notice
  if (end["time"].num() < serviceFunctions::systemTime() - kJustNow) return {};
  const Value how = end["optype"];
  if (how == BUILD_OPERATE_TYPE::BUILD || how == BUILD_OPERATE_TYPE::UPGRADE) {
    const auto building = playerCity().find(end["bid"], end["iid"]);
    if (!building) return {};
    return i18n("common_text_1000", {{"name", buildDescribeRead::getName(building->bid())},
                                     {"msg", buildingLevelText(building->lv())}});
  }
  if (!how.isNothing()) return {};  // other work on a building, such as pulling it down
  switch (end["bid"].integer()) {
    case BUILDID::COLLEGE:
    case BUILDID::MIRACLE:
      return i18n("notice_researched");
    case BUILDID::HOSTPITAL:
      return i18n("notice_healed");
    case BUILDID::FORTRESS:
      return i18n("notice_traps");
  }
  return i18n("notice_trained");
}

const FeatureEntry<AtLogin> finished({[](Context& flow) {
  flow.registerMsg("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
                   [](Context&, const Table& end) {
                     if (const std::string words = told(end); !words.empty())
                       VornDShowMsgMultiTip(words, {}, Table{{"type", "queue"}});
                   });
}});

}  // namespace
