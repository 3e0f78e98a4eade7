// The rewards of the mobilization's stages, with three to choose from for each. Once the
// mobilization is settled, the player receives one for every stage that their alliance has reached.
#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tipPlacement.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/items/itemEffects.h"
#include "app/state/city/mainCityFunctions.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

using namespace gMobilizationAliStatus;

// Rows, slots and options are built once in the constructor from the controllers' data. After that
// a choice changes just the glows of its stage, and a successful claim changes just the button and
// isClaimed. selTable is the one record of what is chosen: the glows, the check before a claim and
// the request itself all read it. Stages and slots count from 1, while the vectors count from 0.
class allianceTaskReward : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onExitPanel() override { sendSelTable(); }

 private:
  // One of the three rewards of a stage.
  struct Option {
    Ref<Node> slot;
    int stage = 0;
    Value index;  // used to request the reward
    Value itemId;
    // Both flags come from comparing the stage with stageRank. With a rank of 2, stages 1 and 2
    // have neither flag, stage 3 is gray, and stages from 4 on are both gray and locked.
    bool isGray = false, isLock = false;
  };

  void init();
  std::string note() const;
  void makeRows(int count);
  void initPanle(Node& row, const Table& options, int stage);
  void initItem(Option option, const Value& count);
  void showClaimed();
  bool isChosen(const Option& option) const;
  void selStage(int stage);
  int getFirstUnSel() const;
  void jumpToStage(int stage);
  void sendSelTable();

  void onClick_btn_award();
  void onClick_Button_show(const Touch& touch, const Option& option);
  void choose(const Option& option);
  void openItemInfo(ItemId itemId, Node& button);
  void closeItemInfo();
  void sMsgGetAwardBack(const Value& error);

  Table selTable;  // the chosen option of each stage; shared with the controller
  int stageRank = 0, activityStatus = 0, mobiAliStatus = 0;
  bool isClaimed = false;
  std::vector<Ref<Node>> tblPanels;
  // The options of all stages in one list, in the order in which their slots were filled. Each
  // button remembers its option's position here.
  std::vector<Option> options_;
  Weak<Node> itemTips;
  Child<ScrollView> list_{this, "ScrollView_node"};
  Child<Button> award_{this, "btn_award"};
};

VIEW_CLASS(allianceTaskReward);

namespace {

constexpr int kSlots = 3;
constexpr double heightPanel = 140, widthPanel = 530;
constexpr double kSlotPitch = 140, kFirstSlot = 130, kBelowRows = 70;
constexpr double kHold = 0.3;
constexpr Color kGrayNumber{120, 120, 120};

// An empty awardInfo means that nothing has been paid out yet.
bool isPaid() {
  return !module<playerMobilizationCtrl>().getPersonalMissionData()["awardInfo"].table().isEmpty();
}

bool isSettling(int status) { return status == gMobilizationActivityStatus::ACTIVITY_CALCULATE; }

}  // namespace

// Options can be chosen only while the activity is settling, so the sample sets that state first.
// It starts with option 2 chosen for stage 1.
VIEW_SAMPLE(allianceTaskReward, [] {
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  mobilization.setState(gMobilizationActivityStatus::ACTIVITY_CALCULATE);
  mobilization.selectInfo({{1, 2}});
  return Args{};
});
VIEW_PHASE(allianceTaskReward, preview, [] { return Args{}; });
VIEW_PHASE(allianceTaskReward, claimed, [] {
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  mobilization.setState(gMobilizationActivityStatus::ACTIVITY_CALCULATE);
  mobilization.selectInfo({{1, 2}, {2, 1}, {3, 3}});
  mobilization.reqGetStageAward(mobilization.getSelectInfo());
  return Args{};
});

void allianceTaskReward::ctor(const Args&) {
  showTitle(*this, i18n("common_text_3143"));
  award_->setVisible(false);
  setChildText(*award_, "Text_btnTitle", i18n("common_text_1146"));
  bindClick(*award_, [this] { onClick_btn_award(); });
  init();
  VornDCreateFireEffectNode(&node().at("frame_lace_base_L"), &node().at("frame_lace_base_R"));
}

