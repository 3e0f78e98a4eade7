// Translations of what other players wrote.
#pragma once

#include <optional>
#include <string>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct Translation : Record {
  RECORD(Translation)
  FIELD(Value, chatId)
  FIELD(std::string, sl)  // the language that the text was written in
  FIELD(Table, tText)     // {text} by language
  std::optional<std::string> textIn(std::string_view language) const;
};

class translateCtrl : public PlayerModule {
 public:
  bool isAutoTranslateOpen() const;
  // Whether a translation into the player's language must still be requested; if not, `text` has
  // it.
  struct Need {
    bool isNeeded = false;
    std::optional<std::string> text;
  };
  Need needTranslate(const Translation& translation) const;

  // ---- requests; answered by MESSAGE_CHAT_SERVER_TRANSLATE_BACK {translation, target}: a list of
  // Translations, and `customData`. A text that can't be translated comes back without a
  // translation.
  Request translate(const Table& ids, const Value& customData = {});
  // The answer also contains the original text, as `content`.
  Request translateContent(const std::string& content, const Value& id = {},
                           const Value& customData = {});

  // ---- the questions that the functions above send
  static constexpr Question<void(const Table& ids, const Value& customData)> translateLines{
      "translateCtrl.translate"};
  static constexpr Question<void(const std::string& content, const Value& id,
                                 const Value& customData)>
      translateText{"translateCtrl.translateContent"};
};
