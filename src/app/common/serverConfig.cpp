#include "app/common/serverConfig.h"

#include "engine/json.h"

const Table& gSvrConfig() {
  static const Table& config = *new Table(json::readFileIfAny("config/server.json"));
  return config;
}
