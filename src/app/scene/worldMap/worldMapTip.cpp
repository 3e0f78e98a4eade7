#include "app/scene/worldMap/worldMapTip.h"

#include <algorithm>
#include <utility>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/scene/captionedButton.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/guards.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"

VIEW_CLASS(worldMapTip);

namespace {

// From the thing to the middle of the card, and to the middle of the buttons.
constexpr double kCardGap = 62, kButtonGap = 58;
constexpr double kButton = 72, kButtonStep = 96, kCaption = 44;
constexpr double kHalfCard = 172, kHalfHeight = 50;

// Whether guards defend the place as long as no alliance holds it.
bool hasGuards(const MapThing& thing) {
  using namespace gMapObjTypeDef;
  return thing.type == mapTypeNeutralBuild || thing.type == mapObjTypeCastale ||
         thing.type == mapObjTypeBattery || thing.type == mapTypeFamousCity;
}

std::string soldiersText(double count) {
  return i18n("map_soldiers", {{"num", VornDConvertNumberWithUnit(count)}});
}

std::string aboutThing(const MapThing& thing) {
  if (thing.isCity()) {
    auto lord = module<realmWorld>().lord(thing.object.uid());
    double power = lord ? double(lord->uinfo().totalFc()) : 0;
    return i18n("map_power", {{"power", VornDConvertNumberWithUnit(power)}});
  }
  if (auto alliance = allianceAnywhere(thing.object.aid()))
    return "[" + alliance->property().abbr() + "] " + alliance->property().name();
  const bool hasLevel = thing.level > 1 || thing.isMonster() || thing.isResource();
  if (hasLevel) return i18n("map_level", {{"lv", thing.level}});
  return hasGuards(thing) ? soldiersText(guards::countOf(thing.object)) : i18n("map_land_free");
}

std::string wayOf(const MarchQueue& march) {
  const Table to = march.to();
  std::string target = to["name"].text();
  if (target.empty() && to.has("objType")) target = nameOf(to);
  if (target.empty()) target = placeText(to["x"].integer(), to["y"].integer());
  return i18n(march.isReturning() ? "map_march_back" : "map_march", {{"name", target}});
}

// Only the leader's march of a rally is shown, so the soldiers of everybody in it are counted.
double soldiersOf(const MarchQueue& march) {
  if (march.isWorking()) return march.totalNum();
  double soldiers = 0;
  for (const MarchQueue& one : module<KingdomMapCell>().getMassQueuesAttackQueues(march))
    soldiers += one.totalNum();
  return soldiers;
}

// For enemies who march on the player, the card shows no more than the watch tower does.
std::string soldiersAndTime(const MarchQueue& march) {
  const bool isThreat =
      !march.isReturning() && module<KingdomMapCell>().localWatchTowerQueueMgr.isMeant(march);
  const auto shown = isThreat ? march.getFilterDataByWatchTower() : MarchQueue::Shown(march.table);
  const auto left = shown.getStatusRemainTime();
  if (!left) return i18n("common_text_596", {{"level", WATCH_TOWER_VIEW_ARRIVETIME_LV}});
  const std::string time = leftToRight(VornDConvertSecondToString(*left));
  const bool isCounted = !isThreat || shown.from().has("totalCount");
  const double soldiers = isCounted ? soldiersOf(march) : 0;
  if (soldiers == 0) return time;  // the number is unknown, or the march is a scout
  return soldiersText(soldiers) + "  " + time;
}

// Calling back a rally takes home everybody in it, so the player is asked first.
void recall(const MarchQueue& march) {
  const auto turnBack = [id = march.id()] { module<kingdomMapCtrl>().reqBackQueueById(id); };
  if (!marchKind::isRally(march.queueType())) return turnBack();
  VornDShowMsgBox(i18n("common_text_3617"), i18n("common_text_204"), {}, onYes(turnBack));
}

}  // namespace

std::string placeText(int x, int y) { return i18n("map_place", {{"x", x}, {"y", y}}); }

void worldMapTip::setTexts(std::string_view name, std::string_view about, std::string_view place) {
  node().stopActions();
  node().cancel(std::exchange(following_, 0));
  node().setVisible(true);
  name_->setText(name);
  about_->setText(about);
  place_->setText(place);
  actions_->removeAllChildren();
}

void worldMapTip::hide() {
  node().cancel(std::exchange(following_, 0));
  node().setVisible(false);
}

