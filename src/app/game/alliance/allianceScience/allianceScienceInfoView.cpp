/*
 * Lets the player give resources or gold to an alliance technology, by a tap or by holding a
 * button, and shows the costs, rewards and progress. Presses reach donateClicked, which checks the
 * conditions and sends one request through tabDonate; isReq then blocks both buttons until a
 * success message or a failed reply clears it. After either, refreshView copies the module's
 * current data into tableScienceData and the two counters, from which the screen is drawn, so
 * refreshData must run before the rest. Once the technology takes no more donations, the view
 * gives way to the one for such technologies.
 */
#include "app/game/alliance/allianceScience/allianceScienceInfoView.h"

#include <algorithm>
#include <tuple>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelInUse.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/planeGeometry.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/common/widgets/longPressTabs.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/city/cityResources.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/alliance/allianceScience/recommendation.h"
#include "app/game/alliance/allianceScience/technologyCard.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/resDesRead.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

// Returns the technology, or only its id if the player has left their alliance.
Args technologyOf(int id) {
  const AllianceTechnology unknown = Table{{"id", id}};
  return {module<allianceScience>().getScienceData(id).value_or(unknown)};
}

}  // namespace

VIEW_CLASS(allianceScienceInfoView, .height = 960);
VIEW_SAMPLE(allianceScienceInfoView, [] { return technologyOf(32006); });
VIEW_PHASE(allianceScienceInfoView, recommended, [] { return technologyOf(32005); });
VIEW_PHASE(allianceScienceInfoView, lucky, [] {  // shows a donation that counted fivefold
  // Sent on a later turn of the scheduler, because the view that listens for these messages is
  // made only after this function has returned its arguments.
  Scheduler::main().after(0, [] {
    VornDSendMessage("MESSAGE_ALLIANCE_DONATE_CRIT", {{"crit", 3}});
    VornDSendMessage("MESSAGE_ALLIANCE_CONTRIBUTE_DOUBLE", {{"bType", 3}});
  });
  return technologyOf(32006);
});

namespace {

// The number of resource donations a player can have in store. Below it the countdown to the next
// one is shown; at 20 there is nothing to wait for.
constexpr int kDonations = 20;
constexpr int kLastGoldPrice = 15;  // from the 15th gold donation on, the price stays the same
constexpr double kRepeat = 0.05;    // seconds between donations while a button is held
constexpr Rect kBarInsets{85, 3, 171, 6};
constexpr Color kResShort{135, 0, 0}, kResEnough{255, 250, 100}, kGoldShort{125, 0, 0},
    kGoldEnough{255, 255, 0}, kBothTaken{166, 180, 174}, kOnePlaceFree{241, 255, 193};
// Players who have finished this chapter task can donate right after joining an alliance.
constexpr int kJoinChapter = 5103600, kJoinTask = 4110534, kJoinTaskZym = 4500031;

double constant(const char* key) { return constantRead::getValueByKey(key).num(); }

std::string donationsText(const std::string& times, const char* color) {
  return i18n_html(
      "common_text_2544", {{"times", times}},
      {{"times", Table{{"color", color}}}, {"__default", Table{{"color", "#414141"}}}});
}

// The resource that one donation takes, how much of it, and how much the player has.
struct ResourceCost {
  int resId;
  double cost, held;
};
// Both the kind of resource and its amount depend on the technology's level, so this is worked out
// again for each display and each donation instead of being stored.
ResourceCost resourceCost(const AllianceTechnology& technology) {
  const int id = technology.id(), lv = technology.lv(), tier = gAScienceDonateType::Junior;
  const int resId = module<memberMgr>().getOwnMember().getDonateData(id, lv, tier);
  return {resId, allianceltCtrl::getDonateCost(id, lv, tier, resId), gGetResCount(resId)};
}

// The ordinal counts from 1 and means the gold donation about to be made, not the number already
// made.
double goldCost(int ordinal) { return allianceDesRead::getGoldDante(ordinal)["Goldprice"].num(); }

}  // namespace

