/*
 * Works out how much sun and sky reaches each sample. GatherLight draws the shadow map first, then
 * asks it for the sun and Openness for the sky, with a probe chosen by the sample's place in its
 * block. The results are grainy until Average has run along the rows and then the columns. Depths
 * must be final before this starts, the ground's included.
 */
namespace Content;

// Each sample of a block of four by four probes in other directions; averaging over such blocks gives smooth light from few probes.
internal sealed partial class ModelRenderer
{
    private const int Block = 4;
    private const float GroundSoftness = 1.8f;

    private static readonly Vector2[] s_probes = [.. Enumerable.Range(0, Block * Block).Select(Probe)];

    /// <summary>For each sample, the shares of the sun (x) and of the sky (y) that reach it.</summary>
    private readonly DrawingMemory.Part<Vector2> _light;

    private static Vector2 Probe(int number)
    {
        // 7 and 16 share no factor, so each turn from 0 to 15 comes up once, with neighbours far
        // apart. Number 3 gets turn 5, at radius 0.59.
        var turn = number * 7 % (Block * Block);
        var (sin, cos) = MathF.SinCos(turn * 2.39996f);
        return new Vector2(cos, sin) * MathF.Sqrt((turn + 0.5f) / (Block * Block));
    }

    private void GatherLight()
    {
        _shadows.Draw(_memory);
        for (int y = 0, index = 0; y < _height; y++)
        {
            for (var x = 0; x < _width; x++, index++)
            {
                if (_map.Depths[index] == float.MaxValue)
                {
                    _light[index] = Vector2.One;
                    continue;
                }

                var (spot, probe) = (_spots[index], s_probes[y % Block * Block + x % Block]);
                var sun = _shadows.Sunshine(PositionAt(x, y), spot.Normal, spot.Part == DepthMap.Empty ? probe * GroundSoftness : probe);
                _light[index] = new Vector2(sun, _lens.Occlusion > 0 ? Openness(x, y, spot.Normal, probe) : 1);
            }
        }

        for (var y = 0; y < _height; y++)
            Average(y * _width, 1, _width);
        for (var x = 0; x < _width; x++)
            Average(x, _width, _height);
    }

    private float Openness(int x, int y, Vector3 normal, Vector2 probe)
    {
        var reach = _lens.Occlusion * _lens.Samples;
        // The division undoes the scale in the matrix, so the normal has length 1 again.
        var facing = Vector3.TransformNormal(normal, _toSamples) / (_lens.PixelsPerUnit * _lens.Samples);
        var (depth, hidden) = (_map.Depths[y * _width + x], 0f);
        probe *= reach;
        for (var turn = 0; turn < 4; turn++)
        {
            var offset = new Vector3(MathF.Round(probe.X), MathF.Round(probe.Y), 0);
            offset.Z = _map.DepthAt(x + offset.X, y + offset.Y) - depth;
            if (Math.Abs(offset.Z) < 3 * reach)
            {
                var distance = offset.Length() + 0.5f;
                // Only what rises above the surface's own plane hides sky, so a flat face does not
                // darken itself. The effect fades to nothing at three times the reach.
                hidden += Math.Max(0, Vector3.Dot(offset, facing) / distance - 0.12f) * Math.Max(0, 1 - distance / (3 * reach));
            }

            probe = new Vector2(-probe.Y, probe.X) * 0.85f;
        }

        return 1 - hidden * 0.6f;
    }

    private void Average(int start, int stride, int count)
    {
        var (before, last) = (_light[start], _light[start]);
        for (int step = 0, index = start; step < count - 2; step++, index += stride)
        {
            var own = _light[index];
            // Four samples in a row meet each probe column or row once. Values behind are kept in
            // before and last, as the array already holds averages there; the loop stops two short
            // so that looking ahead stays inside.
            _light[index] = (last + own + _light[index + stride] + (stride == 1 ? before : _light[index + 2 * stride])) / Block;
            (before, last) = (last, own);
        }
    }
}
