// The sprite's silhouette in one colour: dims what it covers.
uniform vec4 _Color;

void main() {
    result = premultiplied(_Color * color) * texture(_MainTex, uv).a;
}
