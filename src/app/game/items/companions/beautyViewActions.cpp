// What a companion does: her moves with voice and words, presents, favours, new outfits.
#include <algorithm>
#include <cmath>
#include <utility>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/nodePlacing.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/tables/keyedTables.h"
#include "app/constdef/wholeDefine.h"
#include "app/game/items/companions/beautySkillUnlockedView.h"
#include "app/game/items/companions/beautyView.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "engine/effects/particleSystem.h"
#include "engine/layout/timeline.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

namespace {

constexpr char kParticles[] = "effect_map/EF_wangfei/";
constexpr double skillUnlockedDelay = 1.8, kFlight = 1, kFlightHeight = 0.65;
constexpr double kBubbleText = 202, kBubbleWidth = 260, kBubblePadding = 40, kBubbleHeight = 112;
constexpr double kBubbleTime = 5, kBubbleFade = 1;
constexpr Size kPresentCell{120, 178};
constexpr int kOverAll = 5;  // the z-order of what covers the whole scene

// The guided reveal of an outfit starts at the companion's feet and moves up.
constexpr double kRevealZoom = 2.5, kFeetShare = 0.14, kPanReach = 1.4;
constexpr double kRevealWait = 2, kRevealPan = 4, kRevealPause = 0.1, kRevealBack = 1.2;

enum Sound { PresentArrives = 6, OutfitRevealed = 8 };
void play(int sound) { VornDPlaySound(soundFileRead::getBeautySound(sound)); }

double screenMiddle() {
  const Display& display = Stage::get().display();
  return display.height / 2 - display.insetBottom;
}

}  // namespace

// ---- the companion's movements

void beautyView::playBeautyAction(int condition, bool noDialog) {
  actionCarrier_->stopActions();
  curCondition_ = condition;
  const BeautyActionLine line = beautyltCtrl::getBeautyActionLineCfg(beautyId_, condition);
  if (!line.action().empty()) {
    if (condition == gBeautyCondition::beauty_standby)
      scene_->playAnimation(line.action(), true);
    else
      scene_->playAnimation(line.action(), false,
                            own([this] { curCondition_ = gBeautyCondition::beauty_standby; }));
  }
  if (!line.sound().empty())
    actionCarrier_->run(sequence(
        {delay(line.delay()), [sound = "Beauty/" + line.sound()] { VornDPlayLongSound(sound); }}));
  if (!line.line().empty() && !noDialog)
    actionCarrier_->run(
        sequence({delay(line.delay()), own([this, key = line.line()] { showLine(key); })}));
}

void beautyView::showLine(const std::string& lineKey) {
  bubble_->stopActions();
  bubble_->setVisible(!isLocked());
  bubble_->setOpacity(255);
  Text& words = bubble_->at<Text>("Text_dialog");
  words.setText(i18n(lineKey));
  const double height = VornDGetAutoHeightLabel(words, kBubbleText) + kBubblePadding;
  bubble_->at("Image_FLIP_dialog_bg").setSize(kBubbleWidth, height);
  const double more = height - kBubbleHeight;
  bubble_->at("Sprite_FLIP_left_flower").setY(75.5 + more);
  bubble_->at("Sprite_FLIP_right_flower").setY(84.5 + more);
  bubble_->run(sequence({delay(kBubbleTime), fadeOut(kBubbleFade), vanish()}));
}

void beautyView::onBeautyTrick(std::string_view type) {
  if (!scene_->isIdle()) return;
  playBeautyAction(type == "up" ? gBeautyCondition::beauty_up : gBeautyCondition::beauty_bottom);
}

// Plays an effect over the whole screen, and removes it after its last frame.
void beautyView::playEffect(const char* layout,
                            const std::vector<std::pair<const char*, Fn<void()>>>& events,
                            Fn<void()> end) {
  // If the last effect was to change the outfit and hasn't done so yet, the outfit changes now.
  if (chosenOutfit_.stage && chosenOutfit_.whose == beautyId_) changeCloth(chosenOutfit_.stage);
  effectHolder_->removeAllChildren();
  Handle<basePanel> effect = VornDCreatePanel("beautyEffect_common", layout);
  effect->node().setTouchEnabled(false);
  effect->node().setY(screenMiddle());
  effectHolder_->addChild(effect.node());
  Ref<Timeline> timeline = playTimeline(effect->node(), layout, {.isLooped = false});
  for (const auto& [name, act] : events) timeline->onEvent(name, act);
  timeline->onLastFrame(own([e = Weak<Node>(&effect->node()), end] {
    if (Ref<Node> gone = e.lock()) gone->removeFromParent();
    end();
  }));
}

