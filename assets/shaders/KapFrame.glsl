// A frame in two halves. The sprite is drawn in greys: white becomes the half's colour, black its shadow.
uniform vec4 _ColorTop;
uniform vec4 _ColorShadowTop;
uniform vec4 _ColorBot;
uniform vec4 _ColorShadowBot;

void main() {
    vec4 grey = texture(_MainTex, uv);
    float light = grey.a > 0.0 ? grey.r / grey.a : 0.0;
    vec4 top = mix(_ColorShadowTop, _ColorTop, light);
    vec4 bottom = mix(_ColorShadowBot, _ColorBot, light);
    float border = fwidth(local.y);
    result = premultiplied(mix(bottom, top, smoothstep(0.5 - border, 0.5 + border, local.y)) * color) * grey.a;
}
