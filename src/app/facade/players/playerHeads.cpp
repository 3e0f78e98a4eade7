/*
 * Creates heads from lord records and picks the frame each one wears. The box variant builds on
 * the plain one and adds placing and scaling.
 */
#include "app/facade/players/playerHeads.h"

#include "app/constdef/player/dressDef.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "engine/pictures/sprite.h"

Handle<chatHeadNode> VornDCreatePlayerHead(const Table* lordInfo) {
  const Table lord = lordInfo ? *lordInfo : module<lordInfoCtrl>().getLordInfo().table;
  // The records of other players name their frame. The player's own frame is the one that they wear
  // now.
  const bool isOwn = !lordInfo || lord["base"]["uid"].num() == double(ownUid());
  // A record with the player's own uid also gets the frame worn now, even if the record names
  // another. For others the empty value leaves the choice to the record.
  Handle<chatHeadNode> head = createView<chatHeadNode>();
  head->initWithLordInfo(
      lord, isOwn ? module<dressCtrl>().getCurDressID(gDressType::CHAT_AVATAR_FRAME) : Value());
  return head;
}

Handle<chatHeadNode> VornDCreatePlayerHeadBox(Node& node, double scale, const Table* lordInfo) {
  node.removeAllChildren();
  Handle<chatHeadNode> head = VornDCreatePlayerHead(lordInfo);
  head->setCenterPosAndScale({0, 0}, scale);
  node.addChild(head.node());
  return head;
}

void VornDLoadHeadFrame(Node& headIcon) {
  // The stored field marks an icon that already has its ring, so repeated calls add no second one.
  if (headIcon.field("headFrame").object()) return;
  auto frame = make<Sprite>("#zym_zhujiemian_txkd.png");
  // Avoids dividing by zero if the picture has no size. A ring 100 wide on an icon 120 wide is
  // scaled by 1.2.
  if (frame->width() > 0 && frame->height() > 0)
    frame->setScale(headIcon.width() / frame->width(), headIcon.height() / frame->height());
  frame->setPosition(headIcon.width() / 2, headIcon.height() / 2);
  headIcon.addChild(frame, -1);
  headIcon.fields().set("headFrame", frame);
}
