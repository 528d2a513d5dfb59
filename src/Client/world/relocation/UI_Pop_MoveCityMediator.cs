using Protomsg;

namespace Client;

/// <summary>Lets the player drag the city to a new place, and shows beside it what the move costs or why it cannot be.</summary>
public sealed class UI_Pop_MoveCityMediator(SceneObject go) : WindowMediator<UI_Pop_MoveCityView>(go)
{
    private const int NoneOwnedText = 770103, OwnedText = 770104, PlaceText = 300032, DragText = 3240011;
    private const float ZoomTime = 1000, TapPixels = 5;

    private readonly ForbiddenGround m_forbidden = new();
    private CityGhost m_ghost = null!;
    private MoveCityRules m_rules = null!;
    private MoveCastleType m_choosedType;
    private float m_cityRadiusCollide;
    private int? m_refusal;

    /// <summary>Takes back what has been said against places.</summary>
    private Action? m_unsay;

    private PlacementDrag m_drag = null!;
    private (int X, int Y)? m_gridPos;

    private static WorldMgrMediator Map => Global<WorldMgrMediator>();

    private static WorldMainCamera World => WorldMainCamera.Instance!;

    public override void LateUpdate()
    {
        // While the camera flies in, the place that the player has pointed at is not given up.
        if (!World.IsAutoMoving())
            m_drag.KeepInView();
        m_forbidden.ShowAround(World.viewCenter);
        view.m_pl_pos.PlaceBeside(m_ghost.Position);

        // While the window fades, the city stands there already and would be in its own way.
        if (view.info is not { IsClosing: true })
            CheckCanTeleport(isRelease: false);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        m_drag.End();
        m_unsay?.Invoke();
        WorldMainCamera.Instance?.AllowTouchWhenMovingOrZooming = false;
        m_ghost.Destroy();
        m_forbidden.Clear();
        FindProxy<TerritoryProxy>()?.ClearFakeTerritory();
        if (FindMediator<WorldMgrMediator>() is { } map)
        {
            map.SetWorldMapState(WorldEditState.Normal);
            map.SetIgnoreOwn(false);
        }
    }

    protected override void Listen()
    {
        On([CmdConstant.MoveCastle, CmdConstant.NetWorkReconnecting], Close);
        On(CmdConstant.UpdateCurrency, ShowPrice);
    }

    protected override void InitData()
    {
        var data = OpenData<MoveCityOpenData>();
        IsOpenUpdate = true;
        m_cityRadiusCollide = TroopHelp.GetRssCollideRadius(Proxy<PlayerProxy>().MyCityEntityId);
        m_rules = new MoveCityRules(new BlockedGround(data.TileMask), m_cityRadiusCollide);
        m_ghost = new CityGhost(data.Target == Vector3.Zero
            ? PosHelper.UnitV2ToClientUnitV3(World.viewCenter) : data.Target, m_cityRadiusCollide);
        m_drag = new PlacementDrag(() => m_ghost.Position, TapPixels);
        m_drag.Moved += SetCityModelPos;
        m_drag.Tapped += StopUnlessFlying;
        m_drag.HeldChanged += isHeld => view.m_pl_pos.SetVisible(!isHeld);
        m_drag.Released += () => CheckCanTeleport(isRelease: true);
        ShowItem(data.MoveType == 0 ? MoveCastleType.KMoveCastleTypePosition : (MoveCastleType)data.MoveType);
    }

    protected override void BindUIData()
    {
        Map.SetWorldMapState(WorldEditState.GuildBuildCreate);
        Map.SetIgnoreOwn(true);
        m_drag.Begin();
        World.AllowTouchWhenMovingOrZooming = true; // The buttons are there before the camera has arrived.
        World.SetCameraDxf(World.getCameraDxf("dispatch"), ZoomTime);
        SetCityModelPos(m_ghost.Position);
        if (MoveCityRules.StaysPut(m_ghost.Position))
            BeginAtHome();
        else
            CheckCanTeleport(isRelease: true);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_buy.OnOrder(OnBuyBtnClick);
        view.m_btn_move.OnOrder(OnMoveBtnClick);
        view.m_btn_buy.AddDisableClickEvent(AskToDrag);
        view.m_btn_move.AddDisableClickEvent(AskToDrag);
    }

    /// <summary>Where the city cannot stand, no charter is named that the player lacks if he has another that would do.</summary>
    private bool IsBetter(MoveCastleType type) =>
        type != default && MoveCityRules.Owned(m_choosedType) == 0 && MoveCityRules.Owned(type) > 0;

