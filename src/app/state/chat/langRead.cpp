/*
 * Translates the key from langAbbrRead; an empty key is returned without a lookup.
 */
#include "app/state/chat/langRead.h"

#include "app/common/language/i18n.h"
#include "app/state/chat/langAbbrRead.h"

std::string langRead::getLangDesFromLang(std::string_view languageCode) {
  std::string key = langAbbrRead::getAbbrName(languageCode);
  return key.empty() ? key : i18n(key);
}