void allianceScienceInfoView::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("common_text_191"));
  for (auto [label, key] : {std::pair{"Text_cur", "common_text_279"},
                            {"Text_next", "common_text_280"},
                            {"Text_info", "common_text_4438"}})
    setChildText(node(), label, i18n(key));
  for (Button* button : {donate_.get(), gold_.get()})
    setChildText(*button, "Text_title", i18n("common_text_284"));
  setChildText(node(), "Text_frequency1", donationsText(i18n("common_text_4437"), "#4B1905"));
  // Hidden until showPublic finds that the player has the permission and the technology is below
  // its top level.
  recommend_->setVisible(false);
  bindClick(*recommend_, [this] { setRecommend(); });
  extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_point")
      ->setProgressBarCapInsets(kBarInsets);
  for (const char* glow : {"Sprite_light", "Sprite_5"})  // makes black transparent
    node().at<Sprite>(glow).setBlend(Blend::Additive);
  tip_->setVisible(false);
  bindDetail(
      "Button_T1", "Sprite_spoint", [] { return i18n("alliance_tech_exp_name"); },
      [] { return i18n("alliance_tech_exp_des"); });
  // The handlers run long after this loop has ended, so each keeps its own copy of the id.
  for (auto [button, icon, id] : {std::tuple{"Button_T2", "Sprite_honor", gIDDef::ALLIANCE_HONOR},
                                  std::tuple{"Button_T3", "Sprite_score", gIDDef::ALLIANCE_SCORE}})
    bindDetail(
        button, icon, [id = id] { return resDesRead::getName(id); },
        [id = id] { return resDesRead::getDes(id); });
}

void allianceScienceInfoView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_DONATE_SUCCESS", [this](const Table& m) {
    // A donation to the technology that was shown before also reduces the donations left for this
    // one.
    if (m["sciid"].num() != tableScienceData.id()) return refreshView();
    // Cleared before the redraw, so that a button which is still held can send its next donation.
    isReq = false;
    onRefreshDonateSuccess();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_DONATE_CRIT",
                  [this](const Table& message) { danteCrit(message); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_CONTRIBUTE_DOUBLE",
                  [this](const Table& message) { contributeEffect(message); });
  // Both messages can change the number of donations left, so the counters are read again and the
  // countdown starts afresh.
  for (MessageName renewed : {MessageName("MESSAGE_ALLIACNE_DONATE_CD_CLEAN_SUCCESS"),
                              MessageName("MESSAGE_ALLIANCE_DONATE_INIT_BACK")})
    VornDAddMessage(this, renewed, [this](const Table&) {
      refreshView();
      if (isDonateFull().isFull) showFull();  // other members have given the rest
    });
  // Gold or resources have changed, which may turn a price from the colour for too little to the
  // one for enough, or back. The counters are not read again here.
  for (MessageName paid :
       {MessageName("MESSAGE_LORDINFO_UPDATE_BASE"), MessageName("MESSAGE_RESOURCE_UPDATE")})
    VornDAddMessage(this, paid, [this](const Table&) { showPublic(); });
  // Updates whether the technology is recommended: the answer to a request may arrive after the
  // view was reopened, and a finished research makes room for another recommendation.
  VornDAddMessages(this, {"MESSAGE_ALLIACNE_REMMOND_SCIENCE", "MESSAGE_ALLIANCE_SCIENCE_NOTIFY"},
                   [this](const Table&) { initRecommend(); });
}

void allianceScienceInfoView::initData(const Args& scienceData) {
  // Must be set first, because both calls below look up the technology by this id.
  tableScienceData = scienceData[0];
  initRecommend();
  refreshView();
}

void allianceScienceInfoView::onExitPanel() {
  VornDSendMessage("MESSAGE_ALLIACNE_DONATE_VIEW_CLOSE");
}

Node* allianceScienceInfoView::gameGuide_getTarget(std::string_view itemName, const Table&) {
  return itemName == "btnDonateScience" ? donate_.get() : nullptr;
}

allianceScienceInfoView::Full allianceScienceInfoView::isDonateFull() const {
  // Full means that no donations are taken now, which can be so below the top level as well, for
  // instance when the next step is research. The answer comes from the local copy, so it is only
  // as fresh as the last refreshData.
  return {!tableScienceData.takesDonations(), maxLevelOf(tableScienceData.id())};
}

// ---- contents of the screen

