/*
 * Tracks what lies under the finger during a drag and keeps the ring and the tip in step with it.
 * MarchDrag calls CheckTouchMoveOnItem when the finger moves or the map scrolls, Update in each
 * frame, and Clear when the drag ends. Hit is the raw pick that a drop acts on, while Marked is
 * the narrower choice that gets a ring. The three rings are loaded once and reused; m_shown and
 * m_fade remember which one is up or fading out.
 */
namespace Client;

/// <summary>The object under a drag, marked with a tip and a ring: red on an enemy, blue on an ally, green on the rest.</summary>
internal sealed class DragHover(CommandSource source)
{
    private const string FadeState = "operation_2003_end";
    private const double FadeSeconds = 0.15;

    private readonly MapRing m_red = new(RS.RedMoveOnSelectEffectName);
    private readonly MapRing m_green = new(RS.GreenMoveOnSelectEffectName);
    private readonly MapRing m_blue = new(RS.BlueMoveOnSelectEffectName);
    /// <summary>
    /// Keeps its value after the mark is removed, because the ring is still fading then.
    /// </summary>
    private MapRing? m_shown;
    private Timer? m_fade;

    /// <summary>Where a release would drop it.</summary>
    public MapHit Hit { get; private set; } = MapHit.Ground;

    /// <summary>Null over the ground, and over what is being dragged.</summary>
    public LandObjDataBase? Marked { get; private set; }

    private static IMapTouchHandler? Tips => WorldMapLogicMgr.Instance.MapTouchHandler;

    public void CheckTouchMoveOnItem(Vector2 screenPos)
    {
        Hit = MapPicking.At(screenPos, isDragMoveOn: true);
        // What is filtered out here loses its mark but stays in Hit, so a drop on it is still
        // reported.
        var target = Hit.Target is { } found && found.objectId != source.Id && CanBeMarked(found) ? found : null;
        if (target != Marked && target != null)
            Mark(target);
        else if (target != Marked)
            RemoveRssHUD();

        // This comes after the mark is updated: the tip handler ignores a ground tip while an
        // object tip is open, and RemoveRssHUD closes that one.
        if (Hit.IsGround)
            Tips?.Play(source.Position.XZ(), MapPicking.GroundAt(screenPos).XZ());
        else
            Tips?.StopSpace();
    }

    /// <summary>The ring goes along with a target that moves.</summary>
    public void Update()
    {
        if (Marked is MovingLandObjData && Marked.gameobject.Exists())
            m_shown?.Object?.Position = Marked.gameobject.Position;
    }

    /// <summary>
    /// Hit falls back to the ground here, so the target of a drop must be read before
    /// MarchDrag.End.
    /// </summary>
    public void Clear()
    {
        if (Marked != null)
            RemoveRssHUD();

        Hit = MapHit.Ground;
        Tips?.StopSpace();
    }

    public void Destroy()
    {
        // A ring that is still loading is covered too: MapRing destroys it on arrival.
        m_fade?.Cancel();
        m_red.Destroy();
        m_green.Destroy();
        m_blue.Destroy();
    }

    private static bool CanBeMarked(LandObjDataBase target) =>
        target is not (ScoutLandObjData or TransportLandObjData) && target.objectType != RssType.Rune;

    private static SelectEffectObjectType RingType(LandObjDataBase target) => target switch
    {
        CastleLandObjData => SelectEffectObjectType.City,
        RssCollectLandObjData => SelectEffectObjectType.Resource,
        _ => SelectEffectObjectType.OtherPlayerTroop,
    };

    private void Mark(LandObjDataBase target)
    {
        // A fade left running would hide the ring 0.15 seconds after the last mark was removed,
        // even if the same ring had been shown again. As the cancelled timer no longer hides the
        // old ring, that is done at once.
        m_fade?.Cancel();
        m_shown?.Hide();
        (Marked, m_shown) = (target, RingFor(target));
        var scale = TroopHelp.GetSelectEffectScale(RingType(target), TroopHelp.GetRssRadius(target.objectId));
        m_shown.Show(TroopHelp.GetShownPos(target), scale);
        Tips?.Play(target.objectId, source.Position.XZ());
        // Sent with false as well, which takes back the true of a target marked before.
        Notify(CmdConstant.MapTouchOtherCity, target is CastleLandObjData { isPlayerHave: false } or BarbarianFortLandObjData);
    }

    private void RemoveRssHUD()
    {
        Marked = null;
        Tips?.Stop();
        Notify(CmdConstant.MapTouchOtherCity, false);
        // A ring that never arrived has nothing to fade. IsShown also guarantees that Object is
        // not null below.
        if (m_shown is not { IsShown: true } ring)
            return;

        ring.Object!.Get<Animator>()?.Play(FadeState);
        m_fade = Timer.Start(FadeSeconds, ring.Hide);
    }

    private MapRing RingFor(LandObjDataBase target)
    {
        var owner = TroopDataHelp.GetPlayerRid(target);
        var (isOwn, isAllied) = (owner == Proxy<PlayerProxy>().Rid, Proxy<AllianceProxy>().IsGuildMember(owner));
        // The first match wins. A free point is green before ownership is asked, and the player's
        // own city is green while the player's own march falls through to blue.
        return target switch
        {
            VisitedLandObjData or RssCollectLandObjData { playerRid: 0 } => m_green,
            CastleLandObjData or RssCollectLandObjData when isOwn => m_green,
            ArmyLandObjData { isRally: true } when isAllied && Proxy<RallyTroopsProxy>().IsJoinRallyCheck(owner, false, false) => m_green,
            CastleLandObjData or RssCollectLandObjData or ArmyLandObjData => isOwn || isAllied ? m_blue : m_red,
            _ when TroopHelp.IsTouchMoveAllianceBuilding(target.objectType) => m_green,
            _ => TroopHelp.GetIsMoveOnGuildObj(target) ? m_blue : m_red,
        };
    }
}
