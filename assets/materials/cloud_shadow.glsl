// The shadows of clouds, laid over the camera's picture where its rays meet the ground.
VARYING vec3 ray;
flat VARYING float strength;

#ifdef VERTEX
uniform float _CloudAlpha = 1.0;

void main()
{
    // They fade towards the zooms at which the effect is switched.
    strength = 0.15 * _CloudAlpha * smoothstep(24.0, 40.0, _CameraPosition.y) * (1.0 - smoothstep(80.0, 94.0, _CameraPosition.y));
    gl_Position = vec4(aUv * 2.0 - 1.0, 0.0, 1.0);
    ray = aNormal;
}
#else
uniform sampler2D _Patches;

void main()
{
    vec2 ground = _CameraPosition.xz - ray.xz * _CameraPosition.y / ray.y;
    float cover = smoothstep(0.47, 0.68, texture(_Patches, (ground - _Time * vec2(0.55, 0.12)) / 210.0).b);
    fragColor = vec4(0.05, 0.1, 0.25, 1.0) * cover * strength;
}
#endif
