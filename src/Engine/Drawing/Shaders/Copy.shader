// Blits a texture as it is.
shader    Screen/Copy
texture   _MainTex   white

[blit]
void main() { color = texture(_MainTex, uv); }
