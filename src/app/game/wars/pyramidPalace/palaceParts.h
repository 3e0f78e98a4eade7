// What the screens of the honour palace share: its records, the champion's card, and the words that
// those who are honoured leave behind.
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
  FIELD(int, cheerNum)   // of star players alone
};

// Scales a part of the screen with the screen's height, from 1 at 1136 points; `full` is the height
// by which lower screens are measured. Gives the scale.
double fitPalace(Node& part, double full = 1136);

std::string kingdomText(int kid);                   // "K:7"
void showSeason(const Node& parent, int seasonNo);  // "S3"

// The alliance's flag, name and kingdom on the champion's card.
void showChampion(const Node& card, const PalaceTeam& team, const char* nameLabel);

// The player's head on `Image_playerHead`, the name on `Text_player`.
void showPlayer(const Node& parent, const PalacePlayer& player);

// A text that a leader writes for the team, or a star player for himself, once for each season. It
// stands on the screen's nodes `Text_Profile`, `editbox_rename` and `Button_Edit`.
class palaceProfile {
 public:
  // `send` hears what was written, after the player has said yes to the question.
  palaceProfile(View& screen, const char* question, Fn<void(const std::string&)> send);
  // What is written, nothing before; `isOwn`: the player may write it.
  void show(const Value& profile, bool isOwn);

 private:
  Text* text_;
  TextField* field_;
  Button* edit_;
};
