/*
 * Fills one set of nodes with either of two rankings, chosen by curType. setCurType builds the
 * list for that kind and sends the request; the answer arrives later as a message, and reload
 * copies its rows into rows_, from which the list's cells are filled. The ranking of alliances
 * grows by further requests from notice_, while the members come in one answer. The same answers
 * also carry the rank and score for the player's own row below the list.
 */
#include "app/game/alliance/mobilization/allianceRankView.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/alliance/mobilization/allianceTaskRankingsSingle.h"
#include "app/game/alliance/mobilization/allianceTaskRewardView.h"
#include "app/game/alliance/mobilization/mobilizationShare.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/awaitContents.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

VIEW_CLASS(allianceRankView, .isPart = true);
VIEW_SAMPLE(allianceRankView, [] { return Args{gMobilizationRankType::ALLIANCE}; });
VIEW_PHASE(allianceRankView, members, [] { return Args{gMobilizationRankType::PLAYER}; });
VIEW_PHASE(allianceRankView, begins, [] {
  using namespace gMobilizationActivityStatus;
  // Sets the two states in this order before the view is created, so that it starts just after the
  // step from preparation to open.
  for (int status : {ACTIVITY_PREPAREING, ACTIVITY_OPEN})
    module<playerMobilizationCtrl>().setState(status);
  return Args{gMobilizationRankType::ALLIANCE};
});

namespace {

constexpr Size kRow{640, 70};
// kTopScale applies only in the second edition, kFlagScale only outside it.
constexpr double kTopScale = 0.8, kFlagScale = 0.25;
constexpr double kScoreSize = 21, kNoScoreSize = 20;
// The x of the score of the player's alliance, and of the text that replaces a score of 0.
constexpr double kScoreX = 600, kNoScoreX = 615;

}  // namespace

bool allianceRankView::isOfAlliances() const { return curType == gMobilizationRankType::ALLIANCE; }

void allianceRankView::ctor(const Args&) {
  node().setTouchEnabled(false);  // leaves taps to the main screen's tabs above
  for (auto [label, key] : {std::pair{"Text_rank", "common_text_2193"},
                            {"Text_titlName", "common_text_2037"},
                            {"Text_point", "common_text_1764"}})
    setChildText(node(), label, i18n(key));
  // The text and image for an empty ranking stay hidden until an answer arrives without rows;
  // reload shows them then.
  for (const char* name : {"Text_tip", "Image_20"}) node().at(name).setVisible(false);
  // curType is read at the tap, not here, since setCurType runs only after the constructor.
  bindClick(node().at("btnRewar"), [this] {
    auto rewards = VornDCreatePanel("allianceTaskRewardView").as<allianceTaskRewardView>();
    rewards->setTouchBtn(curType);
    rewards->show();
  });
}

// Sets curType before anything else, because the spacing, the cells and the request all depend on
// it.
void allianceRankView::setCurType(int type) {
  curType = type;
  lines_ = createView<pagedList>(list_.get());
  lines_->init(
      {.row = kRow,
       .head = isOfAlliances() ? 10. : 5.,
       .foot = isOfAlliances() ? pageNotice::kRoom : 0},
      [](int) {
        return createView<allianceTaskRankingsSingle>(ViewTarget("allianceRankSingle")).node();
      },
      [this](int index, Node& row) {
        // The list counts from 0 but rows_ from 1: index 0 reads rows_[1] and is passed on as
        // place 1.
        row.as<allianceTaskRankingsSingle>().init(rows_[index + 1].table(), index + 1, curType);
      });
  node().at("Text_notice").setVisible(isOfAlliances());
  if (isOfAlliances()) {
    // Must exist before the request goes out: sMsgTaskRankInfoBack uses notice_ without checking
    // it. The members' ranking has no notice, and its answers never reach that method.
    notice_ = createView<pageNotice>(node().find("Text_notice"));
    notice_->watch(*list_, [this] {
      // Asks for the rows after those already held: with 20 rows the next request starts at 21.
      // This counts on getGroupRankInfo returning the earlier pages too, since reload replaces
      // rows_ as a whole.
      return module<playerMobilizationCtrl>().reqGroupRankInfo(rows_.size() + 1);
    });
  }
  requestData();
}

void allianceRankView::requestData() {
  awaitContents(*this, *list_, [this] {
    playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
    return isOfAlliances() ? mobilization.reqGroupRankInfo(1) : mobilization.reqRankInfo();
  });
  // The own row has one layout for each kind, and exactly one of them is visible.
  own_->at("node_alliance").setVisible(isOfAlliances());
  own_->at("node_user").setVisible(!isOfAlliances());
  Button& rewards = node().at<Button>("btnRewar");
  rewards.setTitle(i18n(isOfAlliances() ? "event_quest_rank_4" : "alliance_task_main_7"));
  VornDAutoSizeButtonText(&rewards, Size{140, 50});
  setChildText(node(), "textRewar",
               i18n(isOfAlliances() ? "event_quest_rank_2" : "alliance_task_text_04"));
}

// ---- answers

