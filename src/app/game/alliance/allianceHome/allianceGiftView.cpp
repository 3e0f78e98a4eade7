/*
 * Shows the alliance's gifts on two pages, with the level bars and the honour box above them. The
 * controller owns the data: taps send requests, and the messages that come back redraw the parts
 * they concern. The list is drawn from gifts_, a copy of the chosen page. Each change of that copy
 * ends in refreshButtons, which also updates the badges and the honour box. Rewards arrive in a
 * message of their own, which shows the items and sends icons flying to the bars.
 */
#include "app/game/alliance/allianceHome/allianceGiftView.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/progress/redPoints.h"
#include "app/game/alliance/allianceHome/allianceGiftSingle.h"
#include "app/state/base/keepAsking.h"
#include "app/state/player/settingCtrl.h"
#include "engine/layout/timeline.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

VIEW_CLASS(allianceGiftView);
VIEW_SAMPLE(allianceGiftView, [] { return Args{}; });

namespace {

constexpr Size kCell{570, 128};
constexpr Color kChosenTitle{80, 52, 0}, kOtherTitle{184, 172, 157};
constexpr double kLowScale = 0.75, kLowOffset = 30;  // of the empty list's hint, on low screens
constexpr double kScrollTime = 0.1;
constexpr double kHonorNameWidth = 215;  // the room between the level and the frame
constexpr double kHiddenTitleWidth = 151;
constexpr Size kHiddenBox{42, 66};  // the check box's touch area, without the width of its title

// Ties a gift type to the nodes of its tab. The honour type has no entry, since its gift is shown
// in the head and not on a page.
struct Page {
  int giftType;
  const char *button, *badge;
};
constexpr Page kPages[] = {{gAllianceGiftType::NORMAL, "Button_normal", "Image_normalCount"},
                           {gAllianceGiftType::RARE, "Button_rare", "Image_rareCount"}};

}  // namespace

void allianceGiftView::ctor(const Args&) {
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_title")
      ->setTitle(i18n("Alliance_gift_002"));
  // Must exist before selectPage below, which reaches refreshHonorBox by way of refreshList and
  // refreshButtons, and that uses this label.
  honorTime_ = VornDCreateTimerLabel(node().at("Text_honorTime"));
  honorTime_->setTimeLast([](const std::string& time, double) {
    return i18n("Alliance_gift_005", {{"time", time}});
  });
  for (const char* bar : {"CCS_commonProgressBar_exp", "CCS_commonProgressBar_honor"})
    VornDShowShadow(node().at(bar).at<Text>("Text_progress"), {0, 0, 0}, {0.5, -0.5}, 0.5);
  bindButtons();
  initHidden();
  if (Stage::get().display().height < kDesignHeight) {
    empty_->setScale(kLowScale);
    empty_->setY(empty_->y() - kLowOffset);
  }
  // The rows are drawn from gifts_, so refreshList and updateRow only change that table and never
  // fill a cell themselves.
  layout_ = VornDCreateLayout(
      list_->inner(),
      {.eTable = gifts_,
       .scroll = list_.get(),
       .createCell = [](const CellInfo&) { return createView<allianceGiftSingle>().node(); },
       .refreshCell =
           [](const CellInfo& info) {
             info.cell->as<allianceGiftSingle>().initData({info.getData()});
           },
       .getCellSize = [](const Value&) { return kCell; },
       .alignH = gAlignH::center});
  keepAsking(*this, [] { return module<allianceGiftCtrl>().reqInitData(); });
  // The loading sign stays until MESSAGE_ALLIANCE_GIFT_INIT closes it. Meanwhile the calls below
  // show what the controller already holds.
  VornDCreatrNewLoading(this);
  selectPage(gAllianceGiftType::NORMAL);
  refreshBars();
  playTimeline(node(), className());
}

void allianceGiftView::bindButtons() {
  for (const Page& page : kPages)
    bindClick(node().at(page.button), [this, type = page.giftType] { selectPage(type); });
  bindClick(*claimAll_, [] { module<allianceGiftCtrl>().reqOnekeyReward(); });
  bindClick(*delete_, [this] { deleteSpent(); });
  bindClick(*openHonor_, [this] {
    // The gift is looked up again at the tap, so nothing is requested if it has gone since the
    // last refresh.
    if (auto gift = honorGift()) module<allianceGiftCtrl>().reqGiveReward(gift->id());
  });
  // honorBox_ is read at the tap and so describes the box shown at that time.
  bindClick(node().at("Button_honorTip"), [this] { VornDShowMsgBox(i18n(honorBox_.des())); });
  bindClick(node().at("Button_help"), [] {
    VornDShowHelpMsgTip(i18n("Alliance_giftdes_008"),
                        {.align = Align(VornDFLabelR()), .title = i18n("Alliance_gift_002")});
  });
  VornDShowItemTip(*this, node().at("Button_giftTip"), {.des = i18n("Alliance_giftdes_007")});
}

