/*
 * Swaps the writable folder for a fresh temporary one and back again; when none can be made, the
 * old folder stays in use and the destructor does nothing.
 */
#include "app/start/ownSettings.h"

#include <stdlib.h>

#include <filesystem>

#include "engine/base/log.h"
#include "engine/system/files.h"

OwnSettings::OwnSettings() : before_(files::writableFolder()) {
  folder_ = std::filesystem::temp_directory_path() / "client-XXXXXX";
  // Replaces the six X in the text itself with a unique ending.
  if (!mkdtemp(folder_.data())) {
    logError("there is no room for a folder at " + folder_);
    folder_.clear();
    return;
  }
  files::setWritableFolder(folder_);
}

OwnSettings::~OwnSettings() {
  if (folder_.empty()) return;
  files::setWritableFolder(before_);
  files::remove(folder_);
}
