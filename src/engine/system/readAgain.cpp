/*
 * Finds resource files changed since a given time and hands their names to the readers registered
 * for their folders. Registration happens in `ReadAgain`'s constructor, and `readFilesAgain` also
 * works alone with a given list.
 */
#include "engine/system/readAgain.h"

#include "engine/base/error.h"
#include "engine/system/files.h"

namespace {

struct Folder {
  std::string name;
  ReadAgain::Reader reader;
};
std::vector<Folder>& folders() {
  static auto* all = new std::vector<Folder>;
  return *all;
}

// `folder` is empty or ends in "/", so names come out relative to the resources, such as
// "layouts/a.json".
void findChanged(const std::string& folder, double since, std::vector<std::string>& found) {
  for (const files::Entry& entry : files::list(files::resourceFolder() + "/" + folder)) {
    std::string name = folder + entry.name;
    if (entry.name.starts_with('.')) continue;
    if (entry.isFolder) {
      findChanged(name + "/", since, found);
    } else if (entry.modificationTime > since) {
      found.push_back(name);
    }
  }
}

}  // namespace

ReadAgain::ReadAgain(std::string folder, Reader reader) {
  folders().push_back({std::move(folder), std::move(reader)});
}

std::vector<std::string> readChangedFiles(double since) {
  std::vector<std::string> changed;
  findChanged("", since, changed);
  readFilesAgain(changed);
  return changed;
}

void readFilesAgain(const std::vector<std::string>& names) {
  for (const Folder& folder : folders()) {
    std::vector<std::string> own;
    for (const std::string& name : names) {
      // A plain prefix test: a file in a nested folder goes to the readers of both folders, and an
      // empty folder name matches everything.
      if (name.starts_with(folder.name)) own.push_back(name);
    }
    if (!own.empty()) guarded([&] { folder.reader(own); });
  }
}
