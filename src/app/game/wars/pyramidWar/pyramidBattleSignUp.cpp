/*
 * Lists the match times as cells to tick and signs the alliance up for the ticked ones after a
 * confirmation. initTimeRange builds the cells; req4Info asks how many alliances each slot has,
 * and the reply goes through initData to initView, which passes the counts to the cells. A cell
 * asks checkSignable before it takes a tick and reports a change to updateButton. btnSignUpClick
 * goes no further until counts have arrived, which jointNumBack records. When the server turns a
 * slot down, or the season's state or round changes, the cells are rebuilt without ticks.
 */
#include "app/game/wars/pyramidWar/pyramidBattleSignUp.h"

#include <algorithm>
#include <cmath>

#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/world/worldMapDefine.h"

VIEW_CLASS(pyramidBattleSignUp);
VIEW_CLASS(PyramidBattleSignUpSingle, .isPart = true);
VIEW_SAMPLE(pyramidBattleSignUp, [] {
  module<pyramidWarCtrl>().setState(gRegularSeasonState::APPLY_ING,
                                    gRegularSeasonAllianceState::NOT_APPLY);
  return Args{};
});
// Starts from the same state as the sample, but with slots 2 and 3 already held by the alliance.
VIEW_PHASE(pyramidBattleSignUp, signedUp, [] {
  module<pyramidWarCtrl>().setState(gRegularSeasonState::APPLY_ING,
                                    gRegularSeasonAllianceState::NOT_APPLY);
  module<pyramidWarCtrl>().setSignUpInfo(Table::list({2, 3}));
  return Args{};
});

namespace {

constexpr int kPostSeasonSlot = 2;  // the type of slot that is never listed
constexpr double kBusyShare = 0.8;
// Only fills in the text of the tip about the alliance's age. The limit itself comes from
// ALLIANCE_CREATETIME_MIN, so changing this number alone doesn't move it.
constexpr int kWeeksOfAge = 1;

// Whether the post-season has taken the slot.
bool isClosed(const PyramidMatchTime& slot) {
  // All three conditions are needed. While the post-season is still taking sign-ups, its slots
  // stay open here.
  const auto& postSeason = module<pyramidNewPostSeasonWarCtrl>();
  return pyramidWarltCtrl::isPostSeasonFieldType(slot.type()) && postSeason.isPostSeasonOpenned() &&
         postSeason.getPostSeasonWarState() != ePyramidWarState::APPLY_ING;
}

bool isEligible(const Member& member) {
  return member.uinfo().cityLevel() >= APPOINT_MEM_CITYLV_MIN;
}

// Rounds up, so a team that is only partly filled counts. If APPOINT_MAX were 30, 30 fighters
// would make one team, 31 would make (31 + 29) / 30 = 2, and none would make 0.
int teamsOf(int fighters) { return (fighters + APPOINT_MAX - 1) / APPOINT_MAX; }

// Counts all eligible members, including those whom freeFighters leaves out because they were
// chosen for the post-season.
int teamLimit() { return teamsOf(module<memberMgr>().getAllianceMemCountByCondition(&isEligible)); }

// Counts the members who can fight in the regular season. Those chosen for the post-season can't,
// once its sign-up is over.
int freeFighters() {
  const auto& postSeason = module<pyramidNewPostSeasonWarCtrl>();
  const bool isSigningUp = postSeason.getPostSeasonWarState() == ePyramidWarState::APPLY_ING;
  const Table taken = isSigningUp ? Table() : postSeason.getHcOutMembers();
  // The chosen members are keyed by their uid as text, hence the conversion.
  return module<memberMgr>().getAllianceMemCountByCondition([taken](const Member& member) {
    return isEligible(member) && !taken.has(std::to_string(member.minfo().uid()));
  });
}

// Returns the season's state and round. The state alone may be the same if the device has slept
// from one sign-up to the next.
std::pair<int, int> stateAndRound() {
  const pyramidWarCtrl& war = module<pyramidWarCtrl>();
  return {war.regularSeasonState(), war.regularCurRound()};
}

// Returns false so that a check can show its tip and fail in one statement.
bool refuses(const char* key, const Table& data = {}) {
  VornDShowMsgTip(i18n(key, data));
  return false;
}

}  // namespace