// ---- presents

void beautyView::initPresentList() {
  const std::vector<Key> items =
      VornDSortHashTable(backpackltCtrl::getBeautyItems(),
                         [](const Value& a, const Value& b) { return a.num() > b.num(); });
  const double width = kPresentCell.width * double(items.size());
  presentRow_->setInnerSize({width, kPresentCell.height});
  for (const Key& item : items) {
    const double x = kPresentCell.width * (double(presentItems_.size()) + 0.5);
    Handle<beautyPresentSingle> cell =
        createView<beautyPresentSingle>(VornDCreateCSBNode("beautyPresentSingle"));
    cell->initData(Args{parseNumber(item.text()).value_or(0)});
    cell->setHandler([this](beautyPresentSingle& one) { onPresentItemClicked(one); });
    cell->node().setPosition(VornDFPosXForRight(x, width), 0);
    presentRow_->inner().addChild(cell.node());
    presentItems_.push_back(cell.get());
  }
  if (!presentItems_.empty()) onPresentItemClicked(*presentItems_[0]);
  VornDFIsRA() ? presentRow_->jumpToRight() : presentRow_->jumpToLeft();
}

void beautyView::onPresentItemClicked(beautyPresentSingle& cell) {
  for (std::size_t i = 0; i < presentItems_.size(); ++i) {
    presentItems_[i]->setSelected(presentItems_[i] == &cell);
    if (presentItems_[i] == &cell) curPresentIndex_ = i;
  }
  canSendPresent(false, true);
}

bool beautyView::canSendPresent(bool needTip, bool needChangeBtnState) {
  const Beauty her = beauty();
  const char* reason = her.getGiftCount() >= her.getMaxPresentCount() ? "beauty_des_24"
                       : her.getLove() > her.getMaxPresentLove()      ? "beauty_des_25"
                                                                      : nullptr;
  if (reason && needTip) VornDShowMsgTip(i18n(reason));
  if (needChangeBtnState) send_->setBright(!reason);
  return !reason;
}

void beautyView::onSendPresent() {
  if (!canSendPresent(true, false) || curPresentIndex_ >= presentItems_.size()) return;
  const beautyPresentSingle& chosen = *presentItems_[curPresentIndex_];
  if (chosen.getCount() == 0)
    return void(VornDShowMsgBox(i18n("beauty_des_36"), i18n("common_text_477"), {},
                                onYes([] { openPanel("beautyTributeView"); })));
  curSelectedPresentItemId_ = chosen.getItemId();
  module<beautyCtrl>().reqSendPresent(beautyId_, curSelectedPresentItemId_);
}

void beautyView::onResetPresent() {
  VornDShowMsgBox(i18n("beauty_des_23"), i18n("common_text_204"), i18n("common_text_185"),
                  onYes(own([this] { module<beautyCtrl>().reqResetPresentCount(beautyId_); })));
}

void beautyView::playPresentAction(ItemId presentId, double addLove) {
  const auto cell = std::ranges::find_if(presentItems_, [&](beautyPresentSingle* one) {
    return one->getItemId().num() == presentId.num();
  });
  // The present's cell is gone if the player left this screen and opened it again in the meantime.
  // Then no present flies to the companion.
  if (cell == presentItems_.end()) return refreshLoveBar();
  Ref<Node> flying = VornDCreateCSBNode("beautyEffect_9");
  flying->at("Sprite_present").showFrame(itemDesRead::getIcon(presentId));
  const Node& image = (*cell)->node().at("Image_item");
  auto place = [this](Point world) { return flightHolder_->toNode(world); };
  flying->setPosition(place(image.toWorld(Point{image.width() / 2, image.height() / 2})));
  flightHolder_->addChild(flying);
  const Display& display = Stage::get().display();
  flying->run(sequence({moveTo(kFlight, place({display.width / 2, kFlightHeight * display.height}))
                            .eased(curve::expoEaseOut),
                        own([this, f = flying.get(), presentId, addLove] {
                          presentArrived(*f, presentId, addLove);
                        })}));
}

