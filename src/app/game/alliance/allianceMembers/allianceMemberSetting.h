// A member of an alliance, and what the player can do with them.
#pragma once

#include <optional>

#include "app/common/panels/touchBaseView.h"
#include "app/game/alliance/allianceMembers/allianceSettingIcon.h"
#include "engine/pictures/sprite.h"

class allianceMemberSetting : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // {the member's record, whether they are in the player's alliance, the post of a member of
  // another alliance}
  void initData(const Args& args) override;

 protected:
  // ---- differences between the editions
  virtual void initUI() {}
  virtual void initPortait() {}
  virtual void setIconPos() {}
  // Shows or hides the button that offers the throne to the member.
  virtual void showKing(bool isOffered);
  virtual Node& famousCity() { return node().at("CCS_allianceSettingIcon_famousCity"); }
  virtual void offerFamousCity();
  virtual void playRankChange(bool isPromoted);

  Value uid() const { return tableSingleData.getProperty("uid"); }
  std::string nickName() const { return tableSingleData.getProperty("nickName").text(); }
  std::vector<Node*> shownIcons(bool isFirstGroup);

  Child<Sprite> crown_{this, "Sprite_title"};
  Child<Text> name_{this, "Text_name"};

 private:
  void refresh();
  void showPortrait(const Value& imageId);
  void createMenu();
  void fill(const char* group, const Table& operations, bool isFirstGroup);
  void onMemberUpdate();
  void askLord();
  void showLord(const Table& message);

  Member tableSingleData;
  bool isOwnAlliance = false;
  std::optional<int> officerType;  // the post of a member of another alliance
  int rank = 0;                    // the rank that was last shown
  bool isAskingLord_ = false;
};