// ---- a match time

void PyramidBattleSignUpSingle::ctor(const Args&) {
  bindCellTap(node(), own([this] { itemClick(); }));
}

void PyramidBattleSignUpSingle::initData(const PyramidMatchTime& slot, const Table& signedData,
                                         const Look& look) {
  slot_ = slot;
  // Only the address is kept, and setAllianceCount reads through it later. The Look that is passed
  // in must therefore outlive the cell.
  look_ = &look;
  ifHasSingUp = placeOfId(signedData, slot.number()) > 0;
  // A slot that is closed or already held can't stay ticked, or it would be counted among the new
  // ones.
  if (isClosed(slot) || ifHasSingUp) isMeSelect = false;
  // A free slot shows the check box, a held one the mark, and a closed one neither.
  check_->setVisible(!isClosed(slot) && !ifHasSingUp);
  mark_->setVisible(!isClosed(slot) && ifHasSingUp);
  showTick();
  const bool isFree = !isClosed(slot) && !ifHasSingUp;
  setChildText(node(), "Text_num", isFree ? std::to_string(slot.number()) : "");
  setChildText(node(), "Text_rangeTime_Day", pyramidWarltCtrl::getMatchtimeDay(slot.number()));
  setChildText(node(), "Text_rangeTime_HMS", look.range(slot.number()));
  // Stays blank until setAllianceCount brings a number.
  load_->setText("");
  node().setTouchEnabled(!ifJoinLordReachMax && !ifHasSingUp);
}

// Needs initData to have run, because it reads slot_ and look_. It can run again on the same cell
// whenever new counts arrive.
void PyramidBattleSignUpSingle::setAllianceCount(int count, int capacity) {
  joinLord = count;
  ifJoinLordReachMax = capacity <= count;
  // Picture and greyness go back to normal first, so nothing is left over from an earlier count.
  ground_->showFrame(resbw("blazingbattlefield_bg11.png"));
  VornDSetGray(&node(), false);
  const char* text = "new_battlefield_title_19";
  Color color = look_->free;
  // The first match wins: closed, then full, then busy. With room for 12, a slot is busy from
  // floor(0.8 * 12) = 9 alliances and full from 12.
  if (isClosed(slot_)) {
    text = "Seasonfight_text_37";
    color = look_->closed;
    ground_->showFrame(resbw("lianmengzb_beijing06.png"));
  } else if (ifJoinLordReachMax) {
    text = "new_battlefield_title_17";
    color = look_->full;
    VornDSetGray(&node(), true);
  } else if (std::floor(kBusyShare * capacity) <= count) {
    text = "new_battlefield_title_18";
    color = look_->busy;
  }
  load_->setText(i18n(text));
  load_->setTextColor(color);
  // A closed slot that isn't full still takes taps, so that checkSignable can tell the player why
  // it can't be ticked.
  node().setTouchEnabled(!ifJoinLordReachMax && !ifHasSingUp);
  // Comes after the greying of the whole cell, so it decides how the ground looks: grey if the
  // slot is full, unless the alliance holds it.
  VornDSetGray(ground_.get(), ifJoinLordReachMax && !ifHasSingUp);
}

void PyramidBattleSignUpSingle::itemClick() {
  // Only ticking needs permission; a tick can always be taken away. The question is asked before
  // isMeSelect changes, so tickedCount doesn't include this cell yet.
  if (!isMeSelect && !mayBeTicked_(slot_)) return;
  isMeSelect = !isMeSelect;
  showTick();
  changed_();
}

void PyramidBattleSignUpSingle::showTick() { check_->setSelected(isMeSelect); }

// ---- permission to sign up

