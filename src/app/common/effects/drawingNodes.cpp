/*
 * Offers helpers that create or change nodes for drawing: clipped and darkened pictures, simple
 * buttons, turning troop marks, scrolling textures and two aids for developers. Most are
 * independent of each other and return a node that the caller adds to the scene. The scrolling
 * functions build on one clock, which VornDGetCurrentTime derives from the frame count, so
 * textures with equal speeds stay in step. Touch handlers and timers hold plain pointers to the
 * nodes they are set on.
 */
#include "app/common/effects/drawingNodes.h"

#include <cmath>

#include "app/common/effects/nodeProgram.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/nodePlacing.h"
#include "engine/base/log.h"
#include "engine/effects/renderTexture.h"
#include "engine/render/renderer.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/system/digest.h"
#include "engine/widgets/panel.h"

namespace {

// The clock counts each frame as a sixtieth of a second, so scrolling slows down when frames take
// longer.
constexpr double kFrameSeconds = 1 / 60.0;

Size designScreen() { return {Stage::get().display().width, Stage::get().display().height}; }

Ref<DrawNode> circle(Point middle, double radius) {
  Ref<DrawNode> shape = make<DrawNode>();
  shape->circle(middle, radius, Color());
  return shape;
}

// Rounding down keeps the result from 0 up to 1 for negative numbers too: -0.25 gives 0.75.
double fractionOf(double x) { return x - std::floor(x); }

}  // namespace

// ---- cut and masked

Ref<Node> VornDCreateClipNode() {
  constexpr Point kHole{480, 650};
  constexpr double kRadius = 100, kOpacity = 150;
  Ref<ClippingNode> clip = make<ClippingNode>(circle(kHole, kRadius));
  // Inverted, the circle cuts a hole: the dark panel is drawn everywhere but inside it.
  clip->setInverted(true);
  clip->add(make<Panel>(designScreen()))->setBackground({0, 0, 0}, kOpacity);
  return clip;
}

ClippedSprite VornDClipCircleImg(std::string_view img, double radius) {
  Ref<Sprite> sprite = make<Sprite>(img);
  // A radius of 0 or less stands for half the picture's width.
  Ref<ClippingNode> clip =
      make<ClippingNode>(circle({}, radius > 0 ? radius : sprite->width() / 2));
  clip->addChild(sprite);
  return {clip, sprite};
}

// Puts a clipped copy in the place of the picture. The original leaves its parent, which may have
// been its last owner, so callers should go on with the returned node. A picture without a parent
// stays as it is, and the caller has to add the result.
Ref<ClippingNode> VornDClipCircleImg(Node& img, double radius) {
  Ref<ClippingNode> clip = make<ClippingNode>(circle({}, radius > 0 ? radius : img.width() / 2));
  Node* copy = clip->add(img.clone());
  // The clip node takes over the position, so the copy sits at its origin, where the circle is
  // centred.
  copy->setPosition(0, 0);
  clip->setPosition(img.position());
  if (Node* parent = img.parent()) {
    parent->addChild(clip);
    img.removeFromParent();
  }
  return clip;
}

Ref<Sprite> VornDCreateMaskSprite(std::string_view maskName) {
  constexpr double kOpacity = 200;
  const Size size = designScreen();
  Ref<Sprite> mask = make<Sprite>(maskName);
  mask->setPosition(size.width / 2, size.height / 2);
  mask->setColor({0, 0, 0});
  mask->setOpacity(kOpacity);
  Ref<RenderTexture> picture = make<RenderTexture>(size.width, size.height);
  picture->clear();
  // The mask is drawn once into a picture of the screen's size, and the returned sprite shows that
  // picture.
  picture->draw(*mask);
  Ref<Sprite> shadow = make<Sprite>();
  shadow->setFrame(picture->sprite().frame());
  shadow->setSize(size);
  // Pictures rendered off screen come out upside down in OpenGL, so the sprite turns them over.
  shadow->setFlipped(false, true);
  return shadow;
}

