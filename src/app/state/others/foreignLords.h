// Players of far kingdoms, whom only one feature knows. Nothing can be changed about them.
#pragma once

#include <optional>

#include "app/state/others/allianceRecords.h"

struct ForeignLords {
  std::optional<Member> (*find)(long long uid);
};
