/*
 * Shows the points of a battle: both camps at the top, a scrolling list of fighters that unfold
 * when tapped, and the player's own line. The constructor draws the camps, starts the countdown
 * and asks for the fighters; their answer runs initData(), which rebuilds entries_, and then
 * initView(), which hands the list new slots. Rows are filled from entries_ by index, and a tap
 * flips a flag there before the slots are worked out again. Watchers get the same board without
 * the button to leave and the panel at the bottom.
 */
#include "app/game/wars/pyramidWar/pyramidBattleFieldIntegral.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/world/mapQuestions.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"

VIEW_CLASS(pyramidBattleFieldIntegral);
VIEW_CLASS(PyramidBattleFieldIntegralSingle, .isPart = true);

namespace {

// The list is this much taller for watchers, who have no row of their own below it.
constexpr double kWatchersRoom = 170;

// The look of a row, folded or unfolded.
struct FoldLook {
  Size size;
  double upper, lower, arrow, divider;
};

// Unfolding grows a row by 56, or by 55 in gzym(), and raises the upper half by as much: 95 - 50
// and 151 - 106 are both 45. The upper half thus keeps its distance from the row's top, and the
// lower one gets the room beneath.
FoldLook foldLook(bool isUnfolded) {
  const double arrow = isUnfolded ? 90 : gzym() && VornDFIsRA() ? 180 : 0;
  if (!gzym())
    return isUnfolded ? FoldLook{{640, 151}, 106, 63, arrow, 0}
                      : FoldLook{{640, 95}, 50, 0, arrow, 0};
  return isUnfolded ? FoldLook{{551, 140}, 55, 0, arrow, 12} : FoldLook{{551, 85}, 0, 0, arrow, 2};
}

// Starts a battle in which the player's alliance is fighting.
void beginSample() {
  const pyramidWarCtrl& war = module<pyramidWarCtrl>();
  module<pyramidWarCtrl>().setState(gRegularSeasonState::WAIT_APPLY_NEXT,
                                    gRegularSeasonAllianceState::RUNNING);
  // The board looks up the war and its fighters by this number, so it has to be set before the
  // view is made.
  worldMapDefine::currentMapKindomID = allianceWarCtrl::kingdomOf(war.battleNumber());
}

}  // namespace

VIEW_SAMPLE(pyramidBattleFieldIntegral, [] {
  beginSample();
  module<pyramidWarCtrl>().pyramidwarEnterReq();
  return Args{};
});
VIEW_PHASE(pyramidBattleFieldIntegral, watching, [] {
  beginSample();
  return Args{};
});

// Ranks up to RANK_TOP_SPECIAL show the medal alone; later ones show the number as well. The
// list's rows and the player's own line share this.
void showBattleRank(Node& medal, Text& number, int rank) {
  const bool isTop = rank <= RANK_TOP_SPECIAL;
  medal.showFrame(rankMedal(rank, false));
  number.setVisible(!isTop);
  number.setText(std::to_string(rank));
}

// ---- a row

void PyramidBattleFieldIntegralSingle::ctor(const Args&) {
  node().at("Image_isMe").setVisible(false);
  // Bound once; tapped_ is looked up at the tap, so a reused row calls what it was given last.
  bindCellTap(node(), own([this] { tapped_(); }));
}

// Takes the height from the same table as changeMode(), so the slot worked out by refreshTable()
// fits the row.
double PyramidBattleFieldIntegralSingle::heightOf(bool isUnfolded) {
  return foldLook(isUnfolded).size.height;
}