void allianceTaskReward::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK",
                  [this](const Table& m) { sMsgGetAwardBack(m["err"]); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_ACTIVITY_CLOSE",
                  [](const Table&) { VornDRemoveAllPanelFromManager(); });
}

void allianceTaskReward::init() {
  const playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  const Table personal = mobilization.getPersonalMissionData();
  // Without alliance data an empty table takes its place, so the score can still be looked up
  // below.
  const Table alliance = mobilization.getAllianceMobiInfo().value_or(Table());
  activityStatus = mobilization.getActivityStatus().status();
  mobiAliStatus = mobilization.getUserMobiAliStatus();
  stageRank =
      mobilizationltCtrl::getActivitStage(alliance["score"].num(), personal["matchlev"].integer());
  award_->setVisible(isSettling(activityStatus));
  setChildText(node(), "Text_small_title", note());
  // This has to come before the rows are built, because initItem() reads selTable to light the
  // chosen options.
  selTable = mobilization.getSelectInfo();

  const Table stages = personal["awardListInfo"].table();
  makeRows(stages.size());
  for (int k = 1; k <= stages.size(); ++k)
    initPanle(*tblPanels[std::size_t(k - 1)], stages[k].table(), k);
  // If the reward was paid before the screen opened, the button starts disabled and the choices
  // can't be changed.
  if (isPaid()) showClaimed();
  list_->jumpToTop();
}

// Before settling, the note is the same for everyone. While settling, it depends on the player's
// status and, for a normal status, first on the castle level and then on hasShare().
std::string allianceTaskReward::note() const {
  if (!isSettling(activityStatus)) return i18n("common_text_3581");
  switch (mobiAliStatus) {
    case STATUS_NORMAL:
      if (mainCityFunctions::getCastleLv() < CASTLE_LV15_LIMITED) return i18n("common_text_3587");
      return i18n(module<playerMobilizationCtrl>().hasShare() ? "common_text_3585"
                                                              : "alliance_task_text_09");
    case STATUS_NOT_JOIN_WHEN_START:
    case STATUS_ALLIANCE_UNORGANIZED:
      return i18n("common_text_3557");
    case STATUS_NOT_ORIGIN_ALLIANCE:
      return i18n("common_text_3586");
    case STATUS_NOT_CASTLE_NOTENOUGH:
      return i18n("legendaryking_text_22", {{"lv", CASTLE_LV15_LIMITED}});
    default:
      return i18n("common_text_3581");
  }
}

// ---- rows

// Copies the template's only slot until there are three, then uses the template as the first row.
void allianceTaskReward::makeRows(int count) {
  // The slots are completed before any row is cloned, so each cloned row already holds all three
  // under the names item_1 to item_3, by which initPanle() finds them.
  const Ref<Node> row(&node().at("Panel_single"));
  const Ref<Node> slot(&row->at("item_single"));
  for (int k = 1; k <= kSlots; ++k) {
    const Ref<Node> copy = k == 1 ? slot : slot->clone();
    copy->setTag(k);
    copy->setName("item_" + std::to_string(k));
    // Slots 1 to 3 stand at x 130, 270 and 410. In right-to-left layouts they are mirrored within
    // the row's width of 530, to 400, 260 and 120.
    const double x = kSlotPitch * (k - 1) + kFirstSlot;
    copy->setX(VornDFIsRA() ? widthPanel - x : x);
    if (k > 1) row->addChild(copy);
  }
  // The content is at least kBelowRows taller than the list itself, even with few rows.
  // jumpToStage() divides by that difference, so it must not become zero.
  const double height = std::max(count * heightPanel, list_->height()) + kBelowRows;
  list_->setInnerSize({list_->width(), height});
  for (int k = 1; k <= count; ++k) {
    tblPanels.push_back(k == 1 ? row : row->clone());
    list_->addChild(tblPanels.back());
    // Rows are placed downwards from the top of the content. With five rows that are taller than
    // the list, the height is 5 * 140 + 70 = 770, so the first row is at y 630 and the last at 70.
    tblPanels.back()->setPosition(widthPanel / 2, height - heightPanel * k);
  }
  // With no stages the template isn't used as a row, so it is hidden.
  row->setVisible(count > 0);
}

