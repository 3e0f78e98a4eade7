#include "app/game/items/companions/beautyView.h"

#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/services/soundMgr.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/items/itemOffers.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/game/items/companions/beautyWardrobeView.h"
#include "app/state/base/constantRead.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/layout/timeline.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"

VIEW_CLASS(beautyView);
VIEW_SAMPLE(beautyView, [] { return Args{1}; });
VIEW_PHASE(beautyView, coffee, [] { return Args{2}; });
VIEW_PHASE(beautyView, first, [] { return Args{3}; });
VIEW_PHASE(beautyView, locked, [] { return Args{4}; });
VIEW_PHASE(beautyView, notOpen, [] { return Args{6}; });

namespace {

constexpr char kStored[] = "Game:BeautyView:beautyId~integer";
// The model has its full size on screens of the height `kTallest`, and its smallest size on screens
// that are shorter by `kRange`.
constexpr double kTallest = 1366, kRange = 516;
constexpr double maxOffsetY = 180, maxOffsetBgY = 100, maxOffsetDialogY = 50, maxOffsetScale = 0.3;
constexpr double kFeet = 300, hidePosY = -463, showPosY = 87, actionSpeed = 700;
constexpr double kGap = 5, kHalfSeen = 165.75;
constexpr Color kReached{255, 106, 148}, kUnreached{175, 175, 175};

}  // namespace

// ---- creating the screen

void beautyView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  coffeeItemId_ = parseNumber(constantRead::getValueByKey("BEAUTY_DIVINE_ITEM").text()).value_or(0);
  title_ = extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_new");
  fitScreen();
  lockedCover_ = VornDCreatePanel("beautyEffect_common", "beautyEffect_5");
  lockedHolder_->addChild(lockedCover_.node());
  lockedCover_->node().setTouchEnabled(false);
  for (Node* hidden : {&*bubble_, &*dialogMask_, &*touchMask_}) hidden->setVisible(false);
  touchMask_->setSize(Stage::get().display().width, Stage::get().display().fullHeight());
  for (Text* label : {&*tip_, &*left_, &*hasSend_}) label->setMarkup(true);
  findTexts();
  bindButtons();
  initPresentList();
  for (const char* mark : {"Sprite_coffee_di", "Text_coffee_type"})
    node().at(mark).setVisible(false);
  if (Node* cup = node().find("FileNode_cup_normal"))
    if (hasTimeline("beautyCup")) playTimeline(*cup, "beautyCup");
}

void beautyView::fitScreen() {
  const double p = std::clamp((kTallest - Stage::get().display().height) / kRange, 0.0, 1.0);
  offsetY_ = p * maxOffsetY;
  offsetBgY_ = p * maxOffsetBgY;
  offsetDialogY_ = p * maxOffsetDialogY;
  offsetScale_ = p * maxOffsetScale;
  scene_ = createView<beauty3dScene>(&node().at("Node_beauty"));
  scene_->init();
  scene_->setClickedHandle([this](std::string_view type) { onBeautyTrick(type); });
  scene_->node().setY(kFeet - offsetY_);
  scene_->setModelScale(1 - offsetScale_);
  Node& background = node().at("Top_bg");
  background.setY(background.y() + offsetBgY_);
  background.setScaleY(std::max(1.0, Stage::get().display().height / kTallest));
  bubble_->setY(bubble_->y() + offsetDialogY_);
  bubble_->setScale(1 - offsetScale_);
}

void beautyView::findTexts() {
  const std::pair<const char*, const char*> names[] = {{"Button_skill", "hero_button_09"},
                                                       {"Button_divination", "beauty_title_03"},
                                                       {"Button_patronize", "beauty_title_04"},
                                                       {"Button_present", "beauty_title_06"},
                                                       {"Button_bag", "beauty_title_05"}};
  for (auto [button, key] : names) setChildText(bar_->at(button), "Text_name", i18n(key));
  for (const char* button : {"Button_skill", "Button_divination"})
    setChildText(bar_->at(button), "Text_num", "!");
}

