namespace Client;

/// <summary>The game's credits, and those pages of the platform's site that ship with it, to be read without a browser.</summary>
public static class LocalPages
{
    public const string Terms = "terms";
    public const string Privacy = "privacy_policy";
    public const string Credits = "credits";

    private const string HeadingColor = "#8c2a22";

    private static readonly Page[] s_own =
    [
        new(Terms, 1906005, 1907010, 5),
        new(Privacy, 1950004, 1907030, 5),
        new(Credits, 1971028, 1907130, 4, Libraries),
    ];

    /// <summary>These say what the player can do while there is no site. The pages of a real one replace them.</summary>
    private static readonly Page[] s_substitutes =
    [
        new("support", 100146, 1907100, 4, () => $"\n{AppFolders.Persistent}"),
        new("download", 100056, 1907110, 2),
        new("community", 100055, 1907120, 2),
        new("news", 100066, 1907120, 2),
    ];

    /// <summary>Hands the address to the browser, or shows the game's own page if it is a placeholder.</summary>
    /// <returns>Whether the browser has it, so that the page outlives the game.</returns>
    public static bool Visit(string? url)
    {
        if (IsPlaceholder(url))
        {
            HotfixUtil.OpenUrl(url!, Find(url) is { } page ? Text(page.Title) : "");
            return false;
        }

        TessivSDKUtils.shareInstance().OpenBrowser(url);
        return Device.IsWebAddress(url);
    }

    /// <summary>The page as rich text in the game's language; null if the address is not one of them.</summary>
    public static string? Read(string? url) => Find(url) is { } page
        ? string.Join("\n\n", Enumerable.Range(0, page.Sections).Select(section => Section(page.FirstText + 2 * section)))
            + page.Appendix?.Invoke()
        : null;

    /// <summary>Whether the address lies in the reserved domain that the settings name until somebody runs a site.</summary>
    public static bool IsPlaceholder(string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Host.EndsWith(".example", StringComparison.Ordinal);

    private static Page? Find(string? url) =>
        Array.Find(s_own, page => url == StandInUrls.Page(page.Name))
        ?? (IsPlaceholder(url) ? Array.Find(s_substitutes, page => page.Name == new Uri(url!).Segments[^1]) : null);

    private static string Section(int headingText) =>
        $"<b><color={HeadingColor}>{Text(headingText)}</color></b>\n{Text(headingText + 1)}";

    /// <summary>The build gathers their licences into a file that begins with their names.</summary>
    private static string Libraries()
    {
        var file = Path.Combine(AppFolders.Content, "licences.txt");
        return $"\n{file}\n\n{string.Join('\n', File.ReadLines(file).TakeWhile(line => line.Length > 0))}";
    }

    /// <summary>A page's texts follow each other: a heading, its paragraph, the next heading.</summary>
    private sealed record Page(string Name, int Title, int FirstText, int Sections, Func<string>? Appendix = null);
}
