using System.Collections.Immutable;
using SkiaSharp;

namespace Content;

/// <summary>Turns a sprite's recipe, with the parts that it uses, into layers and paints them. docs/art.md describes the recipes.</summary>
internal sealed class KitComposer
{
    private const int DeepestUse = 12;
    private const float Density = 2;

    // "zoom" is the sprite's, but a section hands it to every line.
    private static readonly string[] s_layerKeys =
    [
        .. KitShapes.Keys, .. KitPlacement.Keys,
        "to", "fade", "bevel", "burn", "line", "ink", "shadow", "blur", "grain", "gloss", "sweep", "zoom",
    ];

    private readonly Dictionary<string, KitRecipe> _parts = [];
    private readonly KitPalette _palette;
    private readonly KitShapes _shapes;
    private readonly SceneModels? _models;

    /// <param name="workspace">Where the icon and font packages are.</param>
    /// <param name="library">The lines of the sections <c>[colours]</c> and <c>[parts]</c>.</param>
    /// <param name="models">The people and buildings that recipes may show.</param>
    public KitComposer(Workspace workspace, List<RecipeLine> library, SceneModels? models = null)
    {
        _models = models;
        _shapes = new KitShapes(workspace);
        _palette = new KitPalette(library.Where(line => line.Section == "colours"));
        foreach (var part in KitRecipe.Group(library.Where(line => line.Section == "parts")))
        {
            if (Finish.ByName.ContainsKey(part.Head.Name) || !_parts.TryAdd(part.Head.Name, part))
                throw part.Head.Error($"'{part.Head.Name}' exists already");
        }
    }

    public DrawnSprite Draw(KitRecipe sprite)
    {
        var head = new KitStep(sprite.Head, ImmutableDictionary<string, string>.Empty);
        var basis = sprite.Head.Words.Count > 1 ? PartOf(head, 1) : null;
        var values = head.ValuesFor((basis ?? sprite).Head);
        var size = SizeOf(head.Has("size") ? sprite : basis ?? sprite);
        var measures = new KitStep((basis == null || head.Has("slice") ? sprite : basis).Head, values);
        var scale = Density * (values.TryGetValue("zoom", out var zoom) ? sprite.Head.Convert(zoom, float.Parse) : 1);

        var layers = new List<Layer>();
        var toPixels = SKMatrix.CreateScale(scale, scale);
        if (basis != null)
            Use(layers, head, basis, toPixels, size, 0);
        foreach (var step in sprite.Steps)
            Add(layers, new KitStep(step, values), toPixels, size, 0);

        var picture = LayerPainter.Paint(layers, (int)MathF.Round(size.Width * scale), (int)MathF.Round(size.Height * scale));
        if (head.Has("brush"))
            Brushwork.Apply(picture, head.Number("brush", 0) * scale);
        if (head.Has("melt"))
            Melt(picture, head.Number("melt", 0) * scale);
        return new DrawnSprite(sprite.Head.Name, picture)
        {
            Density = Density,
            Border = BorderOf(measures, scale),
            Pivot = head.Has("pivot") ? new Vector2(head.Numbers("pivot", 2)) : new Vector2(0.5f),
            Aliases = sprite.Head.List("alias"),
        };
    }

    /// <summary>Lets the top of a picture fade into what lies behind it.</summary>
    private static void Melt(SKBitmap picture, float height)
    {
        using var canvas = new SKCanvas(picture);
        using var strip = Paints.Box(0, 0, picture.Width, height);
        using var fade = Paints.Linear(SKPoint.Empty, new(0, height), SKColors.Black, SKColors.Transparent);
        canvas.Fill(strip, fade, SKBlendMode.DstOut);
    }

    private static SKSize SizeOf(KitRecipe recipe) =>
        recipe.Head.Numbers("size") is { Length: > 0 } size ? new SKSize(size[0], size[^1]) : new SKSize(100, 100);

