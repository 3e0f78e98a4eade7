/*
 * Finds frames by name and keeps them, along with whole textures and the sheets in use. `find`
 * tries active overrides, known frames, a file and at last the drawing rules, and remembers the
 * outcome, even a failure. Sheets are counted: `use` adds a user, and `unloadSheet` drops the
 * frames with the last one. The calls ending in `Later` queue a `Loading`; `step` collects its
 * decoded picture and then calls `done`. The tables have no lock, so only one thread may use them;
 * other threads just decode.
 */
#include "engine/pictures/spriteFrames.h"

#include <algorithm>
#include <chrono>
#include <future>
#include <memory>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/gpu/deviceTexture.h"
#include "engine/gpu/glContext.h"
#include "engine/pictures/pictureAtlas.h"
#include "engine/pictures/pictureRules.h"
#include "engine/pictures/png.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "engine/system/readAgain.h"

namespace {

// `is_transparent`, together with `std::equal_to<>`, lets the tables be searched with a
// `string_view` without building a string.
struct TextHash {
  using is_transparent = void;
  std::size_t operator()(std::string_view text) const {
    return std::hash<std::string_view>()(text);
  }
};
template <class T>
using ByName = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

// Holds picture files that replace what the rules would draw.
constexpr std::string_view kPictureFolder = "art/pictures/";

std::string_view bare(std::string_view name) {
  if (name.starts_with('#')) name.remove_prefix(1);
  return name;
}

std::string_view withoutFolder(std::string_view name) {
  return name.substr(name.rfind('/') + 1);  // without a slash, the whole name: npos + 1 is 0
}

// Has three states: a picture, an error, or neither. Neither means that the pixels were handed
// over before; `pixelsOf` relies on a failed decode leaving an error text.
struct Decoded {
  std::optional<png::Picture> picture;
  std::string error;
};
// Leaves the colours as they are in the file. The atlas pictures of `fromFile` are handed over
// this way, not premultiplied.
Decoded decode(const std::string& bytes) {
  Decoded result;
  result.picture = png::read(bytes, &result.error);
  return result;
}

// Decodes into the premultiplied pixels that `textureOf` needs. May run on another thread.
Decoded decodeWhole(const std::string& bytes) {
  Decoded result = decode(bytes);
  if (result.picture) DeviceTexture::premultiply(result.picture->pixels);
  return result;
}

// Tries the name as a path first, then its last part in the picture folder: "shop/coin.png" may
// thus come from "art/pictures/coin.png". Returns an empty string when neither exists or the name
// doesn't end in ".png".
std::string fileOf(std::string_view name) {
  if (!name.ends_with(".png")) return {};
  std::string path = files::fullPath(name);
  if (!path.empty()) return path;
  return files::fullPath(std::string(kPictureFolder) + std::string(withoutFolder(name)));
}

void reportBroken(std::string_view file, const std::string& error) {
  logError("the picture " + std::string(file) + " can't be read: " + error);
}

// Returns the decoded pixels. If they were handed over before and the device has since lost them,
// reads the file again.
DeviceTexture::Pixels pixelsOf(const std::string& file, Decoded decoded) {
  if (!decoded.picture && decoded.error.empty())
    decoded = decodeWhole(files::read(fileOf(file)).value_or(""));
  if (decoded.picture) return std::move(decoded.picture->pixels);
  reportBroken(file, decoded.error);
  return {};
}

// Returns null and logs the reason when the picture can't be decoded.
Ref<Texture> textureOf(std::string_view file, Decoded decoded) {
  if (!decoded.picture) {
    reportBroken(file, decoded.error);
    return nullptr;
  }
  // Copied out now because `decoded` moves into the lambda below.
  const int width = decoded.picture->width, height = decoded.picture->height;
  return DeviceTexture::takePixelsLater(
      width, height, [decoded = std::move(decoded), file = std::string(file)]() mutable {
        // The exchange leaves an empty `Decoded` behind, so a second call makes `pixelsOf` read
        // the file again.
        return pixelsOf(file, std::exchange(decoded, {}));
      });
}

// Without a graphics device, pictures are decoded on demand instead of on a thread: a load then
// always finishes in the next frame, however busy the machine is.
std::launch whenToRead() {
  return GlContext::isOpen() ? std::launch::async : std::launch::deferred;
}

// Returns the texture without waiting for its pixels: a thread decodes them, and they are collected
// when the texture is first drawn.
Ref<Texture> textureOf(std::string_view file, std::string bytes) {
  int width = 0, height = 0;
  if (!png::readSize(bytes, &width, &height)) {
    reportBroken(file, "it is no PNG file");
    return nullptr;
  }
  // A future can't be copied, but a shared pointer to it can, and so can the lambda. If the
  // texture goes before its pixels were collected, releasing the last pointer waits for a running
  // thread.
  auto pixels = std::make_shared<std::future<Decoded>>(
      std::async(whenToRead(), [bytes = std::move(bytes)] { return decodeWhole(bytes); }));
  return DeviceTexture::takePixelsLater(width, height, [pixels, file = std::string(file)] {
    // `get` can be called once and leaves the future invalid; a later call passes an empty
    // `Decoded` and so reads the file again.
    return pixelsOf(file, pixels->valid() ? pixels->get() : Decoded());
  });
}

// The list holds x, y, width and height, and its entries count from 1.
Rect rectOf(const Value& list) {
  return {list[1].num(), list[2].num(), list[3].num(), list[4].num()};
}

struct Sheet {
  std::string path;
  // If set, the frames go to `overrides`, and the prefix is cut from their names.
  std::string prefix;
  int uses = 0;
  bool isLoaded = false;
  // The names as they are in the tables, without the prefix, since `unloadSheet` erases by them.
  std::vector<std::string> frames;
};

struct Loading {
  std::string path;
  std::future<Decoded> picture;
  // When false, `picture` is no valid future and must not be waited for.
  bool hasPicture = false;
  Fn<void(bool)> done;
  bool isTexture = false;  // a single texture, not a sheet
};

}  // namespace

