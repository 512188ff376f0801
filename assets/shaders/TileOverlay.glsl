// Lays a picture over the sprite, such as frost or the cover of an unknown tile. _UVRemap is the sprite's place in its
// texture, so that the picture spans the sprite; _OverlayAlpha is the strength.
uniform sampler2D _OverlayTex;
uniform vec4 _OverlayTex_Area;
uniform vec4 _UVRemap;
uniform vec4 _Color;
uniform float _OverlayAlpha;

void main() {
    vec2 place = (atlasPlace() - _UVRemap.xy) / _UVRemap.zw;
    vec4 over = tile(_OverlayTex, _OverlayTex_Area, clamp(place, 0.0, 0.9999)) * premultiplied(_Color) * _OverlayAlpha;
    vec4 plain = sprite();
    result = vec4(plain.rgb * (1.0 - over.a) + over.rgb * plain.a, plain.a);
}
