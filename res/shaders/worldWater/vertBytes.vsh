// Water on tiles. The pictures of ripples go on from tile to tile, because they are laid over the
// ground and not over the sheet of tiles.
in vec4 a_position, a_color;
in vec2 a_texCoord;
uniform vec4 u_tileSpace;  // the ground's lower left corner in pixels, and the points in a pixel
out vec4 v_color;
out vec2 v_texCoord, v_ground;

const vec2 kPicture = vec2(1728.0, 864.0);  // how many points of the ground a picture covers

void main() {
  v_color = a_color;
  v_texCoord = a_texCoord;
  v_ground = (a_position.xy - u_tileSpace.xy) * u_tileSpace.zw / kPicture;
  gl_Position = uProjection * a_position;
}
