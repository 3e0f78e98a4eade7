// A player in a row: head, name, power and castle. Depending on the list, it also shows the
// officer's post, when the player was last online, or their language.
#pragma once

#include "app/facade/players/memberRow.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class allianceNewMemberSingle : public memberRow {
 public:
  void ctor(const Args& params) override;
  // {rank, record, alliance's id, officer's post}
  void initData(const Args& args) override;
  // For the leader's row, which has no background of its own.
  void hideBg() { background_->setVisible(false); }
  void ownFlagOffset();

 protected:
  void refresh() override;
  virtual void showHead(bool isGray);

 private:
  void writeName(bool isAway);
  void showPower(bool isShown);
  void showCastle();
  void showLastSeen();
  void showLanguage();

  Child<Image> background_{this, "Image_Item_Bg"};
  Child<Node> head_{this, "Node_Head"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> post_{this, "Text_officerName"};
  Child<Text> power_{this, "Text_power"};
  Child<Node> powerIcon_{this, "Image_1"};
  Child<Sprite> castle_{this, "Sprite_castle"};
  Child<Text> castleLv_{this, "Text_castleLv"};
  Child<Text> online_{this, "Text_online"};
  Child<Text> lastTime_{this, "Text_lastTime"};
  Child<Node> state_{this, "Text_state"};
  Child<Text> language_{this, "Text_Language"};
  Child<Node> owner_{this, "Sprite_owner"};
};
