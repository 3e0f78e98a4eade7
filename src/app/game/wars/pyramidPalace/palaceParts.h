// What the screens of the honour palace share: its records, the champion's card, and the texts that
// honoured players leave behind.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"
#include "engine/base/record.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

// An alliance of a past season.
struct PalaceTeam : Record {
  RECORD(PalaceTeam)
  FIELD(int, realRank)  // 1 to 16
  FIELD(long long, nAid)
  FIELD(int, nKid)
  FIELD(std::string, abbr)
  FIELD(std::string, aName)
  FIELD(int, flag)
  FIELD(int, allianceColour)
};

struct PalacePlayer : Record {
  RECORD(PalacePlayer)
  FIELD(long long, uid)
  FIELD(std::string, nickName)
  FIELD(int, imageId)
  FIELD(std::string, avatar)
  FIELD(double, combat)  // power
  FIELD(int, cheerNum)   // only for star players
};

// Scales a part of the screen down if the screen is shorter than 1136 points. `full` is the screen
// height at which its scale would be 1. Returns the scale.
double fitPalace(Node& part, double full = 1136);

std::string kingdomText(int kid);                   // "K:7"
void showSeason(const Node& parent, int seasonNo);  // "S3"

// Shows the alliance's flag, name and kingdom on the champion's card.
void showChampion(const Node& card, const PalaceTeam& team, const char* nameLabel);

// Shows the player's head on `Image_playerHead` and the name on `Text_player`.
void showPlayer(const Node& parent, const PalacePlayer& player);

// A text that leaders write for their team, or star players for themselves, once per season. Uses
// the screen's nodes `Text_Profile`, `editbox_rename` and `Button_Edit`.
class palaceProfile {
 public:
  // `send` is called with the text after the player has answered yes to `question`.
  palaceProfile(View& screen, const char* question, Fn<void(const std::string&)> send);
  // `profile` is the text, or nothing before it is written. `isOwn`: the player may write it.
  void show(const Value& profile, bool isOwn);

 private:
  Text* text_;
  TextField* field_;
  Button* edit_;
};
