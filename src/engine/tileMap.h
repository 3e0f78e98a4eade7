// A map made of square or diamond tiles, from a TMX file whose layers are written as CSV:
//
//   Ref<TileMap> map = TileMap::create("tileMaps/WorldMapCG.tmx");
//   map->getLayer("tile")->tileAt(3, 5);
//
// A tile's picture is "<name of its tileset>_<id>.png". A file that is missing gives a map without
// tiles.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/sprite.h"

class TileLayer : public Node {
 public:
  const char* kind() const override { return "TileLayer"; }

  // The tile's id, from the upper left; 0 where there is none.
  int tileAt(int column, int row) const;
  // Draws the tiles with these ids by a program of their own.
  void initFilterLayer(const std::vector<int>& tileIds, const Ref<ProgramState>& program);
  void setFilterBlendFunc(Blend blend);
  const std::vector<Sprite*>& filtered() const { return filtered_; }

 private:
  friend class TileMap;
  std::vector<int> ids_;
  std::vector<Sprite*> tiles_;  // beside `ids_`, null where there is none
  std::vector<Sprite*> filtered_;
  int columns_ = 0;
};

class TileMap : public Node {
 public:
  static Ref<TileMap> create(std::string_view file);
  const char* kind() const override { return "TileMap"; }

  int columns() const { return columns_; }
  int rows() const { return rows_; }
  Size tileSize() const { return tileSize_; }
  TileLayer* getLayer(std::string_view name) const;

 private:
  void read(std::string_view file, const std::string& text);
  void addLayer(std::string_view name, std::string_view csv, const std::string& tileset);
  // The middle of a tile.
  Point middleOf(int column, int row) const;

  int columns_ = 0, rows_ = 0;
  Size tileSize_;
  bool isIsometric_ = false;
};
