#include "app/scene/cityLife.h"

#include <algorithm>
#include <cmath>

#include "app/scene/cityArt.h"
#include "engine/action.h"
#include "engine/digest.h"

namespace {

constexpr int kPeople = 18, kPeopleKinds = 4;
constexpr double kStep = 9;     // points from one foot to the other
constexpr int kDepthStep = 12;  // how exactly people stand before and behind things
constexpr double kCloudSpeed = 14;
constexpr double kBirdHeight = 150;

}  // namespace

cityLife::cityLife(Node& objects) {
  for (const Value& street : cityArt::about("streets").values()) {
    std::vector<Point>& corners = streets_.emplace_back();
    for (const Value& tile : street.table().values())
      corners.push_back(cityArt::place(tile[1].num(), tile[2].num()));
  }
  if (!streets_.empty()) addPeople(objects);
  addClouds();
  addBirds();
  every(0, [this](double seconds) { move(seconds); });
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
    objects.addChild(person, cityArt::depth(person->position()));
    for (double ahead = i * 9; ahead > 0; --ahead) walk(walker, 1);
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
    // Round and round the castle, each on a way of its own.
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