void allianceScienceInfoView::refreshView() {
  // The later steps read the fields that this one renews. The progress bar is left alone when the
  // technology is full, and the countdown is restarted because its starting time may have changed.
  refreshData();
  showPublic();
  updateQueue();
  if (!isDonateFull().isFull) refreshProgress();
  refreshCdTime();
  VornDCloseLoading();
}

void allianceScienceInfoView::refreshData() {
  const allianceScience& science = module<allianceScience>();
  const DonateInfo info = science.getDonateInfo().value_or(DonateInfo());
  // Replaces the local count, including the one that doIronDonate lowers before the answer is
  // known. Without donation data the defaults of an empty DonateInfo are used.
  donateCount = info.donateCount();
  // The number of the next gold donation: after three of them it is 4, and the price of the fourth
  // is shown. showCosts limits it afterwards.
  donateGlodCount = science.goldDonations() + 1;
  // If the module no longer knows the technology, for example after the player left the alliance,
  // the last copy stays on screen.
  if (auto technology = science.getScienceData(tableScienceData.id()))
    tableScienceData = *technology;
}

void allianceScienceInfoView::showPublic() {
  const int id = tableScienceData.id(), lv = tableScienceData.lv();
  showCosts();
  showEffects();
  node().at("FLIP_Sprite_icon").showFrame(allianceDesRead::getScienceIcon(id));
  setChildText(node(), "Text_name", allianceDesRead::getScienceName(id));
  setChildText(node(), "Text_des", allianceDesRead::getScienceDes(id));
  setChildText(node(), "Text_lv", technologyLevelText(id, lv));
  // This only switches the button on. Members without the permission keep it hidden, as the
  // constructor left it.
  if (lv < isDonateFull().maxLv &&
      module<permissionCtrl>().checkPermission(gAPermission::RECOMMENT_SCIENCE))
    recommend_->setVisible(true);
  // Shows for example 7/20. A count of 0 gets its own dark red, nested inside the colour of the
  // whole text.
  setChildText(node(), "Text_frequency2",
               donationsText((donateCount == 0 ? VornDWrapHtmlTagByStyle(0, inColor("#7D0000"))
                                               : std::to_string(donateCount)) +
                                 "/" + std::to_string(kDonations),
                             "#4B1902"));
}

void allianceScienceInfoView::showCosts() {
  const int id = tableScienceData.id(), lv = tableScienceData.lv();
  auto amount = [&](std::string_view column) {
    // Entry 1 is the amount for an ordinary donation; danteCrit reads other entries of the same
    // kind of list for lucky ones.
    return allianceltCtrl::scienceLvInfo(id, lv, column)[1].text();
  };
  setChildText(node(), "Text_point", amount(gAScienceLv::JUNIOR_SCI_POINT));
  setChildText(node(), "Text_honor", amount(gAScienceLv::JUNIOR_HONOR));
  // A donation earns as much score as honour.
  setChildText(node(), "Text_score", amount(gAScienceLv::JUNIOR_HONOR));

  const ResourceCost resource = resourceCost(tableScienceData);
  Text& cost = node().at<Text>("Text_num");
  cost.setText(Value(resource.cost).text());
  cost.setTextColor(resource.held < resource.cost ? kResShort : kResEnough);
  node().at("Sprite_res2").showFrame(resDesRead::getSIcon(resource.resId));

  // Written back to the field, not just used here, because doGoldDonate takes its price from the
  // same field. With 16 gold donations made, refreshData sets 17 and this makes it 15, so the
  // price checked is the one on the button.
  donateGlodCount = std::min(kLastGoldPrice, donateGlodCount);
  const double price = goldCost(donateGlodCount);
  Text& gold = node().at<Text>("Text_need");
  gold.setText(thousandsText(price));
  gold.setTextColor(module<lordInfoCtrl>().getBaseInfo().gold() < price ? kGoldShort : kGoldEnough);
}

void allianceScienceInfoView::showEffects() {
  const int id = tableScienceData.id(), lv = tableScienceData.lv();
  setChildText(node(), "Text_curValue", technologyEffectText(id, lv));
  setChildText(node(), "Text_nextValue", technologyEffectText(id, lv + 1));
}

