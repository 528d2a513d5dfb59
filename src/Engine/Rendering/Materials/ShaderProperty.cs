namespace Engine;

/// <summary>
/// The name of a shader value, looked up once. Any text converts to it; code that runs every frame keeps it in a static field.
/// </summary>
public sealed class ShaderProperty
{
    private static readonly System.Collections.Concurrent.ConcurrentDictionary<string, ShaderProperty> s_known = [];

    private ShaderProperty(string name) => Name = name;

    public static ShaderProperty MainTexture { get; } = Named("_MainTex");

    /// <summary>The size of the picture in its file; the graphics card may have half of it.</summary>
    public static ShaderProperty MainTextureSize { get; } = Named("_MainTexSize");

    /// <summary>What a shader adds to the choice of the texture's level: below zero it takes the larger one for longer.</summary>
    public static ShaderProperty Sharpness { get; } = Named("_Sharpness");

    public static ShaderProperty Color { get; } = Named("_Color");

    /// <summary>The material's <see cref="DepthTest"/>, as a number.</summary>
    public static ShaderProperty DepthTest { get; } = Named("_ZTest");

    public string Name { get; }

    /// <summary>The vector that holds a texture's scale (x, y) and offset (z, w).</summary>
    public ShaderProperty Tiling => field ??= Named(Name + "_ST");

    public static implicit operator ShaderProperty(string name) => Named(name);

    public static ShaderProperty Named(string name) => s_known.GetOrAdd(name, static name => new ShaderProperty(name));

    public override string ToString() => Name;
}
