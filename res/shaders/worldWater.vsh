// Knows where on its map a point lies.
in vec4 a_position;
uniform vec3 map_place;  // the map's lower left corner, and its scale
out vec2 v_place;        // in pictures of a thousand points

void main() {
  v_place = (a_position.xy - map_place.xy) / map_place.z / 1000.0;
  gl_Position = uProjection * a_position;
}
