uniform float alpha;

void main() { fragColor = vec4(0, 0, 0, alpha); }
