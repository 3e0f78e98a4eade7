#include "app/state/base/records.h"

#include <map>
#include <memory>

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/realmFile.h"
#include "app/state/base/recordWrites.h"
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
  if (auto found = tables().find(name); found != tables().end()) return found->second;
  RealmActs begins;
  const Table all =
      tables().emplace(name, kept ? kept->table(name) : realmFile::read(name)).first->second;
  if (!kept) watchRecords(all);
  for (const RecordsBeginning* beginning : FeatureEntry<RecordsBeginning>::all())
    if (beginning->name == name) beginning->begin(all);
  return all;
}

void keepRecords(const std::string& path) {
  beginRealmAnew();
  kept.reset();
  kept = std::make_unique<TableStore>(path, version(), serviceFunctions::systemTime(),
                                      realmFile::readAsOf);
}

void saveRecords() { kept ? void(kept->save()) : watchChangedRecords(); }

void beginRealmAnew() {
  resetPlayerModules();
  tables().clear();
}
