// For a blur in which a point counts less the further away it is, and nothing beyond the radius.
uniform vec2 resolution;  // the picture's size in pixels
uniform float blurRadius;
uniform float sampleNum;  // number of steps within the radius

bool blurs() { return blurRadius > 0.0 && sampleNum > 1.0; }
float weightAt(float distance) { return blurRadius - abs(distance); }
