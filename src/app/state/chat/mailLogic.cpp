/*
 * Builds the key that gathers the letters of one conversation: type 3 and partner 42 give "3_42".
 */
#include "app/state/chat/mailLogic.h"

#include "app/constdef/chat/mailDef.h"
#include "app/state/player/ownUid.h"

std::string mailLogic::getKeyOfMailList(int mailType, const Value& target) {
  return std::to_string(mailType) + "_" + target.text();
}

Value mailLogic::partnerOf(const Mail& letter) {
  const Mail::Property property = letter.property();
  const bool isOwn = property.sender() == ownUid();
  const bool isToAll = property.mailType() == gMailType::ALLIANCE_GROUP_MAIL;
  // Own letters give their target and received ones their sender, so both directions share a key.
  // Letters to a whole alliance stay under their target, whoever wrote them.
  return isOwn || isToAll ? property.table["target"] : Value(property.sender());
}

std::string mailLogic::conversationOf(const Mail& letter) {
  return getKeyOfMailList(letter.property().mailType(), partnerOf(letter));
}