void beautyView::bindButtons() {
  auto bind = [](Node& parent, const char* button, Fn<void()> act) {
    bindClick(parent.at(button), std::move(act));
  };
  asCloser(topNode_->at("Button_close")).onClick([this] { onBtnClose(); });
  bind(*topNode_, "Button_left", [this] { jumpTo(VornDFIsRA() ? 1 : -1); });
  bind(*topNode_, "Button_right", [this] { jumpTo(VornDFIsRA() ? -1 : 1); });
  bind(*topNode_, "Button_rename", [this] { openPanel("beautyRenameView", {beautyId_}); });
  bind(*topNode_, "Button_wardrobe", [this] { onWardrobe(); });
  bind(*topNode_, "Button_tribute", [] { openPanel("beautyTributeView"); });
  bind(*favorability_, "Button_love", [this] { onShowBeautyInfo(); });
  bind(*bar_, "Button_skill", [this] { onSkill(); });
  bind(*bar_, "Button_divination", [this] { onDivination(); });
  bind(*bar_, "Button_patronize", [this] { onPatronize(); });
  bind(*bar_, "Button_present", [this] { toggleBottom(); });
  bind(*bar_, "Button_bag", [] { openPanel("beautyBagView"); });
  bind(*desktop_, "Button_close_desktop", [this] { hideDesktopOrPresent(); });
  bind(*desktop_, "Button_help", [] {
    Handle<basePanel> table = VornDCreatePanel("buildMoreInfoPanel");
    table->call("initDataWithBeauty");
    table->show();
  });
  bind(*desktop_, "Button_buy", [] { VornDShowBuyDivineView(); });
  coffee_->onClick([this] { onClickCoffee(); });  // `bindClick` would add a second sound
  bind(*present_, "Button_close_present", [this] { hideDesktopOrPresent(); });
  bind(*present_, "Button_help",
       [] { VornDShowHelpMsgTip(i18n("beauty_des_27"), {.title = i18n("beauty_title_21")}); });
  bindClick(*reset_, [this] { onResetPresent(); });
  bindClick(*send_, [this] { onSendPresent(); });
}

void beautyView::onMessageListener() {
  auto hear = [this](MessageName message, void (beautyView::*act)(const Table&)) {
    VornDAddMessage(this, message, [this, act](const Table& m) { (this->*act)(m); });
  };
  hear("MESSAGE_UI_BEAUTY_REFRESH_VIEW", &beautyView::refreshView);
  hear("MESSAGE_UI_BEAUTY_PLAY_COFFEE_EFFECT", &beautyView::playCoffeeAction);
  hear("MESSAGE_UI_BEAUTY_PATRONIZE_ACTION", &beautyView::playPatronizeAction);
  hear("MESSAGE_UI_BEAUTY_SKILL_UNLOCKED", &beautyView::showNewSkillUnlockedAction);
  VornDAddMessage(this, "MESSAGE_UI_BEAUTY_REFRESH_DIVINE_COUNT",
                  [this](const Table&) { refreshCoffeeCount(); });
  VornDAddMessage(this, "MESSAGE_UI_BEAUTY_VIEW_BAG_RED_POINT",
                  [this](const Table&) { refreshBagRedPoint(); });
  VornDAddMessage(this, "MESSAGE_UI_BEAUTY_SKILL_VIEW_RED_POINT",
                  [this](const Table&) { refreshSkillRedPoint(); });
  // This message of the companions' shop also comes on a new day, which allows new favours.
  VornDAddMessage(this, "MESSAGE_UI_BEAUTY_TRIBUTE_VIEW",
                  [this](const Table&) { refreshPatronizeRedPoint(); });
  // An upgrade of the castle may have brought the companion.
  VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [this](const Table&) {
    beauty().getIsLocked() == isLocked() ? refreshCoffeeCount() : jumpTo(0);
  });
}

