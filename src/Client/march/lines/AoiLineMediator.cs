/*
 * Gathers the ids of targets whose marches have changed and, after a short wait, redraws their
 * stubs in one go. Targets come in through UpdateLandObjAoiLine, either from a notification or
 * from CheckTargetMove, which a looping timer calls to follow moving fighters. LayStubs then
 * compares each target's marchDic with the aoiIDList of the stubs laid before, removes what is
 * gone and lays the rest. UpdateAllAoiLineColor renews the colours alone.
 */
using Protomsg;

namespace Client;

/// <summary>Marks each march that heads for an object in view, but is not drawn itself, with a stub at that object's rim.</summary>
public sealed class AoiLineMediator : GameMediator
{
    private const float StubLength = 6;
    private const double FollowSeconds = 0.5;

    /// <summary>The march itself often comes just after the news of it, and then needs no stub.</summary>
    private const double WaitSeconds = 0.2;

    private readonly HashSet<long> m_changed = [];
    private Timer? m_checkTargetMoveTimer, m_createAoiTimer, m_recolourTimer;

    private static ITroopLine? Lines => WorldMapLogicMgr.Instance.TroopLinesHandler?.GetITroopLine();

    private static Dictionary<long, LandObjNodeBase>.ValueCollection Nodes => Proxy<LandObjNodeProxy>().GetAllLandObjNode().Values;

    public static Color GetAOILineColor(LandObjDataBase target, MarchDot dot)
    {
        if (TroopHelp.GetLandObjData((long)dot.EntityMarchId) is { } march && Lines != null)
            return Lines.GetLineColor(march.objectId);

        var alliance = Proxy<AllianceProxy>().GetGuildId();
        // Alliance 0 means none, so two players without one do not count as allies.
        var isAllied = alliance != 0 && (long)dot.GuildId == alliance;
        if (target is BarbarianLandObjData or BarbarianFortLandObjData or CaveLandObjData)
            return isAllied ? RS.blue : RS.white;
        if (target is ScoutLandObjData or not IEntityOwnerData)
            return RS.white;

        var isOurs = TroopDataHelp.GetPlayerRid(target) == Proxy<PlayerProxy>().Rid
            || (alliance != 0 && TroopDataHelp.GetGuildId(target) == alliance);
        // An allied march is blue even when it heads for us; a stranger's is red towards us and
        // white towards others.
        return isAllied ? RS.blue : isOurs ? RS.red : RS.white;
    }

    public static void UpdateAllAoiLineColor()
    {
        foreach (var target in Nodes.Select(node => node.NodeData))
        {
            foreach (var (id, dot) in Unseen(target))
                Lines?.UpdateAoiTroopLinesColor(id, GetAOILineColor(target, dot));
        }
    }

    public override void OnRemove()
    {
        // A timer left running could still call its handler after the mediator's removal.
        m_checkTargetMoveTimer?.Cancel();
        m_createAoiTimer?.Cancel();
        m_recolourTimer?.Cancel();
        base.OnRemove();
    }

    /// <summary>The old stubs stay until the new ones are laid.</summary>
    public void UpdateLandObjAoiLine(LandObjDataBase? target)
    {
        // Whoever reports a change must have set the flag. It is cleared below, so a repeated
        // report without a new change does nothing.
        if (target is not { isNeedUpdataAoi: true })
            return;

        target.isNeedUpdataAoi = false;
        m_changed.Add(target.objectId);
        // A running timer is not restarted: changes 0.05 and 0.15 seconds after the first are laid
        // together with it, at 0.2.
        if (m_createAoiTimer is not { IsDone: false })
            m_createAoiTimer = Timer.Start(WaitSeconds, LayStubs);
    }

    public void CheckTargetMove()
    {
        foreach (var node in Nodes)
        {
            if (node.NodeData is not FightingLandObjData { state: ENMU_FORMATION_STATE.MOVE, marchDic.Count: > 0 } target)
                continue;

            target.isNeedUpdataAoi = true;
            UpdateLandObjAoiLine(target);
        }
    }

    protected override void Listen()
    {
        On(CmdConstant.OnAoiLineUpdate, ids =>
        {
            foreach (var id in ids)
                UpdateLandObjAoiLine(TroopHelp.GetLandObjData(id));
        });
        On(CmdConstant.OnAoiLineUpdateAll, RecolourSoon);
    }

    protected override void InitData() => m_checkTargetMoveTimer = Timer.Start(FollowSeconds, CheckTargetMove, looped: true);

    // Each march that comes into view asks for it.
    private void RecolourSoon()
    {
        if (m_recolourTimer is not { IsDone: false })
            m_recolourTimer = Timer.Start(0, UpdateAllAoiLineColor);
    }

    /// <summary>
    /// A march whose data is known but that has no object on the map counts as unseen too.
    /// </summary>
    private static IEnumerable<KeyValuePair<long, MarchDot>> Unseen(LandObjDataBase target) =>
        target.marchDic.Where(entry => TroopHelp.GetLandObjData(entry.Key)?.gameobject == null);

    private static List<Vector2> Stub(LandObjDataBase target, MarchDot dot)
    {
        var middle = target.gameobject.OrNull()?.Position.XZ() ?? target.objectPos;
        var start = dot.StartPos == null ? middle : PosHelper.ServerPosToClientV2(dot.StartPos);
        var edge = middle + (TroopHelp.GetRssRadius(target.objectId) * Towards(middle));
        // With the middle at (0, 0), a radius of 4 and a start at (100, 0), the stub runs from
        // (10, 0) to (4, 0). Without a StartPos it shrinks to the middle.
        return [edge + (StubLength * Towards(edge)), edge];

        // Normalizing a zero vector would give NaN.
        Vector2 Towards(Vector2 from) => from == start ? Vector2.Zero : Vector2.Normalize(start - from);
    }

    private void LayStubs()
    {
        // Evaluated before m_changed is cleared, and without targets that have vanished during the
        // wait.
        var targets = m_changed.Select(TroopHelp.GetLandObjData).OfType<LandObjDataBase>().ToList();
        m_changed.Clear();

        // All removals come first: a march that has changed its target keeps the stub at the new one.
        foreach (var target in targets)
        {
            foreach (var gone in target.aoiIDList.Except(Unseen(target).Select(entry => entry.Key)))
                Lines?.RemoveAoiTroopLines(gone);
            target.ClearAoiIDList();
        }

        foreach (var target in targets)
        {
            foreach (var (id, dot) in Unseen(target))
            {
                Lines?.SetAoiTroopLines(id, Stub(target, dot), GetAOILineColor(target, dot));
                // Remembered so that the next round can remove this stub once the march is drawn
                // or gone.
                target.UpdateAoiIDList(id);
            }
        }
    }
}
