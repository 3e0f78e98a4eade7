// The jobs that `buildCreateInfoPanel` can start: constructing a building, upgrading one, and
// unlocking a building or an area of the city.
#include "app/common/language/i18n.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/game/city/buildings/buildCreateInfoPanel.h"
#include "app/state/city/buildDescribeRead.h"

const buildCreateInfoPanel::WorkKind buildCreateInfoPanel::kWorkKinds[] = {
    {.type = BUILD_OPERATE_TYPE::BUILD,
     .shopType = RESBUYVIEW_TYPE::BUILD,
     .showView = [](Self& p) { p.showBuildView(); },
     .reload =
         [](Self& p) {
           Work work = p.tableBuildInfo_;
           if (auto can = buildLogic::isCanBuild(work.bid, true); can.data)
             work.buildData = *can.data;
           p.load(BUILD_OPERATE_TYPE::BUILD, work);
         },
     .start = [](Self& p, int operateMode) { p.build(operateMode); },
     .startNow = [](Self& p) { p.askBuildNow(); }},
    {.type = BUILD_OPERATE_TYPE::UPGRADE,
     .shopType = RESBUYVIEW_TYPE::UPGRADE,
     .showView = [](Self& p) { p.showUpgradeView(); },
     .reload = [](Self& p) { p.initUpgradeData(p.upgradeInfo()); },
     .start = [](Self& p, int operateMode) { p.upgrade(operateMode); },
     .startNow = [](Self& p) { p.askUpgradeNow(); }},
    {.type = BUILD_OPERATE_TYPE::UNLOCK_BUILD,
     .shopType = RESBUYVIEW_TYPE::UNLOCK_BUILD,
     .showView =
         [](Self& p) { p.showUnlockView(buildDescribeRead::getDes(p.tableBuildInfo_.bid)); },
     .reload = [](Self& p) { p.initUnlockBuildData(p.upgradeInfo()); },
     .start = [](Self& p, int) { p.unlockBuild(); }},
    {.type = BUILD_OPERATE_TYPE::UNLOCK,
     .shopType = RESBUYVIEW_TYPE::UPGRADE,
     .showView = [](Self& p) { p.showUnlockView(i18n("common_text_741")); },
     .reload = [](Self& p) { p.initUnlockData(p.tableBuildInfo_.areaid.integer()); },
     .start = [](Self& p, int) { p.unlockArea(); }},
};
