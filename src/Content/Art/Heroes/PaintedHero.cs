using SkiaSharp;

namespace Content;

/// <summary>A hero's painted pieces, which can be put together at rest or as a portrait.</summary>
internal sealed class PaintedHero
{
    private readonly List<HeroPiece> _all;
    private readonly SKColor _backdrop;

    public PaintedHero(HeroBook book, KitRecipe recipe)
    {
        Rig = new HeroComposer(book, recipe);
        _all = HeroPiece.PaintAll(Rig.Bones);
        _backdrop = recipe.Head.Convert(Rig["backdrop"], book.Palette.Parse);
        Pieces = _all.FindAll(piece => piece.Bone.IsInFigure);
    }

    public HeroComposer Rig { get; }

    /// <summary>The pieces of the figure, from back to front.</summary>
    public List<HeroPiece> Pieces { get; }

    /// <summary>Draws the figure with its feet on a point.</summary>
    public void Draw(SKCanvas canvas, float x, float y, float scale = 1)
    {
        using var state = new SKAutoCanvasRestore(canvas);
        canvas.Translate(x, y);
        canvas.Scale(scale / HeroComposer.Density);
        DrawAtRest(canvas, Pieces);
    }

    /// <summary>The value <c>bust</c> is the middle and the width of what it shows, in the head's own units.</summary>
    public SKBitmap Portrait() => Medallion.Draw(_backdrop, canvas =>
    {
        if (Rig.Head.Convert(Rig["bust"], text => Array.ConvertAll(text.Split(','), RecipeLine.ToNumber)) is not [var x, var y, var width])
            throw Rig.Head.Error("'bust' needs three numbers");
        var head = Rig.Bones.First(bone => bone.Name == "head").Frame;
        var centre = head.MapPoint(x, y);
        canvas.Translate(Medallion.Size / 2, Medallion.Size / 2);
        canvas.Scale(Medallion.Size / head.MapVector(width, 0).Length);
        canvas.Translate(-centre.X, -centre.Y);
        DrawAtRest(canvas, _all.Where(piece => piece.Bone.IsInPortrait));
    });

    private static void DrawAtRest(SKCanvas canvas, IEnumerable<HeroPiece> pieces)
    {
        foreach (var piece in pieces.Where(piece => piece.Look == HeroBone.Rest))
            canvas.Put(piece.Picture, piece.Area);
    }
}
