// Registered by a feature that has players of other kingdoms, whom `realmWorld` then finds too.
// Changes to their records aren't kept.
#pragma once

#include <optional>

#include "app/state/others/allianceRecords.h"

struct ForeignLords {
  std::optional<Member> (*find)(long long uid);
};
