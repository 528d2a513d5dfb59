using SkiaSharp;

namespace Content;

/// <summary>
/// Puts a copy of half its size beside each page of sprites. Most pages are only seen so small, and the game reads the copy in a quarter
/// of the time and memory.
/// </summary>
internal static class HalvedPages
{
    private const string Extension = ".half.png";

    /// <summary>Adds the copies that a maker's result lacks.</summary>
    public static void Complete(string result)
    {
        var atlases = Path.Combine(result, "atlases");
        var indexes = Directory.Exists(atlases) ? Directory.GetFiles(atlases, "*.json", SearchOption.AllDirectories) : [];
        var drafts = Path.GetDirectoryName(result)!;
        Parallel.ForEach(indexes.SelectMany(PagesOf).Where(page => !File.Exists(CopyOf(page))), page => Halve(page, drafts));
    }

    /// <summary>Pages with stretched sprites are always read in full.</summary>
    private static IEnumerable<string> PagesOf(string file)
    {
        var index = AtlasIndex.Load(file);
        return index.Pages
            .Where((_, number) => !index.Sprites.Values.Any(sprite => sprite.Page == number && sprite.Border != null))
            .Select(page => Path.Combine(Path.GetDirectoryName(file)!, page));
    }

    private static string CopyOf(string page) => Path.ChangeExtension(page, Extension);

    private static void Halve(string page, string drafts)
    {
        using var whole = SKBitmap.Decode(page);
        using var half = Pictures.Blank(Math.Max(1, whole.Width / 2), Math.Max(1, whole.Height / 2));
        whole.ScalePixels(half, new SKSamplingOptions(SKFilterMode.Linear));

        // Another checkout's build may be doing the same, or copying the result already, which a file that goes away would end.
        var made = Path.Combine(drafts, $"{Path.GetRandomFileName()}.tmp");
        Pictures.Save(half, made);
        File.Move(made, CopyOf(page), overwrite: true);
    }
}
