// One of the alliance's mines: who builds it, or digs there.
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/game/alliance/allianceSites/allianceBuildInfoSingle.h"
#include "app/game/alliance/allianceSites/memberSlotsView.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/widgets/button.h"

using namespace gAllianceBuildingStatus;

namespace {

constexpr double kGap = 5;

}  // namespace

// Adds the mine's own values and its removal to the member list of memberSlotsView. The base class
// learns about the mine through site(), request() and hasOwnMarch(), which all read buildSingle_.
// That member is filled by initData, and until then its empty table means that no mine is loaded.
class allianceBuildInfoView : public memberSlotsView {
 public:
  // The mine's id, and that of its place on the map.
  void initData(const Args& data) override {
    const auto found = module<allianceBuild>().getBuilding(data[0], data[1]);
    // A failed lookup changes nothing: a new panel keeps its content hidden, and an open one keeps
    // the last mine.
    if (found.err != gErrDef::Err_None) return;
    // Must be read before buildSingle_ is set, since afterwards it would be true even on the first
    // load.
    const bool isAgain = hasBuilding();
    buildSingle_ = found.building;
    // initData runs again on each refresh message, so the timer is made only once.
    if (!timer_) timer_ = VorndCreateTimer(this, [this](double) { showValues(); });
    // Fills the texts at once, so that they do not wait for the timer's first tick.
    showValues();
    load(isAgain);
    showTitle(*this,
              i18n("common_text_186", {{"abbr", module<allianceMgr>().getAllianceProperty("abbr")},
                                       {"name", name()}}));
    node().at<Image>("Image_build").setFrame(allianceDesRead::getBuildIcon(data[0], true));
    Button& remove = node().at<Button>("Button_remove");
    remove.setTitle(i18n("common_text_728"));
    // Only dims the button. It still takes taps, so that remove() can explain which rank is
    // needed.
    remove.setBright(mayBuild());
    // Hidden by ctor until there are values to show.
    node().at("Top_Node_content").setVisible(true);
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILD_INFOLIST_UPDATE",
                    [this](const Table& m) { updateList(m); });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILD_INFOLIST_ADD",
                    [this](const Table& m) { addMarch(m); });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILD_INFOLIST_DEL",
                    [this](const Table& m) { removeMarch(m); });
    // Looks the same mine up again by its two ids, which brings in its new state and reloads the
    // members.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILD_INFOLIST_REFRESH", [this](const Table&) {
      if (hasBuilding()) initData({buildSingle_.getBID(), buildSingle_.getIID()});
    });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILD_INFOLIST_DEMOLISH", [this](const Table& m) {
      const Value gone = m["data"];
      // Both ids must match, so pulling down another mine leaves this panel open.
      if (hasBuilding() && gone["bid"].num() == buildSingle_.getBID() &&
          gone["iid"].num() == buildSingle_.getIID())
        closePanel();
    });
  }

 protected:
  void ctor(const Args& params) override {
    memberSlotsView::ctor(params);
    showTitle(*this, "");
    // Keeps the unfilled texts out of sight until initData has found the mine.
    node().at("Top_Node_content").setVisible(false);
    bindClick(node().at("Button_remove"), [this] { remove(); });
  }

  // Describes the mine to the base class. Without a mine, the site is empty. The prefix makes the
  // id a text of its own kind: iid 12 becomes "mine12".
  MemberSite site() const override {
    if (!hasBuilding()) return {};
    return {.id = "mine" + std::to_string(buildSingle_.getIID()),
            .bid = buildSingle_.getBID(),
            .iid = buildSingle_.getIID(),
            .pos = buildSingle_.getPos(),
            .name = name(),
            .status = buildSingle_.getBuildingStatus(),
            .maxNumOfQueue = buildSingle_.getMaxNumOfQueue()};
  }
  Handle<memberSlotSingle> makeRow() override { return createView<allianceBuildInfoSingle>(); }
  Request request(const Table& ids) override {
    // The queues are asked for by the mine's place on the map as well as by its iid.
    const CityTile pos = buildSingle_.getPos();
    return module<kingdomMapCtrl>().reqSuperResQueuesByIds(pos.x, pos.y, buildSingle_.getIID(),
                                                           ids);
  }
  bool hasOwnMarch() const override {
    return module<kingdomMapCtrl>().hasQueue2AllianceBuild(buildSingle_.getIID());
  }

 private:
  bool hasBuilding() const { return !buildSingle_.table.isEmpty(); }
  std::string name() const { return allianceDesRead::getBuildName(buildSingle_.getBID()); }
  static bool mayBuild() {
    return module<permissionCtrl>().checkPermission(gAPermission::SET_BUILDING);
  }

  // ---- the displayed values, updated every second

  void showPair(int number, const std::string& title, const std::string& value,
                bool isShown = true) {
    // The number picks the nodes: 2 stands for Text_title_2 and Text_value_2.
    const std::string suffix = std::to_string(number);
    Text& titleText = node().at<Text>("Text_title_" + suffix);
    Text& valueText = node().at<Text>("Text_value_" + suffix);
    titleText.setText(title);
    valueText.setText(value);
    titleText.setVisible(isShown);
    valueText.setVisible(isShown);
    // Scaling comes before aligning, because the value's place depends on the final width of the
    // title.
    VornDAutoScaleLabelTab({&titleText, &valueText}, gzym() ? 340 : 400);
    VornDAlignNodeArray({&titleText, &valueText}, VornDFIsRA(), {kGap});
  }

  void showLines(const std::string& state, const std::string& bottom) {
    setChildText(node(), "Text_state", state);
    Text& line = node().at<Text>("Text_bottom");
    line.setText(bottom);
  }

  // Reads the status anew on each tick, so an open panel turns from building to digging by itself
  // when the mine is complete. In any other state the texts stay as they are.
  void showValues() {
    buildState_ = buildSingle_.getBuildingStatus();
    if (buildState_ == BUILD) showBuilding();
    if (buildState_ == COMPLETE) showDigging();
  }

  void showBuilding() {
    const auto work = buildSingle_.getBuildValueInfo();
    const double soldiers = buildSingle_.getCurNumOfSoldier();
    const double most = buildSingle_.getMaxNumOfSoldier();
    const double seconds = buildSingle_.getBuildRemainTime();
    // The title is fetched with an empty "point" because the numbers go into the value label.
    // Progress is rounded down, so 999.6 of 1000 shows 999 and does not look finished too early.
    showPair(1, i18n("common_text_2140", {{"point", ""}}),
             i18n("common_text_155", {{"member", thousandsText(std::floor(work.current))},
                                      {"total", thousandsText(work.total)}}));
    showPair(2, i18n("common_text_2135"),
             i18n("common_text_155",
                  {{"member", thousandsText(soldiers)}, {"total", thousandsText(most)}}));
    // The pair is hidden when no time is left to show.
    showPair(3, i18n("common_text_2136"), VornDConvertSecondToString(seconds), seconds > 0);
    showLines(i18n(most == 0 ? "common_text_2139" : "common_text_043"),
              i18n("common_text_2137", {{"build", name()}}));
    // Passes on the current soldiers and their limit with every tick. Digging has no such step, in
    // line with the rows, which send digging marches without a maximum.
    tellRoom(soldiers, most);
  }

  // Soldiers and speed come together from the map module, while the remaining time comes from the
  // mine itself.
  void showDigging() {
    const CityTile pos = buildSingle_.getPos();
    const auto [soldiers, speed] =
        module<kingdomMapCtrl>().getSuperResCollInfo(buildSingle_.getIID(), pos.x, pos.y);
    showPair(1, i18n("common_text_766", {{"time", ""}}),
             VornDConvertSecondToString(buildSingle_.getRemainLifeTime()));
    // Rounded down, so 1234.7 counts as 1234 an hour.
    showPair(2, i18n("common_text_572"), perHourText(thousandsText(std::floor(speed))));
    showPair(3, i18n("common_text_573"), thousandsText(soldiers));
    showLines(i18n(soldiers == 0 ? "common_text_2224" : "common_text_830"),
              i18n("common_text_2142"));
  }

  // ---- pulling the mine down

  void remove() {
    if (!hasBuilding()) return;
    // The permission is checked at the tap, not taken from the button's look, as it may have
    // changed since initData.
    if (!mayBuild()) return refuse();
    const Table named{{"build", name()}};
    // Nothing is pulled down until the player agrees. The ids are read only then, from the mine
    // shown at that moment.
    VornDShowMsgBox(i18n("common_text_2144", named) + "\n" + i18n("common_text_2145", named),
                    i18n("common_text_490"), i18n("common_text_185"), onYes(own([this] {
                      module<allianceBuild>().demolishBuilding(buildSingle_.getBID(),
                                                               buildSingle_.getIID());
                      // Closes at once and does not wait for the message that reports the
                      // demolition.
                      closePanel();
                    })),
                    {.align = Align::Center});
  }

  // The picture tells who may do it: the R4 one if that rank has the permission, the r00 one if
  // not.
  void refuse() {
    const Table ranks =
        module<permissionCtrl>().getPermissionCfg(gAPermission::SET_BUILDING).data();
    const bool isForR4 = ranks.byId(gAllianceRank::R4)["status"] == true;
    VornDShowMsgTip(i18n("notice_0073"),
                    isForR4 ? "#common_alliance_r04.png" : "#common_alliance_r00.png",
                    &node().at("Button_remove"));
  }

  // The mine on display. Other methods must check hasBuilding() where they can run before it is
  // loaded.
  AllianceMine buildSingle_;
  // Set again by each showValues, so the starting value lasts only until the first one.
  int buildState_ = BUILD;
  // 0 means that no timer has been made yet.
  TimerId timer_ = 0;
};

VIEW_CLASS(allianceBuildInfoView);
VIEW_SAMPLE(allianceBuildInfoView, [] {
  // Takes the first complete mine, which shows the digging texts. If there is none, the arguments
  // stay empty.
  for (const AllianceMine& mine : module<allianceBuild>().getBuildingList())
    if (mine.getBuildingStatus() == COMPLETE) return Args{mine.getBID(), mine.getIID()};
  return Args{};
});
VIEW_PHASE(allianceBuildInfoView, building, [] {
  allianceBuild& mines = module<allianceBuild>();
  const AllianceMine mine = mines.getBuildingList()[1];
  // The status is set in the module, because initData gets only the ids and looks the mine up
  // there.
  mines.setBuildingStatus(mine.getBID(), BUILD);
  return Args{mine.getBID(), mine.getIID()};
});
