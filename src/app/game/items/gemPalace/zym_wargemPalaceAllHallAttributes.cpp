/*
 * Restyles the panel of all hall attributes: the box shrinks on low screens and the attribute
 * names get a dark brown. Everything else comes from the base class.
 */
#include "app/game/items/gemPalace/hallAttributes.h"
#include "app/game/items/gemPalace/wargemPalaceAllHallAttributes.h"
#include "engine/scene/stage.h"
#include "engine/text/text.h"

namespace {

constexpr double kLowScreen = 960, kLowScale = 0.75;
constexpr Color kName{60, 20, 0};

}  // namespace

class zym_wargemPalaceAllHallAttributes : public wargemPalaceAllHallAttributes {
 protected:
  void ctor(const Args& params) override {
    wargemPalaceAllHallAttributes::ctor(params);
    // A height of exactly 960 keeps the full size.
    if (Stage::get().display().height < kLowScreen) node().at("Panel_box").setScale(kLowScale);
  }

  void showAttributes(Node& row, const List<HallAttribute>& attributes) override {
    showHallAttributes(row, attributes, kLines);
    // Colours all the lines, also those beyond the number of attributes.
    for (int i = 1; i <= kLines; ++i)
      row.at("Node_Attri_" + std::to_string(i)).at<Text>("Text_Attr_Name").setTextColor(kName);
  }
};

VIEW_OVERLAY(wargemPalaceAllHallAttributes);