// Restores the music of the city or the map: the hall can be opened from both.
void beautyView::onExitPanel() { VornDResetBackGroundMusic(); }

Node* beautyView::gameGuide_getTarget(std::string_view itemName, const Table&) {
  if (itemName != "Button_choose") return node().find(Key(itemName));
  const Ref<Node> line = lastDialogNode_.lock();
  return line ? line->as<beautyDialogNode>().getSecondBtn() : nullptr;
}

// ---- the companion on the screen

void beautyView::initData(const Args& data) {
  beautyIdList_.clear();
  for (const Value& id : module<beautyCtrl>().getBeautyMgr().getAllbeautyId().values())
    beautyIdList_.push_back(id.integer());
  std::ranges::sort(beautyIdList_);
  allCount_ = int(beautyIdList_.size());
  if (allCount_ == 0) return;
  Value stored = VornDConfigGet(kStored, {.byUID = true});
  if (stored.isNothing()) {
    stored = beautyIdList_.front();
    VornDConfigSet(kStored, stored, {.byUID = true});
  }
  const int wanted = data[0].isNothing() ? stored.integer() : data[0].integer();
  const auto place = std::ranges::find(beautyIdList_, wanted);
  if (place != beautyIdList_.end()) curIndex_ = int(place - beautyIdList_.begin()) + 1;
  jumpTo(0);
}

void beautyView::jumpTo(int way) {
  curIndex_ = std::clamp(curIndex_ + way, 1, allCount_);
  // Effects that are still running belong to the previous companion.
  for (Node* holder : {&*effectHolder_, &*flightHolder_}) holder->removeAllChildren();
  refreshBtns();
  refreshView();
  changeBeautyModel(!isLocked());
  changeBGM();
  // A player who meets the companion here needn't be told that she has come.
  if (!isLocked() && !beauty().isKnown()) module<beautyCtrl>().setKnown(beautyId_);
}

void beautyView::refreshBtns() {
  Node& back = topNode_->at(VornDFIsRA() ? "Button_right" : "Button_left");
  Node& forth = topNode_->at(VornDFIsRA() ? "Button_left" : "Button_right");
  back.setVisible(curIndex_ != 1);
  forth.setVisible(curIndex_ == 1 || curIndex_ != allCount_);
}

void beautyView::changeBeautyModel(bool isEnter) {
  if (!beautyltCtrl::isOpen(beautyId_)) return;
  bubble_->setVisible(false);
  scene_->setModel(beautyltCtrl::getBeautyModel(beautyId_), curClothStage_);
  wornClothStage_ = curClothStage_;
  scene_->setShadowEnabled(true);
  scene_->setRotationY(isLocked() ? 180 : 0);
  playBeautyAction(isEnter ? gBeautyCondition::beauty_enter : gBeautyCondition::beauty_standby);
}

void beautyView::changeCloth(int clothLv) {
  chosenOutfit_ = {};
  curClothStage_ = clothLv;
  changeBeautyModel();
}

void beautyView::changeBGM() {
  VornDPlayMusic(getAudioFileNameByPlatform(beautyltCtrl::getBeautyBGM(beautyId_), "BGMBeauty"),
                 true);
}

int beautyView::getUserLocalClothStage() const {
  const std::string key = "Game:BeautyView:cloth:" + std::to_string(beautyId_) + "~integer";
  const int chosen = VornDConfigGet(key, {.byUID = true}).integer();
  if (chosen == 0) VornDConfigSet(key, 0, {.byUID = true});
  return chosen;
}

