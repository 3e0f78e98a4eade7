/*
 * Loads a march, shows it and keeps it up to date. req4info either shows the stored record or asks
 * the server, whose answer arrives as a message. Answers, updates and changes of the tower lead to
 * afterInitData, which keeps the full record in march_ and what the tower reveals in myQueueObj,
 * from which the texts and sections are drawn. myQueueID links messages to this screen, so it is
 * set before the request.
 */
#include "app/game/wars/watchTower/watchTowerDetailView.h"

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/game/wars/watchTower/towerSamples.h"
#include "app/state/base/keepAsking.h"
#include "app/state/base/recordWrites.h"
#include "app/state/world/kingdomMapCtrl.h"

using namespace gMapMoveLineServerType;

VIEW_CLASS(watchTowerDetailView);
VIEW_SAMPLE(watchTowerDetailView, [] { return Args{519}; });
VIEW_PHASE(watchTowerDetailView, rally, [] { return Args{705}; });
VIEW_PHASE(watchTowerDetailView, resources, [] { return Args{522}; });
VIEW_PHASE(watchTowerDetailView, reinforcement, [] {
  // Turns the march into a reinforcement again, in case it has been sent home.
  if (auto march = module<KingdomMapCell>().localQueueMgr.getQueue(521))
    march->queueType(moveLineTypeArmyHelp);
  return Args{521};
});
VIEW_PHASE(watchTowerDetailView, lowTower, [] {
  setTowerLevel(2);
  return Args{519};
});
VIEW_PHASE(watchTowerDetailView, scout, [] { return Args{520}; });
VIEW_PHASE(watchTowerDetailView, guardians, [] { return Args{702}; });

namespace {

KingdomMapCell& map() { return module<kingdomMapCtrl>().kingdomMapCell; }

}  // namespace

// These measures drive the layout of the sections. With `below` and `noHeroes` at 0,
// showSingleArmy adds no room below the troops and doesn't shift them.
watchTowerDetailView::Cfg watchTowerDetailView::initCfg() const {
  return {.line = {45, 187, 196},
          .lineWidth = 1,
          .pitch = -4,
          .panelWidth = 600,
          .panelX = 20,
          .below = 0,
          .noHeroes = 0,
          .ground = "alliancebaozangt_txt.png",
          .groundWidth = 620,
          .groundInsets = {},
          .headHeight = 150,
          .headTop = 0,
          .groundMore = 20};
}

void watchTowerDetailView::ctor(const Args& params) {
  watchTowerDetailBase::ctor(params);
  // The configuration and the sections must be ready before the bars are measured and arranged at
  // the end.
  cfg_ = initCfg();
  // The order here is the order of the bars. Troops come first, so they are what remains when
  // rangeBars is called with 1.
  sections_[0] = {armyBar_.get(), troops_.get(), true};
  sections_[1] = {&node().at<Button>("btnScience"), science_.get(), false};
  sections_[2] = {&node().at<Button>("btnTalent"), talent_.get(), false};
  showTotalArmy("", i18n("common_text_584"));
  bindClick(*hide_, own([this] { btnHideClick(); }));
  bindClick(*back_, own([this] { btnBackClick(); }));
  rangeScrollHeigh();
  rangeBars();
}

void watchTowerDetailView::showPlace(Text& text, const std::string& words) const {
  showLink(text, words, cfg_.line, cfg_.lineWidth);
}

// ---- loading

void watchTowerDetailView::req4info(MarchId queueId) {
  VornDCreatrNewLoading(this);
  // Set before the lookup and the request, because the message handlers compare ids with it.
  myQueueID = queueId;
  // A row may remain in the list for a moment after its march has ended.
  const auto march = map().localWatchTowerQueueMgr.getWatchTowerData(queueId);
  if (!march) {
    VornDCloseLoading(this);
    return closePanel();
  }
  // Marches of the player's own alliance are shown from the stored record. For others the request
  // goes through keepAsking, and the loading sign stays until answered() gets the reply.
  if (!isFromOwnAlliance(*march))
    return keepAsking(*this, [queueId] {
      return module<kingdomMapCtrl>().reqQueueWatchTowerData(Table::list({queueId}));
    });
  afterInitData(*march);
  VornDCloseLoading(this);
}

