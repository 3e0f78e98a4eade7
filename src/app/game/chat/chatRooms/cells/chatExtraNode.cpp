/*
 * Draws the strip that belongs below a shared place or a rally. The custom data of the message
 * decides which of two layouts is shown, and each is loaded on first use and then kept. Both are
 * placed by the bubble width in the record's ChatMeasures, so the bubble has to be measured before
 * a strip is filled. The separate rally cell fills its strip with the same function, but without
 * checking what kind of message it gets.
 */
#include "app/game/chat/chatRooms/cells/chatExtraNode.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/game/chat/chatRooms/cells/chatContentNode.h"
#include "app/game/chat/chatRooms/cells/chatMeasures.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "app/state/chat/chatSkinRead.h"
#include "app/state/city/armyDesRead.h"
#include "engine/layout/layout.h"
#include "engine/pictures/sprite.h"

CHAT_CELL(chatExtraNode, gChatNodeType::extraNode);
CHAT_CELL(chatRallyNode, gChatNodeType::rally);

namespace {

constexpr int kTroops = 4;
constexpr double kTroopScale = 0.8, kTroopGap = 30;
constexpr double kStripHeight = 112, kStripY = 52, kTroopsY = 34;

// Returns the x of the bubble's middle in the message's row.
double middleOf(const ChatRecord& record) {
  // For a bubble 300 wide this gives 150 + 129 = 279 on the left side and 150 - 16 = 134 on the
  // right.
  double half = ChatMeasures::of(record).bgWidth / 2;
  return record.direction() == gChatDirection::left ? half + 129 : half - 16;
}

// Places the strip below the text of the bubble, and gives its caption the text colour of the
// bubble's skin.
void placeStrip(Node& strip, const ChatRecord& record) {
  if (const auto skin = chatSkinRead::getBubbleCfg(record.bubbleId()))
    strip.at<Text>("Text_tip").setTextColor(skinColor(skin->fontcolor_rgb(), {}));
  strip.at("Node_bg").setPosition(middleOf(record), kStripY);
  strip.at("Image_bottom_bg").setSize(ChatMeasures::of(record).bgWidth + 1, kStripHeight);
}

void fillRally(Node& strip, const ChatRecord& record) {
  placeStrip(strip, record);
  Text& tip = strip.at<Text>("Text_tip");
  // The time is at one end of the line, so the tip is at the other.
  double x = std::abs(tip.x());
  tip.setX(record.direction() == gChatDirection::left ? -x : x);
  tip.setText(i18n("Rally_text_06"));
  Node& troops = strip.at("Node_army");
  troops.setPosition(middleOf(record), kTroopsY);
  Table armies = record.customData()["values"]["armyList"].table();
  // Slots are cloned from the layout's picture once and found again by their tag, from 1 to 4,
  // which is also the index into the army list. With two armies, slots 3 and 4 are hidden; armies
  // after the fourth aren't shown.
  for (int i = 1; i <= kTroops; ++i) {
    Node* slot = troops.childByTag(i);
    if (!slot) {
      slot = troops.add(strip.at("Image_bg").clone());
      slot->setPosition(0, 0);
      slot->setScale(kTroopScale);
      slot->setTag(i);
    }
    slot->setVisible(i <= armies.size());
    if (i <= armies.size()) slot->at("Sprite_army").showFrame(armyDesRead::getAvatarPic(armies[i]));
  }
  // Comes after the loop, when all slots exist and their visibility is settled.
  VornDToCenter(&troops, kTroopGap, VornDFIsRA(), true);
}

}  // namespace

bool isMapShare(const Value& customData) {
  return customData["chatSysMsgType"] == gChatSysMsgType::map_pos;
}

bool isRally(const Value& customData) {
  using namespace gChatSysMsgType;
  Value type = customData["chatSysMsgType"];
  // The type is compared first, so the army list is read only for rally messages.
  return (type == boss_rally || type == player_rally || type == build_rally) &&
         !customData["values"]["armyList"].table().isEmpty();
}

void chatExtraNode::init(ChatRecord record) {
  Value data = record.customData();
  bool isPlace = isMapShare(data), isOfRally = isRally(data);
  // The cell may have shown the other kind of strip before, so both are hidden and at most one is
  // shown again below.
  for (Node* old : {place_, rally_})
    if (old) old->setVisible(false);
  node().setVisible(isPlace || isOfRally);
  if (isPlace) {
    if (!place_) place_ = strip("chatShareNode");
    place_->setVisible(true);
    placeStrip(*place_, record);
    setChildText(*place_, "Text_tip", i18n("newsshare_add_01"));
  } else if (isOfRally) {
    if (!rally_) rally_ = strip("chatRallyNode");
    rally_->setVisible(true);
    fillRally(*rally_, record);
  }
}

// The new strip becomes a child of this cell's node, and the caller keeps only a plain pointer to
// it.
Node* chatExtraNode::strip(const char* layout) { return node().add(loadLayout(layout)); }

void chatRallyNode::ctor(const Args&) { strip_ = node().add(loadLayout("chatRallyNode")); }
void chatRallyNode::init(ChatRecord record) { fillRally(*strip_, record); }
