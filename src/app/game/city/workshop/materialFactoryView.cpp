// The material workshop. The player drags materials onto its wheel, which refines them one after
// another.
#include <algorithm>
#include <vector>

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelInUse.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/guideFinger.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/equipmentDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/items/commonItemTips.h"
#include "app/game/city/workshop/materialFactoryScrollSingle.h"
#include "app/state/base/keepAsking.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/items/equipDesRead.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/player/guideCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"
#include "engine/widgets/scrollView.h"

// Two flows meet here. The server's update fills `places_` and draws them through the slots. A
// drag starts with a PRESS message from a material, goes on in layerClickCallBack and ends in
// refine, which shows the material in its place before the workshop has answered. `emptyPos` and
// `dropped_` tie the two together: an update that arrives in between redraws the places, and the
// unanswered materials are then put back on top.
class materialFactoryView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onEnterPanel() override;
  void onExitPanel() override;

 private:
  void refresh();
  void updateQuality(std::optional<int> setQuality, bool isInit);
  void askForVip(const char* text, int level);
  void showQueue();
  void activeTimeUp();
  void updateView(const Table& data);
  int emptyBehind(int position) const;
  // Must be asked for places in rising order, because a new slot is appended and its index has to
  // match its place.
  Handle<materialFactoryScrollSingle> slot(int position, double width);
  void singleUnLockCallBack();
  void scrollEventCallBack();
  void showGain(const Table& item);

  // ---- dragging
  void showTouch(const Table& material, Point pos);
  void layerClickCallBack(const Touch& touch);
  bool isInDropZone(Point at) const;
  void refine(int mid);
  void showTaken(int mid);

  void showGuide();
  void createWheelAction();

  // Index 0 holds place 1, and the same goes for `slots_`. It is empty until the first update
  // arrives and has at most TOTAL_POS entries.
  std::vector<FactoryPosition> places_;
  // The first slot comes from the layout and stands outside the strip. The others are made when an
  // update first needs them, and are kept.
  std::vector<Handle<materialFactoryScrollSingle>> slots_;
  // The place from 1 where the next material goes; 0 if none is open, or if the list hasn't
  // arrived.
  int emptyPos = 0;
  std::vector<int> dropped_;  // materials that the workshop hasn't accepted yet
  Value touchMid;
  // Not 0 exactly while the festival's clock is shown; showQueue reads its state from this.
  TimerId activeTimer_ = 0;
  std::vector<Node*> materials_;
  Handle<commonItemTips> tips_;
  Child<Sprite> dragged_{this, "Sprite_drag"};
  Child<ScrollView> strip_{this, "ScrollView_main"};
  Child<Node> wheel_{this, "Node_main"}, quality_{this, "Sprite_quality"},
      activeClock_{this, "Image_activeTime"}, activeDes_{this, "Text_activeDes"};
  Child<Text> activeTime_{this, "Text_activeTime"};
};

VIEW_CLASS(materialFactoryView);
VIEW_SAMPLE(materialFactoryView, [] { return Args{}; });
VIEW_PHASE(materialFactoryView, festival, [] {
  module<activityShowCtrl>().setState(gActivityTimeActivityID::STUFF_WORKSHOP_ACTIVITY,
                                      gActivityState::OPEN);
  return Args{};
});

namespace {

constexpr int TOTAL_POS = 7;
constexpr int kDragStep = 17001;  // the guide's step in which the player drags a material
constexpr int CHANGE_QUALITY_VIP = VIP_LV13_LIMITED;
constexpr int kMaterials = 6;
constexpr double kSlotPitch = 110, kStripHeight = 130, kSlotY = 65;
constexpr const char* kQuality = "Game:MaterialFactoryView:materialQuality~integer";
constexpr Color kGreen{50, 133, 17}, kWhite{255, 255, 255};
constexpr Size kWheelBox{340, 230};
// The wheel's own coordinates have their origin inside the box: it reaches from -170 to 170 across
// and from -122 to 108 upwards.
constexpr Point kWheelCorner{-170, -122};
constexpr int kFestival = gActivityTimeActivityID::STUFF_WORKSHOP_ACTIVITY;

stuffWorkshopCtrl& workshop() { return module<stuffWorkshopCtrl>(); }

}  // namespace

