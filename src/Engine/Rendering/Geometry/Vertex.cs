using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One corner as the graphics card gets it. The colour has straight alpha.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector3 position, Color32 color, Vector2 uv, Vector2 uv2 = default)
{
    public Vector3 Position = position;
    public Color32 Color = color;
    public Vector2 Uv = uv;
    public Vector2 Uv2 = uv2;
}
