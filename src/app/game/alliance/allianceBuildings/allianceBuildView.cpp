/*
 * Runs two pages, switched by `page_`, and a stack of foldable rows with one row for each category
 * of buildings. `reload` brings the rows in line with the categories now shown and opens them as
 * `openStates_` says, then `reStack` places them and corrects the scrolling. A tap on a row comes
 * back to `reStack` through the callback that `reload` gives it. Data is requested once in `ctor`,
 * and messages refresh the screen afterwards. The entry points for other screens change
 * `openStates_` first and then call `reload`.
 */
#include "app/game/alliance/allianceBuildings/allianceBuildView.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tipPlacement.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/redPoints.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/game/alliance/allianceBuildings/buildCategories.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/keepAsking.h"
#include "app/state/world/allianceBuild.h"

VIEW_CLASS(allianceBuildView);
VIEW_OPERATION(allianceBuildView, setBuildBuringState);
VIEW_OPERATION(allianceBuildView, setBuildPos);
VIEW_SAMPLE(allianceBuildView, [] { return Args{}; });
VIEW_PHASE(allianceBuildView, buildings, [] { return Args{gAllianceBuildUIListType::MAIN_BUILD}; });
VIEW_PHASE(allianceBuildView, cannons, [] { return Args{gAllianceBuildUIListType::CANNON}; });
VIEW_PHASE(allianceBuildView, mines, [] { return Args{gAllianceBuildUIListType::RESOURCE}; });
VIEW_PHASE(allianceBuildView, gardens, [] { return Args{gAllianceBuildUIListType::ROSE_GUARD}; });
VIEW_PHASE(allianceBuildView, flags, [] { return Args{gAllianceBuildUIListType::FLAG}; });
VIEW_PHASE(allianceBuildView, danger, [] { return Args{gAllianceBuildUIListType::STATE}; });

using namespace gAllianceBuildUIListType;

namespace {

constexpr double kWidth = 640;
constexpr double kOverlap = 30;  // how far a row covers the next one

// `node` names the part of the warehouse that serves both as the button for the explanation and as
// the cell with the numbers.
struct Resource {
  int id;
  const char *node, *name, *des;
};
constexpr Resource kResources[] = {
    {gIDDef::ALLIANCE_FOOD, "Node_food", "AllianceArea_text_88", "AllianceArea_des_88"},
    {gIDDef::ALLIANCE_WOOD, "Node_wood", "AllianceArea_text_89", "AllianceArea_des_89"},
    {gIDDef::ALLIANCE_IRON, "Node_iron", "AllianceArea_text_90", "AllianceArea_des_90"},
    {gIDDef::ALLIANCE_MITHRIL, "Node_mithril", "AllianceArea_text_91", "AllianceArea_des_91"}};

allianceTerritoryAPI& buildings() { return module<allianceTerritoryAPI>(); }

// The second palace can be listed without being on the map, so its presence in the list isn't
// enough and its status is tested too.
bool hasLowPalace() {
  for (const TerritoryBuilding& building : buildings().getAllianceMainBuildingInfo())
    if (building.bid() == gAllianceBuilding::LOW_PALACE &&
        building.status() != gAllianceBuildingWorldState::NONE)
      return true;
  return false;
}

void tellGuide(bool isTerritory) {
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM",
                   {{"step", isTerritory ? gGuideModuleStepCfg_zym::ALLIANCE_TERRITORY
                                         : gGuideModuleStepCfg_zym::ALLIANCE_BUILDING}});
}

}  // namespace

// The territory's panel has to exist before `refreshRedPoints`, which calls into it. `showPage`
// comes last and hides the page that isn't chosen.
void allianceBuildView::ctor(const Args&) {
  showTitle(*this, i18n("AllianceArea_text_11"));
  setChildText(node(), "Text_warehouse", i18n("common_text_3012"));
  territory_ = VornDCreatePanel("allianceTerritoryNode");
  const Node& page = *territory_.node();
  // Places the page by its anchor so that it is centred on its parent and stands on the parent's
  // origin. With a width of 640, an anchor of 0.5 gives x = 0 and an anchor of 0 gives x = -320.
  territory_.node()->setPosition(page.width() * (page.anchor().x - 0.5),
                                 page.height() * page.anchor().y);
  territoryPage_->addChild(territory_.node());
  bindButtons();
  request();
  reload();
  refreshRedPoints();
  showPage();
}

