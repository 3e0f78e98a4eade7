/*
 * Collects drawings as triangles in pixels and hands them to OpenGL ES in few calls. `begin` sets
 * the target, the projection and the outermost clip; `draw(Node&)` then replays the steps of a
 * `DrawList`, and the nodes call back into `quads`, `triangles` and the clip methods. These
 * drawings pass through the private `draw`, which picks a layer by look, and `flush` uploads the
 * layers and draws each with one call. Box clips travel with the look, but shape clips and masks
 * are device state for a whole flush, so whatever changes them has to flush first. `end` hands
 * over what is still waiting.
 */
#include "engine/render/batch.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstring>

#include "engine/base/error.h"

namespace {

// A drawing joins an earlier layer of the same look when nothing drawn since then lies under it. To
// keep the search short, only the last `kLayersBack` layers are tried, and none before a layer with
// more than `kBoxesLookedAt` boxes.
constexpr int kLayersBack = 8;
constexpr std::size_t kBoxesLookedAt = 400;
// How far nodes may reach in front of the screen's plane or behind it, in pixels.
constexpr float kDepth = 10000;

// Software devices draw rectangles several times faster when the colour is the first of the two
// values passed to the fragment shader, the vertices aren't indexed, and there is no depth or
// stencil test.
constexpr char kColored[] =
    "in vec4 a_position, a_color; in vec2 a_texCoord;\n"
    "out vec4 color; out vec2 place;\n"
    "void main() {\n"
    "  color = a_color;\n"
    "  place = a_texCoord;\n"
    "  gl_Position = uProjection * a_position;\n"
    "}\n";
constexpr char kColorOnly[] =
    "in vec4 a_position, a_color;\n"
    "out vec4 color;\n"
    "void main() { color = a_color; gl_Position = uProjection * a_position; }\n";
constexpr char kPictureOnly[] =
    "in vec4 a_position; in vec2 a_texCoord;\n"
    "out vec2 place;\n"
    "void main() { place = a_texCoord; gl_Position = uProjection * a_position; }\n";

constexpr char kDrawColored[] =
    "in vec4 color; in vec2 place;\n"
    "void main() { fragColor = texture(uTexture, place) * color; }\n";
constexpr char kDrawColor[] =
    "in vec4 color;\n"
    "void main() { fragColor = color; }\n";
constexpr char kDrawPicture[] =
    "in vec2 place;\n"
    "void main() { fragColor = texture(uTexture, place); }\n";
constexpr char kDrawGray[] =
    "in vec4 color; in vec2 place;\n"
    "void main() {\n"
    "  vec4 c = texture(uTexture, place);\n"
    "  fragColor = vec4(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.a) * color;\n"
    "}\n";
constexpr char kDrawMask[] =
    "in vec4 color; in vec2 place;\n"
    "void main() {\n"
    "  fragColor = texture(uTexture, place) * color;\n"
    "  if (fragColor.a == 0.0) discard;\n"
    "}\n";

// Builds a program on first use and finds it again by the address of its fragment shader alone.
// That is enough while each fragment shader is paired with one vertex shader, as in `useProgram`;
// a second pairing would get the program of the first. The returned reference outlives a growing
// list, as only the `Ref` moves.
Program& program(const char* vertex, const char* fragment) {
  struct Built {
    const char* fragment;
    Ref<Program> program;
  };
  static auto* all = new std::vector<Built>;
  for (const Built& b : *all)
    if (b.fragment == fragment) return *b.program;
  all->push_back({fragment, make<Program>("of the canvas", vertex, fragment)});
  return *all->back().program;
}

// Stands in where a shader samples `uTexture` but the drawing has no texture: white times the
// colour leaves the colour as it is.
Texture* whiteTexture() {
  static const std::uint8_t white[] = {255, 255, 255, 255};
  static auto* texture = new Ref<Texture>(Texture::fromPixels(1, 1, white));
  return texture->get();
}

// Red goes into the lowest byte, so on a little-endian device the bytes lie in memory as r, g, b,
// a, the order in which `flush` describes them to the shader.
std::uint32_t packed(std::uint32_t r, std::uint32_t g, std::uint32_t b, std::uint32_t a) {
  return r | g << 8 | b << 16 | a << 24;
}
// Multiplies two shares given as 0 to 255 and rounds to the nearest: 200 and 100 give (20000 +
// 127) / 255 = 78. A factor of 255 changes nothing.
std::uint32_t product(std::uint32_t a, std::uint32_t b) { return (a * b + 127) / 255; }

constexpr std::uint32_t kWhite = 0xffffffff;

// Resets state that would also affect clearing a target and copying it to the window.
void endDrawing() {
  glDisable(GL_SCISSOR_TEST);
  glDisable(GL_STENCIL_TEST);
  glDisable(GL_DEPTH_TEST);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

}  // namespace

// Maps pixels to the device's range of -1 to 1: in a target 800 wide, x = 400 gives 400 * 2 / 800
// - 1 = 0. The matrix is stored column by column, so entries 12 and 13 are the shift. The first
// clip is the whole target; `unclip` never removes it, which lets the other methods read
// `clips_.back()` without a check.
void Batch::begin(DrawTarget& target, const Transform& toPixels) {
  target_ = &target;
  const float width = float(target.width()), height = float(target.height());
  std::fill(std::begin(projection_), std::end(projection_), 0);
  projection_[0] = 2 / width;
  projection_[5] = 2 / height;
  projection_[10] = -1 / kDepth;
  projection_[12] = projection_[13] = -1;
  projection_[15] = 1;
  clips_.assign(1, {{0, 0, width, height}, 0});
  layerCount_ = 0;
  drawCalls_ = 0;
  isMasking_ = false;
  setNode(toPixels, {});
}

void Batch::setNode(const Transform& transform, Color tint) {
  transform_ = transform;
  tint_ = tint;
  look_ = Look();
}

void Batch::end() {
  flush();
  if (clips_.size() > 1 && clips_.back().shapes > 0) target_->setShapes(false);
}

bool Batch::sees(const Rect& area) const {
  const Rect r = transform_(area);
  return clips_.back().box.touches({float(r.x), float(r.y), float(r.right()), float(r.top())});
}

// Returns the colour premultiplied by its alpha, as the blend functions in `drawLayer` expect:
// (200, 100, 50, 128) with no tint becomes (100, 50, 25, 128). In a mask only the coverage counts,
// so all channels carry the alpha and the tint is left out.
std::uint32_t Batch::colorOf(Color c) const {
  if (isMasking_) return packed(c.a, c.a, c.a, c.a);
  std::uint32_t r = c.r, g = c.g, b = c.b, a = c.a;
  if (tint_ != Color()) {
    r = product(r, tint_.r);
    g = product(g, tint_.g);
    b = product(b, tint_.b);
    a = product(a, tint_.a);
  }
  if (a != 255) r = product(r, a), g = product(g, a), b = product(b, a);
  // A premultiplied colour with an alpha of 0 adds light without covering anything.
  if (look_.blend == Blend::Additive) a = 0;
  // With half the alpha, the full colour is added but only half as much of what lies below is
  // covered.
  if (look_.blend == Blend::Glow) a /= 2;
  return packed(r, g, b, a);
}

Batch::Point Batch::point(const Vertex& v) const {
  const Transform& t = transform_;
  return {float(t.a * v.x + t.c * v.y + t.tx), float(t.b * v.x + t.d * v.y + t.ty),
          colorOf(v.color), v.u, v.v};
}

// Without a texture only the vertex colours can let the background through, and `draw` checks
// those itself.
void Batch::quads(Texture* texture, const Vertex* vertices, int count) {
  draw(texture, vertices, count, true, !texture);
}

void Batch::opaqueQuads(Texture* texture, const Vertex* vertices, int count) {
  draw(texture, vertices, count, true, true);
}

void Batch::triangles(Texture* texture, const Vertex* vertices, int count) {
  draw(texture, vertices, count, false, !texture);
}

// Converts the vertices first, since the box around them decides whether they are seen, whether
// they need cutting and which layer can take them. A tint with an alpha of 0 drops the drawing,
// except in a mask, where the tint doesn't count.
void Batch::draw(Texture* texture, const Vertex* vertices, int count, bool areQuads,
                 bool isOpaque) {
  if (count < 3 || (tint_.a == 0 && !isMasking_)) return;
  static std::vector<Point> points;
  points.clear();
  Box box{1e9f, 1e9f, -1e9f, -1e9f};
  bool isColored = false;
  for (int i = 0; i < count; ++i) {
    const Point p = point(vertices[i]);
    box = {std::min(box.left, p.x), std::min(box.bottom, p.y), std::max(box.right, p.x),
           std::max(box.top, p.y)};
    isColored |= p.color != kWhite;
    isOpaque &= p.color >> 24 == 255;
    points.push_back(p);
  }
  const Box& seen = clips_.back().box;
  if (!seen.touches(box)) return;

  Look look = look_;
  look.texture = texture;
  // These two differ from normal blending only in the alpha that `colorOf` has already written, so
  // they can share a layer with normal drawings.
  if (look.blend == Blend::Additive || look.blend == Blend::Glow) look.blend = Blend::Normal;
  // With grey, a custom program or a mask, this flag doesn't choose the shader. Setting it
  // regardless keeps white and coloured drawings from being split into different layers.
  look.isColored = isColored || look.isGray || look.program || isMasking_;
  look.isOpaque = isOpaque && look.blend == Blend::Normal && !look.program;
  // A drawing wholly within the clip isn't marked as cut, so drawings under different box clips
  // can still share a layer.
  if (!seen.holds(box)) {
    look.isCut = true;
    look.cut = seen;
  }
  std::vector<Point>& out = layerFor(look, box).points;
  if (!areQuads) {
    out.insert(out.end(), points.begin(), points.end());
    return;
  }
  // Four corners become two triangles, 0 1 2 and 0 2 3, so 8 vertices give 12 points. Corners left
  // over at the end are ignored.
  for (int i = 0; i + 3 < count; i += 4)
    for (int corner : {0, 1, 2, 0, 2, 3}) out.push_back(points[std::size_t(i + corner)]);
}

// Returns the last layer with that look, or a new one when something drawn since then lies under
// the box.
Batch::Layer& Batch::layerFor(const Look& look, const Box& box) {
  // Say layer A covers x from 0 to 10 and a later layer B, with another look, x from 100 to 110,
  // at the same height. A drawing with A's look at 20 to 30 passes B and joins A; at 105 to 115 it
  // touches B and gets a new layer, as it would otherwise end up below B. Overlaps within one
  // layer do no harm, because its points are drawn in the order they were added.
  for (std::size_t i = layerCount_, back = 0; i-- > 0 && back < kLayersBack; ++back) {
    Layer& layer = layers_[i];
    if (layer.look == look) {
      layer.boxes.push_back(box);
      return layer;
    }
    if (layer.boxes.size() > kBoxesLookedAt) break;
    if (std::any_of(layer.boxes.begin(), layer.boxes.end(),
                    [&](const Box& other) { return other.touches(box); }))
      break;
  }
  // Layers past `layerCount_` remain from earlier flushes and are reused together with the memory
  // of their vectors.
  if (layerCount_ == layers_.size()) layers_.emplace_back();
  Layer& layer = layers_[layerCount_++];
  layer.look = look;
  layer.points.clear();
  layer.boxes.assign(1, box);
  return layer;
}

void Batch::flush() {
  if (layerCount_ == 0) return;
  target_->use();
  if (!buffer_) glGenBuffers(1, &buffer_);
  if (!arrays_) glGenVertexArrays(1, &arrays_);
  std::size_t total = 0;
  for (std::size_t i = 0; i < layerCount_; ++i) total += layers_[i].points.size();
  glBindVertexArray(arrays_);
  glBindBuffer(GL_ARRAY_BUFFER, buffer_);
  // Passing no data gives the buffer fresh storage, so the device needn't finish earlier draws
  // from the old content before this one is filled.
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(total * sizeof(Point)), nullptr, GL_STREAM_DRAW);
  std::size_t first = 0;
  for (std::size_t i = 0; i < layerCount_; ++i) {
    const std::vector<Point>& points = layers_[i].points;
    glBufferSubData(GL_ARRAY_BUFFER, GLintptr(first * sizeof(Point)),
                    GLsizeiptr(points.size() * sizeof(Point)), points.data());
    first += points.size();
  }
  auto part = [](Program::Attribute place, int size, unsigned type, bool isShare, std::size_t at) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, size, type, isShare, sizeof(Point),
                          reinterpret_cast<const void*>(at));
  };
  part(Program::Position, 2, GL_FLOAT, false, offsetof(Point, x));
  part(Program::Color, 4, GL_UNSIGNED_BYTE, true, offsetof(Point, color));
  part(Program::TexCoord, 2, GL_FLOAT, false, offsetof(Point, u));
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  // The stencil state is set once for all layers, so the layers waiting at any one time must
  // belong to the same shapes and the same mask.
  useShapes();

  first = 0;
  for (std::size_t i = 0; i < layerCount_; ++i) {
    drawLayer(layers_[i], int(first));
    first += layers_[i].points.size();
  }
  layerCount_ = 0;
  glBindVertexArray(0);
  endDrawing();
}