void allianceRankView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_RANK_INFO_BACK", [this](const Table& message) {
    // Both kinds of this view listen to both ranking messages, so each handler checks the kind;
    // otherwise one ranking's answer would fill the other's list.
    if (isOfAlliances()) sMsgTaskRankInfoBack(message["hasMore"].isTrue());
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_USER_INFO_BACK", [this](const Table&) {
    if (isOfAlliances()) return;
    reload(module<playerMobilizationCtrl>().getAllianceRankInfo(), "alliance_task_main_8");
    // The members are replaced as a whole, so the list starts from the top again. Further pages of
    // alliances don't jump, or the player would lose the place.
    list_->jumpToTop();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [](const Table& message) {
    // The rows are shared with the older screen, allianceTaskRankingsView, and send its name.
    const Value from = message["clientData"]["from"];
    // Other requests for an alliance's details are answered with the same message. Without this
    // check their answers would open the panel too.
    if (from != "allianceRankView" && from != "allianceTaskRankingsView") return;
    const Alliance alliance = message["alliance"];
    openPanel("allianceInfoView", {alliance, alliance.property().sourceKid()});
  });
}

// `hasMore` means that the answer brought further rows. An answer without them changes nothing,
// except the first: then the list is empty and shows a text instead.
void allianceRankView::sMsgTaskRankInfoBack(bool hasMore) {
  notice_->answered(hasMore);
  if (hasMore || !isAnswered_)
    reload(module<playerMobilizationCtrl>().getGroupRankInfo(), "alliance_task_main_9");
  isAnswered_ = true;
}

void allianceRankView::reload(const Table& ranking, const char* emptyText) {
  // Has to come before lines_->show, because the cells read rows_ when they are filled.
  rows_ = ranking["rankdata"].table();
  if (rows_.isEmpty()) {
    setChildText(node(), "Text_tip", i18n(emptyText));
    for (const char* name : {"Text_tip", "Image_20"}) node().at(name).setVisible(true);
  }
  lines_->show(rows_.size());
  const int rank = ranking["currank"].integer();
  const double score = ranking["score"].num();
  // Only the alliance's score is rounded down. A score of 0.4 thus becomes 0, and the row shows
  // the text for no score instead of a number.
  isOfAlliances() ? setMyAllianceRankInfo(rank, std::floor(score)) : setMySelfRankInfo(rank, score);
}

// ---- the player's own row

void allianceRankView::setMyAllianceRankInfo(int rank, double score) {
  Node& row = own_->at("node_alliance");
  Node& flag = row.at("Node_flag");
  // This runs again with each page that arrives, so the old flag has to go first or the flags
  // would pile up.
  flag.removeAllChildren();
  flag.addChild(allianceDesRead::createSmallFlag());
  flag.setScale(gzym() ? 1 : kFlagScale);
  Text &name = row.at<Text>("Text_name"), &points = row.at<Text>("Text_score");
  // With no alliance the name is left as it was, while score and badge are still updated.
  if (auto alliance = module<allianceMgr>().getAlliance()) {
    name.setDirectionMark(TextDirectionMark::None);
    name.setText(
        mailFunctions::getWrappedName(alliance->property().abbr(), alliance->property().name()) +
        "#" + Value(module<lordInfoCtrl>().getMapSourceKid()).text());
  }
  points.setText(score != 0 ? thousandsText(score) : i18n("common_text_3404"));
  points.setFontSize(score != 0 ? kScoreSize : kNoScoreSize);
  // In a mirrored layout x is counted to the left, so 600 becomes -600. The second edition keeps
  // the position from its own layout.
  if (!gzym()) points.setX((VornDFIsRA() ? -1 : 1) * (score != 0 ? kScoreX : kNoScoreX));
  showBadge(row, rank);
}

void allianceRankView::setMySelfRankInfo(int rank, double score) {
  Node& row = own_->at("node_user");
  setChildText(row, "Text_name", module<lordInfoCtrl>().getBaseInfo().nickName());
  setChildText(row, "Text_score", thousandsText(score));
  setChildText(row, "Text_Proportion", mobilizationShareText(score));
  // Unlike the alliance's row, this one hides the badge when there is no rank.
  row.at("Image_rank_bg").setVisible(rank != 0);
  showBadge(row, rank);
}

// Rank 0 means not ranked. It also passes the test for the top ranks, as long as RANK_TOP_SPECIAL
// isn't negative, so the number 0 stays hidden and the text for no rank appears instead.
void allianceRankView::showBadge(Node& row, int rank) {
  const bool isRanked = rank != 0, isTop = rank <= RANK_TOP_SPECIAL;
  Node& badge = row.at("Image_rank_bg");
  if (isRanked) badge.showFrame(rankMedal(rank));
  // Sets the scale in both cases, since a later answer can move the row out of the top ranks.
  badge.setScale(gzym() && isTop ? kTopScale : 1);
  row.at("text_rank_index").setVisible(!isTop);
  setChildText(row, "text_rank_index", std::to_string(rank));
  setChildText(row, "text_rank_index_des", isRanked ? "" : i18n("common_text_827"));
}
