/*
 * Adapts a row of the war history: it counts the player's alliance as the own side, shows no
 * teams, and draws the result and the two kinds of heads. A side with an objId is shown as a
 * building, and one without as a player.
 */
#include "app/common/language/i18n.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/alliance/warHall/allianceWarHistorySingle.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "engine/text/text.h"

class zym_allianceWarHistorySingle : public allianceWarHistorySingle {
 protected:
  long long ownId() const override { return module<allianceMgr>().getOwnAid(); }
  bool hasTeams() const override { return false; }
  const char* nameBreak() const override { return ""; }
  void openMenu(const HistoryMenu& menu) override { tellOpened(menu); }

  void showResult(bool isWin) override {
    node()
        .at<Image>("spriteWin")
        .setFrame(isWin ? "zym_lianmeng_zzsl.png" : "zym_lianmeng_zzsb.png");
    Text& result = node().at<Text>("Text_Win");
    result.setText(i18n(isWin ? "common_text_290" : "common_text_291"));
    result.setTextColor(isWin ? Color{209, 98, 0} : Color{76, 76, 76});
  }

  void showHead(Image& head, const BattleSide& side) override {
    Image& banner = head.at<Image>("Image_flag");
    // The head may have shown a flag before, so the banner is emptied and hidden first. Otherwise
    // an old flag would stay on top of a player's head.
    banner.removeAllChildren();
    banner.setVisible(false);
    const Value build = side.objId();
    if (build.isNothing()) {
      // Without an iconID the head keeps the picture it has.
      if (!side.iconID().isNothing())
        VornDGetHeadFromManager(&head, side.iconID(), side.avatar(), false, side.uid());
    } else if (build == gMapAllianceBuildType::subTypeAllianceFlag && side.flag()) {
      head.setFrame("zym_common_touming.png");
      banner.setVisible(true);
      Ref<Node> flag = allianceDesRead::createFlagNode({side.flag(), side.allianceColour()});
      flag->setScale(1.2);
      flag->setPosition(banner.width() / 2, banner.height() / 2);
      banner.addChild(flag);
    } else {
      // Also used for an alliance flag whose side has no flag design.
      head.setFrame(allianceDesRead::getBuildIcon(build));
    }
  }
};

VIEW_OVERLAY(allianceWarHistorySingle);
