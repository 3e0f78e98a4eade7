/*
 * Puts questions to the guide's context, which the game flow holds, and hides nodes according to
 * the answer.
 */
#include "app/common/panels/guideState.h"

#include "app/common/panels/mainSceneBase.h"
#include "app/common/services/gameFlow.h"

namespace {

Value askGuide(Key question) {
  Ref<Context> guide = g_gameFlow::getObject("gamePlay.guide");
  // Without a guide the empty Value doesn't count as true, so the yes-or-no callers answer false.
  return guide ? guide->invoke(question) : Value();
}

}  // namespace

void VornDSetNodeVisibleInGuide(Node& node) {
  MainSceneBase* scene = MainSceneBase::running();
  View* mainUI = scene ? scene->currentMainUI() : nullptr;
  bool isHidden = mainUI && !mainUI->node().isShown();
  if (isHidden && askGuide("isInMainGuide").isTrue()) node.setVisible(false);
}

bool VornDIsInGuide() { return askGuide("hasGuide").isTrue(); }

Value VornDInGuideReturnStep() { return askGuide("returnStep"); }
