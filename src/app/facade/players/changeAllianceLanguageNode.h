// Lets officers choose the alliance's language. Each choice takes effect immediately.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/facade/players/languageCells.h"
#include "engine/widgets/scrollView.h"

class changeAllianceLanguageNode : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  double getSingleH() const { return size_->height(); }

 private:
  void showSpoken();

  Child<Node> size_{this, "Panel_size"};
  Child<ScrollView> list_{this, "ScrollView_language"};
  LanguageCells languages_;
  int orders_ = 0;  // requests without an answer yet
};
