// What the watch tower's screens say of a march: who sends it, what it comes for, and where it
// goes.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/world/marchQueue.h"
#include "engine/text/text.h"

struct MarchAim {
  enum Form { None, Single, Rally, Escort };
  const char* text = nullptr;  // a text's key; null for kinds that the tower has no word for
  bool isFriendly = false;
  Form form = None;        // which countdowns a row shows
  bool isHelpBar = false;  // the countdown has the look of help
  bool canGoBack = false;  // the player may send the army home
};
MarchAim aimOf(const MarchQueue& march);
Color aimColor(bool isFriendly);

bool isFromOwnAlliance(const MarchQueue& march);

// An army that no player sends: its name and its picture. Empty for players.
struct ArmySender {
  std::string name;
  const char* head = nullptr;
};
ArmySender nobodysArmy(const MarchQueue& march);
// A player with the tag of his alliance.
std::string senderName(const Table& from);

// "X 397, Y 440", with question marks for a place that the tower doesn't tell.
std::string placeText(const Value& x, const Value& y);
// A text that leads somewhere grows under the finger. The second call replaces what a tap does.
void makeLink(Text& text, Fn<void()> tapped);
void showLink(Text& text, const std::string& words, Color line, double width);
// In the colours of the running edition.
void showLink(Text& text, const std::string& words);
// Shows the place on the world map and closes all screens.
void goToPlace(const Value& x, const Value& y, KingdomId kingdomId = {});

// The notice in the place of a value that the tower tells from that level on.
std::string neededLevelText(int level);
