#include "app/state/chat/translateCtrl.h"

#include "app/state/base/putOff.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/chatroomCtrl.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/player/settingCtrl.h"

PLAYER_MODULE(translateCtrl);

std::optional<std::string> Translation::textIn(std::string_view language) const {
  Value text = tText()[language]["text"];
  return text.isNothing() ? std::nullopt : std::optional(text.text());
}

translateCtrl::translateCtrl() : known_(realm("translations")) {}

bool translateCtrl::isAutoTranslateOpen() const { return known_["isAutomatic"].isTrue(); }

translateCtrl::Need translateCtrl::needTranslate(const Translation& translation) const {
  auto text = translation.textIn(module<settingCtrl>().getTranslateLanguage());
  return {!text, text};
}

Translation translateCtrl::translationOf(const std::string& content, const Value& id) const {
  Table texts;
  Table found = known_["texts"].table()[content].table();
  for (const Table::Entry& e : found["to"].table()) texts.set(e.key, Table{{"text", e.value}});
  return Table{{"chatId", id}, {"sl", found["from"]}, {"tText", texts}};
}

// What stands under an id of a chat room, of the public chats or of a mail.
std::string translateCtrl::contentOf(const Value& id, const Value& crid) {
  if (auto room = module<chatroomCtrl>().getChatRoom(crid))
    return room->msgs()[id.integer()]["data"]["content"].text();
  Value line = module<chatDataModuleAPI>().find(id).content();
  if (line.isTable()) return line["text"].text();
  if (line.isText()) return line.text();
  auto mail = module<mailCtrl>().query(id);
  return mail ? mail->property().data()["content"].text() : "";
}

Request translateCtrl::translate(const Table& ids, const Value& customData) {
  return putOff("translateCtrl.translate", std::tie(ids, customData),
                [this](const Table& ids, const Value& customData) {
                  Table translations;
                  for (const Value& id : ids.values())
                    translations.push(translationOf(contentOf(id, customData["crid"]), id));
                  answer("MESSAGE_CHAT_SERVER_TRANSLATE_BACK",
                         {{"translation", translations}, {"target", customData}});
                });
}

Request translateCtrl::translateContent(const std::string& content, const Value& id,
                                        const Value& customData) {
  return putOff("translateCtrl.translateContent", std::tie(content, id, customData),
                [this](const std::string& content, const Value& id, const Value& customData) {
                  answer("MESSAGE_CHAT_SERVER_TRANSLATE_BACK",
                         {{"translation", Table::list({translationOf(content, id)})},
                          {"target", customData},
                          {"content", content}});
                });
}
