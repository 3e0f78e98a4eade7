// Renames a formation. Errors in the new name are shown while it is typed.
#pragma once

#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

class troopFlagTeamsRename : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& data) override;  // the formation's number
  void updateView();                         // checks the entered name

 protected:
  troopFlagTeamsRename(const char* warning, const char* mark, const char* button, const char* field)
      : warning_(this, warning), mark_(this, mark), rename_(this, button), field_(this, field) {}

  struct Look {
    const char *right, *wrong;  // the mark's pictures
    Color rightColor, wrongColor;
  };
  virtual Look look() const;
  virtual void showPlaceholder();
  virtual void showLength(int length) {}
  virtual void setSendable(bool isValid) { rename_->setTouchEnabled(isValid); }

  static constexpr int kLimitCharCount = 3;
  Child<Text> warning_;
  Child<Node> mark_;
  Child<Button> rename_;
  Child<TextField> field_;
  std::optional<std::string> defaultName_;

 public:
  troopFlagTeamsRename()
      : troopFlagTeamsRename("textWarn", "spriteYesNo", "btnRename", "editboxRename") {}

 private:
  // Returns what is wrong with the name, or an empty string if it is valid.
  std::string errorOf(const std::string& name) const;
  void btnRenameClick();

  int troopID_ = 0;
  std::vector<std::string> txtTeamNames_;  // names that are already taken
  bool isValid_ = false;
};
