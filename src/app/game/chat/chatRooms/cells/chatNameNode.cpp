/*
 * Builds the line about a message's writer from a name label, an optional staff mark and an
 * optional VIP badge. `init` first takes down the parts of the previous message, then sets the
 * text and lets `alignContent` bring in the parts this record needs. The label and the staff mark
 * stay with the cell, while badges move between cells through the list's caches. `measureSize`
 * needs the record alone.
 */
#include "app/game/chat/chatRooms/cells/chatNameNode.h"

#include <algorithm>
#include <map>

#include "app/common/effects/lightEffect.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/constdef/edition.h"
#include "app/facade/players/playerFacts.h"
#include "app/facade/players/vipBadges.h"
#include "app/game/chat/chatRooms/cells/chatMeasures.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "app/state/overall/gametop.h"

CHAT_CELL(chatNameNode, gChatNodeType::name);
CHAT_CELL(chatVipNode, gChatNodeType::vip);

namespace {

constexpr double kHeight = 30, kTextY = 18, kVipY = 15, kVipGap = 4;
constexpr double kNameWidth = 300;  // the room for the name in the second edition
constexpr double kFontSize = 20;
double measuredFontSize() { return gzym() ? 20 : 22; }
double gmWidth() { return gzym() ? 51 : 54; }
double gmY() { return gzym() ? 20 : 15; }
Color nameColor() { return gzym() ? Color{25, 10, 0} : Color{40, 20, 0}; }

// Returns the writer's name, followed by the number of their kingdom if it isn't the player's.
std::string shownName(const ChatRecord& record) {
  // A writer "Ann" from kingdom 12 appears as "Ann#12" to a player of another kingdom. Without a
  // kingdom number the name stands alone.
  Value kid = record.kid();
  bool isForeign = !kid.isNothing() && kid.num() != module<gametop>().getKingdomID();
  return isForeign ? record.name() + "#" + kid.text() : record.name();
}

double vipWidth(int vipLv) {
  static std::map<std::pair<bool, int>, double> widths;
  // The image is built once for an edition and level, and later calls take the width from the map.
  // Levels below 1 are measured with the image of level 1.
  auto [known, isNew] = widths.try_emplace({gzym(), vipLv});
  if (isNew) known->second = VornDSetVipImage(std::max(vipLv, 1))->width();
  return known->second;
}

}  // namespace

Size chatNameNode::measureSize(const ChatRecord& record) {
  double width = measureText(shownName(record), {.size = measuredFontSize()}).width;
  if (record.isGM()) width += gmWidth();
  if (record.isVip()) width += vipWidth(record.vipLv().integer());
  return {width, kHeight};
}

void chatNameNode::ctor(const Args&) {
  text_ = node().add(make<Text>("", kFontSize));
  text_->setAnchor(0, 0.5);
  text_->setVerticalAlign(VerticalAlign::Bottom);
  text_->setY(kTextY);
}

void chatNameNode::init(ChatRecord record) {
  data_ = record;
  reset();
  text_->setText(gCheckLogout(record.playerId()) ? gLogoutName(record.playerId())
                                                 : shownName(record));
  if (gzym()) VornDAutoScaleLabel(text_, kNameWidth);
  onThemeUpdate();
  alignContent();
  showOutline(isDebug(record), {255, 255, 0});
}

void chatNameNode::reset() {
  hideVip();
  if (spriteGM_) spriteGM_->setVisible(false);
}

// Dark letters suit both themes.
void chatNameNode::onThemeUpdate() { text_->setTextColor(nameColor()); }

// Places the GM mark, the VIP badge and the name in this order, starting at the head.
void chatNameNode::alignContent() {
  NodeArray nodes;
  Paddings gaps;
  auto add = [&](Node* part, double gap) {
    nodes.push_back(part);
    gaps.push_back(gap);
  };
  if (data_.isGM()) add(showGM(), 0);
  if (int level = data_.vipLv().integer(); data_.isVip() && level > 0) add(showVip(level), kVipGap);
  add(text_, 0);
  Value isSelf = data_.isSelf();
  // The name comes first if the side is unknown, for the player's own message read from left to
  // right, and for another's read from right to left.
  if (isSelf.isNothing() || isSelf.isTrue() != isRA(data_)) {
    std::reverse(nodes.begin(), nodes.end());
    // GM mark, badge and name with the gaps 0, 4, 0 become name, badge and GM mark with 4, 0, 0.
    // The last gap stays in place, so the 4 remains between badge and name. The name is always
    // added, so there is a last gap.
    std::reverse(gaps.begin(), gaps.end() - 1);
  }
  setCellSize({VornDAlignNodeArrayOnBeginX(0, nodes, false, gaps), kHeight});
}

Node* chatNameNode::showGM() {
  if (!spriteGM_) spriteGM_ = node().add(make<Sprite>("chat_gm.png"));
  spriteGM_->setY(gmY());
  spriteGM_->setVisible(true);
  return spriteGM_;
}

Node* chatNameNode::showVip(int vipLv) {
  auto [badge, isNew] =
      chatNodeFactory::getNode(gChatNodeType::vip, ChatNodeCaches::of(scroll()), vipLv);
  vip_ = badge.as<chatVipNode>();
  vip_->init(data_);
  vip_->node().setAnchor(0, 0.5);
  vip_->node().setY(kVipY);
  node().addChild(vip_.node());
  return &vip_->node();
}

void chatNameNode::hideVip() {
  if (!vip_) return;
  chatNodeFactory::addNode(*vip_, gChatNodeType::vip, ChatNodeCaches::of(scroll()), vip_->vipLv());
  vip_->node().removeFromParent(false);
  // Another cell may take the badge from the caches now. With the handle still set, the next
  // `reset` would pull it out of that cell.
  vip_ = {};
}

// ---- the VIP badge

void chatVipNode::ctor(const Args&) {
  image_ = VornDSetVipImage(1);
  image_->setAnchor(0, 0.5);
  node().addChild(image_);
}

void chatVipNode::init(ChatRecord record) {
  // A badge from the caches keeps its picture, because it was filed under its level and is fetched
  // by the same level.
  if (!vipLv_) setVipImg(record.vipLv().integer());
}

void chatVipNode::setVipImg(int vipLv) {
  vipLv_ = vipLv;
  VornDSetVipImage(vipLv, image_.get());
  VornDGetVIPEffectByLv(*image_, vipLv);
  setCellSize(image_->size());
  image_->setPosition(0, height / 2);
  // A picture 24 high is scaled by 30 / 24 = 1.25 to fill the line. One 15 high would need 2 and
  // stops at 1.5.
  if (gzym()) node().setScale(std::min(1.5, kHeight / height));
  node().setTag(vipLv);
}