void allianceScienceInfoView::refreshProgress() {
  const int id = tableScienceData.id(), lv = tableScienceData.lv();
  const auto needed = allianceltCtrl::getSciStarLvUpTotalPoint(id, lv);
  // Without a positive total there is no share to compute, so the bar and its text stay as they
  // were.
  if (!needed || *needed <= 0) return;
  // The technology's own points count only within the current star, so the points of the stars
  // already gained at this level are added. With 400 from earlier stars, 150 in this one and 1000
  // needed, the text reads 550/1,000 and the share is 0.55.
  const double current = tableScienceData.point() +
                         allianceltCtrl::getSciStarLvAlreadyPoint(id, lv, tableScienceData.star());
  setChildText(node(), "Text_curPoint", thousandsText(current) + "/" + thousandsText(*needed));
  auto bar = cellChild<commonProgressBar>(node(), "CCS_commonProgressBar_point");
  bar->setProgressDate({*needed, current});
  bar->setProgressText({});  // the points are shown above it
  const double share = current / *needed;
  // Moves the node for the lucky particles to the end of the filled part. In a right-to-left
  // language the bar fills from the other side, so a share of 0.55 puts it at 0.45 of the width.
  node()
      .at("Node_crit_Ef")
      .setX(bar->node().at("LoadingBar_progress").width() * (VornDFIsRA() ? 1 - share : share));
}

// ---- the next donation

void allianceScienceInfoView::updateQueue() {
  const bool isWaiting = donateCount < kDonations;
  // A full technology with donations still to regain leaves the time and its background as they
  // are. Otherwise both are shown below 20 donations and hidden at 20.
  if (isWaiting && isDonateFull().isFull) return;
  time_->setVisible(isWaiting);
  timeBg_->setVisible(isWaiting);
}

void allianceScienceInfoView::refreshCdTime() {
  Ref<Context> controller = c();
  if (!controller) return;  // `tabMain` will start the countdown
  // An older countdown would go on writing to the same label with an outdated end time, so it is
  // ended under the name that the new one then takes.
  controller->abort("donateTime");
  controller->call(tabDonateCdTime(), "donateTime");
}

Tab allianceScienceInfoView::tabDonateCdTime() {
  return {{"s1", [this](Context& c) {
             const auto info = module<allianceScience>().getDonateInfo();
             // Reads the module, not donateCount, because doIronDonate may have lowered the field
             // ahead of the answer. Without donation data the time is hidden.
             const bool isWaiting = info && info->donateCount() < kDonations;
             time_->setVisible(isWaiting);
             if (!isWaiting) return;
             auto format = [](double left) {
               const Table green{{"color", "#006400"}};
               return i18n_html(
                   "common_text_4444", {{"time", VornDConvertSecondToString(left)}, {"num", 1}},
                   {{"time", green}, {"num", green}, {"__default", Table{{"color", "#414141"}}}});
             };
             // The countdown ends a fixed time after the moment from which the module counts the
             // current wait, so reopening the view doesn't start the wait anew.
             c.call(VornDTabCountDown(info->donateResCountCheckTime() + ALLIACE_DANTE_POINT_TIME,
                                      *time_, format),
                    "s2");
           }}};
}

// ---- donations

Tab allianceScienceInfoView::tabMain() {
  return {{"s1",
           [this](Context& c) {
             auto hold = [this](int type) {
               // Both buttons share one handler and differ in the type they pass. Of the two flags
               // from the long press only the second is used: it tells that the finger has been
               // lifted.
               return [this, type](bool, bool isEnd) { donateClicked(type, isEnd); };
             };
             // These flows run on the controller, where `donateClicked` finds them to end a long
             // press.
             Context& controller = *this->c();
             controller.call(
                 tabLongPress(*donate_, hold(gAScienceDonateNewType::Resource), kRepeat),
                 "btnDonate");
             controller.call(tabLongPress(*gold_, hold(gAScienceDonateNewType::Gold), kRepeat),
                             "btnGold");
             refreshCdTime();
           }},
          {"event", g_t::empty_event}};
}

// Whether the button has just appeared where the player tapped to open this view. Further taps
// there are meant for the list, not for spending gold.
bool allianceScienceInfoView::isUnseen(Button& button) {
  constexpr double kLook = 1.2;  // seconds
  // Applies only if the tap that opened the view lies within the button. If the view opened at
  // second 10, a press at 10.8 is ignored and one at 11.3 counts. Without a known opening tap the
  // button works at once.
  return openedBy_ && button.worldBox().contains(*openedBy_) &&
         Scheduler::main().time() - openedAt_ < kLook;
}

