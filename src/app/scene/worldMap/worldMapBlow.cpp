/*
 * Stages a short fight from timed actions on child nodes. Two weapons swing apart and strike
 * together, while the picture of a beaten thing, if there is one, shakes and then tips over. The
 * root runs its own timetable beside theirs: after kBlowSeconds it adds the blast and more dust,
 * and two seconds later it removes itself.
 */
#include "app/scene/worldMap/worldMapBlow.h"

#include <cmath>

#include "app/common/effects/effectNodes.h"
#include "app/common/services/sound.h"
#include "engine/scene/action.h"

namespace {

constexpr int kMeetings = 3;
constexpr double kSwing = 0.22, kFall = 0.08;  // seconds
constexpr double kGoing = 0.35;
constexpr Point kMeeting{0, 76};  // where the points of the weapons meet
constexpr const char* kSound = "fight_clash";

void addEffect(Node& blow, const char* name, Point at, double scale) {
  blow.addChild(VornDCreateEffectNode({{.plist = name, .pos = at, .scale = scale}}, "", true), 3);
}

// `side` is -1 for the left weapon and 1 for the right; each turns about its outer lower corner. A
// meeting takes 0.22 + 0.08 = 0.3 s, so they meet at 0.3, 0.6 and 0.9 s and fade from 1.0 s, just
// before the blast at 1.1 s. Nothing links these times, so change them together.
void addWeapon(Node& blow, const char* frame, double side, const Action& onMeeting) {
  constexpr double kFar = 42;  // degrees that they are drawn apart
  Sprite* weapon = blow.add(make<Sprite>(frame), 2);
  weapon->setAnchor(side < 0 ? 0 : 1, 0);
  weapon->setPosition(61 * side, 24);
  weapon->setRotation(side * kFar);
  weapon->run(
      sequence({repeat(kMeetings, sequence({rotateTo(kSwing, side * kFar).eased(curve::sineEaseOut),
                                            rotateTo(kFall, 0), onMeeting})),
                delay(0.1), fadeOut(kGoing)}));
}

// It trembles under the blows.
void addFallen(Node& blow, const mapPictures::Picture& picture) {
  const Rect& area = picture.area;
  Image* fallen = blow.add(make<Image>(), 1);
  fallen->setFrame(picture.frame);
  fallen->setSize({area.width, area.height});
  fallen->setAnchor(0.5, 0);
  const Point stand{area.x + area.width / 2, area.y};
  fallen->setPosition(stand);
  fallen->run(
      sequence({tween(kBlowSeconds, 0, 1,
                      [fallen, stand](double way) {
                        // The swing widens with `way`, up to 5 points. After 16 full turns the
                        // sine is back at 0, so the picture falls from where it stood.
                        constexpr double kWide = 5, kTimes = 16;
                        fallen->setX(stand.x + kWide * way * std::sin(2 * M_PI * kTimes * way));
                      }),
                parallel({rotateTo(kGoing, 80).eased(curve::quadEaseIn), fadeOut(kGoing)})}));
}

}  // namespace

Ref<Node> makeBlow(const MapThing* fallen) {
  Ref<Node> blow = make<Node>();
  if (fallen && fallen->picture && fallen->picture->frame) addFallen(*blow, *fallen->picture);
  // Only this weapon reports the meetings. Both strike at the same moments, so a second callback
  // would double sound and sparks.
  addWeapon(*blow, "image_kegongdatx_special_01.png", -1, [blow = blow.get()] {
    VornDPlaySound(kSound);
    addEffect(*blow, "shengli_spark.plist", kMeeting, 0.8);
  });
  addWeapon(*blow, "image_kegongdatx_special_02.png", 1, [] {});
  addEffect(*blow, "puff_fight.plist", {0, 10}, 1);
  blow->run(sequence({delay(kBlowSeconds),
                      [blow = blow.get()] {
                        addEffect(*blow, "blast_fight.plist", {0, 30}, 1);
                        addEffect(*blow, "puff_fight.plist", {0, 10}, 1.2);
                      },
                      delay(2), removeSelf()}));
  return blow;
}
