// A row of a ranking.
#pragma once

#include "engine/base/record.h"

class Node;

struct RankItemData : Record {
  RECORD(RankItemData)
  FIELD(int, rank)          // 0 is beyond the list
  FIELD(std::string, abbr)  // of the alliance
  FIELD(std::string, nickName)
  FIELD(double, score)
  FIELD(Value, kid)
  FIELD(Value, uid)
};

// Fills the row's nodes; the whole record describes the head, unless it is the player's own.
void VornDRefreshRankItem(Node& cell, const RankItemData& data, bool isMy = false);