void beautyView::findStages() {
  const Beauty her = beauty();
  curClothStage_ = level_1;
  if (her.getIsLocked()) {
    curLoveStage_ = eLoveStage::locked;
    return;
  }
  curLoveStage_ = her.getLove() < her.getStage1Love() ? eLoveStage::level_1 : eLoveStage::level_2;
  curClothStage_ = her.getCurMaxClothStage();
  const int chosen = getUserLocalClothStage();
  if (chosen != 0) curClothStage_ = std::min(curClothStage_, chosen);
}

// ---- contents of the screen

void beautyView::refreshView(const Table& record) {
  const Table data = record["data"].table();
  const bool hasData = record["data"].isTable();
  if (hasData && data["id"].integer() != beautyId_) return;
  if (allCount_ == 0) return;
  const int refreshType = data["refreshType"].integer();
  const bool isDivined = refreshType == gBeautyRefreshType::divine;
  // During a conversation, only the companion's name and the love bar are updated.
  if (hasData && !isDivined && dialogMask_->isVisible()) {
    title_->setTitle(beauty().getName());
    return refreshLoveBar();
  }
  const bool isGiven = refreshType == gBeautyRefreshType::gift;
  isBottomShow_ = true;
  runShowAction(true, true);
  beautyId_ = beautyIdList_[std::size_t(curIndex_ - 1)];
  findStages();
  showControls();
  if (curLoveStage_ == eLoveStage::level_1 || (curLoveStage_ == eLoveStage::level_2 && isDivined))
    switchVisibleForDate(true);

  const Beauty her = beauty();
  node().at("Top_bg").showFrame(beautyltCtrl::getBeautyBg(beautyId_));
  refreshCoffeeCount();
  title_->setTitle(her.getName());
  if (!isDivined && !isGiven) {
    refreshLoveBar();
  }
  if (curLoveStage_ == eLoveStage::level_2) refreshPresentCount();
  if (hasData && !isLocked() && !data["oldLove"].isNothing()) {
    const double old = data["oldLove"].num(), love = her.getLove();
    auto crosses = [&](double threshold) { return old < threshold && love >= threshold; };
    canGuideUndress_ = crosses(her.getCloth2Love()) || crosses(her.getCloth3Love());
  }
  if (isGiven && curLoveStage_ == eLoveStage::level_2)
    playPresentAction(curSelectedPresentItemId_, data["addLove"].num());
  refreshDivinationRedPoint();
  refreshPatronizeRedPoint();
  refreshSkillRedPoint();
}

void beautyView::showControls() {
  const bool isFirst = curLoveStage_ == eLoveStage::level_1;
  const bool isSecond = curLoveStage_ == eLoveStage::level_2;
  for (const char* button : {"Button_rename", "Button_wardrobe"})
    topNode_->at(button).setVisible(!isLocked());
  topNode_->at("Button_tribute").setVisible(isSecond);
  desktop_->setVisible(isFirst);
  present_->setVisible(isSecond);
  progressBg_->setVisible(!isLocked());
  tip_->setY(isLocked() ? 53 : 21);
  bar_->at("Button_divination").setVisible(!isSecond);
  bar_->at("Button_present").setVisible(isSecond);
  bar_->at("Button_bag").setVisible(false);
  lockedHolder_->setVisible(isLocked());
  if (!isLocked()) return;
  bubble_->setVisible(false);
  for (const char* half : {"Image_left", "Image_right"})
    lockedCover_->node().at(half).setOpacity(beautyltCtrl::isOpen(beautyId_) ? kHalfSeen : 255);
}

void beautyView::refreshPresentCount() {
  const Beauty her = beauty();
  refreshBagRedPoint();
  hasSend_->setText(i18n_html("beauty_des_22",
                              {{"num", her.getGiftCount()}, {"total", her.getMaxPresentCount()}},
                              {{"num", inColor("#14CD01")}, {"total", inColor("#FFFFFF")}}));
  reset_->setEnabled(her.getGiftCount() != 0);
  VornDToCenter(&node().at("Node_center_present"), kGap, VornDFIsRA(), true);
  canSendPresent(false, true);
}

