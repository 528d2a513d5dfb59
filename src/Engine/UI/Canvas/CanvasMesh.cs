/*
 * Builds one mesh for a canvas and submits its draws. Rebuild walks the tree from the canvas's
 * object: Visit carries opacity, clip and mask depth down, and Add appends world-space vertices
 * and hands the triangles to DrawBatches. A nested canvas with an order of its own is only noted,
 * and Submit draws it between the batches before and after it. Submit relies on the batches,
 * nested canvases and shown area that the last Rebuild left.
 */
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>Puts the meshes of a canvas's graphics together, in world space, with their opacity, clips and masks.</summary>
internal sealed class CanvasMesh(Canvas canvas)
{
    private const float HeldBackAlpha = 0.5f;

    private readonly Mesh _mesh = new();
    private List<Vertex> _vertices = [];
    private readonly DrawBatches _batches = new();
    private readonly List<Nested> _nested = [];
    private Rect? _shownArea;

    public int DrawCount => _batches.Count;

    public void Rebuild(float outerAlpha, Rect? shownArea)
    {
        UIStats.Uploads++;
        _shownArea = shownArea;
        (_vertices, var indices) = _mesh.BeginRewrite();
        _batches.Clear();
        _nested.Clear();
        Visit(canvas.Object, new Surroundings(outerAlpha, Clip: null, MaskDepth: 0));

        // A draw may gain triangles until the walk ends, so the order of the indices is settled
        // only here.
        _batches.WriteIndices(indices);
        _mesh.EndRewrite();
    }

    public void Submit(DrawList list)
    {
        // Both run on across the calls of SubmitUpTo, as the draws' indices lie end to end: after
        // draws of 6 and 12 indices the third begins at 18.
        var (batch, firstIndex) = (0, 0);
        foreach (var nested in _nested)
        {
            SubmitUpTo(nested.BatchesBefore);
            nested.Canvas.Submit(list, nested.OuterAlpha, _shownArea);
        }
        SubmitUpTo(_batches.Count);

        void SubmitUpTo(int end)
        {
            list.BeginTransparent(canvas);
            for (; batch < end; firstIndex += _batches[batch++].IndexCount)
                list.AddMesh(_batches[batch].State, _mesh, Matrix4x4.Identity, firstIndex, _batches[batch].IndexCount);
        }
    }

    public void Destroy() => _mesh.Destroy();

    private static Color32 Multiply(Color32 color, Color by) =>
        new(Scale(color.R, by.R), Scale(color.G, by.G), Scale(color.B, by.B), Scale(color.A, by.A));

    /// <summary>
    /// Adding 0.5 makes the cast round to nearest, so 255 at 0.5 gives 128; the cap holds factors
    /// above 1.
    /// </summary>
    private static byte Scale(byte channel, float factor) => (byte)MathF.Min(255, channel * factor + 0.5f);

    private void Visit(SceneObject node, Surroundings around)
    {
        // Taken before this object's own groups count, since a nested canvas here visits the
        // object again in its own Rebuild. With 0.8 from above and a group of 0.5 it is given 0.8
        // and arrives at 0.4, not 0.2.
        var outerAlpha = around.Alpha;
        RectTransform? place = null;
        Graphic? graphic = null;
        Mask? mask = null;
        RectMask2D? clipper = null;
        foreach (var component in node.Components)
        {
            switch (component)
            {
                case RectTransform rect:
                    place = rect;
                    break;
                case Graphic { Enabled: true } found:
                    graphic = found;
                    break;
                case CanvasGroup { Enabled: true } group:
                    around = around with { Alpha = around.Alpha * group.Alpha };
                    break;
                case Button { IsHeldBack: true }:
                    around = around with { Alpha = around.Alpha * HeldBackAlpha };
                    break;
                case Mask { Enabled: true } found:
                    mask = found;
                    break;
                case RectMask2D { Enabled: true } found:
                    clipper = found;
                    break;
                // Sealing keeps later graphics out of the draws beneath the nested canvas. A
                // disabled canvas is left out with its whole subtree; an enabled one without
                // OverrideSorting is walked like any other object.
                case Canvas nested when nested != canvas && (nested.OverrideSorting || !nested.Enabled):
                    if (nested.Enabled)
                        _nested.Add(new Nested(nested, _batches.Seal(), outerAlpha));
                    return;
            }
        }

        place?.DrawnBy = canvas;
        if (around.Alpha <= 0)
            return;

        if (graphic != null && mask != null)
        {
            VisitMask(graphic, mask, clipper, around);
            return;
        }
        if (graphic != null)
            Add(graphic, around, StencilState.Inside(around.MaskDepth));
        VisitChildren(node, clipper, around);
    }

