/*
 * Resolves a comma-separated choice word by word against the names of all samples, so the result
 * follows the order of the words.
 */
#include "tour/screenChoice.h"

#include "app/common/strings/textSplitting.h"
#include "engine/base/log.h"
#include "engine/scene/view.h"

std::vector<std::string> screensOf(std::string_view choice) {
  const std::vector<std::string> all = ViewSample::names();
  if (choice.empty()) return all;
  std::vector<std::string> chosen;
  for (const std::string& word : VornDStringSplit(choice, ",")) {
    const std::size_t before = chosen.size();
    for (const std::string& name : all) {
      const std::string className = name.substr(0, name.find('/'));
      const ViewClass* known = ViewClass::find(className);
      if (name == word || className == word || (known && known->isIn(word))) chosen.push_back(name);
    }
    // The list hasn't grown, so the word matched nothing. The whole choice is then dropped,
    // including what earlier words had added.
    if (chosen.size() > before) continue;
    logError("no screen with a sample is called \"" + word + "\", nor stands in a folder \"" +
             word + "\"");
    return {};
  }
  return chosen;
}
