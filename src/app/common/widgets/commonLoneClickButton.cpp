#include "app/common/widgets/commonLoneClickButton.h"

VIEW_CLASS(commonLoneClickButton);

void commonLoneClickButton::bind(const HoldRate& rate) {
  onHold(node(),
         {[this] { callBack_(); },
          [this](bool wasHeld) {
            if (!wasHeld) callBack_();
          }},
         rate);
}

Handle<commonLoneClickButton> VornDCreateLongClickButton(const Ref<Node>& button) {
  return createView<commonLoneClickButton>(button);
}
