/*
 * Builds a cylinder, or a sector of one, whose vertices carry hue, saturation and lightness in
 * place of a finished colour, and puts it on the scene. hslCylinder() makes the mesh; show() adds
 * the camera and hands the mesh to createMeshNode(), which places the solid and lets drags turn
 * it.
 */
#include "app/game/lord/developer/colourSolids.h"

#include <cmath>

#include "app/game/lord/developer/demoStage.h"

namespace {

constexpr double kRadius = 100;

void addVertex(Mesh& mesh, double degree, double radius, double z, double hue, double lightness) {
  const double angle = degree * M_PI / 180;
  for (double part : {radius * std::cos(angle), radius * std::sin(angle), z})
    mesh.positions.push_back(float(part));
  // The saturation is 0 on the axis and 1 on the rim; the values between come from interpolation
  // across the triangles.
  for (double part : {hue, radius > 0 ? 1.0 : 0.0, lightness, 0.0})
    mesh.colors.push_back(float(part));
}

void addTriangle(Mesh& mesh, int a, int b, int c) {
  for (int corner : {a, b, c}) mesh.addCorner(corner);
}

void createMeshNode(Mesh mesh) {
  Ref<MeshNode> solid = VornDCreateMeshNode_3D(
      std::move(mesh), {1000, 1000}, {.sources = shaderProgram("shaderTest", "pqlTest")},
      {{.name = "u_eyePos", .value = {0, 0, 1000}}}, nullptr, kCovering);
  if (!solid) return;
  solid->setName("meshNode");
  solid->setPosition(320, 1000);
  putOnScene(g_meshNode, solid, kAboveScreens);
  createCotrollerUI(*solid);
}

void show(Mesh mesh) {
  addPCamera({0, 300, 1000}, {0, 0, 0});
  createMeshNode(std::move(mesh));
}

}  // namespace

// In a full turn, the first and the last rim point are in the same place but differ in hue, so that
// no triangle spans all hues.
Mesh hslCylinder(double radius, double height, int fromDegree, int toDegree) {
  Mesh mesh{.dimensions = 3};
  const int ring = toDegree - fromDegree + 1;
  // Numbers the points layer by layer, the centre before its rim. From 90 to 270 degrees `ring` is
  // 181, so the bottom centre is 0, its rim 1 to 181, the top centre 182 and its rim 183 to 363.
  for (int lightness : {0, 1}) {
    addVertex(mesh, 0, 0, height * lightness, 0, lightness);
    for (int degree = fromDegree; degree <= toDegree; ++degree)
      addVertex(mesh, degree, radius, height * lightness, degree / 360.0, lightness);
  }
  const int topCenter = ring + 1;
  for (int i = 1; i < ring; ++i) addTriangle(mesh, i, i + 1, 0);
  for (int i = topCenter + 1; i < topCenter + ring; ++i) addTriangle(mesh, i, i + 1, topCenter);
  for (int i = 1; i < ring; ++i) {
    addTriangle(mesh, i, i + 1, topCenter + i);
    addTriangle(mesh, i + 1, topCenter + i + 1, topCenter + i);
  }
  // A full turn has 361 rim points and no cut to close.
  if (ring > 360) return mesh;

  // Where the solid is cut, the axis has the hue of the cut.
  const int axis = 2 * ring + 2;
  // Adds, from `axis` on, the bottom points for the first and the last angle, then both top
  // points.
  for (int lightness : {0, 1})
    for (int degree : {fromDegree, toDegree})
      addVertex(mesh, 0, 0, height * lightness, degree / 360.0, lightness);
  const int firstTop = topCenter + 1, lastTop = topCenter + ring;
  addTriangle(mesh, ring, axis + 1, lastTop);
  addTriangle(mesh, lastTop, axis + 1, axis + 3);
  addTriangle(mesh, axis + 2, axis, firstTop);
  addTriangle(mesh, firstTop, axis, 1);
  return mesh;
}

void hslModel() { show(hslCylinder(kRadius, 300, 0, 360)); }
void hslModel_2() { show(hslCylinder(kRadius, 200, 90, 270)); }
