#include "app/state/base/cheatGMCtrl.h"

#include "app/common/strings/textSplitting.h"
#include "app/state/base/moduleOperations.h"

PLAYER_MODULE(cheatGMCtrl);
MODULE_OPERATION(cheatGMCtrl, sendGmCmd);

namespace {

bool begins(std::string_view text, std::string_view command) {
  return text.starts_with(command) &&
         (text.size() == command.size() || text[command.size()] == ' ');
}

}  // namespace

Table cheatGMCtrl::sendGmCmd(const std::string& text) {
  const GmCommand* found = nullptr;  // the longest command that matches
  for (const GmCommand* entry : FeatureEntry<GmCommand>::all())
    if (begins(text, entry->command) && (!found || entry->command.size() > found->command.size()))
      found = entry;
  if (!found) return {{"isDone", false}, {"error", text}};
  std::vector<std::string> words;
  for (const std::string& word : VornDSplitString(text.substr(found->command.size()), " "))
    if (!word.empty()) words.push_back(word);
  const ActsAtOnce asTheServer;
  found->run(words);
  return {{"isDone", true}};
}
