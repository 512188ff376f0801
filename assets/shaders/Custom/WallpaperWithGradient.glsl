// A wall or floor: a colour that runs from bottom to top, a repeated pattern and a baseboard.
uniform sampler2D _TopTex;
uniform vec4 _TopTex_Area;
uniform vec4 _TopTex_ST;
// 1 mirrors every second column of the pattern.
uniform float _Flip;
uniform vec4 _ColorTop;
uniform vec4 _ColorBottom;
// How much of the wall, from each end, is in one colour.
uniform float _OffsetTop;
uniform float _OffsetBottom;
// 1 lays the colours over the pattern, 0 lays the pattern over the colours.
uniform float _ColorFlip;
uniform sampler2D _BottomTex;
uniform vec4 _BottomTex_Area;
uniform vec4 _BottomTex_ST;
// The baseboard's share of the wall.
uniform float _BottomHeight;

vec4 over(vec4 upper, vec4 lower) { return upper + lower * (1.0 - upper.a); }

void main() {
    vec2 place = local * _TopTex_ST.xy + _TopTex_ST.zw;
    if (_Flip > 0.5 && mod(floor(place.x), 2.0) > 0.5) place.x = -place.x;
    vec4 pattern = tile(_TopTex, _TopTex_Area, place);

    float height = (local.y - _OffsetBottom) / max(1.0 - _OffsetTop - _OffsetBottom, 0.0001);
    vec4 colors = mix(_ColorBottom, _ColorTop, clamp(height, 0.0, 1.0));
    vec4 wall = _ColorFlip > 0.5 ? pattern * premultiplied(colors) : over(pattern, premultiplied(colors));

    if (local.y < _BottomHeight) {
        vec2 inBoard = vec2(local.x, local.y / _BottomHeight) * _BottomTex_ST.xy + _BottomTex_ST.zw;
        wall = over(tile(_BottomTex, _BottomTex_Area, inBoard), wall);
    }
    result = wall * premultiplied(color);
}
