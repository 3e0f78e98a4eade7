/*
 * Fills a card with one player's record and works out whether it can be ticked. The tick, the lock
 * and the limit arrive separately, and the functions that store them finish in showTick(), which
 * redraws the strip, the box and the tick from the stored state, so they may come in any order. A
 * tap runs through tapped(), which changes the tick if it may and then reports to the handler; the
 * handler must be set before the first tap.
 */
#include "app/game/items/itemUses/halloweenSendSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordLocalData.h"
#include "engine/text/text.h"

VIEW_CLASS(halloweenSendSingle, .isPart = true);
VIEW_SAMPLE(halloweenSendSingle, [] {
  return Args{nullptr, module<realmWorld>().lords()[3].uinfo()};
});

void halloweenSendSingle::ctor(const Args&) {
  bindCellTap(*touch_, [this] { tapped(); });
}

void halloweenSendSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_HALLOWEEN_LOCK",
                  [this](const Table& m) { lockSingle(m["isLock"].isTrue()); });
}

void halloweenSendSingle::refresh() {
  node().at("Image_flg").showFrame(allianceDesRead::getFlg(gAllianceRank::R2));
  node().at("Image_portrait").showFrame(lordLocalData::getBust(get("iconID")));
  setChildText(node(), "Text_power", thousandsText(get("totalFc")));
  Text& name = node().at<Text>("Text_name");
  name.setText(get("nickName").text());
  const Value away = get("online");  // seconds since the player was online
  // Zero means online now. A missing value is checked first so that it isn't shown as online.
  node().at("Text_online").setVisible(seesOnline() && !away.isNothing() && away.num() == 0);
  setCastleLv(castleLevel());
  showTick();
}

void halloweenSendSingle::setCastleLv(const CastleLevel& castle) {
  node().at("Image_castle").showFrame(castle.isWar ? "301101.png" : "icon_castle.png");
  setChildText(node(), "Text_castleLv", std::to_string(castle.lv));
}

void halloweenSendSingle::setCheck(bool isTicked) {
  isSelect_ = isTicked;
  showTick();
}

void halloweenSendSingle::lockSingle(bool isLocked) {
  isLock_ = isLocked;
  showTick();
}

void halloweenSendSingle::setlimitCon(const Table& limitCon) {
  limitCon_ = limitCon;
  showTick();
}

// Whether the player's castle is too low for the item. A castle of unknown level counts as high
// enough.
bool halloweenSendSingle::isTooLow() const {
  const Value level = get("cityLevel");
  return !level.isNothing() && level.num() < limitCon_["cityLevelLimit"].num();
}

void halloweenSendSingle::showTick() {
  const bool isLow = isTooLow();
  strip_->setVisible(isLow);
  if (isLow) {
    Text& reason = strip_->at<Text>("Text_lock");
    reason.setText(i18n("common_text_3655", {{"lv", limitCon_["cityLevelLimit"]}}));
  }
  touch_->setTouchEnabled(!isLow);
  // A locked card loses its box unless it is ticked, so that a chosen player can still be given
  // up.
  box_->setVisible(!isLow && (isSelect_ || !isLock_));
  box_->at("Image_tick").setVisible(isSelect_);
}

void halloweenSendSingle::tapped() {
  if (!isLock_ || isSelect_) setCheck(!isSelect_);
  // Passes on the state after the tap, so a tap on a locked card without a tick reports false.
  handle_(*this, isSelect_);
}
