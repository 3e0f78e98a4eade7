/*
 * Computes positions for items in a line or grid and then writes them to nodes. The `calc…`
 * functions describe an axis as a `Line`, and `grid` or `spread` turns it into places; the
 * `align…` functions apply these in list order. `alignHFits` builds on `alignHGrids` and then
 * places the last row anew. Both change the caller's `Param`, so a reused one carries these values
 * along.
 */
#include "app/common/nodes/utilAlign.h"

#include <algorithm>
#include <cmath>

#include "engine/base/log.h"
#include "engine/base/value.h"
#include "engine/scene/arrangement.h"
#include "engine/scene/node.h"

void arrangeAnew(Node& group) { group.setArrangement(group.arrangement()); }

namespace {

using namespace utilAlign;

struct Line {
  double item, total;
  std::optional<double> margin;
  double begin;  // including the offset
  int count;
};

// The positions of the line's items, `step` apart, counted from the line's lower end or, with
// `isFromEnd`, from its upper end.
Places spread(const Line& line, double margin, double step, bool isFromEnd) {
  Places places;
  for (int i = 0; i < line.count; ++i) {
    // The middle of item `i`, measured from the near end. Subtracting it from the total mirrors
    // the line, so item 0 comes last.
    double inside = margin + line.item / 2 + i * step;
    places.push_back(line.begin + (isFromEnd ? line.total - inside : inside));
  }
  return places;
}

Places grid(const Line& line, bool isFromEnd) {
  // Room left over by the items. For three items of 20 in 100 it is 40: without a margin this
  // makes four gaps of 10, ends included, and places 20, 50 and 80. A margin of 5 leaves two gaps
  // of 15, and places 15, 50 and 85. Items that don't fit get a negative gap and overlap.
  double free = line.total - line.count * line.item;
  double gap = 0;
  if (!line.margin) {
    gap = free / (line.count + 1);
  } else if (line.count > 1) {
    gap = (free - 2 * *line.margin) / (line.count - 1);
  }
  return spread(line, line.margin.value_or(gap), line.item + gap, isFromEnd);
}

void print(const char* who, const Param& p, const Places& places) {
  std::string text = "utilAlign." + std::string(who) + " totalWidth=" + numberText(p.totalWidth) +
                     " itemWidth=" + numberText(p.itemWidth) + " numx=" + std::to_string(p.numx) +
                     ":";
  for (double place : places) text += " " + numberText(place);
  logNote(text);
}

void setX(const Nodes& nodes, const Places& places) {
  // Stops at the shorter list, so surplus nodes keep their position.
  for (std::size_t i = 0; i < std::min(nodes.size(), places.size()); ++i) nodes[i]->setX(places[i]);
}

void setY(const Nodes& nodes, const Places& places) {
  for (std::size_t i = 0; i < std::min(nodes.size(), places.size()); ++i) nodes[i]->setY(places[i]);
}

}  // namespace

Places utilAlign::calcHGrid(const Param& p) {
  if (p.directionx != Direction::LEFT && p.directionx != Direction::RIGHT) return {};
  Places places = grid({p.itemWidth, p.totalWidth, p.marginx, p.beginx + p.offsetx, p.numx},
                       p.directionx == Direction::RIGHT);
  if (p.directionx == Direction::LEFT) print("calcHGrid", p, places);
  return places;
}

Places utilAlign::calcHFit(const Param& p) {
  if (p.numx < 1 || (p.directionx != Direction::LEFT && p.directionx != Direction::RIGHT))
    return {};
  // The cells fill the width between the margins, so `itemWidth` plays no part here.
  double margin = p.marginx.value_or(0), cell = (p.totalWidth - 2 * margin) / p.numx;
  return spread({cell, p.totalWidth, margin, p.beginx + p.offsetx, p.numx}, margin, cell,
                p.directionx == Direction::RIGHT);
}

Places utilAlign::calcVGrid(const Param& p) {
  if (p.directiony != Direction::DOWN && p.directiony != Direction::UP) return {};
  return grid({p.itemHeight, p.totalHeight, p.marginy, p.beginy + p.offsety, p.numy},
              p.directiony == Direction::UP);
}

void utilAlign::alignHGrid(const Nodes& nodes, const Param& param) {
  setX(nodes, calcHGrid(param));
}
void utilAlign::alignHFit(const Nodes& nodes, const Param& param) { setX(nodes, calcHFit(param)); }
void utilAlign::alignVGrid(const Nodes& nodes, const Param& param) {
  setY(nodes, calcVGrid(param));
}
void utilAlign::alignVFit(const Nodes& nodes, const Param& param) { alignVGrid(nodes, param); }

GridPlaces utilAlign::calcHGrids(Param& p) {
  if (p.numx < 1) return {};
  // Rounds up: 7 items in rows of 3 need 3 rows.
  p.numy = (p.totalNum + p.numx - 1) / p.numx;
  // With `marginy` set, `calcVGrid` turns this height back into gaps of exactly `paddingy`.
  // Without it, the same room is also spread above and below: three rows with padding 5 get four
  // gaps of 2.5.
  p.totalHeight =
      p.numy * p.itemHeight + 2 * p.marginy.value_or(0) + std::max(0, p.numy - 1) * p.paddingy;
  return {calcHGrid(p), calcVGrid(p)};
}

void utilAlign::alignHGrids(const Nodes& nodes, Param& param) {
  GridPlaces places = calcHGrids(param);
  print("alignHGrids", param, places.x);
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    std::size_t row = places.x.empty() ? 0 : i / places.x.size();
    if (row >= places.y.size()) return;
    nodes[i]->setPosition(places.x[i % places.x.size()], places.y[row]);
  }
}

void utilAlign::alignHFits(const Nodes& nodes, Param& param) {
  alignHGrids(nodes, param);
  int rest = param.numx < 1 ? 0 : param.totalNum % param.numx;
  if (rest == 0) return;
  // With 7 items in rows of 3, one is left over and `first` is 6. Only its x is set again, across
  // the full width; its y stays as `alignHGrids` set it.
  std::size_t first = param.totalNum - rest;
  param.numx = rest;
  Places places = calcHFit(param);
  print("alignHFits", param, places);
  if (nodes.size() > first) setX(Nodes(nodes.begin() + first, nodes.end()), places);
}
