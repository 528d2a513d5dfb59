namespace Client;

/// <summary>The blocks that pulse because they are picked or being explored, by the id of their corner.</summary>
internal sealed class FogHighlights
{
    private static readonly ShaderProperty s_marks = "_FogMarks";

    private readonly OrderedDictionary<int, FadeGroup> m_groups = [];
    private float m_brightness = 1, m_brightnessStep = 0.012f;

    public IEnumerable<FogBlock> Blocks => m_groups.Values.Select(group => group.Block);

    /// <summary>Exploring replaces the highlight of a tap, never the other way round.</summary>
    public void Add(int id, int type, int groupSize)
    {
        if (m_groups.TryGetValue(id, out var held) && (type != FogOfWar.FADE_TYPE_EXPLORE || held.Type == type))
            return;

        Remove(id);
        var (x, y) = FogOfWar.FadeId2Tile(id);
        m_groups[id] = new FadeGroup(new FogBlock(x, y, groupSize), type);
    }

    public void Remove(int id)
    {
        if (FogOfWar.AllFogClear || !m_groups.Remove(id, out var group))
            return;

        foreach (var (x, y) in group.Block)
        {
            FogOfWar.PaintTile(x, y);
            FogOfWar.SetFogTileColor(x, y, Color.White, 1);
        }
    }

    public void RemoveOldest(int type)
    {
        if (m_groups.FirstOrDefault(entry => entry.Value.Type == type) is { Value: not null } oldest)
            Remove(oldest.Key);
    }

    /// <summary>Runs in each frame: in the masks, or at the low levels on an object for each tile.</summary>
    public void Pulse(FogMasks? masks)
    {
        ShaderGlobals.Values.SetFloat(s_marks, m_groups.Count);
        if (FogOfWar.AllFogClear || m_groups.Count == 0)
            return;

        var isHigh = FogOfWar.IsHighLevel();
        foreach (var group in m_groups.Values)
        {
            if (isHigh)
                group.UpdateHighLevel(masks!);
            else
                group.UpdateLowLevel(m_brightness);
        }

        if (!isHigh && (m_brightness += m_brightnessStep) is >= 1.2f or <= 1)
            m_brightnessStep = -m_brightnessStep;
    }

    public void Clear() => m_groups.Clear();
}
