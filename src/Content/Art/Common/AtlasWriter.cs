/*
 * Packs sprites into PNG pages with a JSON index for each atlas. Add measures and queues them;
 * Write groups the queue by atlas, lets Pack choose the places and write the index, then has Save
 * copy the pixels in parallel. Bitmaps are read until the end, so they must stay alive and
 * unchanged until Write returns, and adding must be finished before it starts.
 */
using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Content;

/// <summary>Collects a maker's sprites, from any thread, and packs them into the pages of their atlases.</summary>
public sealed class AtlasWriter(string maker)
{
    public const int PageSize = 2048;

    private readonly ConcurrentBag<(string Atlas, DrawnSprite Sprite, SKRectI Cut)> _sprites = [];

    /// <summary>Pixels around each sprite that repeat its edge, so that filtering never reaches a neighbour.</summary>
    public int Padding { get; init; } = 2;

    /// <summary>The inputs that every maker of art has besides its own.</summary>
    public static IEnumerable<string> Inputs => ["src/Content/Art/Common"];

    public void Add(string atlas, DrawnSprite sprite)
    {
        var cut = CutOf(sprite);
        // Padding counts on both sides, so at 2 the longest side may be 2044. Pack relies on this:
        // a sprite too large for an empty page would make it add pages without end.
        if (Math.Max(cut.Width, cut.Height) + 2 * Padding > PageSize)
            throw new InvalidOperationException($"{atlas}[{sprite.Name}] is larger than a page.");
        _sprites.Add((atlas, sprite, cut));
    }

    /// <summary>Writes <c>atlases/ATLAS/MAKER.json</c> and its pages for each atlas. The order of adding makes no difference.</summary>
    public void Write(string output)
    {
        var pages = new List<Page>();
        foreach (var atlas in _sprites.GroupBy(item => item.Atlas, item => (item.Sprite, item.Cut)))
            pages.AddRange(Pack(Directory.CreateDirectory(Path.Combine(output, "atlases", atlas.Key)), atlas));
        Parallel.ForEach(pages, Save);
    }

    /// <summary>
    /// A sprite with a border stays whole, since EntryOf stores its margins as counted from the
    /// bitmap's own edges.
    /// </summary>
    private static SKRectI CutOf(DrawnSprite sprite)
    {
        var whole = SKRectI.Create(sprite.Bitmap.Width, sprite.Bitmap.Height);
        if (!sprite.Trim || sprite.Border != default)
            return whole;

        // One clear pixel stays, or the padding would smear the outermost colours outwards.
        return SKRectI.Intersect(SKRectI.Inflate(Pictures.VisibleBounds(sprite.Bitmap), 1, 1), whole);
    }

    private List<Page> Pack(DirectoryInfo folder, IEnumerable<(DrawnSprite Sprite, SKRectI Cut)> sprites)
    {
        var pages = new List<Page>();
        var entries = new SortedDictionary<string, AtlasEntry>(StringComparer.Ordinal);
        // Equal heights are ordered by name, because the bag's order depends on the threads.
        var tallestFirst = sprites.OrderByDescending(item => item.Cut.Height).ThenBy(item => item.Sprite.Name, StringComparer.Ordinal);
        foreach (var (sprite, cut) in tallestFirst)
        {
            var size = new SKSizeI(cut.Width + 2 * Padding, cut.Height + 2 * Padding);
            var number = -1;
            SKPointI? corner = null;
            // Each sprite tries the pages from the first on, so small ones can fill gaps left
            // earlier; a page is added only when all refuse.
            while (corner == null)
            {
                if (++number == pages.Count)
                    pages.Add(new Page(Path.Combine(folder.FullName, $"{maker}.{number}.png"), new SkylinePacker(PageSize, PageSize), []));
                corner = pages[number].Packer.Place(size);
            }

            // The packer's corner belongs to the padding; the index stores where the sprite itself
            // starts.
            var at = corner.Value + new SKPointI(Padding, Padding);
            pages[number].Sprites.Add((sprite.Bitmap, cut, at));
            foreach (var name in sprite.Aliases.Prepend(sprite.Name))
            {
                // Aliases share the sprite's pixels, and a name may occur once among sprites and
                // aliases together.
                if (!entries.TryAdd(name, EntryOf(sprite, cut, number, at)))
                    throw new InvalidOperationException($"{folder.Name}[{name}] is drawn twice.");
            }
        }

        var index = new AtlasIndex([.. pages.Select(page => Path.GetFileName(page.File))], new(entries));
        index.Save(Path.Combine(folder.FullName, $"{maker}.json"));
        return pages;
    }

    private static AtlasEntry EntryOf(DrawnSprite sprite, SKRectI cut, int page, SKPointI at)
    {
        var (width, height, border) = (sprite.Bitmap.Width, sprite.Bitmap.Height, sprite.Border);
        // The pivot, a share of the whole bitmap with Y from the bottom, becomes a share of the
        // cut. In a 100 by 100 bitmap cut to 10..70 across and 20..90 down, (0.5, 0) becomes
        // (0.67, -0.14), so it may lie outside 0 to 1.
        float[] pivot = [(sprite.Pivot.X * width - cut.Left) / cut.Width, (sprite.Pivot.Y * height - (height - cut.Bottom)) / cut.Height];
        int[]? margins = border == default ? null : [border.Left, border.Bottom, border.Right, border.Top];
        return new AtlasEntry(page, [at.X, at.Y, cut.Width, cut.Height], pivot is [0.5f, 0.5f] ? null : pivot, margins, sprite.Density);
    }

    private void Save(Page page)
    {
        var width = page.Packer.Used.Width;
        using var bitmap = Pictures.Blank(width, page.Packer.Used.Height, SKAlphaType.Unpremul);
        // One uint is one pixel, and Bleed finds rows by width alone, which needs rows without
        // gaps between them.
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        foreach (var (source, cut, at) in page.Sprites)
        {
            using var from = source.PeekPixels();
            from.ReadPixels(bitmap.Info.WithSize(cut.Width, cut.Height), bitmap.GetAddress(at.X, at.Y), bitmap.RowBytes, cut.Left, cut.Top);
            // Bleed reads the edges from the page, so the copy comes first.
            Bleed(pixels, width, SKRectI.Create(at, cut.Size));
        }

        Pictures.Save(bitmap, page.File);
    }

    private void Bleed(Span<uint> pixels, int width, SKRectI area)
    {
        for (var y = area.Top; y < area.Bottom; y++)
        {
            var row = pixels.Slice(y * width, width);
            row.Slice(area.Left - Padding, Padding).Fill(row[area.Left]);
            row.Slice(area.Right, Padding).Fill(row[area.Right - 1]);
        }

        // These rows include the side padding filled above, which gives the corners their colour
        // too; in the other order they would stay clear.
        var (left, length) = (area.Left - Padding, area.Width + 2 * Padding);
        for (var step = 1; step <= Padding; step++)
        {
            pixels.Slice(area.Top * width + left, length).CopyTo(pixels[((area.Top - step) * width + left)..]);
            pixels.Slice((area.Bottom - 1) * width + left, length).CopyTo(pixels[((area.Bottom - 1 + step) * width + left)..]);
        }
    }

    private sealed record Page(string File, SkylinePacker Packer, List<(SKBitmap Source, SKRectI Cut, SKPointI At)> Sprites);
}
