/*
 * Groups patches by the map square that their middle lies in, so that a change redraws one square.
 * Add, Remove and Refresh only mark a parcel stale; Write then fills its spare meshes, and
 * ShowNext swaps them in, one parcel a call. A change is seen once both have run in that order.
 */
namespace Client;

/// <summary>Shows patches, a parcel at a time.</summary>
internal sealed class Parcels(SceneObject root, FarmlandArt art)
{
    /// <summary>By zoom. Nearer there are the cities' own outskirts, and farther the land is painted freely.</summary>
    private static readonly Curve s_opacity = Curve.Parse("335: 0, 430: 1, 6500: 1, 8000: 0");

    private readonly PropertyBlock m_look = new();
    private readonly Dictionary<(int X, int Z), Parcel> m_bySquare = [];
    /// <summary>
    /// Scratch room that every parcel clears and refills in turn, so two calls of Write must not
    /// overlap.
    /// </summary>
    private readonly List<Vertex> m_vertices = [];
    /// <summary>
    /// Outside the curve's 0 to 1, so the first FollowZoom always applies its value.
    /// </summary>
    private float m_opacity = -1;

    public void Add(Patch patch)
    {
        if (!m_bySquare.TryGetValue(SquareOf(patch), out var parcel))
            m_bySquare[SquareOf(patch)] = parcel = new Parcel();
        parcel.Patches.Add(patch);
        parcel.IsStale = true;
    }

    public void Remove(Patch patch)
    {
        m_bySquare[SquareOf(patch)].Patches.Remove(patch);
        Refresh(patch);
    }

    public void Refresh(Patch patch) => m_bySquare[SquareOf(patch)].IsStale = true;

    /// <summary>Writes all that have changed.</summary>
    public void Write()
    {
        foreach (var parcel in m_bySquare.Values)
        {
            if (parcel.IsStale)
                parcel.Write(m_vertices);
        }
    }

    /// <summary>Shows one that has been written anew.</summary>
    /// <returns>False if there is none.</returns>
    public bool ShowNext()
    {
        foreach (var (square, parcel) in m_bySquare)
        {
            if (!parcel.IsNew)
                continue;

            if (parcel.Patches.Count > 0)
            {
                parcel.Show(root, art.Page, m_look);
                return true;
            }

            parcel.Destroy();
            // A Dictionary allows removal while it is enumerated, so the search goes on past
            // emptied parcels.
            m_bySquare.Remove(square);
        }

        return false;
    }

    public void FollowZoom()
    {
        var opacity = s_opacity.Evaluate(LevelDetailManager.Instance?.GetLodDistance() ?? 0);
        if (opacity == m_opacity)
            return;

        m_opacity = opacity;
        root.SetActive(opacity > 0);
        m_look.SetColor("_Color", Color.White.WithAlpha(opacity));
    }

    /// <summary>
    /// Flooring keeps squares equally wide across zero: an X of -10 gives -1, and 100 gives 1.
    /// </summary>
    private static (int X, int Z) SquareOf(Patch patch) =>
        (Mathf.FloorToInt(patch.Place.X / Parcel.Side), Mathf.FloorToInt(patch.Place.Y / Parcel.Side));
}
