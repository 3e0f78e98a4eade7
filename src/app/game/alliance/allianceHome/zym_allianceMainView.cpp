// The second edition: the menu is a grid of tiles with the log's newest line above it, and three
// buttons show how the alliance does in its wars.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceHome/allianceMainView.h"
#include "app/game/alliance/allianceHome/zym_allianceLogSingle.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/base/tellLoss.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

// A wide tile spans two ordinary tiles and the gap between them: 300 + 5 + 300 = 605.
constexpr Size kWideTile{605, 117}, kTile{300, 109};
constexpr double kHintAbove = 35;
constexpr std::string_view kLeagueName[] = {"common_text_3611", "common_text_3612",
                                            "common_text_3613", "common_text_3614"};

// Returns the ALLIANCE_MAIN_MENU_TYPE of the entry to which the guide gives this name.
int menuTypeOfGuide(std::string_view itemName) {
  namespace Menu = ALLIANCE_MAIN_MENU_TYPE;
  if (itemName == "allianceDonate") return Menu::SCIENCE;
  if (itemName == "allianceTreasure") return Menu::STOREHOUSE;
  if (itemName == "allianceStore") return Menu::STORE;
  if (itemName == "allianceHelp") return Menu::HELP;
  if (itemName == "allianceBuilding") return Menu::BUILD;
  // 0 means that the name belongs to no menu entry; gameGuide_getTarget then leaves the search to
  // the base panel.
  return 0;
}

// The grid and the guide's search both take their order from this list, so a place found in it is
// also the tile's place in the grid.
Table menuTypeList() {
  Table list;
  for (const AllianceMenuEntry& entry : allianceMenu()) list.push(entry.menuType);
  return list;
}

// Shows either the menu or the log in the same screen. openLogScroll is the one switch between
// them, and taps on the newest line, on the close button and in the log itself all lead to it.
class zym_allianceMainView : public allianceMainView {
 public:
  void ctor(const Args&) override;
  void onMessageListener() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

 protected:
  void refreshAllianceData() override;
  void refreshFlag() override;

 private:
  void makeGrid();
  Node* getMenuBtnAndJudgePos(int menuType);
  void showNewestLog();
  void openLogScroll(bool isOpen);

  // ---- the buttons at the top
  void makeFunctionButtons();
  int competitionLevel() const;
  void showHint(const char* anchor, const std::string& first, const std::string& second);

  Child<ScrollView> grid_{this, "Size_ScrollView_menu"};
  Child<Node> logFoot_{this, "Node_bottom_log"};
  Child<Node> logBackground_{this, "Image_Log_Bg"};
  Child<Node> hint_{this, "Top_Size_Touch"};
  Handle<zym_allianceLogSingle> newestLog_;
  // Kept after makeGrid so that the guide can scroll to a tile and find its node.
  Handle<commonLayout> layout_;
  int league_ = 1;  // the alliance's league in the mobilization
};
VIEW_OVERLAY(allianceMainView);

// Builds the whole screen without calling the base constructor, so set-up needed from there must
// be repeated here. The log and the newest line must exist before openLogScroll, which shows and
// hides both.
void zym_allianceMainView::ctor(const Args&) {
  setTitle();
  scroll_ = VornDGetExtendChildFromCCSByName(
                &node(), "CCS_allianceMainScroll_scroll",
                {.isFitted = true, .assertExist = true, .designHeight = 1136})
                .as<allianceMainScroll>();
  scroll_->setHandle([this](bool isOpen) { openLogScroll(isOpen); });
  newestLog_ = extendedChild<zym_allianceLogSingle>(*this, "CCS_allianceLogSingle");
  // The alliance's notice fills the line until a log message brings a newer entry.
  newestLog_->initData({allianceNoticeEntry()});
  newestLog_->setMainLogHandle([this](bool isOpen) { openLogScroll(isOpen); });
  newestLog_->showTranlateBtn(false);
  bindClick(node().at("Button_log_close"), [this] { openLogScroll(false); });
  openLogScroll(false);
  refreshAllianceData();
  makeGrid();
  makeFunctionButtons();
  bindButtons("allianceNewMemberList");
  const Member me = module<memberMgr>().getOwnMember();
  // The requests come last, after the parts of the screen that show their results have been built.
  module<allianceScience>().reqGetAllianceScience(me.minfo().uid());
  quietly(module<allianceGiftCtrl>().reqInitData());
  quietly(module<allianceQuery>().reqMemberList(module<allianceMgr>().getOwnAid()));
  VornDPlaySound("lick_alliance");
}