struct SpriteFrames::Data {
  ByName<Ref<SpriteFrame>> frames;
  ByName<Ref<SpriteFrame>> overrides;
  // Names that neither a file nor the rules could supply, so that repeated requests don't search
  // again.
  std::unordered_set<std::string, TextHash, std::equal_to<>> unknown;
  std::unordered_set<std::string, TextHash, std::equal_to<>> drawn;  // names drawn by the rules
  ByName<Ref<Texture>> textures;
  std::vector<Sheet> sheets;
  std::vector<Loading> loading;
  PictureAtlas atlas;
  bool usesOverrides = false;
  bool isStepping = false;

  // The pointer holds until a sheet is added or removed, since either may move the elements of the
  // vector.
  Sheet* sheet(std::string_view path) {
    for (Sheet& s : sheets)
      if (s.path == path) return &s;
    return nullptr;
  }
  // The views point into the sheets' own strings, so the result must not outlive a change to
  // `sheets`. Sheets with a prefix are left out because their frames aren't in `frames`.
  std::unordered_set<std::string_view> namesInSheets() const {
    std::unordered_set<std::string_view> names;
    for (const Sheet& s : sheets)
      if (s.prefix.empty()) names.insert(s.frames.begin(), s.frames.end());
    return names;
  }
  Ref<SpriteFrame> fromFile(std::string_view name);
  Sheet& use(std::string_view path, std::string_view prefix);
  bool addFrames(Sheet& sheet, const Ref<Texture>& texture);
  Ref<Texture> addTexture(std::string_view file, const Ref<Texture>& texture);
  void load(Loading loading, const std::string& picture);
  void step();
};

SpriteFrames& SpriteFrames::get() {
  // Never deleted, so static objects can still call it while the program ends.
  static auto* all = new SpriteFrames;
  return *all;
}

SpriteFrames::SpriteFrames() : data_(*new Data) {}

