namespace Client;

/// <summary>The choice of a civilisation: a new player's first, which creates the role, or a later change.</summary>
public sealed partial class CreateCharMediator(SceneObject go) : WindowMediator<CreateCharView>(go)
{
    public const string NameMediator = nameof(CreateCharMediator);

    private const int OpenedOperation = 1;
    private const double SpinnerDelay = 0.2;

    private OpenType m_kOpenType;
    private List<ChooseInfluenceDefine> m_civilizationTable = [];
    private ChooseInfluenceDefine? m_civilizationSelected;
    private bool m_isConfirmed;

    public enum OpenType
    {
        CreateRole,
        ChangeCivilization,
    }

    private bool IsCreating => m_kOpenType == OpenType.CreateRole;

    public override void WinFocus() => Track(EnumEventTracking.CreatingCharacter);

    /// <summary>Behind a new player's choice there is nothing to go back to.</summary>
    public override bool onMenuBackCallback() => IsCreating;

    public override void WinClose()
    {
        if (!IsCreating)
            AudioManager.Instance.PlayEnvironmentBgm();
        AudioManager.Instance.PlaySound(AudioEvent.ExitWujiang);
    }

    /// <summary>The rows that are shown, the locked ones last, and otherwise in the order of the table.</summary>
    internal static List<ChooseInfluenceDefine> Listed(IEnumerable<ChooseInfluenceDefine> rows) =>
        [.. rows.Where(row => row.ifShow != 0).OrderBy(row => row.ifShow).ThenBy(row => row.ifLock)];

    protected override void Listen()
    {
        On(CmdConstant.SwitchMainCityFinished, UI.s_CreateCharacter.Close);
        OnRaw(CmdConstant.ChangeCivilizationCmd, ShowRefusedChange);
    }

    protected override void InitData()
    {
        m_civilizationTable = Listed(CoreUtils.dataService.QueryRecords<ChooseInfluenceDefine>());
        m_kOpenType = view.data is 1 or OpenType.ChangeCivilization ? OpenType.ChangeCivilization : OpenType.CreateRole;
    }

    protected override void BindUIData()
    {
        view.m_pl_heroOffset_SkeletonGraphic.SetVisible(false);
        view.m_pl_welcome.SetVisible(IsCreating);
        view.m_pl_charChoose_Animator.SetVisible(!IsCreating);
        view.m_UI_btn_ok.SetVisible(IsCreating);
        view.m_UI_btn_ok.ShowLineTwo(false);
        view.m_UI_change.SetVisible(!IsCreating);
        view.m_img_changeTip_PolygonImage.SetVisible(!IsCreating);
        view.m_UI_Model_Interface.SetVisible(!IsCreating);
        view.m_img_charCountryFlag_PolygonImage.SetVisible(IsCreating);
        if (IsCreating)
        {
            SendClick(OpenedOperation);
            PreloadHeroes(0);
        }
        else
        {
            MoveFlagsAside(seconds: 0);
        }

        ClientUtils.PreLoadRes(view.gameObject, view.m_sv_list_country_ListView.ItemPrefabDataList, FillFlags);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_btn_ok.OnClick(Confirm);
        view.m_UI_change.OnClick(AskForChange);
        view.m_btn_proto.OnClick(() => HotfixUtil.OpenUrl(StandInUrls.Page(LocalPages.Privacy), Text(1950004)));
        view.m_UI_Model_Interface.m_btn_back_GameButton.OnClick(LeaveChange);
        view.m_CreateCharView_Animator.SetInteger("action", (int)m_kOpenType);
        if (!IsCreating)
            return;

        if (view.m_CreateCharView_Animator.Clips?.Clips is [var opening, ..])
            After(opening.Length + GuideDelay, ShowGuide);
        AudioManager.Instance.PlaySound(AudioEvent.UIWelcomDaybgm);
    }

    private static void LeaveChange() => CoreUtils.uiManager.CloseUI(UI.s_PlayerChangeCivilization, true, true);

    /// <summary>Told of the opened window, and of each flag that a new player taps.</summary>
    static partial void SendClick(int operation);

    private void Track(EnumEventTracking kind) => Notify(CmdConstant.EventTracking, new EventTrackingData(kind));

    /// <summary>From here on the login is in charge: it tells of every failure, and the main screen takes this one's place.</summary>
    private void Confirm()
    {
        // While the page is being turned, the flag that was tapped is not the selected one yet.
        if (m_isConfirmed || IsTurningPage || m_civilizationSelected == null)
            return;

        m_isConfirmed = true;
        view.m_UI_btn_ok.Enable(false);
        After(SpinnerDelay, () => view.m_UI_Common_Spin.SetVisible(true));
        Proxy<PlayerProxy>().CreateCountry(m_civilizationSelected);
    }

    private static void ShowRefusedChange(Notification notification)
    {
        const int TroopsBusyText = 130403;
        if (notification.Body is true)
            Tip.CreateTip(TroopsBusyText, Tip.TipStyle.Middle).Show();
    }
}
