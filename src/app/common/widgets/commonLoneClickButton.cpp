/*
 * Hands `onHold` a function that reads `callBack_` at each click, so a callback set after creation
 * takes effect.
 */
#include "app/common/widgets/commonLoneClickButton.h"

VIEW_CLASS(commonLoneClickButton);

void commonLoneClickButton::bind(const HoldRate& rate) {
  const Fn<void()> click = [this] { callBack_(); };
  onHold(node(), {click, click}, rate);
}

Handle<commonLoneClickButton> VornDCreateLongClickButton(const Ref<Node>& button) {
  return createView<commonLoneClickButton>(button);
}
