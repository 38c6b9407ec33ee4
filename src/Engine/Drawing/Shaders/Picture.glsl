// What the shaders of a canvas's pictures share; a shader gets it by "include Picture". Lines that begin with //! join that shader's header.
//! queue     3000
//! blend     alpha
//! depth     off
//! cull      none
//! color     _Color      1 1 1 1
//! texture   _MainTex    white
//! vector    _ClipRect               // set below a mask
//! vector    _ClipSoftness           // the width of the mask's fading edges, in world x and y
//! keywords  _ClipRect?

#ifdef VERTEX

out vec4 tint;
out vec2 uv;
out vec3 place;

void PlacePicture()
{
    place = WorldPosition();
    tint = Color * _Color;
    uv = Placed(Uv, _MainTex_ST);
    gl_Position = ToClip(place);
}

#else

in vec4 tint;
in vec2 uv;
in vec3 place;
out vec4 color;

// The tinted picture at these texture coordinates. Drops the pixel if it lies outside the mask.
vec4 PictureAt(vec2 at)
{
    vec4 picture = tint * texture(_MainTex, at);
#ifdef HAS_ClipRect
    if (IsOutside(place, _ClipRect)) discard;
    picture.a *= EdgeFade(place, _ClipRect, _ClipSoftness.xy);
#endif
    return picture;
}

vec4 Greyed(vec4 colored) { return vec4(vec3(dot(colored.rgb, vec3(0.299, 0.587, 0.114))), colored.a); }

#endif
