/*
 * Draws a block of soldiers, or of copies of one beast's picture, as textured rectangles worked
 * out anew at each draw. The constructor fixes the number and places of the figures. begin() and
 * setAlive() just store times, from which picture() and place() derive the frame and the
 * rectangle. The node holds pictures only while it is on stage. All rectangles go out in one call
 * with one texture, so the frames of a group have to lie on the same texture.
 */
#include "app/facade/battle/soldierFigures.h"

#include <algorithm>
#include <cmath>

#include "app/constdef/player/armyDef.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/pictures/spriteFrames.h"

namespace {

constexpr const char* kSheet = "art/battle/soldiers";
// Parts of the pictures' names, for walking, striking and falling.
constexpr const char* kActs[] = {"yd", "gj", "sw"};
// Time per picture of walking and striking, length of a fall, and how long its last picture stays
// afterwards.
constexpr double kPictureTime = 0.09, kFallTime = 0.6, kLieTime = 0.8;
constexpr double kFeet = 7;  // height of the feet above the bottom of the picture
constexpr int kRow = 4;
constexpr double kBeastSide = 84, kHop = 7, kHopTime = 0.4;

bool isLarge(int type) {
  using namespace gArmyType;
  return type == cavalry || type == cavalryArrow || type == charists || type == siegeVehicles;
}

Size spaceOf(int type) { return isLarge(type) ? Size{46, 32} : Size{31, 22}; }

}  // namespace

soldierFigures::soldierFigures(int type, int count, double rotation, std::string beast)
    : type_(type >= gArmyType::infantryDf && type <= gArmyType::siegeVehicles
                ? type
                : gArmyType::infantryDf),
      beast_(std::move(beast)),
      alive_(count) {
  // Reads beast_, as the parameter has been moved from.
  const Size space = beast_.empty() ? spaceOf(type_) : Size{kBeastSide * 0.7, kBeastSide / 2};
  const int rows = (count + kRow - 1) / kRow;
  for (int i = 0; i < count; ++i) {
    // Six figures make a row of four and a row of two. Rows are centred on their own number, then
    // moved a quarter of a space left or right in turn, so that they don't stand in straight
    // columns. A single row isn't moved.
    const int row = i / kRow, inRow = std::min(count - row * kRow, kRow);
    const double shift = row % 2 ? space.width * 0.25 : -space.width * 0.25;
    // i * 5 % 8 runs through eight different values before it repeats: the first delays are 0,
    // 0.30 and 0.12, so neighbours are out of step.
    figures_.push_back({{(i % kRow - (inRow - 1) / 2.0) * space.width + (rows > 1 ? shift : 0),
                         ((rows - 1) / 2.0 - row) * space.height},
                        (i * 5 % 8) * 0.06});
  }
  look(rotation);
}

// 900 soldiers give 30 / 3 = 10 figures, or 8 of a large type. A single soldier still gives 1, and
// only 0 or less gives none.
int soldierFigures::countFor(int type, double soldiers) {
  const int most = isLarge(type) ? 8 : 12;
  return soldiers <= 0 ? 0 : std::clamp(int(std::sqrt(soldiers) / 3), 1, most);
}

bool soldierFigures::isShooting(int type) {
  using namespace gArmyType;
  return type == cavalryArrow || type == archer || type == crossbow ||
         (type >= siegeVehicles && type <= tower);
}

// Turns the soldiers. There are no pictures of soldiers facing right; those facing left are
// mirrored.
void soldierFigures::look(double rotation) {
  // Brings any angle into 0 to 360, with 360 itself left out: -90 becomes 270, and 450 becomes 90.
  rotation_ = std::fmod(std::fmod(rotation, 360) + 360, 360);
  isFlipped_ = rotation_ > 0 && rotation_ < 180;
  // Off stage the sheet may not be loaded; onEnter() finds the pictures later.
  if (isOnStage()) findPictures();
}

void soldierFigures::onEnter() {
  SpriteFrames::get().loadSheet(kSheet);
  findPictures();
}

void soldierFigures::onExit() {
  // Lets go of the frames before their sheet is unloaded.
  pictures_ = {};
  SpriteFrames::get().unloadSheet(kSheet);
}

