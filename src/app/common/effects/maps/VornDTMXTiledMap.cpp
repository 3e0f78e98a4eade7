/*
 * Loads a map from its JSON file and draws its layers as quads cut from one shared sheet of tiles.
 * The map keeps the numbers of all layers in the file, but makes child nodes only for the ground
 * and the road. On each draw a layer halves its area recursively, collects the visible tiles in
 * buffers that all layers share, and hands them to the canvas. Tiles chosen for a filter are
 * collected a second time and drawn afterwards with the filter's program.
 */
#include "app/common/effects/maps/VornDTMXTiledMap.h"

#include <algorithm>

#include "app/constdef/edition.h"
#include "engine/gpu/deviceTexture.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/json.h"

namespace {

// The sheet of tiles, `kColumns` in a row. The ground of each tile continues `kBorder` pixels
// beyond its sides.
constexpr int kColumns = 7, kSide = 256, kBorder = 8, kPitch = kSide + 2 * kBorder;

// May be null when there is no picture; the layers then draw nothing.
Ref<Texture> tileSheet() {
  Ref<Texture> sheet = SpriteFrames::get().texture(gzym() ? "tileMaps/World_png/zym.png"
                                                          : "tileMaps/World_png/kest.png");
  if (sheet) static_cast<DeviceTexture&>(*sheet).smoothWhenSmall();
  return sheet;
}

// The number that a digit stands for. The digits are 0 to 9, then A to Z, then a to z.
int numberOf(char digit) {
  // Relies on the order of ASCII: digits, then capitals, then small letters. 'A' gives 10, 'a' 36
  // and 'z' 61.
  if (digit <= '9') return digit - '0';
  return digit <= 'Z' ? digit - 'A' + 10 : digit - 'a' + 36;
}

// The rows must be equally long: `columns` is taken from the last one, and TileGrid::at() finds a
// number by `y * columns + x`.
TileGrid gridOf(const Table& rows) {
  TileGrid grid;
  for (const Value& row : rows.values()) {
    grid.columns = int(row.view().size());
    ++grid.rows;
    for (char digit : row.view()) grid.numbers.push_back(std::uint8_t(numberOf(digit)));
  }
  return grid;
}

// Skips the first character and reads three pairs of hexadecimal digits: "#ff8000" gives 255, 128,
// 0.
Color colorOf(std::string_view hex) {
  auto part = [&](std::size_t at) {
    return std::uint8_t(std::strtol(std::string(hex.substr(at, 2)).c_str(), nullptr, 16));
  };
  return {part(1), part(3), part(5)};
}

struct Quads {
  std::vector<Vertex> all, filtered;
  void clear() { all.clear(), filtered.clear(); }
};
// The quads of the layer that is being drawn; all layers share the memory.
Quads& quads() {
  // Clearing the vectors keeps their memory, so later draws seldom allocate. The contents are
  // valid only until the next layer is drawn.
  static auto* shared = new Quads;
  return *shared;
}

}  // namespace

// ---- one layer

void TileLayer::setSurround(int number, int width) {
  surround_ = number;
  margin_ = width;
}

// The 256 entries cover every value of a std::uint8_t, so a number from the grid can be looked up
// without a check. A null program turns the second drawing off.
void TileLayer::initFilterLayer(const std::vector<int>& tileIds, const Ref<ProgramState>& program) {
  filter_ = program;
  filtered_.assign(256, false);
  for (int id : tileIds)
    if (id > 0 && id < 256) filtered_[std::size_t(id)] = true;
}

bool TileLayer::isFiltered(int number) const {
  return !filtered_.empty() && filtered_[std::size_t(number)];
}

// The grid's corner (0, 0) is at the top, and y grows upwards in the node. With 4 columns, 3 rows
// and tiles of 100 x 50 the height is 175: (0, 0) lies at (150, 175), (4, 0) at (350, 75), (0, 3)
// at (0, 100) and (4, 3) at (200, 0).
Point TileLayer::corner(int x, int y) const {
  return {(x - y + grid_.rows) * tile_.width / 2, height() - (x + y) * tile_.height / 2};
}

// Takes a corner, not a tile. Corners beyond the grid of shades get the nearest shade in it, so
// the surrounding border continues the shading at the edge.
Color TileLayer::shadeAt(int x, int y) const {
  if (!shades_) return {};
  x = std::clamp(x, 0, shades_->columns - 1);
  y = std::clamp(y, 0, shades_->rows - 1);
  return shadeColors_[std::size_t(shades_->at(x, y))];
}

void TileLayer::addTile(int x, int y) {
  int number = tileAt(x, y);
  if (number == 0) return;
  // Numbers start at 1 and run along the rows of the sheet. Number 9 is the second picture of the
  // second row: 1 * 272 + 8 = 280 for both `left` and `top`.
  float left = float((number - 1) % kColumns * kPitch + kBorder),
        top = float((number - 1) / kColumns * kPitch + kBorder);
  float u = 1.f / float(texture_->width()), v = 1.f / float(texture_->height());
  std::vector<Vertex>& out = quads().all;
  // Bottom, right, top, left: the order goes around the tile, as the four vertices of a quad must.
  for (auto [i, j] : {Point{1, 1}, Point{1, 0}, Point{0, 0}, Point{0, 1}}) {
    Point at = corner(x + int(i), y + int(j));
    out.push_back({float(at.x), float(at.y), (left + float(i) * kSide) * u,
                   (top + float(j) * kSide) * v, shadeAt(x + int(i), y + int(j))});
  }
  // Copies the four vertices just added, so both drawings cover exactly the same place.
  if (filter_ && isFilterShown_ && isFiltered(number))
    quads().filtered.insert(quads().filtered.end(), out.end() - 4, out.end());
}

