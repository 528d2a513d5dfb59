/*
 * Builds a material from XML in one pass. Load parses the text and makes a short-lived reader that
 * holds the path and the texture lookup. The shader is found first, because the material is made
 * from it and keywords and values are checked against it; then come the root's attributes, then
 * its child elements. Helpers throw plain format errors, and At turns those into one that names
 * the file and the line of the node being read.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>Reads a material from its XML file. The format is described in docs/rendering.md.</summary>
public sealed class MaterialFile
{
    public const string Extension = ".material";

    // Materials that name one GLSL file share its compiled programs.
    private static readonly ConcurrentDictionary<string, Shader> s_shaders = [];

    private readonly string _path;
    private readonly Func<string, Texture?> _findTexture;

    private MaterialFile(string path, Func<string, Texture?> findTexture)
    {
        _path = path;
        _findTexture = findTexture;
    }

    /// <summary>Loads the material and its shader; its textures are asked for by name.</summary>
    /// <exception cref="InvalidDataException">The file is faulty. The message names it and the line.</exception>
    public static Material Load(string path, Func<string, Texture?> findTexture)
    {
        try
        {
            return new MaterialFile(path, findTexture).Read(XElement.Parse(File.ReadAllText(path), LoadOptions.SetLineInfo));
        }
        catch (XmlException error)
        {
            throw new InvalidDataException($"{AppFolders.SourceOf(path)}({error.LineNumber}): {error.Message}", error);
        }
    }

    private Material Read(XElement root)
    {
        var material = new Material(FindShader(root)) { Name = Path.GetFileNameWithoutExtension(_path) };
        // Opaque brings its own queue and depth writing. They are set before the attributes are
        // read, so that an explicit queue or depthWrite wins wherever it stands in the tag.
        if (root.Attribute("blend")?.Value == nameof(BlendMode.Opaque))
            (material.Queue, material.DepthWrite) = (Material.OpaqueQueue, true);

        foreach (var attribute in root.Attributes())
            At(attribute, () => ReadSetting(material, attribute));
        foreach (var element in root.Elements())
            At(element, () => ReadValue(material, element));
        return material;
    }

    private Shader FindShader(XElement root)
    {
        var name = root.Attribute("shader")?.Value ?? Shader.Sprite.Name;
        // The name is relative to the material's folder, and the full path makes different
        // spellings one key: "../water" in /a/lakes/x.material gives /a/water.glsl, with "water"
        // as the shader's name. A file found here wins over a built-in shader of that name.
        var file = Path.GetFullPath(Path.Combine(Path.GetDirectoryName(_path)!, name + ".glsl"));
        if (File.Exists(file))
            return s_shaders.GetOrAdd(file, _ => new Shader(Path.GetFileName(name), File.ReadAllText(file), AppFolders.SourceOf(file)));

        // FindShader runs outside At, so it has to make the error with the line itself.
        return Shader.BuiltIn(name) ?? throw Fault(root, $"there is no shader \"{name}\"");
    }

    private static void ReadSetting(Material material, XAttribute setting)
    {
        switch (setting.Name.LocalName)
        {
            // FindShader has already used it; without this case it would be rejected as an unknown
            // setting.
            case "shader":
                break;
            case "queue":
                material.Queue = (int)setting;
                break;
            case "blend":
                material.Blend = Enum.Parse<BlendMode>(setting.Value);
                break;
            case "depthWrite":
                material.DepthWrite = (bool)setting;
                break;
            case "depthTest":
                material.DepthTest = Enum.Parse<DepthTest>(setting.Value);
                break;
            case "cull":
                material.Cull = Enum.Parse<CullSide>(setting.Value);
                break;
            case "keywords":
                foreach (var keyword in Words(setting.Value))
                {
                    if (!material.Shader.HasKeyword(keyword))
                        throw new FormatException($"the shader \"{material.Shader.Name}\" has no keyword {keyword}");
                    material.SetKeyword(keyword, true);
                }

                break;
            default:
                throw new FormatException($"a material has no setting \"{setting.Name}\"");
        }
    }

    private void ReadValue(Material material, XElement element)
    {
        var name = Required(element, "name");
        var value = Required(element, "value");
        // Textures are checked too, so the shader must declare a uniform of that name.
        if (!material.HasProperty(name))
            throw new FormatException($"the shader \"{material.Shader.Name}\" has no value \"{name}\"");

        switch (element.Name.LocalName)
        {
            case "number" or "vector":
                material.SetVector(name, Numbers(value));
                break;
            case "color":
                material.SetColor(name, Color.Parse(value));
                break;
            case "texture":
                ReadTexture(material, name, _findTexture(value) ?? throw new FormatException($"there is no texture \"{value}\""), element);
                break;
            default:
                throw new FormatException($"a material has no element <{element.Name}>");
        }
    }

    /// <summary>
    /// Scale and offset are kept in the material, while wrap, filter and mipLevels are set on the
    /// texture object itself and so hold wherever that object is used.
    /// </summary>
    private static void ReadTexture(Material material, ShaderProperty name, Texture texture, XElement element)
    {
        material.SetTexture(name, texture);
        if (element.Attribute("scale") is { } scale)
            material.SetTextureScale(name, Numbers(scale.Value).AsVector2());
        if (element.Attribute("offset") is { } offset)
            material.SetTextureOffset(name, Numbers(offset.Value).AsVector2());
        if (element.Attribute("wrap") is { } wrap)
            texture.Wrap = Enum.Parse<TextureWrap>(wrap.Value);
        if (element.Attribute("filter") is { } filter)
            texture.Filter = Enum.Parse<TextureFilter>(filter.Value);
        if (element.Attribute("mipLevels") is { } levels)
            texture.MipLevels = (int)levels;
    }

    private static string Required(XElement element, string attribute) =>
        element.Attribute(attribute)?.Value ?? throw new FormatException($"<{element.Name}> needs \"{attribute}\"");

    private static string[] Words(string text) => text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// The zeros fill up short lists, and numbers after the fourth are ignored: "1 2" gives (1, 2,
    /// 0, 0).
    /// </summary>
    private static Vector4 Numbers(string text) =>
        new([.. Words(text).Select(number => float.Parse(number, CultureInfo.InvariantCulture)), 0, 0, 0, 0]);

    /// <summary>
    /// Adds the line to what parsing numbers and enum names throws, and to the FormatExceptions
    /// made here. An InvalidDataException is not among the caught types and passes unchanged.
    /// </summary>
    private void At(XObject place, Action read)
    {
        try
        {
            read();
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
        {
            throw Fault(place, error.Message);
        }
    }

    private InvalidDataException Fault(IXmlLineInfo place, string message) => new($"{AppFolders.SourceOf(_path)}({place.LineNumber}): {message}");
}
