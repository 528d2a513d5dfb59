using System.Runtime.InteropServices;

namespace Client;

/// <summary>Has patches come up and grow over, and knows the ground that they take.</summary>
internal sealed class Growth(Parcels parcels)
{
    /// <summary>So often what is left grows over a little, all at once, since each change has a mesh written anew.</summary>
    private const float Season = 4.5f;

    private readonly List<Patch> m_patches = [];

    /// <summary>How many patches each square of ground belongs to.</summary>
    private readonly Dictionary<int, int> m_taken = [];
    private float m_sinceSeason;

    /// <summary>All squares that people work or walk on. Each change makes a new set.</summary>
    public Squares Worked { get; private set; } = new();

    /// <summary>Those of them that were wild before the last change.</summary>
    public Squares Broken { get; private set; } = new();

    public bool IsDone { get; private set; } = true;

    /// <summary>Takes up what is new, and drops what is not among them.</summary>
    public void Follow(IEnumerable<Patch> patches)
    {
        Broken = new Squares();
        var isLess = false;
        foreach (var patch in patches)
        {
            patch.IsKept = true;
            if (!patch.IsShown)
                TakeUp(patch);
        }

        m_patches.RemoveAll(IsDropped);
        if (isLess || !Broken.IsEmpty)
        {
            Worked = new Squares();
            foreach (var square in m_taken.Keys)
                Worked.Add(square);
        }

        bool IsDropped(Patch patch)
        {
            if (patch.IsKept)
                return patch.IsKept = false;

            parcels.Remove(patch);
            foreach (var square in patch.Squares)
            {
                if (--CollectionsMarshal.GetValueRefOrAddDefault(m_taken, square, out _) == 0)
                    isLess |= m_taken.Remove(square);
            }

            return true;
        }
    }

    /// <returns>Whether something has grown over.</returns>
    public bool Grow(float seconds, Func<Vector2, bool> isWatched)
    {
        var (isGone, season) = (false, 0f);
        if ((m_sinceSeason += seconds) >= Season)
            (season, m_sinceSeason) = (m_sinceSeason, 0);
        IsDone = true;
        foreach (var patch in m_patches)
        {
            if (patch.IsGrown)
                continue;

            // Where nobody looks it takes no time.
            var age = !isWatched(patch.Place) ? float.PositiveInfinity : patch.IsLeft ? season : seconds;
            if (patch.Grow(age))
                parcels.Refresh(patch);
            isGone |= patch.IsGone;
            IsDone &= patch.IsGrown;
        }

        return isGone;
    }

    private void TakeUp(Patch patch)
    {
        patch.IsShown = true;
        m_patches.Add(patch);
        parcels.Add(patch);
        foreach (var square in patch.Squares)
        {
            if (CollectionsMarshal.GetValueRefOrAddDefault(m_taken, square, out _)++ == 0)
                Broken.Add(square);
        }
    }
}
