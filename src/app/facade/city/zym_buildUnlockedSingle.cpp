#include "app/common/panels/basePanel.h"
#include "app/state/overall/publicRead.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

// The badge of a building that the player can build from now on.
class zym_buildUnlockedSingle : public basePanel {
 public:
  void initData(const Args& data) override {  // the building's id
    icon_->setFrame(publicRead::getIcon(data[0]));
    name_->setText(publicRead::getName(data[0]));
  }

 protected:
  void ctor(const Args&) override { notAddToManager = true; }

 private:
  Child<Image> icon_{this, "Image_build"};
  Child<Text> name_{this, "Text_name"};
};

VIEW_CLASS(zym_buildUnlockedSingle);
VIEW_SAMPLE(zym_buildUnlockedSingle, [] { return Args{104}; });
