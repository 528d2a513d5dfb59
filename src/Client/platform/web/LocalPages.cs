namespace Client;

/// <summary>The pages of the platform's site that ship with the game, so that they can be read without a browser.</summary>
public static class LocalPages
{
    public const string Terms = "terms";
    public const string Privacy = "privacy_policy";

    private const int SectionsOfPage = 5;
    private const string HeadingColor = "#8c2a22";

    /// <summary>A page's texts follow each other: a heading, its paragraph, the next heading.</summary>
    private static readonly (string Page, int FirstText)[] s_pages = [(Terms, 1907010), (Privacy, 1907030)];

    /// <summary>The page as rich text in the game's language; null if the address is not one of them.</summary>
    public static string? Read(string? url)
    {
        foreach (var (page, firstText) in s_pages)
        {
            if (url == StandInUrls.Page(page))
                return string.Join("\n\n", Enumerable.Range(0, SectionsOfPage).Select(section => Section(firstText + 2 * section)));
        }

        return null;
    }

    /// <summary>Whether the address lies in the reserved domain that the settings name until somebody runs a site.</summary>
    public static bool IsPlaceholder(string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Host.EndsWith(".example", StringComparison.Ordinal);

    private static string Section(int headingText) =>
        $"<b><color={HeadingColor}>{LanguageUtils.getText(headingText)}</color></b>\n{LanguageUtils.getText(headingText + 1)}";
}
