// The card over what the player has selected on the map, with the possible actions below.
#pragma once

#include "app/scene/worldMap/worldMapActions.h"
#include "app/scene/worldMap/worldMapMarches.h"
#include "engine/text/text.h"

class worldMapTip : public View {
 public:
  void showThing(const MapThing& thing);
  void showTile(int x, int y, std::string_view about, bool canBuild);
  // With `isHideMenu` the card has no buttons below it.
  void showMarch(const MarchQueue& march, bool isHideMenu);
  void hide();
  bool isShown() const { return node().isVisible(); }
  // Also returns false while the card's place is beyond the side of the screen.
  bool isInView() const { return isShown() && card_->isVisible(); }

  // How far above its place the card is, and how far below it the buttons are, in points of the
  // map.
  double top() const { return top_; }
  double bottom() const { return bottom_; }
  // Moves the card to its place on the screen, but never above `highest`, even if it then covers a
  // tall thing.
  void place(Point onScreen, double zoom, double highest);

 private:
  void setTexts(std::string_view name, std::string_view about, std::string_view place);
  void addAction(const char* name, const char* icon, Fn<void()> run);
  void showWork(const MapThing& thing);

  Child<Text> name_{this, "Text_name"};
  Child<Text> about_{this, "Text_about"};
  Child<Text> place_{this, "Text_place"};
  Child<Node> card_{this, "Node_card"};
  Child<Node> actions_{this, "Node_actions"};
  double top_ = 0, bottom_ = 0;
  TimerId following_ = 0;  // follows the march or the work that is shown
};

// "X:388 Y:402", as players write it in the chat.
std::string placeText(int x, int y);
