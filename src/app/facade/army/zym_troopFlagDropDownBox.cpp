// The drop-down box of the second edition. It can offer a recommended formation and let the player
// edit the others; it marks the chosen row, and its arrow turns when it opens.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/facade/army/troopFlagDropDownBox.h"

// Adds a recommended row above the rows of the base class. It has tag 0, while formations count
// from 1, so one number is enough for the handler and for setSelectOption. The layout may lack
// this row, hence the checks of recommend_.
class zym_troopFlagDropDownBox : public troopFlagDropDownBox {
 public:
  void initData(const Args& recommendAndEditor) override {
    const bool isRecommended = recommend_ && recommendAndEditor[0].isTrue();
    placeRows(isRecommended ? 1 : 0);
    const double height = template_->height();
    if (recommend_) {
      recommend_->setVisible(isRecommended);
      recommend_->setTag(0);
      // With a recommended row, 3 formations and an unlock row, rows_ is 5: this row starts at 4
      // heights, and formation 1 is centred below it at 3.5.
      recommend_->setY((rows_ - 1) * height);
    }
    // Comes after placeRows, which creates the rows and sets the tags that showEditor copies.
    if (recommendAndEditor[1].isTrue())
      for (const Ref<Node>& row : btns_) showEditor(*row);
    scroll_->setSize(scroll_->width(), rows_ * height + kFrame);
    initDropBox();
  }

  void setSelectOption(std::optional<int> index) override {
    troopFlagDropDownBox::setSelectOption(index);
    // An empty index equals neither 0 nor a tag, so clearing the selection unmarks all rows.
    if (recommend_) mark(*recommend_, "textRecommend", index == 0);
    for (const Ref<Node>& row : btns_) mark(*row, "textName", index == row->tag());
  }

 protected:
  Color formatColor() const override { return {255, 238, 187}; }

  void afterInitUi() override {
    turnArrow(false);
    // Hidden in the template before any row is cloned, so that only showEditor brings the icon up.
    template_->at("spriteIcon").setVisible(false);
    if (recommend_) setChildText(*recommend_, "textRecommend", i18n("accelerate_text_04"));
  }

  void initDropBox() override {
    // The base class creates box_, so the callbacks can only be set after this call.
    troopFlagDropDownBox::initDropBox();
    box_->setShrinkCallback([this] { turnArrow(false); });
    box_->setExpandCallback([this] { turnArrow(true); });
  }

 private:
  static constexpr double kFrame = 13;  // around the rows

  void turnArrow(bool isOpen) { arrow_->setRotation(isOpen ? 0 : VornDFIsRA() ? 90 : -90); }

  void showEditor(Node& row) {
    Node& icon = row.at("spriteIcon");
    icon.setTag(row.tag());
    icon.setVisible(true);
    bindClick(icon, [this, &icon] { onEditorClick(icon); });
  }

  void onEditorClick(Node& btn) {
    // The list shrinks before the handler runs, so that it isn't left open over whatever the
    // handler shows.
    box_->shrinkEx();
    optionEditorHandler_(btn.tag());
  }

  static void mark(Node& row, const char* name, bool isChosen) {
    row.at<Text>(name).setTextColor(isChosen ? Color{255, 236, 0} : Color{177, 177, 177});
    if (Node* selection = row.find("Image_select")) selection->setVisible(isChosen);
  }

  Child<Node> recommend_{this, "btnRecommend"};
};

VIEW_OVERLAY(troopFlagDropDownBox, .isPart = true);