void zym_allianceMainView::onMessageListener() {
  allianceMainView::onMessageListener();
  VornDAddMessages(this,
                   {"MESSAGE_ALLIACNE_LOG_ADD_SUCCESS", "MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS"},
                   [this](const Table&) { showNewestLog(); });
}

void zym_allianceMainView::refreshAllianceData() {
  allianceMainView::refreshAllianceData();
  head_.leader->setText(module<allianceMgr>().getAllianceProperty("leaderName").text());
}

void zym_allianceMainView::refreshFlag() {
  // The old flag is removed first, or each refresh would lay another one on top.
  head_.flag->removeAllChildren();
  head_.flag->addChild(allianceDesRead::createFlagNode());
  // Mirrors the flag by taking the size from the vertical scale. Negating the horizontal scale
  // instead would turn the flag back on every second refresh.
  if (VornDFIsRA()) head_.flag->setScaleX(-head_.flag->scaleY());
  allianceDesRead::showPyramidPlayoffsTop3(module<allianceMgr>().getOwnAid(), Ref<Node>(&node()));
}

// ---- the menu

void zym_allianceMainView::makeGrid() {
  Ref<eventTable> menuTypes = make<eventTable>();
  menuTypes->init(menuTypeList());
  // The entry's layout name decides both which layout a cell loads and how large it is. The
  // callbacks hold copies of this function, since they are still needed after makeGrid returns.
  auto layoutOf = [](const Value& menuType) { return allianceMenuEntry(menuType.integer()).name; };
  layout_ = VornDCreateLayout(
      grid_->inner(),
      {.eTable = menuTypes,
       .scroll = grid_.get(),
       .createCell =
           [layoutOf](const CellInfo& info) {
             ViewTarget layout(std::string(layoutOf(info.getData())));
             return createView<allianceMenuSingle>(layout).node();
           },
       .refreshCell =
           [](const CellInfo& info) {
             const int menuType = info.getData().integer();
             // Cells receive the entry's full record, not just its type, as this edition's
             // initData expects.
             info.cell->as<allianceMenuSingle>().initData({allianceMenuEntry(menuType).record()});
           },
       .getCellSize =
           [layoutOf](const Value& menuType) {
             // Must agree with the layout loaded in createCell, or the tile and the space reserved
             // for it would differ in size.
             return layoutOf(menuType) == "allianceMenuLongSingle" ? kWideTile : kTile;
           },
       .getCellKind = [](const Value& menuType) { return menuType.integer(); },
       .start = VornDFIsRA() ? gStartCorner::top_right : gStartCorner::top_left,
       .padding = {.left = 17, .right = 17, .top = 8, .bottom = 8},
       .spacing = {5, 13},
       .mutableCell = true});
}

Node* zym_allianceMainView::gameGuide_getTarget(std::string_view itemName,
                                                const Table& parameters) {
  int menuType = menuTypeOfGuide(itemName);
  return menuType ? getMenuBtnAndJudgePos(menuType)
                  : basePanel::gameGuide_getTarget(itemName, parameters);
}

// Scrolls the tile into view and returns it.
Node* zym_allianceMainView::getMenuBtnAndJudgePos(int menuType) {
  int place = placeOfId(menuTypeList(), menuType);
  if (!place) return nullptr;
  layout_->scrollToIndex(place);
  // Places count from 1, with 0 for an absent entry, while this array counts from 0: place 3 is
  // element 2.
  return layout_->getArrCellData()[std::size_t(place - 1)].cell;
}

// ---- the log

