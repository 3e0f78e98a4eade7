// The second edition's hub: the shared title, veils over the buttons at the back, and help.
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/wars/battleHub/battleActivityMain.h"
#include "engine/scene/stage.h"

class zym_battleActivityMain : public battleActivityMain {
 protected:
  void initUi() override {
    node().at("Node_Group").setGroupID(gBattleActivityMainUIDef::TopLayerGroupId);
    bindClick(node().at("Button_view_help"), [this] { help(); });
  }

  void initTitle() override {
    // Without a current entry there is no event name, so the title is left alone.
    if (current()) showTitle(*this, i18n(current()->eventName()));
  }

  BattleActivity filler(int position) const override {
    BattleActivity entry = battleActivityMain::filler(position);
    entry.buttonIcon("mgy_common.png");
    entry.bannerCcs("battlActivityBanner_3");
    return entry;
  }

  void onPageSwitchToCenter(const BattleActivity& entry) override {
    node().at("Button_view_help").setVisible(entry.helpBtn());
  }

  void playCenterButtonEffect() override {
    // Buttons are counted from 1, like curIndex. Setting all of them covers the button that has
    // just left the front as well.
    for (int i = 1; i <= int(dataList.size()); ++i) buttonOf(i).setBlackNodeVisible(i != curIndex);
    battleActivityMain::playCenterButtonEffect();
  }

  // Pages that are scaled down are placed lower.
  double pageDrop(double scale) const override { return 100 * (1 - scale); }

  // Moves the page down on a tall screen, but leaves the two lines of its background in place.
  void placePage(Node& page) override {
    constexpr double kTall = 1136, kShare = 0.55;
    // A display 1336 high gives (1336 - 1136) * 0.55 = 110: the page goes to -110 and the lines
    // rise by 110 within it. Because the lines move relative to their current place, a second call
    // for the same page would raise them again.
    const double offset = (Stage::get().display().height - kTall) * kShare;
    if (offset <= 0) return;
    page.setY(-offset);
    for (const char* name : {"Image_line_bg_1", "Image_line_bg_2"})
      if (Node* line = page.find(name)) line->setY(line->y() + offset);
    // For a picture placed by its middle, growing by the offset and rising by half of it moves
    // only the upper edge, which makes up for the lowered page.
    if (Node* ground = page.find("Image_bg")) {
      ground->setSize(ground->width(), ground->height() + offset);
      ground->setY(ground->y() + offset / 2);
    }
  }

 private:
  void help() {
    using namespace userSDKManager;
    // An empty name matches none of the cases below, so the click then does nothing.
    const std::string ctrlName = current() ? current()->ctrlName() : "";
    if (ctrlName == "devilValleyCtrl") showFAQSection(FAQSectionType::NEW_TRIAL);
    if (ctrlName == "remainsTeamCtrl") showFAQSection(FAQSectionType::REMAINS_WAR);
    // Only the pyramid war goes on from here, with its help section and, in a beta, the developer
    // panel.
    if (ctrlName != "pyramidWarCtrl") return;
    showFAQSection(FAQSectionType::PYRAMID_BATTLE);
    if (isBeta()) openPanel("pyramidDeveloperPanel");
  }
};

VIEW_OVERLAY(battleActivityMain);
