/*
 * Lets a player page through the alliances, search them by name and, without an alliance of their
 * own, go on to found one. Requests go out through allianceQuery and come back as messages; the
 * entries then reach the rows through setEntries and refreshRow. Two counters, asked_ and search_,
 * decide which answers still count: a request takes a new number, the answer brings it back as
 * clientData, and a number that is no longer current is dropped. Pages and search results share
 * entries_, so arriving results make outstanding pages stale, and a reload makes outstanding
 * searches stale.
 */
#include "app/game/alliance/allianceHome/allianceJoinView.h"

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/languageDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/game/alliance/allianceHome/allianceListSingle.h"
#include "app/game/alliance/allianceHome/allianceScore.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/others/realmWorld.h"
#include "engine/scene/stage.h"

VIEW_CLASS(allianceJoinView);
VIEW_SAMPLE(allianceJoinView, [] {
  module<realmWorld>().leave(module<realmWorld>().own());
  return Args{};
});

namespace {

constexpr double kBackdrop = 204;
constexpr double kWidth = 640;
constexpr double kAboveList = 180;  // the height of the title and the search
constexpr double kFoot = 40;        // free space below the last row
constexpr int kAllianceRankings = 1;
constexpr int kPopupZ = 3;

}  // namespace

void allianceJoinView::ctor(const Args&) {
  // Must come before the rows are set up: it sets rowHeight_, which is 0 until then and goes into
  // their form.
  initCfg();
  setBackGround(kBackdrop);
  isHideCurrentSceneView = true;
  isHaveTextField = true;
  node().setName("AllianceJoinView");

  title_ = extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_join");
  rows_ = createView<pagedList>(list_.get());
  rows_->init(
      {.row = {kWidth, rowHeight_}, .foot = kFoot},
      [](int) { return createView<allianceListSingle>().node(); },
      [this](int index, Node& row) { refreshRow(index, row.as<allianceListSingle>()); });
  rows_->setNotice(node().find("Text_notice"), [this] { askForPage(); });
  nothingFound_->setY(Stage::get().display().height / 2);
  searched_->setAlign(Align(VornDFLabelR()));
  founding_->setVisible(false);
  bindClick(node().at("Button_search"), [this] { search(); });
  // The rankings are offered only if their view class can be found.
  node().at("Button_rank").setVisible(ViewClass::find("rankingsScrollView"));
  bindClick(node().at("Button_rank"), [] { openPanel("rankingsScrollView", {kAllianceRankings}); });
  bindClick(*create_, [] { openPanel("allianceCreateView"); });

  // Stays over the list until addPage, initSearchData or a failed request closes it.
  VornDShowLoading(list_.get());
  updataView();
  offerFirstJoin();
  initUI();
  VornDPlaySound("lick_alliance");
}

void allianceJoinView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE",
                  [this](const Table&) { updateCreateBtn(); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_ALLIANCE_LIST_SUCCESS", [this](const Table& message) {
    if (message["clientData"].num() == asked_) addPage(message["list"].table());
  });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_SEARCH_ALLIANCE_LIST_SUCCESS",
                  [this](const Table& message) {
                    if (message["clientData"].num() == search_) initSearchData();
                  });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_ALLICNEINFO_UPDATA",
                  [this](const Table&) { updataView(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_JOIN_FRESH", [this](const Table&) {
    updateCreateBtn();  // hides the button from members without waiting for the list
    updataView();
  });
}

// Explains the benefits of an alliance to players who have never been in one.
void allianceJoinView::offerFirstJoin() {
  if (!module<memberMgr>().getOwnMember().isfirstjoin() || module<allianceMgr>().hasJoinAlliance())
    return;
  // The introduction becomes a child of this view, so onCloseByReturnBtn has to pass the return
  // button on to it while it is still attached.
  Handle<basePanel> popup = VornDCreatePanel("allianceFirstJoinView");
  if (!popup) return;
  double height = Stage::get().display().height;
  popup->node().setY(height < kDesignHeight ? height / 2 - 6 : height / 2);
  node().addChild(popup.node(), kPopupZ);
  firstJoin_ = popup;
}

// Closes the introduction for new players first, if it is open on top of the list.
void allianceJoinView::onCloseByReturnBtn() {
  if (firstJoin_ && firstJoin_.node()->parent()) return firstJoin_->onCloseByReturnBtn();
  basePanel::onCloseByReturnBtn();
}

// ---- founding an alliance

