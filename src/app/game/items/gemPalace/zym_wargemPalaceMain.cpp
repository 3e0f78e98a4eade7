/*
 * Gives the hall page other colours and moves its parts to suit the height of the screen. The base
 * class calls autoFit() from its ctor(), once the hall cells exist. Entering the page also sends a
 * message with its guide step.
 */
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/city/guideDef.h"
#include "app/game/items/gemPalace/wargemPalaceMain.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kDesign = 960, kTall = 1136 + 50;
constexpr double kPillarsBelowMiddle = 30;

}  // namespace

class zym_wargemPalaceMain : public wargemPalaceMain {
 public:
  void onEnterPanel() override {
    VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM",
                     {{"step", gGuideModuleStepCfg_zym::WARGEM_PALACE}});
  }

 protected:
  double lowerLaceY() const override { return -25; }
  const char* hallsNode() const override { return "FNoChange_IncludeSelf_Node_Hall_SingleItems"; }
  const HelpColors& helpColors() const override {
    static constexpr HelpColors colors{
        "#ffffff", "#F5D2AF", "#F5D2AF", {"#FF1919", "#FFE600", "#1EB4E6", "#58FF16", "#cf67ff"}};
    return colors;
  }

  void autoFit() override {
    const double height = Stage::get().display().height;
    // Shifts a cell from where it stands now, so running autoFit() twice would add the shifts up.
    auto move = [this](int hall, double x, double y) {
      Node& cell = halls_[std::size_t(hall - 1)]->node();
      cell.setPosition(cell.x() + x, cell.y() + y);
    };
    node().at("Top_Node_bg_2").setVisible(height < kDesign);
    // Heights from 960 to 1186 match neither branch and keep the halls where the layout puts them.
    if (height > kTall) {
      for (int hall : {1, 2}) move(hall, 0, 37);
      for (int hall : {3, 4}) move(hall, 0, -80);
      move(5, 0, -30);
    } else if (height < kDesign) {
      node().at("Top_Node_bg").setVisible(false);
      Node& ornament = node().at("Image_19");
      ornament.setY(ornament.y() + 50);
      // Odd halls move by -50 in x and even ones by 50, so hall 3 moves by (-50, 20).
      for (int hall = 1; hall <= 4; ++hall) move(hall, hall % 2 ? -50 : 50, hall <= 2 ? 40 : 20);
      node().at("Image_12").setScale(0.8);
      node().at("Image_13").setScale(-0.8, 0.8);
    }
    // Done last, because the pillars follow hall 5, which may have just been moved.
    for (const char* pillar : {"Image_12", "Image_13"})
      node().at(pillar).setY(halls_[4]->node().y() - kPillarsBelowMiddle);
  }
};

VIEW_OVERLAY(wargemPalaceMain, .isPart = true);
