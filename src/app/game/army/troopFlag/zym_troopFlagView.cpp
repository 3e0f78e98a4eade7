// The second edition's list of troops, with a paper look. The open tab is larger than the others.
#include "app/common/dialogs/tips.h"
#include "app/common/effects/drawingNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/game/army/troopFlag/troopFlagView.h"

// Replaces colours, sizes and tab drawing; the contents of the list and their refreshing come from
// the base class.
class zym_troopFlagView : public troopFlagView {
 protected:
  const Look& look() const override {
    // The gap of 10 adds space between the parts and also makes heroPanel use the brown colour for
    // hero names.
    static const Look look{
        {60, 20, 0}, "#000000", {65, 65, 65}, 24, Table{{"width", 520}, {"heroItemPosx", 190}},
        {60, 20, 0}, 10};
    return look;
  }

  // Replaces the base version, because the titles here are separate text nodes inside the buttons.
  // They may take up 90% of the tab, about 262 of 291.2.
  void afterCtor() override {
    for (const auto& [tab, title] :
         {std::pair{&*in_, "common_text_4440"}, {&*out_, "common_text_4441"}}) {
      Text& name = tab->at<Text>("Text_name");
      name.setText(i18n(title));
      VornDAutoScaleLabel(&name, kTab.width * 0.9);
      tab->setPressZoom(false);
    }
    VornDSetArrFillType(
        {VornDGetChildByFullPath(&node().at("Top_panelBg"), {"Node_bg", "Image_5"})},
        Image::Fill::Tile);
  }

  void showTabs() override {
    for (Button* tab : {&*in_, &*out_}) {
      // Comparing the two flags covers both tabs: the inner one is open when curShowInside_ is
      // true, the outer one when it is false.
      const bool isOpen = (tab == &*in_) == curShowInside_;
      tab->setSize(kTab.width, isOpen ? kTab.height : kClosedHeight);
      tab->setZ(isOpen ? 2 : 1);
      Text& name = tab->at<Text>("Text_name");
      name.setTextColor(isOpen ? Color{42, 26, 0} : Color{182, 162, 153});
      // Follows the resizing, since the middle moves with the height: 29 for the open tab and 25
      // for the closed one.
      name.setPosition(tab->width() / 2, tab->height() / 2);
    }
  }

  void showFormationLock(const std::string&, int lv) override {
    VornDShowMsgTip(i18n("ZYM_common_text_4843", {{"lv", lv}}));
  }

 private:
  static constexpr Size kTab{291.2, 58};
  static constexpr double kClosedHeight = 50;
};

VIEW_OVERLAY(troopFlagView);
