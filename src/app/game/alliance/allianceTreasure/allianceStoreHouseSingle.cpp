/*
 * Draws and drives one row of the treasure list in one of three styles, with its content taken
 * from a TreasureRow. updateSingle is the entry for data: it stops the running timers, records the
 * style, fills in the treasure, then adds the status line and the button that fit the style. The
 * same object can be filled again with other data, so the steps also hide or reset what an earlier
 * treasure left behind. Taps go out through the stored handler, which gets the treasure shown at
 * that moment. Folding and unfolding work on the panel's scale, separately from updateSingle.
 */
#include "app/game/alliance/allianceTreasure/allianceStoreHouseSingle.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/players/playerFacts.h"
#include "app/state/allianceWorks/allianceTreasureltCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/layout/timeline.h"
#include "engine/scene/action.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(allianceStoreHouseSingle, .isPart = true);

namespace {

// One frame at 60 per second, so that animation lengths can be written in frames: 20 * kFrame is a
// third of a second.
constexpr double kFrame = 1.0 / 60;
constexpr double kFlipPause = 0.4;  // the pause between two rows
constexpr int kMostAwards = 5;
constexpr double kAwardPitch = 85, kAwardStart = 40, kAwardScale = 0.9;

struct Colors {
  Color time, green, red;
};
// The edition is asked at each call and not stored. The second edition, gzym(), gets darker text
// colours than the first.
Colors colors() {
  if (gzym()) return {{27, 18, 0}, {0, 98, 7}, {124, 0, 0}};
  return {{190, 170, 140}, {0, 190, 30}, {190, 40, 40}};
}

// The backgrounds of a box and of its title by quality, in the second edition.
constexpr const char* kBoxGrounds[] = {"",
                                       "zym_xianshixuensan_lvubg.png",
                                       "zym_xianshixuensan_lanbg.png",
                                       "zym_xianshixuensan_zibg.png",
                                       "zym_xianshixuensan_huangbg.png",
                                       "zym_xianshixuensan_jingbg.png"};
constexpr const char* kTitleGrounds[] = {"",
                                         "zym_common_lianmeng_green.png",
                                         "zym_common_lianmeng_blue.png",
                                         "zym_common_lianmeng_purple.png",
                                         "zym_common_lianmeng_yellow.png",
                                         "zym_common_lianmeng_red.png"};

// Returns the particles around a box in the first edition: {behind the box, in front of it}.
std::array<std::vector<ParticleEffect>, 2> particlesOf(int quality) {
  constexpr const char* kNames[] = {"", "green", "blue", "purple", "Orange", "Gold"};
  // quality is the index into the six names, so this check must come before file() is used, and
  // GOLD must not exceed 5. Outside the range both lists stay empty and the box gets no particles.
  if (quality < gQualityDef::GREEN || quality > gQualityDef::GOLD) return {};
  // With the name "purple", file(2) gives "EF_purple_002.plist".
  auto file = [&](int number) {
    return std::string("EF_") + kNames[quality] + "_00" + std::to_string(number) + ".plist";
  };
  std::vector<ParticleEffect> behind{{.plist = file(1), .pos = {-1.4, -1.2}, .scale = 2.5}}, before;
  // Below PURPLE there are two effects behind the box and none in front. From PURPLE on there are
  // three behind and one in front.
  if (quality >= gQualityDef::PURPLE) {
    behind.push_back({.plist = file(2), .pos = {3, 50}, .scale = 0.8});
    before.push_back({.plist = file(3), .pos = {0, 30}});
  }
  behind.push_back({.plist = file(4), .pos = {-3, 22}, .scale = 1.6});
  return {behind, before};
}

}  // namespace

bool allianceStoreHouseSingle::isOpenLordInfo = false;

void allianceStoreHouseSingle::ctor(const Args&) {
  // Bound once: the handler and the treasure are read at the moment of the tap, so later calls of
  // updateSingle need no new binding.
  bindCellTap(*button_, own([this] {
    if (handle_) handle_(treasure_);
  }));
  bindCellTap(node().at("Sprite_head"), own([this] { headTapped(); }));
}

void allianceStoreHouseSingle::updateSingle(int style, const TreasureRow& row) {
  // Must come before a new countdown starts. countDown and setPrice write their timer ids over the
  // old ones, and clearTimer can't remove a timer whose id is lost.
  clearTimer();
  // Set before showTreasure, because showEffects reads it to decide whether there is a box to
  // decorate.
  style_ = style;
  const bool isHelp = style == Help;
  for (const char* box : {"Image_box", "Image_box_bg", "Image_box_colorbg"})
    node().at(box).setVisible(!isHelp);
  node().at("Node_head").setVisible(isHelp);
  showTreasure(row.data);
  if (style == Offered) setTipText(row.tipText);
  // The status methods must follow showTreasure, which puts tip_ and helper_ back to their
  // starting state and would undo their work.
  if (style == Own) setTipStatus(row);
  if (isHelp) {
    setHeadInfo(row.data);
    setHelpTipStatus(row);
  }
  setBtnBoxInfo(row);
  if (row.handle) handle_ = row.handle;
}

