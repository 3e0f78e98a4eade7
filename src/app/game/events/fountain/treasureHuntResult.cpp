// Shows the result of a wish: a burst at the well, the resource that flies to its place in the
// banner, and items that fall out.
#include <cmath>

#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/safeResources.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/facade/items/mailItemBox.h"
#include "app/game/events/fountain/treasureHuntView.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/items/resDesRead.h"
#include "engine/scene/action.h"
#include "engine/system/digest.h"

namespace {

// Plays everything that follows a wish on top of the list of wells. present() adds the burst and
// then calls showResult(), which starts the icons, labels, drops and sounds and updates the view.
// The positions start from the current well, and the nodes are children of the list, so they share
// its coordinates. Icons, labels and drops remove themselves at the end of their actions, while
// the burst nodes stay and are reused.
constexpr const char* kFont = "fonts/pve_fnt_title.fnt";
constexpr int kAbove = 1000;

// Both lists are built once, on the first call, so the returned reference stays valid.
const std::vector<ParticleEffect>& burstOf(bool isCritical) {
  static const std::vector<ParticleEffect> normal{
      {.plist = "et_baojiguang01.plist", .pos = {4, 6.5}},
      {.plist = "et_baojiguang02.plist", .pos = {4, 6.5}, .scale = 1.85},
      {.plist = "et_baojishuihua_01.plist", .pos = {3, 10.5}},
      {.plist = "et_baojiguang05.plist", .pos = {5.5, 8}},
      {.plist = "et_putongbaojilizi01.plist", .pos = {3, 3}},
      {.plist = "et_baojishuidi_02.plist", .pos = {0.5, 0.5}},
      {.plist = "et_baojiguang04.plist", .pos = {0.6, 3.5}, .scale = 1.3}};
  static const std::vector<ParticleEffect> critical{
      {.plist = "et_baojiguangyun01.plist", .pos = {-1.4, 50}, .scale = {6, 2.5}},
      {.plist = "et_baojiguang01.plist", .pos = {0, 15}, .scale = 1.44},
      {.plist = "et_baojiguang02.plist", .pos = {0, 15}, .scale = 1.88},
      {.plist = "et_baojiguang03.plist", .pos = {3, 15}, .scale = {2.52, 1.65}},
      {.plist = "et_baojiguang04.plist", .pos = {0, 15}, .scale = 1.8},
      {.plist = "et_baojiguang05.plist", .pos = {0, 15}, .scale = 1.3},
      {.plist = "et_baojilizi01.plist", .pos = {0, 15}},
      {.plist = "et_baojilizi02.plist", .pos = {0, 15}},
      {.plist = "et_baojishuihua.plist", .pos = {0, 15}, .rotate = -7.05},
      {.plist = "et_baojishuidi.plist", .pos = {0, 15}}};
  return isCritical ? critical : normal;
}

int soundOf(int resid) {
  switch (resid) {
    case gIDDef::FOOD_SAFE:
      return 201;
    case gIDDef::WOOD_SAFE:
      return 202;
    case gIDDef::IRON_SAFE:
      return 203;
    case gIDDef::MITHRIL_SAFE:
      return 204;
    default:
      return 205;
  }
}

// Returns where the flying icons end, as a horizontal distance from the middle of the resource's
// picture in the banner.
double besideBanner(int resid) {
  // The offsets are 8 for food, -4 for mithril and 2 for the rest. A mirrored banner needs the
  // opposite sign, so food then gets -8.
  const double x = resid == gIDDef::FOOD_SAFE ? 8 : resid == gIDDef::MITHRIL_SAFE ? -4 : 2;
  return VornDFIsRA() ? -x : x;
}

}  // namespace

// Without a current well this returns the origin, so addBurst and harvestItems check for the well
// themselves.
Point treasureHuntView::wellPosition() const {
  return current_.well ? current_.well->node().position() : Point();
}

