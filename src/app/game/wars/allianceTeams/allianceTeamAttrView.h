// Where the player sets up ten teams, each with two heroes and an army. Shows what a team adds,
// saves it for the alliance, and shares it in the alliance's chat.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/screenTimers.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/game/wars/allianceTeams/allianceTeamAttrSelectNode.h"
#include "app/game/wars/allianceTeams/allianceTeamAttrSwitchNode.h"
#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"
#include "engine/widgets/checkBox.h"

class allianceTeamAttrView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& data) override;
  void adaptDevice();

 private:
  static constexpr int kSlots = 2, kAdditions = 3;

  // ---- the current page
  void switchPage(int pageNum);
  void onArmyChosen(int armyType);
  void showPage();
  void showPageName();
  void showOtherMembersButton();
  TeamPage stored() const;
  TeamPage currentPage() const;  // the team on the screen, as it is saved and shared
  Table currentHeroes() const;
  bool isInfoChanged() const;
  bool isCfgValid() const;
  void checkBtnState();

  // ---- saving and sharing
  void save();
  Tab tabSave();
  void saveAnswered();
  void coolDown();  // called every second
  void share();
  void sendShare(const TeamPage& page);
  void openOtherMembers();

  // ---- heroes
  void initHeroList();
  void showHeroes();
  void onClickedHero(int slot);
  void onHeroSelected(int slot, int heroId);

  // ---- the team's bonuses
  void calAttrAdditionValues();
  void refreshSkillDes();
  void showBreakdown(const std::string& text) const;
  // Whether two additions count as the same: a recalculated one may differ slightly from the saved
  // one.
  static bool isSameAddition(const Value& a, const Value& b);

  int curSelectedTeamId_ = 1;
  std::array<int, kSlots> selectedHeroList_{};  // ids; 0 is a free place
  int curSelectedArmyType_ = 0;                 // gArmyType; 0 is none
  bool curShowFlag_ = true;
  Table curArmyAdds_;    // attack, defence and life, per mille
  Table curHeroIdList_;  // the best first; the first two are recommended

  bool waitingMessage_ = false;  // waiting for the answer to a save
  int cding_ = 0;                // seconds until the player can save again
  TimerId timeHandle_ = 0;

  Child<Text> pageName_{this, "Text_top_team_title"};
  Child<Button> otherMembers_{this, "Button_other_member"};
  Child<Button> save_{this, "Button_save"}, share_{this, "Button_share"};
  Child<Image> portrait_{this, "Center_Image_army"};
  Child<CheckBox> shown_{this, "CheckBox_check"};
  Child<Node> waiting_{this, "Node_waiting"}, unsaved_{this, "Text_bottom"};
  std::array<Handle<rewardHeroItem>, kSlots> heroItems_;
  Handle<allianceTeamAttrSwitchNode> pages_;
  Handle<allianceTeamAttrSelectNode> armies_;
};
