// A group of soldiers of one type on a battlefield: they stand, walk, strike and fall. The node's
// origin is on the ground, in the middle of the group. Animations follow the node's own scheduler.
#pragma once

#include <array>
#include <limits>
#include <string>
#include <vector>

#include "engine/pictures/sprite.h"

class soldierFigures : public Node {
 public:
  // `type` is a gArmyType; types without pictures are shown as infantry. `rotation` is the
  // direction they face, in degrees clockwise from up. `beast` is a picture that is shown in place
  // of soldiers.
  soldierFigures(int type, int count, double rotation, std::string beast = {});
  const char* kind() const override { return "soldierFigures"; }
  // The number of figures that represent that many soldiers.
  static int countFor(int type, double soldiers);
  // Whether soldiers of the type strike from afar.
  static bool isShooting(int type);
  bool isBeast() const { return !beast_.empty(); }

  void look(double rotation);
  void walk() { begin(Act::Walk); }
  void stand() { begin(Act::Stand); }
  void strike() { begin(Act::Strike); }  // a single blow
  // Sets how many figures are alive. The others fall or, without `isSeen`, are gone already. If the
  // number grows, fallen figures stand up again.
  void setAlive(int count, bool isSeen = true);
  int alive() const { return alive_; }
  int count() const { return int(figures_.size()); }

  void draw(Canvas& canvas) override;

 protected:
  void onEnter() override;
  void onExit() override;

 private:
  enum class Act { Stand, Walk, Strike, Fall };
  static constexpr int kPictures = 8;  // per act
  static constexpr double kNever = std::numeric_limits<double>::infinity();
  struct Figure {
    Point at;
    double delay = 0;        // keeps the soldiers from stepping in unison
    double fellAt = kNever;  // by the scheduler's time
  };
  void begin(Act act);
  void findPictures();
  const SpriteFrame* picture(const Figure& figure, double now) const;
  // Where to draw a figure. There is only one picture of a beast, so it hops when it moves and
  // sinks when it falls.
  Rect place(const Figure& figure, const SpriteFrame& frame, double now) const;

  int type_;
  std::string beast_;
  double rotation_ = 0;
  std::vector<Figure> figures_;  // back to front
  int alive_ = 0;
  Act act_ = Act::Stand;
  double since_ = 0;
  bool isFlipped_ = false;
  std::array<std::array<Ref<SpriteFrame>, kPictures>, 3> pictures_;  // walking, striking, falling
  std::vector<Vertex> vertices_;
};
