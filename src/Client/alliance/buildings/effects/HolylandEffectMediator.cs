/*
 * Shows the ward of a holy place or pass and moves a pass's gate. Init finds the gate and starts
 * the timer that drives MoveGate; without a gate only the ward remains. UpdateEffects stores the
 * place that the gate's checks read, and sets the ward from its status. MoveGate looks for troops
 * of the holding guild every quarter of a second, and between looks keeps sliding the door towards
 * its goal.
 */
namespace Client;

/// <summary>The ward over a protected holy place or pass, and a pass's gate, which opens for the troops of those who hold it.</summary>
public sealed class HolylandEffectMediator : BaseWorldEffectMediator
{
    private const string GatePath = "build_Checkpoint/chengwaiguanka_gate";
    private const float RaisedHeight = 0.8f, RaiseSeconds = 2;

    /// <summary>A troop counts within so many units of the gate, and finds it open within as many of its middle.</summary>
    private const float Reach = 5;

    /// <summary>The seconds between two looks for troops.</summary>
    private const double LookPeriod = 0.25;

    private SceneObject? m_door;
    private HolyLandObjData? m_place;
    private Timer? m_checkTimer;
    private double m_nextLook;
    private float? m_nearest;

    /// <summary>Whether the gate is open, or opening.</summary>
    public bool isOpen { get; private set; }

    public override void Init(LandObjDataBase objectInfoEntity)
    {
        m_door = objectInfoEntity.gameobject?.Find(GatePath);
        if (m_door == null)
            return;

        m_door.LocalPosition = Vector3.Zero;
        m_checkTimer = Timer.Start(1, null, _ => MoveGate(), looped: true, owner: m_door);
    }

    public override void UpdateEffects(LandObjDataBase objectInfoEntity, MapObjEffectEvent mapEvent)
    {
        m_place = objectInfoEntity as HolyLandObjData;
        var effect = m_place switch
        {
            PassLandObjData pass => pass.passDefine?.protectEffect,
            TempleLandObjData temple => temple.templeDefine?.protectEffect,
            _ => null,
        };
        // Only a pass or a temple yields an effect, so m_place cannot be null below.
        if (string.IsNullOrEmpty(effect))
            return;

        var isWarded = m_place!.holyLandStatus is not (HolyLandObjData.NeverTaken or HolyLandObjData.Contested);
        SetEffectActive(m_place, effect, isWarded, delPre: !isWarded);
    }

    public override void Destroy()
    {
        base.Destroy();
        // Without this the timer would go on calling MoveGate for a place that is no longer shown.
        m_checkTimer?.Cancel();
        (m_checkTimer, m_door, isOpen) = (null, null, false);
    }

    private void MoveGate()
    {
        if (m_door.IsMissing() || m_place == null)
            return;

        // Only the search through the troops is held back; the door itself moves at each call.
        if (Time.Now >= m_nextLook)
        {
            m_nextLook = Time.Now + LookPeriod;
            var isInView = Global<GlobalViewLevelMediator>().GetViewLevel() <= MapViewLevel.Tactical
                && Common.IsInViewPort2DS(null, m_place.objectPos.X, m_place.objectPos.Y);
            // Out of view a shut gate is not checked, but an open one still is, so that it can
            // close once the troops have gone.
            m_nearest = isInView || isOpen ? NearestOfHolder() : null;
            isOpen = m_nearest != null;
        }

        var (height, goal) = (m_door.LocalPosition.Y, isOpen ? RaisedHeight : 0);
        // A troop already within 5 units finds the gate open at once. Otherwise it moves 0.8 / 2 =
        // 0.4 units a second, or 0.02 in a step of 0.05 seconds. With no troop the comparison with
        // null is false, so closing is gradual.
        var step = m_nearest < Reach ? RaisedHeight : RaisedHeight / RaiseSeconds * Time.Delta;
        // An exact comparison works because Min and Max below end on the goal itself.
        if (height == goal)
            return;

        // It vanishes in the shadow of the arch.
        height = height < goal ? Math.Min(height + step, goal) : Math.Max(height - step, goal);
        m_door.LocalPosition = new Vector3(0, height, 0);
        if (m_door.Find("sprite") is { } door)
        {
            // Fully raised, the door is hidden; on the way it fades with height, and at 0.4 it is
            // half transparent.
            door.SetActive(height < RaisedHeight);
            door.Get<SpriteRenderer>()?.Color = Color.White with { A = 1 - (height / RaisedHeight) };
        }
    }

    /// <summary>How far the first troop is that the gate opens for.</summary>
    private float? NearestOfHolder()
    {
        // A place without a guild, in battle or under its ward keeps the gate shut; the two
        // statuses are those that lift the ward in UpdateEffects.
        if (m_place is not { guildId: > 0, holyLandStatus: HolyLandObjData.NeverTaken or HolyLandObjData.Contested, IsBattle: false })
            return null;

        var registry = Proxy<LandObjNodeProxy>();
        // Armies are tried before scouts, and the first one in range ends the search.
        foreach (var army in registry.GetLandObjDatas<ArmyLandObjData>())
        {
            if (DistanceOf(army, army.armyRadius) is { } distance)
                return distance;
        }

        foreach (var scout in registry.GetLandObjDatas<ScoutLandObjData>())
        {
            if (DistanceOf(scout, TroopHelp.GetStaticRssRadius(RssType.Scouts)) is { } distance)
                return distance;
        }

        return null;
    }

    /// <summary>
    /// Null for another guild's troop, one without a model on the map, or one out of range. The
    /// distance is to the middle of the place: a troop of radius 2 counts up to 7 units away, but
    /// the gate opens at once only below 5.
    /// </summary>
    private float? DistanceOf(MovingLandObjData troop, float radius) =>
        troop.guildId == m_place!.guildId && troop.gameobject.OrNull() is { } shown
        && Vector2.Distance(m_place.objectPos, shown.Position.XZ()) is var distance && distance <= radius + Reach
            ? distance
            : null;
}