void allianceStoreHouseSingle::showTreasure(const Treasure& treasure) {
  treasure_ = treasure;
  helper_->setVisible(false);
  // An earlier countdown without an end text may have hidden this line.
  tip_->setVisible(true);
  const int quality = treasure.quality();
  name_->setText(allianceTreasureltCtrl::getTreasureName(treasure.teasureID(), quality));
  // In the second edition names are white. In the first they take the colour of the quality, or
  // white if the table has no entry for it.
  const QualityColor* color = gzym() ? nullptr : gQualityTextColorDef.find(quality);
  name_->setTextColor(color ? Color{color->r, color->g, color->b} : Color{255, 255, 255});
  if (gzym() && quality >= gQualityDef::GREEN && quality <= gQualityDef::GOLD) {
    node().at("Image_box_colorbg").showFrame(kBoxGrounds[quality]);
    node().at("FLIP_Image_title_bg_color").showFrame(kTitleGrounds[quality]);
  }
  box_->showFrame(allianceTreasureltCtrl::getTreasureBox(treasure.teasureID(), quality));
  showEffects(quality);
  initAwards(treasure.award());
}

void allianceStoreHouseSingle::showEffects(int quality) {
  const bool hasBox = style_ != Help;
  // At most one of these three nodes shows, and in the first edition none does.
  for (auto [name, ofQuality] : {std::pair{"purple", gQualityDef::PURPLE},
                                 {"orange", gQualityDef::ORANGE},
                                 {"gold", gQualityDef::GOLD}})
    node().at(name).setVisible(gzym() && hasBox && quality == ofQuality);
  if (gzym()) {
    if (hasBox) playTimeline(node(), className());
    return;
  }
  // Effects are kept by quality and reused. Those of other qualities are stopped here, while the
  // wanted ones are skipped and restarted below. In the help style, which has no box, all of them
  // stop.
  for (auto& [ofQuality, nodes] : effects_)
    for (const Ref<Node>& effect : nodes) {
      if (!effect || (hasBox && ofQuality == quality)) continue;
      VornDStopEffectNode(effect.get());
      effect->setVisible(false);
    }
  if (!hasBox) return;
  auto known = effects_.find(quality);
  if (known != effects_.end()) {
    for (const Ref<Node>& effect : known->second) {
      if (!effect) continue;
      VornDResetEffectNode(effect.get());
      effect->setVisible(true);
    }
    return;
  }
  // The entry is created even if the quality has no particles. Its two references then stay null,
  // the quality counts as known next time, and the loops above skip the nulls.
  std::array<Ref<Node>, 2>& made = effects_[quality];
  const auto particles = particlesOf(quality);
  const char* places[] = {"Node_effect_box_b", "Node_effect_box_t"};
  for (int i = 0; i < 2; ++i) {
    if (particles[i].empty()) continue;
    made[i] = VornDCreateEffectNode(particles[i], "effect_map/baoxiangef/");
    node().at(places[i]).addChild(made[i]);
  }
}

void allianceStoreHouseSingle::initAwards(const Table& award) {
  // The award is a flat table that counts from 1: item, number, item, number. Four entries give
  // two cells, and cell 0 reads entries 1 and 2. An odd entry at the end is ignored, and pairs
  // after the fifth aren't shown.
  const int count = std::min(kMostAwards, award.size() / 2);
  for (int i = 0; i < kMostAwards; ++i) {
    if (i >= count) {
      if (i < int(awards_.size())) awards_[i].node()->setVisible(false);
      continue;
    }
    // Cells are created when first needed and then kept, so a shorter award hides the surplus
    // cells instead of removing them.
    if (i == int(awards_.size())) {
      Handle<rewardEventItem> cell = createView<rewardEventItem>();
      cell.node()->setScale(kAwardScale);
      // The cells stand at x = 45, 130, 215 and so on, or at the same distances to the left when
      // the layout is mirrored.
      cell.node()->setPosition((kAwardPitch * (i + 1) - kAwardStart) * (VornDFIsRA() ? -1 : 1), 0);
      cell->hideItemBottomName();
      cell->setScroll(scroll_);
      node().at("Node_awards").addChild(cell.node(), 9);
      awards_.push_back(cell);
    }
    awards_[i].node()->setVisible(true);
    awards_[i]->initData({{"itemID", award[i * 2 + 1]}, {"num", award[i * 2 + 2]}});
  }
}