void materialFactoryView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_2123"));
  activeDes_->setVisible(false);
  tips_ = extendedChild<commonItemTips>(*this, "CCS_commonItemTips_item");
  tips_->setBgHeight(80);
  tips_->setDesAlign(int(Align::Center));
  tips_->node().setScale(0.8);
  tips_->node().setAnchor(1, 1);
  for (Node* hidden :
       std::initializer_list<Node*>{&*activeTime_, &*activeClock_, &tips_->node(), &*dragged_})
    hidden->setVisible(false);
  for (int i = 1; i <= kMaterials; ++i) {
    const std::string name = "CCS_materialFactoryMainSingle_" + std::to_string(i);
    materials_.push_back(&VornDGetExtendChildFromCCSByName(&node(), name)->node());
  }
  // Has to be the first entry, so that updateView fills this slot with place 1 and slot() makes
  // new ones only from place 2 on.
  slots_.push_back(
      extendedChild<materialFactoryScrollSingle>(*this, "CCS_materialFactoryScrollSingle_main"));

  bindClick(node().at("Button_help"), [] {
    VornDShowHelpMsgTip(i18n("common_text_2360"), {.align = Align(VornDFLabelR())});
  });
  // The button leads to a view that may not be registered, and is hidden in that case.
  node().at("Button_bag").setVisible(ViewClass::find("storageBoxView"));
  bindClick(node().at("Button_bag"), [this] {
    Handle<basePanel> storage = VornDCreatePanel("storageBoxView");
    storage->call("initShowBtn", {gEquipMaterialType::MATERIAL});
    storage->show();
    closePanel();
  });
  bindClick(node().at("Button_change"), [this] {
    const bool isWhite = VornDConfigGet(kQuality).integer() == gQualityDef::WHITE;
    updateQuality(isWhite ? gQualityDef::GREEN : gQualityDef::WHITE, false);
  });
  VornDAdjustFitHeight(node().at("Panel_touch"));
  // The materials' buttons don't swallow touches, so the finger that pressed a material is
  // followed here as it moves on.
  node().at("Panel_touch").onTouch([this](const Touch& touch) { layerClickCallBack(touch); });
  strip_->onScroll([this](ScrollEvent) { scrollEventCallBack(); });
  VornDPlaySound(soundFileRead::getInnerBuildSound(BUILDID::MATERIAL_WORKSHOP));
  // This only asks. The places come later with the update message, and a material can be dropped
  // before that.
  refresh();
  updateQuality({}, true);
  showQueue();
  constexpr double kBob = 0.8;
  for (auto [name, way] :
       {std::pair{"Sprite_arrL", -VornDFSign(15)}, {"Sprite_arrR", VornDFSign(15)}})
    node().at(name).run(
        repeatForever(sequence({moveBy(kBob, {way, -35}), moveBy(kBob, {-way, 35})})));
}

void materialFactoryView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_MATERIAL_FACTORY_UPDATE",
                  [this](const Table& m) { updateView(m); });
  // A new VIP level may allow or forbid the saved quality. Passing true applies it without a tip
  // or a question.
  VornDAddMessage(this, "MESSAGE_LORDVALUE_VIP", [this](const Table&) { updateQuality({}, true); });
  VornDAddMessage(this, "MESSAGE_UI_MATERIAL_FACTORY_PRESS", [this](const Table& m) {
    showTouch(m["data"].table(), {m["pos"]["x"].num(), m["pos"]["y"].num()});
  });
  VornDAddMessage(this, "MESSAGE_UI_MATERIAL_FACTORY_GUIDE_STAR",
                  [this](const Table&) { showGuide(); });
  // The gain is only shown while this screen is on top, because elsewhere the animation would
  // intercept taps. Resources are left out: a returning army may bring some at the same moment.
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS", [this](const Table& m) {
    const Table gain = m["items"][1].table();
    if (panelInUse() == this && !gIDDef::isKnown(gain["id"].integer())) showGain(gain);
  });
  VornDAddMessage(this, "MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH", [this](const Table& m) {
    // One refresh can name several activities. The first match is enough, since showQueue looks up
    // the state itself.
    for (const Value& id : m["activityID"].table().values())
      if (id.num() == kFestival) return showQueue();
  });
}

