// Addresses and names under which the client's services are reached, from res/config/server.json.
#pragma once

#include "engine/value.h"

const Table& gSvrConfig();