// Each check that fails shows a tip. The checks that include `isAllowed` run only if no earlier
// check has failed.
bool pyramidBattleSignUp::checkRight() {
  const pyramidWarCtrl& war = module<pyramidWarCtrl>();
  const allianceMgr& alliances = module<allianceMgr>();
  // Read from the module and not from signedData, since this function is static and has no screen
  // to ask.
  const int held = pyramidClientModule::getSignUpInfo().size();
  bool isAllowed = true;
  if (worldMapDefine::isInRemains()) isAllowed = refuses("dragonbattle_text_169");
  // At most one tip comes from this chain. Having no free fighters is tested before the number of
  // teams, because 0 teams would also fail that test and give the less exact tip.
  if (!alliances.hasJoinAlliance()) {
    isAllowed = refuses("common_text_3329");
  } else if (!pyramidClientModule::isMeOfficer()) {
    isAllowed = refuses("new_battlefield_des_03");
  } else if (freeFighters() == 0) {
    isAllowed = refuses("new_battlefield_des_90");
  } else if (teamsOf(freeFighters()) <= held) {
    // Every held slot uses up a team. If APPOINT_MAX were 30, 55 free fighters would make two
    // teams, so an alliance with two slots is refused a third.
    isAllowed = refuses("new_battlefield_des_09");
  }
  if (isAllowed && war.pyramidWarOpenState() == gPyramidWarOpenState::NOT_OPEN)
    isAllowed = refuses("new_battlefield_des_04");
  if (war.getMaxTeamCount() <= held) isAllowed = refuses("new_battlefield_des_32");
  if (isAllowed && (war.regularSeasonState() != gRegularSeasonState::APPLY_ING ||
                    war.regularSeasonAllianceState() == gRegularSeasonAllianceState::APPLY_ED))
    isAllowed = refuses("new_battlefield_des_67");
  if (isAllowed && !war.isCanApplyByAid(alliances.getOwnAid()))
    isAllowed = refuses("new_battlefield_des_05", {{"num", pyramidTeams::kOfKingdom}});
  // Worked out even for a player without an alliance, but only used while isAllowed holds, which
  // requires one. An age equal to the minimum passes.
  const double age =
      serviceFunctions::systemTime() - alliances.getAllianceProperty("creatTime").num();
  if (isAllowed && age < ALLIANCE_CREATETIME_MIN(sdkHooks().isBeta()))
    isAllowed = refuses("new_battlefield_des_06", {{"week", kWeeksOfAge}});
  return isAllowed;
}

// ---- the screen

void pyramidBattleSignUp::initCfg() {
  isHidePrePanel = true;
  setBackGround(0);
}

void pyramidBattleSignUp::initUi() { showTitle(*this, i18n("common_text_3323")); }

const PyramidBattleSignUpSingle::Look& pyramidBattleSignUp::look() const {
  // Static, because the cells keep a pointer to it. An override has to return something that lives
  // as long.
  static constexpr PyramidBattleSignUpSingle::Look kLook{
      130,           &pyramidWarltCtrl::getMatchtimeRangeHMS,
      {0, 190, 30},  {254, 69, 69},
      {255, 192, 0}, {0, 190, 30},
      "#ffffff",     "#00be1e"};
  return kLook;
}

void pyramidBattleSignUp::ctor(const Args&) {
  initCfg();
  initUi();
  setChildText(node(), "Text_content", i18n("common_text_3324"));
  time_->setText("");
  VornDAutoScaleButtonText(&*signUp_, 0.9 * signUp_->width());
  bindClick(*signUp_, own([this] { btnSignUpClick(); }));
  template_->setVisible(false);
  // The cells are built before the request goes out, so a reply has cells to fill.
  initTimeRange();
  req4Info();
}

void pyramidBattleSignUp::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_APPLYTIMEBACK",
                  [this](const Table& m) { initData(m); });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPSUCCESS",
                  [this](const Table& m) { signUpBack(m); });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPFAIL",
                  [this](const Table&) { signUpErrBack(); });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE", [this](const Table&) {
    if (stateAndRound() == shown_) return;  // keeps the player's ticks
    // Also stores the new state and round in shown_, which the next message is compared with.
    checkInTime();
    initTimeRange();
    req4Info();
  });
}

void pyramidBattleSignUp::endShow() { checkInTime(); }

