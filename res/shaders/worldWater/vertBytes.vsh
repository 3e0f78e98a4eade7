// Water on tiles: the picture goes on from tile to tile, since it follows the ground and not the
// sheet.
in vec4 a_position, a_color;
in vec2 a_texCoord;
uniform vec4 u_tileSpace;  // the pixel of the ground's lower left, and the points in a pixel
out vec4 v_color;
out vec2 v_texCoord, v_ground;

const vec2 kPicture = vec2(1728.0, 864.0);  // points of the ground that one picture covers

void main() {
  v_color = a_color;
  v_texCoord = a_texCoord;
  v_ground = (a_position.xy - u_tileSpace.xy) * u_tileSpace.zw / kPicture;
  gl_Position = uProjection * a_position;
}
