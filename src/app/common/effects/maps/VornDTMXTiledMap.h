// Ground made of square tiles in the three-quarter view: x runs to the lower right, y to the lower
// left. A map is read from res/<name>.json, even if it is requested as .tmx; its pictures are those
// of the current edition.
#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/gpu/program.h"
#include "engine/scene/node.h"

struct TileGrid {
  int columns = 0, rows = 0;
  std::vector<std::uint8_t> numbers;
  int at(int x, int y) const { return numbers[std::size_t(y * columns + x)]; }
  bool has(int x, int y) const { return x >= 0 && y >= 0 && x < columns && y < rows; }
};

class TileLayer : public Node {
 public:
  const char* kind() const override { return "TileLayer"; }

  // The number of the tile's picture; 0 is none.
  int tileAt(int x, int y) const { return grid_.has(x, y) ? grid_.at(x, y) : surround_; }
  const TileGrid& grid() const { return grid_; }
  // Surrounds the map with a border, `width` tiles wide, of the tile `number`.
  void setSurround(int number, int width);

  // Draws the tiles with these numbers a second time on top, with `program`. In addition to the
  // usual inputs it gets `vec4 u_tileSpace`: the layer's lower left corner in pixels, and the
  // points per pixel.
  void initFilterLayer(const std::vector<int>& tileIds, const Ref<ProgramState>& program);
  void setFilterBlendFunc(Blend blend) { filterBlend_ = blend; }
  void setFilterShown(bool isShown) { isFilterShown_ = isShown; }
  bool isFiltered(int number) const;

  void draw(Canvas& canvas) override;

 private:
  friend class VornDTMXTiledMap;
  struct Block {
    int x, y, width, height;
  };
  void gather(const Canvas& canvas, const Block& block);
  void addTile(int x, int y);
  Point corner(int x, int y) const;
  Color shadeAt(int x, int y) const;

  TileGrid grid_;
  Size tile_;
  Ref<Texture> texture_;
  std::shared_ptr<const TileGrid> shades_;  // the shade at each corner of a tile
  std::vector<Color> shadeColors_;
  bool isOpaque_ = false;
  int surround_ = 0, margin_ = 0;
  std::vector<bool> filtered_;  // whether a tile is drawn a second time, by its number
  Ref<ProgramState> filter_;
  Blend filterBlend_ = Blend::Normal;
  bool isFilterShown_ = true;
};

class VornDTMXTiledMap : public Node {
 public:
  // Returns null, and logs a line, when there is no such map.
  static Ref<VornDTMXTiledMap> create(std::string_view path);
  // Reads one layer of a map, without its pictures.
  static TileGrid readGrid(std::string_view path, std::string_view layer);
  const char* kind() const override { return "VornDTMXTiledMap"; }

  // The layer of that name, or null: "tile" is the ground, "road" lies on it.
  TileLayer* getLayer(std::string_view name) const;
  // The numbers in any layer of the file, even one that isn't drawn; null when there is no such
  // layer.
  const TileGrid* about(std::string_view name) const;
  int columns() const { return columns_; }
  int rows() const { return rows_; }
  // The position of the first tile's top corner in the map.
  Point origin() const { return {rows_ * tile_.width / 2, height()}; }

 private:
  void read(const Table& file);

  struct Named {
    Key name;
    TileGrid grid;
  };
  Size tile_;
  int columns_ = 0, rows_ = 0;
  std::vector<Named> grids_;
};
