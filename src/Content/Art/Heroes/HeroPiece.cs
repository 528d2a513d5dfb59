/*
 * Paints each look that has patches into a bitmap of its own, just large enough for it. PaintAll
 * pairs a bone with the shadow casters in front of it, and Paint then lays down the patches, the
 * shadows of those casters and last the contour. Shapes stay in pixels of the whole figure, so
 * bones can be compared and clipped against each other; Area remembers where the bitmap belongs.
 * ToSprite turns that into a pivot relative to the picture.
 */
using SkiaSharp;

namespace Content;

/// <summary>One look of one bone, painted. <paramref name="Area"/> is where the picture lies in the figure.</summary>
internal sealed record HeroPiece(HeroBone Bone, string Look, SKBitmap Picture, SKRectI Area)
{
    private const float JointRadius = 30 * HeroComposer.Density;

    private static readonly SKColor s_castShadow = Colours.Rgb(0x401436).Faded(0.3f);
    private static readonly SKPoint s_fall = new(0.45f, 1);

    public string Name => Look == HeroBone.Rest ? Bone.Name : $"{Bone.Name}_{Look}";

    /// <summary>Paints every look of every bone, from back to front.</summary>
    public static List<HeroPiece> PaintAll(IReadOnlyList<HeroBone> bones) =>
    [
        .. from entry in bones.Index()
        let casters = bones.Skip(entry.Index + 1).Where(bone => bone.CastsShadow)
        from look in entry.Item.Looks
        where look.Value.Count > 0
        select Paint(entry.Item, look.Key, casters.SelectMany(bone => bone.Looks.GetValueOrDefault(HeroBone.Rest) ?? [])),
    ];

    /// <summary>
    /// The pivot is a fraction of the picture, measured from the left and from the bottom. For an
    /// area from (100, 50) to (180, 90) and a pivot at (120, 60) it is (0.25, 0.75). It falls
    /// outside 0 to 1 when the joint lies beside the picture.
    /// </summary>
    public DrawnSprite ToSprite() => new(Name, Picture)
    {
        Density = HeroComposer.Density,
        Pivot = new Vector2((Bone.Pivot.X - Area.Left) / Area.Width, (Area.Bottom - Bone.Pivot.Y) / Area.Height),
    };

    private static HeroPiece Paint(HeroBone bone, string look, IEnumerable<Patch> inFront)
    {
        var patches = bone.Looks[look];
        // Clipped patches cannot reach beyond the others and are left out. The union needs at
        // least one patch without a clip; the first that HeroComposer adds to a look is one, as
        // there is nothing before it to clip to.
        var area = patches.Where(patch => patch.Clip == null).Select(AreaOf).Aggregate(SKRectI.Union);
        return new HeroPiece(bone, look, Pictures.Draw(area.Width, area.Height, 1, canvas =>
        {
            canvas.Translate(-area.Left, -area.Top);
            using var seam = SeamOf(bone);
            // Only the first patch, the limb itself, loses its line at the joint; details painted
            // over it keep theirs.
            foreach (var (index, patch) in patches.Index())
                Paint(canvas, patch, index == 0 ? seam : null);
            if (patches.Exists(patch => patch.IsBody))
                Overshadow(canvas, inFront.Where(patch => patch.IsBody));
            // This clip is not undone, so it has to come after the patches and shadows and cut the
            // contour alone.
            if (seam != null)
                canvas.ClipPath(seam, SKClipOperation.Difference, antialias: true);
            Outline(canvas, patches.Where(patch => patch.IsBody), bone.Contour);
        }), area);

        SKRectI AreaOf(Patch patch)
        {
            // Room for the contour or line outside the shape, for the spread of a blur and for
            // rounding. The usual contour of 4.32 pixels without blur gives 4 + 3 = 7.
            var margin = (int)(Math.Max(bone.Contour, patch.Line) + 3 * patch.Blur) + 3;
            return SKRectI.Inflate(SKRectI.Ceiling(patch.Shape.Bounds, outwards: true), margin, margin);
        }
    }

