// The vertices of a mesh, and their buffers on the graphics device.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/gpu/opengl_ext.h"

// Flat lists with a few numbers per vertex. Empty lists aren't passed to the program.
struct Mesh {
  std::vector<float> positions;                   // x, y; or x, y, z
  std::vector<float> texCoords;                   // u, v
  std::vector<float> colors;                      // r, g, b, a from 0 to 1
  std::vector<float> normals;                     // as many numbers per vertex as `positions`
  std::vector<float> tangents, binormals;         // x, y, z
  std::vector<float> blendWeights, blendIndices;  // of up to four joints that move the vertex
  // Indices of vertices, from 0. Without a list all vertices are drawn in their order.
  std::optional<std::vector<std::uint16_t>> triangles = {};
  int dimensions = 2;
  bool isStrip = false;  // each vertex makes a triangle with the two before it
  int vertexCount() const { return int(positions.size()) / dimensions; }
  void addCorner(int place) {
    if (!triangles) triangles.emplace();
    triangles->push_back(std::uint16_t(place));
  }
};

// The device's buffers of a mesh, made when it is first drawn. Drawing needs an open device; the
// rest doesn't.
class MeshBuffers {
 public:
  MeshBuffers() = default;
  ~MeshBuffers() { clean(); }
  MeshBuffers(const MeshBuffers&) = delete;
  MeshBuffers& operator=(const MeshBuffers&) = delete;

  // Draws with the device's current program. The mesh must stay the same until `clean`.
  void draw(const Mesh& mesh);
  void clean();

 private:
  void build(const Mesh& mesh);

  std::vector<unsigned> buffers_;
  gl::VertexArray arrays_;
  int device_ = 0;  // GlContext::lostCount() when the buffers were made
};
