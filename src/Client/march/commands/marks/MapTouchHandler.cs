/*
 * Shows one of two tips while a march is dragged: one anchored to an object, or one that follows a
 * point on the ground. DragHover calls the matching Play on each move and the Stop methods when
 * the target changes or the drag ends. The two exclude each other: an object tip closes the ground
 * tip, and a ground tip is ignored until Stop has closed the object tip. Show builds the HUD for
 * both, and its callback fills the view with the icon from IconOf and the distance.
 */
namespace Client;

/// <summary>The tip at the end of a drag, over an object or over the ground: what the march would do there, and how far it is.</summary>
public sealed class MapTouchHandler : IMapTouchHandler
{
    private const string Gather = "ui_map[img_map_state_collect1]", War = "ui_map[img_map_state_war]", Home = "ui_map[img_map_state_back]";
    private const string Camp = "ui_map[img_map_state_stop1]", Beside = "ui_map[img_map_state_stop2]";
    private const string Reinforce = "ui_map[img_map_state_massing]";
    private const int DistanceText = 300220;
    private const float UnitsInKilometre = 10, NearestKilometres = 0.1f, FarthestDxf = 3000;

    private static readonly Vector2 s_offset = new(0, 90);

    private HUDUI? m_objectTip, m_groundTip;
    /// <summary>
    /// With m_objectTip this tells whether the tip asked for is already open; 0 means none.
    /// </summary>
    private long m_lastObjectId;
    /// <summary>
    /// Fields, not captured arguments, so that a ground tip whose view is ready late is filled with
    /// the newest positions.
    /// </summary>
    private Vector2 m_startPos, m_targetSpacePos;

    public void Init()
    {
    }

    public void Clear()
    {
        Stop();
        StopSpace();
    }

    public void Play(long targetId, Vector2 startPos)
    {
        if (TroopHelp.GetLandObjData(targetId) is not { } target)
            return;

        StopSpace();
        // Repeated calls for one target keep the open tip, along with the distance it was filled
        // with. A tip that was disposed of elsewhere is made anew.
        if (targetId == m_lastObjectId && m_objectTip is { bDispose: false })
            return;

        Stop();
        m_lastObjectId = targetId;
        m_objectTip = Show(target.gameobject, default, view =>
        {
            Dress(view, $"MapTouchHandler_{targetId}", IconOf(target));
            ShowDistance(view, startPos, TroopHelp.GetShownPos(target).XZ());
        });
    }

    public void Play(Vector2 startPos, Vector2 targetPos)
    {
        // The object tip has priority; Stop must be called before the ground tip can appear.
        if (m_objectTip != null)
            return;

        (m_startPos, m_targetSpacePos) = (startPos, targetPos);
        m_groundTip ??= Show(null, PosHelper.UnitV2ToClientUnitV3(targetPos), view =>
        {
            Dress(view, "MapTouchHandlerSpace_-1000", Camp);
            ShowDistance(view, m_startPos, m_targetSpacePos);
        });
        m_groundTip.UpdateTargetPos(PosHelper.UnitV2ToClientUnitV3(targetPos));
        // Until the view exists the test fails, and the callback above does the first filling.
        if (m_groundTip.gameView is UI_Tip_ComBuildStateView shown)
            ShowDistance(shown, startPos, targetPos);
    }

    public void Stop()
    {
        m_objectTip?.Close();
        (m_objectTip, m_lastObjectId) = (null, 0);
    }

    public void StopSpace()
    {
        m_groundTip?.Close();
        m_groundTip = null;
    }

    /// <summary>What a march would do there.</summary>
    public static string IconOf(LandObjDataBase target)
    {
        var (player, type) = (Proxy<PlayerProxy>(), target.objectType);
        var (owner, alliance) = (TroopDataHelp.GetPlayerRid(target), TroopDataHelp.GetGuildId(target));
        var (isOwn, isAllied) = (owner == player.Rid, Proxy<AllianceProxy>().IsGuildMember(owner));

        // Among players, two without an alliance count as being of one.
        var isOfSameSide = alliance == player.GuildId;
        // The first match wins, so the narrow cases stand above the broad ones: guild resources
        // before other resources, home before other cities, the player's own marches before
        // rallies. The guild line also asks for a non-zero alliance, because 0 equals 0 when
        // neither side has one.
        return target switch
        {
            _ when TroopHelp.IsCollectGuildType(type) => isOfSameSide && alliance != 0 ? Gather : War,
            _ when TroopHelp.IsCollectType(type) && owner == 0 => Gather,
            _ when TroopHelp.IsCollectType(type) => isOwn || isAllied ? Camp : War,
            CastleLandObjData when target.objectId == player.MyCityEntityId => Home,
            CastleLandObjData => isOfSameSide ? Reinforce : War,
            ArmyLandObjData when isOwn => Camp,
            ArmyLandObjData { isRally: true } => isOfSameSide ? Beside : War,
            ArmyLandObjData when isAllied => Beside,
            _ when TroopHelp.GetIsMoveOnGuildObj(target) => Reinforce,
            _ when TroopHelp.IsTouchMoveAllianceBuilding(type) || TroopHelp.IsNoTouchType(type) => Camp,
            _ => type is RssType.BarbarianCitadel or RssType.SummonConcentrateMonster ? Camp : War,
        };
    }

    /// <summary>
    /// Without an anchor the HUD follows the world position in place; with one, place is left at
    /// its default.
    /// </summary>
    private static HUDUI Show(SceneObject? anchor, Vector3 place, Action<UI_Tip_ComBuildStateView> fill) =>
        new HUDUI(UI_Tip_ComBuildStateView.VIEW_NAME, typeof(UI_Tip_ComBuildStateView), HUDLayer.world, anchor)
            {
                targetPos = place, isFollowWorldPos = anchor == null,
            }
            .SetCameraLodDist(0, FarthestDxf).SetPosOffset(s_offset)
            .SetInitCallback(hud => fill((UI_Tip_ComBuildStateView)hud.gameView!)).Show();

    private static void Dress(UI_Tip_ComBuildStateView view, string name, string icon)
    {
        view.gameObject.Name = $"UI_Pop_WorldArmyCmd_{name}";
        view.gameObject.Get<TerrainUIItem>()?.IsTroop = true;
        ClientUtils.LoadSprite(view.m_lbl_icon_PolygonImage, icon);
    }

    private static void ShowDistance(UI_Tip_ComBuildStateView view, Vector2 from, Vector2 to)
    {
        // For example, 25 units are 2.5 kilometres and read 2, as the cast drops the fraction. 5
        // units are 0.5 and read 1, the least that is written. At 0.1 kilometres or less the
        // background is scaled to nothing, and at exactly 0 the distance is hidden as well.
        var kilometres = Vector2.Distance(from, to) / UnitsInKilometre;
        view.m_pl_distance.SetVisible(kilometres > 0);
        view.m_img_bg_PolygonImage.Object.LocalScale = kilometres > NearestKilometres ? Vector3.One : Vector3.Zero;
        view.m_lbl_distance_LanguageText.Set(DistanceText, (int)Math.Max(kilometres, 1));
    }
}