void beautyView::presentArrived(Node& flying, ItemId presentId, double addLove) {
  play(PresentArrives);
  Ref<Timeline> timeline = playTimeline(flying, "beautyEffect_9", {.isLooped = false});
  timeline->onEvent("jump", own([this, addLove] {
                      VornDSendMessage("MESSAGE_UI_BEAUTY_LOVE_CHANGE", {{"love", addLove}});
                      redrawLoveLater();
                    }));
  timeline->onEvent("action", own([this, presentId] {
                      if (!scene_->isIdle()) return;
                      const int quality = backpackltCtrl::getItemQuality(presentId);
                      playBeautyAction(quality == 4   ? gBeautyCondition::beauty_gift_2
                                       : quality == 5 ? gBeautyCondition::beauty_gift_3
                                                      : gBeautyCondition::beauty_gift_1);
                    }));
  timeline->onEvent("particle", [&flying] {
    flying.addChild(
        VornDCreateEffectNode({{.plist = "particle_wangfei_009.plist"}}, kParticles, true));
  });
  timeline->onLastFrame([&flying] { flying.removeFromParent(); });
}

// ---- favours

bool beautyView::canPatronize(bool needTip) {
  const Beauty her = beauty();
  const double most =
      parseNumber(constantRead::getValueByKey("BEAUTY_PATRONIZ_NUM").text()).value_or(0);
  std::string reason;
  if (isLocked())
    reason = i18n("beauty_des_11");
  else if (module<beautyCtrl>().getTdyPtrCnt() >= most)
    reason = i18n("beauty_des_12");
  else if (her.getLove() < her.getPatronizeNeedLove())
    reason = i18n("beauty_des_13", {{"favor", her.getPatronizeNeedLove()}});
  if (needTip && !reason.empty()) VornDShowMsgTip(reason);
  return reason.empty();
}

void beautyView::onPatronize() {
  if (canPatronize(true)) module<beautyCtrl>().reqPatronize(beautyId_);
}

void beautyView::playPatronizeAction(const Table& m) {
  const Table data = m["data"].table();
  refreshPatronizeRedPoint();  // favours are counted for all companions together
  if (data["beautyId"].integer() != beautyId_) return;
  switchToAllowTouch(false);
  playEffect("beautyEffect_7",
             {{"particle", own([this] {
                 const Node* source = effectHolder_->find("Node_particle");
                 if (source)
                   particleHolder_->setPosition(
                       particleHolder_->parent()->toNode(source->toWorld(Point{})));
                 particleHolder_->removeAllChildren();
                 particleHolder_->addChild(VornDCreateEffectNode(
                     {{.plist = "particle_wangfei_004.plist"}}, kParticles, true));
               })}},
             [this, rewards = data["rewards"].table()] {
               switchToAllowTouch(true);
               VornDMailGainItems(rewards, true);
               playBeautyAction(gBeautyCondition::beauty_patronize);
             });
  VornDPlayLongSound("Beauty/beauty_chongxing");
}

// ---- skills, and the guide to a new outfit

void beautyView::showNewSkillUnlockedAction(const Table& m) {
  node().run(sequence(
      {delay(skillUnlockedDelay), own([this, data = m["data"].table()] {
         if (data["beautyId"].integer() != beautyId_) return;  // another companion is shown now
         auto news = VornDCreatePanel("beautySkillUnlockedView").as<beautySkillUnlockedView>();
         news->initData({data["beautyId"], data["newIndex"]});
         news->setCloseCallback(own([this](const Args&) {
           if (canGuideUndress_ && VornDIsGameGuide()) createUndressGuideEffect();
         }));
         news->show();
       })}));
}

void beautyView::createUndressGuideEffect() {
  playBeautyAction(gBeautyCondition::beauty_cloth);
  fingerHolder_->removeAllChildren();
  fingerHolder_->addChild(VornDCreatAnimation("animationFinger_0").node);
  switchToAllowTouch(false);
  touchMask_->onClick([this] {
    touchMask_->onClick([] {});
    bubble_->setVisible(false);
    playChangeClothActionForGuide();
  });
}

