/*
 * Creates a named panel, shows it and then hands it the chat's data through its "initWithData"
 * operation.
 */
#include "app/facade/chat/chatScreens.h"

#include "app/common/panels/panelFactory.h"

namespace {

Handle<basePanel> openWithData(const char* name, const Value& data) {
  Handle<basePanel> panel = VornDCreatePanel(name);
  if (!panel) return panel;
  panel->show();
  panel->call("initWithData", {data});
  return panel;
}

}  // namespace

Handle<basePanel> VornDCreateChatView(const Value& data) {
  return openWithData("mailChatView", data);
}

Handle<basePanel> VornDCreateChatRoom(const Value& data) {
  return openWithData("chatRoomView", data);
}

void VornDCreateAllianceChatView(const Table& data) {
  // Only the alliance's id is passed on; other fields of the table are dropped.
  openWithData("allianceChatView", Table{{"allianceId", data["allianceId"]}});
}
