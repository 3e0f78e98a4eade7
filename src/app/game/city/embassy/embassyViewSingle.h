// An alliance member's request for help.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/state/allianceWorks/allianceHelp.h"

class embassyViewSingle : public basePanel {
 public:
  using Help = Fn<void(PlayerId uid, int queueTp)>;

  void ctor(const Args& params) override;
  void showRequest(const HelpRequest& request, bool isMe);
  // Replaces the former handler, so an owner that reuses the row can set it with each refresh
  // without handlers piling up.
  void setHelpHandl(Help help) { help_ = std::move(help); }

 private:
  std::string requestText() const;

  HelpRequest request_;
  Help help_;
};
