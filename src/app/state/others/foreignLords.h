// Players of other kingdoms that only one feature knows. Changes to their records aren't kept.
#pragma once

#include <optional>

#include "app/state/others/allianceRecords.h"

struct ForeignLords {
  std::optional<Member> (*find)(long long uid);
};
