#include "engine/pictures/pictureRules.h"

#include <algorithm>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/base/nameWords.h"
#include "engine/pictures/pictureAtlas.h"
#include "engine/pictures/picturePainter.h"
#include "engine/pictures/png.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "engine/text/glyphAtlas.h"

namespace {

constexpr std::string_view kEnding = ".png";
constexpr std::string_view kAnyName = "*";  // the rule that fits every name
// How many pixels are drawn for a part that stretches, and for a part that repeats.
constexpr int kStretch = 4, kTile = 96;
constexpr int kCaptionSide = 96;
// Larger pictures are drawn at half their size, unless they stretch or show a figure from a file.
constexpr int kLargestDrawn = 400;

bool isSlateShown = false;

// ---- the files

Color colorOf(const Value& text) {
  const unsigned long hex =
      std::strtoul(text.text().c_str() + (text.text().empty() ? 0 : 1), nullptr, 16);
  return {std::uint8_t(hex >> 16), std::uint8_t(hex >> 8), std::uint8_t(hex)};
}

// A sign is read from a file of its own when it is first shown. Its pixels are kept, since the look
// refers to them.
PictureLook::Sign signNamed(const std::string& name) {
  static auto* known = new std::unordered_map<std::string, png::Picture>;
  auto [at, isNew] = known->try_emplace(name);
  png::Picture& picture = at->second;
  if (isNew) {
    const std::string file = "art/signs/" + name + ".png";
    std::string error = "it is missing";
    std::optional<std::string> bytes = files::read(file);
    std::optional<png::Picture> read = bytes ? png::readOpacity(*bytes, &error) : std::nullopt;
    if (read)
      picture = std::move(*read);
    else
      logError("the sign " + file + " can't be read: " + error);
  }
  if (picture.pixels.empty()) return {};
  return {picture.pixels.data(), picture.width, picture.width};
}

// Reads the file of a picture that other pictures show on a background of their own or in another
// size. The file is read for each of them, and its pixels aren't kept.
png::Picture figureNamed(const std::string& name) {
  const std::string file = "art/pictures/" + name + ".png";
  std::string error = "it is missing";
  const std::optional<std::string> bytes = files::read(file);
  std::optional<png::Picture> read = bytes ? png::read(*bytes, &error) : std::nullopt;
  if (!read) logError("the picture " + file + " can't be read: " + error);
  return read ? std::move(*read) : png::Picture();
}

// Words, either hues or signs, and the patterns that find them in names.
struct FoundWords {
  explicit FoundWords(const Table& section) {
    for (const auto& [word, its] : section) {
      patterns.add(its.view(), int(words.size()));
      words.push_back(word.text());
    }
  }
  // The last word that fits, or "".
  std::string in(const NameWords& name) const {
    const std::vector<int> found = patterns.fitting(name);
    return found.empty() ? "" : words[std::size_t(found.back())];
  }

  NamePatterns patterns;
  std::vector<std::string> words;
};

struct Rules {
  // Reads the general rules, then those of each feature in the order of their file names.
  Rules() {
    for (const files::Entry& file : files::list("art/rules"))
      for (const Value& rule : json::readFile("art/rules/" + file.name).values()) list.push(rule);
    for (int i = 1; i <= list.size(); ++i) patterns.add(list[i]["names"].view(), i);
  }

  Table all = json::readFile("art/rules.json");
  Table list = all["rules"].table();
  NamePatterns patterns;  // find the rules in `list` that fit a name
  FoundWords hues{all["hues"].table()}, signs{all["signs"].table()};
};

const Rules& rules() {
  static const auto* rules = new Rules;
  return *rules;
}

// When a texture is first drawn, all pictures on it are painted. Pictures with signs have textures
// of their own, so that a screen without signs doesn't read the signs' files.
PictureAtlas& atlas(bool hasSign) {
  static auto *plain = new PictureAtlas, *withSigns = new PictureAtlas;
  return hasSign ? *withSigns : *plain;
}

// ---- from a name to a look

// What the rules say about one name.
class Description {
 public:
  explicit Description(const NameWords& words) : words_(words) {
    const Table styles = rules().all["styles"].table();
    for (int number : rules().patterns.fitting(words)) {
      const Value rule = rules().list[number];
      if (Value style = rule["style"]; style.isText()) {
        properties_ = styles[style.view()].table().copy();
        hasOwnSign_ = false;
      }
      isKnown_ |= rule["names"].view() != kAnyName;
      hasOwnSign_ |= !rule["sign"].isNothing();
      if (!rule["sign"].isNothing()) properties_.set("picture", Value());
      properties_.merge(rule.table());
    }
    hue_ = rules().hues.in(words);
    sign_ = rules().signs.in(words);
    isKnown_ |= !sign_.empty();
  }