void treasureHuntView::present(double must, const Table& drop) {
  // Only a factor exactly equal to the maximum gets the critical burst; one just below it gets the
  // normal one.
  addBurst(must == TREASUREHUNT_CRITICAL_MAX);
  showResult(must, drop);
}

void treasureHuntView::showResult(double must, const Table& drop) {
  huntAction(must, current_.resid, current_.amount);
  harvestItems(drop);
  soundAction(current_.resid);
  update();
}

void treasureHuntView::addBurst(bool isCritical) {
  const char* name = isCritical ? "particle_crit" : "wishpool_parNode";
  // Each kind of burst has its own name, so at most one node of each is made, and later wishes
  // restart it.
  Node* burst = list_->inner().child(name);
  if (burst) {
    VornDResetEffectNode(burst);
  } else {
    Ref<Node> made = VornDCreateEffectNode(burstOf(isCritical), "effect_old/WishPool_effect/");
    made->setName(name);
    list_->addChild(made, 2);
    burst = made.get();
  }
  // Done for a reused burst too, because the last wish may have been at another well.
  if (current_.well) burst->setPosition(wellPosition());
}

// Makes the icons jump out of the well, pause, and fly to the banner. Icons of steel, which the
// banner doesn't show, fade out.
void treasureHuntView::huntAction(double must, int resid, double amount) {
  constexpr double kBesides = 100, kLowest = 130, kHighest = 60, kStart = 50, kOffsetY = 7;
  const Point at = wellPosition();
  // Three icons for each unit of the factor, rounded down: 1 gives 3, 1.5 gives 4 and 2 gives 6.
  const int count = int(std::floor(3 * must));
  clearAnimationCache(count);
  // The vector only grows, so slots past `count` still refer to icons of an earlier wish.
  if (int(icons_.size()) < count) icons_.resize(std::size_t(count));
  for (int i = 0; i < count; ++i) {
    Ref<Sprite> icon = make<Sprite>(resDesRead::getIcon(wholeResource(resid)));
    icon->setGlobalZ(kAbove);
    icon->setPosition(at.x, at.y + kStart);
    list_->addChild(icon);
    // Each icon lands at a random spot below the well. For a well at (300, 400), x lies between
    // 200 and 400 and y between 270 and 340.
    const Point landing{
        double(Random::whole((long long)(at.x - kBesides), (long long)(at.x + kBesides))),
        double(Random::whole((long long)(at.y - kLowest), (long long)(at.y - kHighest)))};
    Action leave = fadeTo(1, 0.1);
    if (resid != gIDDef::STEEL) {
      // The banner gives a world position, but the icons move in the coordinates of the list's
      // inner node, hence the conversion.
      const Point target = list_->inner().toNode(banner_->getResWorldPos(wholeResource(resid)));
      leave = moveTo(0.5, {target.x + besideBanner(resid), target.y + kOffsetY});
    }
    // Half a second each for the jump, the pause and the flight, so an icon lasts 1.5 seconds, or
    // 1.1 if it fades. Only the last step is eased.
    icon->run(sequence(
        {jumpTo(0.5, landing, 50, 2), delay(0.5), leave.eased(curve::expoEaseOut), removeSelf()}));
    icons_[std::size_t(i)] = icon.get();
  }
  // Must follow clearAnimationCache, which would otherwise remove the new labels at once.
  setFontAniStyle(amount, must);
}

// Frees the first `count` slots for new icons. If 6 icons are flying and the next wish needs 3,
// the other 3 finish their flight. Icons that are already gone give null and are skipped. The
// labels are all removed, as old and new ones would overlap at the same well.
void treasureHuntView::clearAnimationCache(int count) {
  for (int i = 0; i < count && i < int(icons_.size()); ++i)
    if (Node* icon = icons_[std::size_t(i)].get()) icon->removeFromParent();
  for (const Weak<Node>& label : labels_)
    if (label) label->removeFromParent();
  labels_.clear();
}