void allianceGiftView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_GIFT_INIT", [this](const Table&) {
    VornDCloseLoading(this);
    refreshList();
    refreshBars();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_GIFT_LIST_CHANGE",
                  [this](const Table&) { refreshList(); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GIFT_LIST_SINGLE_CHANGE",
                  [this](const Table& message) { updateRow(message["data"]); });
  // The honour box depends on the alliance's level when no box is waiting, so it is refreshed
  // together with the bars.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_GIFT_REFRESH_BASE_INFO", [this](const Table&) {
    refreshBars();
    refreshHonorBox();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_GIFT_GET_REWARD",
                  [this](const Table& message) { playReward(message); });
}

// ---- the list

void allianceGiftView::selectPage(int giftType) {
  // page_ must be set first, because refreshList and refreshButtons read it.
  page_ = giftType;
  for (const Page& page : kPages) {
    Button& button = node().at<Button>(page.button);
    bool isChosen = page.giftType == giftType;
    button.setBright(isChosen);
    // The chosen tab takes no touches, so tapping it cannot reload the list and jump to the top.
    button.setTouchEnabled(!isChosen);
    button.setTitleColor(isChosen ? kChosenTitle : kOtherTitle);
  }
  refreshList();
  list_->jumpToTop();
}

void allianceGiftView::refreshList() {
  // The deep copy keeps the controller's table apart from gifts_, in which updateRow replaces
  // entries.
  Table gifts = module<allianceGiftCtrl>().getItemListByType(page_).table.deepCopy();
  empty_->setVisible(gifts.isEmpty());
  gifts_->replace(gifts);
  refreshButtons();
}

// Shows the changed gift if it is in the list. The rest is refreshed in any case, because the gift
// may be on the other page or be the honour box.
void allianceGiftView::updateRow(const AllianceGift& gift) {
  gifts_->walk([&](int position, const Value& entry) {
    // Leaves only this step of the walk; the other entries are still visited.
    if (!(AllianceGift(entry).id() == gift.id())) return;
    // Taken before the update, so that the scroll afterwards goes by the position the player was
    // at. A first visible index of 3 gives 4 as the target. A change in the first row does not
    // scroll.
    int first = layout_->getFirstVisibleItemIndex() + 1;
    gifts_->update(position, gift);
    if (position > 1) layout_->scrollToIndex(first, kScrollTime);
  });
  refreshButtons();
}

// Sorts the page's gifts into claimable and spent, where spent means anything that cannot be
// claimed. One of each enables "claim all" and shows the delete button; an empty page does
// neither. "Claim all" is visible on the normal page only.
void allianceGiftView::refreshButtons() {
  bool hasClaimable = false, hasSpent = false;
  gifts_->walk([&](int, const Value& entry) {
    bool isClaimable = AllianceGift(entry).isClaimable();
    hasClaimable |= isClaimable;
    hasSpent |= !isClaimable;
  });
  claimAll_->setVisible(page_ == gAllianceGiftType::NORMAL);
  claimAll_->setEnabled(hasClaimable);
  VornDSetButtonGrayTextColor(*claimAll_);
  delete_->setVisible(hasSpent);

  // These counts come from the controller and not from gifts_, so the badge of the page that is
  // not open is right as well.
  allianceGiftCtrl::RedPoints waiting = module<allianceGiftCtrl>().getGiftRedPointNum();
  for (const Page& page : kPages)
    VornDShowRedPoint(node().at(page.badge), waiting.byType[page.giftType].num());
  VornDShowRedPoint(node().at("Image_honorCount"), waiting.byType[gAllianceGiftType::HONOR].num());
  refreshHonorBox();
}

// Asks before deleting. page_ is read when the player agrees, and the button is hidden only if the
// request succeeds.
void allianceGiftView::deleteSpent() {
  VornDShowMsgBox(
      i18n("Alliance_gift_001"), i18n("common_text_054"), {}, onYes(own([this] {
        module<allianceGiftCtrl>().reqDeleteGift(page_).then(own([this](const Answer& answer) {
          if (answer.isDone()) delete_->setVisible(false);
        }));
      })));
}

// ---- the head

void allianceGiftView::refreshBars() {
  AllianceGiftBase base = module<allianceGiftCtrl>().getBaseGiftInfo();
  int lv = base.lv();
  auto bar = [this](const char* name) { return cellChild<commonProgressBar>(node(), name); };
  setChildText(node(), "Text_level", i18n("common_text_100", {{"lv", lv}}));
  Handle<commonProgressBar> exp = bar("CCS_commonProgressBar_exp");
  // The pair is the limit first, then the current value.
  exp->setProgressDate({allianceGiftRead::getExpLimitByLv(lv), base.exp()});
  // At the highest level there is nothing left to fill, so the bar is shown full, as 1 of 1, and
  // without its text.
  if (allianceGiftRead::isMaxLv(lv)) {
    exp->setProgressDate({1, 1});
    exp->setProgressText({});
  }
  bar("CCS_commonProgressBar_honor")
      ->setProgressDate({allianceGiftRead::getHonerLimitById(lv), base.point()});
}

// Returns the first honour gift that the controller lists, or nothing. If there are several, the
// next one appears once the first has left the list.
std::optional<AllianceGift> allianceGiftView::honorGift() const {
  List<AllianceGift> gifts = module<allianceGiftCtrl>().getItemListByType(gAllianceGiftType::HONOR);
  if (gifts.size() == 0) return {};
  return gifts[1];
}

