using Protomsg;
using static Protomsg.GuildCurrencyType;

namespace Client;

/// <summary>
/// The placing of an alliance building: the player drags its model over the map, while this panel tells what the alliance has in store.
/// It is opened with the type of building, and its pop-up stands beside the model.
/// </summary>
public sealed class UI_Pop_GuildBuildResMediator(SceneObject go) : WindowMediator<UI_Pop_GuildBuildResView>(go)
{
    private const int FogText = 732016, BlockedText = 732011;
    private const int RowsOfAType = 10_000;
    private const float TapPixels = 10;

    private static readonly GuildCurrencyType[] s_currencies =
        [KGuildCurrencyTypeGuildPoint, KGuildCurrencyTypeFood, KGuildCurrencyTypeWood, KGuildCurrencyTypeStone, KGuildCurrencyTypeGold];

    private readonly ForbiddenGround m_forbidden = new();
    private readonly BlockedGround m_mask = new(Assets.Require<TextAsset>(MapFile.BlockedGround).Bytes);
    private AllianceBuildingTypeDefine m_buildCfg = null!;
    private BuildingGhost? m_ghost;
    private TerritoryPreview m_preview = null!;
    private PlacementDrag m_drag = null!;
    private float m_radius;
    private (int X, int Y)? m_gridPos;
    private Vector3? m_checkedPos;
    private bool m_bIsCanBuild, m_isReady;

    /// <summary>The text of what spoke against the place when it was last looked at; 0 if nothing did, as far as the client knows.</summary>
    private int m_refusal;

    /// <summary>What the player has been told against it.</summary>
    private Tip? m_objection;

    private Timer? m_question;

    private static WorldMgrMediator Map => Global<WorldMgrMediator>();

    private static WorldMainCamera World => WorldMainCamera.Instance!;

    private static UI_Pop_GuildBuildMediator? PopUp => FindMediator<UI_Pop_GuildBuildMediator>();

    /// <summary>What the next building of a type costs. Only flags are counted.</summary>
    public static AllianceBuildingDataDefine? PriceRow(AllianceBuildingTypeDefine type)
    {
        var number = 1 + (type.id == AllianceBuildingType.Flag ? Proxy<AllianceProxy>().Buildings.GuildFlagCount : 0);
        return Data.Find<AllianceBuildingDataDefine>((type.id * RowsOfAType) + number);
    }

    public Vector3 GetBuildModelPos() => m_ghost?.Position ?? Vector3.Zero;

    /// <summary>Whether the building may stand where it is, as far as is known.</summary>
    public bool IsCanBuild() => m_bIsCanBuild;

    /// <summary>Leaves the model on the map, for the march that will build it.</summary>
    public SceneObject? TakeModel() => m_ghost?.TakeModel();

    public override void LateUpdate()
    {
        if (!m_isReady)
            return;
        if (!World.IsAutoMoving())
            m_drag.KeepInView();
        m_forbidden.ShowAround(World.viewCenter);
        PopUp?.UpdatePopPos();
        LookAgain();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        m_drag.End();
        m_objection?.End();
        m_ghost?.Destroy();
        m_preview.Clear();
        m_forbidden.Clear();
        FindMediator<WorldMgrMediator>()?.SetWorldMapState(WorldEditState.Normal);
        CoreUtils.uiManager?.CloseUI(UI.s_AllianceCreateBuildPopup);
        Notify(CmdConstant.ShowMainCityUI, (int)EnumMainModule.All);
    }

    protected override void Listen()
    {
        On(CmdConstant.AllianceCheckBuildingReply, OnChecked);
        On(CmdConstant.AllianceStoreUpdate, UpdateRess);
        On([CmdConstant.NetWorkReconnecting, CmdConstant.AllianceEixt], Close);
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        m_buildCfg = OpenData<AllianceBuildingTypeDefine>();
        var land = Data.Find<LandInfoDefine>(m_buildCfg.kentity_type * 100);
        m_radius = (land?.land ?? 0) / PosHelper.Const1000;
        m_preview = new TerritoryPreview(land?.territory_area ?? 0);
        m_drag = new PlacementDrag(GetBuildModelPos, TapPixels);
        m_drag.Moved += SetCityModelPos;
        m_drag.Tapped += Close;
        m_drag.HeldChanged += isHeld => PopUp?.setVisbleUI(!isHeld);
        m_drag.Released += () => CheckCanBuild(isRelease: true);
        m_ghost = new BuildingGhost(
            m_buildCfg, PosHelper.UnitV2ToClientUnitV3(World.viewCenter), m_radius, land?.territory_area ?? 0, OnModelLoaded);
    }

