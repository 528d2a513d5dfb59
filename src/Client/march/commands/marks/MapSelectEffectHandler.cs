/*
 * Shows a coloured ring for 1.5 seconds on the target of the player's own moving march. Init
 * starts loading one ring for each colour and has to run before Play, which takes the colour from
 * the march's status and the size from the target. At most one ring is up at a time, with
 * m_hideTimer waiting to hide it. Remove destroys the rings, after which Init is needed again.
 */
namespace Client;

/// <summary>Flashes a ring on the target of a march that sets off: green to gather, red to attack, blue to reinforce.</summary>
public sealed class MapSelectEffectHandler : IMapSelectEffectHandler
{
    private const double Seconds = 1.5;

    private readonly Dictionary<MapSelectEffectType, MapRing> m_rings = [];
    private Timer? m_hideTimer;

    public void Init()
    {
        m_rings[MapSelectEffectType.Green] = new MapRing("operation_2008");
        m_rings[MapSelectEffectType.Blue] = new MapRing("operation_2008_3");
        m_rings[MapSelectEffectType.Red] = new MapRing("operation_2008_4");
    }

    public void Clear()
    {
        // Without this an old timer would cut a new ring short: with plays at 0 and 1 seconds in
        // one colour, the ring would vanish at 1.5 instead of 2.5.
        m_hideTimer?.Cancel();
        foreach (var ring in m_rings.Values)
            ring.Hide();
    }

    public void Play(long id, long targetId)
    {
        if (TroopHelp.GetArmyLandObjData(id) is not { isPlayerHave: true } army
            || TroopHelp.GetTroopState(army.armyStatus) != ENMU_FORMATION_STATE.MOVE
            || TroopHelp.GetLandObjData(targetId) is not { } target)
            return;

        var type = TypeOf(army.armyStatus);
        // Covers both a colour missing from the dictionary and a ring whose asset has not arrived.
        if (m_rings.GetValueOrDefault(type) is not { Object: not null } ring)
        {
            Log.Warning($"当前类型资源没加载{type}");
            return;
        }

        AudioManager.Instance.PlaySound(type == MapSelectEffectType.Red ? AudioEvent.UIEnemyarmySelect : AudioEvent.UIPlaceSelect);
        Clear();
        // Asked after the sound and after Clear, so inside the city the order is still heard and
        // an old ring still goes.
        if (FindMediator<GlobalViewLevelMediator>()?.IsInCity() == true)
            return;

        ring.Show(TroopHelp.GetShownPos(target), ScaleOf(target));
        m_hideTimer = Timer.Start(Seconds, ring.Hide);
    }

    public void Remove()
    {
        foreach (var ring in m_rings.Values)
            ring.Destroy();

        m_rings.Clear();
        m_hideTimer?.Cancel();
    }

    private static MapSelectEffectType TypeOf(long status)
    {
        if (TroopHelp.IsHaveState(status, ArmyStatus.COLLECT_MARCH))
            return MapSelectEffectType.Green;

        if (TroopHelp.IsHaveState(status, ArmyStatus.ATTACK_MARCH))
            return MapSelectEffectType.Red;

        // A march that matches none of the three states, such as one to a bare place, also gets
        // green.
        return TroopHelp.IsHaveState(status, ArmyStatus.REINFORCE_MARCH) ? MapSelectEffectType.Blue : MapSelectEffectType.Green;
    }

    private static Vector3 ScaleOf(LandObjDataBase target)
    {
        // Specific patterns come first: a gathering army is sized like a resource point, and a
        // monster is measured only if it has a definition. Null stands for the unscaled ring, used
        // for runes and monsters without one.
        SelectEffectObjectType? kind = target switch
        {
            ArmyLandObjData { armyStatus: (long)ArmyStatus.COLLECTING } => SelectEffectObjectType.Resource,
            ArmyLandObjData => SelectEffectObjectType.OtherPlayerTroop,
            BarbarianLandObjData { monsterDefine: not null } => SelectEffectObjectType.Monster,
            BarbarianLandObjData or { objectType: RssType.Rune } => null,
            CastleLandObjData => SelectEffectObjectType.City,
            _ => SelectEffectObjectType.Resource,
        };
        return kind == null ? Vector3.One : TroopHelp.GetSelectEffectScale(kind.Value, TroopHelp.GetRssRadius(target.objectId));
    }
}
