using System.Globalization;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// One GLSL text for both stages, told apart by VERTEX and FRAGMENT. Every other name that it tests with #if is a keyword, and each
/// set of keywords is compiled when it is first drawn.
/// </summary>
public sealed partial class Shader
{
    private const int MaxKeywords = 32;

    private static readonly string s_prelude = ReadEmbedded("prelude");

    private readonly Dictionary<ShaderProperty, Vector4> _defaults = [];
    private readonly string _source;
    private readonly string[] _keywords;

    /// <param name="name">For messages.</param>
    /// <param name="source">The GLSL text.</param>
    /// <param name="file">Where that is written, if it is in a file.</param>
    public Shader(string name, string source, string? file = null)
    {
        (Name, File) = (name, file);
        _source = source;
        var code = Comment().Replace(source, "");
        foreach (Match uniform in Uniform().Matches(code))
            _defaults[uniform.Groups["name"].Value] = ParseDefault(uniform.Groups["value"].Value);

        _keywords = [.. Condition().Matches(code)
            .SelectMany(condition => Word().Matches(condition.Groups[1].Value))
            .Select(word => word.Value)
            .Except(["defined", "VERTEX", "FRAGMENT", "INSTANCED"])];
        if (_keywords.Length > MaxKeywords)
            throw new InvalidDataException($"The shader \"{name}\" has more than {MaxKeywords} keywords.");
    }

    /// <summary>"_MainTex" times vertex colour times "_Color". GREY takes the colours out; CLIP_RECT cuts it to "_ClipRect".</summary>
    public static Shader Sprite { get; } = new("sprite", ReadEmbedded("sprite"));

    /// <summary>Like <see cref="Sprite"/>, lit at the vertices by the ambient colour and the directional light.</summary>
    public static Shader Lit { get; } = new("lit", "#define LIT 1\n" + ReadEmbedded("sprite"));

    public string Name { get; }

    public string? File { get; }

    /// <summary>The engine's own shader of that name, or null.</summary>
    public static Shader? BuiltIn(string name) => name switch
    {
        "sprite" => Sprite,
        "lit" => Lit,
        _ => null,
    };

    public bool HasProperty(ShaderProperty name) => _defaults.ContainsKey(name);

    public bool HasKeyword(string name) => _keywords.Contains(name);

    public override string ToString() => $"{Name} (Shader)";

    /// <summary>What the declaration of a value initialises it with.</summary>
    internal Vector4 DefaultOf(ShaderProperty name) => _defaults.GetValueOrDefault(name);

    /// <summary>One bit for each keyword that is on in the material or globally. Picture masks add ALPHA_CLIP.</summary>
    internal uint VariantFor(Material material, bool isMask)
    {
        var variant = 0u;
        for (var i = 0; i < _keywords.Length; i++)
        {
            var keyword = _keywords[i];
            if (material.IsKeywordEnabled(keyword) || ShaderGlobals.IsKeywordEnabled(keyword) || (isMask && keyword == "ALPHA_CLIP"))
                variant |= 1u << i;
        }

        return variant;
    }

    internal string StageSource(string stage, uint variant, bool instanced)
    {
        var defines = _keywords.Where((_, i) => (variant >> i & 1) != 0).Append(stage).Concat(instanced ? ["INSTANCED"] : []);
        return $"#version 330 core\n{string.Concat(defines.Select(name => $"#define {name} 1\n"))}{s_prelude}\n#line 1\n{_source}";
    }

    private static Vector4 ParseDefault(string initialiser)
    {
        var numbers = Number().Matches(initialiser).Select(number => float.Parse(number.Value, CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length == 1 ? new Vector4(numbers[0]) : new Vector4([.. numbers, 0, 0, 0, 0]);
    }

    private static string ReadEmbedded(string name)
    {
        using var reader = new StreamReader(typeof(Shader).Assembly.GetManifestResourceStream($"{name}.glsl")!);
        return reader.ReadToEnd();
    }

    [GeneratedRegex(@"//.*|/\*[\s\S]*?\*/")]
    private static partial Regex Comment();

    [GeneratedRegex(@"\buniform\s+\w+\s+(?<name>\w+)\s*(\[\w*\])?\s*(=(?<value>[^;]*))?;")]
    private static partial Regex Uniform();

    [GeneratedRegex(@"#\s*(?:ifdef|ifndef|if|elif)\b(.*)")]
    private static partial Regex Condition();

    [GeneratedRegex(@"\b[A-Za-z_]\w*")]
    private static partial Regex Word();

    [GeneratedRegex(@"(?<![\w.])-?(\d+\.?\d*|\.\d+)([eE]-?\d+)?")]
    private static partial Regex Number();
}
