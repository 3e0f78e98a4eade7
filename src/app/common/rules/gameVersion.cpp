/*
 * Splits both versions at the dots and compares them part by part from the left. Parts count as
 * numbers, so 1.10.0 is above 1.9.0, and the first difference decides.
 */
#include "app/common/rules/gameVersion.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/loginDef.h"
#include "engine/base/log.h"

std::optional<VersionComparison> VornDCompareGameVersion(std::string_view version) {
  logNote("GAME_VERSION:" + GAME_VERSION);
  logNote("target_verstion" + std::string(version));
  if (version.empty() || GAME_VERSION.empty()) return std::nullopt;
  Table own = serviceFunctions::split(GAME_VERSION, "."),
        other = serviceFunctions::split(std::string(version), ".");
  // Missing parts aren't taken as 0: 1.0 against 1.0.0 gives no result.
  if (own.size() != other.size()) {
    logNote("两个版本格式不匹配");
    return std::nullopt;
  }
  constexpr int partsThatForce = 2;
  for (int i = 1; i <= own.size(); ++i) {
    // Parts behind the first difference are never parsed, so an unreadable one there does no harm.
    std::optional<double> mine = parseNumber(own[i].view()), theirs = parseNumber(other[i].view());
    if (!mine || !theirs) {
      logNote("版本格式错误");
      return std::nullopt;
    }
    if (*mine > *theirs) return VersionComparison{VERSION_RESULT::BIGGER, false, i};
    // For a client at 1.0.0, the version 1.1.0 gives SMALLER at part 2 with an update needed,
    // while 1.0.5 gives SMALLER at part 3 without one.
    if (*mine < *theirs) return VersionComparison{VERSION_RESULT::SMALLER, i <= partsThatForce, i};
  }
  return VersionComparison{VERSION_RESULT::EQUAL, false, own.size()};
}