// Shows the honour box that the alliance has earned, or else the next one to earn.
void allianceGiftView::refreshHonorBox() {
  std::optional<AllianceGift> gift = honorGift();
  int lv = module<allianceGiftCtrl>().getBaseGiftInfo().lv();
  // Kept in a field because the tip button reads its description later.
  honorBox_ = gift ? allianceGiftRead::getGiftData(gift->dropId())
                   : allianceGiftRead::getHonerGiftDataByLv(lv);
  setChildText(node(), "Text_honorName", i18n(honorBox_.name()));
  VornDAutoScaleLabel(node().find("Text_honorName"), kHonorNameWidth);
  node().at("Image_honorBox").showFrame(honorBox_.icon());
  node().at("Image_honorShine").setVisible(gift.has_value());
  openHonor_->setEnabled(gift.has_value());
  VornDSetButtonGrayTextColor(*openHonor_);
  // Ends the countdown of the previous box first; it starts again only if a gift is waiting. With
  // an end of 5000 and a time of 4400, the label gets 600.
  honorTime_->endTime();
  honorTime_->node().setVisible(gift.has_value());
  if (gift)
    honorTime_->beginTimeNode(
        [end = gift->limitTime()] { return end - serviceFunctions::systemTime(); });
}

// ---- rewards

void allianceGiftView::playReward(const Table& message) {
  double exp = 0, point = 0;
  Table items, counts;
  for (const Value& reward : message["rewardList"].table().values()) {
    exp += reward["exp"].num();
    point += reward["point"].num();
    for (const Value& goods : reward["goodsList"].table().values()) {
      items.push(goods);
      counts.setById(goods["id"], counts.byId(goods["id"]).num() + goods["count"].num());
    }
  }
  // A single claim shows the separate entries. A claim of everything shows the sums, and opens
  // nothing if there were no goods.
  if (!message["oneKey"].isTrue()) {
    VornDMailGainItems(items, true);
  } else if (!counts.isEmpty()) {
    VornDOpenGiftView(counts);
  }
  // The icons fly only if both sums are above zero; if either is missing, neither icon flies.
  if (exp <= 0 || point <= 0) return;
  flyToBar("Image_exp");
  flyToBar("Image_honor");
}

// Moves a copy of the bar's icon from the middle of the screen to the bar, where the icon then
// pulses.
void allianceGiftView::flyToBar(const char* name) {
  constexpr double kFlight = 0.8, kPulse = 0.1, kLarger = 1.2;
  Ref<Node> icon(&node().at(name));
  const Display& display = Stage::get().display();
  Ref<Node> copy = icon->clone();
  // The middle of the screen is converted to the coordinates of the icon's parent, because the
  // copy is added there and flies to the icon's position in that parent.
  copy->setPosition(icon->parent()->toNode({display.width / 2, display.height / 2}));
  icon->parent()->addChild(copy);
  // The copy removes itself on arrival, then the icon grows to 1.2 and returns to 1. The callback
  // holds the copy as a plain pointer, so that the action run by the copy does not keep a
  // reference to its own node.
  copy->run(sequence(
      {moveTo(kFlight, icon->position()).eased(&curve::quadEaseOut), [copy = copy.get(), icon] {
         copy->removeFromParent();
         icon->run(sequence({scaleTo(kPulse, kLarger), scaleTo(kPulse, 1)}));
       }}));
}

// ---- hiding the player's name on gifts

void allianceGiftView::initHidden() {
  showHidden();
  Node& title = node().at("Text_hidden");
  // The title's width is multiplied by the factor it was scaled with, so the touch area fits what
  // is seen. A width of 302 with a factor of 0.5 gives 151, and an area of 42 + 151 = 193 by 66.
  double width = title.width() * VornDAutoScaleLabel(&title, kHiddenTitleWidth);
  Node& touchArea = node().at("Panel_hidden");
  touchArea.setSize(kHiddenBox.width + width, kHiddenBox.height);
  bindClick(touchArea, [this] { toggleHidden(); });
}

void allianceGiftView::showHidden() {
  node().at("Image_hiddenMark").setVisible(module<settingCtrl>().isHideAllianceGiftPlayerName());
}

// Hides or shows the player's name on gifts. Changes the mark immediately, and back if the request
// fails.
void allianceGiftView::toggleHidden() {
  settingCtrl& settings = module<settingCtrl>();
  // Fixed before the request, because the setting may have changed by the time of the answer,
  // which must still pick the message for what was asked.
  const bool hides = !settings.isHideAllianceGiftPlayerName();
  node().at("Image_hiddenMark").setVisible(hides);
  (hides ? settings.hideAllianceGiftNickname() : settings.showAllianceGiftNickname())
      .then(own([this, hides](const Answer& answer) {
        // Reads the stored setting again instead of using hides, so the mark agrees with it after
        // success and failure alike.
        showHidden();
        if (answer.isDone())
          VornDShowMsgTip(i18n(hides ? "alliance_gift_tips_02" : "alliance_gift_tips_03"));
      }));
}
