// All sprite frames by name. A frame comes from a loaded sheet, else from a picture file, else it
// is drawn by the rules in res/art/.
//
// A sheet is <path>.json beside <path>.png:
//   {"frames": {"gold.png": {"area": [x, y, width, height], "size": [w, h], "offset": [x, y],
//                            "capInsets": [x, y, w, h], "isRotated": false}}}
// Only the area is required; the other fields are left out where they have their default.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/fn.h"
#include "engine/pictures/sprite.h"

class SpriteFrames {
 public:
  static SpriteFrames& get();

  // Returns the frame of that name, which may begin with "#"; null when no sheet, file or rule
  // provides it.
  Ref<SpriteFrame> find(std::string_view name);
  // Whether the frame exists without the rules: in a loaded sheet, as a picture file, or added by
  // `add`.
  bool isLoaded(std::string_view name) const;
  void add(std::string_view name, const Ref<SpriteFrame>& frame);
  // Adds a frame that covers the whole texture.
  Ref<SpriteFrame> add(std::string_view name, const Ref<Texture>& texture);
  // Returns the texture of a picture file, which is read only once. Returns null and logs the
  // reason when it can't be read.
  Ref<Texture> texture(std::string_view file);
  // Loads the texture ahead of its use, without blocking the frame. `done` is told whether it
  // succeeded.
  void loadTextureLater(std::string_view file, Fn<void(bool)> done);
  void forgetTexture(std::string_view file);

  // Each load must be matched by one `unloadSheet`; the last one drops the sheet's frames. A sheet
  // without files loads as well: the rules draw its pictures. Returns false when the sheet is
  // broken. With an `overridePrefix`, the sheet's frames replace those of the same name (without
  // the prefix) while `setOverrides` is on.
  bool loadSheet(std::string_view path, std::string_view overridePrefix = {});
  // Like `loadSheet`, without blocking the frame.
  void loadSheetLater(std::string_view path, std::string_view overridePrefix, Fn<void(bool)> done);
  void unloadSheet(std::string_view path);
  bool isSheetLoaded(std::string_view path) const;
  void setOverrides(bool isOn);
  // Drops all pictures not in use, except those of loaded sheets.
  void dropUnused();
  // Drops everything but the loaded sheets, so that changed files are read again. A frame in use
  // stays valid.
  void forgetFiles();

 private:
  struct Data;
  SpriteFrames();
  Data& data_;
};

// The frame of that name; null for an empty name.
inline Ref<SpriteFrame> frameOrNone(std::string_view name) {
  return name.empty() ? nullptr : spriteFrame(name);
}