void allianceBuildView::bindButtons() {
  for (const Resource& resource : kResources) {
    Node& button = warehouse_->at(resource.node);
    button.setTag(resource.id);
    // `resource` is copied into the handler. The explanation stays while the finger moves. Any
    // other phase removes it, and only the start of a touch creates a new one, so at most one
    // exists, even when a second button is pressed.
    button.onTouch(own([this, &button, resource](const Touch& touch) {
      if (touch.phase == TouchPhase::Moved) return;
      if (tip_) tip_.node()->removeFromParent();
      tip_ = {};
      if (touch.phase != TouchPhase::Began) return;
      VornDPlaySound();
      tip_ = VornDCreatePanel("commonItemTips");
      tip_->call("customName", {i18n(resource.name)});
      tip_->call("customDes", {i18n(resource.des)});
      VornDFAutoAlignCommonItemTipsEx(&button, button, *tip_);
    }));
  }
  Button& build = node().at<Button>("Button_buildPage");
  Button& territory = node().at<Button>("Button_territoryPage");
  build.setTitle(i18n("common_text_2914"));
  territory.setTitle(i18n("AllianceArea_text_13"));
  bindClick(build, [this] { choosePage(pageTypeBuild); });
  bindClick(territory, [this] { choosePage(pageTypeTerritory); });
  Button& history = node().at<Button>("Button_warehouse");
  history.setTitle(i18n("AllianceArea_text_23"));
  bindClick(history, [] { openPanel("allianceWarehouseUsedHistroyView"); });
  // Looks in Top_Node_help, because the title and the territory's page also have a Button_help.
  bindClick(node().at("Top_Node_help").at("Button_help"), [this] { chooseHelp(); });
}

// The building page leads to a section of the FAQ, and the territory page to a help text within
// the game.
void allianceBuildView::chooseHelp() {
  if (page_ == pageTypeBuild)
    return userSDKManager::showFAQSection(userSDKManager::FAQSectionType::ALLIANCE_BUILD);
  VornDShowHelpMsgTip(i18n("AllianceArea_text_22"),
                      {.align = Align(VornDFLabelR()), .title = i18n("AllianceArea_text_11")});
}

// The alliance's id is read once and captured, so repeated requests keep asking for the same
// alliance.
void allianceBuildView::request() {
  allianceLargeRes& land = module<allianceLargeRes>();
  const long long aid = module<allianceMgr>().getOwnAid();
  keepAsking(*this, [&land, aid] { return land.reqAllianceLargeRes(aid, false); });
  // Strongholds are requested only until the second palace is built, because only that palace
  // requires one.
  if (hasLowPalace()) return;
  // The loading sign appears only if no list is stored yet. The handler of
  // MESSAGE_ALLIANCE_TERRITORY_NEUTRAL closes it.
  if (!land.getNeutralBuildList()) VornDCreatrNewLoading(this);
  keepAsking(*this, [&land, aid] { return land.reqAllianceNeutralBuild(aid); });
}

void allianceBuildView::onMessageListener() {
  // A message without "data" is ignored, so the territory page keeps what it shows.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TERRITORY_RES_AND_BUFF", [this](const Table& message) {
    if (message.has("data")) territory_->initData({message["data"]});
  });
  VornDAddMessage(this, "MESSAGE_GREEN_POINT_UPDATE", [this](const Table&) { refreshRedPoints(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_ALLIANCE_BUILD_VIEW_CLOSE",
                  [this](const Table&) { closePanel(); });
  // Removing the rows first makes `reload` create all of them anew, where it would otherwise reuse
  // those whose category is still shown.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_ROSE_GARDE_ACT_CLOSE", [this](const Table&) {
    clearRows();
    reload();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TERRITORY_NEUTRAL",
                  [this](const Table&) { VornDCloseLoading(this); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TERRITORY_RES_CHANGE",
                  [this](const Table&) { refreshWarehouse(); });
}

// A player who has migrated gets the screen closed before any guide hears of it. Otherwise `gzym`
// decides which of two guides is told about the current page, and never both.
void allianceBuildView::endShow() {
  if (allianceDesRead::isPlayerMigrated()) return closePanel();
  const bool isTerritory = page_ == pageTypeTerritory;
  if (gzym()) return tellGuide(isTerritory);
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE",
                   {{"step", isTerritory ? gGuideModuleStepCfg::ALLIANCE_TERRITORY
                                         : gGuideModuleStepCfg::ALLIANCE_BUILDING}});
}