void materialFactoryView::onEnterPanel() {
  if (module<guideCtrl>().updateGuideModule(gGuideModule::MATERIAL_FACTORY))
    VornDSendMessage("MESSAGE_UI_MATERIAL_FACTORY_GUIDE_STAR");
}

void materialFactoryView::onExitPanel() {
  VornDSendMessage("MESSAGE_SERVER_CLOSE_GUIDE");
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_RECOVER}});
}

// ---- quality

void materialFactoryView::askForVip(const char* text, int level) {
  VornDShowMsgBox(i18n(text, {{"lv", level}}),
                  i18n(module<vipCtrl>().getBtnTextAccordiToVipActived()), {},
                  onYes([] { openPanel("vipCenterViewV2"); }));
}

// Without `setQuality` the saved choice is applied again. If the player's VIP level is below
// CHANGE_QUALITY_VIP, any quality above white falls back to white. Unless `isInit` is set, the
// player is then asked about VIP, or otherwise told the new quality.
void materialFactoryView::updateQuality(std::optional<int> setQuality, bool isInit) {
  if (setQuality) VornDConfigSet(kQuality, *setQuality);
  int quality = VornDConfigGet(kQuality).integer();
  if (quality > gQualityDef::WHITE && module<vipCtrl>().getCurrentVipLv() < CHANGE_QUALITY_VIP) {
    quality = gQualityDef::WHITE;
    if (!isInit) askForVip("common_text_2972", CHANGE_QUALITY_VIP);
  } else if (!isInit) {
    VornDShowMsgTip(i18n("common_text_2359", {{"quality", equipDesRead::getQualityName(quality)}}));
  }
  quality_->setColor(quality == gQualityDef::GREEN ? kGreen : kWhite);
  const Table materials = equipDesRead::getFactoryList(quality);
  // The table counts from 1 and the vector from 0. If the list has fewer than six materials, the
  // remaining cells keep what they had.
  for (int i = 0; i < kMaterials; ++i)
    if (i < materials.size())
      materials_[std::size_t(i)]->as<basePanel>().initData({materials[i + 1]});
  // Saves the quality that is really in use. If a refused green stayed saved, the next tap on
  // Button_change would read it and switch to white instead of trying green again.
  VornDConfigSet(kQuality, quality);
}

// ---- the festival

void materialFactoryView::showQueue() {
  const bool isOpen = module<activityShowCtrl>().isActivityOpen(kFestival);
  // Nothing to do if the clock already matches the activity. This also prevents a second timer
  // when several refresh messages arrive during the festival.
  if (isOpen == (activeTimer_ != 0)) return;
  for (Node* part : std::initializer_list<Node*>{&*activeTime_, &*activeClock_, &*activeDes_})
    part->setVisible(isOpen);
  if (!isOpen) return VornDManagerRemoveTimer(this, std::exchange(activeTimer_, 0));
  activeTimer_ = VorndCreateTimer(this, [this](double) { activeTimeUp(); });
  // Fills in the time at once, so that the label doesn't show its old text until the first tick.
  activeTimeUp();
}

void materialFactoryView::activeTimeUp() {
  const auto time = module<activityShowCtrl>().getTimeInfoByID(kFestival);
  const double left = time ? time->getRemainTime() : 0;
  activeTime_->setText(i18n("common_text_607", {{"time", VornDConvertSecondToString(left)}}));
  // Keeps the clock 5 points from the text, whose width changes with the time. For a text 100 wide
  // and a clock 30 wide, their centres are 50 + 5 + 15 = 70 apart, on the side that fits the
  // direction of the language.
  activeClock_->setX(activeTime_->x() +
                     VornDFSign(activeTime_->width() / 2 + 5 + activeClock_->width() / 2));
}

// ---- the queue

void materialFactoryView::refresh() {
  keepAsking(*this, [] { return workshop().sendRefresh(); });
}

