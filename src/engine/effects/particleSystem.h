// Many small pictures that are born, fly and fade: fire, sparks, light.
//
// An effect is described in a file with its name, res/<name>.json, or by the rules in
// res/art/particles.json, which also explain the fields.
#pragma once

#include <vector>

#include "engine/pictures/sprite.h"

class ParticleSystem : public Node {
 public:
  // What the existing particles move with: nothing, the node's parent, or the node itself.
  enum class Follow { Free = 0, Relative = 1, Grouped = 2 };

  ParticleSystem();
  // Loads an effect such as "Effect/UI_effect/et_flame1.plist". Returns null when there is neither
  // a file nor a rule for it.
  static Ref<ParticleSystem> load(std::string_view name);
  const char* kind() const override { return "ParticleSystem"; }

  // Starts again without the existing particles.
  void restart();
  // No more particles are born; the existing ones live on.
  void stop() { isEmitting_ = false; }
  int count() const { return int(particles_.size()); }

  // The most particles that exist at the same time.
  int total() const { return total_; }
  void setTotal(int total) { total_ = total < 0 ? 0 : total; }
  void setFollow(Follow follow) { follow_ = follow; }
  Follow follow() const { return follow_; }
  // Removes the node from its parent once the effect has ended. Makes an endless effect end, too.
  void setRemovesItself(bool removesItself) { removesItself_ = removesItself; }
  void setBlend(Blend blend) { blend_ = blend; }
  // With null, the canvas's own program draws the particles.
  void setProgram(const Ref<ProgramState>& program) { program_ = program; }
  const Ref<ProgramState>& program() const { return program_; }
  // Each particle shows these frames in turn, starting with a random one.
  void setFrames(const std::vector<std::string>& names, double perSecond = 10);

  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<ParticleSystem>(); }
  void copyFrom(const Node& other) override;
  void onEnter() override;
  void onExit() override;

 private:
  // Each particle gets a random value, at most `spread` above or below `value`.
  struct Range {
    double value = 0, spread = 0;
  };
  struct Look {
    Range life{1, 0}, angle{90, 0}, speed, startSize{20, 0}, endSize{20, 0}, spin;
    Range areaX, areaY;
    Point gravity;
    double duration = -1;  // below 0: for ever
    Color startColor, endColor;
  };
  struct Particle {
    Point at, speed;
    Point born;  // the node's position at the particle's birth, on the stage or in the parent
    double age, life, startSize, endSize, turn, spin;
    int frame;
  };

  void read(const Table& description);
  void step(double seconds);
  void emit();
  double random();
  double pick(const Range& range) { return range.value + range.spread * (2 * random() - 1); }
  Point place() const;

  Look look_;
  std::vector<Ref<SpriteFrame>> frames_;
  double framesPerSecond_ = 10;
  std::vector<Particle> particles_;
  Ref<ProgramState> program_;
  Blend blend_ = Blend::Glow;
  Follow follow_ = Follow::Relative;
  int total_ = 0;
  double elapsed_ = 0, owed_ = 0;
  unsigned seed_;  // different for each node, so that two equal effects don't move alike
  TimerId timer_{};
  bool isEmitting_ = true;
  bool removesItself_ = false;
};