void allianceJoinView::updateCreateBtn() {
  // Members can't found an alliance, so the list is sized to reach the bottom: on a display 1000
  // points high it becomes 1000 - 180 = 820 high.
  bool isMember = module<allianceMgr>().hasJoinAlliance();
  title_->setTitle(i18n(isMember ? "common_text_235" : "common_text_167"));
  founding_->setVisible(!isMember);
  if (isMember) {
    list_->setSize(kWidth, Stage::get().display().height - kAboveList);
  } else {
    showPrice(gGetCastleLv() >= CASTLE_LV6_LIMITED);
  }
}

void allianceJoinView::showPrice(bool isFree) {
  std::string_view image = isFree ? "common_btn_blue_long.png" : "common_btn_brown_long.png";
  create_->setImages(image, image, "common_btn_gray_long.png");
  price_->setText(
      isFree ? i18n("common_text_049")
             : i18n("alliance_text_2", {{"gold", gConstValue::ALLIANCE_CREATE_ALLIANCE_GOLD}}));
}

// ---- the list

void allianceJoinView::setEntries(const Table& entries, bool hasMore) {
  // Stored before the rows are shown, because refreshRow reads entries_ to fill them.
  entries_ = entries;
  rows_->show(entries.size(), hasMore);
}

void allianceJoinView::refreshRow(int index, allianceListSingle& row) {
  // Rows count from 0 but tables from 1, so row 0 shows entries_[1].
  Alliance alliance = entries_[index + 1]["data"];
  row.initData({alliance});
  row.setGiftLvView(alliance.property().giftLv());
}

void allianceJoinView::updataView() {
  // Makes a search that is still under way stale; its results would otherwise replace the reloaded
  // list.
  ++search_;
  nothingFound_->setVisible(false);
  // With entries_ empty, askForPage starts over at the first page and repeats the request until it
  // is answered.
  setEntries({}, false);
  list_->jumpToTop();
  askForPage();
}

// Requests the page after the current entries. The first page is requested until it arrives; if a
// later page fails, pulling the list requests it again.
void allianceJoinView::askForPage() {
  // All repetitions share one number. With asked_ at 0, the first page gets 1; addPage then raises
  // asked_ to 2, so a second answer to 1 is dropped and later repetitions return an empty Request.
  auto ask = [this, page = ++asked_] {
    if (page != asked_) return Request();
    return module<allianceQuery>()
        .reqAllianceListByAIdList(gLanguage::ALL, entries_, page)
        .then(own([this, page](const Answer& answer) {
          // Success needs nothing here, since the list itself comes with the message that leads to
          // addPage. After a failure the same entries are shown again with hasMore set, so that
          // the player can pull once more.
          if (answer.isDone() || page != asked_) return;
          updateCreateBtn();
          setEntries(entries_, true);
          VornDCloseLoading(list_.get());
        }));
  };
  entries_.isEmpty() ? keepAsking(*this, ask) : void(ask());
}

void allianceJoinView::addPage(const Table& ids) {
  ++asked_;
  updateCreateBtn();
  List<Alliance> page = module<allianceQuery>().getAllianceByList(ids);
  // Only the new page is sorted before it is appended, so the rows already shown keep their
  // places.
  allianceListSort(page);
  Table entries = entries_;
  for (const Alliance& alliance : page) entries.push(Table{{"data", alliance}});
  setEntries(entries, true);
  VornDCloseLoading(list_.get());
}

void allianceJoinView::search() {
  std::string text = searched_->text();
  if (text.empty()) return;
  VornDShowLoading(list_.get());
  // Only the latest search counts: if numbers 2 and 3 are sent in turn, the results of 2 are
  // ignored even if they arrive last.
  module<allianceQuery>().reqAllianceByName(text, ++search_);
}

// Shows all results together, in the order of the answer.
void allianceJoinView::initSearchData() {
  // Makes outstanding pages stale, which would otherwise be appended to the results.
  ++asked_;
  // The button to found an alliance stays hidden until the first answer, which may be this one.
  updateCreateBtn();
  Table entries;
  for (const Alliance& alliance : module<allianceQuery>().getQueryAllianceResult())
    entries.push(Table{{"data", alliance}});
  nothingFound_->setText(i18n("common_text_1061"));
  nothingFound_->setVisible(entries.isEmpty());
  // No further page is offered, because pulling would add alliances from the general list to the
  // results.
  setEntries(entries, false);
  list_->jumpToTop();
  VornDCloseLoading(list_.get());
}
