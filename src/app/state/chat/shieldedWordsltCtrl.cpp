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

// Finds names that could pass for those of the game's staff.
const WordFilter& ofNames() {
  static const auto* filter = [] {
    std::vector<std::string> words;
    const Table file = json::readFile("config/shieldedNames.json");
    for (const Value& word : file.values()) words.push_back(word.text());
    return new WordFilter(words);
  }();
  return *filter;
}

}  // namespace

bool shieldedWordsltCtrl::hasShieldedWord(const std::string& text) {
  return replaceShieldedWords(text) != text;
}

std::string shieldedWordsltCtrl::replaceShieldedWords(const std::string& text) {
  return MsgParser::getString(text).text();
}

std::string shieldedWordsltCtrl::replaceShieldedWordsVi(const std::string& text) {
  return replaceShieldedWords(text);
}

bool shieldedWordsltCtrl::isNameShieldWord(const std::string& name) {
  return hasShieldedWord(name) || ofNames().mask(name) != name;
}
