// A small button that says what it costs.
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/strings/numberText.h"
#include "engine/scene/view.h"
#include "engine/widgets/button.h"

class commonGoldSmallBtn : public View {
 public:
  // {title}; the second argument means nothing.
  void initData(const Table& data, const Value&) {
    title_->setText(data["title"].text());
    VornDAutoScaleLabel(title_.get(), node().width() - 24);
  }
  void setGoldText(const Value& text) { gold_->setText(thousandsText(text)); }

 private:
  Child<Text> title_{this, "Text_title"};
  Child<Text> gold_{this, "Text_gold"};
};

VIEW_CLASS(commonGoldSmallBtn);
VIEW_OPERATION(commonGoldSmallBtn, initData);
VIEW_OPERATION(commonGoldSmallBtn, setGoldText);
