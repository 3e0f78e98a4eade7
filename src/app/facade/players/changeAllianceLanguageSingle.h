// A language with a check box.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"
#include "engine/widgets/checkBox.h"

class changeAllianceLanguageSingle : public basePanel {
 public:
  using Handler = Fn<void(changeAllianceLanguageSingle& cell, int languageId)>;

  void ctor(const Args& params) override;
  void initData(const Args& languageId) override;
  // Checks or clears the box. A checked box takes no touches, because only the choice of another
  // language can clear it.
  void setCheck(bool isChosen);
  int language() const { return languageID_; }
  void setHandle(Handler chosen) { handler_ = std::move(chosen); }

 private:
  void choose();

  Child<Text> name_{this, "Text_language"};
  Child<CheckBox> box_{this, "CheckBox_language"};
  int languageID_ = 0;  // gLanguage
  Handler handler_;
};