void Batch::drawLayer(const Layer& layer, int first) {
  const Look& look = layer.look;
  if (look.isCut) {
    glEnable(GL_SCISSOR_TEST);
    glScissor(int(look.cut.left), int(look.cut.bottom), int(look.cut.right - look.cut.left),
              int(look.cut.top - look.cut.bottom));
  } else {
    glDisable(GL_SCISSOR_TEST);
  }
  if (look.isOpaque) {
    glDisable(GL_BLEND);
  } else {
    glEnable(GL_BLEND);
    // The source is premultiplied. Multiply gives source * below + below * (1 - alpha), so
    // transparent parts leave what is below as it was; screen gives source + below * (1 - source).
    if (look.blend == Blend::Multiply)
      glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA);
    else if (look.blend == Blend::Screen)
      glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);
    else
      glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  }
  useProgram(look);
  glDrawArrays(GL_TRIANGLES, first, GLsizei(layer.points.size()));
  ++drawCalls_;
}

// A mask overrules the look's own program, because only its shader discards transparent pixels,
// which would otherwise change the stencil too. When a custom program's `use` returns false, the
// drawing falls back to the built-in ones.
void Batch::useProgram(const Look& look) {
  Texture* texture = look.texture;
  if (!texture && (look.isGray || look.program || isMasking_)) texture = whiteTexture();
  // `name()` may bind other textures while it updates this one, so it is called before binding.
  const unsigned name = texture ? static_cast<DeviceTexture*>(texture)->name() : 0;
  Program* used = nullptr;
  if (isMasking_) {
    used = &program(kColored, kDrawMask);
  } else if (look.program && look.program->use()) {
    used = &look.program->program();
  } else if (!texture) {
    used = &program(kColorOnly, kDrawColor);
  } else if (look.isGray) {
    used = &program(kColored, kDrawGray);
  } else {
    used = look.isColored ? &program(kColored, kDrawColored) : &program(kPictureOnly, kDrawPicture);
  }
  used->use();
  // The points are already in pixels, so the second matrix has nothing left to do.
  static const float identity[] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
  used->setMatrices(projection_, identity);
  if (texture) glBindTexture(GL_TEXTURE_2D, name);
}