void watchTowerDetailView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_WATCHTOWER_DETAILBACK",
                  [this](const Table& m) { answered(m); });
  VornDAddMessages(this,
                   {"MESSAGE_SERVER_WATCHTOWER_REMOVEINFO", "MESSAGE_SERVER_WATCHTOWER_EDITINFO"},
                   [this](const Table& m) { reciveData(m); });
  VornDAddMessage(this, "MESSAGE_SERVER_WATCHTOWER_REFRESHALL",
                  [this](const Table&) { closeMe(); });
  // A tower of a higher level reveals more, in every section.
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", [this](const Table& m) {
    // An empty march_ means that no details have arrived yet, so there is nothing to draw again.
    if (m["bid"] != BUILDID::WATCH_TOWER || march_.table.isEmpty()) return;
    // Technologies and talents must be removed too, because showSkills leaves a filled section
    // alone. The full record in march_ is then filtered at the new level.
    for (const Section& section : sections_) section.scroll->inner().removeAllChildren();
    afterInitData(march_);
  });
}

// Shows the march from an answer. A late answer about a march that another screen requested is
// ignored.
void watchTowerDetailView::answered(const Table& message) {
  const bool isRefused = message["err"] != gErrDef::Err_None && message.has("err");
  // A refusal carries the id at the top level, an answer inside its data. A message without an id
  // is taken as meant for this march.
  const Value id = isRefused ? message["indexID"] : message["data"]["id"];
  if (!id.isNothing() && id.num() != myQueueID.num()) return;
  VornDCloseLoading(this);
  if (isRefused) return closePanel();
  afterInitData(message["data"]);
}

void watchTowerDetailView::reciveData(const Table& message) {
  if (message["indexID"].num() != myQueueID.num()) return;
  if (message["msg"] == "MESSAGE_SERVER_WATCHTOWER_REMOVEINFO") return closeMe();
  // An update before the first details is dropped, as there is no known sender yet to complete it.
  if (myQueueObj.table.isEmpty()) return;
  // Updates don't include the sender's technologies and talents, so the known ones are kept.
  MarchQueue march = message["data"].table().copy();
  Table from = march_.from().copy();
  // The update's fields are laid over the known sender: level 20 with technologies, merged with
  // level 21, gives level 21 with the same technologies.
  from.merge(march.from());
  march.from(from);
  afterInitData(march);
}

void watchTowerDetailView::closeMe() { VornDRemoveAllPrePanelFromManager(this); }

// ---- contents of the screen

void watchTowerDetailView::afterInitData(const MarchQueue& march) {
  // Just the troops are emptied here. The other two sections keep their blocks.
  troops_->inner().removeAllChildren();
  // The full record is kept for two later uses: filtering it again when the tower changes and
  // completing updates.
  march_ = march;
  myQueueObj = march.getFilterDataByWatchTower();
  checkIgnoreBtn();
  fillOrigin();
  showPlaces(true);
  // This may still resize the sections, so technologies and talents are placed after it.
  class2Load();
  showScience();
  showTalent();
}

void watchTowerDetailView::fillOrigin() {
  const Table from = myQueueObj.getFrom();
  const Value level = from["level"];
  Node& head = node().at("imgHead");
  // An army that belongs to no player has a head of its own. It gets no level, and just the troops
  // bar remains, without technologies and talents.
  if (const ArmySender army = nobodysArmy(myQueueObj); army.head) {
    name_->setText(army.name);
    head.showFrame(army.head);
    level_->setText("");
    rangeScrollHeigh(1);
    rangeBars(1);
  } else {
    name_->setText(senderName(from));
    VornDGetHeadFromManager(&head, from["headid"], from["avatar"], false, from["uid"]);
    level_->setText(i18n("common_text_2485", {{"lv", level.isNothing() ? Value("???") : level}}));
  }
}

