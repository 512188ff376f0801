// Fills the parts of a skeleton with one colour: _FillPhase 0 leaves them as they are, 1 covers them.
uniform vec4 _FillColor;
uniform float _FillPhase;

void main() {
    vec4 plain = sprite();
    result = vec4(mix(plain.rgb, _FillColor.rgb * plain.a, _FillPhase), plain.a);
}
