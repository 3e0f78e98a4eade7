/*
 * Wraps a chatHeadNode and lays a crown over its upper edge. The constructor creates both, so
 * either init method can be called repeatedly to show someone else.
 */
#include "app/facade/players/playerAvatarBox.h"

#include "app/constdef/chat/chatNodeDef.h"

VIEW_CLASS(playerAvatarBox);
VIEW_SAMPLE(playerAvatarBox, [] {
  return Args{Table{{"playerId", 7}, {"imageId", 5}, {"isKing", true}}};
});

namespace {

constexpr double kCrownSide = 52;

// The first title that applies wins, so a hegemon who is also a king gets the hegemon's crown.
const char* crownOf(const Table& data) {
  if (data["isHegemon"].isTrue()) return "common_icon_crown_hegemon.png";
  if (data["isLegendKing"].isTrue()) return "common_icon_crown_legend.png";
  return data["isKing"].isTrue() ? "common_icon_crown.png" : nullptr;
}

}  // namespace

Ref<Node> playerAvatarBox::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>("playerAvatarBox");
}

void playerAvatarBox::ctor(const Args& params) {
  node().setSize(chatHeadNode::kSide, chatHeadNode::kSide);
  head_ = createView<chatHeadNode>();
  node().addChild(head_.node());
  crown_ = node().add(make<Image>("common_icon_crown.png"), 1);
  crown_->setSize({kCrownSide, kCrownSide});
  crown_->setPosition(chatHeadNode::kSide / 2, chatHeadNode::kSide - 6);
  crown_->setVisible(false);
  if (params[0].isTable()) initWithData(params[0].table());
}

void playerAvatarBox::initWithData(const Table& data) {
  // Works on a copy, since the head reads the picture from "avatarUrl" instead of "avatar" and
  // needs a frame. The caller's table stays as it was.
  Table record = data.copy();
  record.set("avatarUrl", data["avatar"]);
  if (data["avatarFrameId"].isNothing())
    record.set("avatarFrameId", int(gAvatarFrameId::AVATAR_FRAME_ID_NORMAL));
  head_->init(record);
  const char* crown = crownOf(data);
  crown_->setVisible(crown != nullptr);
  if (crown) crown_->setFrame(crown);
}

void playerAvatarBox::initWithAllianceData(const Table& data) {
  // Hides a crown left from a player shown earlier.
  crown_->setVisible(false);
  head_->init(data);
}