  bool isEmpty() const { return properties_.isEmpty(); }
  // Whether the rules say more about this name than about every name.
  bool isKnown() const { return isKnown_; }
  bool is(const char* name) const { return properties_[name].isTrue(); }
  double number(const char* name, double fallback) const { return chosen(name).num(fallback); }
  std::string text(const char* name) const { return chosen(name).text(); }
  Size size() const {
    const Value size = properties_["size"];
    return {size[1].num(64), size[2].num(64)};
  }

  // The hue of a part of the picture. The part that the style tints gets the hue that the picture's
  // name mentions; the other parts have hues of their own.
  PictureLook::Hue hue(const char* part, const char* property, const char* fallback) const {
    std::string tinted = text("tints");
    if (tinted.empty()) tinted = "fill";
    std::string name = tinted == part ? (hue_.empty() ? text("hue") : hue_) : text(property);
    if (name.empty()) name = fallback;
    Value tones = rules().all["colors"][Key(name)];
    if (Value own = rules().all["slate"][Key(name)]; isSlateShown && own.isTable()) tones = own;
    return {colorOf(tones[1]), colorOf(tones[2]), colorOf(tones[3])};
  }
  std::string sign() const {
    if (Value has = properties_["hasSign"]; has.isBool() && !has.isTrue()) return {};
    if (!properties_["picture"].isNothing()) return {};
    return sign_.empty() || hasOwnSign_ ? text("sign") : sign_;
  }
  // The text on the picture, and the figure that it shows. "#" is replaced by the number in the
  // name.
  std::string caption() const { return numbered("caption"); }
  std::string figure() const { return numbered("picture"); }
  std::string grain() const {
    const std::string grain = text("grain");
    const Value own = rules().all["slateGrains"][Key(grain)];
    return isSlateShown && own.isText() ? own.text() : grain;
  }

 private:
  std::string numbered(const char* property) const {
    std::string words = text(property);
    if (std::size_t at = words.find('#'); at != words.npos)
      words.replace(at, 1, std::to_string(words_.number()));
    return words;
  }
  Value chosen(const char* name) const {
    const Value value = properties_[name];
    if (!value.isTable() || value.table().size() == 0) return value;
    return value[int(words_.number() % unsigned(value.table().size())) + 1];
  }

  const NameWords& words_;
  Table properties_;
  std::string hue_, sign_;
  bool hasOwnSign_ = false;  // the sign comes from a rule, not from the style
  bool isKnown_ = false;
};

template <class T>
T oneOf(const std::string& name, std::initializer_list<std::pair<const char*, T>> all, T fallback) {
  for (const auto& [known, value] : all)
    if (name == known) return value;
  return fallback;
}

PictureLook lookOf(const Description& d) {
  using Look = PictureLook;
  Look look;
  look.shape = oneOf(d.text("shape"),
                     {{"shield", Look::Shape::Shield},
                      {"hexagon", Look::Shape::Hexagon},
                      {"diamond", Look::Shape::Diamond},
                      {"banner", Look::Shape::Banner},
                      {"none", Look::Shape::None}},
                     Look::Shape::Box);
  look.grain = oneOf(d.grain(),
                     {{"parchment", Look::Grain::Parchment},
                      {"wood", Look::Grain::Wood},
                      {"stone", Look::Grain::Stone},
                      {"water", Look::Grain::Water},
                      {"grass", Look::Grain::Grass}},
                     Look::Grain::None);
  look.fade = oneOf(d.text("fade"),
                    {{"ends", Look::Fade::Ends},
                     {"down", Look::Fade::Down},
                     {"up", Look::Fade::Up},
                     {"left", Look::Fade::Left},
                     {"glow", Look::Fade::Glow}},
                    Look::Fade::None);
  look.radius = d.number("radius", 6);
  look.fill = d.hue("fill", "fillHue", "black");
  look.opacity = d.number("opacity", 1);
  look.gloss = d.number("gloss", 0);
  look.hollow = d.number("hollow", 0);
  look.gap = d.number("gap", 0);
  look.rim = d.hue("rim", "rim", "gold");
  look.rimWidth = d.number("rimWidth", 0);
  look.lineWidth = d.number("line", 1);
  look.shadow = d.number("shadow", 0);
  look.hasRivets = d.is("hasRivets");
  look.signHue = d.hue("sign", "signHue", "cream");
  look.signScale = d.number("signScale", 0.8);
  look.signX = d.number("signX", 0.5);
  look.signOpacity = d.number("signOpacity", 1);
  look.isSignFlat = d.is("isSignFlat");
  look.isSignFlipped = d.is("isSignFlipped");
  look.signTurns = int(d.number("signTurns", 0));
  return look;
}

// How many pixels at each end of a side aren't stretched: rim, corner and inner shadow.
int capOf(const PictureLook& look, bool isTiled) {
  const double rim = look.shadow + 1 + look.lineWidth + look.rimWidth;
  return int(rim + std::max({look.radius, look.hollow > 0 ? (isTiled ? 22.0 : 10.0) : 0.0, 4.0}));
}

}  // namespace

