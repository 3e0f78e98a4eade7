// What the watch tower's screens say about a march: who sends it, what it comes for, and where it
// goes.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/world/marchQueue.h"
#include "engine/text/text.h"

struct MarchAim {
  enum Form { None, Single, Rally, Escort };
  const char* text = nullptr;  // text key; null for kinds without a name
  bool isFriendly = false;
  Form form = None;        // which countdowns a row shows
  bool isHelpBar = false;  // the countdown looks like that of a march that brings help
  bool canGoBack = false;  // the player may send the army home
};
MarchAim aimOf(const MarchQueue& march);
Color aimColor(bool isFriendly);

bool isFromOwnAlliance(const MarchQueue& march);

// The name and picture of an army that wasn't sent by a player. Empty for players' armies.
struct ArmySender {
  std::string name;
  const char* head = nullptr;
};
ArmySender nobodysArmy(const MarchQueue& march);
// A player's name with the tag of their alliance.
std::string senderName(const Table& from);

// "X 397, Y 440", with question marks for a place that the tower doesn't reveal.
std::string placeText(const Value& x, const Value& y);
// Makes the text a link, which grows while it is pressed. A second call replaces the action.
void makeLink(Text& text, Fn<void()> tapped);
void showLink(Text& text, const std::string& words, Color line, double width);
// Shows a link in the colours of the current edition.
void showLink(Text& text, const std::string& words);
// Shows the place on the world map and closes all screens.
void goToPlace(const Value& x, const Value& y, KingdomId kingdomId = {});

// The room for the title of a button that ignores marches.
constexpr Size kIgnoreTitle{200, 65};

// Returns the text in place of a value that the tower reveals only from `level` on.
std::string neededLevelText(int level);
