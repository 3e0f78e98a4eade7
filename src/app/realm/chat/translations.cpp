// Translations of what other players wrote.

#include "app/realm/base/rule.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/chatroomCtrl.h"
#include "app/state/chat/translateCtrl.h"

namespace {

Translation translationOf(const std::string& content, const Value& id) {
  Table texts;
  Table found = records("translations")["texts"].table()[content].table();
  for (const Table::Entry& e : found["to"].table()) texts.set(e.key, Table{{"text", e.value}});
  return Table{{"chatId", id}, {"sl", found["from"]}, {"tText", texts}};
}

// The text with that id in a chat room, in the public chats or in the mails.
std::string contentOf(const Value& id, const Value& crid) {
  if (auto room = module<chatroomCtrl>().getChatRoom(crid))
    return room->msgs()[id.integer()]["data"]["content"].text();
  Value line = module<chatDataModuleAPI>().find(id).content();
  if (line.isTable()) return line["text"].text();
  if (line.isText()) return line.text();
  auto mail = module<mailMgr>().query(id);
  return mail ? mail->property().data()["content"].text() : "";
}

const Rule ofLines(translateCtrl::translateLines,
                   [](const Table& ids, const Value& customData) -> Answer {
                     Table translations;
                     for (const Value& id : ids.values())
                       translations.push(translationOf(contentOf(id, customData["crid"]), id));
                     return {"MESSAGE_CHAT_SERVER_TRANSLATE_BACK",
                             {{"translation", translations}, {"target", customData}}};
                   });

const Rule ofText(translateCtrl::translateText,
                  [](const std::string& content, const Value& id,
                     const Value& customData) -> Answer {
                    return {"MESSAGE_CHAT_SERVER_TRANSLATE_BACK",
                            {{"translation", Table::list({translationOf(content, id)})},
                             {"target", customData},
                             {"content", content}}};
                  });

}  // namespace
