#include "app/state/chat/shieldedWordsltCtrl.h"

#include "app/common/strings/MsgParser.h"
#include "app/common/strings/wordFilter.h"
#include "app/state/base/moduleOperations.h"
#include "engine/system/json.h"

READER_OPERATION(shieldedWordsltCtrl, hasShieldedWord);
READER_OPERATION(shieldedWordsltCtrl, replaceShieldedWords);
READER_OPERATION(shieldedWordsltCtrl, replaceShieldedWordsVi);
READER_OPERATION(shieldedWordsltCtrl, isNameShieldWord);

namespace {

WordFilter* read(const char* list) {
  std::vector<std::string> words;
  const Table file = json::readFile("config/shieldedWords.json");
  for (const Value& word : file[list].table().values()) words.push_back(word.text());
  return new WordFilter(words);
}

const WordFilter& ofTexts() {
  static const WordFilter* filter = read("texts");
  return *filter;
}

const WordFilter& ofNames() {
  static const WordFilter* filter = read("names");
  return *filter;
}

}  // namespace

bool shieldedWordsltCtrl::hasShieldedWord(const std::string& text) {
  return ofTexts().mask(text) != text;
}

std::string shieldedWordsltCtrl::replaceShieldedWords(const std::string& text) {
  return ofTexts().mask(text);
}

std::string shieldedWordsltCtrl::replaceShieldedWordsVi(const std::string& text) {
  return MsgParser::getString(text).text();
}

bool shieldedWordsltCtrl::isNameShieldWord(const std::string& name) {
  return hasShieldedWord(name) || replaceShieldedWordsVi(name) != name ||
         ofNames().mask(name) != name;
}