// Redraws all places from the server's list. A message without a list changes nothing, not even
// the materials that were shown in advance.
void materialFactoryView::updateView(const Table& data) {
  if (!data["list"].isTable()) return;
  if (data["haveNew"].isTrue()) workshop().sendGetStuff();
  places_.clear();
  for (const Value& place : data["list"].table().values())
    if (int(places_.size()) < TOTAL_POS) places_.push_back(place.table());
  const int count = int(places_.size());
  // The first place isn't in the strip, so seven places need 6 * 110 = 660 points. The content is
  // never narrower than the strip itself.
  const double width = std::max(kSlotPitch * (count - 1), strip_->width());
  strip_->setInnerSize({width, kStripHeight});
  // Taken before the loop, which may add slots; the comparison at the end depends on it.
  const std::size_t known = slots_.size();
  for (int i = 1; i <= count; ++i)
    slot(i, width)->initData(places_[std::size_t(i - 1)], i, data["count"].integer());
  emptyPos = emptyBehind(0);
  // Filling the slots has wiped the materials whose orders are still unanswered. They are shown
  // again in the order they were dropped, each one moving `emptyPos` on, so that the next drop
  // doesn't land on them.
  for (int mid : dropped_) showTaken(mid);
  // Jumps to the start only when slots were added. At any other update the strip stays where the
  // player has scrolled it.
  if (slots_.size() == known) return;
  VornDFIsRA() ? strip_->jumpToRight() : strip_->jumpToLeft();
}

// Returns the next open place without a material, 0 if there is none.
int materialFactoryView::emptyBehind(int position) const {
  // Looks only behind `position` and doesn't wrap round. If place 1 is taken and 2 and 3 are open
  // and empty, 0 gives 2, 2 gives 3, and 3 gives 0.
  for (int i = position + 1; i <= int(places_.size()); ++i) {
    const FactoryPosition& place = places_[std::size_t(i - 1)];
    if (place.type() == MATERIAL_FACTORY_SCROLL_TYPE_OPEN && !place.mid()) return i;
  }
  return 0;
}

Handle<materialFactoryScrollSingle> materialFactoryView::slot(int position, double width) {
  if (position <= int(slots_.size())) return slots_[std::size_t(position - 1)];
  Handle<materialFactoryScrollSingle> made = createView<materialFactoryScrollSingle>();
  // These slots lie inside the strip, where a moving finger should scroll. The first slot is
  // outside it and keeps its plain click.
  made->setScroll();
  made->setHandle([this] { singleUnLockCallBack(); });
  made.node()->setAnchor(0.5, 0.5);
  // The centres of cells 110 wide, counted from the right edge before any mirroring: at a width of
  // 660, place 2 gets 660 - 55 = 605 and place 7 gets 55.
  made.node()->setPosition(
      VornDFPoint(width - (position - 1.5) * kSlotPitch, kSlotY, MirrorWidth(width)));
  // The earlier place is drawn above the later one: place 2 gets the order 5, place 7 gets 0.
  strip_->addChild(made.node(), TOTAL_POS - position);
  slots_.push_back(made);
  return made;
}

// The handler isn't told which lock was tapped. Whichever it was, the first place with a price is
// offered; the 50 gold and place 2 set here apply only if the list names no price.
void materialFactoryView::singleUnLockCallBack() {
  constexpr double kPrice = 50;
  constexpr int kPosition = 2;
  double price = kPrice;
  int position = kPosition, vip = 0;
  for (std::size_t i = 0; i < places_.size(); ++i) {
    if (!places_[i].gold()) continue;
    price = *places_[i].gold();
    position = int(i) + 1;
    vip = places_[i].vip().value_or(0);
    break;
  }
  // The VIP level is checked before the question, so that the player isn't asked for gold for a
  // place that the level doesn't allow.
  if (vip > module<vipCtrl>().getCurrentVipLv()) return askForVip("common_text_1148", vip);
  VornDShowBuyBox(i18n("common_text_2044", {{"gold", price}}), price, i18n("common_text_246"),
                  own([this, position, price](int answer) {
                    if (answer != MSGBOX_CALLBACK_YES) return;
                    // An earlier order may have opened the place while the question was shown.
                    const auto isForSale = [](const FactoryPosition& place) {
                      return place.gold().has_value();
                    };
                    if (!isForSale(places_[std::size_t(position - 1)])) {
                      // Asks again, because the next place for sale may have another price than
                      // the one the player has just agreed to.
                      if (std::ranges::any_of(places_, isForSale)) singleUnLockCallBack();
                      return;
                    }
                    // Checked at the time of the answer, as the gold may have changed while the
                    // question was open.
                    if (!VornDEnoughGold(price)) return;
                    workshop().sendOpenPos(position);
                  }));
}

