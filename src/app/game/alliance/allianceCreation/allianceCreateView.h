// The form in which a player founds an alliance. It checks the texts while the player types.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/state/base/request.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

class allianceSeleteLanguageNode;

// The protected part is what a derived form can adapt or use; the checks and the founding itself
// stay private.
class allianceCreateView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onCloseByReturnBtn() override;
  Tab tabMain() override;

 protected:
  // Chooses the layout by the height of the display if the caller names none.
  Ref<Node> makeNode(const ViewTarget& target) override;

  // ---- differences of the second edition
  virtual void initCfg() {}
  // The form switches its button only through this method, so an override can add a condition of
  // its own.
  virtual void enableCreate(bool isEnabled) { create_->setEnabled(isEnabled); }
  virtual void OnInputSlogan();

  void updateCreateBtnTouchEnable();
  void showHint(Text& line, const std::string& text, Color color);
  void showLettersLeft(Text& line, int count);
  // Tells what showCoolDown() found when it last ran; it doesn't compare the times again.
  bool isCoolingDown() const { return coolDown_->isVisible(); }

  Color errLabelColor_{114, 114, 114};  // the colour of a line without an error
  Color errorColor_{255, 0, 0};
  Child<TextField> slogan_{this, "TextField_slogan"};
  Child<Text> sloganHint_{this, "Text_sloganHint"};
  Child<Button> create_{this, "Button_create"};
  Child<Text> cost_{this, "Text_gold"};

 private:
  void bindFields();
  void bindButtons();

  // ---- the text fields
  void OnInputName();
  void OnInputNickName();
  // Shows the error at the name if isName is true, otherwise at the abbreviation.
  void updateErr(std::string_view error, bool isName);

  // ---- founding
  void updateCreateBtn();
  void btnClickCallBack();
  void createAlliance();
  void createSuccess(const std::string& name);
  void allianceInputErr(std::string_view error);

  // ---- the pause after the player dissolved an alliance
  Tab tabCreateCdTime();
  // A point in system time, in seconds, not a duration.
  double coolDownEnd() const;
  void showCoolDown();
  void onTip();

  // ---- language and flag
  void onSelectLanguage();
  void onComfirmLanguage(int languageId);
  void showLanguages(bool areShown);
  void onFlagChange();
  void onComfirmFlag(int flagId, int colorId);
  void refreshFlagNode();

  Child<TextField> name_{this, "TextField_name"};
  Child<TextField> abbr_{this, "TextField_abbr"};
  Child<Text> nameHint_{this, "Text_nameHint"};
  Child<Text> abbrHint_{this, "Text_abbrHint"};
  Child<Node> coolDown_{this, "Node_coolDown"};
  Child<Text> coolDownTime_{this, "Text_coolDown"};
  Child<Text> language_{this, "Text_language"};
  Child<Node> arrow_{this, "Image_arrow_FLIP"};
  Child<Node> flag_{this, "Node_flag"};
  // Set in the constructor before the first call of onComfirmLanguage(), which uses it.
  Handle<allianceSeleteLanguageNode> languages_;

  int languageID_ = 0;
  // Replaced by a random choice in the constructor.
  int flagId_ = 1, colorId_ = 1;
  // Kept after sending, so that onCloseByReturnBtn() can tell whether an answer is still due.
  Request founding_;
};