// ---- nodes that take touches

Ref<Node> VornDCreateColorLayer(Size size) {
  Ref<Sprite> layer = make<Sprite>();
  layer->setSize(size);
  layer->setTouchEnabled(true);
  // Touches reach this layer and still go on to the nodes below.
  layer->setSwallowsTouches(false);
  return layer;
}

Ref<Node> VornDCreateColorLayer(Size size, Color color) {
  Ref<Node> layer = VornDCreateColorLayer(size);
  // The colour's alpha serves as the panel's opacity.
  layer->add(make<Panel>(size))->setBackground(color, color.a);
  return layer;
}

Ref<Sprite> VornDCreateButton(std::string_view imageName, const SpriteButton& params) {
  constexpr double kPressed = 128;
  Ref<Sprite> button = make<Sprite>(imageName);
  if (!params.name.empty()) {
    Text* label = button->add(VornDCreateLabel({.text = params.name, .color = {0, 0, 0}}));
    label->setAnchor(0.5, 0.5);
    label->setPosition(button->width() / 2, button->height() / 2);
  }
  button->onTouch([params, b = button.get()](const Touch& touch) {
    const bool isPressed = touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Moved;
    // Set before the parent is checked, so a button that has lost its parent doesn't stay dimmed.
    b->setOpacity(isPressed ? kPressed : 255);
    Node* parent = b->parent();
    if (!parent) return;
    // The button's position and box are in the parent's coordinates, so the touch is converted to
    // match.
    const Point at = parent->toNode(touch.at);
    // Moves by the finger's own step, so the button doesn't jump to centre itself under it: from
    // 120 to 130 in the parent adds 10 to x.
    if (touch.phase == TouchPhase::Moved && params.movable)
      b->setPosition(b->position() + at - parent->toNode(touch.previous));
    // Sliding off the button before lifting the finger cancels the click. A movable button follows
    // the finger, so a drag normally ends in a click as well.
    if (touch.phase == TouchPhase::Ended && util::calMaxBox(*b).contains(at)) params.listener(*b);
  });
  return button;
}

// ---- troops on the map

Ref<Sprite> VornDCreateTroopNode(std::string_view imgName) {
  Ref<Sprite> troop = make<Sprite>(imgName);
  troop->setOpacity(0);
  // Starts once the mark has faded in. The random angle and lowest opacity, 0.5 to 1, keep several
  // marks from looking alike. The turn and the two fades both take 2 seconds, so neither waits for
  // the other before the round repeats.
  auto begin = [t = troop.get()] {
    const double least = double(Random::whole(5, 10)) / 10;
    t->setRotation(double(Random::whole(0, 90)));
    t->run(repeatForever(parallel({rotateBy(2, 60), sequence({fadeTo(1, least), fadeTo(1, 1)})})));
  };
  troop->run(sequence({fadeTo(0.5, 1), begin}));
  return troop;
}

Ref<Sprite> VornDZYMCreateTroopNode(std::string_view imgName) {
  // The pictures are numbered from 0, so the last is 10 or 12. At 1/13 second each, 13 pictures
  // fill exactly one second.
  const int frames = imgName == "ef_zym_gaojie" ? 11 : 13;
  const std::string pattern = std::string(imgName) + "_%04d.png";
  Ref<Sprite> troop = make<Sprite>(std::string(imgName) + "_0000.png");
  troop->run(repeatForever(animate(numberedFrames(pattern.c_str(), 0, frames - 1, 1 / 13.0))));
  return troop;
}

// ---- pictures that scroll

double VornDGetCurrentTime() { return double(Stage::get().frameCount()) * kFrameSeconds; }

Point VornDGetTimeUvOffset(double kU, double kV) {
  const double time = VornDGetCurrentTime();
  // Whole turns are dropped, since a repeating texture looks the same after each: at 25 seconds a
  // speed of 0.1 gives 2.5, so 0.5. This also keeps the shader's numbers small and precise.
  return {fractionOf(time * kU), fractionOf(time * kV)};
}

