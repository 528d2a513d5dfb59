using System.Text.Json.Nodes;

namespace Server;

/// <summary>The notices that ship with the content, in the language of the edition that asks.</summary>
internal static class NoticePage
{
    private const string DefaultLanguage = "English";

    /// <param name="site">Takes the place of "{site}", since the pictures' port differs from run to run.</param>
    public static string Read(string content, string? gameId, string site)
    {
        var page = PathOf(LanguageOf(content, gameId));
        return File.ReadAllText(File.Exists(page) ? page : PathOf(DefaultLanguage)).Replace("{site}", site);

        string PathOf(string language) => Path.Combine(content, "web", "notices", $"{language}.json");
    }

    private static string LanguageOf(string content, string? gameId)
    {
        var editions = JsonNode.Parse(File.ReadAllText(Path.Combine(content, "TessivGameConfig.json")))?["Android"]?.AsArray();
        return (string?)editions?.FirstOrDefault(edition => (string?)edition?["GameId"] == gameId)?["Language"] ?? DefaultLanguage;
    }
}
