#include "app/common/device/serverConfig.h"

#include "engine/system/json.h"

const Table& gSvrConfig() {
  static const Table& config = *new Table(json::readFileIfAny(kServerConfigFile));
  return config;
}

void readServerConfigAgain() {
  Table config = gSvrConfig();  // changed in place, because other code refers to it
  for (const Table::Entry& e : json::readFileIfAny(kServerConfigFile)) config.set(e.key, e.value);
}
