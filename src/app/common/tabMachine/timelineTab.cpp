// Moves nodes by keyframes written as text, or along a curve through given points.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/base/error.h"
#include "engine/scene/node.h"

namespace {

// Timelines convert radians with this rounded value of pi.
constexpr double kPi = 3.1415;

// Ties a key of the timeline text to a property of the node. The keys "r" and "d" both set the
// rotation, in degrees and in radians: d=3.1415 turns the node to 180 degrees. If a keyframe has
// both, "d" wins, because apply() goes through the table in order.
struct Attribute {
  const char* key;
  double (*get)(const Node&);
  void (*set)(Node&, double);
};
constexpr Attribute kAttributes[] = {
    {"x", [](const Node& n) { return n.x(); }, [](Node& n, double v) { n.setX(v); }},
    {"y", [](const Node& n) { return n.y(); }, [](Node& n, double v) { n.setY(v); }},
    {"s", [](const Node& n) { return n.scale(); }, [](Node& n, double v) { n.setScale(v); }},
    {"sx", [](const Node& n) { return n.scaleX(); }, [](Node& n, double v) { n.setScaleX(v); }},
    {"sy", [](const Node& n) { return n.scaleY(); }, [](Node& n, double v) { n.setScaleY(v); }},
    {"r", [](const Node& n) { return n.rotation(); }, [](Node& n, double v) { n.setRotation(v); }},
    {"d", [](const Node& n) { return n.rotation() * kPi / 180; },
     [](Node& n, double v) { n.setRotation(v * 180 / kPi); }},
    {"a", [](const Node& n) { return n.opacity(); }, [](Node& n, double v) { n.setOpacity(v); }},
};
constexpr int kAttributeCount = int(std::size(kAttributes));

// The part of the timeline that leads to one keyframe.
struct Segment {
  // The goal is either a value to reach or a change to add; if both are given, the value to reach
  // wins. The start is read from the node when the segment begins.
  struct Target {
    std::optional<double> to, by;
    double start = 0;
  };
  double end = 0;  // seconds from the beginning of the timeline
  double duration = 0;
  Target attributes[kAttributeCount];
  std::optional<double> red, green, blue;
  Color startColor;
  Curve curve = nullptr;
  std::string event;