int beautyView::reachedOutfit() const {
  const Beauty her = beauty();
  return her.getLove() >= her.getCloth3Love() ? level_3 : level_2;
}

void beautyView::playChangeClothActionForGuide() {
  fingerHolder_->removeAllChildren();
  effectHolder_->removeAllChildren();
  const double height = scene_->getModelSize().height;
  const Point feet{0.5, (kFeetShare * height + scene_->node().y()) / node().height()};
  revealOutfit(feet, (kPanReach - kFeetShare) * height);

  Handle<basePanel> curtain = VornDCreatePanel("beautyEffect_common", "beautyEffect_6");
  curtain->node().setY(screenMiddle());
  Stage::get().scene()->addChild(curtain.node(), kOverAll);
  Ref<Timeline> timeline = playTimeline(curtain->node(), "beautyEffect_6", {.isLooped = false});
  timeline->onEvent("change", own([this] {
                      scene_->setShadowVisible(false);
                      node().setScale(kRevealZoom);
                      changeCloth(reachedOutfit());
                    }));
  timeline->onEvent("ruchang", own([this] {
                      createFlowerParticle()->run(sequence({delay(2.5), fadeOut(3)}));
                      createStarParticle();
                      playBeautyAction(gBeautyCondition::beauty_enter, true);
                      play(OutfitRevealed);
                    }));
  timeline->onLastFrame([c = &curtain->node()] { c->removeFromParent(); });
}

void beautyView::revealOutfit(Point feet, double way) {
  const Point before = node().anchor();
  node().run(
      sequence({own([this, feet] { VornDAdjustAnchorPoint(node(), feet); }), delay(kRevealWait),
                moveBy(kRevealPan, {0, -way}).eased(curve::expoEaseOut), delay(kRevealPause),
                parallel({scaleTo(kRevealBack, 1).eased(curve::expoEaseOut),
                          moveBy(kRevealBack, {0, way}).eased(curve::expoEaseOut)}),
                own([this, before] {
                  scene_->setShadowVisible(true);
                  VornDAdjustAnchorPoint(node(), before);
                  switchToAllowTouch(true);
                  if (VornDIsGameGuide()) VornDSendMessage("MESSAGE_GUIDE_BEAUTY_CHANGE_CLOTH");
                })}));
}

void beautyView::playChangeClothAction(int clothStage) {
  fingerHolder_->removeAllChildren();
  const int stage = clothStage > 0 ? clothStage : reachedOutfit();
  playEffect("beautyEffect_6",
             {{"change", own([this, stage] { changeCloth(stage); })},
              {"ruchang", own([this] { playBeautyAction(gBeautyCondition::beauty_enter); })}},
             [this] {
               switchToAllowTouch(true);
               if (VornDIsGameGuide()) VornDSendMessage("MESSAGE_GUIDE_BEAUTY_CHOOSE_ANSWER");
             });
  chosenOutfit_ = {beautyId_, stage};
}

Ref<Node> beautyView::createFlowerParticle() {
  const Display& display = Stage::get().display();
  Ref<Node> flowers = make<Node>();
  flowers->setPosition(display.width / 2, display.height);
  if (Ref<ParticleSystem> system =
          ParticleSystem::load(std::string(kParticles) + "particle_wangfei_011.plist")) {
    std::vector<std::string> frames;
    for (int i = 0; i < 20; i += 2)
      frames.push_back("effect_flower_" + std::to_string(10000 + i) + ".png");
    system->setFrames(frames, 10);
    system->setBlend(Blend::Additive);
    system->setRemovesItself(true);
    flowers->addChild(system);
  }
  Stage::get().scene()->addChild(flowers, kOverAll);
  return flowers;
}

void beautyView::createStarParticle() {
  const Display& display = Stage::get().display();
  Stage::get().scene()->addChild(
      VornDCreateEffectNode(
          {{.plist = "particle_wangfei_012.plist", .pos = {display.width / 2, display.height / 2}}},
          kParticles, true),
      kOverAll);
}
