// Tells the player that a building can now train better troops.
#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/state/city/armyDesRead.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"
#include "engine/text/text.h"

// Being given its data uses up the announcement: initData fills in the picture and the name and
// also clears the building's saved entry. Calling initData a second time for the same panel is
// harmless, as the troop comes from the arguments and not from the table.
class zym_armyUnlockedView : public touchBaseView {
 public:
  // Takes the building and the troops.
  void initData(const Args& data) override {
    // data[0] is the building and data[1] the troop, in the order in which VornDShowArmyUnlockView
    // passes them.
    picture_->setFrame(armyDesRead::getIcon(data[1]));
    name_->setText(armyDesRead::getName(data[1]));
    Table waiting = VornDConfigGet(kWaiting, {.byUID = true}).table();
    // Only this building's entry is emptied; those of other buildings are written back as they
    // were.
    waiting.set(data[0].text(), {});  // shown only once
    VornDConfigSet(kWaiting, waiting, {.byUID = true});
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("army_unlocked"));
    glow_->run(repeatForever(rotateBy(12, 360)));
    node().at("Button_ok").onClick([this] {
      VornDPlaySound();
      closePanel();
    });
  }

 private:
  // The table that VornDSetArmyBuildingInQueue fills, so both keys have to change together.
  static constexpr const char* kWaiting = "Game:ArmyUnlockedView:armyIdList~table";

  Child<Node> glow_{this, "Image_glow"};
  Child<Image> picture_{this, "Image_army"};
  Child<Text> name_{this, "Text_name"};
};

VIEW_CLASS(zym_armyUnlockedView, .layout = "armyUnlockedView");
VIEW_SAMPLE(zym_armyUnlockedView, [] { return Args{101, 404}; });
