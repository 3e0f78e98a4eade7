// The second edition's box for renaming a formation. It counts the letters, and checks the name as
// soon as the box opens.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/game/army/troopFlag/troopFlagTeamsRename.h"

// Passes its own node names to the base class, which keeps the rules for names and the saving.
class zym_troopFlagTeamsRename : public troopFlagTeamsRename {
 public:
  zym_troopFlagTeamsRename()
      : troopFlagTeamsRename("Text_warn", "Image_yesno", "Button_rename", "TextField_rename") {}

  void ctor(const Args& params) override {
    // Runs first because the lines below build on it, for example by giving the button a different
    // title.
    troopFlagTeamsRename::ctor(params);
    VornDAutoFitLabel(node().at<Text>("Text_tip_1"), 155, 39)
        ->setAutoFitString(i18n("common_text_257"));
    rename_->setTitle(i18n("common_text_363"));
    bindClick(node().at("Button_cancel"), [this] { closePanel(); });
    field_->setAlign(Align(VornDFLabelR()));
    // Runs the check on any edit event, while the base class's handler reacts to Changed alone.
    field_->onEdit([this](EditEvent) { updateView(); });
    // Shows "0/3" in this order in right-to-left languages, too.
    node().at<Text>("Text_Input").setDirectionMark(TextDirectionMark::None);
    // The limit is a fixed text, and showLength fills the node for the number before it: two
    // letters give "2/3".
    setChildText(node(), "Text_Input", "/" + std::to_string(kLimitCharCount));
    showLength(0);
  }

  void initData(const Args& data) override {
    troopFlagTeamsRename::initData(data);
    // Needs the base class's initData first. The mark, the message and the button then match the
    // field before the player types.
    updateView();
  }

 protected:
  Look look() const override {
    return {
        "zym_common_gouxuan_gou.png", "zym_common_gouxuan_cha.png", {170, 170, 170}, {255, 25, 25}};
  }

  void showPlaceholder() override {
    field_->setPlaceholder(defaultName_.value_or(i18n("lordskill_text_14")));
  }

  void showLength(int length) override {
    setChildText(node(), "Text_Input_1", std::to_string(length));
  }

  // Disables the button as a whole, where the base class just turns off its touches, and greys the
  // title to show it.
  void setSendable(bool isValid) override {
    rename_->setEnabled(isValid);
    rename_->setTitleColor(isValid ? Color{255, 255, 255} : Color{200, 200, 200});
  }
};

VIEW_OVERLAY(troopFlagTeamsRename, .height = 960);
