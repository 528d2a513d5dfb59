using SkiaSharp;

namespace Content;

/// <summary>Paints the heroes: for each a skeleton with its own atlas, and round portraits cut from the same pieces.</summary>
internal sealed class HeroMaker : IMaker
{
    private const float PortraitSize = 128;

    /// <summary>How much of the figure a portrait shows, in the head's own units.</summary>
    private static readonly SKRect s_bust = SKRect.Create(-96, -94, 200, 200);

    public string Name => "heroes";

    public IEnumerable<string> Inputs =>
    [
        .. AtlasWriter.Inputs, "src/Content/Art/Heroes", HeroBook.Folder,
        .. new[] { nameof(KitRecipe), nameof(KitStep), nameof(KitPalette), nameof(ToneRamp) }.Select(type => $"src/Content/Art/Kit/{type}.cs"),
    ];

    public void Make(Workspace workspace, string output)
    {
        var book = new HeroBook(RecipeLine.Read(workspace, HeroBook.Folder));
        var atlases = new AtlasWriter(Name) { Padding = 4 };
        var skeletons = Directory.CreateDirectory(Path.Combine(output, "skeletons"));
        Work.Each(book.Heroes, recipe =>
        {
            var (key, hero) = (recipe.Head.Name, new HeroComposer(book, recipe));
            var pieces = HeroPiece.PaintAll(hero.Bones);
            foreach (var piece in pieces)
                atlases.Add($"hero_{key}", piece.ToSprite());
            var skeleton = new HeroSkeleton(book, hero, pieces).ToJson($"hero_{key}");
            File.WriteAllText(Path.Combine(skeletons.FullName, $"hero_{key}.json"), skeleton.ToJsonString());

            var portrait = Portrait(hero, pieces, recipe.Head.Convert(hero["backdrop"], book.Palette.Parse));
            atlases.Add("hero_head", new DrawnSprite($"hero_{key}", portrait) { Density = 2 });
            if (!recipe.Head.Has("villain"))
                atlases.Add("player_head", new DrawnSprite($"head_{key}", portrait) { Density = 2 });
        });
        atlases.Write(output);
    }

    private static SKBitmap Portrait(HeroComposer hero, List<HeroPiece> pieces, SKColor backdrop) =>
        Pictures.Draw(PortraitSize, PortraitSize, 2, canvas =>
        {
            const float Middle = PortraitSize / 2;
            using var disc = Paints.Oval(Middle, Middle, Middle - 0.5f, Middle - 0.5f);
            canvas.ClipPath(disc, antialias: true);
            canvas.Fill(disc, Paints.Radial(new(Middle * 0.85f, Middle * 0.7f), Middle * 1.3f, backdrop.Lit(0.7f), backdrop, backdrop.Lit(-0.5f)));

            var head = hero.Bones.First(bone => bone.Name == "head").Frame;
            var (centre, unit) = (head.MapPoint(s_bust.MidX, s_bust.MidY), head.MapVector(1, 0).Length);
            canvas.Translate(Middle, Middle);
            canvas.Scale(PortraitSize / (s_bust.Width * unit));
            canvas.Translate(-centre.X, -centre.Y);
            foreach (var piece in pieces.Where(piece => piece is { Look: HeroBone.Rest, Bone.IsInPortrait: true }))
                canvas.Put(piece.Picture, piece.Area);
        });
}
