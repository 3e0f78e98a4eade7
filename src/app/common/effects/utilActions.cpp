/*
 * Advances an action's clock and turns it into a progress, from which each subclass computes its
 * value. The node is held weakly and may vanish during a run: the updates that need it then do
 * nothing, while the clock and the finish callback go on.
 */
#include "app/common/effects/utilActions.h"

void util::Action::startWithDuration(Node* target, double seconds) {
  node = target;
  duration = seconds;
}

void util::Action::updateByTime(double dt) {
  elapsed += dt;
  // A duration of 0 goes straight to the end value, so nothing is divided by zero.
  if (elapsed < duration) return update(node.get(), elapsed / duration);
  // Exactly the duration, since isFinish compares the two with ==.
  elapsed = duration;
  update(node.get(), 1);
  finishCb();
}

void util::MoveTo::update(Node* node, double percent) {
  if (node) node->setPosition(start_ + (end_ - start_) * percent);
}

void util::ScaleTo::update(Node* node, double percent) {
  if (!node) return;
  // Kept on the node so that successive actions don't multiply: with an origin of 2, scaling to
  // 0.5 gives 1 every time, not 0.5 at the second.
  Value origin = node->fields()["originScale"];
  if (origin.isNothing()) {
    origin = node->scale();
    node->fields().set("originScale", origin);
  }
  node->setScale(lerp(start_, end_, percent) * origin.num());
}

void util::RotateTo::update(Node* node, double percent) {
  if (node) node->setRotation(lerp(start_, end_, percent));
}

void util::Rotate3DTo::update(Node* node, double percent) {
  if (node) node->setRotation3D(vec3Add(start_, vec3Mul(vec3Sub(end_, start_), percent)));
}

void util::FadeTo::update(Node* node, double percent) {
  if (node) node->setOpacity(lerp(start_, end_, percent));
}

void util::FadeTimeTo::update(Node* node, double percent) {
  if (!node) return;
  // With time_ 0.25, a progress of 0.25 ends the first leg at mid_, and 0.625 is halfway through
  // the second.
  bool isFirstLeg = percent <= time_;
  node->setOpacity(isFirstLeg ? lerp(start_, mid_, percent / time_)
                              : lerp(mid_, end_, (percent - time_) / (1 - time_)));
}

void util::DeepTo::update(Node* node, double percent) {
  if (node) node->setZ(int(round(lerp(start_, end_, percent))));
}

void util::ValueTo::update(Node*, double percent) { set_(lerp(start_, end_, percent)); }

void util::ColorTo::update(Node* node, double percent) {
  if (node) node->setColor(c3bAdd(start_, c3bMul(c3bSub(end_, start_), percent)));
}

void util::EllipseTo::update(Node* node, double percent) {
  if (node) node->setPosition(getEllipsePos(lerp(start_, end_, percent), orgin_, a_, b_));
}