void Batch::drawStep(Node& node, DrawList::Step step) {
  switch (step) {
    case DrawList::Step::BeginClip:
      return node.beginClip(*this);
    case DrawList::Step::Draw:
      return node.draw(*this);
    case DrawList::Step::AfterChildren:
      return node.drawAfterChildren(*this);
    case DrawList::Step::EndClip:
      return node.endClip(*this);
  }
}

void Batch::draw(Node& tree) {
  // `setNode` overwrites both for each item, so they are kept to be restored at the end. The
  // blend, grey and program of the caller aren't kept: they are back at their defaults afterwards.
  const Transform transform = transform_;
  const Color tint = tint_;
  DrawList list;
  list.collect(tree, transform);
  const std::vector<DrawList::Item>& items = list.items();
  for (std::size_t i = 0; i < items.size(); ++i) {
    Node& node = *items[i].node;
    setNode(items[i].transform, items[i].tint);
    guarded([&] { drawStep(node, items[i].step); });
    // The skipping stops just before the node's own EndClip, which the next round runs, so that
    // the clip is taken off again.
    if (items[i].step != DrawList::Step::BeginClip || !clips_.back().box.isEmpty()) continue;
    // The clip area is empty, so everything inside it is skipped.
    while (i + 1 < items.size() &&
           (items[i + 1].node != &node || items[i + 1].step != DrawList::Step::EndClip))
      ++i;
  }
  setNode(transform, tint);
}

