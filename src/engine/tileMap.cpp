/*
 * Reads a tile map by searching the text of a TMX file for element and attribute names, without
 * building a tree. `create` hands the text to `read`, which takes the sizes from the map element
 * and calls `addLayer` for each layer; that turns the CSV into ids and sprites placed by
 * `middleOf`. A layer keeps ids and sprites in two lists with the same index, row by row from the
 * top, on which lookups and filters rely.
 */
#include "engine/tileMap.h"

#include <algorithm>
#include <charconv>

#include "engine/files.h"
#include "engine/log.h"

namespace {

// What stands in an attribute of the element that begins there, "" without it.
std::string_view attribute(std::string_view element, std::string_view name) {
  // The leading space keeps "width" from being found inside "tilewidth".
  std::string start = " " + std::string(name) + "=\"";
  // Cut at the end of the tag, so that an attribute of a nested element isn't taken for one of
  // this element.
  element = element.substr(0, element.find('>'));
  std::size_t at = element.find(start);
  if (at == element.npos) return {};
  element.remove_prefix(at + start.size());
  return element.substr(0, element.find('"'));
}

int number(std::string_view text) {
  int value = 0;
  // Reading stops at the first character that isn't part of the number, so "12,7" gives 12.
  // Without a number, or with one too large for an int, the value stays 0.
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

// The rest of the text from the next element of that name on, or "".
std::string_view nextElement(std::string_view text, std::string_view name) {
  std::size_t at = text.find("<" + std::string(name) + " ");
  return at == text.npos ? std::string_view() : text.substr(at);
}

}  // namespace

// ---- layers

int TileLayer::tileAt(int column, int row) const {
  std::size_t place = std::size_t(row) * std::size_t(columns_) + std::size_t(column);
  // The column is checked by itself: with 10 columns, column 10 of row 0 would otherwise give the
  // first tile of row 1.
  bool isInside = column >= 0 && column < columns_ && row >= 0 && place < ids_.size();
  return isInside ? ids_[place] : 0;
}

void TileLayer::initFilterLayer(const std::vector<int>& tileIds, const Ref<ProgramState>& program) {
  // Only the last call's choice counts, so the tiles of an earlier one lose their program first.
  for (Sprite* tile : filtered_) tile->setProgram(nullptr);
  filtered_.clear();
  for (std::size_t i = 0; i < ids_.size(); ++i) {
    if (!tiles_[i] || std::ranges::find(tileIds, ids_[i]) == tileIds.end()) continue;
    tiles_[i]->setProgram(program);
    filtered_.push_back(tiles_[i]);
  }
}

void TileLayer::setFilterBlendFunc(Blend blend) {
  for (Sprite* tile : filtered_) tile->setBlend(blend);
}

// ---- the map

Ref<TileMap> TileMap::create(std::string_view file) {
  Ref<TileMap> map = make<TileMap>();
  if (std::optional<std::string> text = files::read(file)) {
    map->read(file, *text);
  } else {
    logNote("there is no tile map " + std::string(file));
  }
  return map;
}

TileLayer* TileMap::getLayer(std::string_view name) const {
  return dynamic_cast<TileLayer*>(child(name));
}

void TileMap::read(std::string_view file, const std::string& text) {
  std::string_view map = nextElement(text, "map");
  columns_ = number(attribute(map, "width"));
  rows_ = number(attribute(map, "height"));
  tileSize_ = {double(number(attribute(map, "tilewidth"))),
               double(number(attribute(map, "tileheight")))};
  isIsometric_ = attribute(map, "orientation") == "isometric";
  if (columns_ <= 0 || rows_ <= 0 || tileSize_.width <= 0 || tileSize_.height <= 0)
    return logWarning("the tile map " + std::string(file) + " has no size");
  // A diamond map of 4 by 2 tiles, each 64 by 32, is 3 tiles across and 3 up: 192 by 96.
  double across = isIsometric_ ? (columns_ + rows_) / 2.0 : columns_;
  double up = isIsometric_ ? (columns_ + rows_) / 2.0 : rows_;
  setSize(across * tileSize_.width, up * tileSize_.height);

  std::string tileset(attribute(nextElement(map, "tileset"), "name"));
  // `substr(1)` steps past the "<" of this layer; otherwise the search would find the same one
  // forever.
  for (std::string_view rest = nextElement(map, "layer"); !rest.empty();
       rest = nextElement(rest.substr(1), "layer")) {
    std::string_view data = nextElement(rest, "data");
    data.remove_prefix(std::min(data.find('>') + 1, data.size()));
    addLayer(attribute(rest, "name"), data.substr(0, data.find('<')), tileset);
  }
}

void TileMap::addLayer(std::string_view name, std::string_view csv, const std::string& tileset) {
  TileLayer* layer = add(make<TileLayer>());
  layer->setName(name);
  layer->setSize(size());
  layer->columns_ = columns_;
  while (int(layer->ids_.size()) < columns_ * rows_) {
    std::size_t digits = csv.find_first_of("0123456789");
    if (digits == csv.npos) break;
    csv.remove_prefix(digits);
    int id = number(csv), place = int(layer->ids_.size());
    // Drops the rest of this number, whose digits would otherwise be read again as further ids.
    csv.remove_prefix(std::min(csv.find(','), csv.size()));
    layer->ids_.push_back(id);
    // Empty places get an entry too, which keeps both lists in step.
    layer->tiles_.push_back(nullptr);
    if (id == 0) continue;
    Sprite* tile = layer->add(make<Sprite>(tileset + "_" + std::to_string(id) + ".png"));
    tile->setPosition(middleOf(place % columns_, place / columns_));
    tile->setScale(tileSize_.width / tile->width(), tileSize_.height / tile->height());
    layer->tiles_.back() = tile;
  }
}

Point TileMap::middleOf(int column, int row) const {
  double w = tileSize_.width, h = tileSize_.height;
  // Adding `rows_` moves the left corner of the diamond to x = 0. In a map of 4 by 2 tiles of 64
  // by 32, tile (0, 0) is at (64, 80) and tile (0, 1) at (32, 64).
  if (isIsometric_) return {(column - row + rows_) * w / 2, height() - (column + row + 1) * h / 2};
  return {(column + 0.5) * w, height() - (row + 0.5) * h};
}
