// Shows the circle in the middle of a picture.
in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform float circle_radius;  // a share of the picture's side
uniform vec4 picture_area;    // left, top, width and height in the texture

void main() {
  float distance = length((v_texCoord - picture_area.xy) / picture_area.zw - 0.5);
  float inside = 1.0 - smoothstep(circle_radius - fwidth(distance), circle_radius, distance);
  fragColor = texture(uTexture, v_texCoord) * v_fragmentColor * inside;
}
