// The public profile of an alliance, which other screens open: initData({alliance, kingdom}). This
// class is the frame with the title; allianceInfoViewContent shows the rest.
#pragma once

#include "app/common/panels/basePanel.h"

class allianceInfoView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& allianceAndKid) override;
};