    /// <summary>Where the bone lies on its parent around the joint.</summary>
    private static SKPath? SeamOf(HeroBone bone)
    {
        // The first patch of the parent's resting look stands for the limb. Without a parent, or
        // with nothing painted on it, the joint keeps its line.
        if (!bone.IsSeamless || bone.Parent?.Looks.GetValueOrDefault(HeroBone.Rest) is not [var limb, ..])
            return null;
        using var joint = Paints.Oval(bone.Pivot.X, bone.Pivot.Y, JointRadius, JointRadius);
        return joint.Op(limb.Shape, SKPathOp.Intersect);
    }

    private static void Paint(SKCanvas canvas, Patch patch, SKPath? seam)
    {
        using var state = new SKAutoCanvasRestore(canvas);
        if (patch.Clip != null)
            canvas.ClipPath(patch.Clip, antialias: true);
        // SrcATop lets the shadow fall only on what this piece already has, so a first patch casts
        // none. The line's width is added because the line would hide that much of the shadow.
        if (patch.Cast > 0)
        {
            using var fallen = new SKPath(patch.Shape);
            fallen.Offset(s_fall.X * (patch.Cast + patch.Line), s_fall.Y * (patch.Cast + patch.Line));
            canvas.Fill(fallen, s_castShadow, blend: SKBlendMode.SrcATop);
        }

        var area = patch.Shape.Bounds;
        // Drawn before the fill, which covers the inner half of a stroke twice as wide as the
        // line.
        if (patch.Line > 0)
            DrawLine(canvas, patch, seam);
        if (patch.Stuff.IsSolid)
            new CelShader(patch).Draw(canvas);
        else if (patch.To != patch.Colour)
            canvas.Fill(patch.Shape, Paints.Linear(new(0, area.Top), new(0, area.Bottom), patch.Colour, patch.To));
        else
            canvas.Fill(patch.Shape, patch.Colour, patch.Blur, patch.Stuff == Stuff.Dark ? SKBlendMode.Multiply : SKBlendMode.SrcOver);
    }

    private static void DrawLine(SKCanvas canvas, Patch patch, SKPath? seam)
    {
        using var state = new SKAutoCanvasRestore(canvas);
        if (seam != null)
            canvas.ClipPath(seam, SKClipOperation.Difference, antialias: true);
        // The patch's colour is made opaque first, so that a translucent patch still gets a full
        // line.
        canvas.Stroke(patch.Shape, Colours.Ink.Mix(patch.Colour.WithAlpha(255).Lit(-0.7f), 0.45f), 2 * patch.Line);
    }

    private static void Overshadow(SKCanvas canvas, IEnumerable<Patch> casters)
    {
        // One layer for all, so that shadows do not deepen where they overlap.
        using var veil = new SKPaint { Color = s_castShadow, BlendMode = SKBlendMode.SrcATop };
        canvas.SaveLayer(veil);
        canvas.Translate(s_fall.X * 7 * HeroComposer.Density, s_fall.Y * 7 * HeroComposer.Density);
        foreach (var patch in casters)
            canvas.Fill(patch.Shape, s_castShadow.WithAlpha(255));
        // Ends the layer, which fades the opaque shapes once and keeps them to the painted pixels,
        // and takes back the shift of 7 units as well.
        canvas.Restore();
    }

    /// <summary>
    /// DstOver paints beneath what is there, so lines between overlapping bodies stay hidden and
    /// only the silhouette of them all is outlined. The shift is not undone, so nothing may be
    /// drawn after this.
    /// </summary>
    private static void Outline(SKCanvas canvas, IEnumerable<Patch> bodies, float width)
    {
        using var pen = Paints.Pen(2 * width);
        (pen.Color, pen.BlendMode) = (Colours.Ink, SKBlendMode.DstOver);

        // The line is heavier on the shaded side.
        canvas.Translate(0.5f, 0.7f);
        foreach (var patch in bodies)
            canvas.DrawPath(patch.Shape, pen);
    }
}
