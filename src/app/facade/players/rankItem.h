// A row of a ranking.
#pragma once

#include "engine/base/record.h"

class Node;

struct RankItemData : Record {
  RECORD(RankItemData)
  FIELD(int, rank)          // 0 if not in the list
  FIELD(std::string, abbr)  // the alliance's abbreviation
  FIELD(std::string, nickName)
  FIELD(double, score)
  FIELD(Value, kid)
  FIELD(Value, uid)
};

// Fills the row's nodes. The head comes from `data`, or with `isMy` from the player's own record.
void VornDRefreshRankItem(Node& cell, const RankItemData& data, bool isMy = false);
