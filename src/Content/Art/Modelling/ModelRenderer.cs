/*
 * Draws a model by sampling it on a grid finer than the pixels. The constructor fixes the frame,
 * moves the corners into sample space and reserves the buffers; Draw then fills the depth map,
 * finds the spots, gathers light and resolves colours, in that order, since each stage reads what
 * the one before wrote. Depth grows away from the viewer. An instance keeps its buffers until it
 * is disposed.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Content;

/// <summary>Draws one model: finds what each sample sees, then the light that reaches it, then its colour.</summary>
internal sealed partial class ModelRenderer : IDisposable
{
    /// <summary>Depth and owner, the spot and its light.</summary>
    private static readonly long s_sampleSize = sizeof(float) + sizeof(int) + Unsafe.SizeOf<Spot>() + Unsafe.SizeOf<Vector2>();

    private readonly Model _model;
    private readonly Lens _lens;
    private readonly SKRectI _frame;
    private readonly int _width;
    private readonly int _height;
    private readonly Matrix4x4 _toSamples;
    private readonly Matrix4x4 _toModel;
    private readonly Vector3 _toViewer;
    /// <summary>
    /// The model's corners in samples, under the same indices as in the model; corners added after
    /// construction are missing here.
    /// </summary>
    private readonly Vector3[] _points;
    private readonly ShadowMap _shadows;
    private readonly DrawingMemory _memory;
    private readonly DepthMap _map;
    private readonly DrawingMemory.Part<Spot> _spots;

    public ModelRenderer(Model model, Lens lens)
    {
        (_model, _lens) = (model, lens);
        _frame = lens.Frame ?? FrameAround(model, lens);
        (_width, _height) = (_frame.Width * lens.Samples, _frame.Height * lens.Samples);
        // First pixels from the origin, then from the frame's corner, then samples. With Left at
        // -20 and 2 samples, the origin lands at x = 40. Depth is scaled alike, so distances
        // compare in all directions.
        _toSamples = lens.View * Matrix4x4.CreateTranslation(-_frame.Left, -_frame.Top, 0) * Matrix4x4.CreateScale(lens.Samples);
        Matrix4x4.Invert(_toSamples, out _toModel);
        _toViewer = Vector3.Normalize(Vector3.TransformNormal(-Vector3.UnitZ, _toModel));
        _halfway = Vector3.Normalize(_toViewer + lens.Sun);
        _points = [.. model.Corners.Select(corner => Vector3.Transform(corner.Position, _toSamples))];
        _shadows = new ShadowMap(model, lens);

        var samples = _width * _height;
        // One reservation covers all buffers, so a further buffer per sample must be counted in
        // s_sampleSize too. The shadow map comes first because its size is part of the sum.
        _memory = new DrawingMemory(samples * s_sampleSize + _shadows.Size);
        _map = new DepthMap(_memory, _width, _height, hasOwners: true);
        _spots = _memory.Take<Spot>(samples);
        _light = _memory.Take<Vector2>(samples);
    }

    public ModelPicture Draw()
    {
        for (var index = 0; index < _model.Triangles.Count; index++)
        {
            var (a, b, c, _) = _model.Triangles[index];
            // The triangle's index is stored as the owner, from which FindSpots gets back to
            // corners and part.
            _map.Fill(_points[a], _points[b], _points[c], index);
        }

        FindSpots();
        GatherLight();
        var picture = Pictures.Blank(_frame.Width, _frame.Height);
        var mask = _lens.Mask ? Pictures.Blank(_frame.Width, _frame.Height) : null;
        Resolve(PixelsOf(picture), PixelsOf(mask));
        return new ModelPicture(picture, mask, new SKPointI(-_frame.Left, -_frame.Top));
    }

    public void Dispose() => _memory.Dispose();

    private static Span<uint> PixelsOf(SKBitmap? bitmap) => bitmap == null ? [] : MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());

    private static SKRectI FrameAround(Model model, Lens lens)
    {
        var (view, least, most) = (lens.View, Vector3.Zero, Vector3.Zero);
        foreach (var (position, _, _) in model.Corners)
        {
            var point = Vector3.Transform(position, view);
            // The way along the sun's rays down to y = 0, which the shadow's end needs to be
            // framed. Sun.Y must be above 0 for it; corners below the ground cast none.
            var fall = lens.GroundShadow > 0 ? Math.Max(0, position.Y) / lens.Sun.Y : 0;
            var shadow = Vector3.Transform(position - lens.Sun * fall, view);
            (least, most) = (Vector3.Min(least, Vector3.Min(point, shadow)), Vector3.Max(most, Vector3.Max(point, shadow)));
        }

        // With the defaults this is 3 + 8 = 11 pixels, or 4 without a ground shadow. It also makes
        // up for the casts below, which round towards 0.
        var margin = 3 + (int)(lens.Outline + (lens.GroundShadow > 0 ? lens.Softness * GroundSoftness + lens.Occlusion / 3 : 0));
        return new SKRectI((int)least.X - margin, (int)least.Y - margin, (int)most.X + margin, (int)most.Y + margin);
    }

    private void FindSpots()
    {
        var corners = CollectionsMarshal.AsSpan(_model.Corners);
        for (int y = 0, index = 0; y < _height; y++)
        {
            var rowStart = Vector3.Transform(new Vector3(0, y + 0.5f, 0), _toModel);
            // Solves for the depth at which the line of sight meets y = 0. Height does not change
            // along a row, so one value serves it. A level or upward view never meets the ground
            // ahead, and gets the largest depth, which GatherLight takes as fully lit.
            var groundDepth = _lens.GroundShadow > 0 && _toModel.M32 < 0 ? -rowStart.Y / _toModel.M32 : float.MaxValue;
            for (var x = 0; x < _width; x++, index++)
            {
                if (_map.Owners[index] == DepthMap.Empty)
                {
                    _spots[index] = new Spot(Vector3.UnitY, default, DepthMap.Empty, false);
                    _map.Depths[index] = groundDepth;
                    continue;
                }

                var (a, b, c, part) = _model.Triangles[_map.Owners[index]];
                var (toB, toC) = (_points[b] - _points[a], _points[c] - _points[a]);
                var (across, down, area) = (x + 0.5f - _points[a].X, y + 0.5f - _points[a].Y, toB.X * toC.Y - toB.Y * toC.X);
                // The shares say how close the sample is to each corner and add up to 1. They hold
                // in model space as well because the view has no perspective.
                var (shareB, shareC) = ((across * toC.Y - down * toC.X) / area, (down * toB.X - across * toB.Y) / area);
                var shareA = 1 - shareB - shareC;
                var normal = Vector3.Normalize(corners[a].Normal * shareA + corners[b].Normal * shareB + corners[c].Normal * shareC);
                var face = Vector3.Cross(corners[b].Position - corners[a].Position, corners[c].Position - corners[a].Position);
                // Turns the normal to the side of the face that the viewer sees. The face is
                // tested rather than the normal, which may rightly lean away near a round outline;
                // as the face counts twice, the order of corners cancels out.
                if (Vector3.Dot(face, normal) * Vector3.Dot(face, _toViewer) < 0)
                    normal = -normal;
                var uv = corners[a].Uv * shareA + corners[b].Uv * shareB + corners[c].Uv * shareC;
                _spots[index] = new Spot(normal, uv, part, _model.Parts[part].Outlined);
            }
        }
    }

    private Vector3 PositionAt(int x, int y) => Vector3.Transform(new Vector3(x + 0.5f, y + 0.5f, _map.Depths[y * _width + x]), _toModel);

    /// <summary>What a sample sees. Where it sees no part, it sees the ground.</summary>
    private readonly record struct Spot(Vector3 Normal, Vector2 Uv, int Part, bool Outlined);
}
