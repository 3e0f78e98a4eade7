/*
 * Makes two solids as triangle meshes and shows them lit. The vertices go in first, with their
 * normals in the colour slots for the shader, and the allot functions then add triangles by vertex
 * number, so they rely on the order in which the points were added. show() sets up the camera, the
 * shader's light and the pad that turns the solid, and adds neither solid nor pad if the shader is
 * missing.
 */
#include "app/game/lord/developer/litSolids.h"

#include <cmath>
#include <initializer_list>

#include "app/game/lord/developer/demoStage.h"
#include "app/game/lord/developer/printing.h"

namespace {

struct Corner {
  double x, y, z;
};

void addVertex(Mesh& mesh, Corner at, Corner normal) {
  for (double part : {at.x, at.y, at.z}) mesh.positions.push_back(float(part));
  for (double part : {normal.x, normal.y, normal.z, 0.0}) mesh.colors.push_back(float(part));
}

void addTriangles(Mesh& mesh, std::initializer_list<int> corners) {
  for (int corner : corners) mesh.addCorner(corner);
}

// Covers a ring of points with a fan of triangles, which is visible from above or from below.
void allotCirclePoints(Mesh& mesh, int first, int block, bool isFromAbove) {
  // A ring of `block` points takes block - 2 triangles. The flag swaps the last two corners and so
  // the winding: with the ring at 0, the first triangle is 0, 1, 2 or 0, 2, 1.
  for (int k = 1; k <= block - 2; ++k)
    addTriangles(mesh, {first, first + k + isFromAbove, first + k + !isFromAbove});
}

// Adds the wall between two consecutive rings.
void allotCylinderPoints(Mesh& mesh, int bottom, int block) {
  const int top = bottom + block;
  for (int k = 0; k < block - 1; ++k)
    addTriangles(mesh, {bottom + k, bottom + k + 1, top + k, bottom + k + 1, top + k + 1, top + k});
  // Joins the last points to the first ones, as no point is doubled where the ring closes.
  const int last = block - 1;
  addTriangles(mesh, {bottom + last, bottom, top, bottom + last, top, top + last});
}

// Adds the face between two edges that run from pole to pole.
void allotMouhefanggaiPoints(Mesh& mesh, int p, int q, int block) {
  // An edge has block + 1 points. The edges meet at the poles, so one triangle at each end has no
  // area.
  for (int i = 0; i < block; ++i)
    addTriangles(mesh, {p + i, q + i, p + i + 1, p + i + 1, q + i, q + i + 1});
}

Table describe(const Mesh& mesh) {
  auto list = [](const auto& numbers) {
    Table all;
    for (auto number : numbers) all.push(double(number));
    return all;
  };
  return {{"vertices", list(mesh.positions)},
          {"triangles", list(*mesh.triangles)},
          {"colors", list(mesh.colors)}};
}

void show(Mesh mesh, const char* name, double lightIntensity) {
  addCamera({320, 568, 1200});
  const double part = std::sqrt(1 / 3.0);
  Ref<MeshNode> solid =
      VornDCreateMeshNode_3D(std::move(mesh), {1, 1}, {.sources = shaderProgram("litSolids")},
                             {{.name = "u_light", .value = {part, part, part}},
                              {.name = "u_lightIntensity", .value = {lightIntensity}},
                              {.name = "u_camera", .value = {320, 568, 1000}}},
                             nullptr, kCovering);
  if (!solid) return;
  solid->setName(name);
  solid->setPosition(320, 568);
  putOnScene(g_curMeshNode, solid, kAboveAllScreens);
  createCotrollerUI(*solid);
}

}  // namespace

// Returns a cylinder made of four rings: both caps, then both edges of the side, each with the
// normals of its face.
Mesh getCylinderMeshInfo(double r, double h, int block) {
  Mesh mesh{.dimensions = 3};
  for (bool isSide : {false, true})
    for (int top : {0, 1})
      for (int k = 0; k < block; ++k) {
        const double angle = 2 * M_PI * k / block, x = std::cos(angle), y = std::sin(angle);
        addVertex(mesh, {r * x, r * y, h * top},
                  isSide ? Corner{x, y, 0} : Corner{0, 0, top ? 1.0 : -1.0});
      }
  // The caps use rings 0 and 1, the side rings 2 and 3, which repeat the positions so that the rim
  // can have both normals.
  allotCirclePoints(mesh, 0, block, false);
  allotCylinderPoints(mesh, 2 * block, block);
  allotCirclePoints(mesh, block, block, true);
  return mesh;
}

Mesh getMouhefanggaiMesh(double r, int block) {
  Mesh mesh{.dimensions = 3};
  constexpr int kSigns[][2] = {{1, 1}, {-1, 1}, {1, -1}, {-1, -1}};
  for (auto [signX, signY] : kSigns)
    for (int i = 0; i <= block; ++i) {
      const double angle = M_PI * i / block, side = std::abs(r * std::sin(angle));
      const Corner at{signX * side, signY * side, r * std::cos(angle)};
      // At least r, so the division below works for any r above 0. Halfway between the poles, the
      // corner (r, r, 0) gets the normal (0.71, 0.71, 0).
      const double length = std::sqrt(at.x * at.x + at.y * at.y + at.z * at.z);
      addVertex(mesh, at, {at.x / length, at.y / length, at.z / length});
    }
  // Neighbouring edges share one sign: 0 and 1 both lie at positive y, 1 and 3 at negative x. Edge
  // p starts at vertex p * (block + 1).
  constexpr int kFaces[][2] = {{0, 1}, {1, 3}, {3, 2}, {2, 0}};
  for (auto [p, q] : kFaces) allotMouhefanggaiPoints(mesh, p * (block + 1), q * (block + 1), block);
  return mesh;
}

void createCylinder() { show(getCylinderMeshInfo(100, 300, 1000), "meshNode 圆柱体", 1.3); }

void createMouhefanggaiMesh(int block) {
  Mesh mesh = getMouhefanggaiMesh(100, block);
  // Has to come before show(), which takes the mesh over.
  dump(describe(mesh), "getCylinderMeshInfogetCylinderMeshInfo", 10);
  show(std::move(mesh), "meshNode 牟合方盖", 0.8);
}