void beautyView::refreshLoveBar() {
  const Beauty her = beauty();
  const double love = her.getLove(), most = her.getStage2Love();
  if (!isLocked() && most > 0) {
    progressBg_->at<LoadingBar>("LoadingBar_love").setPercent(love / most * 100);
    Node& spark = node().at("FNoChange_scale_Node_loading_particle");
    spark.setX(VornDFPosXForRight(std::min(love / most, 1.0) * spark.parent()->width(), &spark));
    setChildText(*progressBg_, "Text_percent", thousandsText(love) + "/" + thousandsText(most));
    refreshLove("Sprite_cloth_2", love, her.getCloth2Love());
    refreshLove("Sprite_cloth_3", love, her.getCloth3Love());
    refreshLove("Sprite_level_1", love, her.getStage1Love());
    if (love >= her.getStage1Love())
      playHeadAction("Sprite_level_1");
    else if (love >= her.getCloth3Love())
      playHeadAction("Sprite_cloth_3");
    else if (love >= her.getCloth2Love())
      playHeadAction("Sprite_cloth_2");
  }
  refreshTip();
}

void beautyView::refreshLove(const char* marker, double love, double needed) {
  Node& mark = progressBg_->at(marker);
  const double width = progressBg_->width(), share = needed / beauty().getStage2Love();
  mark.setX(VornDFPosXForRight(share * width, width));
  const bool isReached = needed <= love;
  mark.showFrame(isReached ? "huanzhuang_jieduan1.png" : "huanzhuang_jieduan2.png");
  Text& value = mark.at<Text>("Text_value");
  value.setText(thousandsText(needed));
  value.setTextColor(isReached ? kReached : kUnreached);
}

void beautyView::playHeadAction(const char* marker) {
  Node& mark = progressBg_->at(marker);
  Ref<Node> shine = VornDCreateCSBNode("beautyEffect_3");
  shine->setPosition(mark.width() / 2, mark.height() / 2);
  mark.addChild(shine);
  playTimeline(*shine, "beautyEffect_3", {.isLooped = false})->onLastFrame([s = shine.get()] {
    s->removeFromParent();
  });
}

void beautyView::refreshTip() {
  const Beauty her = beauty();
  tip_->setTextColor(kUnreached);
  const Table pink = inColor("#FF6A94");
  std::string text;
  if (isLocked() && beautyltCtrl::isOpen(beautyId_))
    text = i18n_html(
        "beauty_des_03",
        {{"build", i18n("buildDes_name_101")}, {"lv", beautyltCtrl::getUnlockLevel(beautyId_)}},
        {{"lv", pink}});
  else if (isLocked())
    text = i18n("common_text_1036");
  else if (her.getLove() < her.getCloth3Love())
    text = i18n_html("beauty_des_02",
                     {{"favor", her.getLove() < her.getCloth2Love() ? her.getCloth2Love()
                                                                    : her.getCloth3Love()}},
                     {{"favor", pink}});
  tip_->setText(text);
  tip_->setVisible(!text.empty());
}

void beautyView::refreshCoffeeCount() {
  if (curLoveStage_ == eLoveStage::level_1) {
    left_->setText(i18n_html("common_text_4531",
                             {{"item", publicRead::getName(coffeeItemId_)},
                              {"num", module<backpackCtrl>().getItemCount(coffeeItemId_)},
                              {"total", beautyltCtrl::getMaxNumOneDay(gGetCastleLv())}},
                             {{"num", inColor("#33F300")}}));
    VornDToCenter(&desktop_->at("Node_Info"), kGap, VornDFIsRA());
    const Node& help = desktop_->at("Button_help");
    Node& ground = desktop_->at("Image_Info_bg");
    ground.setSize(2 * (std::abs(help.x()) + help.width() / 2) + 20, ground.height());
  }
  refreshDivinationRedPoint();
}

// ---- marks

