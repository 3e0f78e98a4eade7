// Draws pictures from a description of their look: a shape of some material within a rim, and a
// sign on it. Light falls from above.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/geometry.h"

struct PictureLook {
  enum class Shape : std::uint8_t { Box, Shield, Hexagon, Diamond, Banner, None };
  enum class Grain : std::uint8_t { None, Parchment, Wood, Stone, Water, Grass };
  enum class Fade : std::uint8_t { None, Ends, Down, Up, Left, Glow };
  // A colour with a lighter and a darker shade of it.
  struct Hue {
    Color light, base, dark;
  };
  // A white shape on a transparent background; the look gives it its colours.
  struct Sign {
    const std::uint8_t* opacity = nullptr;
    int size = 0;    // width and height
    int stride = 0;  // bytes from one row to the next
  };

  // A picture in colours of its own, unlike a sign.
  struct Figure {
    const std::uint8_t* pixels = nullptr;  // RGBA, not premultiplied
    int width = 0, height = 0;
  };

  Shape shape = Shape::Box;
  double radius = 6;
  Hue fill;
  double opacity = 1;  // the fill's opacity
  double gloss = 0;    // strength of the shine on the upper half
  double hollow = 0;   // how much the fill darkens towards the rim
  double gap = 0;      // share of the ring left open at the top
  double grainDepth = 1;
  Grain grain = Grain::None;
  Fade fade = Fade::None;

  Hue rim;
  double rimWidth = 0;
  double lineWidth = 1;  // width of the dark outline around everything
  double shadow = 0;     // how far the shadow falls
  bool hasRivets = false;

  Sign sign;
  Hue signHue;
  double signScale = 0.8;  // the sign's size, as a share of the picture's shorter side
  double signX = 0.5;      // centre of the sign, as a share of the width
  double signOpacity = 1;
  bool isSignFlipped = false;
  int signTurns = 0;        // quarter turns, clockwise
  bool isSignFlat = false;  // without outline and light

  Figure figure;  // drawn at the size and place of the sign
};

// Returns RGBA, not premultiplied, the first row on top. With a `tileSize`, the middle part from
// `tileStart` on repeats without a seam.
std::vector<std::uint8_t> paintPicture(const PictureLook& look, int width, int height,
                                       int tileStart = 0, int tileSize = 0);
