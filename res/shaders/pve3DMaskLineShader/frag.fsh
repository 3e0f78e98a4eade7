in vec4 color;

void main() { fragColor = color; }
