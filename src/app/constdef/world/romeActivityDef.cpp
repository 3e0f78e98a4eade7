/*
 * Reads two numbers of the Rome activity from the server's constants afresh on each call, so
 * nothing here can go stale.
 */
#include "app/constdef/world/romeActivityDef.h"

#include "app/constdef/serverConstant.h"
#include "engine/base/value.h"

static std::optional<double> constant(std::string_view key) {
  return serverConstant ? parseNumber(serverConstant(key)) : std::nullopt;
}

std::optional<double> ROME_ACTIVITY_TIMES_ATKTIME() { return constant("ROME_ACTIVITY_INTERVAL"); }
std::optional<double> ROME_ACTIVITY_TOTAL_TIMES() { return constant("ROME_ACTIVITY_STAGES"); }
