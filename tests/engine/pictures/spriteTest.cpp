/*
 * Checks how pictures become quads, how sheets and textures are loaded and let go, and whether the
 * drawing rules refer to things that exist. The geometry tests draw an Image or a Sprite into a
 * QuadRecorder and ask which texture point lands on a point of the node. The sheet tests write
 * files into a temporary search folder and read them through SpriteFrames::get(), which is shared,
 * so what one test loads or switches on can reach the next. Loads that end later need Stage frames
 * before their callbacks run.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <sstream>
#include <thread>

#include "engine/base/log.h"
#include "engine/base/nameWords.h"
#include "engine/pictures/pictureRules.h"
#include "engine/pictures/png.h"
#include "engine/pictures/sprite.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/render/renderer.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"
#include "engine/system/json.h"

namespace {

// Keeps the vertices of quads instead of drawing them; triangles and clipping leave no trace. The
// list grows from draw to draw until a test clears it.
class QuadRecorder : public Canvas {
 public:
  Color tint() const override { return {}; }
  const Transform& transform() const override { return transform_; }
  void quads(Texture*, const Vertex* vertices, int count) override {
    all.insert(all.end(), vertices, vertices + count);
  }
  void triangles(Texture*, const Vertex*, int) override {}
  void clip(const Rect&) override {}
  void unclip() override {}
  // Returns the point of the texture, in pixels, that is drawn at a point of the node.
  Point source(double x, double y, const Texture& texture) const {
    for (std::size_t i = 0; i + 3 < all.size(); i += 4) {
      const Vertex &a = all[i], &b = all[i + 1], &c = all[i + 2], &d = all[i + 3];
      // The corners run a, b, c, d: a is lowest in x and y, b lies further along x, c is opposite
      // and d lies further along y. Points on an edge count as inside, and the first quad that
      // covers a point answers for it.
      if (x < a.x || x > c.x || y < a.y || y > c.y) continue;
      const double s = (x - a.x) / (c.x - a.x), t = (y - a.y) / (c.y - a.y);
      return {(a.u + (b.u - a.u) * s + (d.u - a.u) * t) * texture.width(),
              (a.v + (b.v - a.v) * s + (d.v - a.v) * t) * texture.height()};
    }
    // Marks a point that no quad covers.
    return {-1, -1};
  }
  std::vector<Vertex> all;

 private:
  Transform transform_;
};

// The area starts at (10, 20) in a texture of 100 × 100, so expected points can be worked out by
// hand: 5 pixels in from its left edge is x = 15. The texture's content doesn't matter, as the
// tests look at vertices alone.
Ref<SpriteFrame> frameOf(double width, double height) {
  Ref<SpriteFrame> frame = make<SpriteFrame>();
  frame->name = "test.png";
  frame->texture = Texture::fromPixels(100, 100, nullptr);
  frame->area = {10, 20, width, height};
  frame->size = {width, height};
  return frame;
}

void expectNear(Point is, Point expected) {
  EXPECT_NEAR(is.x, expected.x, 0.02);
  EXPECT_NEAR(is.y, expected.y, 0.02);
}

}  // namespace

TEST(SpriteTest, StretchesOnlyTheMiddleOfNineParts) {
  const Ref<SpriteFrame> frame = frameOf(30, 30);
  Ref<Image> image = make<Image>();
  image->setFrame(frame);
  EXPECT_EQ(image->size(), (Size{30, 30}));
  image->setSize({200, 90});
  image->setCapInsets({10, 10, 10, 10});
  QuadRecorder canvas;
  image->draw(canvas);
  // Nine parts of four vertices each.
  EXPECT_EQ(canvas.all.size(), 36u);
  // Node y runs up and texture y runs down. Corners keep their scale, so (5, 5) is x = 10 + 5 and
  // y = 20 + 30 - 5. The middle of the node shows the middle of the area.
  expectNear(canvas.source(5, 5, *frame->texture), {15, 45});
  expectNear(canvas.source(195, 85, *frame->texture), {35, 25});
  expectNear(canvas.source(100, 45, *frame->texture), {25, 35});

  image->setFlipped(true, false);
  // Without this, source would still find the quads of the draw before.
  canvas.all.clear();
  image->draw(canvas);
  expectNear(canvas.source(5, 5, *frame->texture), {35, 45});
  // If the image is too small for its corners, they shrink.
  image->setFlipped(false, false);
  image->setSize({10, 30});
  canvas.all.clear();
  image->draw(canvas);
  // Two corners of 10 share a width of 10, so each gets 5. The left one ends at x = 5, which is
  // texture x = 10 + 10.
  expectNear(canvas.source(5, 15, *frame->texture), {20, 35});
}

TEST(SpriteTest, TilesAndCutsTheLastTile) {
  const Ref<SpriteFrame> frame = frameOf(30, 40);
  Ref<Image> image = make<Image>();
  image->setSize({75, 40});
  image->setFrame(frame);
  EXPECT_EQ(image->size(), (Size{75, 40})) << "a size that was given stays";
  image->setFill(Image::Fill::Tile);
  QuadRecorder canvas;
  image->draw(canvas);
  // 75 / 30 is two and a half tiles, which makes three quads. Point 74 lies 14 into the last one
  // and shows texture x = 10 + 14; a squeezed tile would show 38 there.
  EXPECT_EQ(canvas.all.size(), 12u);
  expectNear(canvas.source(40, 10, *frame->texture), {20, 50});
  expectNear(canvas.source(74, 10, *frame->texture), {24, 50});
}

TEST(SpriteTest, ReadsTurnedAndTrimmedFrames) {
  const Ref<SpriteFrame> frame = frameOf(20, 40);  // 40 x 20, stored on its side
  frame->isRotated = true;
  frame->size = {60, 20};
  // The full picture is 60 wide but 40 are stored, and the offset puts them at 10 to 50. The
  // margin draws nothing, as the point (5, 5) shows below.
  frame->offset = {10, 0};
  Ref<Sprite> sprite = make<Sprite>();
  sprite->setFrame(frame);
  QuadRecorder canvas;
  sprite->draw(canvas);
  // Going along the node's x goes down the texture, from y = 20 to 60, and going up the node goes
  // along texture x, from 10 to 30. The points lie 0.01 inside the edges, which is within the
  // tolerance of expectNear.
  expectNear(canvas.source(10.01, 0.01, *frame->texture), {10, 20});
  expectNear(canvas.source(49.99, 0.01, *frame->texture), {10, 60});
  expectNear(canvas.source(49.99, 19.99, *frame->texture), {30, 60});
  expectNear(canvas.source(5, 5, *frame->texture), {-1, -1});
}

TEST(SpriteTest, KeepsItsPictureWhenANameHasNone) {
  Ref<Sprite> sprite = make<Sprite>("#common_btn_green_long.png");
  const std::string name = sprite->frameName();
  EXPECT_EQ(name, "common_btn_green_long.png");
  EXPECT_FALSE(sprite->setFrame(""));
  EXPECT_FALSE(sprite->setFrame("no picture"));
  EXPECT_EQ(sprite->frameName(), name);
  Ref<Node> copy = sprite->clone();
  EXPECT_EQ(static_cast<Sprite&>(*copy).frame(), sprite->frame());
}

// Gives each test a folder on the search path and takes both away afterwards. The shared
// SpriteFrames isn't reset here, so tests unload their sheets themselves.
class SpriteFramesTest : public testing::Test {
 protected:
  void SetUp() override {
    folder_ = testing::TempDir() + "spriteFrames";
    std::filesystem::create_directories(folder_);
    files::addSearchPath(folder_);
  }
  void TearDown() override {
    files::clearSearchPaths();
    std::filesystem::remove_all(folder_);
    freeRetired();
  }
  // ASSERT_TRUE leaves just this helper, so after a failed write the test itself carries on.
  void write(const std::string& name, const std::string& bytes) {
    ASSERT_TRUE(files::write(folder_ + "/" + name, bytes));
  }
  static std::string picture(int width, int height) {
    return png::write({width, height, std::vector<std::uint8_t>(width * height * 4, 200)});
  }
  std::string folder_;
};

TEST_F(SpriteFramesTest, CountsTheUsesOfASheet) {
  SpriteFrames& frames = SpriteFrames::get();
  write("sheet.png", picture(64, 32));
  write(
      "sheet.json",
      R"({"frames": {"a_sheet.png": {"area": [0, 0, 12, 10]}, "out.png": {"area": [60, 0, 9, 9]}}})");
  LogRecorder log;
  // out.png would reach x = 60 + 9 = 69 in a sheet 64 wide. It is reported, yet the sheet counts
  // as loaded.
  EXPECT_TRUE(frames.loadSheet("sheet"));
  EXPECT_TRUE(log.has("out.png lies outside"));
  // A second load adds a use. The first unload below therefore leaves one, and dropUnused must
  // keep the frame; the second unload ends it.
  EXPECT_TRUE(frames.loadSheet("sheet"));
  EXPECT_EQ(spriteFrame("#a_sheet.png")->size, (Size{12, 10}));
  frames.unloadSheet("sheet");
  frames.dropUnused();
  EXPECT_TRUE(frames.isLoaded("a_sheet.png"));
  frames.unloadSheet("sheet");
  EXPECT_FALSE(frames.isLoaded("a_sheet.png"));
  // One unload more than there were loads has to do no harm.
  frames.unloadSheet("sheet");
  EXPECT_NE(spriteFrame("a_sheet.png"), nullptr) << "the rules draw it again";
}

TEST_F(SpriteFramesTest, LoadsLaterAndReplacesFramesForALanguage) {
  SpriteFrames& frames = SpriteFrames::get();
  write("later.png", picture(8, 8));
  write("later.json", R"({"frames": {"__AR_logo.png": {"area": [0, 0, 8, 8]}}})");
  int ended = 0;
  // A callback adds to the count when its result is true, so reaching 2 requires the sheet without
  // files to report true as well.
  frames.loadSheetLater("later", "__AR_", [&](bool isGood) { ended += isGood; });
  frames.loadSheetLater("of no files", "", [&](bool isGood) { ended += isGood; });
  // Neither callback may run inside loadSheetLater itself.
  EXPECT_EQ(ended, 0);
  // Gives up after 1000 rounds, so a lost callback fails the test instead of hanging it.
  for (int i = 0; i < 1000 && ended < 2; ++i) {
    Stage::get().frame(0.01);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(ended, 2);
  frames.setOverrides(false);  // an earlier test may have turned on the pictures for Arabic
  // Taken while overrides are off. With them on, __AR_logo.png answers for logo.png, and switching
  // back has to return this same frame.
  const Ref<SpriteFrame> usual = spriteFrame("logo.png");
  frames.setOverrides(true);
  EXPECT_EQ(spriteFrame("logo.png")->size, (Size{8, 8}));
  frames.setOverrides(false);
  EXPECT_EQ(spriteFrame("logo.png"), usual);
  frames.unloadSheet("later");
}

TEST_F(SpriteFramesTest, APictureThatIsNeverDrawnGoesWithItsFrame) {
  write("large.png", picture(600, 4));
  Ref<SpriteFrame> frame = spriteFrame("large.png");
  ASSERT_TRUE(frame);
  // A weak reference doesn't keep the texture alive. It can turn false once forgetFiles and the
  // cleared frame have let go and freeRetired has run.
  const Weak<Texture> texture(frame->texture);
  SpriteFrames::get().forgetFiles();
  frame = nullptr;
  freeRetired();
  EXPECT_FALSE(texture);
}

TEST_F(SpriteFramesTest, ReadsATextureAheadOfItsUse) {
  SpriteFrames& frames = SpriteFrames::get();
  write("ahead.png", picture(64, 32));
  std::vector<bool> ended;
  auto note = [&](bool isThere) { ended.push_back(isThere); };
  frames.loadTextureLater("ahead.png", note);
  frames.loadTextureLater("nowhere.png", note);
  while (ended.size() < 2) Stage::get().frame(1.0 / 60);
  // Either load may end first, so the test asks for one true and one false in whatever order.
  EXPECT_NE(ended[0], ended[1]);
  // With the file gone, the texture has to come from what was read ahead.
  files::remove(files::fullPath("ahead.png"));
  Ref<Texture> texture = frames.texture("ahead.png");
  ASSERT_TRUE(texture);
  EXPECT_EQ(texture->width(), 64);
}

TEST_F(SpriteFramesTest, TellsOfBrokenPicturesAndGoesOn) {
  SpriteFrames& frames = SpriteFrames::get();
  write("broken_one.png", "no picture");
  // Twenty bytes end inside the PNG's header, right after the width. The JSON beside it is well
  // formed, so the sheet fails because of its picture.
  write("cut_off.png", picture(64, 64).substr(0, 20));
  write("cut_off.json", "{}");
  LogRecorder log;
  EXPECT_NE(spriteFrame("broken_one.png"), nullptr) << "drawn by the rules instead";
  EXPECT_TRUE(log.has("broken_one.png can't be read"));
  EXPECT_FALSE(frames.loadSheet("cut_off"));
  EXPECT_TRUE(log.has("cut_off.png can't be read"));
  EXPECT_EQ(frames.texture("nowhere.png"), nullptr);
  EXPECT_TRUE(log.has("nowhere.png is missing"));
  frames.unloadSheet("cut_off");
}

// Everything that the rules name must exist, or pictures would silently lack it.
TEST(PictureRulesTest, NameOnlyWhatThereIs) {
  const Table rules = json::readFile("art/rules.json");
  // A sign is given as one name or as a table of names.
  auto expectSign = [](const Value& name) {
    if (name.isText())
      EXPECT_TRUE(files::exists("art/signs/" + name.text() + ".png")) << name.text();
    for (const Value& sign : name.table().values())
      EXPECT_TRUE(files::exists("art/signs/" + sign.text() + ".png")) << sign.text();
  };
  // Names with a "#", which stands for a number, aren't checked.
  auto expectPicture = [](const Value& name) {
    if (!name.isText() || name.text().find('#') != std::string::npos) return;
    EXPECT_TRUE(files::exists("art/pictures/" + name.text() + ".png")) << name.text();
  };
  // A pattern must be written in the way names are split into words: "circle+16", never "circle16".
  auto expectNames = [](const Value& patterns) {
    std::istringstream list(patterns.text());
    for (std::string pattern; list >> pattern;) {
      // A pattern is tried on itself without its stars: "btn*" must fit the name "btn". Stars
      // alone or a bare "#" leave no name to try and are passed over.
      std::string name = pattern;
      std::erase(name, '*');
      if (!name.empty() && name != "#") EXPECT_TRUE(NameWords(name).fit(pattern)) << pattern;
    }
  };
  // Checks what one style or rule refers to: patterns, signs, pictures, a style and colours. A hue
  // that isn't text names no colour and isn't looked up.
  auto expectLook = [&](const Table& look) {
    expectNames(look["names"]);
    expectSign(look["sign"]);
    expectPicture(look["picture"]);
    for (const Value& picture : look["picture"].table().values()) expectPicture(picture);
    if (look["style"].isText())
      EXPECT_TRUE(rules["styles"][Key(look["style"].text())].isTable()) << look["style"].text();
    for (const char* part : {"hue", "signHue", "fillHue", "rim"})
      if (Value hue = look[part]; hue.isText())
        EXPECT_TRUE(rules["colors"][Key(hue.text())].isTable()) << hue.text();
  };
  // Here the key is the sign and the value holds its patterns. Under "hues" the key is a colour.
  for (const auto& [name, words] : rules["signs"].table()) {
    expectSign(Value(name));
    expectNames(words);
  }
  for (const auto& [name, words] : rules["hues"].table()) {
    EXPECT_TRUE(rules["colors"][name].isTable()) << name.text();
    expectNames(words);
  }
  for (const auto& [name, style] : rules["styles"].table()) expectLook(style.table());
  for (const Value& rule : rules["rules"].table().values()) expectLook(rule.table());
  // These files hold their rules at the top level, not under "rules" as in rules.json.
  for (const files::Entry& feature : files::list("art/rules"))
    for (const Value& rule : json::readFile("art/rules/" + feature.name).values())
      expectLook(rule.table());
}

TEST(PictureRulesTest, ColourFollowsTheName) {
  if (!Renderer::openOffscreen()) GTEST_SKIP() << "no device to draw with";
  // Draws the named picture at 200 × 60 over transparent black and returns the pixel at row 30,
  // column 100. The index is multiplied by 4 because a pixel takes four bytes.
  auto middle = [](const char* name) {
    Ref<Node> scene = make<Node>();
    Ref<Image> image = make<Image>(name);
    image->setAnchor(0, 0);
    image->setSize({200, 60});
    scene->add(image);
    DrawTarget target(200, 60);
    target.clear({0, 0, 0, 0});
    Renderer::get()->draw(*scene, target, {});
    const std::vector<std::uint8_t> pixels = target.pixels();
    const std::uint8_t* p = &pixels[(30 * 200 + 100) * 4];
    return Color{p[0], p[1], p[2], p[3]};
  };
  // This setting isn't tied to one image, so it has to be chosen before the pictures are drawn.
  showSlatePictures(false);
  const Color yes = middle("own_btn_green_long.png"), no = middle("own_btn_red_long.png");
  EXPECT_GT(yes.g, yes.r);
  EXPECT_GT(no.r, 2 * no.g);
  showSlatePictures(true);
  EXPECT_NE(middle("other_btn_red_long.png"), no) << "the second edition has its own colours";
  // The target was cleared to alpha 0, and this picture must leave it so.
  EXPECT_EQ(middle("common_transparent.png").a, 0);
}
