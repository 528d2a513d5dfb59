/*
 * Keeps the lines of marches by march id: whole lines in m_lines, and in m_stubs those that have a
 * mark only at their end. A march has at most one of the two, since AddTroopLine drops the stub
 * and SetAoiTroopLines does nothing where a whole line exists. UpdateTroopLine stores the zoom
 * level, which decides what is shown and is also applied to lines made later. Whole lines can be
 * recoloured from GetLineColor, while a stub takes the colour it is given.
 */
namespace Client;

/// <inheritdoc cref="ITroopLine"/>
public sealed class TroopsLine : ITroopLine
{
    private const string Template = "troop_line_send_troop";

    private readonly Dictionary<long, TroopLineInfo> m_lines = [], m_stubs = [];
    private MapViewLevel m_level = MapViewLevel.Tactical;

    private static long OwnAlliance => Proxy<AllianceProxy>().GetGuildId();

    /// <summary>Green is the player's, blue an ally's, red a threat to either, and white none of their concern.</summary>
    public Color GetLineColor(long id)
    {
        if (TroopHelp.GetLandObjData(id) is not { } march)
            return RS.white;

        // Rallies branch off before the tests for single marches, because their target may also be
        // known from the list of wars.
        if (march is ArmyLandObjData { isRally: true } rally)
            return ColorOfRally(rally);
        if (TroopDataHelp.IsPlayerTroopObject(march))
            return RS.green;
        if (IsAllied(march))
            return RS.blue;
        return ThreatensUs(march) ? RS.red : RS.white;
    }

    public void AddTroopLine(long id, List<Vector2> path, Color color)
    {
        if (id == 0)
        {
            Log.Error("行军线id等于0了");
            return;
        }

        if (!m_lines.TryGetValue(id, out var line))
        {
            // Ownership is read once, here, and sets the zoom range of the line for as long as it
            // exists.
            m_lines[id] = line = new TroopLineInfo { bIsOwner = Proxy<TroopProxy>().IsPlayOwnTroop(id) };
            // The object loads later; TroopLineInfo keeps what is set here and below, and applies
            // it when the object arrives.
            line.SetActive(IsShown(line));
            line.LoadTroopLine(isFade: true, Template, isAddLinePart: true);
        }

        RemoveAoiTroopLines(id);
        // A copy, because TroopLineInfo keeps the array: later changes to the caller's list do not
        // reach the line.
        line.SetTroopLinePath([.. path]);
        line.ChangeLineColor(color);
    }

    public bool isNeedCreateLine(long id) => !m_lines.ContainsKey(id);

    public void UpdateLineColor(long id) => m_lines.GetValueOrDefault(id)?.ChangeLineColor(GetLineColor(id));

    public void UpdateAllLineColor()
    {
        foreach (var id in m_lines.Keys)
            UpdateLineColor(id);
    }

    public void UpdateTroopLine(MapViewLevel level)
    {
        m_level = level;
        foreach (var line in m_lines.Values)
            line.SetActive(IsShown(line));
        foreach (var stub in m_stubs.Values)
            stub.SetActive(level > MapViewLevel.City);
    }

    public void RemoveTroopLine(long id)
    {
        if (m_lines.Remove(id, out var line))
            line.Destroy();
        RemoveAoiTroopLines(id);
    }

    public void RemoveTroopLines()
    {
        foreach (var line in m_lines.Values.Concat(m_stubs.Values))
            line.Destroy();
        m_lines.Clear();
        m_stubs.Clear();
    }

    /// <summary>A march that has its whole line gets no stub.</summary>
    public void SetAoiTroopLines(long id, List<Vector2> path, Color color)
    {
        if (m_lines.ContainsKey(id))
            return;

        if (!m_stubs.TryGetValue(id, out var stub))
        {
            m_stubs[id] = stub = new TroopLineInfo();
            stub.SetActive(m_level > MapViewLevel.City);
            stub.LoadTroopLine(isFade: false, Template, [TroopLineInfo.LinePart.LineEnd], $"AOITroopLine__{id}");
        }

        stub.SetTroopLinePath([.. path]);
        stub.ChangeLineColor(color);
    }

    public void RemoveAoiTroopLines(long id)
    {
        if (m_stubs.Remove(id, out var stub))
            stub.Destroy();
    }

    public void UpdateAoiTroopLinesColor(long id, Color color) => m_stubs.GetValueOrDefault(id)?.ChangeLineColor(color);

    /// <summary>Inside a city none is: its arrows would be as large as houses.</summary>
    private bool IsShown(TroopLineInfo line) =>
        m_level > MapViewLevel.City && m_level < (line.bIsOwner ? MapViewLevel.Nationwide : MapViewLevel.TacticsToStrategy_1);

    private static Color ColorOfRally(ArmyLandObjData rally)
    {
        if (IsAllied(rally))
            return IsPlayers(rally) ? RS.green : RS.blue;

        // The list of wars knows every target of the alliance's. A lord without one has no list, and sees only what comes for him.
        var target = Proxy<RallyTroopsProxy>().GetGuildMarchInfo(rally.objectId)?.TargetData;
        return ThreatensUs(rally) || (target != null && (long)target.GuildId == OwnAlliance) ? RS.red : RS.white;
    }

    /// <summary>
    /// A target that is not in the map data gives null, for which IsOurs answers false, so the
    /// march counts as no threat.
    /// </summary>
    private static bool ThreatensUs(LandObjDataBase march) =>
        IsOurs(TroopHelp.GetLandObjData(TroopDataHelp.GetMarchTargetId(march)));

    /// <summary>
    /// An army counts if it is an ally's or the player's, the latter also when the player has no
    /// alliance. A castle counts only if it is the player's own, so a stranger's single march on an
    /// ally's castle stays white.
    /// </summary>
    private static bool IsOurs(LandObjDataBase? target) => target switch
    {
        ArmyLandObjData => IsAllied(target) || IsPlayers(target),
        CastleLandObjData or RssCollectLandObjData => IsPlayers(target),
        { ClaimsLand: true } => IsAllied(target),
        _ => false,
    };

    private static bool IsPlayers(LandObjDataBase data) => TroopDataHelp.GetPlayerRid(data) == Proxy<PlayerProxy>().Rid;

    /// <summary>
    /// Without the test for 0, a player and a march that both have 0 would count as allied.
    /// </summary>
    private static bool IsAllied(LandObjDataBase data) => OwnAlliance != 0 && TroopDataHelp.GetGuildId(data) == OwnAlliance;
}