void Batch::custom(const Fn<void(const float*, const float*)>& draw, bool hasDepth) {
  // Earlier drawings must reach the target first, or they would cover what the callback draws.
  flush();
  const bool hasShapes = clips_.back().shapes > 0;
  if (hasDepth && !hasShapes) target_->setShapes(true);
  target_->use();
  const Box& box = clips_.back().box;
  glEnable(GL_SCISSOR_TEST);
  glScissor(int(box.left), int(box.bottom), int(box.right - box.left), int(box.top - box.bottom));
  useShapes();
  const Transform& t = transform_;
  // The square root of the area's scale: 2 by 2 gives 2, and 2 by 8 gives 4. Rotation and
  // mirroring don't change it.
  const double depth = std::sqrt(std::abs(t.a * t.d - t.b * t.c));  // the node's scale
  float modelView[16] = {};
  modelView[0] = float(t.a);
  modelView[1] = float(t.b);
  modelView[4] = float(t.c);
  modelView[5] = float(t.d);
  modelView[10] = float(depth);
  modelView[12] = float(t.tx);
  modelView[13] = float(t.ty);
  modelView[15] = 1;
  // Clearing obeys the depth mask and the scissor, so the mask is opened first and only the depth
  // within the clip box is reset.
  if (hasDepth) {
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
  }
  draw(projection_, modelView);
  target_->use();
  endDrawing();
  if (hasDepth && !hasShapes) target_->setShapes(false);
}

