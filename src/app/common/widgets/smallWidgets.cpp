/*
 * Shortcuts that create small views and panels and set them up in one call. Views are attached to
 * a node that the caller passes, and some functions reuse a view that is already there. Panels are
 * created by name and driven through `call` with the name of a method, so renaming such a method
 * in a panel also requires a change here. The last functions classify buildings by number ranges
 * and set a blend mode.
 */
#include "app/common/widgets/smallWidgets.h"

#include "app/common/panels/panelFactory.h"
#include "app/common/strings/logger.h"
#include "app/constdef/cityBuildConstDef.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/system/native.h"
#include "engine/widgets/button.h"

namespace {

// The panel is shown before it gets its data, so its `initWithData` runs on a panel that is
// already open. The handle is empty if the panel couldn't be created.
Handle<basePanel> openWithData(const char* name, const Value& data) {
  Handle<basePanel> panel = VornDCreatePanel(name);
  if (!panel) return panel;
  panel->show();
  panel->call("initWithData", {data});
  return panel;
}

}  // namespace

// A further call for the same label changes the width and speed of its present view instead of
// attaching a second one.
Handle<scrollLabel> VornDCreateScrollLabel(Text& textLabel, double width, double speed) {
  scrollLabel* made = textLabel.view<scrollLabel>();
  if (!made) return createView<scrollLabel>(&textLabel, {width, speed});
  made->setUp(width, speed);
  return made;
}

Handle<wheelScrollView> VornDCreateWheelScrollView(const std::vector<Ref<Node>>& itemArray,
                                                   Size viewSize, double cellHeight,
                                                   std::optional<double> circleRadius,
                                                   double posX) {
  Handle<wheelScrollView> wheel = createView<wheelScrollView>();
  wheel->node().setSize(viewSize);
  wheel->initData(itemArray, posX, cellHeight, circleRadius.value_or(viewSize.width));
  return wheel;
}

Handle<commonScoreLabel> VornDCreateScoreLabel(Text* label, bool isThousandFormat,
                                               const Fn<void(double)>& callFunc) {
  // A view that is already attached is returned as it is; the format and the callback of this call
  // are then ignored.
  if (label)
    if (auto* known = label->view<commonScoreLabel>()) return known;
  // Without a label, a centred one is created, which has no parent yet.
  Ref<Text> target = label ? Ref<Text>(label) : make<Text>("", 24, "Default/defaultBMFont.fnt");
  if (!label) target->setAlign(Align::Center);
  Handle<commonScoreLabel> score = createView<commonScoreLabel>(target.get());
  if (callFunc) score->setUpdateCallBack(callFunc);
  score->setIsFormatThousands(isThousandFormat);
  return score;
}

Handle<commonScoreBar> VornDCreateScoreBar(LoadingBar* progressBar) {
  // Unlike a score label, a bar needs an existing node: for null this logs an error and returns an
  // empty handle.
  if (progressBar) return createView<commonScoreBar>(progressBar);
  Log::d("", "Error ! progressBar must be not nil");
  return {};
}

// Adds a text that rises by `moveH` within `duration` and then removes itself, so the returned
// pointer must not be kept for longer than that. An empty text is shown as "NA".
Text* VornDCreateWaveLabel(const std::string& text, Node& parent, const WaveLabelParams& params) {
  Ref<Text> label = make<Text>(text.empty() ? "NA" : text, params.fontSize);
  label->setTextColor(params.color);
  label->setPosition(params.pos);
  label->run(sequence({moveBy(params.duration, {0, params.moveH}), removeSelf()}));
  return parent.add(label, params.zOrder);
}

Handle<basePanel> VornDCreateGuideNPC(double scale, Point pos, bool isFlipX) {
  // Scale, position and flip are passed on only if the panel exists; otherwise the caller gets the
  // empty handle.
  Handle<basePanel> npc = VornDCreatePanel("animationNPC");
  if (!npc) return npc;
  npc->call("setNPCScale", {scale});
  npc->call("setNPCPosition", {pos.x, pos.y});
  if (isFlipX) npc->call("setNPCFlippedX");
  return npc;
}

Handle<basePanel> VornDGreateScrollIndicator(int count, double intervalWidth, int begin) {
  Handle<basePanel> dots = VornDCreatePanel("commonScrollIndicatorNumber");
  dots->initData({Table{{"count", count}, {"intervalWidth", intervalWidth}, {"begin", begin}}});
  return dots;
}

void VornDTestButton(Node& parent, const Fn<void()>& fun, bool forceShow) {
  // Appears only on a Mac unless `forceShow` is set.
  if (Native::current().platform() != "mac" && !forceShow) return;
  Ref<Button> button =
      make<Button>("btn_green_small_01.png", "btn_green_small_02.png", "btn_gray_small.png");
  button->setPosition(320, Stage::get().display().height - 25);
  button->setSize(Size{250, 150});
  // Keeps a copy of `fun`, since the button outlives this call. It runs when the finger is lifted,
  // not when it goes down.
  button->onTouch([fun](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended) fun();
  });
  parent.add(button, 99);
}

Handle<basePanel> VornDCreateChatView(const Value& data) {
  return openWithData("mailChatView", data);
}
Handle<basePanel> VornDCreateChatRoom(const Value& data) {
  return openWithData("chatRoomView", data);
}

void VornDCreateAllianceChatView(const Table& data) {
  // Only the alliance's id is passed on; other entries of `data` don't reach the panel.
  openWithData("allianceChatView", Table{{"allianceId", data["allianceId"]}});
}

int VornDGetBuildTypeByBid(const Value& buildBid) {
  double bid = buildBid.num();
  // The result is 1 within the range, both ends included, and 0 outside it: 299 gives 1 and 300
  // gives 0.
  return bid >= 200 && bid <= 299;
}

int VornDGetBuildTypeByIndex(const Value& buildIndex) {
  double index = buildIndex.num();
  // Works like the check by bid, but for indices: 1100 to 1199 give 1.
  return index >= 1100 && index <= 1199;
}

bool VornDIsFixedBuild(int buildIndex) {
  using namespace cityBuildConstDef;
  // Relies on the numeric order of the constants: any index between these two counts as fixed, so
  // a new one placed there does too.
  return (buildIndex >= buildIndexDef::index_LeisureCenter &&
          buildIndex <= buildIndexDef::index_ResurrectionHall) ||
         buildIndex == buildIndexDef::index_Material_WorkShop;
}

void VornDSetNodeArrayAdditive(const std::vector<Node*>& nodeArray) {
  // Skips null and nodes of any other kind. The exact comparison of the kind is what permits the
  // cast to Sprite.
  for (Node* node : nodeArray)
    if (node && std::string_view(node->kind()) == "Sprite")
      static_cast<Sprite*>(node)->setBlend(Blend::Additive);
}
