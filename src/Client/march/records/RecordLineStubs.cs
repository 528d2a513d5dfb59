// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>The short lines at an object of the record store that stand for the marches which head for it from out of view.</summary>
internal sealed class RecordLineStubs
{
    private const float Length = 4;

    /// <summary>The alliance of each march of the target that was drawn last.</summary>
    private readonly Dictionary<long, long> m_alliances = [];
    private readonly Dictionary<long, HashSet<long>> m_marchesByTarget = [];
    private long m_lastTarget;

    private static ITroopLine? Lines => WorldMapLogicMgr.Instance.TroopLinesHandler?.GetITroopLine();

    public void Clear()
    {
        m_alliances.Clear();
        m_marchesByTarget.Clear();
        m_lastTarget = 0;
    }

    public void Draw(long targetId)
    {
        if (RecordOf(targetId) is not { armyMarchInfos: { } marches } target)
            return;

        m_alliances.Clear();
        m_marchesByTarget.TryAdd(m_lastTarget = targetId, []);
        foreach (var march in marches.Values.Where(march => march.HasObjectIndex))
        {
            var (id, color) = (march.objectIndex, march.HasGuildId ? ColorOf(march.guildId, target) : RS.white);
            var isFirstMention = m_alliances.TryAdd(id, march.guildId);
            m_marchesByTarget[targetId].Add(id);
            if (RecordOf(id) != null || (march.HasRid && march.rid == Proxy<PlayerProxy>().Rid))
                continue;

            if (isFirstMention && march.path is [.., var before, var last])
                Lines?.SetAoiTroopLines(id, Stub(before, last), color);
            if (march.HasIsDelete)
                Lines?.RemoveAoiTroopLines(id);
            Lines?.UpdateAoiTroopLinesColor(id, color);
        }
    }

    /// <summary>A march that has come into view needs none.</summary>
    public void RemoveOfMarch(long id)
    {
        if (m_alliances.Remove(id))
            Lines?.RemoveAoiTroopLines(id);
    }

    public void RemoveOfTarget(long id)
    {
        if (!m_marchesByTarget.Remove(id, out var marches))
            return;

        foreach (var march in marches)
            Lines?.RemoveAoiTroopLines(march);
    }

    public void Recolour()
    {
        foreach (var (id, alliance) in m_alliances)
            Lines?.UpdateAoiTroopLinesColor(id, ColorOf(alliance, RecordOf(m_lastTarget)));
    }

    private static MapObjectInfoEntity? RecordOf(long id) => Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(id);

    private static Color ColorOf(long alliance, MapObjectInfoEntity? target)
    {
        var own = Proxy<PlayerProxy>().GuildId;
        if (own != 0 && alliance == own)
            return RS.blue;
        return target?.guildId == own && alliance != own ? RS.red : RS.white;
    }

    private static List<Vector2> Stub(PosInfo before, PosInfo last)
    {
        var end = PosHelper.ServerPosToClientV2(last);
        return [end + ((PosHelper.ServerPosToClientV2(before) - end).Normalized() * Length), end];
    }
}