// Moves the mark below the strip, which shows how far the strip is scrolled.
void materialFactoryView::scrollEventCallBack() {
  constexpr double kWay = 388;
  const double hidden = strip_->innerSize().width - strip_->width();
  // The inner position runs from 0 down to -hidden. With 220 points hidden and a position of -110
  // the share is 0.5. The clamp holds the mark in place when the content is pulled past its ends,
  // and with nothing hidden the share is 0 and no division takes place.
  const double share = hidden > 0 ? std::clamp(-strip_->innerPosition().x / hidden, 0.0, 1.0) : 0;
  // The mark has 388 points to travel. At half the way it stands at 194, or at -194 in a mirrored
  // layout, where a share of 1 is the starting point.
  node().at("Sprite_scroll").setX(VornDFIsRA() ? (share - 1) * kWay : share * kWay);
}

void materialFactoryView::showGain(const Table& item) {
  if (item["id"].isNothing() || item["num"].isNothing()) return;
  openPanel("animationGainItem", {Table{{"itemID", item["id"]}, {"itemCount", item["num"]}}});
}

// ---- dragging

void materialFactoryView::showTouch(const Table& material, Point pos) {
  constexpr double kLeft = -20, kRight = 244, kAbove = 100, kSide = 84;
  // One drag at a time: a second finger on another material would otherwise replace `touchMid` in
  // the middle of the first drag.
  if (dragged_->isVisible()) return;
  touchMid = material["mid"];
  dragged_->setFrame(itemDesRead::getIcon(touchMid));
  if (dragged_->width() > 0) dragged_->setScale(kSide / dragged_->width());
  dragged_->setVisible(true);
  tips_->node().setVisible(true);
  // The tip is anchored at its top right corner. For a material at x = -100 that corner lies at
  // 144, to the right of it; for one at 100 it lies at 80, so the tip extends to the left.
  tips_->node().setPosition(pos.x + (pos.x < 0 ? kRight : kLeft), pos.y + kAbove);
  tips_->customData(itemDesRead::getName(touchMid),
                    VornDConvertSecondToString(material["time"].num() * workshop().getDiscount()));
  // Hides the icon in the material's own cell, as if the player had picked it up.
  // layerClickCallBack sends the opposite when the finger is lifted.
  VornDSendMessage("MESSAGE_UI_MATERIAL_FACTORY_TOUCH_CHANGE",
                   {{"mid", touchMid}, {"show", false}});
}

// Takes a point in world coordinates. Both the wheel and the strip of places accept a material.
// Subtracting the corner moves the wheel's box to start at 0, so the wheel's origin becomes (170,
// 122), which is inside.
bool materialFactoryView::isInDropZone(Point at) const {
  const Point wheel = wheel_->toNode(at) - kWheelCorner;
  return Rect{0, 0, kWheelBox.width, kWheelBox.height}.contains(wheel) ||
         strip_->worldBox().contains(at);
}

