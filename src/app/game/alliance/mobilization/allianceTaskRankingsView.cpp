// The mobilization's rankings: the alliances of the league's group, page by page, and the members
// of the player's own.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/game/alliance/mobilization/allianceTaskRankingsSingle.h"
#include "app/game/alliance/mobilization/pageNotice.h"
#include "app/state/base/awaitContents.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/others/allianceRecords.h"

using namespace gMobilizationRankType;

// Keeps one Ranking for each tab and shows one of them at a time. Choosing a tab calls
// updateTabBtn, which switches the nodes, shows the rows the controller already holds through
// reload, and sends a request the first time that tab is opened. Answers arrive as messages and
// lead back to reload, which takes the rows from the controller again. The alliance ranking grows
// by further pages, requested through the notice, while the members are requested without a
// position.
class allianceTaskRankingsView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 private:
  struct Ranking {
    const char *tab, *title, *heading, *list;
    Table rows = {};
    int own = 0;               // the rank of the player or their alliance, or 0
    bool requestFlag = false;  // the ranking has been requested
    Handle<pagedList> lines = {};
  };
  // Rank types count from 1 and the array from 0, so rankings_ must keep the alliances first and
  // the members second.
  Ranking& ranking(int type) { return rankings_[type - 1]; }

  void initList(int type, double pitch);
  void initHeadings();
  void updateTabBtn(int type);
  void reload(int type);
  void updateRank();
  void sMsgTaskRankInfoBack(bool hasMore);

  int curType = ALLIANCE;
  Ranking rankings_[2] = {
      {"btn_alliance", "common_text_1153", "node_title_alliance", "Top_Size_ScrollView_alliance"},
      {"btn_player", "common_text_3572", "node_title_user", "Top_Size_ScrollView_rank"}};
  Handle<pageNotice> notice_;
};

VIEW_CLASS(allianceTaskRankingsView);
VIEW_SAMPLE(allianceTaskRankingsView, [] { return Args{}; });
VIEW_PHASE(allianceTaskRankingsView, begins, [] {
  using namespace gMobilizationActivityStatus;
  for (int status : {ACTIVITY_PREPAREING, ACTIVITY_OPEN})
    module<playerMobilizationCtrl>().setState(status);
  return Args{};
});

namespace {

constexpr double kWidth = 640, kAlliancePitch = 120, kPlayerPitch = 122;
constexpr Color kChosen{255, 200, 165}, kOther{80, 80, 80};

}  // namespace

void allianceTaskRankingsView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_3571"));
  initHeadings();
  for (int type : {ALLIANCE, PLAYER}) {
    Button& tab = node().at<Button>(ranking(type).tab);
    tab.setTitle(i18n(ranking(type).title));
    VornDAutoSizeButtonText(&tab, Size{234, 41});
    bindClick(tab, [this, type] { updateTabBtn(type); });
  }
  // Both lists and the notice must exist before updateTabBtn at the end, which fills a list and
  // may send a request whose answer uses the notice.
  initList(ALLIANCE, kAlliancePitch);
  initList(PLAYER, kPlayerPitch);
  notice_ = createView<pageNotice>(node().find("Text_notice"));
  notice_->watch(node().at<ScrollView>(ranking(ALLIANCE).list), [this] {
    // Asks for the page after the rows already held: with 20 rows loaded, the request starts at
    // 21. The count is read at the time of the call, so it follows each reload.
    return module<playerMobilizationCtrl>().reqGroupRankInfo(ranking(ALLIANCE).rows.size() + 1);
  });
  Button& award = node().at<Button>("Button_award");
  award.setTitle(i18n("common_text_2194"));
  VornDAutoSizeButtonText(&award, Size{130, 50});
  bindClick(award, [] { openPanel("allianceTaskGroupRankView"); });
  updateTabBtn(ALLIANCE);
}

void allianceTaskRankingsView::initHeadings() {
  for (const Ranking& ranking : rankings_) {
    Node& heading = node().at(ranking.heading);
    setChildText(heading, "Text_rank_title", i18n("common_text_3154"));
    setChildText(heading, "Text_name_title", i18n("common_text_3155"));
    setChildText(heading, "Text_score_title", i18n("common_text_3156"));
  }
}

