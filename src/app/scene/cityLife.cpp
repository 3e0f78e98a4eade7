#include "app/scene/cityLife.h"

#include <algorithm>
#include <cmath>

#include "app/scene/cityArt.h"
#include "engine/scene/action.h"

namespace {

constexpr int kPeople = 18, kPeopleKinds = 4;
constexpr double kStep = 9;     // points per step
constexpr int kDepthStep = 12;  // people's drawing order changes only in steps of this size
constexpr double kCloudSpeed = 14;
constexpr double kBirdHeight = 150;
constexpr double kBoatSpeed = 17;
constexpr Point kMillHub{-11, 70};  // from the middle of its plot
constexpr double kMillRound = 14;   // seconds per turn
constexpr double kPuffTime = 4.5, kPuffHeight = 46;

// Returns where smoke rises from a home, measured from the middle of its plot. Returns null for
// most homes, which have no fire.
const Point* chimneyOf(std::string_view name) {
  static constexpr Point kHome1{14, 53}, kHome4{24, 46};
  return name == "home1" ? &kHome1 : name == "home4" ? &kHome4 : nullptr;
}

std::vector<std::vector<Point>> ways(std::string_view list) {
  std::vector<std::vector<Point>> all;
  for (const Value& way : cityArt::about(list).values()) {
    std::vector<Point>& corners = all.emplace_back();
    for (const Value& tile : way.table().values())
      corners.push_back(cityArt::place(tile[1].num(), tile[2].num()));
  }
  return all;
}

}  // namespace

cityLife::cityLife(Node& objects) : streets_(ways("streets")), river_(ways("river")) {
  if (!streets_.empty()) addPeople(objects);
  if (!river_.empty()) addBoat(objects);
  for (const Value& thing : cityArt::about("scenery").values()) {
    Point place = cityArt::place(thing[2].num(), thing[3].num());
    if (thing[1] == "mill") addSails(objects, place);
    if (const Point* chimney = chimneyOf(thing[1].view())) addSmoke(place + *chimney);
  }
  addClouds();
  addBirds();
  every(0, [this](double seconds) { move(seconds); });
}

void cityLife::addSails(Node& objects, Point mill) {
  Ref<Sprite> sails = cityArt::picture("mill_sails");
  sails->setPosition(mill + kMillHub);
  sails->run(repeatForever(rotateBy(kMillRound, 360)));
  objects.addChild(sails, cityArt::depth(mill) + 1);
}

void cityLife::addSmoke(Point chimney) {
  for (double phase : {0.0, 0.5}) {
    Ref<Sprite> puff = cityArt::picture("smoke");
    puff->setOpacity(0);
    puff->run(
        sequence({delay(phase * kPuffTime + std::abs(chimney.x) / 300),
                  repeatForever(tween(kPuffTime, 0, 1, [puff = puff.get(), chimney](double k) {
                    puff->setPosition(chimney + Point{k * k * 16, k * kPuffHeight});
                    puff->setScale(0.35 + k * 0.9);
                    puff->setOpacity(170 * std::min(k * 6, 1.0) * (1 - k));
                  }))}));
    addChild(puff);
  }
}

void cityLife::addBoat(Node& objects) {
  Ref<Sprite> boat = cityArt::picture("boat");
  boat_ = boat;
  Walker sailor;
  sailor.node = boat;
  sailor.steps[0] = sailor.steps[1] = boat->frame();
  sailor.street = &river_.front();
  sailor.speed = kBoatSpeed;
  boat->setPosition((river_.front()[3]));
  sailor.next = 4;
  objects.addChild(boat, cityArt::depth(boat->position()));
  walkers_.push_back(std::move(sailor));
}

void cityLife::addPeople(Node& objects) {
  for (int i = 0; i < kPeople; ++i) {
    std::string name = "person" + std::to_string(1 + i % kPeopleKinds);
    Ref<Sprite> person = cityArt::picture(name + "_1");
    Walker walker;
    walker.node = person;
    walker.steps[0] = person->frame();
    walker.steps[1] = cityArt::picture(name + "_2")->frame();
    walker.street = &streets_[std::size_t(i) % streets_.size()];
    walker.speed = 22 + (i * 7) % 13;
    person->setPosition(walker.street->front());
    person->setZ(cityArt::depth(person->position()));
    for (double ahead = i * 9; ahead > 0; --ahead) walk(walker, 1);
    objects.addChild(person, person->z());
    walkers_.push_back(std::move(walker));
  }
}

void cityLife::addClouds() {
  constexpr Rect land = cityArt::kGround;
  for (int i = 0; i < 4; ++i) {
    Ref<Sprite> cloud = cityArt::picture("cloud");
    cloud->setScale(1.6 + 0.4 * (i % 2));
    cloud->setPosition(land.x + land.width * (i + 0.5) / 4, land.y + land.height * (i * 3 % 4) / 4);
    addChild(cloud);
    clouds_.push_back(cloud);
  }
}

void cityLife::addBirds() {
  birds_ = add(make<Node>());
  Point around = cityArt::place(20, 20);
  for (int i = 0; i < 3; ++i) {
    Ref<Sprite> bird = cityArt::picture("bird");
    bird->setPosition(around + Point{260.0 + i * 30, kBirdHeight + i * 22.0});
    birds_->addChild(bird);
    // The birds circle the castle, one behind the other.
    double phase = i * 0.5;
    bird->run(repeatForever(tween(16, 0, 6.2832, [bird = bird.get(), around, phase](double angle) {
      double x = std::cos(angle + phase), y = std::sin(angle + phase);
      bird->setPosition(around + Point{x * 300, kBirdHeight + y * 150});
      bird->setScale(y < 0 ? 1 : 0.8, 1);
      bird->setFlipped(y > 0, false);
    })));
    bird->run(repeatForever(sequence({scaleTo(0.25, 1, 0.6), scaleTo(0.25, 1, 1.1)})));
  }
}

void cityLife::setBoatAway(bool isAway) {
  if (boat_ && std::exchange(isBoatAway_, isAway) != isAway)
    boat_->run(fadeTo(2, isAway ? 0 : 255));
}

void cityLife::setPeopleShown(bool areShown) {
  for (const Walker& walker : walkers_) walker.node->setVisible(areShown);
}

void cityLife::move(double seconds) {
  for (Walker& walker : walkers_) walk(walker, seconds);
  constexpr Rect land = cityArt::kGround;
  for (const Ref<Node>& cloud : clouds_) {
    double x = cloud->x() + kCloudSpeed * seconds;
    cloud->setX(x > land.right() + 300 ? land.x - 300 : x);
  }
}

void cityLife::walk(Walker& w, double seconds) {
  Point at = w.node->position(), to = (*w.street)[w.next];
  double left = std::hypot(to.x - at.x, to.y - at.y), way = w.speed * seconds;
  if (left <= way) {
    bool isAtEnd = w.next == (w.way > 0 ? w.street->size() - 1 : 0);
    if (isAtEnd) w.way = -w.way;
    w.next += std::size_t(w.way);
    at = to;
  } else {
    at = at + (to - at) * (way / left);
  }
  w.walked += way;
  Sprite& person = static_cast<Sprite&>(*w.node);
  person.setFlipped(to.x < at.x, false);
  const Ref<SpriteFrame>& step = w.steps[int(w.walked / kStep) % 2];
  if (person.frame() != step) person.setFrame(step, true);
  person.setPosition(at);
  int depth = cityArt::depth(at) / kDepthStep * kDepthStep;
  if (depth != person.z()) person.setZ(depth);
}
