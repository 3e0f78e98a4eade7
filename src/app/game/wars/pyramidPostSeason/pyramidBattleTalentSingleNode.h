// A talent: its picture and name, whether it is chosen and whether it is active.
#pragma once

#include "app/common/panels/baseView.h"

class ScrollView;

struct TalentEntry {
  int index = 0;    // its place in the configuration, from 1
  Table talentCfg;  // {name, picture, …}
  bool selected = false, actived = false;
  bool hideYesIcon = false;
};

class pyramidBattleTalentSingleNode : public baseView {
 public:
  void ctor(const Args&) override;
  void initData(const TalentEntry& entry);
  void hideNameLabel();
  void setSelectedHandler(Fn<void(int index)> handler) { handler_ = std::move(handler); }

 private:
  int index_ = 0;
  Fn<void(int index)> handler_;
};
