using System.Text;

namespace Engine;

/// <summary>The bytes of a file, which may be read as UTF-8 text.</summary>
public sealed class TextAsset(string name, byte[] bytes)
{
    private static readonly string[] s_endings = ["", ".txt", ".json", ".bytes", ".xml"];

    public string Name => name;

    public byte[] Bytes => bytes;

    public string Text => field ??= Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');

    /// <summary>The name is a path below the content or a file's name; a usual ending may be left out.</summary>
    internal static TextAsset Load(string name)
    {
        var file = s_endings.Select(ending => Assets.FindFile(name + ending) ?? Assets.FindNamed(name + ending))
            .FirstOrDefault(path => path != null);
        return new TextAsset(name, File.ReadAllBytes(file ?? throw AssetKinds.NoFile(name)));
    }
}
