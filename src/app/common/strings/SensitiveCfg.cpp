#include "app/common/strings/SensitiveCfg.h"

#include "engine/system/json.h"

std::vector<std::string> SensitiveCfg::words() {
  std::vector<std::string> words;
  for (auto [key, word] : json::readFile("config/local_shieldedwords_vi.json")) {
    if (word.isText()) words.push_back(word.text());
  }
  return words;
}
