// The second edition's entry: notices can be translated.
#pragma once

#include "app/facade/players/translateToggle.h"
#include "app/game/alliance/allianceHome/allianceLogSingle.h"

class zym_allianceLogSingle : public allianceLogSingle {
 public:
  void ctor(const Args& params) override;
  // For the line on the home, which opens the whole log: a tap calls `handle` with true.
  void setMainLogHandle(Fn<void(bool isOpen)> handle);
  // Shows the button only if the notice has something to translate.
  void showTranlateBtn(bool isShown);

 protected:
  Color toneColor(LogTone tone) const override;
  void showLog(const AllianceLogRecord& log) override;

 private:
  Handle<translateToggle> translate_;
};
