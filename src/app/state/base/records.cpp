#include "app/state/base/records.h"

#include <map>
#include <memory>

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/realmFile.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "engine/system/tableStore.h"

namespace {

auto& tables() {
  static auto* all = new std::map<std::string, Table, std::less<>>;  // asked for until the end
  return *all;
}

std::unique_ptr<TableStore> kept;

// Changes with every file from which records begin.
std::string version() {
  std::string all;
  for (const files::Entry& file : files::list("config/realm"))
    all += file.name + files::read("config/realm/" + file.name).value_or("");
  return md5(all);
}

}  // namespace

Table records(std::string_view name) {
  auto found = tables().find(name);
  if (found == tables().end())
    found = tables().emplace(name, kept ? kept->table(name) : realmFile::read(name)).first;
  return found->second;
}

void keepRecords(const std::string& path) {
  beginRealmAnew();
  kept.reset();
  kept = std::make_unique<TableStore>(path, version(), serviceFunctions::systemTime(),
                                      realmFile::readAsOf);
}

void saveRecords() {
  if (kept) kept->save();
}

void beginRealmAnew() {
  resetPlayerModules();
  tables().clear();
}
