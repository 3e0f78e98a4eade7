/*
 * Supplies the pictures, sizes, offsets and colours with which `itemSingleView` is drawn in this
 * variant. It overrides only `look()`, so the behaviour stays that of the base class.
 */
#include "app/facade/items/itemSingleView.h"

class zym_itemSingleView : public itemSingleView {
 protected:
  const Look& look() const override {
    // The caller gets a reference, so the table has to be static to outlive the call. Designated
    // initializers must keep the order in which `Look` declares its fields.
    static constexpr Look kLook{.cell = {"zym_common_color_di.png", {128, 128}},
                                .frame = {"zym_common_touming.png", {128, 128}},
                                .item = {"zym_common_touming.png", {128, 128}},
                                .count = {"zym_common_touming.png", {128, 30}},
                                .expiry = {"zym_common_beibaodibian.png", {128, 33}},
                                .newMark = {"zym_common_icon_ts_n.png", {36, 36}},
                                .countY = -48,
                                .countFont = "fontsEx/zym_font_wupin.fnt",
                                .countFontScale = 0.75,
                                .time = {"zym_common_beibaodibian.png", {128, 33}},
                                .timeY = 12,  // below the mark of what is new
                                .expiryAside = -34,
                                .timeSize = 18,
                                .expirySize = 18,
                                .timeColor = {254, 253, 197}};
    return kLook;
  }
};

VIEW_OVERLAY(itemSingleView);