void worldMapTip::addAction(const char* name, const char* icon, Fn<void()> run) {
  Ref<Button> button = make<CaptionedButton>("btn_" + std::string(icon) + ".png");
  button->setName("Button_" + std::string(name));
  button->setSize(kButton, kButton);
  Ref<Text> label = make<Text>(i18n("map_action_" + std::string(name)), 17);
  label->setAnchor(0.5, 1);
  label->setPosition(kButton / 2, 4);
  label->setTextColor({255, 243, 214});
  label->setOutline({43, 24, 12}, 2);
  label->setFit({kButtonStep - 4, kCaption});
  button->addChild(label);
  button->onClick(own([this, run] {
    VornDPlaySound();
    hide();
    noteNewScreen();
    run();
  }));
  actions_->addChild(button);
  // Centres all buttons in a row.
  const auto& all = actions_->children();
  double at = -double(all.size() - 1) / 2 * kButtonStep;
  for (const Ref<Node>& one : all) {
    one->setX(VornDFIsRA() ? -at : at);
    at += kButtonStep;
  }
}

void worldMapTip::showThing(const MapThing& thing) {
  setTexts(nameOf(thing.object), aboutThing(thing), placeText(thing.x, thing.y));
  name_->setTextColor(thing.color());
  top_ = thing.picture->area.top();
  bottom_ = worldMapPlace::kHalfHeight * thing.size;
  for (const MapAction& action : actionsFor(thing))
    addAction(action.name, action.icon, [thing, run = action.run] { run(thing); });
  showWork(thing);
}

// Shows how long the player's army will still work at the thing. When the army leaves, or another
// one arrives, the card offers other actions.
void worldMapTip::showWork(const MapThing& thing) {
  const auto show = [this, thing] {
    const auto army = ownArmyAt(thing);
    if (army && army->statusEndTime() > 0) about_->setText(soldiersAndTime(*army));
    return army ? army->id() : 0;
  };
  following_ = node().every(1, [this, thing, show, shown = show()](double) {
    if (show() != shown) showThing(thing);
  });
}

void worldMapTip::showTile(int x, int y, std::string_view about, bool canBuild) {
  setTexts(i18n("map_land"), about, placeText(x, y));
  name_->setTextColor({});
  top_ = bottom_ = worldMapPlace::kHalfHeight;
  if (canBuild) addAction("build", "jianzao", [x, y] { buildAt(x, y); });
}

void worldMapTip::showMarch(const MarchQueue& march, bool isHideMenu) {
  const Table from = march.from();
  // Raiders have no lord, so the card names the place they come from.
  setTexts(from.has("name") ? from["name"].text() : nameOf(from), wayOf(march),
           soldiersAndTime(march));
  const MapThing::Side side = sideOf(march.uid(), march.getFromAid());
  name_->setTextColor(colorOf(side));
  top_ = 40;
  bottom_ = 16;
  const bool isReturning = march.isReturning();
  following_ = node().every(1, [this, id = march.id(), isReturning, isHideMenu](double) {
    const auto now = module<KingdomMapCell>().localQueueMgr.getQueue(id);
    if (!now) return;
    if (now->isReturning() != isReturning) return showMarch(*now, isHideMenu);
    place_->setText(soldiersAndTime(*now));
  });
  if (isHideMenu || side != MapThing::Side::Own) return;
  addAction("speedUp", "speed", [id = march.id()] {
    openPanel("speedUpReCallBuyView", {gItemType::MARCH_SPEED_UP, Table{{"troopsID", id}}});
  });
  if (isReturning) return;
  addAction("recall", "back", [march] { recall(march); });
}

// Moves the card and its buttons to their place on the screen. They are hidden while the middle of
// that place is off the screen: the buttons would seem to belong to something else.
void worldMapTip::place(Point onScreen, double zoom, double highest) {
  const double width = Stage::get().display().width;
  const bool isSeen = onScreen.x >= 0 && onScreen.x <= width;
  card_->setVisible(isSeen);
  actions_->setVisible(isSeen);
  const double x = std::clamp(onScreen.x, kHalfCard, width - kHalfCard) - onScreen.x;
  const double room = std::max(0.0, highest - kHalfHeight - onScreen.y);
  node().setPosition(onScreen);
  card_->setPosition(x, std::min(top_ * zoom + kCardGap, room));
  actions_->setPosition(x, -bottom_ * zoom - kButtonGap);
}