// Adds the tiles of a block, halving it repeatedly to skip the parts that aren't visible.
void TileLayer::gather(const Canvas& canvas, const Block& b) {
  // The block is a diamond on the screen, so these four corners give the rectangle around it.
  Point left = corner(b.x, b.y + b.height), right = corner(b.x + b.width, b.y),
        top = corner(b.x, b.y), bottom = corner(b.x + b.width, b.y + b.height);
  if (!canvas.sees({left.x, bottom.y, right.x - left.x, top.y - bottom.y})) return;
  if (b.width <= 2 && b.height <= 2) {
    for (int y = b.y; y < b.y + b.height; ++y)
      for (int x = b.x; x < b.x + b.width; ++x) addTile(x, y);
  } else if (b.width > b.height) {
    // The longer side has at least 3 tiles here, so both halves have some and the recursion ends.
    int half = b.width / 2;
    gather(canvas, {b.x, b.y, half, b.height});
    gather(canvas, {b.x + half, b.y, b.width - half, b.height});
  } else {
    int half = b.height / 2;
    gather(canvas, {b.x, b.y, b.width, half});
    gather(canvas, {b.x, b.y + half, b.width, b.height - half});
  }
}

void TileLayer::draw(Canvas& canvas) {
  if (!texture_) return;
  quads().clear();
  gather(canvas, {-margin_, -margin_, grid_.columns + 2 * margin_, grid_.rows + 2 * margin_});
  auto& [all, filtered] = quads();
  if (isOpaque_) {
    canvas.opaqueQuads(texture_.get(), all.data(), int(all.size()));
  } else {
    canvas.quads(texture_.get(), all.data(), int(all.size()));
  }
  if (filtered.empty()) return;
  static const Key kSpace("u_tileSpace");
  // Set anew on each draw, because the values change when the map is moved or zoomed. At a scale
  // of 2 the last two are 0.5.
  const Transform& t = canvas.transform();
  const float space[] = {float(t.tx), float(t.ty), float(1 / t.a), float(1 / t.d)};
  filter_->setVec4Array(kSpace, space, 1);
  canvas.setProgram(filter_.get());
  canvas.setBlend(filterBlend_);
  canvas.quads(texture_.get(), filtered.data(), int(filtered.size()));
}

// ---- the map

static Table fileOf(std::string_view path) {
  // Without a dot, rfind() returns npos and the whole path is kept.
  return json::readFile(std::string(path.substr(0, path.rfind('.'))) + ".json");
}

TileGrid VornDTMXTiledMap::readGrid(std::string_view path, std::string_view layer) {
  return gridOf(fileOf(path)["layers"][Key(layer)].table());
}

Ref<VornDTMXTiledMap> VornDTMXTiledMap::create(std::string_view path) {
  Table content = fileOf(path);
  if (content.isEmpty()) return nullptr;
  Ref<VornDTMXTiledMap> map = make<VornDTMXTiledMap>();
  map->read(content);
  return map;
}

// The lists in the file are indexed from 1. `grids_` must be filled before about() is used below.
void VornDTMXTiledMap::read(const Table& file) {
  columns_ = file["size"][1].integer();
  rows_ = file["size"][2].integer();
  tile_ = {file["tile"][1].num(), file["tile"][2].num()};
  // corner() depends on this height: it measures downwards from the top of the node.
  setSize((columns_ + rows_) * tile_.width / 2, (columns_ + rows_) * tile_.height / 2);
  for (const Table::Entry& e : file["layers"].table())
    grids_.push_back({e.key, gridOf(e.value.table())});

  std::vector<Color> colors;
  for (const Value& shade : file["shades"].table().values())
    colors.push_back(colorOf(shade.view()));
  // A file that lists `shades` needs a layer `shade` as well, whose numbers are indices into these
  // colors, counted from 0.
  auto shades = colors.empty() ? nullptr : std::make_shared<TileGrid>(*about("shade"));
  Ref<Texture> sheet = tileSheet();
  // The ground is added before the road, which lies on it. A layer that the file lacks is skipped.
  for (const char* name : {"tile", "road"}) {
    const TileGrid* grid = about(name);
    if (!grid) continue;
    Ref<TileLayer> layer = make<TileLayer>();
    layer->setName(name);
    layer->setSize(size());
    layer->grid_ = *grid;
    layer->tile_ = tile_;
    layer->texture_ = sheet;
    layer->isOpaque_ = std::string_view(name) == "tile";
    // Without `shades_`, the road's vertices keep the default color.
    if (layer->isOpaque_) layer->shades_ = shades;
    layer->shadeColors_ = colors;
    addChild(layer);
  }
}

TileLayer* VornDTMXTiledMap::getLayer(std::string_view name) const {
  return dynamic_cast<TileLayer*>(child(name));
}

// The pointer leads into `grids_`, so it is valid only as long as the map lives.
const TileGrid* VornDTMXTiledMap::about(std::string_view name) const {
  for (const Named& n : grids_)
    if (n.name == Key(name)) return &n.grid;
  return nullptr;
}
