// One of the alliance's rose gardens: who is building it, or picking there.
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/game/alliance/allianceSites/allianceRoseGardenBuildInfoSingle.h"
#include "app/game/alliance/allianceSites/memberSlotsView.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/widgets/loadingBar.h"

using namespace gAllianceBuildingStatus;

namespace {

constexpr int kMoonlit = 2;  // the activity whose gardens have large pictures
constexpr double kMoonlitScale = 0.45;

// A total of 0 counts as no progress instead of dividing by zero; 150 of 600 gives 0.25.
double share(const SiteProgress& progress) {
  return progress.total > 0 ? progress.value / progress.total : 0;
}

}  // namespace

// Supplies memberSlotsView with what is special about a garden: its site, its rows, its request
// and its own march. The panel itself adds the title, the picture and three lines with a bar,
// which updateTime() renews. garden_ stays empty until initData finds a garden, and hasGarden()
// guards the code that can run before that.
class allianceRoseGardenBuildInfoView : public memberSlotsView {
 public:
  // {bid, level, atyType} of the garden, and the id of its place on the map.
  void initData(const Args& data) override {
    const Table info = data[0].table();
    auto garden = module<allianceRoseGardenCtrl>().getBuilding(info["bid"].integer(),
                                                               info["level"].integer());
    // A garden without an id has no place on the map to show. The panel then stays as ctor left
    // it, with an empty title and hidden content.
    if (!garden || !garden->getIID()) return;
    // garden_ and type_ are set before the list is loaded and the title is written, because site()
    // and name() read them.
    garden_ = *garden;
    type_ = info["atyType"].integer(1);
    load();
    showTitle(*this,
              i18n("common_text_186", {{"abbr", module<allianceMgr>().getAllianceProperty("abbr")},
                                       {"name", name()}}));
    Image& picture = node().at<Image>("Image_build");
    picture.setFrame(allianceRoseGardenltCtrl::getBuildingbuildIcon(type_, info["bid"]));
    if (module<allianceRoseGardenCtrl>().getActityType() == kMoonlit)
      picture.setScale(kMoonlitScale);
    // ctor has hidden the content, so the player doesn't see the lines before there is a garden to
    // fill them.
    node().at("Top_Node_content").setVisible(true);
    updateTime();
  }