void pyramidBattleSignUp::checkInTime() {
  const pyramidWarCtrl& war = module<pyramidWarCtrl>();
  // Filled for the first time when endShow calls this.
  shown_ = stateAndRound();
  Handle<timerLabel> time = VornDCreateTimerLabel(*time_);
  // An earlier countdown is stopped before the state is tested. Otherwise it would go on writing
  // into the label after sign-up has ended or the alliance has applied.
  time->endTime();
  time_->setText("");
  if (war.regularSeasonState() != gRegularSeasonState::APPLY_ING ||
      war.regularSeasonAllianceState() != gRegularSeasonAllianceState::NOT_APPLY)
    return;
  time->setTimeLast([](const std::string& left, double) {
    return i18n("common_text_766", {{"time", left}});
  });
  time->beginTime(war.getLeftTime(war.regularSeasonState()));
}

// Lists the match times in two columns, in reading order, without any ticks.
void pyramidBattleSignUp::initTimeRange() {
  std::vector<PyramidMatchTime> slots;
  for (const PyramidMatchTime& slot : pyramidWarltCtrl::getMatchtimeList())
    if (slot.type() != kPostSeasonSlot) slots.push_back(slot);
  signedData = pyramidClientModule::getSignUpInfo();
  // The handles to the old cells are dropped along with their nodes, so tickedCount and initView
  // see only the new ones.
  singleTbl.clear();
  list_->inner().removeAllChildren();

  const double rowHeight = look().rowHeight, width = list_->width();
  // Rounds up: seven slots need four lines, which take 4 * 130 = 520 at the default row height.
  const int lines = int(slots.size() + 1) / 2;
  const double height = std::max(list_->height(), lines * rowHeight);
  list_->setInnerSize({width, height});
  for (int i = 0; i < int(slots.size()); ++i) {
    // Even indexes go to the left, or to the right when VornDFIsRA() holds.
    const bool isLeft = (i % 2 == 0) != VornDFIsRA();
    Ref<Node> cell = template_->clone();
    cell->setVisible(true);
    // i / 2 is a whole-number division that gives the line. For i = 3 it is 1, so the cell lies
    // 1.5 rows below the top, beside i = 2.
    cell->setPosition(width * (isLeft ? 0.25 : 0.75), height - (i / 2 + 0.5) * rowHeight);
    list_->addChild(cell);
    auto single = createView<PyramidBattleSignUpSingle>(cell);
    single->setCallBack([this](const PyramidMatchTime& slot) { return checkSignable(slot); });
    single->setCheckBoxStateChangeCallBack([this] { updateButton(); });
    single->initData(slots[std::size_t(i)], signedData, look());
    singleTbl.push_back(single);
  }
  updateButton();
  initTeamNumTip();
}

// Dims the button for signing up while nothing is ticked. A dimmed button still responds to taps.
void pyramidBattleSignUp::updateButton() { signUp_->setBright(tickedCount() > 0); }

int pyramidBattleSignUp::tickedCount() const {
  return int(std::ranges::count_if(singleTbl, [](const auto& row) { return row->isMeSelect; }));
}

// ---- the number of alliances in each slot

void pyramidBattleSignUp::req4Info() {
  VornDCreatrNewLoading(this);
  // Read before the reply comes, because initView passes it on as the capacity of each slot.
  maxAlliance = module<pyramidWarCtrl>().getRegularSeasonApplyMaxAllianceNum();
  keepAsking(*this, [] { return module<pyramidWarCtrl>().regularSeasonGetApplyInfoReq(); });
}

void pyramidBattleSignUp::initData(const Table& message) {
  VornDCloseLoading(this);
  allianceCountInfo = message["info"]["retdata"].table();
  signedData = pyramidClientModule::getSignUpInfo();
  initView();
}

void pyramidBattleSignUp::initView() {
  initTeamNumTip();
  // Without counts jointNumBack stays false, and the button keeps answering that there is no reply
  // yet.
  if (allianceCountInfo.isEmpty()) return;
  // The counts are keyed by slot number as text. A cell whose slot is missing from them keeps the
  // text it has.
  for (const auto& single : singleTbl)
    if (const Value count = allianceCountInfo[std::to_string(single->number())]; count.isTrue())
      single->setAllianceCount(count.integer(), maxAlliance);
  jointNumBack = true;
}

