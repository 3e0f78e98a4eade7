// Dismisses soldiers or traps for good, from the camp or from the hospital.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/dismissal.h"
#include "app/state/city/armyCtrl.h"

class dissolveSoldiersView : public touchBaseView {
 public:
  // `data`: {id, num}, the kind and how many of it there are.
  void initData(const Args& data) override {
    tableWounded_ = data[0].table();
    slider_->initData(
        {.maxValue = tableWounded_["num"].num(), .editBoxData = {.color = editBoxColor()}});
  }

  void setTitle(const std::string& text) { showTitle(*this, text); }

 protected:
  void ctor(const Args&) override {
    setTitle(i18n("common_text_812"));
    dismiss_->setTitle(i18n("common_text_326"));
    bindClick(*dismiss_, [this] {
      if (!mayDismiss()) {
        VornDShowMsgBox(i18n("common_text_2564"), i18n("common_text_204"));
        return closePanel();
      }
      VornDShowMsgBox(i18n("common_text_405"), i18n("common_text_054"), {},
                      onYes(own([this] { dismiss(); })), {.align = Align::Center});
    });
    slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_dismissslider");
    slider_->setSliderCallBack([this](double count) {
      dismissCount_ = count;
      dismiss_->setEnabled(count > 0);
      if (gzym()) dismiss_->setTitleColor(count > 0 ? Color{255, 255, 255} : Color{200, 200, 200});
    });
  }

  virtual bool mayDismiss() const { return true; }
  virtual Color editBoxColor() const {
    return gzym() ? Color{255, 230, 100} : Color{175, 175, 175};
  }
  virtual int kind() const { return gArmyOpType::normal; }

  Table tableWounded_;

 private:
  void dismiss() {
    const int id = tableWounded_["id"].integer();
    if (dismissCount_ > 0) module<armyCtrl>().fireArmyReq(id, dismissCount_, kind());
    closePanel();
  }

  Child<Button> dismiss_{this, "btnDismiss"};
  Handle<commonSlider> slider_ = {};
  double dismissCount_ = 0;
};

class hospitalDismissView : public dissolveSoldiersView {
 protected:
  bool mayDismiss() const override { return canDismiss(tableWounded_["id"]); }
  Color editBoxColor() const override { return {175, 175, 175}; }
  int kind() const override { return gArmyOpType::wounded; }
};

VIEW_CLASS(hospitalDismissView);
VIEW_OPERATION(hospitalDismissView, setTitle);
VIEW_SAMPLE(hospitalDismissView, [] { return Args{Table{{"id", 404}, {"num", 160}}}; });

VIEW_CLASS(dissolveSoldiersView, .layout = "hospitalDismissView");
VIEW_SAMPLE(dissolveSoldiersView, [] { return Args{Table{{"id", 404}, {"num", 2400}}}; });
