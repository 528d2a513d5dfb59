namespace Engine;

/// <summary>A shader with its values, its keywords and the way it is blended.</summary>
public sealed class Material : ShaderValues
{
    /// <summary>The queue of solid things. Up to <see cref="LastOpaqueQueue"/> they are drawn first, nearest first.</summary>
    public const int OpaqueQueue = 2000;

    public const int LastOpaqueQueue = 2500;

    public const int TransparentQueue = 3000;

    private readonly HashSet<string> _keywords = [];

    public Material(Shader shader)
    {
        Shader = shader;
        Name = shader.Name;
    }

    /// <summary>A copy that can be changed without changing the original.</summary>
    public Material(Material original)
    {
        Shader = original.Shader;
        Name = original.Name;
        Queue = original.Queue;
        Blend = original.Blend;
        DepthWrite = original.DepthWrite;
        Cull = original.Cull;
        MergeValues(original);
        _keywords.UnionWith(original._keywords);
    }

    /// <summary>Texture times vertex colour, blended: for sprites, widgets, text and lines.</summary>
    public static Material Default { get; } = new(Shader.Sprite) { Name = "default" };

    /// <summary>Like <see cref="Default"/>, without the colours.</summary>
    public static Material Grey { get; } = CreateGrey();

    /// <summary>Like <see cref="Default"/>, adding its light to what lies behind.</summary>
    public static Material Additive { get; } = new(Shader.Sprite) { Name = "additive", Blend = BlendMode.Additive };

    /// <summary>Solid and lit by the scene's lights: for meshes with normals.</summary>
    public static Material Lit { get; } = new(Shader.Lit)
    {
        Name = "lit", Queue = OpaqueQueue, Blend = BlendMode.Opaque, DepthWrite = true, Cull = CullSide.Back,
    };

    public string Name { get; set; }

    public Shader Shader { get; set; }

    /// <summary>Lower queues are drawn first among things of one sorting layer and order.</summary>
    public int Queue { get; set; } = TransparentQueue;

    public BlendMode Blend { get; set; }

    public bool DepthWrite { get; set; }

    public CullSide Cull { get; set; }

    public DepthTest DepthTest
    {
        get => (DepthTest)GetInt(ShaderProperty.DepthTest);
        set => SetInt(ShaderProperty.DepthTest, (int)value);
    }

    public Color Color
    {
        get => GetColor(ShaderProperty.Color);
        set => SetColor(ShaderProperty.Color, value);
    }

    public Texture? MainTexture
    {
        get => GetTexture(ShaderProperty.MainTexture);
        set => SetTexture(ShaderProperty.MainTexture, value);
    }

    /// <summary>Whether the shader reads a value of that name.</summary>
    public bool HasProperty(ShaderProperty name) => name == ShaderProperty.DepthTest || Shader.HasProperty(name);

    public void SetKeyword(string keyword, bool enabled) => _ = enabled ? _keywords.Add(keyword) : _keywords.Remove(keyword);

    public bool IsKeywordEnabled(string keyword) => _keywords.Contains(keyword);

    public override string ToString() => $"{Name} (Material)";

    private protected override Vector4 DefaultOf(ShaderProperty name) =>
        name == ShaderProperty.DepthTest ? new Vector4((float)DepthTest.LessEqual, 0, 0, 0) : Shader.DefaultOf(name);

    private static Material CreateGrey()
    {
        var grey = new Material(Shader.Sprite) { Name = "grey" };
        grey.SetKeyword("GREY", true);
        return grey;
    }
}
