// Sprites that are drawn with a shader program of their own, and operations that change the effect.
// The returned object can be used as the sprite: `scene.add(VornDCreateHueSprite("a.png"))`. It is
// null when there is no such picture. Gray sprites are in grayNodes.h.
#pragma once

#include <string_view>

#include "engine/effects/renderTexture.h"
#include "engine/pictures/sprite.h"

// The name of a picture, or an existing sprite, which is changed.
class SpriteOrName {
 public:
  SpriteOrName(const char* name) : sprite_(make<Sprite>(std::string_view(name))) {}
  SpriteOrName(std::string_view name) : sprite_(make<Sprite>(name)) {}
  SpriteOrName(const std::string& name) : SpriteOrName(std::string_view(name)) {}
  SpriteOrName(const Ref<Sprite>& sprite) : sprite_(sprite) {}
  SpriteOrName(Sprite* sprite) : sprite_(sprite) {}
  const Ref<Sprite>& sprite() const { return sprite_; }

 private:
  Ref<Sprite> sprite_;
};

class ShaderSprite : public Ref<Sprite> {
 public:
  ShaderSprite() = default;
  // Null when the picture or the program is missing.
  ShaderSprite(const SpriteOrName& source, std::string_view programName,
               std::string_view vertexFile, std::string_view fragmentFile);

 protected:
  // The program's inputs for this sprite alone.
  ProgramState& values() const { return *get()->program(); }
};

struct HueSprite : ShaderSprite {
  using ShaderSprite::ShaderSprite;
  void setHue(double angle) const;  // in degrees
};
HueSprite VornDCreateHueSprite(const SpriteOrName& sprite);

// A light over the picture.
struct LightSprite : ShaderSprite {
  using ShaderSprite::ShaderSprite;
  void setLightPos(Point pos = {}) const;  // in the picture
  void setLightColor(Color color = {}) const;
  void setLightRange(double range = 100) const;
};
LightSprite VornDCreateLightSprite(const SpriteOrName& sprite);

// The picture scrolls within its frame; speeds are in pictures per second.
struct UVSprite : ShaderSprite {
  using ShaderSprite::ShaderSprite;
  void setUVSpeed(double xSpeed, double ySpeed) const;
};
UVSprite VornDcreateUVSprite(const SpriteOrName& fileName, double xSpeed, double ySpeed);

// A line on which troops march. Its speed, at most 255, is stored as the sprite's opacity.
struct MarchSprite : ShaderSprite {
  using ShaderSprite::ShaderSprite;
  void setMoveSpeed(double moveSpeed) const;
};
MarchSprite VornDcreateMarchSprite(const SpriteOrName& fileName, double moveSpeed);

struct IntensitySprite : ShaderSprite {
  using ShaderSprite::ShaderSprite;
  void setIntensity(double intensity) const;
};
IntensitySprite VornDCreateIntensitySprite(const SpriteOrName& fileName);

struct GodRaySprite : ShaderSprite {
  using ShaderSprite::ShaderSprite;
  void setLightPos(Point world) const;
};
GodRaySprite VornDCreateGodRaySprite(const SpriteOrName& fileName);

struct DissolveSprite : ShaderSprite {
  using ShaderSprite::ShaderSprite;
  void setAmount(double amount) const;  // from 0, fully visible, to 1, gone
  void setDissColor(Color color) const;
  // The darker a part of this picture is, the sooner the sprite dissolves there. By default the
  // sprite's own picture is used.
  void setDissTexture(const Ref<Texture>& texture) const;
};
DissolveSprite VornDCreateDissolveSprite(const SpriteOrName& fileName);

struct WaterParams {
  double timeFactorU = 1, texFactorU = 10, ampFactorU = 0.01;
  double timeFactorV = 1, texFactorV = 10, ampFactorV = 0.01;
};
ShaderSprite VornDCreateWaterNode(const SpriteOrName& img, const WaterParams& params = {});

// A picture of the current screen, to be shown on top of it; the caller adds it.
Ref<RenderTexture> VornDCreateScreenShot(bool isBlur = false);
