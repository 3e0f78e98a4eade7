// Each point counts less the further it is away, and not at all from the radius on.
uniform vec2 resolution;  // of the picture, in pixels
uniform float blurRadius;
uniform float sampleNum;  // steps in the radius

bool blurs() { return blurRadius > 0.0 && sampleNum > 1.0; }
float weightAt(float distance) { return blurRadius - abs(distance); }