// A held button donates again and again, each time after the last donation was answered.
void allianceScienceInfoView::donateClicked(int type, bool atRelease) {
  const bool isGold = type == gAScienceDonateNewType::Gold;
  // With the button held, calls can come every 0.05 seconds, far faster than answers; those that
  // arrive while a request is open are dropped here without ending the press.
  if (isReq || (isGold && isUnseen(*gold_))) return;
  // Checks the waiting time first, so that the player isn't sold resources that they can't donate
  // yet.
  const bool isAsked = canDonate() && (isGold ? doGoldDonate(atRelease) : doIronDonate(atRelease));
  // If nothing was sent, the press ends, or the same check would fail again at every repeat and
  // bring up its tip each time.
  if (!isAsked)
    if (Ref<Context> hold = c()->getSub(isGold ? "btnGold" : "btnDonate"))
      hold->invoke("stopLongPress");
  // Sounds for each donation sent and for a release, so a press that comes to nothing is still
  // heard when the finger lifts.
  if (isAsked || atRelease) VornDPlaySound();
  // From here on both buttons are blocked if a request went out. The success message or the last
  // step of tabDonate opens them again.
  isReq = isAsked;
}

bool allianceScienceInfoView::doIronDonate(bool atRelease) {
  const auto [resId, cost, held] = resourceCost(tableScienceData);
  if (donateCount > 0 && cost <= held) {
    // Counted down before the answer, so that the store can't be overdrawn meanwhile. The refresh
    // after success or failure puts the module's number back in its place.
    --donateCount;
    return donateBtnCallBack(gAScienceDonateNewType::Resource);
  }
  // While the finger is still down no dialog opens; returning false makes donateClicked end the
  // press. The questions below are asked only at a release.
  if (!atRelease) return false;
  // Donations are left, so the resource must be what is lacking. The purchase panel receives the
  // full cost of one donation, not the missing part: with a cost of 500 and 200 held, it gets 500.
  if (donateCount > 0) {
    const Table need{{"resid", resId}, {"rescount", cost}};
    VornDShowMsgBox(i18n("common_text_4443"), i18n("common_text_204"), {},
                    onYes(own([resId = resId, need] {
                      openPanel("resourceBuyView", {resId, Table::list({need})});
                    })));
    return false;
  }
  // No donations are left. The player can pay gold to end the wait, and whether the gold suffices
  // is checked only after they agree.
  const double price = constant("DONATE_PRICE");
  VornDShowMsgBox(i18n("common_text_4442", {{"gold", price}}), i18n("common_text_204"), {},
                  onYes(own([price] {
                    if (VornDEnoughGold(price)) module<allianceScience>().reqCleanDonateSciCD();
                  })));
  return false;
}

bool allianceScienceInfoView::doGoldDonate(bool atRelease) {
  // The request goes out only if the gold covers the price. donateCount isn't consulted, so gold
  // can be given even when the resource donations are used up. The second argument tells the check
  // that the button is still held.
  return VornDEnoughGold(goldCost(donateGlodCount), !atRelease) &&
         donateBtnCallBack(gAScienceDonateNewType::Gold);
}

// Whether the player may donate yet. If not, tells them how long a player who has changed alliances
// must wait.
bool allianceScienceInfoView::canDonate() const {
  memberMgr& members = module<memberMgr>();
  // The wait applies only to players who have been in an alliance before; for a first alliance it
  // is 0, and the time test below passes at once.
  const double wait =
      members.checkIsFirstJoinAlliance() ? 0 : constant("JOIN_ALLIANCE_DONATE_COOL_TIME");
  const double joined = members.getOwnMember().minfo().joinTime();
  // Either enough time has passed since joining or the chapter task is finished; the task is asked
  // about only when the time isn't up. A player who joined 1800 ago with a wait of 3600 and the
  // task undone is refused.
  if (serviceFunctions::systemTime() - joined >= wait ||
      askModule("kestPlayerChapterTaskCtrl", "taskIsOpenAndFinish",
                {kJoinChapter, gzym() ? kJoinTaskZym : kJoinTask}) == true)
    return true;
  // Names the whole wait, not what is left of it: 3600 becomes 60, however long ago the player
  // joined.
  VornDShowMsgTip(i18n("common_text_654", {{"time", wait / 60}}));
  return false;
}

