// A gleam that sweeps over the sprite: the offset in _ScrollTex_ST moves it, and beside the picture there is none.
uniform sampler2D _ScrollTex;
uniform vec4 _ScrollTex_Area;
uniform vec4 _ScrollTex_ST;

void main() {
    vec2 place = atlasPlace() * _ScrollTex_ST.xy + _ScrollTex_ST.zw;
    vec4 gleam = tile(_ScrollTex, _ScrollTex_Area, place);
    gleam *= float(all(greaterThanEqual(place, vec2(0.0))) && all(lessThan(place, vec2(1.0))));
    vec4 plain = sprite();
    result = vec4(plain.rgb * (1.0 - gleam.a) + gleam.rgb * plain.a, plain.a);
}
