// What kind of alliance the player looks for: its language, whether it has room, and whether the
// player must meet its requirements.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/facade/players/languageCells.h"
#include "engine/widgets/scrollView.h"

class allianceOptionsView : public basePanel {
 public:
  void ctor(const Args& params) override;

 private:
  // Adds a section with that heading below the existing ones, and returns its node.
  Node& addSection(double height, std::string_view title);
  void addLanguages();
  // Adds two check boxes, of which the player chooses one. Calls `chosen` with true for the second
  // box, and with false for the first.
  void addChoice(std::string_view title, std::string_view first, std::string_view second,
                 Fn<void(bool isSecond)> chosen);
  void clear();

  Child<ScrollView> list_{this, "Top_Size_ScrollView_language"};
  double filled_ = 0;  // height used so far, from the top
  LanguageCells languages_;
  std::vector<CheckBox*> boxes_;

  int language_ = 0;  // gLanguage
  bool isFullMember_ = false;
  bool isAllianceClaim_ = true;
};
