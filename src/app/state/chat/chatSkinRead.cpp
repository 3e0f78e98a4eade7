/*
 * Looks up the chat's dresses in three config tables, for bubbles, frames and head wear. Each kind
 * of lookup is written once as a helper, and most of the public functions only choose the table.
 */
#include "app/state/chat/chatSkinRead.h"

#include <algorithm>

#include "app/state/base/configTable.h"

namespace {

const ConfigTable bubbles("chatBubble");
const ConfigTable avatarFrames("chatAvatarFrame");
const ConfigTable headWears("chatHeadWear");

template <class Cfg>
std::optional<Cfg> row(const ConfigTable& table, const Value& id) {
  return table.has(id) ? std::optional<Cfg>(table.row(id)) : std::nullopt;
}

// Goes from a dress back to a skin by comparing `cid` with the `dress` of row after row. A row
// without a dress reads as -1, which keeps it from matching a `cid` of 0.
std::optional<int> skinOf(const ConfigTable& table, const Value& cid) {
  if (!cid.isTrue()) return {};
  for (auto [id, skin] : table.rows())
    if (skin["dress"].num(-1) == cid.num()) return int(Value(id).num());
  return {};
}

std::vector<int> idsOf(const ConfigTable& table) {
  std::vector<int> ids;
  for (auto [id, row] : table.rows()) ids.push_back(int(Value(id).num()));
  // Callers get the ids in numeric order, 2 before 10, whatever order the table yields its rows
  // in.
  std::ranges::sort(ids);
  return ids;
}

}  // namespace

std::optional<BubbleCfg> chatSkinRead::getBubbleCfg(int bubbleId) {
  return row<BubbleCfg>(bubbles, bubbleId);
}
std::optional<BubbleWidget> chatSkinRead::getBubbleWidget(int bubbleId, int widgetId) {
  // Anything but a table at this place counts as no decoration.
  Value widget = bubbles.value(bubbleId, "decorations")[Key::of(widgetId)];
  return widget.isTable() ? std::optional<BubbleWidget>(widget) : std::nullopt;
}
std::optional<AvatarFrameCfg> chatSkinRead::getAvatarFrameCfg(int avatarFrameId) {
  return row<AvatarFrameCfg>(avatarFrames, avatarFrameId);
}
std::optional<HeadWearCfg> chatSkinRead::getHeadWearCfg(int headWearId) {
  return row<HeadWearCfg>(headWears, headWearId);
}
std::optional<int> chatSkinRead::getBubbleIDByCid(int cid) { return skinOf(bubbles, cid); }
std::optional<int> chatSkinRead::getHeadIDByCid(int cid) { return skinOf(avatarFrames, cid); }
std::optional<int> chatSkinRead::getHeadWearIDByCid(int cid) { return skinOf(headWears, cid); }
std::vector<int> chatSkinRead::bubble_cfg() { return idsOf(bubbles); }
std::vector<int> chatSkinRead::avatarframe_cfg() { return idsOf(avatarFrames); }
