/*
 * Draws the head of a single march into an image that may have shown another march before. It
 * first clears the old flag and restores the size, then draws a player's head, the common head, or
 * the flag or picture of a place.
 */
#include "app/game/alliance/warHall/warHeads.h"

#include "app/common/session/gamePlayerHeadManager.h"

namespace {

constexpr int kCommonHead = 1401;
constexpr const char* kFlag = "Node_warFlag";
constexpr double kFlagHeight = 130;  // includes a margin around the flag
constexpr const char* kFreeOfSize = "icon_paotai_dj.png";

}  // namespace

void warHeads::show(Image& head, const Table& record,
                    const std::optional<warTargets::Place>& special, bool isFree) {
  if (Node* old = head.child(kFlag)) old->removeFromParent();
  // The width is stored on the first call only, because the last branch may resize the head. Later
  // calls start from this width, not from the changed one.
  if (!head.hasFields()) head.fields().set("wide", head.width());
  const double side = head.field("wide").num();
  head.setSize(Size{side, side});
  if (!special) {
    if (warTargets::isPlayer(record)) {
      VornDGetHeadFromManager(&head, record["headid"], record["avatar"], false, record["uid"]);
    } else {
      VornDGetHeadFromManager(&head, kCommonHead);
    }
    return;
  }
  if (special->flag) {
    head.setFrame("zym_common_touming.png");
    special->flag->setName(kFlag);
    special->flag->setScale(side / kFlagHeight);
    special->flag->setPosition(side / 2, side / 2);
    head.addChild(special->flag);
  } else if (head.setFrame(special->image) && isFree && special->image == kFreeOfSize) {
    // Reached only if the frame could be set, so the size comes from the new picture.
    head.setSize(head.frame()->size);
  }
}
