// Layout files: res/layouts/<feature>/<name>.json, a tree of named nodes (res/layouts/README.md).
// Each is read once; from then on its trees are copies.
#pragma once

#include <string>
#include <string_view>

#include "engine/scene/node.h"

// Builds a new tree from the layout of that name. Throws when there is none or it can't be read;
// the operation that needed it is then abandoned, and the engine's entry point logs the reason.
Ref<Node> loadLayout(std::string_view name);
// Like `loadLayout`, for trees that a screen can do without: logs the error and returns null
// instead of throwing.
Ref<Node> tryLoadLayout(std::string_view name);
bool hasLayout(std::string_view name);

// How a node of a layout is placed in a right-to-left language: as the file says, on the opposite
// side, or there and with its content mirrored, too.
enum class LayoutSide { AsWritten, Mirrored, Flipped };
LayoutSide layoutSide(const Node& node, const Node& root);

struct TimelineData;
// The timeline in a layout's file; null when it has none (engine/layout/timeline.h plays it).
Ref<TimelineData> layoutTimeline(std::string_view name);

// Forgets all layouts, so that changed files, texts and writing directions take effect.
void clearLayouts();
// Like `clearLayouts`, for when no files were added or removed: their folder isn't searched again.
void rereadLayouts();
void clearLayout(std::string_view name);

// Functions that the client provides for layouts. When one of them begins to return something else,
// `rereadLayouts` must be called.
struct LayoutRules {
  // Whether places are mirrored, for languages written from right to left.
  bool (*isMirrored)() = nullptr;
  // The text for a key; the key itself when there is none.
  std::string (*text)(std::string_view key) = nullptr;
  // The edition's prefix, or "". A layout or picture whose name begins with the prefix takes
  // precedence over the one with the plain name.
  std::string (*prefix)() = nullptr;
};
// Returns the previous rules.
LayoutRules setLayoutRules(const LayoutRules& rules);
