#include "app/game/items/warGem/gemHole.h"

#include <algorithm>

#include "app/common/device/coreHooks.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/city/buildLogic.h"

int miracleWarLevel() { return buildLogic::transformBuildLvToWarLv(gGetMiracleLv()); }

std::vector<HolePlace> holePlaces() {
  const List<HolePlace> all = wargemResRead::getWarStonePlaceCfg();
  std::vector<HolePlace> places;
  for (const HolePlace& place : all) places.push_back(place);
  std::ranges::stable_sort(
      places, [](const HolePlace& a, const HolePlace& b) { return a.rank() > b.rank(); });
  return places;
}

int gemInside(const GemHoleRecord& hole) {
  return warGemCtrl::gemIn(module<warGemCtrl>().getGemPanel(), hole.lv(), hole.idx());
}

List<GemStack> gemsForHole(int color) {
  List<GemStack> fitting;
  for (const GemStack& gem : module<warGemCtrl>().getGemBagList())
    if (warGemltCtrl::fitsHole(gem.id(), color)) fitting.push(gem);
  return fitting;
}

bool canMergeFurther(int gemId) {
  const int next = warGemltCtrl::getGemMaterialIDAfterMerge(gemId);
  return next != 0 && warGemltCtrl::isGemMergeMaterialEnough(next);
}

void openOverview(std::string_view screen) {
  Handle<basePanel> panel = VornDCreatePanel(screen);
  panel->initData(Args());
  panel->show();
}

void showGemRefusal(const Table& reply) { coreHooks().showRefusal(reply["err"].text()); }

void endGemRequest(basePanel& screen, const Request& order, const Table& reply,
                   const std::string& success) {
  if (order.isRunning() || !VornDGetLoading(&screen)) return;
  VornDCloseLoading(&screen);
  if (!(reply["err"] == gErrDef::Err_None)) return showGemRefusal(reply);
  VornDShowMsgTip(success);
  screen.node().setVisible(false);
  screen.node().after(0, [&screen] { screen.closePanel(); });
}