void PyramidBattleFieldIntegralSingle::initData(const FighterPoints& fighter, int rank) {
  if (!gzym()) showBattleRank(node().at("Sprite_rank"), node().at<Text>("Text_rank"), rank);
  const bool isRed = fighter.camp() == gAllianceWarCampType::red;
  const char* ground =
      isRed ? "blazingbattlefield_bg_hongsefang.png" : "blazingbattlefield_bg_langsefang.png";
  (gzym() ? node().at("Image_upPanel_BG") : *upper_).showFrame(resbw(ground));
  VornDGetHeadFromManager(&node().at("Image_head"), fighter.iconID(), fighter.avatar(), false,
                          fighter.uid());
  setChildText(node(), "Text_itemName",
               i18n("common_text_186", {{"abbr", fighter.abbr()}, {"name", fighter.nickName()}}));
  setChildText(node(), "Text_force", thousandsText(fighter.fc()));
  // Rounded up, so a fraction counts as a full point: 12.1 becomes 13.
  setChildText(node(), "Text_honour", numberText(std::ceil(fighter.points())));
  const Table value = inColor(gzym() ? "#2E1B0D" : "#ffc000"),
              rest = inColor(gzym() ? "#2E1B0D" : "#afafaf");
  setChildText(node(), "Text_occupy",
               i18n_html("common_text_3350", {{"num", fighter.occupyCount()}},
                         {{"num", value}, {"__default", rest}}));
  setChildText(node(), "Text_kill",
               i18n_html("common_text_3349", {{"power", thousandsText(fighter.killFc())}},
                         {{"power", value}, {"__default", rest}}));
}

// Any word other than unfold folds the row.
void PyramidBattleFieldIntegralSingle::changeMode(std::string_view state) {
  const bool isUnfolded = state == "unfold";
  const FoldLook look = foldLook(isUnfolded);
  node().setSize(look.size);
  upper_->setY(look.upper);
  lower_->setVisible(isUnfolded);
  if (isUnfolded) lower_->setY(look.lower);
  node().at("Image_arr").setRotation(look.arrow);
  if (gzym()) node().at("zym_common_fgx2_42").setY(look.divider);
}

// ---- the board

void pyramidBattleFieldIntegral::ctor(const Args&) {
  showTitle(*this, i18n("common_text_3135"));
  template_->setVisible(false);
  Button &leave = node().at<Button>("Button_exit"), &price = node().at<Button>("Button_price");
  leave.setTitle(i18n("common_text_3351"));
  price.setTitle(i18n("common_text_2078"));
  for (const char* heading : {"Text_integralTip", "Text_total_tip"})
    setChildText(node(), heading, i18n("common_text_1764"));
  node().at("Node_head_my").setVisible(false);
  node().at("Sprite_my_rank").setVisible(false);
  bindClick(leave, own([this] { btnExitClick(); }));
  bindClick(price, [] { openPanel("pyramidBattlePriceView"); });
  bindClick(node().at("Button_help"),
            [] { userSDKManager::showFAQSection(userSDKManager::FAQSectionType::PYRAMID_BATTLE); });

  // Settled before initTopView(), which picks the camps' names by it.
  isWatching_ = VornDIsWatchingPyramidBattle();
  if (isWatching_) {
    leave.setVisible(false);
    price.setX(price.parent()->toNode({Stage::get().display().width / 2, 0}).x);
    node().at("Bottom_Node_panel").setVisible(false);
    // Done before the rows exist, because refreshTable() works from the height of the list.
    list_->setSize(list_->width(), list_->height() + kWatchersRoom);
  }
  initTopView();
  initTimer();
  req4Info("all");
}

void pyramidBattleFieldIntegral::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_FIELDINTEGRAL",
                  [this](const Table& m) { initData(m); });
  VornDAddMessage(this, "MESSAGE_UI_PYRAMID_REQ_EXIT_RSP",
                  [this](const Table&) { VornDCloseLoading(this); });
}

Node* pyramidBattleFieldIntegral::gameGuide_getTarget(std::string_view itemName,
                                                      const Table& parameters) {
  // There is no first row until the first answer has created the list.
  if (itemName == "firstSingle") return rows_ ? rows_->row(0) : nullptr;
  return basePanel::gameGuide_getTarget(itemName, parameters);
}

