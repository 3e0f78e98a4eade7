#include "app/common/dialogs/loading.h"

#include "app/common/device/coreHooks.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/edition.h"
#include "app/constdef/panelDef.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kNewBackground = 150;

// The node that holds the loading marks of `parent`; the running scene if `parent` has none.
Node* nodeOf(LoadingParent parent) { return parent.node ? parent.node : Stage::get().scene(); }

const char* newStyle() { return gzym() ? "commonNewZYMLoading" : "commonNewLoading"; }

Handle<commonLoading> loadingOn(const Node* parent, const char* name) {
  Node* node = parent ? parent->child(name) : nullptr;
  return node ? Handle<commonLoading>(node->view<commonLoading>()) : Handle<commonLoading>();
}

// Hides the mark if it would cover the box in which the player can only leave the game: the player
// must be able to answer that box.
void hideFromLastBox(commonLoading& loading, const Node& parent) {
  const basePanel* top = VornDCurrentTopPanelFromManager();
  if (top && top->showPanelPowerValue == POP_WINDOW_POWERVALUE_GAME_EXIT &&
      &parent == Stage::get().scene())
    loading.node().setVisible(false);
}

// Makes a new mark in place of the existing one.
Handle<commonLoading> takePlace(Node& parent, const char* name) {
  if (Handle<commonLoading> old = loadingOn(&parent, name)) old->node().removeFromParent();
  return createView<commonLoading>(std::string_view(name));
}

// Closing with this `mark` removes all loading marks that were opened without a `mark`. Others,
// such as those of purchases, stay.
const std::string kOfScreen = "screen";

void closeMarks(Node& parent) {
  VornDCloseLoading(&parent, kOfScreen);
  // A copy, since closing a mark removes it from its parent.
  const std::vector<Ref<Node>> children = parent.children();
  for (const Ref<Node>& child : children) closeMarks(*child);
}

[[maybe_unused]] const bool isSet = [] {
  coreHooks().closeLoading = [] { VornDCloseLoading({}, kOfScreen); };
  // A refusal ends the wait, so the marks on all nodes are closed.
  coreHooks().showRefusal = [](std::string_view error) {
    if (Node* scene = Stage::get().scene()) closeMarks(*scene);
    if (error.empty()) return;
    std::string code = "error_" + std::string(error);
    VornDShowMsgTip(i18n(i18n.has(code) ? code : std::string(error)));
  };
  return true;
}();

}  // namespace

Handle<commonLoading> VornDShowLoading(LoadingParent place, const LoadingOptions& options) {
  Node* parent = nodeOf(place);
  if (!parent) return {};
  Handle<commonLoading> loading = takePlace(*parent, "commonLoading");
  loading->showLoading(*parent, options);
  hideFromLastBox(*loading, *parent);
  return loading;
}

Handle<commonLoading> VornDCreatrNewLoading(LoadingParent place, const LoadingOptions& options,
                                            const NewLoadingTimes& times) {
  Node* parent = nodeOf(place);
  if (!parent) return {};
  Handle<commonLoading> loading = takePlace(*parent, newStyle());
  Node& node = loading->node();
  node.setOpacity(0);
  loading->setBackground(options.isTransparent ? 0 : kNewBackground);
  loading->showLoading(*parent, options);
  hideFromLastBox(*loading, *parent);
  double opacity = options.isTransparent ? 0 : 255;
  if (gzym() && times.immediately) {
    node.setOpacity(opacity);
  } else {
    node.after(gzym() ? times.delay : times.cdTime, [&node, opacity] { node.setOpacity(opacity); });
  }
  return loading;
}

void VornDCloseLoading(LoadingParent place, const std::string& mark) {
  Node* parent = nodeOf(place);
  for (const char* name : {newStyle(), "commonLoading"})
    if (Handle<commonLoading> loading = loadingOn(parent, name))
      loading->closeLoading(*parent, mark);
}

Handle<commonLoading> VornDGetLoading(LoadingParent place) {
  Node* parent = nodeOf(place);
  Handle<commonLoading> classic = loadingOn(parent, "commonLoading");
  return classic ? classic : loadingOn(parent, newStyle());
}
