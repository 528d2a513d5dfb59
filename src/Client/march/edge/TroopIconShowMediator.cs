/*
 * Puts march heads and a target mark at the screen's edge while marches are being chosen, and
 * hides those whose place is in view. The create command clears the previous set, filters the list
 * and starts asynchronous loads; an icon that arrives is registered first and then placed. Once
 * the target mark exists, LateUpdate places the icons anew in each frame, as both the camera and
 * the marches move. ScreenEdge finds the free spot, and Point turns it into canvas units and an
 * arrow angle.
 */
using Engine.UI;
using static Client.ArmyStatus;

namespace Client;

/// <summary>
/// While a march is chosen for a target, heads at the screen's edge point to the marches out of view, and a mark to the target.
/// </summary>
public sealed class TroopIconShowMediator : GameMediator
{
    private const int SelectedOrder = 3000, PlainOrder = 2002;
    private const float FlightMilliseconds = 500;

    /// <summary>So many client units around the view's middle count as seen.</summary>
    private const float AlwaysSeen = 10;

    /// <summary>
    /// Keyed by army index, and holds only heads that have finished loading.
    /// </summary>
    private readonly Dictionary<int, UI_Pop_CaptainSet_SubView> m_playerCaptainHeadViews = [];
    /// <summary>
    /// Null until its load arrives, which also keeps LateUpdate idle.
    /// </summary>
    private UI_Pop_ChooseTargetSet_SubView? m_subView;
    private ArmyLandObjData? m_highlighted;
    /// <summary>
    /// Shared by the loads of one round. It is replaced and not reset, so that loads begun earlier
    /// keep the deprecated one.
    /// </summary>
    private AddressAssetInstance m_loads = new();

    private static RectTransform Layer => CoreUtils.uiManager.GetUILayer(UILayer.FullViewLayer);

    public static bool IsRallyTroop(long status) => TroopHelp.IsHaveAnyState(status, RALLY_WAIT | RALLY_JOIN_MARCH | RALLY_BATTLE);

    /// <summary>
    /// Tests the middle and the four corners of a square with sides of the given size: at (100,
    /// 100) with size 4, the corners lie at 98 and 102 on both axes. One point in the viewport is
    /// enough.
    /// </summary>
    public static bool IsTroopVisibleInScreen(Vector2 place, Vector2 viewCentre, float size) =>
        Vector2.Distance(place, viewCentre) < AlwaysSeen
        || ((Vector2[])[new(0), new(-1), new(1, -1), new(-1, 1), new(1)])
            .Select(corner => place + (corner * size / 2)).Any(point => Common.IsInViewPort2DS(null, point.X, point.Y));

    public override void OnRemove()
    {
        RemoveTroopCaptainHeadViews();
        base.OnRemove();
    }

    /// <summary>The plate that they keep clear of moves with the choice, and the marches move by themselves.</summary>
    public override void LateUpdate()
    {
        if (m_subView == null)
            return;

        Place();
        FindMediator<MapUIiconMyCityMediator>()?.SetCurViewPos();
    }

    protected override void Listen()
    {
        On(CmdConstant.OnAddTroopIconShow, CreateTroopCaptainHeadViews);
        On(CmdConstant.OnRemoveTroopIconShow, RemoveTroopCaptainHeadViews);
        On(CmdConstant.OnTroopDataChanged, RemoveHeadsOfGoneMarches);
        On(CmdConstant.OnCreateTroopClick, () => Highlight(null));
        On(CmdConstant.OnTroopIconShowSelect, id =>
        {
            // An id without army data leaves the earlier choice standing.
            if (TroopHelp.GetArmyLandObjData(id) is { } army)
                Highlight(army);
        });
    }

    /// <summary>Also to one that gathers or stands guard, and so is not drawn.</summary>
    private static void LocationToTroop(ArmyLandObjData army)
    {
        var place = army.GetMovePos();
        WorldMainCamera.Instance?.ViewTerrainPos(place.X, place.Y, FlightMilliseconds);
    }