void watchTowerDetailView::class2Load() {
  const int type = myQueueObj.getQueueType();
  const MarchAim aim = aimOf(myQueueObj);
  // Marches without an aim text and escorts end here, so neither countdown nor troops are filled
  // in.
  if (!aim.text || aim.form == MarchAim::Escort) return;
  showAim(i18n(aim.text));
  aim_->setTextColor(aimColor(aim.isFriendly));
  // Friendly marches show just the troops, with one exception that keeps its bars. This comes
  // before the troops are placed, because resizing resets the inner size.
  if (aim.isFriendly && type != moveLineTypeAttackTroyTreasure) {
    rangeScrollHeigh(1);
    rangeBars(1);
  }

  if (aim.form == MarchAim::Rally || type == moveLineTypeMassTroyTreasure) {
    runPartyAttack();
    // showMassArmy draws the blocks first, and the sum it returns becomes the total.
    return showTotalArmy(showMassArmy(), i18n("common_text_584"));
  }
  progress_->initData(myQueueObj.getStatusRemainTime(), myQueueObj.getOrgStatusTotalTime());
  if (aim.isHelpBar) progress_->setProgressBarTexture();
  if (type == moveLineTypeScout) {
    // A scout has no soldiers to count, so the count is blank and the title names the aim.
    showTotalArmy("", i18n(aim.text));
    return arrange(sections_[0].isOpen ? -1 : 0);
  }
  if (type == moveLineTypeResourceHelp) {
    showTotalArmy("", i18n(aim.text));
    // A transport shows its resources in the section that otherwise holds the troops.
    return showResArmy();
  }
  showTotalArmy(myQueueObj.getFrom()["totalCount"], i18n("common_text_584"));
  showSingleArmy();
  if (aim.canGoBack) back_->setVisible(true);
}

// Counts down to the rally's arrival, not just to its departure.
void watchTowerDetailView::runPartyAttack() {
  progress_->endTime();
  const std::optional<double> left = myQueueObj.getStatusRemainTime();
  const double total = myQueueObj.getOrgStatusTotalTime(), way = myQueueObj.getTotalMoveTime();
  // On the way, the remaining time already runs to the arrival, so nothing is added.
  if (myQueueObj.getStatus() == gMapMoveLineStatusType::moveLineStatusTypeMoving)
    return progress_->initData(left, total);
  if (myQueueObj.getStatus() != gMapMoveLineStatusType::moveLineStatusTypeRally) return;
  // If the remaining time isn't known, no sum is made and the bar gets no times at all.
  if (!left) return progress_->initData({}, {});
  // While the rally gathers, the way is added to both times: 120 left of 300 and a way of 60 give
  // 180 of 360.
  progress_->initData(*left + way, total + way);
}

// ---- buttons

void watchTowerDetailView::checkIgnoreBtn() {
  const auto march = map().localWatchTowerQueueMgr.getWatchTowerData(myQueueObj.getId());
  // The filter uses the full record, not only what the tower reveals of the sender.
  const bool warns = march && !map().getWarHallQueueFilter(*march) &&
                     map().localWatchTowerQueueMgr.judgeCouldWarning(myQueueObj);
  // A march that has left the list can't be ignored, so the button is disabled and keeps its last
  // title.
  hide_->setEnabled(warns);
  if (warns)
    hide_->setTitle(i18n(march->isRedFrmIgnore() ? "common_text_3389" : "common_text_1267"));
  // Fitted after the title is set, as the two titles may differ in length.
  VornDAutoSizeButtonText(&*hide_, kIgnoreTitle);
}

void watchTowerDetailView::btnHideClick() {
  WatchTowerQueueMgr& tower = map().localWatchTowerQueueMgr;
  const Value id = myQueueObj.getId();
  // Looked up again at the click, since the march may have left the list after the button was
  // enabled.
  auto march = tower.getWatchTowerData(id);
  if (march && tower.judgeCouldWarning(myQueueObj)) {
    // Only the realm may change records. Whether the player ignores the march is also kept in its
    // record, so `RealmActs` allows this change.
    const RealmActs notes;
    // The click toggles. The flag, the count of warnings and the recorded list must change
    // together, or the count would no longer match the marches that still warn.
    if (!march->isRedFrmIgnore()) {
      march->ignoreRedFrm();
      tower.decreaseCount("frm");
      tower.controlRecordQ(id, "add");
    } else {
      march->noIgnoreRedFrm();
      tower.addCount("frm");
      tower.controlRecordQ(id, "sub");
    }
    VornDSendMessage("MESSAGE_CLIENT_WATCHTOWER_INGORECONTROL");
  }
  // The flag has changed, so the button needs its other title.
  checkIgnoreBtn();
}

void watchTowerDetailView::btnBackClick() {
  // Hidden at once, so that a second tap can't send the request again while the first is open.
  back_->setVisible(false);
  module<kingdomMapCtrl>()
      .reqBackQueueById(myQueueObj.getId())
      .then(own([this](const Answer& answer) {
        // If the march wasn't sent back, the button returns and the player can try again.
        if (!answer.isDone()) back_->setVisible(true);
      }));
}