void allianceTaskReward::initPanle(Node& row, const Table& options, int stage) {
  setChildText(row, "Text_name", i18n("common_text_622", {{"section", stage}}));
  Text& tip = row.at<Text>("Text_tip");
  tip.setText(i18n("common_text_3583"));
  for (int k = 1; k <= kSlots; ++k) {
    Node& slot = row.at("item_" + std::to_string(k));
    // A stage may offer fewer than three options, and its spare slots are hidden.
    slot.setVisible(k <= options.size());
    if (k > options.size()) continue;
    const Table option = options[k].table();
    initItem({.slot = Ref<Node>(&slot),
              .stage = stage,
              .index = option["index"],
              .itemId = option["reward"][1],
              .isGray = stage > stageRank,
              .isLock = stage > stageRank + 1},
             option["reward"][2]);
  }
}

void allianceTaskReward::initItem(Option option, const Value& count) {
  Node& slot = *option.slot;
  Node &quality = slot.at("Image_quality"), &icon = slot.at("Image_item"),
       &countGround = slot.at("Image_num"), &number = slot.at("Text_num"),
       &glow = slot.at("Image_glow"), &tip = slot.at("Text_item_tip");
  quality.showFrame(publicRead::getBg(option.itemId));
  icon.showFrame(publicRead::getIcon(option.itemId));
  setChildText(slot, "Text_num", itemCountText(count));
  Handle<View> badge = VornDShowNumForItem(slot.at("Image_frame"));
  badge->call("initWithData", {Table{{"iid", option.itemId}}});
  // The glow reflects the choice held in selTable, so a choice made on an earlier visit is lit
  // again.
  glow.setVisible(isChosen(option));
  if (option.isLock) {
    // A locked slot doesn't reveal its item: the icon is replaced, and the count and the badge are
    // hidden. onClick_Button_show() withholds the description too.
    icon.showFrame("common_skill_icon01.png");
    VornDSetNodeArrayVisible({badge.node().get(), &number, &countGround}, false);
    VornDSetArrayGray({&quality, &icon, &glow, &tip}, true);
  } else if (option.isGray) {
    VornDSetArrayGray({&quality, &countGround, &icon, &number, &glow, &tip}, true);
    // The badge is a view of its own and isn't among the nodes grayed above, so it gets its gray
    // as a color.
    badge.node()->setColor(kGrayNumber);
  }
  const std::size_t position = options_.size();
  options_.push_back(option);
  Node& button = slot.at("Button_show");
  // Touches are passed on, so that a drag which begins on a button can still scroll the list.
  button.setSwallowsTouches(false);
  // The button keeps a position instead of a reference, because options_ is still growing and a
  // later push_back may move its elements.
  button.onTouch(
      [this, position](const Touch& touch) { onClick_Button_show(touch, options_[position]); });
}

// ---- choices

bool allianceTaskReward::isChosen(const Option& option) const {
  // An option without an index doesn't count as chosen, whatever the stage's entry in selTable
  // holds.
  return !option.index.isNothing() && selTable.byId(option.stage).num() == option.index.num();
}

// Sets the glow of each option of the stage again from selTable, which turns the previous choice
// off as well as the new one on. The table must therefore be changed before this is called.
void allianceTaskReward::selStage(int stage) {
  for (const Option& option : options_)
    if (option.stage == stage) option.slot->at("Image_glow").setVisible(isChosen(option));
}

// Checks just the stages that were reached. With a rank of 3 and choices for stages 1 and 3 it
// returns 2. The result is -1 if nothing is missing, which includes a rank of 0.
int allianceTaskReward::getFirstUnSel() const {
  for (int stage = 1; stage <= stageRank; ++stage)
    if (selTable.byId(stage).isNothing()) return stage;
  return -1;
}

void allianceTaskReward::sendSelTable() { module<playerMobilizationCtrl>().selectInfo(selTable); }

void allianceTaskReward::choose(const Option& option) {
  if (!isSettling(activityStatus)) return void(VornDShowMsgTip(i18n("common_text_3581")));
  // These cases are refused without a tip: the stage isn't reached, the reward is already claimed,
  // or the player's status rules a choice out.
  if (option.isGray || isClaimed || mobiAliStatus == STATUS_NOT_CASTLE_NOTENOUGH) return;
  // The entry is stored under the stage, so a new choice replaces the earlier one and a stage has
  // at most one.
  selTable.setById(option.stage, option.index);
  selStage(option.stage);
  // The choices are sent now, because the mobilization or the game may end before the screen
  // closes.
  sendSelTable();
}

