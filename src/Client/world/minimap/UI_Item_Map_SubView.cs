/*
 * Draws world positions onto a small sheet and turns touches on that sheet into camera moves.
 * BindEvent wires both directions: touches lead to GoTo, and notifications lead to the refresh
 * methods for the own city, the allies and the alliance's bookmarks. Those read the proxies afresh
 * and hand each icon to Show, which loads it or moves the one already there. Positions cross
 * between world and sheet as fractions of WorldSize, so the sums in GoTo and Show must stay the
 * inverse of each other.
 */
using Engine.UI;

namespace Client;

/// <summary>
/// The whole kingdom in the corner: what the camera sees, the player's city, the allies' and their bookmarks. A touch goes there.
/// </summary>
public partial class UI_Item_Map_SubView
{
    private const string OwnIcon = "UI_Item_MapMarkSelf", MemberIcon = "UI_Item_MapMarkAlliance", MarkerIcon = "UI_Item_MapMark";

    private static readonly Vector2[] s_minimapUVs = [new(0, 1), new(1, 1), new(1, 0), new(0, 0)];
    private static readonly Color s_cityColor = Color.Parse("#64d37c"), s_allianceMasterColor = Color.Parse("#C630DE");
    private static readonly Color s_allianceColor = Color.Parse("#52AEEE"), s_allianceMarkColor = Color.Parse("#e1554f");

    /// <summary>
    /// The keys are 0 for the own city, the player's id for an ally and the marker's type for a
    /// bookmark, so each type has one icon at most.
    /// </summary>
    private readonly LoadedObjects<long> m_minimapMyCityObj = new(), m_allianceObj = new(), m_mapMakerObj = new();
    private readonly Vector2[] m_corners = new Vector2[4];

    private static WorldMainCamera World => WorldMainCamera.Instance!;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    private static Vector2 WorldSize => new(Data.Config.kingdomMapWidth, Data.Config.kingdomMapLength);

    private RectTransform Sheet => m_map_minimapViewPort_MiniMapImage.RectTransform;

    public void RefreshMinimapViewArea()
    {
        // Corners are held to 0..1, so a view that reaches 1.2 of the world's width is drawn only
        // up to 1. The buffer has four places; a fifth corner would throw.
        foreach (var (i, corner) in Common.GetCameraCornors(World.GetCamera(), World.GetTerrainPlane).Index())
            m_corners[i] = Vector2.Clamp(corner.XZ() / WorldSize, Vector2.Zero, Vector2.One);
        m_map_minimapViewPort_MiniMapImage.SetPos(m_corners);
    }

    protected override void BindEvent()
    {
        m_map_minimapViewPort_MiniMapImage.SetUvs(s_minimapUVs);
        m_et_minimap_UIEventTrtessiver.onPointerDown = Leave;
        m_et_minimap_UIEventTrtessiver.onDrag = touch => GoTo(touch, isHeld: true);
        m_et_minimap_UIEventTrtessiver.onPointerUp = touch => GoTo(touch, isHeld: false);
        Follow([CmdConstant.ChangeRolePos, CmdConstant.OnCityLoadFinished, CmdConstant.ChangeRolePosGuide], RefreshMinimapMyCityPos);
        Follow([CmdConstant.AllianceEixt, CmdConstant.RefreshGuildMemberPosView, CmdConstant.DeleteMiniMapGuildMemberPos,
            CmdConstant.AllianceUpdateMembers], RefreshAlliancePosInfo);
        Follow([CmdConstant.MapMarkerInfoChangedFromGuild], RefreshAllianceMarkerPosInfo);
    }

    private void Follow(string[] notifications, Action refresh)
    {
        SubViewManager.Instance.AddListener(notifications, gameObject, _ => refresh());
        // Without a PlayerProxy the first refresh waits for a notification, since the city and the
        // allies are read through it.
        if (FindProxy<PlayerProxy>() != null)
            refresh();
    }

    private void Leave(PointerEvent touch)
    {
        Afterglow.LeaveWorld(World.GetCamera());
        GoTo(touch, isHeld: true);
    }

    private void GoTo(PointerEvent touch, bool isHeld)
    {
        var local = Vector2.Zero;
        // Set before the early return, so that a release clears the flag even when the touch
        // cannot be converted.
        World.AllowTouchWhenMovingOrZooming = isHeld;
        if (!Sheet.ScreenToLocal(touch.Position, CoreUtils.uiManager.GetUICamera(), ref local))
            return;

        // Local points count from the sheet's centre: on a sheet 200 wide, x = -50 gives -50 / 200
        // + 0.5 = 0.25 of the world's width.
        var place = ((local / Sheet.Rect.Size) + new Vector2(0.5f)) * WorldSize;
        Notify(CmdConstant.CancelCameraFollow);
        World.ViewTerrainPos(place.X, place.Y, WorldMainCamera.INVALID_FLOAT_VALUE);
    }

    private void RefreshMinimapMyCityPos() =>
        Show(m_minimapMyCityObj, 0, OwnIcon, m_pl_self, s_cityColor, () => PosHelper.ServerUnitToClientUnit(Player.CastlePos).XZ());

    private void RefreshAlliancePosInfo()
    {
        // Outside an alliance the set is empty, so the removal below takes every ally's icon away.
        var (members, leader) = (Player.GuildId == 0 ? [] : Proxy<MinimapProxy>().MemberPos, Proxy<AllianceProxy>().GetGuildMasterId());
        m_allianceObj.RemoveWhere(id => !members.ContainsKey(id));
        foreach (var id in members.Keys.Where(id => id != Player.Rid))
        {
            // Chosen anew at each refresh and applied to icons already shown, so a change of
            // leader needs no reload.
            var (holder, color) = id == leader ? (m_pl_master, s_allianceMasterColor) : (m_pl_guild, s_allianceColor);
            // The position is read when the icon is placed, so a slow load still uses the newest
            // one. A member gone by then yields the zero position, not an exception.
            Show(m_allianceObj, id, MemberIcon, holder, color, () => members.GetValueOrDefault(id).XZ());
        }
    }

    private void RefreshAllianceMarkerPosInfo()
    {
        var markers = Proxy<MapMarkerProxy>().GetGuildMapMarkers();
        m_mapMakerObj.RemoveWhere(type => !markers.ContainsKey(type));
        foreach (var (type, marker) in markers)
            Show(m_mapMakerObj, type, MarkerIcon, m_pl_mark, s_allianceMarkColor, () => marker.pos);
    }

    private void Show(LoadedObjects<long> icons, long key, string template, RectTransform holder, Color color, Func<Vector2> place)
    {
        if (icons[key] is { } shown)
            Place(shown);
        else
            icons.Load(key, template, Place);

        void Place(SceneObject icon)
        {
            // A load can end after this view is gone; its icon is then dropped.
            if (gameObject.IsMissing())
            {
                icons.Remove(key);
                return;
            }

            // The parent comes first, because scale and position are local to it. A quarter of the
            // way across a sheet 200 wide gives (0.25 - 0.5) * 200 = -50.
            icon.SetParent(holder.Object);
            (icon.LocalScale, icon.LocalPosition) =
                (Vector3.One, new Vector3(((place() / WorldSize) - new Vector2(0.5f)) * Sheet.Rect.Size, 0));
            icon.Get<PolygonImage>()!.Color = color;
        }
    }
}