void pyramidBattleSignUp::initTeamNumTip() {
  // Here "member" is the number of slots held and "total" the number of teams the alliance could
  // fill.
  const std::string teams =
      i18n("common_text_155", {{"total", teamLimit()}, {"member", signedData.size()}});
  teams_->setText(i18n_html("new_battlefield_des_91", Table{{"num", teams}},
                            Table{{"num", Table{{"color", look().teams}}},
                                  {"__default", Table{{"color", look().teamsRest}}}}));
}

// ---- signing up

bool pyramidBattleSignUp::checkSignable(const PyramidMatchTime& slot) const {
  // Held slots and ticks count together. With a maximum of 3, one held slot and one tick make 2,
  // so another tick is allowed; after it, 3 <= 3 refuses the next.
  const int taken = signedData.size() + tickedCount();
  if (isClosed(slot)) return refuses("Seasonfight_tips_10");
  if (module<pyramidWarCtrl>().getMaxTeamCount() <= taken) return refuses("new_battlefield_des_08");
  if (teamLimit() <= taken) return refuses("new_battlefield_des_09");
  return true;
}

// Besides showing the tip, it rebuilds the cells, which drops the ticks. initView then puts the
// last known counts on the new cells, without a new request.
void pyramidBattleSignUp::refuse(const char* key) {
  refuses(key);
  initTimeRange();
  initView();
}

void pyramidBattleSignUp::btnSignUpClick() {
  if (!jointNumBack) return void(VornDShowMsgTip(i18n("login_no_answer")));
  // Asked for again because the alliance may have gained slots since the cells were built. Ticked
  // slots that it holds by now are left out.
  const Table held = pyramidClientModule::getSignUpInfo();
  Table numbers;
  for (const auto& single : singleTbl)
    if (single->isMeSelect && !placeOfId(held, single->number())) numbers.push(single->number());
  // If something was ticked, all of it is already held; otherwise nothing was ticked. The key is
  // chosen before refuse() clears the ticks.
  if (numbers.isEmpty())
    return refuse(tickedCount() > 0 ? "new_battlefield_des_07" : "new_battlefield_des_36");
  // With a maximum of 3, two held slots and two new ones make 4, so the whole choice is refused
  // and not cut down.
  if (module<pyramidWarCtrl>().getMaxTeamCount() < signedData.size() + numbers.size())
    return refuse("new_battlefield_des_32");
  // The numbers are copied into the handler, since the cells may be rebuilt while the box is open.
  // For the same reason checkRight runs only after the player confirms.
  VornDShowMsgBox(i18n("new_battlefield_des_37"), i18n("common_text_204"), {},
                  onYes(own([this, numbers] {
                    if (!checkRight()) return;
                    VornDCreatrNewLoading(this);
                    module<pyramidWarCtrl>().regularSeasonApplyReq(numbers);
                  })));
}

void pyramidBattleSignUp::signUpBack(const Table& message) {
  VornDCloseLoading(this);
  // Even this reply can name slots that were turned down. The panel closes only if there are none;
  // otherwise each gets its own line in one tip.
  const Table refused = message["failedNumbers"].table();
  if (refused.isEmpty()) {
    VornDShowMsgTip(i18n("new_battlefield_des_38"));
    return closePanel();
  }
  std::string lines;
  for (const Value& slot : refused.values()) {
    const std::string time = pyramidWarltCtrl::getMatchtimeDescForSignUp(slot.integer());
    lines += (lines.empty() ? "" : "\n") + i18n("new_battlefield_des_73", {{"time", time}});
  }
  VornDShowHelpMsgTip(lines);
  req4Info();
  // Builds the cells again from the current sign-ups. Their counts stay blank until the reply to
  // the request above.
  initTimeRange();
}

void pyramidBattleSignUp::signUpErrBack() {
  VornDCloseLoading(this);
  req4Info();
  initTimeRange();
  // Shows the last known counts on the new cells while the fresh ones are on their way.
  initView();
}
