#include "app/facade/world/monsterNode.h"

#include "app/common/rules/chance.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"

namespace {

Action idle(const std::string& image) {
  return animate(numberedFrames((image + "_idle_0%d.png").c_str(), 1, 8, 0.15));
}

Action show(const std::string& image) {
  return animate(numberedFrames((image + "_show_0%d.png").c_str(), 1, 16, 0.1));
}

// Plays the monster's animations. Each monster starts at a random time, so that they don't move in
// step.
void play(Sprite& monster, const std::string& image) {
  constexpr int kIdlesBetweenShows = 8;
  double start = VornDGetRandNum(1, 100, 1000)[0] / 100;
  int waiting = monster.run(repeatForever(idle(image)));
  auto stopWaiting = [&monster, waiting] { monster.stopAction(waiting); };
  Action rest = repeat(kIdlesBetweenShows, sequence({idle(image), delay(1.2)}));
  Action round = repeatForever(sequence({rest, show(image), delay(1.6)}));
  monster.run(sequence({delay(start), stopWaiting, [&monster, round] { monster.run(round); }}));
}

}  // namespace

Ref<Node> VornDCreateMonsterNode(ObjId monsterId, double scale, bool isFlipX, bool needAction) {
  Ref<Node> group = make<Node>();
  for (const Value& config : worldMapDefine::getMultiMonsterConfig(monsterId).values()) {
    std::string image = config["monsterImage"].text();
    if (image.ends_with(".png")) image.resize(image.size() - 4);
    Sprite* monster = group->add(make<Sprite>(image + "_idle_01.png"), -1);
    monster->setPosition(config["posX"].num(), config["posY"].num());
    monster->setScale(config["scale"].num(1));
    if (needAction) play(*monster, image);
  }
  group->setScale(isFlipX ? -scale : scale, scale);
  return group;
}
