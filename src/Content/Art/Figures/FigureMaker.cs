/*
 * Makes the sprites of one family from the shared parts and the family's own recipe file. Make
 * builds one book, then a Figure for each recipe; WriteFrames draws every state, facing and frame
 * into an atlas of the figure's own, while AddPictures puts close-ups into an atlas shared by the
 * family. That shared atlas is written last, once the figures have added to it. FigureSheet uses
 * Draw too, so its pictures have the same lens and detail as the frames.
 */
using SkiaSharp;

namespace Content;

/// <summary>
/// Draws one family of figures: for each an atlas of its frames and their mask, and for some a round picture for windows.
/// </summary>
internal abstract class FigureMaker(string family) : IMaker
{
    /// <summary>A soldier is about 0.4 units tall in the world.</summary>
    public const float Density = 1.6f;

    // Lower than the game's camera, which would show little but hats; lit from the front, because half of all frames are shown mirrored.
    private static readonly Lens s_lens = new(PixelsPerUnit: 40)
    {
        Pitch = 32, Mask = true, GroundShadow = 0, Occlusion = 0, Outline = 1.4f, InnerLines = 0.65f, Softness = 1,
        Sun = Vector3.Normalize(new(-0.4f, 0.75f, -0.55f)),
    };

    /// <summary>
    /// Keeps the sun and the lack of a ground shadow from the lens above; what is listed here
    /// replaces the rest.
    /// </summary>
    private static readonly Lens s_closeUp = s_lens with
    {
        PixelsPerUnit = 190, Pitch = 22, Mask = false, Outline = 4.5f, InnerLines = 0.9f, Occlusion = 14, Softness = 2,
    };

    public string Name => $"figures-{family}";

    public IEnumerable<string> Inputs =>
    [
        .. Model.Inputs, "src/Content/Art/Figures", "src/Content/Art/Kit/KitRecipe.cs", "src/Content/Art/Kit/KitStep.cs",
        "src/Content/Art/Kit/KitValues.cs",
        "src/Content/Art/Houses/Sprites/MaskedAtlas.cs", "src/Content/Art/Heroes/Medallion.cs", FigureBook.Library, Recipes,
    ];

    private string Recipes => $"{FigureBook.Folder}/{family}.txt";

    public static ModelPicture Draw(Figure figure, FigureState state, int facing, int frame) =>
        s_lens.Draw(figure.Pose(state, frame, Figure.YawOf(facing), sides: 12));

    public void Make(Workspace workspace, string output)
    {
        var book = new FigureBook([.. RecipeLine.Read(workspace, FigureBook.Library), .. RecipeLine.Read(workspace, Recipes)]);
        var pictures = new AtlasWriter(Name) { Padding = 4 };
        Work.Each(book.Figures, recipe =>
        {
            var figure = new Figure(book, recipe);
            // A recipe without states gets no frames but can still have a picture.
            if (figure.States.Count > 0)
                WriteFrames(figure, output);
            // The picture uses the book's 'idle' state, whether or not the figure lists it, so
            // that state must exist in the recipes read.
            if (recipe.Head.Has("pictures"))
                AddPictures(figure, book.States["idle"], pictures);
        });
        pictures.Write(output);
    }

    private void WriteFrames(Figure figure, string output)
    {
        var unit = $"unit_{figure.Head.Name}";
        var atlas = new MaskedAtlas(Name, unit, $"{unit}_mask");
        foreach (var state in figure.States)
        {
            for (var facing = 0; facing < Figure.Facings; facing++)
            {
                // The key holds state, facing and frame, as in 'idle_4_0'. A state of 8 frames
                // gives 40 entries.
                for (var frame = 0; frame < state.Frames; frame++)
                    atlas.Add($"{state.Name}_{facing}_{frame}", Draw(figure, state, facing, frame), Density);
            }
        }

        atlas.Write(output);
    }

    private static void AddPictures(Figure figure, FigureState idle, AtlasWriter atlases)
    {
        // A yaw of 180 looks at the viewer, like the -180 of facing 4. At 132 the figure is turned
        // 48 degrees from that, towards the side that the frames leave to mirroring.
        using var drawn = s_closeUp.Draw(figure.Pose(idle, 0, yaw: 132, sides: 24)).Picture;
        var room = SKRect.Create(5, 0, Medallion.Size - 10, Medallion.Size - 12);
        var fitted = room.AspectFit(new SKSize(drawn.Width, drawn.Height));
        // AspectFit centres the picture, and this moves it down by 0.7 of the gap below. With gaps
        // of 10 above and below, 17 remain above and 3 below.
        fitted.Offset(0, (room.Bottom - fitted.Bottom) * 0.7f);
        var head = Medallion.Draw(figure.Head.Colour("backdrop"), canvas => canvas.Put(drawn, fitted));
        atlases.Add("troops_head", new DrawnSprite(figure.Head.Name, head) { Density = Medallion.Density });
    }

    /// <summary>
    /// A family is just a name: 'infantry' gives the maker 'figures-infantry' and the recipe file
    /// 'infantry.txt'.
    /// </summary>
    private sealed class Infantry() : FigureMaker("infantry");

    private sealed class Cavalry() : FigureMaker("cavalry");

    private sealed class Archers() : FigureMaker("archers");

    private sealed class Engines() : FigureMaker("engines");

    private sealed class Folk() : FigureMaker("folk");

    private sealed class Wilds() : FigureMaker("wilds");

    private sealed class Captains() : FigureMaker("captains");
}