void allianceTaskRankingsView::initList(int type, double pitch) {
  Handle<pagedList>& lines = ranking(type).lines;
  lines = createView<pagedList>(node().find(ranking(type).list));
  // Only the alliance list leaves room at its foot for the notice, as only that list loads more
  // pages.
  lines->init(
      {.row = {kWidth, pitch},
       .head = type == ALLIANCE ? 10. : 5.,
       .foot = type == ALLIANCE ? pageNotice::kRoom : 0},
      [](int) { return createView<allianceTaskRankingsSingle>().node(); },
      [this, type](int index, Node& row) {
        row.as<allianceTaskRankingsSingle>().init(ranking(type).rows[index + 1].table(), index + 1,
                                                  type);
      });
}

void allianceTaskRankingsView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_RANK_INFO_BACK",
                  [this](const Table& m) { sMsgTaskRankInfoBack(m["hasMore"].isTrue()); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_USER_INFO_BACK", [this](const Table&) {
    if (curType == PLAYER) reload(PLAYER);
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [](const Table& m) {
    // Other requests for alliance details are answered by the same message. Only those tagged by a
    // row of this page open the panel.
    if (m["clientData"]["from"] != "allianceTaskRankingsView") return;
    const Alliance alliance = m["alliance"];
    openPanel("allianceInfoView", {alliance, alliance.property().sourceKid()});
  });
}

// Rows are laid out whenever their tab opens, so an answer for the other tab needs no update here.
void allianceTaskRankingsView::sMsgTaskRankInfoBack(bool hasMore) {
  // The notice is told even while the members' tab is open, since it follows the alliance list
  // whichever tab is shown.
  notice_->answered(hasMore);
  if (curType == ALLIANCE) reload(ALLIANCE);
}

void allianceTaskRankingsView::updateTabBtn(int type) {
  curType = type;
  const bool isAlliance = type == ALLIANCE;
  for (int each : {ALLIANCE, PLAYER}) {
    const bool isChosen = each == type;
    Button& tab = node().at<Button>(ranking(each).tab);
    // The chosen tab is disabled, so tapping it again does not reload its list.
    tab.setEnabled(!isChosen);
    tab.setTitleColor(isChosen ? kChosen : kOther);
    node().at(ranking(each).heading).setVisible(isChosen);
    node().at(ranking(each).list).setVisible(isChosen);
  }
  node().at("Button_award").setVisible(isAlliance);
  reload(type);
  // The exchange returns the old flag and sets it in one step, so each tab sends its first request
  // once in the life of the page. Returning to a tab shows what the controller holds by then.
  if (!std::exchange(ranking(type).requestFlag, true))
    awaitContents(*this, node().at(ranking(type).list), [isAlliance] {
      playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
      return isAlliance ? mobilization.reqGroupRankInfo(1) : mobilization.reqRankInfo();
    });
}

void allianceTaskRankingsView::reload(int type) {
  const playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  const Table info =
      type == ALLIANCE ? mobilization.getGroupRankInfo() : mobilization.getAllianceRankInfo();
  // The rows must be replaced before show, because the list fills its lines from them.
  ranking(type).rows = info["rankdata"].table();
  ranking(type).own = info["currank"].integer();
  ranking(type).lines->show(ranking(type).rows.size());
  // The alliance list is left out because it is also reloaded after each further page, where a
  // jump would take the player away from the rows they had reached.
  if (type == PLAYER) node().at<ScrollView>(ranking(type).list).jumpToTop();
  updateRank();
}

// Shows the rank for the open tab. A rank of 0 means none and gets a text of its own.
void allianceTaskRankingsView::updateRank() {
  const int own = ranking(curType).own;
  const char* key = curType == ALLIANCE ? "common_text_3574" : "common_text_825";
  setChildText(node(), "Text_rank", own ? i18n(key, {{"rank", own}}) : i18n("common_text_827"));
}
