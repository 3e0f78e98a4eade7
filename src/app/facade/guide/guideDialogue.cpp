#include "app/facade/guide/guideDialogue.h"

#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/guide/gameIdleGuideView.h"

namespace {

template <class T>
Handle<T> createDialogue(const char* name, const GuideLine& data, Fn<void()> endCallback,
                         bool showPrePanel) {
  Handle<T> panel = VornDCreatePanel(name).as<T>();
  panel->setMsg(data.msgKey.empty() ? data.msg : i18n(data.msgKey));
  if (data.imgZorder) panel->setNpcZorder(*data.imgZorder);
  panel->setEndCallBack(std::move(endCallback));
  panel->isHidePrePanel = !showPrePanel;
  return panel;
}

}  // namespace

Handle<basePanel> VornDCreateGuideView(const GuideLine& data, Fn<void()> endCallback,
                                       bool showPrePanel, Node* parent, std::optional<Point> pos) {
  auto panel = createDialogue<gameGuideOpeningView>("gameGuideOpeningView", data,
                                                    std::move(endCallback), showPrePanel);
  panel->setDelay(data.delay, data.delayForTouch);
  panel->setAutoClose(data.autoCloseDuration);
  if (!data.imgName.empty()) panel->setNpcImage(data.imgName);
  if (data.alignR) panel->setNpcAlignR(data.needFlippedX);
  if (data.pos) panel->setNewPos(*data.pos);
  if (data.scale) panel->setNPCScale(*data.scale);
  if (data.spinePosOffset) panel->setSpineNpcOffsetPos(*data.spinePosOffset);
  panel->showLabelTouch(data.alignR);
  if (!data.lordImageId.isNothing())
    panel->addLordSpineAnimation(data.lordImageId, data.pos.value_or(Point()));
  if (pos) panel->node().setPosition(*pos);
  panel->show(parent);
  return panel;
}

Handle<basePanel> zymVornDCreateGuideView(const GuideLine& data, Fn<void()> endCallback,
                                          bool showPrePanel) {
  auto panel = createDialogue<gameIdleGuideView>("gameIdleGuideView", data, std::move(endCallback),
                                                 showPrePanel);
  if (!data.imgNameEx.empty()) panel->setNpcImage(data.imgNameEx);
  if (!data.alignR) panel->setNpcAlignL();
  panel->clickTouchQuick();
  panel->showLabelTouch(false);
  panel->show();
  if (data.imgName.empty()) return panel;
  panel->setNpcSpine(data.imgName);
  if (data.scale) panel->setNPCScale(*data.scale);
  return panel;
}
