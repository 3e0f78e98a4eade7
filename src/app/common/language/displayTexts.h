// Gone: include what you use of these instead. Stands only until every branch has done so.
#pragma once

#include "app/common/language/markupText.h"
#include "app/common/strings/numberText.h"
#include "app/common/tables/utilTables.h"
