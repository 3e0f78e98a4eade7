// A row of a ranking: the place, a head or a flag, the name, and what counts. The player's own row
// is marked.
#pragma once

#include "app/facade/players/rankItem.h"
#include "engine/base/record.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

struct RankedAlliance : Record {
  RECORD(RankedAlliance)
  FIELD(int, rank)  // 0 is beyond the list
  FIELD(std::string, abbr)
  FIELD(std::string, name)
  FIELD(int, flag)
  FIELD(int, allianceColour)
  FIELD(double, score)
  FIELD(Value, kid)
  FIELD(Value, aid)
};

class rankingRow : public View {
 public:
  void showPlayer(const RankItemData& player, bool isMy = false);
  void showAlliance(const RankedAlliance& alliance);
  // What counts, where it is no plain number.
  void setValueText(const std::string& text) { value_->setText(text); }

 protected:
  void ctor(const Args& params) override;

 private:
  void fit();

  Child<Text> name_{this, "text_rank_name"};
  Child<Text> kingdom_{this, "text_rank_kid"};
  Child<Text> value_{this, "text_rank_point"};
  Child<Node> head_{this, "Node_head"};
  Child<Node> mark_{this, "Image_bg"};
};
