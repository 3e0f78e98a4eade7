// A player on a card: portrait, name, power and castle over a flag that shows their rank or state.
#pragma once

#include "app/constdef/edition.h"
#include "app/facade/players/memberRow.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class allianceMemberSingle : public memberRow {
 public:
  void ctor(const Args& params) override;
  // Shows a player found in the kingdom, with their kingdom in place of their language.
  void initSearchData(const Value& record, const Table& otherData = {});
  // `callback` replaces everything else that a tap does.
  void setMailCallback(Fn<void()> callback);
  void dark();
  void unDark();
  void resetPanelPos();  // moves the card back to its place in the layout
  double getItemHeight() const { return touchArea_->height(); }

  // ---- the second edition draws the cards as signs that hang from each other
  virtual void setPanelTouchPosY(double) {}  // how far the card is raised above its place
  virtual void setLinkHide(bool /*isShown*/) {}
  virtual void setLinkFigure(bool /*isShown*/) {}

 protected:
  // ---- what differs in the second edition
  virtual void initCfg() {}
  struct Flags {
    const char *gray = "common_alliance_txt07.png", *noAlliance = "common_alliance_txt08.png",
               *own = "common_alliance_txt09.png", *officer = "common_alliance_txt07.png";
  } flags_;
  virtual void showAway(bool isAway);
  virtual void addLeaderEffect(bool isLeader);
  void refresh() override;
  void showName() override;
  bool isLeader() const;

  Child<Node> touchArea_{this, "Panel_touch"};
  Point panelPlace_;  // the card's position in the layout
  Child<Text> officerName_{this, "Text_officerName"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> power_{this, "Text_power"};
  Child<Text> lastTime_{this, "Text_lastTime"};
  Child<Node> online_{this, "Text_online"};

 private:
  void showPlayer();
  void showMember();
  void showCastle();
  void showStatus();
  void showOfficer();
  void showLastLine(const std::string& text, double width);
  void tint(Color color);

  Child<Image> flag_{this, "Image_flg"};
  Child<Sprite> crown_{this, "Sprite_crown"};
  Child<Sprite> castle_{this, "Sprite_castle"};
  Child<Image> portrait_{this, "Image_portrait"};
  Child<Node> status_{this, "node_status"};
  Child<Node> officer_{this, gzym() ? "Button_3" : "Button_officer"};
};
