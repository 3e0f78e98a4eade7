#include "engine/effects/pageTurn.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int kMostTiles = 255;       // tiles per side; vertex indices have 16 bits
constexpr double kWidestCurl = 0.25;  // the curl's radius, as a share of the page's width
constexpr double kMostSlant = M_PI / 4;

constexpr char kVertex[] =
    "in vec4 a_position; in vec2 a_texCoord;\n"
    "out vec2 place;\n"
    "void main() { place = a_texCoord; gl_Position = uTransform * a_position; }\n";
constexpr char kFragment[] =
    "in vec2 place;\n"
    "uniform vec4 u_color;\n"
    "void main() {\n"
    "  fragColor = texture(uTexture, place) * vec4(u_color.rgb * u_color.a, u_color.a);\n"
    "  if (fragColor.a == 0.0) discard;\n"
    "}\n";

Ref<Program> pageProgram() {
  constexpr std::string_view kName = "pageTurn";
  if (!Program::cached(kName)) Program::cache(kName, make<Program>(kName, kVertex, kFragment));
  return Program::cached(kName);
}

}  // namespace

PageTurn::PageTurn(Size size, int columns, int rows)
    : MeshNode(make<ProgramState>(pageProgram())),
      picture_(make<RenderTexture>(size.width, size.height)),
      columns_(std::clamp(columns, 1, kMostTiles)),
      rows_(std::clamp(rows, 1, kMostTiles)) {
  setSize(size);
  setCovering();
  setDepthTested(true);
  setCameraMask(0);
  // The page's nodes are in the scene, so that their actions run, but hidden: players see the
  // picture that `draw` makes of them.
  Node* backstage = add(make<Node>());
  backstage->setVisible(false);
  page_ = backstage->add(make<Node>());
  bend();
}

void PageTurn::setShape(double width, double slant) {
  curlWidth_ = std::clamp(width, 0.0, 1.0);
  slant_ = std::clamp(slant, 0.0, 1.0);
  bend();
}

void PageTurn::setProgress(double progress) {
  progress_ = std::clamp(progress, 0.0, 1.0);
  bend();
}

Action PageTurn::turn(double seconds) {
  return tween(seconds, 0, 1, [this](double progress) { setProgress(progress); });
}

// The page is wrapped halfway around a leaning cylinder, which moves from the right edge to the
// left one. On the way the cylinder becomes upright and thin, so that the page ends flat.
Vec3 PageTurn::curled(Point flat) const {
  const double rest = 1 - progress_, slant = slant_ * kMostSlant * rest;
  const double radius = std::max(curlWidth_ * kWidestCurl * width() * rest, 0.01);
  const Point across{std::cos(slant), -std::sin(slant)};
  const double beyond = (flat.x - width() * rest) * across.x + flat.y * across.y;
  if (beyond <= 0) return {flat.x, flat.y, 0};
  const double angle = std::min(beyond / radius, M_PI);
  const double reach = radius * std::sin(angle) - (beyond - radius * angle);
  const Point at = flat + across * (reach - beyond);
  return {at.x, at.y, radius * (1 - std::cos(angle))};
}

void PageTurn::bend() {
  Mesh grid{.dimensions = 3};
  for (int row = 0; row <= rows_; ++row) {
    for (int column = 0; column <= columns_; ++column) {
      const float u = float(column) / float(columns_), v = float(row) / float(rows_);
      const Vec3 at = curled({u * width(), v * height()});
      grid.positions.insert(grid.positions.end(), {float(at.x), float(at.y), float(at.z)});
      grid.texCoords.insert(grid.texCoords.end(), {u, v});
      if (row == rows_ || column == columns_) continue;
      const int here = row * (columns_ + 1) + column, above = here + columns_ + 1;
      for (int corner : {here, here + 1, above + 1, here, above + 1, above}) grid.addCorner(corner);
    }
  }
  updateData(std::move(grid));
}

void PageTurn::draw(Canvas& canvas) {
  picture_->clear();
  picture_->draw(*page_);
  setTexture(picture_->texture());
  MeshNode::draw(canvas);
}
