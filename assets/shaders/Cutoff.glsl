// Shows the sprite from its lower edge up to _Cutoff, 0 to 1. _UVRemap is the sprite's place in its texture.
uniform vec4 _UVRemap;
uniform float _Cutoff;

void main() {
    float height = (atlasPlace().y - _UVRemap.y) / _UVRemap.w;
    float border = fwidth(height);
    result = sprite() * smoothstep(-border, border, _Cutoff - height) * step(0.0001, _Cutoff);
}
