// A sprite that darkens itself towards _Color, as far as an overlay of that colour and strength would.
uniform vec4 _Color;
uniform float _OverlayAlpha;

void main() {
    vec4 plain = sprite();
    result = vec4(mix(plain.rgb, _Color.rgb * plain.a, _Color.a * _OverlayAlpha), plain.a);
}