// One button serves two purposes: holding it for kHold seconds opens the item's description, and
// releasing it chooses the option. A release after a long hold does both, while a canceled touch,
// such as one that turned into a scroll, chooses nothing.
void allianceTaskReward::onClick_Button_show(const Touch& touch, const Option& option) {
  Node& button = *touch.node;
  if (touch.phase == TouchPhase::Began && !option.isLock)
    button.run(sequence(
        {delay(kHold), [this, &button, id = option.itemId] { openItemInfo(id, button); }}));
  if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled) return;
  if (touch.phase == TouchPhase::Ended) VornDPlaySound();
  // Stops the pending delay, so a tap shorter than kHold doesn't open the description after the
  // finger has gone.
  button.stopActions();
  closeItemInfo();
  if (touch.phase == TouchPhase::Ended) choose(option);
}

void allianceTaskReward::openItemInfo(ItemId itemId, Node& button) {
  // There is one description at a time, and itemTips can refer to just one, so an earlier one is
  // removed first.
  closeItemInfo();
  Handle<basePanel> tips = VornDCreatePanel("commonItemTips");
  tips->initData({itemId});
  VornDFAutoAlignCommonItemTipsEx(&node(), button, *tips);
  itemTips = tips.node().get();
}

void allianceTaskReward::closeItemInfo() {
  if (itemTips) itemTips->removeFromParent();
  itemTips = nullptr;
}

// Scrolls the stage's row into view, in two steps if it is far away.
void allianceTaskReward::jumpToStage(int stage) {
  constexpr double kBelow = 100, kSlow = 0.2, kPause = 0.3, kLast = 0.1, kBeyond = 0.5;
  constexpr int kJump = 1;
  // An earlier jump may still be waiting for its second step, which would pull the list back to
  // the old stage.
  node().stopActionsByTag(kJump);
  const double y = tblPanels[std::size_t(stage - 1)]->y() - kBelow;
  const double way = list_->innerSize().height - list_->height();
  // Zero percent is the top of the content and 100 the bottom. With a content height of 1470 and a
  // list height of 600, way is 870; stage 8 has its row at 350, so y is 250 and the result about
  // 71. Rows near either end are clamped.
  const double percent = std::clamp(100 * (1 - y / way), 0.0, 100.0);
  // The sum is the target's height within the visible part of the list. If it is less than half
  // the list's height, one short scroll is enough.
  if (std::abs(y + list_->innerPosition().y) < list_->height() / 2)
    return list_->scrollToPercent(percent, kSlow);
  // The first step goes half a percent too far, and after a pause the second settles on the exact
  // place.
  node().run(
      sequence({[this, percent] { list_->scrollToPercent(percent + kBeyond, kSlow, false); },
                delay(kSlow + kPause), [this, percent] { list_->scrollToPercent(percent, kLast); }})
          .tagged(kJump));
}

// ---- the claim

void allianceTaskReward::onClick_btn_award() {
  // A claim needs a choice for each stage reached. If one is missing, the player is taken to the
  // first such stage and nothing is requested.
  if (const int missing = getFirstUnSel(); missing > 0) {
    VornDShowMsgTip(i18n("common_text_3585"));
    return jumpToStage(missing);
  }
  VornDCreatrNewLoading(this);
  module<playerMobilizationCtrl>().reqGetStageAward(selTable);
}

void allianceTaskReward::sMsgGetAwardBack(const Value& error) {
  VornDCloseLoading(this);
  // After an error the button stays enabled and isClaimed stays false, so the player can change a
  // choice or try again.
  if (error != gErrDef::Err_None) return void(VornDShowMsgTip(i18n("alliance_task_main_15")));
  showClaimed();
}

// Used both when the screen opens on a reward already paid and when a claim succeeds. Setting
// isClaimed makes choose() refuse further changes, while the glows keep showing what was picked.
void allianceTaskReward::showClaimed() {
  isClaimed = true;
  award_->setEnabled(false);
  setChildText(*award_, "Text_btnTitle", i18n("common_text_1892"));
}