// ---- clips

void Batch::clip(const Rect& area) {
  // A box can clip only when the area's sides stay parallel to the target's, which quarter turns
  // allow as well. Any other area is drawn as a shape, with the node's own look put aside so that
  // its program or blend has no influence.
  const Transform& t = transform_;
  const bool isUpright = (t.b == 0 && t.c == 0) || (t.a == 0 && t.d == 0);
  if (!isUpright) {
    beginMask(false);
    const Look look = look_;
    look_ = Look();
    fill(area, Color());
    look_ = look;
    endMask();
    return;
  }
  const Rect r = t(area);
  const Clip& outer = clips_.back();
  // Neighbouring areas that share an edge round it to the same pixel, so they neither overlap nor
  // leave a gap.
  auto whole = [](double x) { return float(std::floor(x + 0.5)); };
  Box box{std::max(outer.box.left, whole(r.x)), std::max(outer.box.bottom, whole(r.y)),
          std::min(outer.box.right, whole(r.right())), std::min(outer.box.top, whole(r.top()))};
  // Areas that don't meet would give a negative width or height, which `glScissor` rejects.
  if (box.isEmpty()) box = {0, 0, 0, 0};
  clips_.push_back({box, outer.shapes});
}

// A shape raises the stencil value of the pixels within it by one, and later drawings require that
// value. For an inverted shape, all pixels are raised and those within the shape lowered again.
void Batch::useShapes() {
  const int height = clips_.back().shapes;
  if (height == 0 && !isMasking_) return;
  glEnable(GL_STENCIL_TEST);
  glStencilMask(0xff);
  if (!isMasking_) {
    glStencilFunc(GL_EQUAL, height, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    return;
  }
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  // The test also keeps overlapping parts of a shape from counting twice. At height 1 a pixel goes
  // from 1 to 2, and a second triangle over it finds 2 instead of 1 and leaves it. Inverted, all
  // pixels start at 2 and those within the shape drop to 1; drawings then require 2.
  glStencilFunc(GL_EQUAL, isMaskInverted_ ? height + 1 : height, 0xff);
  glStencilOp(GL_KEEP, GL_KEEP, isMaskInverted_ ? GL_DECR : GL_INCR);
}

// Raises or lowers the stencil value of all pixels within the current shapes by one.
void Batch::shiftAll(bool isDown) {
  const Transform transform = transform_;
  const Look look = look_;
  transform_ = Transform();
  look_ = Look();
  isMasking_ = true;
  isMaskInverted_ = isDown;
  // The mask flags must be set before `fill`, which takes its colour and look from them, and stay
  // set until `flush` has read them in `useShapes`.
  fill({0, 0, double(target_->width()), double(target_->height())}, Color());
  flush();
  isMasking_ = false;
  transform_ = transform;
  look_ = look;
}

// What is waiting was drawn under the old shapes and has to go out before the stencil changes.
// Only the first shape switches the target's shapes on; nested ones build on its values.
void Batch::beginMask(bool isInverted) {
  flush();
  if (clips_.back().shapes == 0) target_->setShapes(true);
  if (isInverted) shiftAll(false);
  isMasking_ = true;
  isMaskInverted_ = isInverted;
}

void Batch::endMask() {
  // This has to come before `isMasking_` is reset, or the mask would be drawn as a visible
  // picture.
  flush();
  isMasking_ = false;
  clips_.push_back({clips_.back().box, clips_.back().shapes + 1});
}

void Batch::unclip() {
  if (clips_.size() < 2) return;
  const int shapes = clips_.back().shapes;
  const int outer = clips_[clips_.size() - 2].shapes;
  // Drawings still waiting need the shape that is about to go. A box clip needs no flush, since
  // each layer carries its own cut.
  if (shapes != outer) flush();
  clips_.pop_back();
  if (shapes == outer) return;
  if (outer == 0) {
    target_->setShapes(false);
  } else {
    // The clip is already popped, so the height is the outer one. Pixels the removed shape had
    // raised, say from 1 to 2, match height + 1 and return to 1.
    shiftAll(true);
  }
}