bool allianceScienceInfoView::donateBtnCallBack(int type) {
  // Returns true to say that a request was sent, which doIronDonate and doGoldDonate pass on to
  // donateClicked as its result.
  c()->call(tabDonate(type), "donate");
  return true;
}

// Success arrives as a separate message. A refused or lost request releases the buttons here.
Tab allianceScienceInfoView::tabDonate(int type) {
  return {{"s1",
           [this, type](Context& c) {
             c.call(module<allianceScience>().tabRequest(&allianceScience::reqDonateSci,
                                                         tableScienceData.id(), type),
                    "answer1", {"reply"});
           }},
          {"answer2",
           [](Context& c) {
             // On success nothing happens here and isReq stays set, because the success message
             // does the release and the redraw. An error goes to the step below.
             if (c.v["reply"]["err"] != gErrDef::Err_None) c.start("free");
           }},
          {"free", [this](Context&) {
             // Stops both presses, so a finger that is still down doesn't repeat the refused
             // request. The refresh then also restores the donation that doIronDonate had already
             // taken off the count.
             for (const char* held : {"btnDonate", "btnGold"})
               if (Ref<Context> hold = this->c()->getSub(held)) hold->invoke("stopLongPress");
             isReq = false;
             refreshView();
           }}};
}

void allianceScienceInfoView::onRefreshDonateSuccess() {
  // Comes first because this donation may have been the last one needed, and isDonateFull can tell
  // only from the renewed copy.
  refreshView();
  if (!isDonateFull().isFull) {
    runProgress();
    return refreshProgress();
  }
  showFull();
}

// Closes this view, and opens the one for technologies that take no donations. While the player is
// buying resources in another panel, only closes this view.
void allianceScienceInfoView::showFull() {
  if (panelInUse() == this) openTechnology(Table{{"data", tableScienceData}, {"isOpened", true}});
  closePanel();
}

// ---- the recommendation

void allianceScienceInfoView::initRecommend() {
  const auto technology = module<allianceScience>().getScienceData(tableScienceData.id());
  const bool isRecommended = technology && technology->recommend();
  recommendation::showToggle(*this, isRecommended);
  // The colour tells whether another technology can still be recommended. It is independent of
  // whether this one is, which the toggle and the picture show.
  node()
      .at<Text>("Text_recommend")
      .setTextColor(recommendation::isFull() ? kBothTaken : kOnePlaceFree);
  node().at("Image_tuijian").setVisible(isRecommended);
}

void allianceScienceInfoView::setRecommend() {
  // A tap has no effect below the required rank. Whether the button can be seen is decided
  // separately, by the permission in showPublic.
  if (allianceDesRead::checkRank(gAllianceRank::R4))
    recommendation::toggle(*this, tableScienceData.id());
}

// ---- explanation of the rewards

// Shows a tip while the finger rests on the button, with its arrow at the reward's picture.
void allianceScienceInfoView::bindDetail(const char* button, const char* icon,
                                         Fn<std::string()> title, Fn<std::string()> text) {
  node().at(button).onTouch([this, icon, title, text](const Touch& touch) {
    // Small movements of a resting finger leave the tip as it is. The start of a touch shows it,
    // and each other phase hides it.
    if (touch.phase == TouchPhase::Moved) return;
    const bool isShown = touch.phase == TouchPhase::Began;
    tip_->setVisible(isShown);
    if (!isShown) return;
    VornDPlaySound();
    // The three buttons share one tip, so its texts are filled in at each touch; title and text
    // are functions, called only then.
    setChildText(*tip_, "Text_Tip_Title", title());
    setChildText(*tip_, "Text_Tip_Content", text());
    // The picture's position is relative to Node_4, so it is converted into the tip's own
    // coordinates before use. Only x is taken, which slides the arrow along the tip's edge without
    // changing its height.
    const Point at = VornDCoverToPoint(node().at("Node_4"), node().at(icon).position(), *tip_);
    node().at("Image_Tip_Arrow").setX(at.x);
  });
}
