// Shows the sprite like the hand of a clock that leaves a trail. A factor of 4 is a whole turn.
uniform float _TimeFactor;

void main() {
    vec2 place = local - 0.5;
    float turn = atan(place.y, place.x) / 6.2831853 + _TimeFactor / 4.0;
    result = sprite() * fract(turn);
}
