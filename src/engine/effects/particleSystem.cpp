/*
 * Simulates and draws particles from a description, which `load` takes from a file or from the
 * rules and `read` turns into a `Look`. While the node is on the stage, a timer calls `step`,
 * which moves the particles, removes the dead and lets `emit` add new ones. `draw` derives size,
 * colour and frame from each particle's age, so these aren't stored. A particle keeps its flight
 * apart from the node's place at its birth, and the follow mode decides how the two are joined.
 */
#include "engine/effects/particleSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/base/nameWords.h"
#include "engine/layout/layoutKind.h"
#include "engine/system/files.h"
#include "engine/system/json.h"

namespace {

// Seconds after which an endless effect stops if its node is to remove itself.
constexpr double kEndlessEnd = 1.5;
constexpr std::string_view kOldEnding = ".plist";

// "#ff800040" gives 255, 128, 0 and an opacity of 64. A text of another length, such as one
// without the opacity, gives the fallback.
Color colorOf(const Value& text, Color fallback) {
  const std::string hex = text.text();
  if (hex.size() != 9) return fallback;  // "#rrggbbaa"
  const unsigned long c = std::strtoul(hex.c_str() + 1, nullptr, 16);
  return {std::uint8_t(c >> 24), std::uint8_t(c >> 16), std::uint8_t(c >> 8), std::uint8_t(c)};
}

// The 0.5 rounds to the nearest whole number, as the cast alone would cut off the fraction.
Color mixed(Color a, Color b, double share) {
  auto mix = [share](int from, int to) { return std::uint8_t(from + (to - from) * share + 0.5); };
  return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

// Looks only at the part of the name after the last slash. The rules are read at the first call
// and kept from then on.
Table byRules(std::string_view name) {
  static const auto* rules = new Table(json::readFile("art/particles.json"));
  const NameWords words(name.substr(name.rfind('/') + 1));
  std::string look;
  // The loop doesn't stop at a match, so of several fitting patterns the last one decides.
  for (const auto& [found, patterns] : (*rules)["names"].table())
    if (words.fit(patterns.view())) look = found.text();
  return (*rules)["looks"][Key(look)].table();
}

}  // namespace

ParticleSystem::ParticleSystem() {
  static unsigned made = 0;
  // Multiplying the count by an odd number keeps the seeds of different nodes apart, even when the
  // product overflows.
  seed_ = ++made * 2654435761u;
}

Ref<ParticleSystem> ParticleSystem::load(std::string_view name) {
  // The ending goes first, so "et_flame1.plist" looks for "et_flame1.json". A file takes
  // precedence over the rules.
  if (name.ends_with(kOldEnding)) name.remove_suffix(kOldEnding.size());
  if (name.empty()) return nullptr;
  const std::string file = std::string(name) + ".json";
  const Table description = files::exists(file) ? json::readFile(file) : byRules(name);
  if (description.isEmpty()) return nullptr;
  Ref<ParticleSystem> system = make<ParticleSystem>();
  system->read(description);
  return system;
}

void ParticleSystem::read(const Table& d) {
  // A single number means no spread, and a pair is value and spread: 5 is always 5, while 5 and 2
  // give values from 3 to 7.
  auto range = [&](const char* name, Range fallback) {
    const Value v = d[name];
    return v.isNumber()  ? Range{v.num(), 0}
           : v.isTable() ? Range{v[1].num(), v[2].num()}
                         : fallback;
  };
  look_.life = range("life", look_.life);
  look_.angle = range("angle", look_.angle);
  look_.speed = range("speed", look_.speed);
  look_.startSize = range("size", look_.startSize);
  // Falls back to the size just read, so this must come after `startSize`.
  look_.endSize = range("endSize", look_.startSize);
  look_.spin = range("spin", look_.spin);
  look_.areaX.spread = d["area"][1].num();
  look_.areaY.spread = d["area"][2].num();
  look_.gravity = {d["gravity"][1].num(), d["gravity"][2].num()};
  look_.duration = d["duration"].num(-1);
  look_.startColor = colorOf(d["color"], {});
  // Without an end colour, particles keep their colour and fade to transparent.
  look_.endColor =
      colorOf(d["endColor"], {look_.startColor.r, look_.startColor.g, look_.startColor.b, 0});
  total_ = d["total"].integer(50);
  // Only an explicit false changes the blend; a missing field leaves it as it is.
  if (Value blends = d["isAdditive"]; blends.isBool() && !blends.isTrue()) blend_ = Blend::Normal;
  std::vector<std::string> names;
  for (const Value& frame : d["frames"].table().values()) names.push_back(frame.text());
  setFrames(names, d["framesPerSecond"].num(10));
}

// Names without a picture are skipped. If none is left, `draw` shows nothing, though the particles
// still live.
void ParticleSystem::setFrames(const std::vector<std::string>& names, double perSecond) {
  frames_.clear();
  for (const std::string& name : names)
    if (Ref<SpriteFrame> frame = spriteFrame(name)) frames_.push_back(frame);
  framesPerSecond_ = perSecond;
}

// ---- life

void ParticleSystem::onEnter() {
  timer_ = every(0, [this](double seconds) { step(seconds); });
}

// The particles stay in place and go on when the node enters again.
void ParticleSystem::onExit() { cancel(timer_); }

void ParticleSystem::restart() {
  particles_.clear();
  elapsed_ = owed_ = 0;
  isEmitting_ = true;
}

// A linear congruential generator. It drops the lowest 8 bits, which vary least, and the result
// stays below 1, so `emit` can multiply it by the number of frames to get a valid index.
double ParticleSystem::random() {
  seed_ = seed_ * 1664525u + 1013904223u;
  return double(seed_ >> 8) / double(1u << 24);
}

// The position of the node in the space of its particles.
Point ParticleSystem::place() const {
  // Grouped particles live in the node's own space and need no place of birth.
  if (follow_ == Follow::Grouped) return {};
  return follow_ == Follow::Free ? toWorld(Point{}) : toParent()(Point{});
}

void ParticleSystem::emit() {
  // Angles are in degrees, anticlockwise from the right, so 90 is straight up.
  const double angle = pick(look_.angle) * M_PI / 180, speed = pick(look_.speed);
  Particle p;
  p.at = {pick(look_.areaX), pick(look_.areaY)};
  p.speed = {std::cos(angle) * speed, std::sin(angle) * speed};
  p.born = place();
  p.age = 0;
  // `draw` divides by the lifetime, so it must not be 0.
  p.life = std::max(0.01, pick(look_.life));
  p.startSize = std::max(0.0, pick(look_.startSize));
  p.endSize = std::max(0.0, pick(look_.endSize));
  // Particles that don't spin stay upright; the others start at a random angle.
  p.turn = look_.spin.value != 0 || look_.spin.spread != 0 ? random() * 360 : 0;
  p.spin = pick(look_.spin);
  p.frame = frames_.empty() ? 0 : int(random() * double(frames_.size()));
  particles_.push_back(p);
}

void ParticleSystem::step(double seconds) {
  for (Particle& p : particles_) {
    p.age += seconds;
    p.speed = p.speed + look_.gravity * seconds;
    p.at = p.at + p.speed * seconds;
    p.turn += p.spin * seconds;
  }
  std::erase_if(particles_, [](const Particle& p) { return p.age >= p.life; });

  elapsed_ += seconds;
  // An endless effect would never let the node remove itself, so it gets an end here.
  const double duration = look_.duration < 0 && removesItself_ ? kEndlessEnd : look_.duration;
  if (duration >= 0 && elapsed_ >= duration) isEmitting_ = false;
  if (isEmitting_) {
    // `total_` particles are born in a particle's average lifetime.
    owed_ += seconds * total_ / std::max(0.01, look_.life.value);
    // Fractions carry over between frames. With a total of 50 and a life of 2 seconds, 25 are due
    // per second: at 60 frames per second that is about 0.42 per frame, so the first is born in
    // the third frame and 0.25 remains. The debt shrinks even when the effect is full; otherwise
    // it would pile up and be paid in a burst.
    for (; owed_ >= 1; owed_ -= 1)
      if (count() < total_) emit();
  }
  // Must stay last, since leaving the parent may destroy the node.
  if (!isEmitting_ && particles_.empty() && removesItself_) removeFromParent();
}

void ParticleSystem::draw(Canvas& canvas) {
  if (frames_.empty() || particles_.empty()) return;
  canvas.setBlend(blend_);
  canvas.setProgram(program_.get());
  static std::vector<Vertex> vertices;
  const Texture* texture = nullptr;
  vertices.clear();
  // One call draws with one texture, so the quads collected so far go out before the texture
  // changes and once more at the end.
  auto flush = [&] {
    if (!vertices.empty())
      canvas.quads(const_cast<Texture*>(texture), vertices.data(), int(vertices.size()));
    vertices.clear();
  };
  const Transform back = follow_ == Follow::Free ? toWorld().inverse() : toParent().inverse();
  for (const Particle& p : particles_) {
    // Frame 2 at an age of 0.5 seconds and 10 frames per second gives 7, which among 4 frames is
    // number 3.
    const int turn = p.frame + int(p.age * framesPerSecond_);
    const SpriteFrame& frame = *frames_[std::size_t(turn) % frames_.size()];
    if (frame.texture.get() != texture) flush();
    texture = frame.texture.get();
    const double share = p.age / p.life, size = p.startSize + (p.endSize - p.startSize) * share;
    // Only the place of birth is converted back, to cancel the node's movement since then; `p.at`
    // is an offset along the node's own axes.
    const Point middle = follow_ == Follow::Grouped ? p.at : p.at + back(p.born);
    // `x` and `y` are half the size times cosine and sine, from which the four turned corners
    // follow. At size 20 without a turn they are 10 and 0, and the first corner is (-10, -10).
    const double angle = p.turn * M_PI / 180, x = std::cos(angle) * size / 2,
                 y = std::sin(angle) * size / 2;
    const Color color = mixed(look_.startColor, look_.endColor, share);
    const double width = texture->width(), height = texture->height();
    auto add = [&](double dx, double dy, double u, double v) {
      vertices.push_back({float(middle.x + dx), float(middle.y + dy),
                          float((frame.area.x + u * frame.area.width) / width),
                          float((frame.area.y + v * frame.area.height) / height), color});
    };
    add(-x + y, -x - y, 0, 1);
    add(x + y, -x + y, 1, 1);
    add(x - y, x + y, 1, 0);
    add(-x - y, x - y, 0, 0);
  }
  flush();
}

// Copies the settings but neither particles nor seed, so the copy starts empty and moves
// differently.
void ParticleSystem::copyFrom(const Node& other) {
  Node::copyFrom(other);
  const ParticleSystem& o = static_cast<const ParticleSystem&>(other);
  look_ = o.look_;
  frames_ = o.frames_;
  framesPerSecond_ = o.framesPerSecond_;
  program_ = o.program_;
  blend_ = o.blend_;
  follow_ = o.follow_;
  total_ = o.total_;
  removesItself_ = o.removesItself_;
}

// An unknown effect is reported, and an empty system takes its place, so the layout still gets its
// node. Its total of 0 lets no particle be born.
LAYOUT_KIND(ParticleSystem, "", [](LayoutLine& line) {
  Ref<ParticleSystem> system = ParticleSystem::load(line.word("file"));
  if (!system) line.report("there is no effect \"" + line.word("file") + "\"");
  return system ? system : make<ParticleSystem>();
});
