// The champions of all playoffs, the newest first.
#include <algorithm>
#include <vector>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/constdef/errDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/world/kingdomCtrl.h"

namespace {

constexpr Size kRow{640, 125};
// The negative order draws the flames behind the frame's own contents.
constexpr int kBehind = -2;
constexpr const char* kTag = "PyramidBattleHistoryHonour";

// Gives typed access to a season's entry: season.aInfo().kid() reads the nested field without any
// lookups by name in the code below.
struct PastChampion : Record {
  RECORD(PastChampion)
  struct Alliance : Record {
    RECORD(Alliance)
    FIELD(std::string, abbr)
    FIELD(std::string, name)
    FIELD(std::string, leadername)
    FIELD(int, kid)
    FIELD(long long, aid)
    FIELD(int, flag)
    FIELD(int, allianceColour)
  };
  FIELD(int, season)
  FIELD(double, time)
  FIELD(Alliance, aInfo)
};

// Builds a new node on each call, since a node can have only one parent and two frames need
// flames.
Ref<Node> fire() {
  return VornDCreateEffectNode({{.plist = "et_flame1_display.plist", .pos = {33, 48}, .scale = 1.5},
                                {.plist = "et_flame2_display.plist", .pos = {33, 78}, .scale = 2.5},
                                {.plist = "et_flame3_display.plist", .pos = {33, 48}}},
                               "Effect/Fire_effect/");
}

}  // namespace

// Opening the panel requests the list of champions, and the answer is sorted and shown by
// initData. A tap on a row starts a second exchange, for the champion's profile, which the two
// alliance listeners finish by opening the profile or showing a tip.
class pyramidBattleHistoryHonour : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("pyramid_btn_01"));
    empty_->setVisible(false);
    template_->setVisible(false);
    for (const char* lace : {"frame_lace_base_1", "frame_lace_base_2"})
      node().at(lace).addChild(fire(), kBehind);
    req4Info();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDPOSTSEASON_HONOURHISTORY",
                    [this](const Table& m) { initData(m["redata"].table()); });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [](const Table& m) {
      // Other screens request profiles through the same message. The tag that createSingle put
      // into the request tells which answers belong here.
      if (m["clientData"]["from"] != kTag || !m["alliance"].isTable()) return;
      const Alliance alliance = m["alliance"];
      openPanel("allianceInfoView", {alliance, alliance.getProperty("sourceKid")});
    });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_FAIL_BACK", [](const Table& m) {
      if (m["clientData"]["from"] != kTag) return;
      // Only an alliance that no longer exists has a text of its own. Other errors share the plain
      // one.
      const bool isGone = m["err"] == gErrDef::Err_ALLIANCE_NOT_FOUND_ALLIANCE;
      VornDShowMsgTip(isGone ? i18n("common_text_4346") : "unknow err");
    });
  }

 private:
  void req4Info() {
    // The loading mark stays until initData receives the seasons.
    VornDCreatrNewLoading(this);
    keepAsking(*this, [] { return module<pyramidWarCtrl>().getHonourHistoryList(); });
  }

  using basePanel::initData;
  void initData(const Table& seasons) {
    VornDCloseLoading(this);
    std::vector<Value> sorted;
    for (const Table::Entry& season : seasons) sorted.push_back(season.value);
    // Sorts by season, the highest first: 1, 3, 2 becomes 3, 2, 1. Being stable, it keeps entries
    // with equal numbers in the order in which the table gave them.
    std::ranges::stable_sort(sorted, std::ranges::greater(),
                             [](const Value& season) { return season["season"].num(); });
    Table rows;
    // The list takes each record wrapped under "data", while createSingle works with the record
    // itself.
    for (const Value& season : sorted) rows.push(Table{{"data", season}});
    empty_->setVisible(rows.isEmpty());
    // The first answer builds the list. A later one only replaces its rows, so the callback and
    // the row size are set once.
    if (list_) return list_->setNewTable(rows);
    list_ = createView<ctGridScroll>(&node().at("Top_Size_ScrollView_main"));
    // Places count from 1, so after the sort place 1 is the newest season, which createSingle sets
    // apart.
    list_->init(
        rows, [this](const Value& season, int place) { return createSingle(season, place == 1); },
        kRow);
    list_->begin2Run();
  }

  Ref<Node> createSingle(const PastChampion& season, bool isFirst) {
    const PastChampion::Alliance champion = season.aInfo();
    Ref<Node> row = template_->clone();
    // The template was hidden in ctor, so its clone has to be shown.
    row->setVisible(true);
    Text& name = row->at<Text>("Text_name");
    name.setText(i18n("common_text_186", {{"abbr", champion.abbr()}, {"name", champion.name()}}));
    setChildText(*row, "Text_alliance", i18n("common_text_170", {{"name", champion.leadername()}}));
    // If the kingdom isn't found, its number takes the place of the name: kid 12 would read "12".
    const auto kingdom = module<kingdomCtrl>().isFoundKingdomID(champion.kid());
    setChildText(*row, "Text_server", kingdom ? kingdom->kname() : std::to_string(champion.kid()));
    setChildText(*row, "Text_time", pyramidSchedule::dashedDateText(season.time()));
    // The newest season gets an extra label in brackets before its number, and a different
    // background below.
    setChildText(*row, "Text_index",
                 (isFirst ? "(" + i18n("common_text_4345") + ")" : std::string()) +
                     i18n("pyramid_title_02", {{"num", season.season()}}));
    allianceDesRead::getFlagWithParticle(champion.flag(), &row->at("Node_flag"),
                                         champion.allianceColour());
    row->at("Image_curBg")
        .showFrame(isFirst ? "frame_alliance_pank_06.png" : "frame_alliance_pank_04.png");
    // The champion's record is copied into the callback, because the local one ends with this call
    // while the tap may come much later.
    bindCellTap(*row, own([champion] {
      module<allianceQuery>().reqAllianceInfo(champion.kid(), champion.aid(),
                                              Table{{"from", kTag}});
    }));
    return row;
  }

  Handle<ctGridScroll> list_;
  // Hidden in ctor and used only as the source for clones.
  Child<Node> template_{this, "Panel_touch"};
  // Stays hidden until an answer has come, so a slow request doesn't look like an empty history.
  Child<Node> empty_{this, "Center_Text_noRecord"};
};

VIEW_CLASS(pyramidBattleHistoryHonour);
VIEW_SAMPLE(pyramidBattleHistoryHonour, [] { return Args{}; });
