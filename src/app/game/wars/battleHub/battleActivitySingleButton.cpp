/*
 * Draws one activity as a button: setActityDispaly stores the entry and shows its lock, name and
 * icon, while playEffect and removeEffect switch particles and name colour. playEffect reads the
 * stored entry, so the entry has to be set before the highlight. The dark veil is made only when
 * gzym() holds.
 */
#include "app/game/wars/battleHub/battleActivitySingleButton.h"

#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/edition.h"
#include "engine/effects/drawNode.h"

VIEW_CLASS(battleActivitySingleButton, .isPart = true);
VIEW_SAMPLE(battleActivitySingleButton,
            [] { return Args{battleActivityListModule::getBattleActivityDataList()[1]}; });

void battleActivitySingleButton::ctor(const Args&) {
  node().setTouchEnabled(false);
  if (!gzym()) return;
  constexpr double kRadius = 57, kY = 80;
  constexpr Color kVeil{0, 0, 0, 128};
  Ref<DrawNode> veil = make<DrawNode>();
  veil->circle({0, 0}, kRadius, kVeil);
  veil->setY(kY);
  gray_->addChild(veil);
  veil_ = veil;
}

void battleActivitySingleButton::setActityDispaly(const BattleActivity& entry) {
  entry_ = entry;
  const bool isClosed = entry.isComingsoon();
  node().at("Sprite_lock").setVisible(isClosed);
  // With gzym() the gray node carries the veil, so it is not turned gray for a closed activity.
  if (!gzym()) VornDSetGray(gray_.get(), isClosed, true);
  particles_->setVisible(!isClosed);
  setChildText(node(), "Text_Name", i18n(entry.eventName()));
  node().at("Sprite_ActivityIcon").showFrame(entry.buttonIcon());
}

void battleActivitySingleButton::setNameColor(Color first, Color second) {
  node().at<Text>("Text_Name").setTextColor(gzym() ? second : first);
}

void battleActivitySingleButton::playEffect() {
  // A closed activity gets the highlight's colour and animation, but its particles stay hidden.
  particles_->setVisible(!entry_.isComingsoon());
  VornDCreatAnimation("battleActivitySingleButton", &node(), false);
  setNameColor({255, 255, 255}, {255, 241, 214});
}

void battleActivitySingleButton::removeEffect() {
  node().stopActions();
  particles_->setVisible(false);
  setNameColor({175, 175, 175}, {206, 192, 167});
}

void battleActivitySingleButton::setBlackNodeVisible(bool isVisible) {
  // Without gzym() veil_ stays null and the call does nothing.
  if (veil_) veil_->setVisible(isVisible);
}
