// Pictures may share a texture. Places in a picture are shares of the picture's width and height.
uniform vec4 picture_area;  // the picture's left, top, width and height in the texture

vec2 inPicture(vec2 place) { return (place - picture_area.xy) / picture_area.zw; }
vec2 inTexture(vec2 share) { return picture_area.xy + clamp(share, 0.0, 1.0) * picture_area.zw; }
vec2 repeated(vec2 share) { return picture_area.xy + fract(share) * picture_area.zw; }
