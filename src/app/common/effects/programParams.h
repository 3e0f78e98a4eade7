// Sets the inputs of shader programs from lists in the code.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/gpu/program.h"

// How a texture is sampled, as OpenGL constants.
struct TexParam {
  int minFilter, magFilter, wrapS, wrapT;
};

struct ProgramParam {
  const char* name;
  std::vector<double> value = {};  // a number, a vector of two to four, or a matrix by columns
  // A texture instead of numbers: a picture's file, or a texture that is already loaded.
  std::string file = {};
  Ref<Texture> texture = {};
  bool hasMipmap = false;
  std::optional<TexParam> texParam = {};
};

// Sets the inputs; those that the program doesn't have are skipped.
void VornDSetProgramStateParam(ProgramState& programState, const std::vector<ProgramParam>& param);
