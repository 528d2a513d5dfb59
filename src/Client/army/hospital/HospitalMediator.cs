using Protomsg;

namespace Client;

/// <summary>The window of the hospitals: empty, with the wounded to choose from, or with those who are being healed.</summary>
public sealed partial class HospitalMediator(SceneObject go) : WindowMediator<HospitalView>(go)
{
    private const int HealedText = 181101, BedsText = 181104, WoundedTitleText = 181107, HealingTitleText = 181108;

    private EnumHospitalStatus m_showStatus;

    /// <summary>The rows, from the highest rank.</summary>
    private List<SoldiersInfo> m_soldierList = [];

    private static HospitalProxy Hospital => Proxy<HospitalProxy>();

    public override bool onMenuBackCallback()
    {
        if (!view.m_pl_explain.Object.Active)
            return false;

        ShowExplanation(false);
        return true;
    }

    protected override void Listen()
    {
        On([CmdConstant.treatmentChange, CmdConstant.SeriousInjuredChange], TreatmentQueueChange);
        On([CmdConstant.UpdateCurrency, CmdConstant.CityBattleStatusChange], RefreshCosts);
        On(CmdConstant.AddResWinClose, () =>
        {
            if (m_showStatus == EnumHospitalStatus.Wound && Chosen.Count == 0)
                DataProcess2();
        });
    }

    protected override void BindUIData() => Refresh();

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window.setCloseHandle(Close);
        view.m_UI_Model_Window.setBackHandle(() => ShowExplanation(false));
        view.m_btn_countInfo_GameButton.OnClick(() => ShowExplanation(true));
        view.m_UI_Model_max.OnClick(OnMax);
        view.m_UI_Model_blue.OnClick(OnTreatment);
        view.m_UI_Model_speedUp.OnClick(() => WorkplaceSpeedUp.Open(EnumCityBuildingType.Hospital));
        view.m_UI_Model_yellow.OnClick(OnNowTreatment);
    }

    /// <summary>The reply of a request redraws the window itself, and a closing window keeps its face.</summary>
    private void TreatmentQueueChange()
    {
        if (!IsWaiting && view.info?.IsClosing != true)
            Refresh(keepsChoice: m_showStatus == EnumHospitalStatus.Wound);
    }

    private void DataProcess()
    {
        m_showStatus = Hospital.GetHospitalStatus();
        m_soldierList = m_showStatus >= EnumHospitalStatus.Treatment ? Hospital.GetTreatmentData() : Hospital.GetWoundedData();
    }

    private void Refresh(bool keepsChoice = false)
    {
        DataProcess();
        var (isEmpty, isWound) = (m_showStatus == EnumHospitalStatus.None, m_showStatus == EnumHospitalStatus.Wound);
        var isHealing = !isEmpty && !isWound;

        ClientUtils.LoadSprite(view.m_img_img_PolygonImage, RS.HospitalMarkFrame[HospitalProxy.Mark]);
        view.m_lbl_countTotal_LanguageText.Set(BedsText, ClientUtils.FormatComma(Hospital.GetWoundedData2().Sum(kind => kind.num)),
            ClientUtils.FormatComma(Hospital.GetHospitalCapacity()));
        view.m_img_manNone_PolygonImage.SetVisible(isEmpty);
        view.m_img_manFull_PolygonImage.SetVisible(!isEmpty);
        view.m_pl_hostipalEmpty_PolygonImage.SetVisible(isEmpty);
        view.m_pl_notlEmpty.SetVisible(!isEmpty);
        view.m_pl_bg_effect.SetVisible(isHealing);
        view.m_pl_res.SetVisible(isWound);
        view.m_pl_timebar.SetVisible(isHealing);
        view.m_lbl_title2_LanguageText.Set(isWound ? WoundedTitleText : HealingTitleText);
        CityHudCountDownManager.Instance.RemoveUiQueue(view.m_sd_count_GameSlider);
        if (isWound && keepsChoice)
            KeepChoice();
        else if (isWound)
            DataProcess2();
        else if (isHealing)
            ShowHealing();
    }

    private void ShowExplanation(bool isShown)
    {
        view.m_pl_explain.SetVisible(isShown);
        view.m_UI_Model_Window.m_btn_back_GameButton.SetVisible(isShown);
        view.m_pl_right_content_ArabLayoutCompment.SetVisible(!isShown);
        view.m_pl_count.SetVisible(!isShown);
    }

    private void OnNowTreatment()
    {
        if (IsWaiting)
            return;

        if (m_showStatus == EnumHospitalStatus.Wound && Chosen is var chosen)
        {
            GemSpending.Ask(Healing.Gems(EnumSpeedUpType.heal), () => Request<MsgGS2CLHospitalTreatmentReply>(
                () => Hospital.Treament(chosen, immediately: true),
                reply => ImmediatelyCompletedProcess(reply.ErrorCode, [.. chosen.Values])));
            return;
        }

        var patients = m_soldierList;
        GemSpending.Ask(PriceOfRest, () => Request<MsgGS2CLHospitalFinishAtOnceReply>(
            Hospital.TreamtSpeedUpImmediately, reply => ImmediatelyCompletedProcess(reply.ErrorCode, patients)));
    }

    /// <summary>The hospital's message handler shows a refusal.</summary>
    private void ImmediatelyCompletedProcess(int errorCode, List<SoldiersInfo> healed)
    {
        Refresh();
        if (errorCode != 0)
            return;

        Tip.CreateTip(HealedText, ClientUtils.FormatComma(healed.Sum(kind => kind.num))).Show();
        healed.ForEach(kind => Orders.OnPowerUpShow(kind.id, view.m_UI_Model_yellow));
    }
}
