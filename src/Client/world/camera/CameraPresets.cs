/*
 * Turns a zoom, the product of distance and field of view, back into those two values. Solve picks
 * the neighbouring presets and GetDistFovWithTwoCameraInfo interpolates between them, which relies
 * on the array being in ascending order of zoom; nothing here sorts it.
 */
using Preset = Client.WorldMainCamera.cameraInfoItem;

namespace Client;

/// <summary>The named zooms from the nearest to the farthest, and the distance and field of view of every zoom between them.</summary>
internal sealed class CameraPresets(Preset[] presets)
{
    public static readonly CameraPresets BuiltIn =
        new([new("limit_min", 14.47f, 5.3f, 76.691f), new("min", 15.47f, 5.33f, 82.4551f), new("limit_max", 2425, 30, 72750)]);

    public Preset LimitMin { get; } = Required(presets, "limit_min");

    public Preset Min { get; } = Required(presets, "min");

    public Preset LimitMax { get; } = Required(presets, "limit_max");

    /// <summary>Distance and field of view grow together from one preset to the next, to where their product is the zoom.</summary>
    public static bool GetDistFovWithTwoCameraInfo(Preset near, Preset far, double dxf, out float dist, out float fov)
    {
        var (distances, fields) = ((double)far.dist - near.dist, (double)far.fov - near.fov);
        var (square, linear, rest) =
            (distances * fields, (distances * near.fov) + (fields * near.dist), dxf - ((double)near.dist * near.fov));
        // Root of square * s² + linear * s = rest, in a form that still works when square is 0.
        // From (10, 5) to (20, 10), zoom 112.5 gives 125 / (100 + 150) = 0.5, hence 15 and 7.5.
        var share = 2 * rest / (linear + Math.Sqrt((linear * linear) + (4 * square * rest)));
        // The tolerance absorbs rounding at the ends; NaN, as from two equal presets, fails too.
        var isBetween = share is >= -1e-4 and <= 1 + 1e-4;
        (dist, fov) = isBetween ? ((float)(near.dist + (share * distances)), (float)(near.fov + (share * fields))) : (0, 0);
        return isBetween;
    }

    public Preset? Find(string id)
    {
        foreach (var preset in presets)
        {
            if (preset.Id == id)
                return preset;
        }

        return null;
    }

    public bool Solve(float dxf, out float dist, out float fov)
    {
        var next = 0;
        while (next < presets.Length - 1 && presets[next].dxf < dxf)
            next++;
        // An exact match, or a zoom beyond either end, skips this and takes the preset itself.
        if (next > 0 && dxf < presets[next].dxf)
            return GetDistFovWithTwoCameraInfo(presets[next - 1], presets[next], dxf, out dist, out fov);

        (dist, fov) = (presets[next].dist, presets[next].fov);
        return true;
    }

    private static Preset Required(Preset[] presets, string id) =>
        Array.Find(presets, preset => preset.Id == id) ?? throw new InvalidDataException($"The camera's presets lack \"{id}\".");
}
