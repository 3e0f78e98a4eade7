// How a resource's output comes about: by what adds to it, and by building.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/attributeDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/game/cityInfo/cityProduction.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/kestAttributeCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/scrollView.h"

namespace {

// Row height, the gap under the head and the widest level text, in layout units.
constexpr double kRow = 90, kAfterHead = 5, kLevelWidth = 300;
constexpr int kTopLevel = 30;

// Any id other than wood, food or iron falls through to GEM, so a new resource needs its own
// branch here.
int targetOf(int resid) {
  return resid == gIDDef::WOOD   ? gAttrTargetDef::WOOD
         : resid == gIDDef::FOOD ? gAttrTargetDef::FOOD
         : resid == gIDDef::IRON ? gAttrTargetDef::IRON
                                 : gAttrTargetDef::GEM;
}

// A caption with its figure.
void showFigure(Text& label, const char* caption, double count) {
  label.setMarkup(true);
  label.setText(VornDWrapHtmlTagByStyle(VornDHtmlEscape(i18n(caption)) + ": ",
                                        inColor(gzym() ? "#3C2800" : "#AFAFAF")) +
                VornDWrapHtmlTagByStyle(VornDHtmlEscape(perHour(count)),
                                        inColor(gzym() ? "#006400" : "#FFEEBB")));
}

// Works in two steps. setInitResId() keeps the resource and puts up the loading sign; the
// attribute reply then fills heroBonus_, takes the sign down and calls initData(), which draws the
// head and one row per building.
class cityInfoResView : public touchBaseView {
 public:
  // The id has to be stored before the reply comes, because the handler uses resid_ both to pick
  // the attribute target and to start initData().
  void setInitResId(int resid) {
    resid_ = resid;
    VornDCreatrNewLoading(this);
  }
  // Node_row is only a template: it stays hidden, and showBuilding() clones it and makes each
  // clone visible.
  void ctor(const Args&) override { node().at("Node_row").setVisible(false); }
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_CHEAT_GET_ATTRIBUTE_SUCCESS", [this](const Table& reply) {
      // Must come before initData(), as showHead() works the hero share out of heroBonus_.
      heroBonus_ = module<kestAttributeCtrl>().queryModuleId(
          gAttrCondDef::NONE, targetOf(resid_), gAttributeDef::P_RESOURCE_OUTPUT,
          std::string(gAttrSourceModule::HERO_APPOINT), reply["data"]);
      VornDCloseLoading(this);
      initData(Args{resid_});
    });
  }

  void initData(const Args& data) override {
    resid_ = data[0].integer();
    // A resource without a building gives id 0 here instead of an empty optional.
    const int bid = buildLogic::getBuildID(resid_).value_or(0);
    const std::vector<ResBuilding> buildings = resBuildings(bid);
    showCastle();
    showHead(buildings);
    const double head = gzym() ? 483 : 455;
    // The content is never lower than the visible list, so a short list still starts at the top.
    // With three buildings and a head of 455 it needs 455 + 5 + 270 = 730.
    const double height = std::max(head + kAfterHead + buildings.size() * kRow, list_->height());
    list_->setInnerSize({list_->width(), height});
    // Heights count from the bottom, so the head moves up with the content. In the example of 730
    // the rows then stand at 275, 185 and 95.
    node().at("Node_head").setY(height);
    double y = height - head;
    for (const ResBuilding& building : buildings) {
      showBuilding(building, y);
      y -= kRow;
    }
    list_->jumpToTop();
  }

 private:
  void showCastle() {
    // A war level above 0 replaces the normal level in the title; otherwise the level is capped,
    // so 32 would read as 30.
    const int level = gGetCastleLv(), warLv = buildLogic::transformBuildLvToWarLv(level);
    const std::string name = gGetBuildName(BUILDID::CASTLE);
    showTitle(*this, warLv > 0 ? i18n("common_text_1957", {{"build", name}, {"lv", warLv}})
                               : i18n("common_text_334",
                                      {{"name", name}, {"lv", std::min(level, kTopLevel)}}));
  }

  void showHead(const std::vector<ResBuilding>& buildings) {
    // The head shows the sum over all buildings, while each row shows its own building's output.
    cityBase::Production sum;
    for (const ResBuilding& building : buildings) sum += building.output;
    const double bonus = sum.total - sum.baseoutput;
    // tech_count already contains the equipment share. Taking it out keeps the two bars apart: 500
    // with 120 from equipment leaves 380 for science.
    const double tech = sum.tech_count - sum.equipcount;
    // The bonus is per mille of the base output, rounded down: 150 on a base of 2000 gives 300.
    const double hero = std::floor(heroBonus_ / 1000 * sum.baseoutput);
    // Everything that has a bar of its own. What the total bonus holds beyond this goes to the
    // "other" bar, which stops at 0 when the known parts add up to more than the bonus.
    const double known = hero + sum.skill_count + tech + sum.vip_count + sum.build_count +
                         sum.wargem_count + sum.equipcount;
    node().at("Sprite_head").showFrame(publicRead::getIcon(resid_));
    setChildText(node(), "Text_Title",
                 i18n("common_text_411", {{"name", publicRead::getName(resid_)}}));
    setChildText(node(), "Text_Perhour", perHour(sum.total));
    showFigure(node().at<Text>("Text_Basicincome"), "common_text_414", sum.baseoutput);
    showFigure(node().at<Text>("Text_Totalbonus"), "common_text_415", bonus);
    const struct {
      const char *bar, *title;
      double count;
    } sources[] = {{"vip", "common_text_416", sum.vip_count},
                   {"science", "common_text_417", tech},
                   {"ability", "common_text_418", sum.skill_count},
                   {"building", "common_text_419", sum.build_count},
                   {"wargem", "common_text_4111", sum.wargem_count},
                   {"equipment", "common_text_4363", sum.equipcount},
                   {"hero", "common_text_4476", hero},
                   {"other", "common_text_4477", std::max(0.0, bonus - known)}};
    // The first field completes the node name, so each entry needs a matching
    // CCS_cityinfoResProgressBar_ node in the layout.
    for (const auto& [bar, title, count] : sources) {
      Node& shown = node().at(std::string("CCS_cityinfoResProgressBar_") + bar);
      setChildText(shown, "Text_Name", i18n(title));
      setChildText(shown, "Text_Bonus", perHour(count));
      // Each bar shows its share of the whole bonus: 200 out of 800 fills 25 percent. Without a
      // bonus the bars stay empty, which also avoids a division by zero.
      shown.at<LoadingBar>("LoadingBar_progress").setPercent(bonus > 0 ? count / bonus * 100 : 0);
    }
  }

  void showBuilding(const ResBuilding& building, double y) {
    Node* row = list_->inner().add(node().at("Node_row").clone());
    row->setVisible(true);
    row->setPosition(VornDFPosXForRight(0, list_->width()), y);
    row->at("Image_building").showFrame(gGetBuildIcon(building.bid));
    const std::string level = buildingLevelText(building.level);
    std::string text = level;
    // Asked before isBusy, so an upgrade shows levels and capacities, now and next, on two lines.
    // Other work gets a single line with the level and the building's name.
    if (building.isUpgrading) {
      const auto capacity = [&](int lv) {
        return thousandsText(cityltCtrl::buildLvInfo(building.bid, lv, "capacity"));
      };
      text = level + " → " + buildingLevelText(building.level + 1) + "\n" +
             capacity(building.level) + " → " + capacity(building.level + 1);
    } else if (building.isBusy) {
      text = i18n("common_text_773", {{"level", level}, {"name", gGetBuildName(building.bid)}});
    }
    Text& label = row->at<Text>("Text_Level");
    label.setText(text);
    // Runs after setText(), because the scale depends on the text that has to fit.
    VornDAutoScaleLabel(&label, kLevelWidth);
    row->at("Image_work").setVisible(building.isBusy);
    row->at("Image_work")
        .showFrame(building.isUpgrading ? "icon_main_build_upgrade.png" : "icon_main_building.png");
    if (building.isBoosted)
      row->at("Image_building")
          .addChild(VornDCreateEffectNode(
              {{.plist = "et_fanbei_display_02.plist", .pos = {37, 8}, .scale = {1, 0.5}},
               {.plist = "et_fanbei_display_03.plist", .pos = {37, 18}}},
              "Effect/MainCity_effect/"));
    Text& output = row->at<Text>("Text_html");
    // A busy building hides its output, though the text is still filled in below.
    output.setVisible(!building.isBusy);
    output.setMarkup(true);
    // The part above the base output; it is added in a second colour only when positive, so a
    // building without a bonus shows one plain figure.
    const double bonus = building.output.total - building.output.baseoutput;
    output.setText(VornDWrapHtmlTagByStyle(VornDHtmlEscape(perHour(building.output.baseoutput)),
                                           inColor(gzym() ? "#3C2800" : "#beaa8c")) +
                   (bonus > 0 ? VornDWrapHtmlTagByStyle(VornDHtmlEscape(" +" + perHour(bonus)),
                                                        inColor(gzym() ? "#006400" : "#00ff00"))
                              : ""));
    // The building is copied into the handler, because the vector it comes from is gone by the
    // time of a tap.
    bindCellTap(row->at("Button_info"), [building] {
      if (gzym())
        VornDSendMessage(
            "MESSAGE_ZYM_CITY_GOTO",
            {{"action", "hand"}, {"bid", building.bid}, {"dynamicId", building.dynamicId}});
      else
        VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD_TIP_HAND",
                         {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND},
                          {"bid", building.bid},
                          {"iid", building.iid}});
      // Every open panel has to go, not just this one, so that the city with the pointed-out
      // building can be seen.
      VornDRemoveAllPanelFromManager();
    });
  }

  Child<ScrollView> list_{this, "ScrollView_Res"};
  int resid_ = gIDDef::FOOD;
  // Stays 0 until the attribute reply has been read.
  double heroBonus_ = 0;  // per mille
};
VIEW_CLASS(cityInfoResView);
VIEW_OPERATION(cityInfoResView, setInitResId);
VIEW_SAMPLE(cityInfoResView, [] { return Args{int(gIDDef::FOOD)}; });

}  // namespace
