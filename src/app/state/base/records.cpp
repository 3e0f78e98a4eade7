#include "app/state/base/records.h"

#include <map>
#include <memory>

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/realmFile.h"
#include "app/state/base/recordWrites.h"
#include "engine/system/files.h"
#include "engine/system/tableStore.h"

namespace {

auto& tables() {
  static auto* all = new std::map<std::string, Table, std::less<>>;  // asked for until the end
  return *all;
}

std::unique_ptr<TableStore> kept;

// Changes with every file from which records begin. A digest's library would take 3 MiB at the
// start.
std::string version() {
  std::uint64_t sum = 14695981039346656037U;
  for (const files::Entry& file : files::list("config/realm"))
    for (const char c : file.name + files::read("config/realm/" + file.name).value_or(""))
      sum = (sum ^ std::uint8_t(c)) * 1099511628211U;
  return std::to_string(sum);
}

}  // namespace

Table records(std::string_view name) {
  if (auto found = tables().find(name); found != tables().end()) return found->second;
  const RecordsGoOn begins;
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
  if (!path.empty())
    kept = std::make_unique<TableStore>(path, version(), serviceFunctions::systemTime(),
                                        realmFile::readAsOf);
}

void saveRecords() { kept ? void(kept->save()) : watchChangedRecords(); }

void beginRealmAnew() {
  resetPlayerModules();
  tables().clear();
}