Ref<SpriteFrame> SpriteFrames::find(std::string_view asked) {
  const std::string_view name = bare(asked);
  if (name.empty()) return nullptr;
  if (data_.usesOverrides)
    if (auto at = data_.overrides.find(name); at != data_.overrides.end()) return at->second;
  if (auto at = data_.frames.find(name); at != data_.frames.end()) return at->second;
  if (data_.unknown.contains(name)) return nullptr;
  Ref<SpriteFrame> found = data_.fromFile(name);
  if (!found) {
    // The rules see only the last part of the name, while the tables keep all of it. "a/x.png" and
    // "b/x.png" therefore get separate entries.
    found = pictureByRules(withoutFolder(name));
    data_.drawn.emplace(name);
  }
  if (found)
    data_.frames.emplace(name, found);
  else
    data_.unknown.emplace(name);
  return found;
}

// Tells whether a name has a picture other than one drawn by the rules. A file counts before it
// has been read, and the frames of an override sheet count even while overrides are off.
bool SpriteFrames::isLoaded(std::string_view name) const {
  name = bare(name);
  for (const Sheet& sheet : data_.sheets)
    if (std::find(sheet.frames.begin(), sheet.frames.end(), name) != sheet.frames.end())
      return true;
  if (data_.frames.contains(name) && !data_.drawn.contains(name)) return true;
  return !fileOf(name).empty();
}

void SpriteFrames::add(std::string_view name, const Ref<SpriteFrame>& frame) {
  // `find` looks here before it looks in `unknown`, so a name that failed earlier is found while
  // this entry exists.
  data_.frames.insert_or_assign(std::string(bare(name)), frame);
  if (auto at = data_.drawn.find(bare(name)); at != data_.drawn.end()) data_.drawn.erase(at);
}

Ref<SpriteFrame> SpriteFrames::add(std::string_view name, const Ref<Texture>& texture) {
  if (!texture) return nullptr;
  Ref<SpriteFrame> frame = make<SpriteFrame>();
  frame->name = bare(name);
  frame->texture = texture;
  frame->size = {double(texture->width()), double(texture->height())};
  frame->area = {0, 0, frame->size.width, frame->size.height};
  add(name, frame);
  return frame;
}

// Takes only the size from the file; the pixels are read when the picture is first drawn.
Ref<SpriteFrame> SpriteFrames::Data::fromFile(std::string_view name) {
  const std::string path = fileOf(name);
  if (path.empty()) return nullptr;
  const std::string bytes = files::read(path).value_or("");
  int width = 0, height = 0;
  if (!png::readSize(bytes, &width, &height)) {
    reportBroken(name, "it is no PNG file");
    return nullptr;
  }
  const PictureAtlas::Place place = atlas.add(width, height);
  // The lambda keeps the path and not the bytes, so pictures that are never drawn cost no memory
  // for their file. The file is therefore read a second time.
  PictureAtlas::fillLater(place, width, height, [width, height, path] {
    Decoded decoded = decode(files::read(path).value_or(""));
    if (!decoded.picture) reportBroken(path, decoded.error);
    // The file may have changed since its size was read. The place in the atlas has the old size,
    // so other dimensions give no pixels.
    const bool fits =
        decoded.picture && decoded.picture->width == width && decoded.picture->height == height;
    return fits ? std::move(decoded.picture->pixels) : std::vector<std::uint8_t>();
  });
  Ref<SpriteFrame> frame = make<SpriteFrame>();
  frame->name = name;
  frame->texture = place.texture;
  frame->size = {double(width), double(height)};
  frame->area = {double(place.x), double(place.y), double(width), double(height)};
  return frame;
}

Ref<Texture> SpriteFrames::texture(std::string_view file) {
  if (auto at = data_.textures.find(file); at != data_.textures.end()) return at->second;
  const std::string path = fileOf(file);
  if (path.empty()) {
    logError("the picture " + std::string(file) + " is missing");
    return nullptr;
  }
  // A failure isn't stored, so the next request tries the file again.
  return data_.addTexture(file, textureOf(file, files::read(path).value_or("")));
}

