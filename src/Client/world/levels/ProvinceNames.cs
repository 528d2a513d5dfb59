/*
 * Tells the player which province is in view, in two independent ways. Announce compares the
 * province under a point with the last one named and shows a tip when it differs. ShowLabels asks
 * for a label per province, at a spot that ClearPlace has found free of temple and pass icons, or
 * destroys them again. Labels arrive later through a callback, so the list in m_labels also marks
 * which request is current. KeepClear then fades the labels that have arrived.
 */
using System.Globalization;

namespace Client;

/// <summary>Names the provinces: from near by a tip as the view enters one, from afar by labels on the map.</summary>
internal sealed class ProvinceNames
{
    private const string LabelTemplate = "ProvinceNameTextBar_lod4";

    /// <summary>What a name and an icon beside it need between their middles where the whole kingdom is in view, in world units.</summary>
    private static readonly Vector2 s_room = new(720, 330);

    /// <summary>
    /// Step is the distance between tried places in world units, so MostSteps lets a name move up
    /// to 6 * 120 = 720 along each axis. Slack is negative, which makes the tested rectangle larger
    /// than the label.
    /// </summary>
    private const float Step = 120, FadeStep = 0.25f, Slack = -0.1f;
    private const int MostSteps = 6;

    /// <summary>
    /// Null while labels are not wanted; an empty list means that they are still loading.
    /// </summary>
    private List<SceneObject>? m_labels;
    private string? m_announced;

    /// <summary>The zooms between which the tip is shown.</summary>
    public (float Min, float Max) TipRange { get; set; }

    public void Announce(float x, float z, float dxf)
    {
        if (dxf <= TipRange.Min || dxf >= TipRange.Max || GuideLimits.HoldsBackNews)
        {
            // Forgetting the name lets the same province be announced again once the view is back
            // in range.
            m_announced = null;
            return;
        }

        if (TerrainManager.Instance?.GetMapProvinceName(x, z) is not { Length: > 0 } name || name == m_announced)
            return;

        // The name is remembered before its text is looked up, so a name without text is logged
        // once and not tried again on the next call.
        Log.Info(m_announced = name);
        if (TextOf(name) is { } text)
            Tip.CreateTip(text, Tip.TipStyle.City).Show();
    }

    public void ShowLabels(bool show, SceneObject? root)
    {
        if (!show)
        {
            m_labels?.ForEach(label => CoreUtils.assetService?.Destroy(label.OrNull()));
            m_labels = null;
        }
        else if (m_labels == null)
        {
            // The list must be in place before Load, whose callback compares it with m_labels.
            m_labels = [];
            var icons = new List<Vector2>();
            foreach (var row in Data.All<TempleDefine>())
                icons.Add(MapOverlay.FixedPlaceOf(row.id));
            foreach (var row in Data.All<PassDefine>())
                icons.Add(MapOverlay.FixedPlaceOf(row.id));
            foreach (var province in TerrainManager.Instance?.GetMapProvinceNameStruct() ?? [])
                Load(province with { m_pos = ClearPlace(province, icons) }, m_labels, root);
        }
    }

    /// <summary>Fades the labels that lie under a control, and tells where on the canvas the others stand.</summary>
    public void KeepClear(List<Rect> controls, List<Rect> found, in HudProjection projection)
    {
        if (m_labels == null)
            return;

        foreach (var label in m_labels)
        {
            if (label.IsMissing() || label.GetInChildren<WorldText>() is not { } text)
                continue;

            var (bounds, middle) = (text.Bounds, projection.ToCanvas(text.Bounds.Center));
            // Canvas units per world unit at this label, measured by projecting a point one unit
            // to the right of its middle.
            var scale = projection.ToCanvas(bounds.Center + Vector3.UnitX).X - middle.X;
            // Height and depth are joined into one length, so a text that lies tilted keeps its
            // full height: 30 and 40 give 50.
            var size = new Vector2(bounds.Size.X, new Vector2(bounds.Size.Y, bounds.Size.Z).Length()) * scale;
            var place = new Rect(middle - (size / 2), size);
            // The label is tested with a tenth added on each side: one of 200 by 50 is tested as
            // 240 by 60. The list of found places gets the plain size.
            var isClear = !OverlapsAny(controls, new Rect(place.Min + (size * Slack), size * (1 - (2 * Slack))));
            if (isClear)
                found.Add(place);

            // A full fade takes four calls. A label that is still fading in is already reported as
            // found.
            var alpha = Mathf.Clamp01(text.Color.A + (isClear ? FadeStep : -FadeStep));
            if (alpha != text.Color.A)
                text.Color = text.Color.WithAlpha(alpha);
        }
    }