void showSlatePictures(bool isShown) { isSlateShown = isShown; }

Ref<SpriteFrame> pictureByRules(std::string_view name) {
  if (!name.ends_with(kEnding) || name.size() == kEnding.size()) return nullptr;
  const NameWords words(name.substr(0, name.size() - kEnding.size()));
  const Description description(words);
  if (description.isEmpty()) return nullptr;
  if (!description.isKnown())
    logWarning("no rule in res/art tells what the picture " + std::string(name) + " shows");
  const PictureLook look = lookOf(description);
  Ref<SpriteFrame> frame = make<SpriteFrame>();
  frame->name = name;
  frame->size = description.size();

  // Pictures that stretch are drawn no larger than their corners need.
  int width = int(frame->size.width), height = int(frame->size.height);
  int tileStart = 0, tileSize = 0;
  const bool hasFigure = !description.figure().empty();  // figures aren't stretched
  const std::string stretch = hasFigure ? "" : description.text("stretch");
  if (stretch == "tile") {
    frame->isTiled = true;
    tileStart = capOf(look, true);
    tileSize = kTile;
    width = height = 2 * tileStart + kTile;
    frame->capInsets = {double(tileStart), double(tileStart), kTile, kTile};
  } else if (stretch == "x" || stretch == "both") {
    const int cap = look.shape == PictureLook::Shape::Banner ? height : capOf(look, false);
    const int capY = std::min(cap, height / 2 - 1);
    width = 2 * cap + kStretch;
    frame->capInsets = {double(cap), double(capY), kStretch, double(height - 2 * capY)};
  } else if (stretch == "whole") {
    tileSize = width;  // the whole picture repeats
  } else if (std::max(width, height) > kLargestDrawn && !hasFigure) {
    width /= 2;
    height /= 2;
  }

  frame->isOpaque = (tileSize > 0 || frame->capInsets.width > 0) && look.opacity >= 1 &&
                    look.shape == PictureLook::Shape::Box && look.fade == PictureLook::Fade::None;

  const PictureAtlas::Place place = atlas(!description.sign().empty()).add(width, height);
  frame->texture = place.texture;
  frame->area = {double(place.x), double(place.y), double(width), double(height)};
  auto paint = [=, sign = description.sign(), caption = description.caption(),
                figure = description.figure()] {
    PictureLook signed_ = look;
    std::vector<std::uint8_t> letters;
    if (!caption.empty()) {
      letters = GlyphAtlas::squareOf(caption, kCaptionSide);
      signed_.sign = {letters.data(), kCaptionSide, kCaptionSide};
    } else if (!sign.empty()) {
      signed_.sign = signNamed(sign);
    }
    png::Picture shown;
    if (!figure.empty()) {
      shown = figureNamed(figure);
      if (!shown.pixels.empty()) signed_.figure = {shown.pixels.data(), shown.width, shown.height};
    }
    return paintPicture(signed_, width, height, tileStart, tileSize);
  };
  PictureAtlas::fillLater(place, width, height, paint);
  return frame;
}
