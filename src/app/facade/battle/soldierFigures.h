// A group of soldiers on a battlefield, of one type: they stand, walk, strike and fall. The node
// stands between their feet. They keep the time of the node's own scheduler.
#pragma once

#include <array>
#include <limits>
#include <string>
#include <vector>

#include "engine/pictures/sprite.h"

class soldierFigures : public Node {
 public:
  // `type` is a gArmyType; others stand there as infantry. `rotation` is where they look, in
  // degrees clockwise from the way up. A `beast` is the picture of those who stand there instead.
  soldierFigures(int type, int count, double rotation, std::string beast = {});
  const char* kind() const override { return "soldierFigures"; }
  // How many figures stand for so many soldiers.
  static int countFor(int type, double soldiers);
  // Whether soldiers of the type strike from afar.
  static bool isShooting(int type);
  bool isBeast() const { return !beast_.empty(); }

  void look(double rotation);
  void walk() { begin(Act::Walk); }
  void stand() { begin(Act::Stand); }
  void strike() { begin(Act::Strike); }  // once
  // All beyond that number fall, or have fallen before anybody looked. More than stand there rise
  // again.
  void setAlive(int count, bool isSeen = true);
  int alive() const { return alive_; }
  int count() const { return int(figures_.size()); }

  void draw(Canvas& canvas) override;

 protected:
  void onEnter() override;
  void onExit() override;

 private:
  enum class Act { Stand, Walk, Strike, Fall };
  static constexpr int kPictures = 8;  // of an act
  static constexpr double kNever = std::numeric_limits<double>::infinity();
  struct Figure {
    Point at;
    double delay = 0;        // so that they don't step all at once
    double fellAt = kNever;  // by the scheduler's time
  };
  void begin(Act act);
  void findPictures();
  const SpriteFrame* picture(const Figure& figure, double now) const;
  // Where a figure stands on the picture's ground. Beasts have one picture: they hop, and sink.
  Rect place(const Figure& figure, const SpriteFrame& frame, double now) const;

  int type_;
  std::string beast_;
  double rotation_ = 0;
  std::vector<Figure> figures_;  // the hindmost first
  int alive_ = 0;
  Act act_ = Act::Stand;
  double since_ = 0;
  bool isFlipped_ = false;
  std::array<std::array<Ref<SpriteFrame>, kPictures>, 3> pictures_;  // walking, striking, falling
  std::vector<Vertex> vertices_;
};