    private static bool OverlapsAny(List<Rect> controls, Rect place)
    {
        foreach (var control in controls)
        {
            if (control.Overlaps(place))
                return true;
        }

        return false;
    }

    /// <summary>
    /// Province names are expected to be text ids in digits. For anything else the result is null:
    /// Announce then shows no tip, and Load writes the name itself.
    /// </summary>
    private static string? TextOf(string name) => int.TryParse(name, CultureInfo.InvariantCulture, out var id) ? Text(id) : null;

    /// <summary>The place nearest to a province's heart where its name lies on no holy place and no pass.</summary>
    private static Vector3 ClearPlace(ProvinceName province, List<Vector2> icons)
    {
        // If none of the 13 by 13 places is clear, the name stays at the heart.
        var (best, shortest, bestX, bestZ) = (province.m_pos, int.MaxValue, 0, 0);
        for (var i = 0; i <= 2 * MostSteps; i++)
        {
            for (var j = 0; j <= 2 * MostSteps; j++)
            {
                // From the middle outwards, so that most places are out of the question before anybody looks at them.
                var (x, z) = (Outwards(i), Outwards(j));
                var (length, place) = ((x * x) + (z * z), province.m_pos + (new Vector3(x, 0, z) * Step));
                // Of equally near places the one with the smaller x wins, then the smaller z, so
                // (-1, 0) beats (1, 0) whatever the order of visits.
                if (length > shortest || (length == shortest && (x > bestX || (x == bestX && z > bestZ))))
                    continue;
                if (IsClear(province, place, icons))
                    (best, shortest, bestX, bestZ) = (place, length, x, z);
            }
        }

        return best;

        // Turns 0, 1, 2, 3, 4 into 0, -1, 1, -2, 2.
        static int Outwards(int index) => index % 2 == 0 ? index / 2 : -(index + 1) / 2;
    }

    private static bool IsClear(ProvinceName province, Vector3 place, List<Vector2> icons)
    {
        // A name moved across the border would seem to name the neighbour.
        if (TerrainManager.Instance?.GetMapProvinceName(place.X, place.Z) != province.m_province_name)
            return false;

        foreach (var icon in icons)
        {
            // An icon is in the way only if it is too near on both axes: 700 by 300 blocks the
            // place, 720 by 0 does not. The icon's Y is the map's Z.
            if (MathF.Abs(icon.X - place.X) < s_room.X && MathF.Abs(icon.Y - place.Z) < s_room.Y)
                return false;
        }

        return true;
    }

    private void Load(ProvinceName province, List<SceneObject> labels, SceneObject? root) =>
        CoreUtils.assetService.Instantiate(LabelTemplate, label =>
        {
            // The labels were hidden, and perhaps asked for anew, while this one was loading. Its
            // list is no longer the current one, so nobody would destroy it later.
            if (labels != m_labels)
            {
                CoreUtils.assetService.Destroy(label);
                return;
            }

            foreach (var line in label.GetAllInChildren<WorldText>())
                line.text = $"<b>{TextOf(province.m_province_name) ?? province.m_province_name}</b>";
            label.SetParent(root);
            label.Position = province.m_pos;
            labels.Add(label);
        });
}
