// The player's own id.
#pragma once

#include "engine/base/value.h"

long long ownUid();
// The player's id, or nothing while nobody is logged in.
Value VornDGetMyUid();