void VornDStartUvAnimation(Node& node, const std::vector<TimeKuv>& timeKuvs) {
  node.every(0, [timeKuvs, n = &node](double) {
    // Looked up in each call, because the node's program may be set or replaced after the
    // animation starts.
    ProgramState* program = programOf(*n);
    if (!program) return;
    for (const TimeKuv& kuv : timeKuvs) {
      const Point offset = VornDGetTimeUvOffset(kuv.kU, kuv.kV);
      program->setVec2(kuv.name, offset.x, offset.y);
    }
  });
}

// ---- changes to existing nodes

void VornChangeButtonImage(Button& button, std::string_view image) { button.setNormalImage(image); }

void VornChangeSpriteImage(Image& sprite, std::string_view image) { sprite.setFrame(image); }

void VornDSetArrFillType(const std::vector<Node*>& array, Image::Fill type) {
  // Null entries and nodes that aren't an Image fail the cast and are skipped.
  for (Node* node : array)
    if (auto* image = dynamic_cast<Image*>(node)) image->setFill(type);
}

Size VornDGetWinSize() {
  const Renderer* renderer = Renderer::get();
  // Before there is a renderer, the design size stands in for the real one.
  return renderer ? renderer->frameSize() : designScreen();
}

// ---- for developers

void VornDrawBoundingBox(Node& target, Color color) {
  constexpr int kAbove = 1000;
  const Rect box = util::calMaxBox(target);
  // The outline becomes a child of the target and starts at its origin, so only the box's size is
  // used. Each call adds another outline.
  target.add(make<DrawNode>(), kAbove)->rectangle({0, 0, box.width, box.height}, color);
}

// Lets a developer shape a Bézier curve by dragging four numbered handles: 1 and 4 are its ends, 2
// and 3 its control points. The curve is drawn, and the runner set moving, at the first touch on a
// handle.
Ref<Node> VornDBezierTest(const BezierTest& params) {
  constexpr double kRest = 1;
  Ref<Node> editor = make<Node>();
  Ref<Node> runner = params.runNode ? params.runNode : make<Sprite>("icon_fight_add.png");
  runner->setName("run");
  editor->addChild(runner);
  DrawNode* line = editor->add(make<DrawNode>());
  line->setName("bezier");

  std::vector<Node*> handles;
  for (int i = 1; i <= 4; ++i) {
    Button* handle = editor->add(make<Button>("frame_lordinfo_05.png"));
    handle->setTitle(std::to_string(i));
    // Small steps keep the handles from lying exactly on top of each other.
    handle->setPosition(5 * i, 5 * i);
    handles.push_back(handle);
  }
  if (params.starPos) handles[0]->setPosition(*params.starPos);
  if (params.endPos) handles[3]->setPosition(*params.endPos);

  auto show = [handles, line, r = runner.get(), seconds = params.delay] {
    const Point from = handles[0]->position(), control1 = handles[1]->position(),
                control2 = handles[2]->position(), to = handles[3]->position();
    // Stops the run along the previous curve, which would otherwise pull the runner along with the
    // new one.
    r->stopActions();
    r->setPosition(from);
    r->run(repeatForever(
        sequence({bezierTo(seconds, control1, control2, to), delay(kRest), place(from)})));
    line->clear();
    line->curve(from, control1, control2, to, Color(), 1, 100);
  };
  for (Node* handle : handles)
    handle->onTouch([=, e = editor.get()](const Touch& touch) {
      handle->setPosition(e->toNode(touch.at));
      // Letting go logs the positions of all four handles in order, ready to be copied into code.
      if (touch.phase == TouchPhase::Ended)
        for (const Node* h : handles) logNote(numberText(h->x()) + ", " + numberText(h->y()));
      show();
    });
  return editor;
}