void materialFactoryView::layerClickCallBack(const Touch& touch) {
  // Panel_touch also gets touches that have nothing to do with a drag. The visible sprite is what
  // marks one.
  if (!dragged_->isVisible()) return;
  const bool isOver = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
  if (isOver) {
    VornDSendMessage("MESSAGE_UI_MATERIAL_FACTORY_TOUCH_CHANGE",
                     {{"mid", touchMid}, {"show", true}});
    // Ends the drag, so later touches are ignored. `touchMid` keeps its value, which the rest of
    // this call still needs.
    dragged_->setVisible(false);
    tips_->node().setVisible(false);
  }
  const bool isInside = isInDropZone(touch.at);
  // Previews the material in the next empty place while the finger is over the drop zone, and
  // takes it away when the finger leaves or is lifted elsewhere.
  if (emptyPos)
    VornDSendMessage("MESSAGE_UI_MATERIAL_FACTORY_TOUCH_MOVE",
                     {{"mid", touchMid}, {"show", isInside}, {"pos", emptyPos}});
  if (isOver && isInside) {
    VornDPlaySound();
    // Until the list of places arrives, `emptyPos` is 0 even if the workshop has room.
    const bool isFull = !emptyPos && !places_.empty();
    if (isFull)
      return void(VornDShowMsgTip(i18n("common_text_2220"), itemDesRead::getIcon(touchMid, true)));
    refine(touchMid.integer());
    // Reached only when a material goes to the workshop; a drag that ends elsewhere or meets a
    // full queue leaves the guide's step open.
    module<guideCtrl>().CompleteGuideStep(kDragStep);
    module<guideCtrl>().completeModule(gGuideModule::MATERIAL_FACTORY);
  }
  // The touch is in world coordinates, while a node's position counts within its parent.
  dragged_->setPosition(dragged_->parent()->toNode(touch.at));
}

void materialFactoryView::refine(int mid) {
  // Added first, because without a list the place is taken from the number of waiting materials,
  // this one included: the first drop goes to place 1, the second to place 2.
  dropped_.push_back(mid);
  // Until the list of places arrives, each material is sent to the next place.
  const int place = places_.empty() ? int(dropped_.size()) : emptyPos;
  // Must come after the place has been read, since it moves `emptyPos` on to the next one.
  showTaken(mid);
  workshop().sendRefinery(mid, place).then(own([this, mid](const Answer& answer) {
    // Removes a single entry. The same material may have been dropped twice, and the other order
    // is still waiting for its own answer.
    dropped_.erase(std::ranges::find(dropped_, mid));
    if (!answer.isDone()) refresh();  // removes the material, which was shown in advance
  }));
}

// Shows the material in its place until the workshop answers.
void materialFactoryView::showTaken(int mid) {
  // Uses the same message as the preview during a drag. If `emptyPos` is 0 no slot matches, as
  // places count from 1, and nothing is drawn.
  VornDSendMessage("MESSAGE_UI_MATERIAL_FACTORY_TOUCH_MOVE",
                   {{"mid", mid}, {"show", true}, {"pos", emptyPos}});
  emptyPos = emptyBehind(emptyPos);
}

// ---- the guide

void materialFactoryView::showGuide() {
  // The request can arrive more than once; the named child shows that a finger is already moving.
  if (wheel_->child("spriteHand")) return;
  Ref<Node> finger = VornDFingerAction();
  finger->setName("spriteHand");
  wheel_->addChild(finger, TOTAL_POS);
  createWheelAction();
}

// Animates a finger that drags the first material to the wheel, until the player has done so.
void materialFactoryView::createWheelAction() {
  // Looked up by name in each round, as the finger may have been removed since the last one.
  Node* finger = wheel_->child("spriteHand");
  if (!finger) return;
  finger->setPosition(materials_[0]->position());
  // The round before ended with the finger faded out and hidden, so both are reset before it fades
  // in again.
  finger->setVisible(true);
  finger->setOpacity(0);
  // A round takes 3.6 seconds: appear, press, wait, move to the wheel, wait, fade out and pause.
  // It isn't repeated as an endless action, because the guide's state has to be checked after each
  // round; once the step is done, the finger is removed and the guide closed.
  finger->run(
      sequence({fadeTo(0.2, 255), scaleTo(0.2, 1.2), scaleTo(0.2, 1), delay(0.5), moveTo(1, {0, 0}),
                delay(0.5), fadeOut(0.5), vanish(), delay(0.5), own([this] {
                  if (module<guideCtrl>().isGuideNotCompleted(gGuideModule::MATERIAL_FACTORY))
                    return createWheelAction();
                  if (Node* hand = wheel_->child("spriteHand")) hand->removeFromParent();
                  VornDSendMessage("MESSAGE_SERVER_CLOSE_GUIDE");
                })}));
}
