// The public profile of an alliance, opened wherever one is shown: initData({alliance, kingdom}).
// The frame holds the title; what it tells stands in allianceInfoViewContent.
#pragma once

#include "app/common/panels/basePanel.h"

class allianceInfoView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& allianceAndKid) override;
};
