/*
 * Builds a program when the cache has none of that name; a failed build isn't kept, so later calls
 * retry.
 */
#include "app/common/effects/sharedPrograms.h"

Ref<Program> sharedProgram(std::string_view name, std::string_view vertexFile,
                           std::string_view fragmentFile) {
  if (Ref<Program> known = Program::cached(name)) return known;
  Ref<Program> program = Program::fromFiles(vertexFile, fragmentFile);
  if (program) Program::cache(name, program);
  return program;
}
