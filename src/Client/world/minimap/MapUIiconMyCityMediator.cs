using Engine.UI;

namespace Client;

/// <summary>
/// While the player's city is out of sight, a mark at the screen's edge points to it, tells the distance, and leads back.
/// </summary>
public sealed class MapUIiconMyCityMediator : GameMediator
{
    public const string NameMediator = nameof(MapUIiconMyCityMediator);

    private const int DistanceText = 300220;
    private const int SelectedOrder = 3000, PlainOrder = 2002;
    private const float UnitsPerKilometre = 10, LabelOffset = 50, FlightTime = 500;

    private readonly LoadedObjects<string> m_icon = new();
    private UI_Tip_Screen_SubView? m_subView;
    private PlaceKeeper? m_keeper;
    private bool m_isVisitingCity;
    private int m_shownDistance;

    private static WorldMainCamera World => WorldMainCamera.Instance!;

    private static RectTransform Layer => CoreUtils.uiManager.GetUILayer(UILayer.FullViewLayer);

    private static bool IsChoosingMarch => Proxy<TroopProxy>().IsArmyPopUITargetMarch;

    public override void OnRemove()
    {
        base.OnRemove();
        WorldMainCamera.Instance?.RemoveViewChange(OnWorldViewChange);
        m_icon.Clear();
        m_keeper.OrNull()?.Destroy();
    }

    /// <summary>Whether the mark, its arrow or its label touches that part of the screen.</summary>
    public bool Covers(RectTransform area) => m_subView is { } mark && mark.gameObject.OrNull()?.ActiveInHierarchy == true
        && Array.Exists([mark.m_img_arrow_PolygonImage.RectTransform, mark.m_img_bg_PolygonImage.RectTransform],
            part => part.BoundsIn(Layer).Overlaps(area.BoundsIn(Layer)));

    public void SetCurViewPos()
    {
        if (m_subView == null || m_subView.gameObject.IsMissing())
            return;

        var home = Proxy<CityBuildingProxy>().RolePos;
        var distance = Vector2.Distance(home, World.viewCenter) / UnitsPerKilometre;
        m_subView.SetVisible(NeedShowHomeIcon(home, distance));
        if (!m_subView.gameObject.Active)
            return;

        // A city far to the south lies behind the camera; a point on the way to it has the same direction, and never does.
        var seen = World.GetCamera()
            .WorldToViewportPoint(PosHelper.UnitV2ToClientUnitV3(World.viewCenter + Vector2.Normalize(home - World.viewCenter)));
        var (size, direction) = (Layer.Rect.Size, Vector2.Normalize(new Vector2(seen.X, seen.Y) - ScreenEdge.Centre));
        var place = ScreenEdge.PlaceTowards(ScreenEdge.Centre + direction) * size;
        m_subView.gameObject.LocalPosition = new Vector3(Layer.Rect.Min + place, 0);
        m_subView.m_img_arrow_PolygonImage.Object.LocalAngles =
            new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(direction.Y * size.Y, direction.X * size.X)) - 90);

        // The label keeps out of the arrow's way.
        m_subView.m_img_bg_PolygonImage.RectTransform.AnchoredPosition = new Vector2(0, direction.Y < 0 ? LabelOffset : -LabelOffset);
        m_subView.m_img_bg_PolygonImage.SetVisible(!IsChoosingMarch);

        // Among the heads of the marches, which lie above all else; at other times it would cover windows.
        m_subView.m_UI_Tip_Screen_Canvas.OverrideSorting = IsChoosingMarch;
        if (m_shownDistance != (int)distance)
            m_subView.m_lbl_languageText_LanguageText.Set(DistanceText, m_shownDistance = (int)distance);
    }

    protected override void BindUIData()
    {
        World.AddViewChange(OnWorldViewChange);
        m_keeper = PlaceKeeper.Join(Layer, SetCurViewPos);
        m_icon.Load(UI_Tip_Screen_SubView.VIEW_NAME, UI_Tip_Screen_SubView.VIEW_NAME, SetUp);
    }

    protected override void Listen()
    {
        On([CmdConstant.QuestBtnChange, CmdConstant.FeatureBtnChange, CmdConstant.MapViewChange, CmdConstant.GameModeChanged,
            CmdConstant.OnShowUI, CmdConstant.ChangeRolePos, CmdConstant.OnTroopDataChanged], SetCurViewPos);

        // A window that is closing still counts as open.
        On(CmdConstant.OnCloseUI, () => Timer.Start(0, SetCurViewPos));
        On(CmdConstant.OnShowShareCityView, () => SetVisiting(true));
        On(CmdConstant.OnHideShareCityView, () => SetVisiting(false));
        On([CmdConstant.OnTroopIconShowSelect, CmdConstant.OnRemoveTroopIconShow], () => ShowSelectImage(false));
        On(CmdConstant.OnCreateTroopClick, () => ShowSelectImage(true));
    }

    private static void OnClickIcon()
    {
        CoreUtils.uiManager.CloseNoMaskPopView();
        Notify(CmdConstant.CancelCameraFollow);
        var home = Proxy<CityBuildingProxy>().RolePos;
        if (IsChoosingMarch)
            UI.s_createMainTroops.Close();
        else
            World.ViewTerrainPos(home.X, home.Y, FlightTime);
    }

    private void SetUp(SceneObject icon)
    {
        icon.SetParent(Layer.Object);
        icon.LocalScale = Vector3.One;
        m_subView = icon.ViewAs<UI_Tip_Screen_SubView>();
        m_subView.m_img_icon_GameButton.OnClick(OnClickIcon);
        m_subView.m_img_bg_GameButton.OnClick(OnClickIcon);
        SetCurViewPos();
    }

    private void OnWorldViewChange(float x, float y, float dxf)
    {
        SetCurViewPos();
        Notify(CmdConstant.OnWorldViewChange, new Vector2(x, y));
    }

    private void SetVisiting(bool isVisiting)
    {
        m_isVisitingCity = isVisiting;
        SetCurViewPos();
    }

    private void ShowSelectImage(bool isShow)
    {
        if (m_subView == null || m_subView.gameObject.IsMissing())
            return;

        var isSelected = isShow && IsChoosingMarch;
        m_subView.m_Image_Selected_PolygonImage.SetVisible(isSelected);
        m_subView.m_UI_Tip_Screen_Canvas.SortingOrder = isSelected ? SelectedOrder : PlainOrder;
    }

    /// <summary>While the camera draws back for the choice of a march, the buttons still fade on which the mark will lie.</summary>
    private bool NeedShowHomeIcon(Vector2 home, float distance) => distance >= 1 && PlayerProxy.LoadCityFinished && !m_isVisitingCity
        && GameModeManager.Instance.CurGameMode == GameModeType.World && !UI.s_openFogShow.IsOpen && !UI.s_NPCDialog.IsOpen
        && !(IsChoosingMarch && World.isZoomingToDxf)
        && !Common.IsInViewPort2DS(World.GetCamera(), home.X, home.Y);
}
