namespace Engine;

/// <summary>The light that lit shaders get: an ambient colour and one directional light.</summary>
public static class Lighting
{
    private static readonly Color s_defaultAmbient = new(0.55f, 0.55f, 0.6f);

    static Lighting() => GameLoop.Resetting += () => Ambient = s_defaultAmbient;

    public static Color Ambient { get; set; } = s_defaultAmbient;

    /// <summary>Of the running directional lights, the one that began last.</summary>
    public static DirectionalLight? Sun => Lights.Count > 0 ? Lights[^1] : null;

    internal static List<DirectionalLight> Lights { get; } = [];

    internal static Vector3 SunColor => Sun is { } sun ? sun.Color.ToVector().AsVector3() * sun.Intensity : Vector3.Zero;

    internal static Vector3 TowardsSun => -Sun?.Object.Forward ?? Vector3.UnitY;
}