  // Tests whether the three channels were given, not their values, so a channel of 0 counts. With
  // one missing, the color isn't touched.
  bool hasColor() const { return red && green && blue; }
};

// Leaves out empty parts: "a||b|" gives "a" and "b".
std::vector<std::string> split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  while (!text.empty()) {
    std::size_t end = std::min(text.find(separator), text.size());
    if (end > 0) parts.emplace_back(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return parts;
}

// A plain key sets the value to reach, and one with a plus sign the change, as in "+x". Other
// keys, among them "t", match nothing here and are ignored.
void setEntry(Segment& segment, const std::string& key, double value) {
  for (int i = 0; i < kAttributeCount; ++i) {
    if (key == kAttributes[i].key) segment.attributes[i].to = value;
    if (key == std::string("+") + kAttributes[i].key) segment.attributes[i].by = value;
  }
  if (key == "cr") segment.red = value;
  if (key == "cg") segment.green = value;
  if (key == "cb") segment.blue = value;
}

// Keyframes are separated by "|" and their entries by ",", as in "t=0.5,x=100|t=2,+y=30,e=hit". An
// entry without "=" or a keyframe without a numeric time throws, while other values that should be
// numbers and aren't are skipped.
std::vector<Segment> parse(const std::string& text) {
  std::vector<Segment> segments;
  double before = 0;
  for (const std::string& part : split(text, '|')) {
    Segment segment;
    bool hasTime = false;
    for (const std::string& entry : split(part, ',')) {
      std::size_t equals = entry.find('=');
      if (equals == entry.npos) throw Error("timeline: '" + entry + "' has no value");
      std::string key = entry.substr(0, equals), value = entry.substr(equals + 1);
      if (key == "curve") {
        segment.curve = curve::byName(value);
      } else if (key == "e") {
        segment.event = value;
      } else if (std::optional<double> number = parseNumber(value)) {
        if (key == "t") segment.end = *number;
        hasTime |= key == "t";
        setEntry(segment, key, *number);
      }
    }
    if (!hasTime) throw Error("timeline: '" + part + "' has no time");
    // Times count from the beginning of the timeline, so t=0.5 followed by t=2 gives the second
    // segment 1.5 seconds.
    segment.duration = segment.end - std::exchange(before, segment.end);
    segments.push_back(std::move(segment));
  }
  return segments;
}

// Goes through s1, s2 and s3 once per keyframe: s1 moves on to the next segment or ends the flow,
// s2 notes where the node stands and then updates it, and s3 leads back to s1. The clock elapsed_
// isn't reset in between, so what a frame overshoots counts for the next segment. With keyframes
// at 0.5 and 1 and updates of 0.3, the first ends at 0.6, and the next update, at 0.9, finds the
// second 80% done.
class TimelineFlow : public Context {
 public:
  TimelineFlow(Weak<Node> node, std::string text, Table eParam)
      : node_(std::move(node)), text_(std::move(text)), eParam_(std::move(eParam)) {}

 private:
  Tab steps() override {
    static const Tab tab{{"s1", &TimelineFlow::s1},
                         {"s2", &TimelineFlow::s2},
                         {"s2_update", &TimelineFlow::update},
                         {"s3", &TimelineFlow::s3}};
    return tab;
  }
  void s1() {
    if (++at_ == 0) {
      if (g_t::debug) setNickName("timeline");
      segments_ = parse(text_);
    }
    if (at_ >= int(segments_.size())) thenStop();
  }
  void s2() {
    const Node* node = node_.get();
    // Without a node the next update ends the flow.
    if (!node) return;
    // There are no segments if `parse` has thrown.
    if (at_ >= int(segments_.size())) return thenStop();
    Segment& segment = segments_[at_];
    for (int i = 0; i < kAttributeCount; ++i)
      segment.attributes[i].start = kAttributes[i].get(*node);
    segment.startColor = node->color();
  }
  // The segment is applied before its end is checked, so the node gets the final values even if
  // the frame went past them. Then the entry of eParam_ for the event is called, if it is a
  // function, or started as the sub-context "e", if it is a tab. Stopping just "s2" lets the
  // timeline go on with s3.
  void update(double elapsed) {
    elapsed_ += elapsed;
    if (!node_) return thenStop();
    const Segment& segment = segments_[at_];
    apply(segment);
    if (elapsed_ < segment.end) return;
    Value next = eParam_[segment.event];
    if (next.isFunction()) next.call();
    if (Tab tab{next}) call(tab, "e");
    thenStop("s2");
  }
  void s3() { thenStart("s1"); }

  void apply(const Segment& segment) {
    double rate = 1;
    if (segment.duration > 0) {
      // The remaining time is cut off at 0, so the rate doesn't exceed 1 before the curve is
      // applied. For a segment of 1.5 s that ends at 2, a clock of 1.25 leaves 0.75 and gives 0.5.
      // A segment without a positive duration jumps to its goal.
      rate = (segment.duration - std::max(segment.end - elapsed_, 0.0)) / segment.duration;
    }
    if (segment.curve) rate = segment.curve(rate);
    for (int i = 0; i < kAttributeCount; ++i) {
      const Segment::Target& target = segment.attributes[i];
      if (!target.to && !target.by) continue;
      double change = target.to ? *target.to - target.start : *target.by;
      kAttributes[i].set(*node_.get(), target.start + change * rate);
    }
    if (!segment.hasColor()) return;
    auto channel = [rate](int start, double to) {
      // A curve may go beyond 1: from 200 to 255 at a rate of 1.2 would be 266, which wouldn't fit
      // into a byte.
      return std::uint8_t(std::clamp(std::lround(start + (to - start) * rate), 0l, 255l));
    };
    const Color& start = segment.startColor;
    node_->setColor({channel(start.r, *segment.red), channel(start.g, *segment.green),
                     channel(start.b, *segment.blue)});
  }

  Weak<Node> node_;
  std::string text_;
  Table eParam_;
  std::vector<Segment> segments_;
  int at_ = -1;
  double elapsed_ = 0;
};

// ---- curves through points

Table pointTable(Point p) { return {{"x", p.x}, {"y", p.y}}; }

Point weighted(const Point (&points)[4], const double (&weights)[4]) {
  Point sum;
  for (int i = 0; i < 4; ++i) sum = sum + points[i] * weights[i];
  return sum;
}

// The tangent at each point is this fraction of the vector between its two neighbours.
constexpr double kPull = 0.25;

// Gives the place between the two middle points for t from 0 to 1; the outer two only shape the
// curve. At t = 0 the weights are 0, 1, 0, 0 and at t = 1 they are 0, 0, 1, 0, so the sections
// join at the points. For 0, 10, 20, 30 and t = 0.5 the result is 15.
Point placeAt(const Point (&points)[4], double t) {
  double t2 = t * t, t3 = t2 * t;
  return weighted(points, {kPull * (-t3 + 2 * t2 - t), kPull * (-t3 + t2) + (2 * t3 - 3 * t2 + 1),
                           kPull * (t3 - 2 * t2 + t) + (-2 * t3 + 3 * t2), kPull * (t3 - t2)});
}

// The weights are the derivatives by t of those in placeAt(), so the two have to be changed
// together.
Point directionAt(const Point (&points)[4], double t) {
  double t2 = t * t;
  return weighted(points,
                  {kPull * (-3 * t2 + 4 * t - 1), kPull * (-3 * t2 + 2 * t) + (6 * t2 - 6 * t),
                   kPull * (3 * t2 - 4 * t + 1) + (-6 * t2 + 6 * t), kPull * (3 * t2 - 2 * t)});
}

// Needs at least two points and a positive duration, as update() divides by both the duration and
// the number of sections; g_t::catmullRom checks this. It also runs without a node: then it just
// computes the place, which getCurPos returns.
class CatmullRom : public Context {
 public:
  CatmullRom(Weak<Node> node, double duration, std::vector<Point> points, bool turns)
      : node_(std::move(node)), duration_(duration), points_(std::move(points)), turns_(turns) {}

 private:
  Tab steps() override {
    static const Tab tab{{"s1", &CatmullRom::s1},
                         {"update", &CatmullRom::update},
                         {"getCurPos", &CatmullRom::getCurPos},
                         {"getDir", &CatmullRom::getDir}};
    return tab;
  }
  void s1() {
    if (g_t::debug) setNickName("catmullRom");
    place_ = node_ ? node_->position() : points_[0];
  }
  void update(double elapsed) {
    elapsed_ += elapsed;
    const int count = int(points_.size());
    const double progress = std::min(elapsed_ / duration_, 1.0);
    const bool isReached = progress >= 1;
    // Each section takes the same time, whatever its length.
    const double part = 1.0 / (count - 1);
    // Numbers the sections from 1. With four points and a duration of 3, a clock of 1.5 gives a
    // progress of 0.5, section 2 and t = 0.5.
    const int at = isReached ? count : int(progress / part) + 1;
    const double t = isReached ? 1 : (progress - part * (at - 1)) / part;
    Point around[4];
    // Sections at the ends lack an outer neighbor, so the first or last point is used again:
    // section 1 of four points takes points 1, 1, 2, 3.
    for (int i = 0; i < 4; ++i) around[i] = points_[std::clamp(at - 1 + i, 1, count) - 1];

    place_ = placeAt(around, t);
    if (node_) node_->setPosition(place_);
    // Ends before the turn: here the last point fills three of the four places, and the direction
    // would be zero. The node keeps the rotation of the update before.
    if (isReached) return thenStop();
    if (!turns_) return;
    direction_ = directionAt(around, t);
    if (node_) {
      node_->setRotation(-std::atan2(direction_.y, direction_.x) * 180 / std::numbers::pi);
    }
  }
  Value getCurPos() { return pointTable(place_); }
  Value getDir() { return pointTable(direction_); }

  Weak<Node> node_;
  double duration_;
  std::vector<Point> points_;
  bool turns_;
  double elapsed_ = 0;
  Point place_, direction_;
};

}  // namespace

Tab g_t::timeline(Node& node, const std::string& text, const Table& eParam) {
  return tabOfWith<TimelineFlow>(Weak<Node>(&node), text, eParam);
}

Tab g_t::catmullRom(Node* node, double duration, const std::vector<Point>& points,
                    bool needAutoRotation) {
  if (points.size() < 2) throw Error("point num must greater than 1");
  // Written as a negation so that a NaN is rejected too.
  if (!(duration > 0)) throw Error("duration must greater than zero!");
  return tabOfWith<CatmullRom>(Weak<Node>(node), duration, points, needAutoRotation);
}
