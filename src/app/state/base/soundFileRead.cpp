/*
 * Finds the name of a sound from its list and number, and puts this lookup into the core hooks
 * during static initialization, so that code which knows only the hooks can play and name sounds.
 */
#include "app/state/base/soundFileRead.h"

#include "app/common/device/coreHooks.h"
#include "app/common/services/sound.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable lists("sound");

[[maybe_unused]] const bool areHooksSet = [] {
  CoreHooks& hooks = coreHooks();
  hooks.playUiSound = [](int number) { VornDPlaySound(soundFileRead::getUiSound(number)); };
  hooks.soundName = [](std::string_view list, int number) {
    return soundFileRead::soundOfList(list, number);
  };
  return true;
}();

}  // namespace

// Most sounds are named after their list and number; the table names the others.
std::string soundFileRead::soundOfList(std::string_view listName, const Value& index) {
  // An entry whose text is empty counts as no entry.
  std::string named = lists.rows()[listName].table().byId(index).text();
  return named.empty() ? std::string(listName) + "_" + index.text() : named;
}
