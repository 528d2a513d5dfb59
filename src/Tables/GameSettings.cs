using System.Text.Json;

namespace Tables;

/// <summary>
/// What differs from one installation to the next: "settings.json" in the content folder, read by client and server.
/// Features add their keys as properties in a partial file of their own. No hot update can replace this file.
/// </summary>
public sealed partial class GameSettings
{
    public const string FileName = "settings.json";

    private static GameSettings? s_current;

    /// <summary>The settings of this process; read on first use, and again after null was set.</summary>
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public static GameSettings Current
    {
        get => s_current ??= Load(Path.Combine(ContentFolder.Find(), FileName));
        set => s_current = value;
    }

    /// <summary>Allows the GM commands and the developer windows.</summary>
    public bool DeveloperMode { get; set; }

    /// <summary>The login server as "host:port". Empty means the local one, which starts with the game.</summary>
    public string Server { get; set; } = "";

    /// <summary>The ECDSA public key that hot patches are signed with (SubjectPublicKeyInfo, Base64). Without it none is run.</summary>
    public string PatchPublicKey { get; set; } = "";

    /// <summary>An absent file gives the defaults.</summary>
    /// <exception cref="InvalidDataException">The file is not valid; the message names it.</exception>
    public static GameSettings Load(string path)
    {
        if (!File.Exists(path))
            return new GameSettings();

        try
        {
            return JsonSerializer.Deserialize(File.ReadAllText(path), GameSettingsJson.Default.GameSettings) ?? new GameSettings();
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}: {error.Message}", error);
        }
    }
}