void beautyView::refreshBagRedPoint() {
  const int count = module<backpackCtrl>().getNewBeautyItemCount();
  Node& mark = bar_->at("Button_bag").at("Sprite_new");
  mark.setVisible(count > 0);
  setChildText(mark, "Text_num", std::to_string(count));
  if (curLoveStage_ == eLoveStage::level_2) refreshGiftCount();
}

void beautyView::refreshGiftCount() {
  for (beautyPresentSingle* cell : presentItems_) cell->refreshCount();
}

void beautyView::refreshSkillRedPoint() {
  bar_->at("Button_skill")
      .at("Sprite_new")
      .setVisible(canLearn() && !module<backpackCtrl>().getNewBeautySkillItems().isEmpty());
}

void beautyView::refreshPatronizeRedPoint() {
  bar_->at("Node_patronize_Particle").setVisible(canPatronize(false));
}

void beautyView::refreshDivinationRedPoint() {
  bar_->at("Button_divination").at("Sprite_new").setVisible(false);
}

// ---- the sliding panel, and modes of the whole screen

void beautyView::runShowAction(bool isShown, bool isNow) {
  const double to = isShown ? showPosY : hidePosY;
  love_->stopActions();
  if (isNow) return love_->setY(to);
  love_->run(
      moveTo(std::abs(to - love_->y()) / actionSpeed, {love_->x(), to}).eased(curve::expoEaseOut));
}

void beautyView::toggleBottom() {
  isBottomShow_ = !isBottomShow_;
  runShowAction(isBottomShow_);
}

void beautyView::hideDesktopOrPresent() {
  if (isBottomShow_) toggleBottom();
}

void beautyView::switchVisibleForDate(bool flag) {
  // A second tap on "Skip" mustn't press the buttons that appear there.
  if (flag && dialogMask_->isVisible()) noteNewScreen();
  dialogMask_->setVisible(!flag);
  bar_->setVisible(flag);
  for (const char* button : {"Button_wardrobe", "Button_rename"})
    topNode_->at(button).setVisible(flag && !isLocked());
  for (const char* button : {"Button_left", "Button_right"}) topNode_->at(button).setVisible(flag);
  if (flag) refreshBtns();
  runShowAction(!flag, true);
  runShowAction(flag);
}

void beautyView::switchToAllowTouch(bool flag) {
  touchMask_->setVisible(!flag);
  topNode_->setVisible(flag);
  bottomNodes_->setVisible(flag);
}

// ---- buttons

void beautyView::onBtnClose() {
  if (VornDIsGameGuide()) return;
  VornDPlaySound();
  if (!isLocked()) VornDConfigSet(kStored, beautyId_, {.byUID = true});
  closePanel();
}

// Does nothing for a locked companion: a second finger may still be on the button when the
// companion changes to a locked one.
void beautyView::onWardrobe() {
  if (isLocked()) return;
  Handle<beautyWardrobeView> wardrobe =
      VornDCreatePanel("beautyWardrobeView").as<beautyWardrobeView>();
  wardrobe->initData(Args{beautyId_, wornClothStage_});
  wardrobe->setHandleReplace(own([this](int stage) { playChangeClothAction(stage); }));
  wardrobe->show();
}

void beautyView::onShowBeautyInfo() {
  VornDShowHelpMsgTip(
      beautyltCtrl::getDes(beautyId_) + "\n" + beautyltCtrl::getSkillTypeDes(beautyId_),
      {.align = Align(VornDFLabelR()), .title = i18n("beauty_title_09")});
}

void beautyView::onSkill() {
  Handle<basePanel> skills = openPanel("beautySkillView", {beautyId_});
  if (beauty().getLove() >= beauty().getStage1Love()) skills->call("scrollToBottom");
}

void beautyView::onDivination() {
  if (isLocked()) return void(VornDShowMsgTip(i18n("beauty_des_04")));
  toggleBottom();
}