void zym_allianceMainView::showNewestLog() {
  List<AllianceLogEntry> entries = allianceLogEntries();
  // Entry 1 is the newest. With an empty log, the line keeps what it already shows.
  if (entries.size() > 0) newestLog_->initData({entries[1]});
}

void zym_allianceMainView::openLogScroll(bool isOpen) {
  // Refills the log before it becomes visible, so it opens at the top with current entries.
  if (isOpen) scroll_->showLog();
  scroll_->node().setVisible(isOpen);
  logFoot_->setVisible(isOpen);
  // The newest line, its background and the grid are visible exactly when the log is not.
  newestLog_->node().setVisible(!isOpen);
  logBackground_->setVisible(!isOpen);
  grid_->setVisible(!isOpen);
}

// ---- the buttons at the top

void zym_allianceMainView::makeFunctionButtons() {
  std::optional<CompetitionTier> tier =
      allianceCompetitionRead::getAllianceRank(competitionLevel());
  // A level without a tier of its own gets the highest tier, so there is a picture to show.
  if (!tier) tier = allianceCompetitionRead::getMaxAllianceRank();
  node().at("Image_Fun1").showFrame(tier->rankImage());
  bindClick(node().at("Button_Fun1"), [this] {
    // The level is read again at each tap, so the name follows data that arrived after the button
    // was made.
    showHint("Node_Fun1", i18n("showdown_tips_157"),
             allianceCompetitionRead::getRankNameAndColor(competitionLevel()).name);
  });

  // The mobilization's data are about the alliance for which the player took part, which they may
  // have left since.
  const playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  std::optional<Table> reached = mobilization.getAllianceMobiInfo();
  const bool isOwn =
      mobilization.getOriginAlliance()["aid"].num() == double(module<allianceMgr>().getOwnAid());
  // If the player's present alliance is in the same group as the one for which they took part, both
  // are in the same league.
  const bool isInGroup = mobilization.getGroupRankInfo()["currank"].num() > 0;
  // For the player's own alliance the new league counts, otherwise the league recorded under
  // "matchlev". Without mobilization data the value stays empty.
  const Value league = !reached ? Value() : (*reached)[isOwn ? "newmatchlev" : "matchlev"];
  // An alliance that is neither the player's original one nor in its group counts as league 1. The
  // clamp keeps the value within 1 to 4, so that `league_ - 1` is a valid index into kLeagueName;
  // a 6 would become 4.
  league_ = isOwn || isInGroup ? std::clamp(league.integer(), 1, 4) : 1;
  node().at("Image_Fun2").showFrame(mobilizationltCtrl::getMobilizationIconByLv(league_));
  bindClick(node().at("Button_Fun2"), [this] {
    showHint("Node_Fun2", i18n("showdown_tips_158"), i18n(kLeagueName[league_ - 1]));
  });

  bindClick(node().at("Button_Fun3"), [] { openPanel("pyramidBattleHistoryView"); });
  hint_->setVisible(false);
  // The tap that hides the bubble also reaches whatever lies beneath, so the player needn't tap
  // twice.
  hint_->setSwallowsTouches(false);
  bindClick(*hint_, [this] { hint_->setVisible(false); });
}

// Falls back to level 1 when there is no competition data, or when the data has no level.
int zym_allianceMainView::competitionLevel() const {
  std::optional<Table> data = module<allianceCompetitionCtrl>().getACAllianceData();
  return data ? (*data)["level"].integer(1) : 1;
}

// Shows a bubble with two texts above the node named `anchor`, until the next tap.
void zym_allianceMainView::showHint(const char* anchor, const std::string& first,
                                    const std::string& second) {
  hint_->setVisible(true);
  setChildText(*hint_, "Text_hint1", first);
  setChildText(*hint_, "Text_hint2", second);
  Node& bubble = hint_->at("Panel_Hint");
  // The anchor and the bubble may have different parents, so the point 35 above the anchor goes
  // through world coordinates into those of the bubble's parent.
  Point above = node().at(anchor).toWorldFromAnchor({0, kHintAbove});
  bubble.setPosition(bubble.parent()->toNode(above));
}

}  // namespace