    private static void AskToDrag() => Tip.CreateTip(DragText).Show();

    /// <summary>As most moves do. It is no mistake yet: the disc stays white, and the button waits.</summary>
    private void BeginAtHome()
    {
        m_refusal = MoveCityRules.BlockedText;
        EnableButtons(false);
        AskToDrag();
    }

    private void EnableButtons(bool enabled)
    {
        view.m_btn_buy.Enable(enabled);
        view.m_btn_move.Enable(enabled);
    }

    /// <summary>While the camera flies in, a tap on the map is one too many on what has opened the window.</summary>
    private void StopUnlessFlying()
    {
        if (!World.IsAutoMoving())
            Close();
    }

    private void SetCityModelPos(Vector3 pos)
    {
        m_ghost.MoveTo(pos);
        Map.SetGuildCreateBuildPos(pos, m_cityRadiusCollide);
        Map.CheckAllBlockOnlyData();
        if (PosHelper.ClientUnitToClientPos(pos) is var cell && cell == m_gridPos)
            return;

        m_gridPos = cell;
        view.m_pl_pos.m_lbl_position_LanguageText.Set(PlaceText, cell.x, cell.y);
        if (m_drag.IsHeld)
            AudioManager.Instance.PlaySound(AudioEvent.MapBuildingDragMove);
    }

    /// <summary>Shows whether the city can stand there, and says why not when it is let go.</summary>
    private void CheckCanTeleport(bool isRelease)
    {
        var (refusal, type) = m_rules.CheckCanTeleport(m_ghost.Position, Map.HasCollideMapObject());
        if (type != m_choosedType && (refusal == 0 || IsBetter(type)))
        {
            ShowItem(type);
            view.m_pl_item_Animator.Play("Show");
        }

        if (refusal != m_refusal || isRelease)
            SetCanTeleport(refusal);
        if (!isRelease)
            return;

        AudioManager.Instance.PlaySound(refusal == 0 ? AudioEvent.MapBuildingCanBuild : AudioEvent.MapBuildingCantBuild);
        if (refusal != 0)
            m_unsay += Tip.CreateTip(refusal, refusal == MoveCityRules.FogText ? Tip.TipStyle.Middle : Tip.TipStyle.Top).Show().End;
    }

    private void SetCanTeleport(int refusal)
    {
        if (refusal != m_refusal)
            m_unsay?.Invoke();
        m_refusal = refusal;
        m_ghost.SetAllowed(refusal == 0);
        EnableButtons(true);
        view.m_pl_btns.SetVisible(refusal == 0);
        view.m_lbl_tip_LanguageText.SetVisible(refusal != 0);
    }

    private void ShowItem(MoveCastleType type)
    {
        m_choosedType = type;
        var (item, owned) = (MoveCityRules.ItemOf(type), MoveCityRules.Owned(type));
        var name = LanguageUtils.getTextFormat(item.name);
        view.m_UI_Item.Refresh(item, "");
        view.m_lbl_itemName_LanguageText.text = name;
        view.m_lbl_itemDesc_LanguageText.text = LanguageUtils.getTextFormat(item.description);
        view.m_lbl_itemTip_LanguageText.text = owned == 0 ? Text(NoneOwnedText, name) : Text(OwnedText, owned);
        ShowPrice();
        view.m_btn_buy.SetVisible(owned == 0);
        view.m_btn_move.SetVisible(owned > 0);
    }

    private void ShowPrice() => view.m_btn_buy.ShowGems(MoveCityRules.ItemOf(m_choosedType).price_gem);

    private void OnBuyBtnClick()
    {
        if (Proxy<CityBuffProxy>().CheckMoveCity(showTip: true))
            GemSpending.Ask(() => MoveCityRules.ItemOf(m_choosedType).price_gem, () => RequestMoveCity(isUseItem: false));
    }

    private void OnMoveBtnClick()
    {
        if (Proxy<CityBuffProxy>().CheckMoveCity(showTip: true))
            RequestMoveCity(isUseItem: true);
        else
            Close();
    }

    // The reply closes the window.
    private void RequestMoveCity(bool isUseItem) => Request(new MsgCL2GSMoveCastleRequest
    {
        Type = m_choosedType,
        Position = PosHelper.ClientPosToServerV2(m_ghost.Position.XZ()),
        UseItem = isUseItem,
    });
}
