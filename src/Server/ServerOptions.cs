namespace Server;

/// <summary>What a server is started with. The defaults give a new world that is never saved, on a free port.</summary>
public sealed record ServerOptions
{
    public const string DatabaseName = "world.db";
    public const string InMemory = ":memory:";

    /// <summary>0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>The port of the notices and hot fixes; 0 takes a free one.</summary>
    public int WebPort { get; init; }

    public string DatabasePath { get; init; } = InMemory;

    /// <summary>Where the world's file is; null for a world in memory.</summary>
    public string? Folder => DatabasePath == InMemory ? null : Path.GetDirectoryName(Path.GetFullPath(DatabasePath));

    /// <summary>Gets a copy of the world whenever the server ends, from which it can go on if its file is damaged. Null for none.</summary>
    public string? CopyFolder { get; init; }

    /// <summary>Where the copy of a world is kept: beside its folder, whose name it can take.</summary>
    public static string CopyOf(string folder) => folder + "-copy";

    /// <summary>The folder "hotfix" beside the world's file.</summary>
    public string? HotfixFolder => Folder == null ? null : Path.Combine(Folder, "hotfix");

    /// <summary>Where the compiled tables are.</summary>
    public string Content { get; init; } = ContentFolder.Find();

    /// <summary>The folder of the hot fix that the game plays with, so that both go by the same tables. Null for none.</summary>
    public string? Hotfix { get; init; }

    /// <summary>The language of what the server writes itself, such as the neighbours' lines in the chat. Any thread may ask it.</summary>
    public Func<SystemLanguage> Language { get; init; } = () => SystemLanguage.English;

    /// <summary>The only clock that the server reads. Any thread may ask it.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Whether GM commands work.</summary>
    public bool DeveloperMode { get; init; }

    /// <summary>GM lines that prepare the world's first player, who then needs no choice of a civilisation. Null for none.</summary>
    public IReadOnlyList<string>? Scenario { get; init; }

    /// <summary>Whether an account with this key may have a new player. The world's thread asks it.</summary>
    public Func<ulong, string, bool> MaySettle { get; init; } = static (_, _) => true;

    /// <summary>False for a bare land: no landmarks, no computer players, and nothing grows by itself.</summary>
    public bool IsPopulated { get; init; } = true;

    /// <summary>False for new players who are past the guide from the start.</summary>
    public bool HasGuide { get; init; } = true;

    /// <summary>What gift codes must be signed with. Without it none is redeemed.</summary>
    public string GiftCodeKey { get; init; } = "";

    /// <summary>The seed of a new world's dice; a random one without it.</summary>
    public int? Seed { get; init; }

    /// <summary>Hears, on the server's threads, of what is dropped and of faults.</summary>
    public Action<string> Log { get; init; } = Console.Error.WriteLine;
}
