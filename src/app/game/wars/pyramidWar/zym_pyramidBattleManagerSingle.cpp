// The second edition marks team members by their own backgrounds and text colours.
#include "app/common/nodes/labels/buttonText.h"
#include "app/game/wars/pyramidWar/pyramidBattleManagerSingle.h"

class zym_pyramidBattleManagerSingle : public pyramidBattleManagerSingle {
 protected:
  void ctor(const Args& params) override {
    // The base constructor runs first, since the next line dereferences close_ and needs it to be
    // set.
    pyramidBattleManagerSingle::ctor(params);
    VornDAutoSizeButtonTextScale(&*close_, 0.9, 0.9);
  }

  void show(const Mode& mode) override {
    pyramidBattleManagerSingle::show(mode);
    // Each background has a twin with the suffix "_Battle", which copies its visibility:
    // Image_Info_bg_self_Battle is shown exactly when Image_Info_bg_self is. The copy has to
    // follow the base call to pick up what that call changed.
    for (const char* ground : {"Image_Info_bg_other", "Image_Info_bg_self"})
      node().at(std::string(ground) + "_Battle").setVisible(node().at(ground).isVisible());
    node().at("Node_Is_Battle_0").setVisible(mode.isInWar);
    node().at("Node_Is_Not_Battle").setVisible(!mode.isInWar);
    changeFontColor(mode.isInWar, isMe_);
  }

  // Three colours cover all tones: green for InTeam, red for Fighting and Blocked, and grey for
  // the remaining ones.
  void setTone(Tone tone) override {
    state_->setTextColor(tone == Tone::InTeam                              ? Color{7, 97, 0}
                         : tone == Tone::Fighting || tone == Tone::Blocked ? Color{192, 80, 43}
                                                                           : Color{64, 65, 69});
  }

 private:
  // Light text is used only for another member's row during the war. The player's own row and all
  // rows outside the war get dark brown.
  void changeFontColor(bool inWar, bool isMe) {
    const Color color = inWar && !isMe ? Color{255, 251, 206} : Color{89, 51, 28};
    for (const char* label : {"Text_itemName", "Text_itemForce"})
      node().at<Text>(label).setTextColor(color);
  }
};

VIEW_OVERLAY(pyramidBattleManagerSingle);