    private void VisitMask(Graphic shape, Mask mask, RectMask2D? clipper, Surroundings around)
    {
        // The shape stays opaque while its group fades, or the content would vanish before its time.
        var solid = around with { Alpha = 1 };
        if (mask.ShowGraphic)
            Add(shape, around, StencilState.Inside(around.MaskDepth));
        // If the shape cannot be seen nothing is pushed, so the content and the matching Pop are
        // skipped too.
        if (!Add(shape, solid, StencilState.Push(around.MaskDepth, showPicture: false)))
            return;
        VisitChildren(shape.Object, clipper, around with { MaskDepth = around.MaskDepth + 1 });
        Add(shape, solid, StencilState.Pop(around.MaskDepth));
    }

    private void VisitChildren(SceneObject node, RectMask2D? clipper, Surroundings around)
    {
        if (clipper != null)
        {
            // The clip holds for the children, not for the object's own graphic, and is narrowed
            // by the clips above.
            var clip = RectTransform.BoundsOf(clipper.ClipRect, node.LocalToWorld);
            around = around with { Clip = around.Clip?.Intersect(clip) ?? clip };
        }
        foreach (var child in node.ChildSpan)
        {
            if (child.Active)
                Visit(child, around);
        }
    }

    /// <summary>False if nothing of the graphic can be seen.</summary>
    private bool Add(Graphic graphic, Surroundings around, StencilState stencil)
    {
        var source = graphic.Mesh;
        var tint = graphic.Tint with { A = graphic.Tint.A * around.Alpha };
        if (source.Indices.IsEmpty || tint.A <= 0)
            return false;
        ref readonly var matrix = ref graphic.Object.LocalToWorld;
        var bounds = RectTransform.BoundsOf(source.Bounds, matrix);
        if (_shownArea is { } shown && !shown.Overlaps(bounds))
            return false;
        if (around.Clip is { } clip)
        {
            if (clip.IsEmpty || !clip.Overlaps(bounds))
                return false;
            // Parts that are clipped away must not count as overlap, or they would keep graphics
            // from sharing a draw.
            bounds = bounds.Intersect(clip);
        }

        var firstVertex = _vertices.Count;
        // The span is taken only after the list has grown, as growth may move its storage.
        CollectionsMarshal.SetCount(_vertices, firstVertex + source.VertexCount);
        var placed = CollectionsMarshal.AsSpan(_vertices)[firstVertex..];
        Vertex.Place(source.Vertices, matrix, placed);
        if (tint != Color.White)
        {
            foreach (ref var vertex in placed)
                vertex.Color = Multiply(vertex.Color, tint);
        }

        for (var i = 0; i < source.SectionCount; i++)
        {
            var indices = source.GetSection(i, out var texture, out var material);
            // The section's texture goes before the graphic's, but the graphic's material before
            // the section's.
            var state = new DrawState(texture ?? graphic.MainTexture, graphic.Material ?? material ?? graphic.DefaultMaterial)
            {
                Clip = around.Clip,
                Stencil = stencil,
            };
            _batches.Add(state, bounds, indices, firstVertex);
        }
        return true;
    }

    private readonly record struct Nested(Canvas Canvas, int BatchesBefore, float OuterAlpha);

    /// <summary>
    /// Passed by value, so what a node changes reaches its subtree but not its siblings.
    /// </summary>
    private readonly record struct Surroundings(float Alpha, Rect? Clip, int MaskDepth);
}
