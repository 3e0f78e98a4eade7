// Inputs of shader programs as lists that stand in the code.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/gpu/program.h"

// How a texture is read, in the device's own constants.
struct TexParam {
  int minFilter, magFilter, wrapS, wrapT;
};

struct ProgramParam {
  const char* name;
  std::vector<double> value = {};  // a number, a vector of two to four, or a matrix by columns
  // Instead of numbers: a picture's file, or a texture that is there already.
  std::string file = {};
  Ref<Texture> texture = {};
  bool hasMipmap = false;
  std::optional<TexParam> texParam = {};
};

// What the program lacks is left out.
void VornDSetProgramStateParam(ProgramState& programState, const std::vector<ProgramParam>& param);
