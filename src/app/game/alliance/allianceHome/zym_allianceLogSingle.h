// An entry of the alliance log in the second edition, where notices can be translated.
#pragma once

#include "app/facade/players/translateToggle.h"
#include "app/game/alliance/allianceHome/allianceLogSingle.h"

class zym_allianceLogSingle : public allianceLogSingle {
 public:
  void ctor(const Args& params) override;
  // Makes a tap on the entry call `handle` with true. Used by the line on the alliance home, which
  // opens the whole log.
  void setMainLogHandle(Fn<void(bool isOpen)> handle);
  // Shows or hides the button that translates the notice. The button stays hidden if the notice is
  // empty.
  void showTranlateBtn(bool isShown);

 protected:
  Color toneColor(LogTone tone) const override;
  void showLog(const AllianceLogRecord& log) override;

 private:
  Handle<translateToggle> translate_;
};