void SpriteFrames::loadTextureLater(std::string_view file, Fn<void(bool)> done) {
  // A texture that is known already gets an empty path, as does a missing file; `step` tells them
  // apart by looking in `textures`.
  data_.load({std::string(file), {}, false, std::move(done), true},
             data_.textures.contains(file) ? "" : fileOf(file));
}

Ref<Texture> SpriteFrames::Data::addTexture(std::string_view file, const Ref<Texture>& texture) {
  // `emplace` keeps an existing entry. If the same file was loaded directly while a thread decoded
  // it, both callers get the first texture.
  return texture ? textures.emplace(file, texture).first->second : nullptr;
}

void SpriteFrames::forgetTexture(std::string_view file) {
  if (auto at = data_.textures.find(file); at != data_.textures.end()) data_.textures.erase(at);
}

// ---- sheets

Sheet& SpriteFrames::Data::use(std::string_view path, std::string_view prefix) {
  Sheet* known = sheet(path);
  if (!known) {
    // May move the other sheets, which ends references to them. The prefix of the first use stays;
    // later ones are ignored.
    sheets.push_back({std::string(path), std::string(prefix)});
    known = &sheets.back();
  }
  ++known->uses;
  return *known;
}

bool SpriteFrames::Data::addFrames(Sheet& sheet, const Ref<Texture>& texture) {
  // Two queued loads of one sheet both arrive here; the second has nothing left to do.
  if (sheet.isLoaded) return true;
  if (!texture) return false;
  sheet.isLoaded = true;
  for (const auto& [key, value] : json::readFile(sheet.path + ".json")["frames"].table()) {
    Ref<SpriteFrame> frame = make<SpriteFrame>();
    frame->name = key.text();
    frame->texture = texture;
    frame->area = rectOf(value["area"]);
    frame->isRotated = value["isRotated"].isTrue();
    if (frame->area.x < 0 || frame->area.y < 0 || frame->area.right() > texture->width() ||
        frame->area.top() > texture->height()) {
      logError("sheet " + sheet.path + ": " + frame->name + " lies outside of the picture");
      continue;
    }
    // The natural size is that of the upright picture: a turned area of 20 x 50 gives 50 x 20,
    // unless the description states a size.
    frame->size = frame->isRotated ? Size{frame->area.height, frame->area.width}
                                   : Size{frame->area.width, frame->area.height};
    if (Value size = value["size"]; size.isTable()) frame->size = {size[1].num(), size[2].num()};
    if (Value o = value["offset"]; o.isTable()) frame->offset = {o[1].num(), o[2].num()};
    if (Value caps = value["capInsets"]; caps.isTable()) frame->capInsets = rectOf(caps);
    std::string_view name = frame->name;
    // With the prefix "dark/", the frame "dark/coin.png" replaces "coin.png". A name without the
    // prefix is entered unchanged.
    if (!sheet.prefix.empty() && name.starts_with(sheet.prefix))
      name.remove_prefix(sheet.prefix.size());
    (sheet.prefix.empty() ? frames : overrides).insert_or_assign(std::string(name), frame);
    sheet.frames.emplace_back(name);
  }
  return true;
}

bool SpriteFrames::loadSheet(std::string_view path, std::string_view overridePrefix) {
  // The use is counted even if loading fails, so each call needs its own `unloadSheet`. A sheet
  // without a description counts as a success with no frames.
  Sheet& sheet = data_.use(path, overridePrefix);
  if (sheet.isLoaded || !files::exists(sheet.path + ".json")) return true;
  const std::string file = sheet.path + ".png";
  return data_.addFrames(sheet, textureOf(file, files::read(file).value_or("")));
}