    protected override void BindUIData()
    {
        Map.SetWorldMapState(WorldEditState.GuildBuildCreate);
        Notify(CmdConstant.HideMainCityUI, (int)EnumMainModule.All);
        if (Proxy<AllianceProxy>().Store.GetStoreResInfos().Count == 0)
            Proxy<AllianceProxy>().SendQueryStoreRequest();
        UpdateRess();
        Every(1, UpdateRess);
    }

    private void OnModelLoaded()
    {
        m_isReady = true;
        m_drag.Begin();
        SetCityModelPos(GetBuildModelPos());
        CheckCanBuild(isRelease: true);
        UI.s_AllianceCreateBuildPopup.Show(m_buildCfg);
    }

    private void SetCityModelPos(Vector3 pos)
    {
        m_ghost!.MoveTo(pos);
        m_preview.MoveTo(pos);
        Map.SetGuildCreateBuildPos(pos, m_radius);
        Map.CheckAllBlockOnlyData();
        if (PosHelper.ClientUnitToClientPos(pos) is var cell && cell == m_gridPos)
            return;

        m_gridPos = cell;
        if (m_drag.IsHeld)
            AudioManager.Instance.PlaySound(AudioEvent.MapBuildingDragMove);
    }

    /// <summary>
    /// Marches come and go, and a map that glides on takes the model along. Once it rests, the server is asked about the place: a second
    /// later, since it counts in whole ones.
    /// </summary>
    private void LookAgain()
    {
        const double ServerTick = 1;
        var (isAtRest, refusal) = (m_checkedPos == GetBuildModelPos(), FindRefusal());
        if (isAtRest && refusal == m_refusal)
            return;

        var isToBeAsked = refusal == 0 && !m_drag.IsTouched;
        if (isAtRest && isToBeAsked)
            m_refusal = 0;
        else
            CheckCanBuild(isRelease: false);
        if (isToBeAsked)
            m_question = After(ServerTick, () => CheckCanBuild(isRelease: true));
    }

    private int FindRefusal()
    {
        var pos = GetBuildModelPos();
        return Global<FogSystemMediator>().HasFogAtWorldPos(pos.X, pos.Z) ? FogText
            : Map.HasCollideMapObject() || TerritoryProxy.IsPosInNoBuilding(pos, m_radius, m_mask) ? BlockedText
            : 0;
    }

    /// <summary>Where nothing speaks against the place, the server decides when the model is let go.</summary>
    private void CheckCanBuild(bool isRelease)
    {
        m_question?.Cancel();
        var pos = GetBuildModelPos();
        (m_checkedPos, m_refusal) = (pos, FindRefusal());
        SetCanBuild(m_refusal == 0);
        if (m_refusal == 0)
            m_objection?.End();
        if (!isRelease)
            return;

        if (m_refusal == 0)
            Proxy<AllianceProxy>().SendCheckBuildCanBuilded(m_buildCfg.id, (int)pos.X, (int)pos.Z);
        else
            Refuse(Text(m_refusal));
    }

    private void OnChecked(MsgCL2GSCheckGuildBuildCreateReply reply)
    {
        // It is told here, so that it can be taken back.
        reply.IsHandled = true;

        // The model has been moved on, or somebody has come meanwhile. The next place is asked about anew.
        var pos = GetBuildModelPos();
        if (m_refusal != 0 || !PosHelper.ClientPosToServerV2(new Vector2((int)pos.X, (int)pos.Z)).Equals(reply.Pos))
            return;

        SetCanBuild(reply.ErrorCode == 0);
        if (reply.ErrorCode != 0)
        {
            Refuse(ErrorCodeHelper.TextOf((ErrorCode)reply.ErrorCode));
            return;
        }

        m_objection?.End();
        AudioManager.Instance.PlaySound(AudioEvent.MapBuildingCanBuild);
    }

    private void Refuse(string reason)
    {
        AudioManager.Instance.PlaySound(AudioEvent.MapBuildingCantBuild);
        m_objection?.End();
        m_objection = Tip.CreateTip(reason).Show();
    }

    private void SetCanBuild(bool canBuild)
    {
        m_bIsCanBuild = canBuild;
        m_ghost!.SetAllowed(canBuild);
        PopUp?.SetCanBuild(canBuild);
    }

    private void UpdateRess()
    {
        UI_Model_GuildRes_SubView[] widgets = [view.m_pl_res1, view.m_pl_res2, view.m_pl_res3, view.m_pl_res4, view.m_pl_res5];
        var store = Proxy<AllianceProxy>().Store.GetStoreResInfos();
        foreach (var (currency, widget) in s_currencies.Zip(widgets))
        {
            if (!store.TryGetValue(currency, out var stock))
                continue;

            // The server yields by whole units a second.
            var grown = (ServerNow - (long)stock.LastProduceTime) * ((long)stock.Produce / TimeSpan.SecondsPerHour);
            widget.m_lbl_resnum_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage((long)stock.Value + grown);
        }
    }
}
