/*
 * Keeps a message's measurements in the record's own table and answers how the message is laid
 * out. Settings found in the record win over the defaults of the language or the chat.
 */
#include "app/game/chat/chatRooms/cells/chatMeasures.h"

#include "app/common/language/mirroring.h"
#include "app/constdef/chat/chatNodeDef.h"

ChatMeasures& ChatMeasures::of(const ChatRecord& record) {
  static const Key kMeasures("measures");
  if (const Value* kept = record.table.find(kMeasures))
    return static_cast<ChatMeasures&>(*kept->object());
  Ref<ChatMeasures> made = make<ChatMeasures>();
  // The new object goes into the table before it is returned, so later calls for this record find
  // the same one.
  Table(record.table).set(kMeasures, made);
  return *made;
}

void ChatMeasures::forget() {
  contentSize.reset();
  textContentSize.reset();
  bottomTipSize = {};
}

bool isRA(const ChatRecord& record) {
  static const Key kIsRA("isRA");
  const Value* own = record.table.find(kIsRA);
  // A stored false counts as an override too.
  return own ? own->isTrue() : VornDFIsRA();
}

Align textAlignOf(const ChatRecord& record) {
  static const Key kTextAlign("textAlign");
  const Value* own = record.table.find(kTextAlign);
  return Align(own ? own->integer() : VornDFLabelR());
}

bool isDebug(const ChatRecord& record) {
  static const Key kIsDebug("isDebug");
  const Value* own = record.table.find(kIsDebug);
  return own ? own->isTrue() : gChatDebug;
}
