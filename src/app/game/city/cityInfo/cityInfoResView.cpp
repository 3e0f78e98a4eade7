// A resource's output, broken down by source and by building.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/attributeDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/game/city/cityInfo/cityinfoResHead.h"
#include "app/game/city/cityInfo/cityinfoResSingle.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/kestAttributeCtrl.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kRow = 90, kAfterHead = 5;
constexpr int kTopLevel = 30;

int targetOf(int resid) {
  return resid == gIDDef::WOOD   ? gAttrTargetDef::WOOD
         : resid == gIDDef::FOOD ? gAttrTargetDef::FOOD
         : resid == gIDDef::IRON ? gAttrTargetDef::IRON
                                 : gAttrTargetDef::GEM;
}

class cityInfoResView : public touchBaseView {
 public:
  void setInitResId(int resid) {
    resid_ = resid;
    VornDCreatrNewLoading(this);
  }
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_CHEAT_GET_ATTRIBUTE_SUCCESS", [this](const Table& reply) {
      heroBonus_ = module<kestAttributeCtrl>().queryModuleId(
          gAttrCondDef::NONE, targetOf(resid_), gAttributeDef::P_RESOURCE_OUTPUT,
          std::string(gAttrSourceModule::HERO_APPOINT), reply["data"]);
      VornDCloseLoading(this);
      initData(Args{resid_});
    });
    followBonuses(*this, [this] { refresh(); });
    VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
                    [this](const Table&) { refresh(); });
  }

  void initData(const Args& data) override {
    resid_ = data[0].integer();
    showCastle();
    const std::vector<ResBuilding> buildings =
        resBuildings(buildLogic::getBuildID(resid_).value_or(0));
    const double head = gzym() ? 483 : 455;
    const double height = std::max(head + kAfterHead + buildings.size() * kRow, list_->height());
    list_->setInnerSize({list_->width(), height});
    list_->jumpToTop();
    head_.node()->setY(height);
    showHead(buildings);
    // Removes the old rows, because `initData` is called again when new figures arrive.
    for (const Handle<cityinfoResSingle>& row : rows_) row.node()->removeFromParent();
    rows_.clear();
    double y = height - head;
    for (const ResBuilding& building : buildings) {
      rows_.push_back(createView<cityinfoResSingle>());
      Node& row = *rows_.back().node();
      row.setAnchor(VornDFAPForRight(0, 1));
      row.setPosition(VornDFPosXForRight(0, list_->width()), y);
      list_->addChild(rows_.back().node());
      rows_.back()->showBuilding(building);
      y -= kRow;
    }
  }

  void ctor(const Args&) override {
    head_ = extendedChild<cityinfoResHead>(*this, "CCS_cityinfoResHead");
  }

 private:
  // Updates the figures without changing the scroll position.
  void refresh() {
    const double place = list_->percent();
    initData(Args{resid_});
    list_->jumpToPercent(place);
  }

  void showCastle() {
    const int level = gGetCastleLv(), warLv = buildLogic::transformBuildLvToWarLv(level);
    const std::string name = gGetBuildName(BUILDID::CASTLE);
    showTitle(*this, warLv > 0 ? i18n("common_text_1957", {{"build", name}, {"lv", warLv}})
                               : i18n("common_text_334",
                                      {{"name", name}, {"lv", std::min(level, kTopLevel)}}));
  }

  void showHead(const std::vector<ResBuilding>& buildings) {
    buildLogic::ResOutput sum;
    for (const ResBuilding& building : buildings) sum += building.output;
    const double tech = sum.tech_count - sum.equipcount;
    const double hero = wholeBelow(heroBonus_ / 1000 * sum.baseoutput);
    const double known = hero + sum.skill_count + tech + sum.vip_count + sum.build_count +
                         sum.wargem_count + sum.equipcount;
    head_->showOutput(resid_, sum.baseoutput, sum.total);
    head_->initProgressBar({{"vip", "common_text_416", sum.vip_count},
                            {"science", "common_text_417", tech},
                            {"ability", "common_text_418", sum.skill_count},
                            {"building", "common_text_419", sum.build_count},
                            {"wargem", "common_text_4111", sum.wargem_count},
                            {"equipment", "common_text_4363", sum.equipcount},
                            {"hero", "common_text_4476", hero},
                            {"other", "common_text_4477", std::max(0.0, sum.totaladd - known)}},
                           sum.totaladd);
  }

  Child<ScrollView> list_{this, "ScrollView_Res"};
  Handle<cityinfoResHead> head_;
  std::vector<Handle<cityinfoResSingle>> rows_;
  int resid_ = gIDDef::FOOD;
  double heroBonus_ = 0;  // per mille
};
VIEW_CLASS(cityInfoResView);
VIEW_OPERATION(cityInfoResView, setInitResId);
VIEW_SAMPLE(cityInfoResView, [] { return Args{int(gIDDef::FOOD)}; });

}  // namespace
