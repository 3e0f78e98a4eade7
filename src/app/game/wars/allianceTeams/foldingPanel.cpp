/*
 * Animates a node's vertical scale between 0 and 1; `isShowing_` changes at once, so `toggle` can
 * turn back a panel that is still moving.
 */
#include "app/game/wars/allianceTeams/foldingPanel.h"

#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(foldingPanel);

void foldingPanel::ctor(const Args& seconds) {
  seconds_ = seconds[0].num(0.1);
  resetPanel();
}

void foldingPanel::fold(double scale) {
  node().setVisible(true);
  // Ends a running animation, so that two don't change the scale at once.
  node().stopActions();
  node().run(scaleTo(seconds_, 1, scale).eased(curve::expoEaseOut));
}

void foldingPanel::showPanel() {
  isShowing_ = true;
  fold(1);
}

void foldingPanel::hidePanel() {
  isShowing_ = false;
  noteOldScreen();  // a second quick tap isn't meant for the nodes that the panel covered
  fold(0);
}

void foldingPanel::resetPanel() {
  isShowing_ = false;
  node().stopActions();
  node().setScale(1, 0);
  node().setVisible(false);
}