    /// <summary>Shows the icon at the edge that lies towards a place, unless that is in view.</summary>
    internal static void Point(SceneObject icon, Image arrow, Vector2 place, float size)
    {
        var camera = WorldMainCamera.Instance!;
        icon.SetActive(!IsTroopVisibleInScreen(place, camera.GetViewCenter(), size));
        if (!icon.Active)
            return;

        var seen = Common.WorldToViewportPoint(camera.GetCamera(), PosHelper.UnitV2ToClientUnitV3(place));
        // What lies behind the camera projects to the opposite side, so its sign is turned: (3, 2)
        // becomes (-3, -2).
        var cursor = ScreenEdge.PlaceTowards(new Vector2(seen.X, seen.Y) * (seen.Z > 0 ? 1 : -1));
        icon.Rect()!.AnchoredPosition = cursor * Layer.Rect.Size;
        // The offset is scaled to canvas units before the angle is taken, since shares distort it
        // on a screen that is not square: (0.4, 0.4) on 1920 by 1080 is (768, 432), about 29
        // degrees and not 45.
        arrow.Object.LocalAngles =
            new Vector3(0, 0, TroopHelp.CalAnagle(Vector2.Zero, (cursor - ScreenEdge.Centre) * Layer.Rect.Size) + 90);
    }

    private void CreateTroopCaptainHeadViews(TroopMainCreate? list)
    {
        RemoveTroopCaptainHeadViews();
        if (list == null)
            return;

        for (var i = 0; i < list.GetDataCount(); i++)
        {
            if (list.GetData(i) is { type: TroopMainCreateDataType.Troop, landNodeData: { } army } entry
                && !TroopHelp.IsHaveState(entry.armyStatus, FAILED_MARCH) && !IsRallyTroop(entry.armyStatus))
            {
                Load("UI_Pop_CaptainSet", icon =>
                {
                    (m_playerCaptainHeadViews[army.armyIndex] = new(icon)).Show(army, LocationToTroop);
                    // The choice may have been made while this head was loading, so it is applied
                    // again now.
                    Highlight(m_highlighted);
                });
            }
        }

        Load("UI_Pop_ChooseTargetSet", mark => (m_subView = new(mark)).m_btn_ck_GameButton.OnClick(UI.s_createMainTroops.Close));
    }

    private void Load(string template, Action<RectTransform> loaded) => CoreUtils.assetService.Instantiate(
        template,
        icon =>
        {
            icon.SetParent(Layer.Object);
            icon.LocalScale = Vector3.One;
            // Must run before Place, which goes through the registered icons and reads the army
            // data that Show is given here.
            loaded(icon.Rect()!);
            Place();
        },
        m_loads);

    private void Place()
    {
        foreach (var head in m_playerCaptainHeadViews.Values)
            Point(head.gameObject, head.m_img_arrow_PolygonImage, head.ArmyData!.GetMovePos(), head.ArmyData.armyRadius);

        // The division brings the target to the unit of the marches' places, so 250000 becomes
        // 250.
        if (m_subView != null)
            Point(m_subView.gameObject, m_subView.m_img_arrow_PolygonImage, Proxy<TroopProxy>().TroopSelectTargetPos / 1000, size: 1);
    }

    private void RemoveHeadsOfGoneMarches()
    {
        // Goes through a copy, as entries are removed on the way. A destroyed head must leave the
        // dictionary too, or the next Place would still use it.
        foreach (var (index, head) in m_playerCaptainHeadViews.ToList())
        {
            if (TroopHelp.GetArmyLandObjData(head.ArmyData!.objectId) != null)
                continue;

            CoreUtils.assetService.Destroy(head.gameObject);
            m_playerCaptainHeadViews.Remove(index);
        }
    }

    private void RemoveTroopCaptainHeadViews()
    {
        // Comes first, so that icons still loading are not added to a set that has been cleared.
        // The service may already be gone when the mediator is removed, hence the null checks
        // below.
        m_loads.IsDeprecated = true;
        foreach (var head in m_playerCaptainHeadViews.Values)
            CoreUtils.assetService?.Destroy(head.gameObject);
        CoreUtils.assetService?.Destroy(m_subView?.gameObject);
        m_playerCaptainHeadViews.Clear();
        (m_subView, m_highlighted, m_loads) = (null, null, new());
    }

    /// <summary>Also of a head that is still to come.</summary>
    private void Highlight(ArmyLandObjData? army)
    {
        m_highlighted = army;
        foreach (var (index, head) in m_playerCaptainHeadViews)
        {
            head.m_UI_Model_CaptainHead.m_pl_effect.SetVisible(false);
            // With no army the comparison is false for every index, so null clears the selection
            // from all heads.
            head.m_Image_Selected_PolygonImage.SetVisible(index == army?.armyIndex);
            head.m_UI_Pop_CaptainSet_Canvas.SortingOrder = index == army?.armyIndex ? SelectedOrder : PlainOrder;
        }
    }
}