// Shows both camps above the list. Red is the south, blue the north.
void pyramidBattleFieldIntegral::initTopView() {
  const KingdomWar war = module<allianceWarCtrl>().getWarData(worldMapDefine::currentMapKindomID);
  // Indexed by camp, 1 and 2, with entry 0 unused; the loop skips other camps, which could reach
  // outside the array.
  double points[3] = {};
  for (const Value& building : module<kingdomMapCtrl>().getAllianceWarBuildings().values()) {
    const int camp = building["allianceWarCamp"].integer();
    if (camp < 1 || camp > 2 || !building["finishOccupy"].isTrue()) continue;
    const auto gives = allianceWarltCtrl::getAllianceWarBuildingById(building["id"]);
    points[camp] += gives.continueOccupyPoints();
    // For this type the parameter is points as well: a building with 10 lasting points and a
    // parameter of 5 adds 15, one of another type adds 10.
    if (gives.actionType() == gAllianceWarBuildingActionType::alliancePoints)
      points[camp] += gives.actionParam();
  }
  struct Side {
    int camp;
    const char *score, *name, *add, *watched;
  };
  for (const Side& side : {Side{gAllianceWarCampType::red, "Text_score_red", "Text_name_red",
                                "Text_add_red", "new_battlefield_des_58"},
                           Side{gAllianceWarCampType::blue, "Text_score_blue", "Text_name_blue",
                                "Text_add_blue", "new_battlefield_des_59"}}) {
    // A camp missing from the war's data is shown with the default values of WarCamp.
    const WarCamp camp = war.camp(side.camp).value_or(WarCamp());
    const bool isOwn = camp.aid() == module<allianceMgr>().getOwnAid();
    setChildText(node(), side.score, numberText(camp.points()));
    setChildText(node(), side.name,
                 i18n(isWatching_ ? side.watched
                      : isOwn     ? "common_text_3139"
                                  : "new_battlefield_title_10"));
    setChildText(node(), side.add, i18n("common_text_4529", {{"point", points[side.camp]}}));
  }
}

// Counts down to the end of the battle, even if it hasn't begun yet.
void pyramidBattleFieldIntegral::initTimer() {
  double left = module<kingdomMapCtrl>().getPyramidWarStatusTime();
  if (left <= 0) return closePanel();
  const KingdomWar war = module<allianceWarCtrl>().getWarData(worldMapDefine::currentMapKindomID);
  // Before the battle the status time runs to its start, so the battle's whole length is added:
  // 300 left to wait and a battle of 3600 give 3900.
  if (war.warStatus() != gKingdomWarStatusType::inWar) left += war.warMaxTime();
  VornDCreateTimerLabel(node().at("Text_time"))->beginTime(left);
}

// ---- fighters

void pyramidBattleFieldIntegral::req4Info(std::string_view area) {
  // The loading sign is taken away by initData() when the fighters arrive.
  VornDCreatrNewLoading(this);
  // The word south gives true and false, north gives false and true, and another word such as all
  // gives true twice. The flags are worked out now, so the stored function doesn't hold on to
  // area, whose text may be gone when it runs.
  keepAsking(*this, [isSouth = area != "north", isNorth = area != "south"] {
    return module<allianceWarCtrl>().getPersonalPointsList(worldMapDefine::currentMapKindomID,
                                                           isSouth, isNorth);
  });
}

void pyramidBattleFieldIntegral::initData(const Table& message) {
  VornDCloseLoading(this);
  // Drops the flags of the old entries too, so which rows were unfolded is forgotten.
  entries_.clear();
  for (const Value& fighter : message["retdate"].table().values()) entries_.push_back({fighter});
  // A fighter facing an empty list gets an entry of their own, in the red camp, which then counts
  // as rank 1 and is found by initView() for the own line. A watcher keeps the empty list.
  if (entries_.empty() && !isWatching_) {
    const LordInfo lord = module<lordInfoCtrl>().getLordInfo();
    entries_.push_back({Table{{"uid", ownUid()},
                              {"nickName", lord.base().nickName()},
                              {"abbr", lord.abbr()},
                              {"fc", lord.fcInfo().totalFc()},
                              {"camp", gAllianceWarCampType::red}}});
  }
  initView();
}

