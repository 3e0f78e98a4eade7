#include "app/common/device/serverConfig.h"

#include "engine/system/json.h"

const Table& gSvrConfig() {
  static const Table& config = *new Table(json::readFileIfAny("config/server.json"));
  return config;
}