  void onMessageListener() override {
    // The three messages about the list are passed on as they are. The two after them act on the
    // whole panel, so they first compare the garden's bid.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_ROSE_BUILD_INFOLIST_UPDATE",
                    [this](const Table& m) { updateList(m); });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_ROSE_GARDE_INFOLIST_ADD",
                    [this](const Table& m) { addMarch(m); });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_ROSE_GARDE_INFOLIST_DEL",
                    [this](const Table& m) { removeMarch(m); });
    // This message carries the bid inside data, the one about the change of a building at its top
    // level.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_ROSE_GARDEN_MAP_DEMOLISH", [this](const Table& m) {
      if (hasGarden() && m["data"]["bid"].num() == garden_.getBID()) closePanel();
    });
    // When the garden is finished, pickers take the places of the builders.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILDING_CHANGE", [this](const Table& m) {
      if (hasGarden() && m["notifyType"] == "complete" && m["bid"] == garden_.getBID()) load(true);
    });
  }

  Tab tabMain() override {
    // The inner lambda below keeps its own copy of this tab, since the local variable is gone by
    // the time the step runs.
    const Tab time{{"s1", [this](Context&) { updateTime(); }},
                   {"tick", [this](Context&) { updateTime(); }}};
    return {{"s1", [time](Context& c) { c.call(time, "update_time"); }}};
  }

 protected:
  void ctor(const Args& params) override {
    useController = true;
    memberSlotsView::ctor(params);
    showTitle(*this, "");
    node().at("Top_Node_content").setVisible(false);
  }

  MemberSite site() const override {
    // An empty site is returned before there is a garden, so that no id is made from an empty
    // table.
    if (!hasGarden()) return {};
    // The prefix makes the id a text of its own kind: the place 12 becomes garden12.
    return {.id = "garden" + std::to_string(garden_.getIID()),
            .bid = garden_.getBID(),
            .iid = garden_.getIID(),
            .pos = garden_.getPos(),
            .name = name(),
            .status = garden_.getBuildingStatus(),
            .maxNumOfQueue = garden_.getMaxNumOfQueue()};
  }
  Handle<memberSlotSingle> makeRow() override {
    return createView<allianceRoseGardenBuildInfoSingle>();
  }
  Request request(const Table& ids) override {
    const CityTile pos = garden_.getPos();
    return module<kingdomMapCtrl>().reqRoseGardenQueuesByIds(pos.x, pos.y, garden_.getIID(), ids);
  }
  bool hasOwnMarch() const override {
    return module<kingdomMapCtrl>().hasQueue2RoseGarden(garden_.getIID());
  }
  bool isLockedOnceBuilt() const override { return true; }
  void restarted() override {
    // Chosen anew at each call, so the description changes along with the garden when it goes from
    // building to picking.
    Text& description = node().at<Text>("Text_des");
    description.setText(i18n(garden_.isBuilding() ? "union_build_text_08" : "common_text_2211"));
  }

 private:
  bool hasGarden() const { return !garden_.table.isEmpty(); }
  std::string name() const {
    return i18n(allianceRoseGardenltCtrl::getBuildingName(type_, garden_.getBID()),
                {{"lv", garden_.getLevel()}});
  }

  // The number picks the nodes: 2 writes to Text_title_2 and Text_value_2 and shows Node_line_2.
  // Because isShown is true by default, a line that was hidden during building comes back when
  // showPicking() writes it.
  void showLine(int number, const std::string& title, const std::string& value,
                bool isShown = true) {
    const std::string suffix = std::to_string(number);
    setChildText(node(), "Text_title_" + suffix, title);
    setChildText(node(), "Text_value_" + suffix, value);
    node().at("Node_line_" + suffix).setVisible(isShown);
  }

  // Called by initData and by the tab. A garden that is neither being built nor completed leaves
  // the lines as they are.
  void updateTime() {
    if (!hasGarden()) return;
    if (garden_.isBuilding()) showBuilding();
    if (garden_.isCompleted()) showPicking();
  }

  void showBuilding() {
    const double built = share(garden_.getBuildValueInfo());
    const double soldiers = garden_.getCurNumOfSoldier(), most = garden_.getMaxNumOfSoldier();
    const auto seconds = garden_.getBuildRemainTime();
    // Multiplying by 1000 and dividing by 10 keeps one decimal of the percentage: a share of 0.375
    // gives 375 and then 37.5. The bar below gets the share without this rounding.
    showLine(1, i18n("common_text_2140", {{"point", ""}}),
             leftToRight(VornDAddPercentSign(wholeBelow(built * 1000) / 10)));
    node().at<LoadingBar>("LoadingBar_progress").setPercent(built * 100);
    showLine(2, i18n("common_text_2135"),
             i18n("common_text_155",
                  {{"member", thousandsText(soldiers)}, {"total", thousandsText(most)}}));
    setChildText(node(), "Text_state", i18n(most == 0 ? "common_text_2139" : "common_text_043"));
    // Without a known remaining time, or with none left, the line is hidden instead of showing
    // zero.
    showLine(3, i18n("common_text_2136"), VornDConvertSecondToString(seconds.value_or(0)),
             seconds.value_or(0) > 0);
    tellRoom(soldiers, most);
  }

  void showPicking() {
    const double picked = share(garden_.getPickValueInfo());
    const double life = garden_.getRemainLifeTime(), soldiers = garden_.getCurNumOfSoldier();
    // Picking is told in whole percent, without the decimal that building has.
    showLine(1, i18n("RoseGarden_text_20"),
             leftToRight(VornDAddPercentSign(wholeBelow(picked * 100))));
    node().at<LoadingBar>("LoadingBar_progress").setPercent(picked * 100);
    showLine(2, i18n("common_text_2809"), VornDConvertSecondToString(life));
    // The third line, which held the remaining time during building, now holds the number of
    // soldiers.
    showLine(3, i18n("RoseGarden_text_21"), thousandsText(soldiers));
    setChildText(node(), "Text_state",
                 i18n(soldiers == 0 ? "RoseGarden_text_41" : "RoseGarden_text_40"));
    // The panel closes itself when the garden's life is over. This comes last, so that the lines
    // are written while the panel is still open.
    if (life <= 0) closePanel();
  }

  // A copy taken in initData; its table is empty until then, which is what hasGarden() tests.
  RoseGarden garden_;
  int type_ = 1;
};

VIEW_CLASS(allianceRoseGardenBuildInfoView);
VIEW_SAMPLE(allianceRoseGardenBuildInfoView, [] {
  const RoseGarden garden = module<allianceRoseGardenCtrl>().getPlaced()[1];
  return Args{Table{{"bid", garden.bid()}, {"level", garden.getLevel()}, {"atyType", 1}},
              garden.iid()};
});
VIEW_PHASE(allianceRoseGardenBuildInfoView, building, [] {
  RoseGarden garden = module<allianceRoseGardenCtrl>().getPlaced()[1];
  // The arguments carry only the bid, the level, the type and the id, and initData asks the
  // controller for the garden again. So the status and the points are set before the panel is
  // given its arguments.
  module<allianceRoseGardenCtrl>().setBuildingStatus(garden, BUILD);
  garden.built(2460);
  return Args{Table{{"bid", garden.bid()}, {"level", garden.getLevel()}, {"atyType", 1}},
              garden.iid()};
});
VIEW_PHASE(allianceRoseGardenBuildInfoView, free, [] {
  constexpr int kArbour = 3741;
  allianceRoseGardenCtrl& gardens = module<allianceRoseGardenCtrl>();
  // The garden is placed first, because initData shows nothing for one that has no id yet.
  gardens.placeRoseGarden(kArbour, {385, 413});
  return Args{Table{{"bid", kArbour}, {"level", 1}, {"atyType", 1}},
              gardens.getBuildInfo(kArbour)["iid"]};
});