// ---- the line with the treasure's progress

void allianceStoreHouseSingle::clearTimer() {
  // The id is set to 0 as the timer is removed, so 0 means that no timer runs and a second call
  // does nothing.
  for (TimerId* timer : {&tipTimer_, &goldTimer_})
    if (*timer) VornDManagerRemoveTimer(this, std::exchange(*timer, 0));
}

void allianceStoreHouseSingle::setTipText(double seconds) {
  // Rounds up to whole hours: 5400 seconds are shown as 2.
  tip_->setText(i18n("allitreas_text_20", {{"num", std::ceil(seconds / 3600)}}));
  tip_->setTextColor(colors().time);
}

void allianceStoreHouseSingle::setTipStatus(const TreasureRow& row) {
  helper_->setVisible(row.status == gTreasureDigStatus::BE_HELPED);
  if (row.status == gTreasureDigStatus::REWARD) {
    tip_->setText(i18n("allitreas_text_16"));
    tip_->setTextColor(colors().green);
  } else if (row.status == gTreasureDigStatus::BE_HELPED) {
    helper_->setText(i18n("allitreas_columntext_01", {{"name", row.assistNickName}}));
    countDown("allitreas_text_15", colors().time, row.time, "allitreas_text_16");
  } else {
    // The remaining statuses count down in red, and the line disappears at zero because there is
    // no end text.
    countDown("allitreas_text_14", colors().red, row.time, nullptr);
  }
}

void allianceStoreHouseSingle::setHelpTipStatus(const TreasureRow& row) {
  if (row.status == gTreasureHelpStatus::REWARD) {
    tip_->setText(i18n("allitreas_text_16"));
    tip_->setTextColor(colors().green);
  } else if (row.status == gTreasureHelpStatus::HELPED) {
    countDown("allitreas_text_15", colors().time, row.time, "allitreas_text_16");
  } else {
    // Until someone helps, the time is the full length of the opening, so it is shown as fixed
    // hours and doesn't run down.
    setTipText(row.time);
  }
}

// Counts down. At the end the line shows `end` in green; without `end` it is hidden.
void allianceStoreHouseSingle::countDown(const char* key, Color color, double seconds,
                                         const char* end) {
  tip_->setTextColor(color);
  // The end is stored as a moment of system time, so late or missed ticks don't add up to an
  // error. With 90 seconds at time 1000 the end is 1090, and a tick at 1030 shows 60 left.
  auto show = [this, key, end, over = serviceFunctions::systemTime() + seconds] {
    const double left = over - serviceFunctions::systemTime();
    if (left > 0) return tip_->setText(i18n(key, {{"time", VornDConvertSecondToString(left)}}));
    if (tipTimer_) VornDManagerRemoveTimer(this, std::exchange(tipTimer_, 0));
    tip_->setVisible(end != nullptr);
    if (!end) return;
    tip_->setText(i18n(end));
    tip_->setTextColor(colors().green);
  };
  // The timer is created before the first show(). If no time is left, show() removes it at once,
  // which works only when tipTimer_ already holds its id.
  tipTimer_ = VorndCreateTimer(this, [show](double) { show(); });
  show();
}

// ---- the button

std::string allianceStoreHouseSingle::buttonFrame(const TreasureRow& row) const {
  const bool isCalling = row.status == gTreasureDigStatus::CALL_HELP || row.isBtnFree;
  const bool isCalled = row.status == gTreasureDigStatus::CALLED_HELP;
  if (gzym()) {
    // For a reward row the price decides: style 2 is brown, others are green. For other rows a
    // free dig or a call for help is green.
    const bool isGreen = row.isReward ? row.btnStyle != 2 : isCalling;
    return isGreen ? "zym_common_btn_claim_small.png" : "zym_common_btn_brown_small.png";
  }
  if (row.isReward)
    return row.btnStyle == 2 ? "common_btn_brown_small.png" : "common_btn_green_small.png";
  // Unlike the second edition, this one also keeps the button blue after help has been called.
  return isCalling || isCalled ? "common_btn_blue_small.png" : "common_btn_brown_small.png";
}

