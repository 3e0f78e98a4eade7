#include "app/state/chat/translateCtrl.h"

#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/player/settingCtrl.h"

PLAYER_MODULE(translateCtrl);

std::optional<std::string> Translation::textIn(std::string_view language) const {
  Value text = tText()[language]["text"];
  return text.isNothing() ? std::nullopt : std::optional(text.text());
}

bool translateCtrl::isAutoTranslateOpen() const {
  return records("translations")["isAutomatic"].isTrue();
}

translateCtrl::Need translateCtrl::needTranslate(const Translation& translation) const {
  auto text = translation.textIn(module<settingCtrl>().getTranslateLanguage());
  return {!text, text};
}

// Nobody waits for automatic translations, so their failures aren't reported.
static Request follow(const Request& request, const Value& customData) {
  return customData["isAutoTranslate"].isTrue() ? quietly(request) : request;
}

Request translateCtrl::translate(const Table& ids, const Value& customData) {
  return follow(translateLines(ids, customData), customData);
}
Request translateCtrl::translateContent(const std::string& content, const Value& id,
                                        const Value& customData) {
  return follow(translateText(content, id, customData), customData);
}