    private static SliceBorder BorderOf(KitStep step, float scale)
    {
        if (!step.Has("slice"))
            return default;
        return Array.ConvertAll(step.Numbers("slice", 1), margin => (int)MathF.Round(margin * scale)) switch
        {
            [var all] => new SliceBorder(all),
            [var sides, var ends] => new SliceBorder(sides, ends, sides, ends),
            [var left, var top, var right, var bottom] => new SliceBorder(left, bottom, right, top),
            _ => throw step.Line.Error("'slice' needs one, two or four numbers"),
        };
    }

    private KitRecipe PartOf(KitStep step, int word) =>
        _parts.GetValueOrDefault(step.Word(word)) ?? throw step.Line.Error($"'{step.Word(word)}' is no material and no part");

    private void Add(List<Layer> layers, KitStep step, SKMatrix outer, SKSize room, int depth)
    {
        var clip = step.Is("within") ? layers.FindLast(layer => layer is { Clip: null, Inset: null })?.Shape : null;
        if (_models?.Find(step, outer, room, _palette) is { } insets)
        {
            layers.AddRange(insets.Select(inset => new Layer(new SKPath(), Finish.Flat, default) { Inset = inset, Clip = clip }));
            return;
        }

        if (!Finish.ByName.TryGetValue(step.Word(0), out var finish))
        {
            Use(layers, step, PartOf(step, 0), outer, room, depth);
            return;
        }

        step.Line.Allow(s_layerKeys);
        using var shape = _shapes.Make(step);
        foreach (var placement in KitPlacement.Copies(step, room, room))
            layers.Add(LayerOf(step, finish, shape, placement.PostConcat(outer)) with { Clip = clip });
    }

    private void Use(List<Layer> layers, KitStep step, KitRecipe part, SKMatrix outer, SKSize room, int depth)
    {
        if (depth > DeepestUse)
            throw step.Line.Error($"'{part.Head.Name}' uses itself");

        var (first, size, values) = (layers.Count, SizeOf(part), step.ValuesFor(part.Head));
        foreach (var placement in KitPlacement.Copies(step, size, room))
        {
            foreach (var line in part.Steps)
                Add(layers, new KitStep(line, values), placement.PostConcat(outer), size, depth + 1);
        }

        if (step.Has("outline"))
            layers.InsertRange(first, Silhouette(layers[first..], step.Number("outline", 0) * ScaleOf(outer)));
    }

    /// <summary>The heavier line around a whole part, and the shadow under it.</summary>
    private static List<Layer> Silhouette(List<Layer> layers, float width) =>
    [
        .. from layer in layers
        where layer.Line > 0 && layer.Clip == null
        select new Layer(layer.Shape, Finish.Flat, Colours.Ink) { Line = width, LineColour = Colours.Ink, Shadow = 0.6f * width },
    ];

    private Layer LayerOf(KitStep step, Finish finish, SKPath shape, SKMatrix toPixels)
    {
        var placed = new SKPath(shape);
        placed.Transform(toPixels);
        var (scale, isFlat) = (ScaleOf(toPixels), ReferenceEquals(finish, Finish.Flat));
        var colour = Colour(step.Word(1));
        if (!isFlat)
            finish = finish with { Gloss = step.Number("gloss", finish.Gloss), Sweep = step.Number("sweep", finish.Sweep) };
        return new Layer(placed, finish, colour)
        {
            To = step.Has("to") ? Colour(step.Text("to")) : colour,
            Fade = step.Choice<Fade>("fade"),
            Run = step.Choice<GrainRun>("grain"),
            Bevel = step.Number("bevel", 4) * scale,
            Burn = step.Number("burn", 0) * scale,
            Line = step.Number("line", isFlat ? 0 : 1.1f) * scale,
            LineColour = step.Has("ink") ? Colour(step.Text("ink")) : InkFor(colour),
            Shadow = step.Number("shadow", 0) * scale,
            Blur = step.Number("blur", 0) * scale,
            Scale = scale,
        };

        SKColor Colour(string text) => step.Line.Convert(text, _palette.Parse);
    }

    private static SKColor InkFor(SKColor colour) => Colours.Ink.Mix(ToneRamp.Of(colour.WithAlpha(255)).ColourAt(-1), 0.4f);

    public static float ScaleOf(SKMatrix matrix) => MathF.Sqrt(Math.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));
}