// The label pops from 0.2 to 1.2 and settles at 1 within 0.3 seconds, then follows `way` and
// removes itself. The list owns it; labels_ keeps only a weak reference, so that the next wish can
// remove it early.
void treasureHuntView::addLabel(const std::string& text, const char* font, Point at,
                                double rotation, const Action& way) {
  Ref<Text> label = make<Text>(text, 30, font);
  label->setAnchor(0.5, 0.5);
  label->setAlign(Align::Center);
  label->setPosition(at);
  label->setRotation(rotation);
  label->setScale(0.2);
  label->setGlobalZ(kAbove);
  list_->addChild(label, 3);
  label->run(sequence({scaleTo(0.2, 1.2), scaleTo(0.1, 1), way, removeSelf()}));
  labels_.push_back(Weak<Node>(label.get()));
}

void treasureHuntView::setFontAniStyle(double amount, double must) {
  const Point at = wellPosition();
  addLabel(thousandsText(amount), kFont, at, 0, sequence({delay(1), fadeOut(0.5)}));
  // A factor of 1 or less gets no second label. A factor of 2 is shown 70 above the amount, and
  // fades while it rises by another 100.
  if (must <= 1) return;
  addLabel(VornDFValueSuit("x", Value(must).text()), kFont, {at.x, at.y + 70}, 0,
           sequence({delay(0.2), parallel({fadeOut(1.2), moveBy(1.2, {0, 100})})}));
}

void treasureHuntView::harvestItems(const Table& drop) {
  constexpr double kRise = 60, kFall = 200, kRising = 0.2, kFalling = 0.4, kEach = 0.15;
  const int count = drop.size();
  const DropScales scales = dropScales();
  // Without a well the items start 30 below the middle of the list.
  const Point from =
      current_.well ? wellPosition() : Point{list_->width() / 2, list_->height() / 2 - 30};
  for (int i = 1; i <= count; ++i) {
    Handle<mailItemBox> box = createView<mailItemBox>();
    box->initWithData({{"id", drop[i]["id"]}});
    Ref<Text> number = make<Text>(
        i18n("common_text_1470", {{"num", "+"}, {"char", thousandsText(drop[i]["num"])}}), 16);
    number->setDirectionMark(TextDirectionMark::None);
    number->setTextColor({0, 255, 0});
    number->setAnchor(0.5, 0);
    number->setPosition(28, -15);
    Node& node = *box.node();
    node.addChild(number);
    node.setGroupID(gDropGroupId);
    node.setPosition(from);
    node.setScale(scales.start);
    list_->addChild(box.node(), 10);
    // Items start 0.15 seconds apart and take 0.75 each: 0.2 to rise, 0.15 to rest and 0.4 to
    // fall. With three items the last one starts at 0.3 and is gone at 1.05. The steps hold plain
    // pointers, because a node whose own action held a handle to it would keep itself alive.
    node.run(sequence(
        {delay(kEach * (i - 1)),
         [box = box.get()] {
           box->setNodeOpacity(0);
           box->runAnimFadeIn(kRising);
         },
         parallel({moveTo(kRising, {from.x, from.y + kRise}), scaleTo(kRising, scales.top)}),
         delay(kEach),
         [node = box.node().get(), box = box.get(), z = count - i + 1] {
           // Of three items the first gets 3 and the last 1, so an earlier item falls in front of
           // the later ones.
           node->setZ(z);
           // The fade takes 0.6 seconds and the fall 0.4, so an item is removed before it has
           // faded completely.
           box->runAnimFadeOut(1.5 * kFalling);
         },
         parallel({moveTo(kFalling, {from.x, from.y - kFall}).eased(curve::sineEaseIn),
                   scaleTo(kFalling, scales.end)}),
         removeSelf()}));
  }
}

void treasureHuntView::soundAction(int resid) {
  constexpr double kPause = 0.2;
  const std::string sound = soundFileRead::getTrainsoildersound(soundOf(resid));
  // The plays overlap or follow at fixed steps: three of them start at 0, 0.2 and 0.4 seconds.
  for (int i = 0; i < soundTimes(); ++i)
    node().after(i * kPause, [sound] { VornDPlaySound(sound); });
}
