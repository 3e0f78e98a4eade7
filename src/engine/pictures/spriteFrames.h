// All frames by name. One is looked for in the loaded sheets, then as a picture file, then drawn by
// the rules in res/art/.
//
// A sheet is <path>.json beside <path>.png:
//   {"frames": {"gold.png": {"area": [x, y, width, height], "size": [w, h], "offset": [x, y],
//                            "capInsets": [x, y, w, h], "isRotated": false}}}
// with all but the area left out where it says nothing new.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/fn.h"
#include "engine/pictures/sprite.h"

class SpriteFrames {
 public:
  static SpriteFrames& get();

  // The frame of a name, "#" in front is allowed; null when neither sheet, file nor rule gives one.
  Ref<SpriteFrame> find(std::string_view name);
  // Whether the frame is there already: of a loaded sheet or picture, or added. Rules don't count.
  bool isLoaded(std::string_view name) const;
  void add(std::string_view name, const Ref<SpriteFrame>& frame);
  // A frame over the whole texture.
  Ref<SpriteFrame> add(std::string_view name, const Ref<Texture>& texture);
  // The texture of a picture file, read once; null, and the reason in the log, when it can't be.
  Ref<Texture> texture(std::string_view file);
  // The same ahead of its use and without holding up the frame. Tells whether it is there.
  void loadTextureLater(std::string_view file, Fn<void(bool)> done);
  void forgetTexture(std::string_view file);

  // Each loading is given back by one `unloadSheet`; the last drops the sheet's frames. A sheet
  // without files loads too: the rules draw its pictures. False when it is broken. Frames of a
  // sheet with a prefix replace those of the same name while `setOverrides` is on.
  bool loadSheet(std::string_view path, std::string_view overridePrefix = {});
  // The same without holding up the frame.
  void loadSheetLater(std::string_view path, std::string_view overridePrefix, Fn<void(bool)> done);
  void unloadSheet(std::string_view path);
  bool isSheetLoaded(std::string_view path) const;
  void setOverrides(bool isOn);
  // Drops the pictures that nobody shows, except those of loaded sheets.
  void dropUnused();
  // Drops all but the loaded sheets, so that changed files show; who holds a frame keeps it.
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
