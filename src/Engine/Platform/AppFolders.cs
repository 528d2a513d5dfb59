namespace Engine;

/// <summary>The three folders of a program. It names them before anything is loaded.</summary>
public static class AppFolders
{
    /// <summary>The compiled content; read only.</summary>
    public static string Content { get; private set; } = AppContext.BaseDirectory;

    /// <summary>What must survive: preferences, saved games, installed updates.</summary>
    public static string Persistent { get; private set; } = "";

    /// <summary>What can be made again: logs and caches.</summary>
    public static string Temporary { get; private set; } = "";

    /// <summary>
    /// The file that people write, for a file of the content that is only its copy. Messages about a fault name it, because whatever is
    /// mended in the copy is lost with the next build.
    /// </summary>
    public static Func<string, string> SourceOf { get; set; } = file => file;

    /// <summary>Names the content folder alone, for tools that store nothing.</summary>
    public static void Use(string content) => Content = Path.GetFullPath(content);

    /// <summary>Names the folders, makes the writable ones and opens the preferences that are kept there.</summary>
    public static void Use(string content, string persistent)
    {
        Use(content);
        Persistent = Directory.CreateDirectory(persistent).FullName;
        Temporary = Directory.CreateDirectory(Path.Combine(Persistent, "cache")).FullName;
        Preferences.Open(Path.Combine(Persistent, "preferences.json"));
    }

    /// <summary>Where this system keeps a user's data for a program of that name. Whether that can be written to is not looked at.</summary>
    public static string UserData(string program) => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), program);
}
