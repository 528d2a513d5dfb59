/*
 * Lays out the built sprites of each atlas and maker on labelled sheets and saves them as PNG
 * files. Write reads the sprites from the output folder, so they must have been built before.
 * WriteOverview draws what LayOut has arranged, and the composers found in the program add their
 * own pictures. All pass through Save, which disposes of them.
 */
using SkiaSharp;

namespace Content;

/// <summary>Writes a labelled overview of each maker's share of each atlas, and every <see cref="ISheet"/>.</summary>
internal sealed class ContactSheets(Workspace workspace, string folder)
{
    private const int Width = 1800;
    /// <summary>
    /// Limits where a row may start, not where it ends: a row at 1400 can add 400 for a sprite,
    /// then its label and gap.
    /// </summary>
    private const int MaxHeight = 1400;
    private const int LargestSide = 400;
    private const int Gap = 12;
    private const int LabelHeight = 16;

    private readonly SKTypeface _typeface = Pictures.Typeface(workspace, "500Medium");

    /// <summary>Writes all sheets, or those of the named atlases, makers and composers.</summary>
    public void Write(string[] only)
    {
        var sprites = new BuiltSprites(workspace.Output);
        // Naming an atlas takes the shares of all its makers, naming a maker takes its share of
        // every atlas.
        var shares =
            from atlas in sprites.Atlases
            from share in atlas.GroupBy(sprite => sprite.Maker)
            where IsWanted(atlas.Key) || IsWanted(share.Key)
            select (Atlas: atlas.Key, Sprites: share);
        Work.Each(shares, share => WriteOverview(share.Atlas, share.Sprites));
        Work.Each(ContentBuild.All<ISheet>().Where(sheet => IsWanted(sheet.Name)), sheet =>
        {
            foreach (var (name, picture) in sheet.Compose(workspace, sprites))
                Save(name, picture);
        });

        bool IsWanted(string name) => only.Length == 0 || only.Contains(name);
    }

    private void WriteOverview(string atlas, IGrouping<string, BuiltSprite> sprites)
    {
        using var font = new SKFont(_typeface, 11);
        using var lettering = new SKPaint { Color = Colours.Sunlight, IsAntialias = true };

        // The interface is judged on slate, everything else on the meadow that it will stand on.
        var ground = Colours.Rgb(atlas.StartsWith("ui", StringComparison.Ordinal) ? 0x55636Eu : 0x6E9150u);
        foreach (var (number, cells) in LayOut(sprites, font).Index())
        {
            // Max cannot meet an empty sheet: a group has at least one sprite, and LayOut starts a
            // sheet only to add one.
            var picture = Pictures.Draw(Width, cells.Max(cell => cell.Area.Bottom) + LabelHeight + Gap, 1, canvas =>
            {
                canvas.Clear(ground);
                foreach (var (sprite, area) in cells)
                {
                    sprite.Stretch(canvas, area);
                    canvas.DrawText(sprite.Name, area.MidX, area.Bottom + 12, SKTextAlign.Center, font, lettering);
                }
            });
            Save(number == 0 ? $"{atlas}.{sprites.Key}" : $"{atlas}.{sprites.Key}.{number + 1}", picture);
        }
    }

    private static List<List<(BuiltSprite Sprite, SKRect Area)>> LayOut(IEnumerable<BuiltSprite> sprites, SKFont font)
    {
        List<List<(BuiltSprite, SKRect)>> sheets = [[]];
        float x = Gap, y = Gap, rowHeight = 0;
        // Names that share a place on a page are shown once, under the first of them.
        foreach (var sprite in sprites.DistinctBy(sprite => (sprite.Entry.Page, sprite.Entry.Rect[0], sprite.Entry.Rect[1])))
        {
            var rect = sprite.Entry.Rect;
            var scale = Math.Min(1f, (float)LargestSide / Math.Max(rect[2], rect[3]));
            var (width, height) = (rect[2] * scale, rect[3] * scale);
            // As wide as the label if that is wider than the sprite, so that names do not overlap.
            var cell = Math.Max(width, font.MeasureText(sprite.Name));
            if (x + cell + Gap > Width)
                (x, y, rowHeight) = (Gap, y + rowHeight + LabelHeight + Gap, 0);
            // Only a new row can start a sheet, so a row is never split.
            if (x == Gap && y > MaxHeight)
            {
                sheets.Add([]);
                y = Gap;
            }

            sheets[^1].Add((sprite, SKRect.Create(MathF.Round(x + (cell - width) / 2), MathF.Round(y), width, height)));
            x += cell + Gap;
            rowHeight = Math.Max(rowHeight, height);
        }

        return sheets;
    }

    private void Save(string name, SKBitmap picture)
    {
        // Disposes even if saving fails, so a composer must not use a picture after yielding it.
        using (picture)
            Pictures.Save(picture, Path.Combine(folder, $"{name}.png"));
    }
}
