// A row for an alliance that has a relation with the player's alliance, or for an invitation. Its
// button ends the relation, or accepts or withdraws the invitation.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class allianceRelationSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  // {{aInfo, type, inviteType "send" or "recv" for an invitation}}
  void initData(const Args& args) override;

 protected:
  enum Action { Remove, Cancel, Accept };
  virtual void updateBtn(Action action);

  Child<Text> name_{this, "Text_name"};
  Child<Button> button_{this, "Button_ok"};

 private:
  Action action() const;
  void act();
  void showAlliance();

  Value record_;
};
