// Stands before every shader. What a shader does not read costs nothing.

uniform mat4 _ViewProjection;
uniform vec3 _CameraPosition;
uniform vec4 _CameraClip;     // near plane, far plane, 1 if orthographic, 0
uniform vec2 _TargetSize;     // in pixels
uniform vec2 _MainTexSize;    // of the picture; textureSize tells half of it while no more is needed
uniform float _Time;          // game time in seconds, anew every four hours
uniform vec3 _AmbientColor;
uniform vec3 _LightColor;     // times the intensity
uniform vec3 _LightDirection; // towards the light
uniform vec4 _ClipRect;       // left, bottom, right, top in the world

// Textures arrive premultiplied, and the result has to be.
vec4 premultiply(vec4 color) { return vec4(color.rgb * color.a, color.a); }

vec3 light(vec3 normal) { return _AmbientColor + _LightColor * max(dot(normal, _LightDirection), 0.0); }

bool isClipped(vec2 world) { return any(lessThan(world, _ClipRect.xy)) || any(greaterThan(world, _ClipRect.zw)); }

// The distance along the view for a value of _CameraDepthTexture.
float eyeDepth(float depth)
{
    float near = _CameraClip.x;
    float far = _CameraClip.y;
    return _CameraClip.z > 0.5 ? mix(near, far, depth) : near * far / (far - depth * (far - near));
}

#ifdef VERTEX
#define VARYING out

layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aColor;
layout(location = 2) in vec2 aUv;
layout(location = 3) in vec2 aUv2;
layout(location = 4) in vec3 aNormal;

#ifdef INSTANCED
layout(location = 5) in mat4 _Model;
#else
uniform mat4 _Model;
#endif

vec4 worldPosition() { return _Model * vec4(aPosition, 1.0); }

vec4 clipPosition() { return _ViewProjection * worldPosition(); }

vec3 worldNormal()
{
    mat3 m = mat3(_Model);
    // Dividing by the squared scales keeps normals upright on stretched objects.
    return normalize(m * (aNormal / max(vec3(dot(m[0], m[0]), dot(m[1], m[1]), dot(m[2], m[2])), 1e-12)));
}
#else
#define VARYING in

out vec4 fragColor;
#endif