void pyramidBattleFieldIntegral::initView() {
  if (!rows_) {
    // Both functions outlive this call, and the second reads entries_ by index when it runs, so
    // the one list serves later answers too.
    rows_ = make<WindowedList>(
        *list_,
        [this](int) {
          Ref<Node> row = template_->clone();
          row->setVisible(true);
          row->setAnchor(0, 0);
          createView<PyramidBattleFieldIntegralSingle>(row);
          return row;
        },
        [this](int index, Node& row) {
          auto& single = row.as<PyramidBattleFieldIntegralSingle>();
          const Entry& entry = entries_[std::size_t(index)];
          // The rank is the place in the answer, whose order is kept.
          single.initData(entry.fighter, index + 1);
          // Set on every fill, since a reused row may still have the other look.
          single.changeMode(entry.isUnfolded ? "unfold" : "fold");
          single.setCallBack([this, index] { singleClcik(index); });
        });
  }
  rows_->setSlots(refreshTable());
  list_->jumpToTop();
  // If the player isn't among the entries, the own line stays as it was.
  const auto mine = std::ranges::find_if(
      entries_, [](const Entry& entry) { return entry.fighter.uid() == ownUid(); });
  if (mine != entries_.end()) showMine(mine->fighter, int(mine - entries_.begin()) + 1);
}

// Returns the positions of the rows from the top down, with the current height of each.
std::vector<RowSlot> pyramidBattleFieldIntegral::refreshTable() {
  auto heightOf = [](const Entry& entry) {
    return PyramidBattleFieldIntegralSingle::heightOf(entry.isUnfolded);
  };
  double height = 0;
  for (const Entry& entry : entries_) height += heightOf(entry);
  // With few rows the area is still as high as the list, so they start at its top and not further
  // down.
  height = std::max(height, list_->height());
  list_->setInnerSize({list_->width(), height});
  const double width = template_->width(), left = (list_->width() - width) / 2;
  std::vector<RowSlot> slots;
  for (const Entry& entry : entries_) {
    // Slots are measured from the bottom left corner, so the height is taken off first. Three
    // folded rows of 95 in a list 600 high stand at 505, 410 and 315; with the second unfolded to
    // 151 they stand at 505, 354 and 259.
    height -= heightOf(entry);
    slots.push_back({{left, height}, {width, heightOf(entry)}});
  }
  return slots;
}

// Folds or unfolds a row. The rows above it don't move.
void pyramidBattleFieldIntegral::singleClcik(int index) {
  Entry& entry = entries_[std::size_t(index)];
  entry.isUnfolded = !entry.isUnfolded;
  // The slots are all worked out anew, as the rows below shift; refill() then has the tapped row
  // filled again, which gives it its new look through changeMode().
  rows_->moveSlots(refreshTable());
  rows_->refill(index);
}

void pyramidBattleFieldIntegral::showMine(const FighterPoints& fighter, int rank) {
  // Hidden since the constructor; from the first answer that holds the player it stays in view.
  node().at("Sprite_my_rank").setVisible(true);
  showMyRank(rank, fighter.camp());
  node().at("Node_head_my").setVisible(true);
  VornDGetHeadFromManager(&node().at("Image_head_my"), fighter.iconID(), fighter.avatar(), false,
                          fighter.uid());
  setChildText(node(), "Text_itemName_my",
               i18n("common_text_186", {{"abbr", fighter.abbr()}, {"name", fighter.nickName()}}));
  setChildText(node(), "Text_force_my", thousandsText(fighter.fc()));
  setChildText(node(), "Text_honour_my", thousandsText(std::ceil(fighter.points())));
}

void pyramidBattleFieldIntegral::showMyRank(int rank, int camp) {
  showBattleRank(node().at("Sprite_my_rank"), node().at<Text>("Text_my_rank"), rank);
  node()
      .at("Image_upPanel_0")
      .setColor(camp == gAllianceWarCampType::red ? Color{77, 33, 31} : Color{33, 50, 77});
}

void pyramidBattleFieldIntegral::btnExitClick() {
  // With such a queue the player can't leave: a tip is shown and no request goes out.
  if (module<kingdomMapCtrl>().isHasMassQueue())
    return void(VornDShowMsgTip(i18n("common_text_3352")));
  VornDShowMsgBox(i18n("new_battlefield_des_44"), i18n("common_text_054"), i18n("common_text_185"),
                  onYes(own([this] {
                    // Stays until MESSAGE_UI_PYRAMID_REQ_EXIT_RSP comes in, whose handler takes it
                    // away.
                    VornDCreatrNewLoading(this);
                    module<kingdomMapCtrl>().reqExitAllianceWar();
                  })));
}