void allianceStoreHouseSingle::setBtnBoxInfo(const TreasureRow& row) {
  const bool isPriced = row.btnStyle == 2, isDisabled = row.btnStyle == 3;
  button_->setVisible(row.btnStyle != 4);
  button_->setNormalImage(buttonFrame(row));
  // With a price the text goes to "Text_open" beside the amount, so the button's own title is
  // emptied to avoid showing it twice.
  button_->setTitle(isPriced ? "" : row.text);
  button_->setEnabled(!isDisabled);
  if (gzym()) button_->setTitleColor(isDisabled ? Color{200, 200, 200} : Color{255, 255, 255});
  info_->setVisible(isPriced);
  if (!isPriced) return;
  setChildText(node(), "Text_open", row.text);
  setPrice(row);
}

// Shows the price. If the price falls with the time left, it stays at least 1 until the end.
void allianceStoreHouseSingle::setPrice(const TreasureRow& row) {
  // Without a total time the price is fixed and needs no timer. This also keeps the division below
  // away from zero.
  if (row.totalTime <= 0) return setChildText(node(), "Text_gold", thousandsText(row.gold));
  auto show = [this, gold = row.gold, total = row.totalTime,
               over = serviceFunctions::systemTime() + row.curTime] {
    const double left = over - serviceFunctions::systemTime();
    // With 100 gold and 3600 seconds in total, 1800 seconds left cost 50. At 20 seconds the share
    // rounds down to 0 and is raised to 1. At the end the price is 0.
    const double price = left > 0 ? std::max(1.0, std::floor(gold * left / total)) : 0;
    setChildText(node(), "Text_gold", thousandsText(price));
    if (left <= 0 && goldTimer_) VornDManagerRemoveTimer(this, std::exchange(goldTimer_, 0));
  };
  goldTimer_ = VorndCreateTimer(this, [show](double) { show(); });
  show();
}

// ---- the owner

void allianceStoreHouseSingle::setHeadInfo(const Treasure& treasure) {
  VornDGetHeadFromManager(&node().at("Sprite_head"), treasure.iconID(), treasure.avatar(), {},
                          treasure.ownUid());
  setChildText(node(), "Text_memberName", treasure.nickName());
}

void allianceStoreHouseSingle::headTapped() {
  // The flag is shared by the rows, so quick taps on several pictures start one request and open
  // one panel.
  if (isOpenLordInfo) return;
  if (gCheckLogout(treasure_.ownUid())) return void(VornDShowMsgTip(i18n("log_off_text_01")));
  isOpenLordInfo = true;
  const Request lord = module<lordInfoCtrl>().getLordInfoByUid(
      treasure_.ownUid(), module<gametop>().getKingdomID(), {});
  // Registered without own() and without capturing the row, so that clearing the shared flag
  // doesn't depend on this row.
  lord.then([](const Answer&) { isOpenLordInfo = false; });
  lord.then(own([](const Answer& answer) {
    if (answer.isDone()) openPanel("lordView", {answer.data["lord"]});
  }));
}

// ---- movements

void allianceStoreHouseSingle::doShowAction() {
  // A scale action that is still running would go on changing the scale set here.
  panel_->stopActions();
  panel_->setScale(1, 0);
  panel_->run(scaleTo(20 * kFrame, 1));
}

void allianceStoreHouseSingle::setPanelScale() {
  panel_->stopActions();
  panel_->setScaleY(0);
}

void allianceStoreHouseSingle::resetPanelScale() {
  panel_->stopActions();
  panel_->setScale(1);
}

void allianceStoreHouseSingle::doFilpAction(int index) {
  handle_ = {};  // a tap does nothing, because the row's treasure is gone already
  // Row 0 starts at once, row 2 after 0.8 seconds, so the rows fold one after another.
  const double begin = kFlipPause * index;
  Node &wide = node().at("dh_lianmengbz_01"), &thin = node().at("dh_lianmengbz_02");
  wide.setVisible(true);
  thin.setVisible(true);
  // Both effect nodes wait 8 frames after the row's start, then grow while they fade in, and
  // shrink while they fade out. They end after 27 and 30 frames.
  wide.run(sequence({delay(8 * kFrame + begin),
                     parallel({scaleTo(11 * kFrame, 3, 1.685), fadeTo(11 * kFrame, 47)}),
                     parallel({scaleTo(8 * kFrame, 1.5, 0.3135), fadeTo(8 * kFrame, 0)})}));
  thin.run(sequence({delay(8 * kFrame + begin),
                     parallel({scaleTo(10 * kFrame, 8.5678, 0.4943), fadeTo(10 * kFrame, 100)}),
                     parallel({scaleTo(12 * kFrame, 5, 0.2676), fadeTo(12 * kFrame, 0)})}));
  // The panel folds within 20 frames and then waits 30 more, so this sequence outlasts both
  // effects.
  panel_->run(sequence({delay(begin), scaleTo(20 * kFrame, 1, 0), delay(30 * kFrame)}));
}
