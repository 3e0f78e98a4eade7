#include "app/state/base/records.h"

#include <map>
#include <string>

#include "app/state/base/playerModule.h"
#include "app/state/base/realmFile.h"

static std::map<std::string, Table, std::less<>>& all() {
  static auto* tables = new std::map<std::string, Table, std::less<>>;  // asked for until the end
  return *tables;
}

Table records(std::string_view name) {
  auto found = all().find(name);
  if (found == all().end()) found = all().emplace(name, realmFile::read(name)).first;
  return found->second;
}

void beginRealmAnew() {
  resetPlayerModules();
  all().clear();
}