void SpriteFrames::loadSheetLater(std::string_view path, std::string_view overridePrefix,
                                  Fn<void(bool)> done) {
  // Counted at once, not when the picture arrives, so an `unloadSheet` in between can remove the
  // sheet; `step` then finds none and discards the picture.
  const Sheet& sheet = data_.use(path, overridePrefix);
  const bool hasPicture = !sheet.isLoaded && files::exists(sheet.path + ".json");
  data_.load({sheet.path, {}, false, std::move(done)}, hasPicture ? sheet.path + ".png" : "");
}

// With an empty `picture` path there is nothing to decode, and `next` finishes in the next frame.
void SpriteFrames::Data::load(Loading next, const std::string& picture) {
  if (!isStepping) {
    isStepping = true;
    Stage::get().addStep([this](double) { step(); });
  }
  if (!picture.empty()) {
    next.hasPicture = true;
    // The capture reads the file here, in the calling thread; only the decoding is left to the
    // other one.
    next.picture = std::async(
        whenToRead(), [bytes = files::read(picture).value_or("")] { return decodeWhole(bytes); });
  }
  loading.push_back(std::move(next));
}

void SpriteFrames::Data::step() {
  for (std::size_t i = 0; i < loading.size();) {
    Loading& next = loading[i];
    // A deferred future reports `deferred` and not `timeout`, so it passes here and is decoded by
    // `get` below.
    if (next.hasPicture &&
        next.picture.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) {
      ++i;
      continue;
    }
    // Taken out of the list before `done` runs, since `done` may queue further loads and so move
    // the elements. After the erasure, `i` already stands at the following entry.
    Loading ended = std::move(next);
    loading.erase(loading.begin() + long(i));
    bool isGood = true;
    if (ended.isTexture) {
      if (ended.hasPicture) addTexture(ended.path, textureOf(ended.path, ended.picture.get()));
      // What counts is that the texture is there, whether it came from this load or another.
      isGood = textures.contains(ended.path);
    } else if (Sheet* s = sheet(ended.path); s && ended.hasPicture)  // null: unloaded meanwhile
      isGood = addFrames(*s, textureOf(ended.path + ".png", ended.picture.get()));
    guarded([&] { ended.done(isGood); });
  }
}

void SpriteFrames::unloadSheet(std::string_view path) {
  Sheet* sheet = data_.sheet(path);
  if (!sheet || --sheet->uses > 0) return;
  ByName<Ref<SpriteFrame>>& frames = sheet->prefix.empty() ? data_.frames : data_.overrides;
  // Nodes that hold one of these frames keep it, and its texture, through their own references.
  for (const std::string& name : sheet->frames) frames.erase(name);
  // Comes last because the names and the prefix belong to the sheet; `sheet` is invalid
  // afterwards.
  data_.sheets.erase(data_.sheets.begin() + (sheet - data_.sheets.data()));
}

// True from the first use on, even while a queued load hasn't finished.
bool SpriteFrames::isSheetLoaded(std::string_view path) const { return data_.sheet(path); }

void SpriteFrames::setOverrides(bool isOn) { data_.usesOverrides = isOn; }

void SpriteFrames::dropUnused() {
  const std::unordered_set<std::string_view> held = data_.namesInSheets();
  // One reference means that only the table holds the frame. Frames of sheets stay regardless,
  // because a sheet marked as loaded wouldn't enter them again. Frames go before textures, since
  // they may hold the last other reference to one.
  std::erase_if(data_.frames, [&](const auto& entry) {
    return entry.second->refs() == 1 && !held.contains(entry.first);
  });
  std::erase_if(data_.textures, [](const auto& entry) { return entry.second->refs() == 1; });
}

void SpriteFrames::forgetFiles() {
  const std::unordered_set<std::string_view> held = data_.namesInSheets();
  std::erase_if(data_.frames, [&](const auto& entry) { return !held.contains(entry.first); });
  // A name that had no picture before may have a file by now.
  data_.unknown.clear();
  data_.textures.clear();
}

static const ReadAgain changedPictures("art/",
                                       [](const auto&) { SpriteFrames::get().forgetFiles(); });
