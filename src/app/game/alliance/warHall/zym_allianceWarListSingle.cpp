/*
 * Sets the colours of a row for single marches, turns off two of its optional parts, and lets its
 * warning picture pulse while a warning is on.
 */
#include "app/game/alliance/warHall/allianceWarListSingle.h"
#include "engine/scene/action.h"

class zym_allianceWarListSingle : public allianceWarListSingle {
 protected:
  void initCfg() override {
    attackColor = {193, 0, 0};
    defandColor = {0, 89, 146};
    assistColor = {20, 87, 0};
    underLineColor = {57, 103, 151};
  }

  void initUi() override { node().at("Image_warn").setVisible(false); }
  bool hasFreeLeft() const override { return false; }
  bool showsOwnMark() const override { return false; }

  void showBlackWarnning(bool isShown) override {
    Node& warning = node().at("Image_warn");
    // The pulsing never ends by itself, so it is stopped before hiding, and also before a restart
    // so that two don't run at once.
    warning.stopActions();
    warning.setVisible(isShown);
    if (isShown) warning.run(repeatForever(sequence({fadeTo(1, 0.5), fadeTo(1, 0.1), delay(0.5)})));
  }
};

VIEW_OVERLAY(allianceWarListSingle);
