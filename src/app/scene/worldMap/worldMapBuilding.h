// One player's city as the world map shows it, for previews: the castle over its name.
#pragma once

#include "app/constdef/ids.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class worldMapBuilding : public Node {
 public:
  worldMapBuilding();
  const char* kind() const override { return "worldMapBuilding"; }

  // {isSafe, playerID, cityLevel, leagueFlag, leagueID, nameBox, castleSkin, official}
  void initCityData(const Table& data);
  // Takes the same fields, but only those that change. {castleSkin, castleRuneEffect} adds a castle
  // effect.
  void updateCityData(const Table& data);

  // The parts are public so that each can join a drawing group.
  Ref<Sprite> citySkin1Image;
  Ref<Image> image_nameBgSkin;
  Ref<Text> image_name;
  Ref<Text> image_level;
  Ref<Sprite> image_crown;  // the king's crown; null for everybody else

 private:
  void showCastle();
  void showName();
  void showRune(DressId dressId);

  Table data_;
  Ref<Sprite> rune_;  // a castle effect around the city
};
