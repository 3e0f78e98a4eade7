#include "app/state/base/records.h"

#include <map>
#include <memory>
#include <utility>

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/lostGame.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/realmFile.h"
#include "app/state/base/recordWrites.h"
#include "engine/system/tableStore.h"

namespace {

auto& tables() {
  // Never freed, as records are used until the process ends.
  static auto* all = new std::map<std::string, Table, std::less<>>;
  return *all;
}

std::string keptPath;  // if empty, records last for this run only
std::unique_ptr<TableStore> kept;
const char* lostGame = nullptr;
bool isUnsaved = false;

// The version of the saved records. A saved game continues even when the files it began with
// change. Change this number only if the client can't use older records at all: they are then set
// aside.
constexpr const char* kForm = "1";

// The name of the table that stores which files the game began with.
constexpr std::string_view kStart = "start";

Table beginning(std::string_view name, double begun) {
  return name == kStart ? Table() : realmFile::readAsOf(name, begun);
}

void rememberStart(Table start) {
  constexpr const char* kIsNewLord = "isNewLord";
  if (!start.has(kIsNewLord)) {
    start.set(kIsNewLord, realmFile::isNewLord);
    kept->save();
  }
  realmFile::isNewLord = start[kIsNewLord].isTrue();
}

// The saved game is opened when records are first needed, after the first frame has been drawn.
Table read(std::string_view name) {
  if (keptPath.empty()) return realmFile::read(name);
  if (!kept) {
    kept = std::make_unique<TableStore>(keptPath, kForm, serviceFunctions::systemTime(), beginning);
    lostGame = !kept->isOpen()       ? "login_unsaved_game"
               : kept->hasLostFile() ? "login_lost_game"
                                     : nullptr;
    rememberStart(kept->table(kStart));
  }
  return kept->table(name);
}

}  // namespace

Table records(std::string_view name) {
  if (auto found = tables().find(name); found != tables().end()) return found->second;
  const RecordsGoOn begins;
  const Table all = tables().emplace(name, read(name)).first->second;
  if (keptPath.empty()) watchRecords(all);
  for (const RecordsBeginning* beginning : FeatureEntry<RecordsBeginning>::all())
    if (beginning->name == name) beginning->begin(all);
  return all;
}

void keepRecords(const std::string& path, bool isNewLord) {
  beginRealmAnew();
  kept.reset();
  keptPath = path;
  realmFile::isNewLord = isNewLord;
  realmFile::isPlayed = !path.empty();
}

const char* takeLostGame() { return std::exchange(lostGame, nullptr); }
Fn<void()> gameUnsaved;

void saveRecords() {
  if (const bool wasUnsaved = std::exchange(isUnsaved, kept && !kept->save());
      isUnsaved && !wasUnsaved) {
    lostGame = "login_full_disk";
    if (gameUnsaved) gameUnsaved();
  }
  if (keptPath.empty()) watchChangedRecords();
}

void beginRealmAnew() {
  resetPlayerModules();
  tables().clear();
}
