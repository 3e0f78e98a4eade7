// The honours that a season gives to alliances, and what they are given for.
#pragma once

#include <string>

#include "engine/base/record.h"

struct AllianceHonour : Record {
  RECORD(AllianceHonour)
  struct Reason : Record {
    RECORD(Reason)
    FIELD(int, type)
    FIELD(double, param1)
    FIELD(double, param2)
  };
  FIELD(Reason, reason)
  FIELD(std::string, aName)
  FIELD(int, flag)
  FIELD(int, nKid)
};

struct HonourCategory {
  int type;                   // gAllianceHororType
  const char *emblem, *name;  // a node of the overview, and a text key
};
const HonourCategory (&honourCategories())[4];

// Returns "???" for a category that doesn't exist.
std::string honourName(int type, const Table& reason = {});
std::string honourReason(int type, const AllianceHonour::Reason& reason);
