// Adds light in the sprite's shape to what lies beneath; the renderer's alpha is its strength.
uniform vec4 _Color;

void main() {
    result = vec4((premultiplied(_Color * color) * texture(_MainTex, uv).a).rgb, 0.0);
}