void soldierFigures::findPictures() {
  // Folds both sides onto 0 to 180, then rounds to steps of 45: 200 becomes 160 and uses the
  // pictures for 180.
  const double fromUp = rotation_ > 180 ? 360 - rotation_ : rotation_;
  const std::string angle = std::to_string(int(std::lround(fromUp / 45)) * 45);
  const std::string image = worldMapDefine::getSoliderImageNameByType(type_);
  for (std::size_t act = 0; act < pictures_.size(); ++act)
    for (std::size_t i = 0; i < kPictures; ++i)
      pictures_[act][i] = spriteFrame(image + "_" + kActs[act] + "_" + angle + "_0" +
                                      std::to_string(i + 1) + ".png");
  if (beast_.empty()) return;
  // The one picture fills all acts, so picture() needs no special case for beasts.
  for (auto& act : pictures_) act.fill(spriteFrame(beast_));
}

void soldierFigures::begin(Act act) {
  act_ = act;
  since_ = scheduler().time();
}

// With six figures and a count of 4, the first two fall. One that has fallen before keeps its
// time, so repeated calls don't restart its fall. Without `isSeen` the time is minus infinity,
// which picture() treats as long over.
void soldierFigures::setAlive(int count, bool isSeen) {
  count = std::clamp(count, 0, int(figures_.size()));
  // Figures fall in the order in which they are drawn.
  for (int i = 0; i < int(figures_.size()); ++i) {
    double& fellAt = figures_[std::size_t(i)].fellAt;
    const bool isAlive = i >= int(figures_.size()) - count;
    if (isAlive)
      fellAt = kNever;
    else if (fellAt == kNever)
      fellAt = isSeen ? scheduler().time() : -kNever;
  }
  alive_ = count;
}

const SpriteFrame* soldierFigures::picture(const Figure& figure, double now) const {
  if (figure.fellAt < kNever) {
    const double time = now - figure.fellAt;
    if (time > kFallTime + kLieTime) return nullptr;
    // Halfway through the fall this is picture 4 of 0 to 7. The limit holds the last picture while
    // the figure lies there.
    const int place = std::min(int(time / kFallTime * kPictures), kPictures - 1);
    return pictures_[2][std::size_t(place)].get();
  }
  const double time = now - since_;
  // The delay applies to walking alone; a blow starts at the same moment for the whole group.
  const int place = int((time + (act_ == Act::Walk ? figure.delay : 0)) / kPictureTime);
  switch (act_) {
    case Act::Walk:
      return pictures_[0][std::size_t(place % kPictures)].get();
    case Act::Strike:
      if (place < kPictures) return pictures_[1][std::size_t(place)].get();
      // After its eight pictures a blow ends in the standing picture, which is the first one of
      // walking.
      break;
    default:
      break;
  }
  return pictures_[0][0].get();
}

Rect soldierFigures::place(const Figure& figure, const SpriteFrame& frame, double now) const {
  if (beast_.empty())
    return {figure.at.x - frame.size.width / 2, figure.at.y - kFeet, frame.size.width,
            frame.size.height};
  // Half a sine wave lasts kHopTime; the absolute value taken below turns each half into a hop
  // upwards.
  const double hop =
      act_ == Act::Stand ? 0 : std::sin((now - since_ + figure.delay) / kHopTime * M_PI);
  const double tall =
      figure.fellAt < kNever ? std::max(0.0, 1 - (now - figure.fellAt) / kFallTime) : 1;
  return {figure.at.x - kBeastSide / 2, figure.at.y - kFeet + kHop * std::abs(hop), kBeastSide,
          kBeastSide * tall};
}

void soldierFigures::draw(Canvas& canvas) {
  const double now = scheduler().time();
  Texture* texture = nullptr;
  vertices_.clear();
  for (const Figure& figure : figures_) {
    const SpriteFrame* frame = picture(figure, now);
    if (!frame || !frame->texture) continue;
    texture = frame->texture.get();
    const float across = 1.f / float(texture->width()), down = 1.f / float(texture->height());
    // u and v are the left and right edges in the texture; swapping them mirrors the figure
    // without moving it.
    float u = float(frame->area.x) * across, v = float(frame->area.right()) * across;
    if (isFlipped_) std::swap(u, v);
    // Rows of a texture count downwards, while y in the scene grows upwards. The larger value,
    // area.top(), therefore belongs to the figure's lower edge.
    const float top = float(frame->area.y) * down, bottom = float(frame->area.top()) * down;
    const Rect at = place(figure, *frame, now);
    const float left = float(at.x), low = float(at.y);
    const float right = float(at.right()), high = float(at.top());
    vertices_.push_back({left, low, u, bottom, {}});
    vertices_.push_back({right, low, v, bottom, {}});
    vertices_.push_back({right, high, v, top, {}});
    vertices_.push_back({left, high, u, top, {}});
  }
  if (texture) canvas.quads(texture, vertices_.data(), int(vertices_.size()));
}