// The placing parameters are shared beyond this screen, so they are emptied here. Otherwise a tile
// set by `setBuildPos` would still be there at the next opening. The flag and the red points
// change only if the player switched to the building page by its button, because opening it
// through `initData` doesn't set `hasSeenBuildings_`.
void allianceBuildView::onExitPanel() {
  alliancePlacing::getParam() = {};
  if (!hasSeenBuildings_) return;
  buildings().getTerritoryCtrl().setIntoBuildPanelFlag(true);
  VornDSendMessage("MESSAGE_GREEN_POINT_UPDATE",
                   {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_BUILD}});
}

// Three of the guide's names are mapped to other nodes or to the territory's panel. Any other name
// is looked up on this screen as it is.
Node* allianceBuildView::gameGuide_getTarget(std::string_view itemName, const Table& parameters) {
  if (itemName == "ScrollView_Buff") return territory_.node()->find("ScrollView_Buff");
  if (itemName == "Panel_Bommon") return territory_.node()->find("Image_12");
  if (itemName == "Panel_AllianceRes") return node().find("Image_81");
  return node().find(Key(itemName));
}

// ---- opened from other screens

void allianceBuildView::initData(const Args& data) {
  // Without data the page and the rows stay as `ctor` left them. With a category, all others are
  // closed first, so `reload` opens exactly one row.
  if (data.empty()) return;
  for (auto& [category, isOpen] : openStates_) isOpen = false;
  openStates_[data[0].integer()] = true;
  page_ = pageTypeBuild;
  reload();
  showPage();
}

// Doesn't switch the page, unlike `initData`. The change becomes visible through `reload`, which
// passes the open states to the rows.
void allianceBuildView::setBuildBuringState() {
  openStates_[RESOURCE] = false;
  openStates_[STATE] = true;
  reload();
}

void allianceBuildView::setBuildPos(const Value& pos, const Value& category) {
  // Without a category only the tile changes, and neither the rows nor the page are touched.
  if (!category.isNothing()) {
    openStates_[STATE] = false;
    openStates_[category.integer()] = true;
    page_ = pageTypeBuild;
    reload();
    showPage();
  }
  // The earlier tile is dropped first, so a position without "x" clears the choice.
  auto& chosen = alliancePlacing::getParam().buildMovePos;
  chosen.reset();
  if (!pos["x"].isNothing()) chosen = CityTile{pos["x"].integer(), pos["y"].integer()};
}

// ---- the buildings

void allianceBuildView::reload() {
  const std::vector<int> shown = buildCategories::shown();
  open_ = 0;
  // Drops the rows whose category is no longer shown. Each is cleared and its node taken off the
  // list before the handle leaves the map, or it would stay on the screen with nothing to place
  // it.
  std::erase_if(rows_, [&](auto& row) {
    if (std::ranges::find(shown, row.first) != shown.end()) return false;
    row.second->clear();
    row.second.node()->removeFromParent();
    return true;
  });
  for (int category : shown) {
    // The lookup adds an empty handle for a new category, and the test below then creates its row.
    // Existing rows are reused and only get their data and state again.
    Handle<allianceBuildListSingle>& row = rows_[category];
    if (!row) {
      row = createView<allianceBuildListSingle>();
      // A change that isn't a tap passes 0, so the rows are stacked again but the open one isn't
      // closed.
      row->setClickCallBack(
          [this](int changed, bool isTapped) { reStack(isTapped ? changed : 0); });
      row->setScroll(*list_);
      list_->inner().addChild(row.node(), 1);
    }
    row->initData(category);
    row->setState(openStates_[category]);
    if (openStates_[category]) open_ = category;
  }
  reStack();
  refreshWarehouse();
}

// `openStates_` is kept, so a `reload` after this opens the same categories again.
void allianceBuildView::clearRows() {
  for (auto& [category, row] : rows_) {
    row->clear();
    row.node()->removeFromParent();
  }
  rows_.clear();
}

