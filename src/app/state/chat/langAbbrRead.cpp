/*
 * Turns a language code into a text key through the language's number; 0 means unknown.
 */
#include "app/state/chat/langAbbrRead.h"

#include "app/constdef/languageDef.h"

std::string langAbbrRead::getAbbrName(std::string_view languageCode) {
  int language = gAllianceID(languageCode);
  return language ? "alliance_language_" + std::to_string(language) : "";
}