// Stacks the rows, each below the previous one. If the player has tapped a row (`tapped` isn't 0),
// closes the row that was open, because only one can be open at a time.
void allianceBuildView::reStack(int tapped) {
  // At this point `open_` still names the row that was open before the tap. The loop below finds
  // the newly opened one through `getLaunched`.
  if (tapped && open_) {
    if (rows_.count(open_)) rows_[open_]->setState(false);
    open_ = 0;
  }
  std::vector<int> order = buildCategories::shown();
  // A category can be shown before it has a row. Looking it up with `[]` would add an empty
  // handle, which the code below would then use.
  std::erase_if(order, [this](int category) { return !rows_.count(category); });
  // Heights grow upwards from the bottom of the list, so the stacking starts with the last
  // category, and the first ends up at the top.
  std::ranges::reverse(order);
  // With heights of 100 and 130 from the bottom, the tops are 30 + 70 = 130 and 130 + 100 = 230.
  // The total of 230 is both heights less one overlap.
  double total = kOverlap;  // the lowest row has no next row to cover
  std::vector<double> tops;
  for (int category : order) {
    total += rows_[category]->getSingleH() - kOverlap;
    tops.push_back(total);
    if (rows_[category]->getLaunched()) open_ = category;
  }
  // Rows that don't fill the view are moved up by `rest`, so that they begin at its top. A total
  // of 230 in a view of 500 leaves 270, and the top row's edge lands at exactly 500. `y` is read
  // before the inner size changes, to start from where the player had scrolled.
  const double view = list_->height(), rest = std::max(0.0, view - total);
  const double height = total + rest, y = list_->innerPosition().y;
  double openTop = 0;
  for (std::size_t i = 0; i < order.size(); ++i) {
    rows_[order[i]].node()->setPosition(kWidth / 2, tops[i] + rest);
    if (order[i] == open_) openTop = tops[i] + rest;
  }
  list_->setInnerSize({kWidth, height});
  // Scrolls just far enough that the top of the open row isn't above the view. With a view of 500,
  // content of 900, an open top at 800 and y = -100, the top would be at 700, so y becomes -300.
  // The clamp keeps y between -400, the top of the content, and 0, its bottom.
  const double wanted = openTop + y > view ? view - openTop : y;
  list_->setInnerPosition({0, std::clamp(wanted, view - height, 0.0)});
  // Comes last, when the positions of the rows and of the list are final.
  for (int category : order) rows_[category]->updateScrollSingle();
}

// Reads the stored amounts and speeds without requesting anything, so it can run at every change.
void allianceBuildView::refreshWarehouse() {
  const Table stocks = module<allianceLargeRes>().getLargeResDetail();
  const Table speeds = module<allianceLargeRes>().getLargeResOutputSpeed();
  for (const Resource& resource : kResources) {
    const Node& cell = warehouse_->at(resource.node);
    setChildText(cell, "Text_num",
                 VornDConvertNumberWithUnit(stocks.byId(resource.id).num()).text());
    setChildText(cell, "Text_speed",
                 i18n("AllianceArea_text_92",
                      {{"num", VornDConvertNumberWithUnit(speeds.byId(resource.id).num())}}));
  }
}

// ---- the pages

void allianceBuildView::refreshRedPoints() {
  VornDShowRedPoint(node().at("Image_buildCount"), buildings().getRallyWellDestroyBuildingNum());
  VornDShowRedPoint(node().at("Image_territoryCount"), module<allianceLargeRes>().isAccumulaMax());
  territory_->call("onshowRp");
}

// The check makes a repeated choice harmless: no second message to the guide and no second log
// entry. This is the only place that sets `hasSeenBuildings_`, on which `onExitPanel` depends.
void allianceBuildView::choosePage(Page page) {
  if (page == page_) return;
  page_ = page;
  tellGuide(page == pageTypeTerritory);
  if (page == pageTypeBuild) {
    userSDKManager::logEvent(TDonEvent::click_alliance_building, Table());
    hasSeenBuildings_ = true;
  }
  showPage();
}

void allianceBuildView::showPage() {
  const bool isTerritory = page_ == pageTypeTerritory;
  Button& build = node().at<Button>("Button_buildPage");
  Button& territory = node().at<Button>("Button_territoryPage");
  // The current page's button can't be touched. The calls for the text colours get nothing but the
  // button, so they follow once its state is set.
  build.setTouchEnabled(isTerritory);
  territory.setTouchEnabled(!isTerritory);
  VornDSetTapButtonTextColor(build);
  VornDSetTapButtonTextColor(territory);
  territoryPage_->setVisible(isTerritory);
  warehouse_->setVisible(!isTerritory);
  list_->setVisible(!isTerritory);
}
