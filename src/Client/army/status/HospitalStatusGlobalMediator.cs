/*
 * Gives the hospitals their bubbles and effects from one healing status that they share, and
 * announces when healing ends and when the healed are collected. UpdateStatus runs on the notices
 * in Listen and at the end of a countdown, and m_hospitalHuds fills its bubbles through
 * RefreshTreatmentStatus. For collecting, NoteHealed saves the number and the heads while they can
 * still be read, and OnCollected uses them up when the reply succeeds.
 */
using Protomsg;

namespace Client;

/// <summary>Shows over every hospital that wounded wait, are being healed, or can be collected.</summary>
public sealed class HospitalStatusGlobalMediator : GameMediator
{
    private const int CollectedText = 181101, DoneText = 181102, HealingText = 181109;

    private readonly BuildingBubbles<UI_Pop_TreatmentOnBuildingView> m_hospitalHuds;
    private readonly BuildingEffects m_effects = new(RS.HospitalTreatmentEffect);
    private readonly RequestLock m_lock = new();

    /// <summary>Those whose healing has been seen running, and is not announced yet.</summary>
    private long m_treatmentNum;

    /// <summary>
    /// Those whom the running request collects, and the heads that fly if it succeeds. Their queue is empty and their bubbles are closing
    /// by then.
    /// </summary>
    private long m_collectedNum;

    private List<PolygonImage> m_collectedHeads = [];

    public HospitalStatusGlobalMediator() =>
        m_hospitalHuds = new(UI_Pop_TreatmentOnBuildingView.VIEW_NAME, Vector2.Zero, RefreshTreatmentStatus);

    private static HospitalProxy Hospital => Proxy<HospitalProxy>();

    public void OnClickGet()
    {
        // If Send returns false there is neither a sound nor a new note, so what was noted before
        // stays as it is.
        if (!m_lock.Send<MsgGS2CLHospitalAwardTreatmentReply>(Hospital.AwardTreatment))
            return;

        AudioManager.Instance.PlaySound(AudioEvent.UIGetSoldiersCommon);
        NoteHealed();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        m_lock.Release();
    }

    protected override void Listen()
    {
        On(
            [
                CmdConstant.treatmentChange, CmdConstant.CityBuildingDone, CmdConstant.HospitalTreatmentStatus,
                CmdConstant.SeriousInjuredChange, CmdConstant.CityBuildinginfoChange, CmdConstant.CityBuildingLevelUP,
            ],
            UpdateStatus);
        On(CmdConstant.AwardTreatment, NoteHealed);
        // Heard as a message and not through a callback of Send, so a reply counts whoever has
        // sent the request, as long as NoteHealed has run before it.
        On<MsgGS2CLHospitalAwardTreatmentReply>(OnCollected);
    }

    private static void OnClickWound(long index) => UI.s_hospitalInfo.Show(index);

    private void UpdateStatus()
    {
        var (city, status) = (Proxy<CityBuildingProxy>(), Hospital.GetHospitalStatus());
        // Must come before m_treatmentNum is set anew below. If 500 were being healed, the first
        // pass that finds them finished tells 500 and sets the number to 0, so later passes are
        // silent. A start with healing already finished finds 0 and says nothing.
        if (status == EnumHospitalStatus.Finished && m_treatmentNum > 0)
            Tip.CreateTip(DoneText, ClientUtils.FormatComma(m_treatmentNum)).Show();

        var isHealing = status == EnumHospitalStatus.Treatment;
        // Set before the bubbles, because RefreshTreatmentStatus puts this number into the healing
        // text.
        m_treatmentNum = isHealing ? Hospital.GetTreatmentData().Sum(kind => kind.num) : 0;
        foreach (var index in city.GetAllBuildingInfoByType(EnumCityBuildingType.Hospital).Select(hospital => hospital.buildingIndex))
        {
            // A hospital under upgrade shows neither effect nor bubble, whatever the common status
            // is.
            var isOpen = !city.IsUpgrading(index);
            m_effects.Set(index, isOpen && isHealing);
            m_hospitalHuds.Set(index, isOpen && status != EnumHospitalStatus.None, isHealing ? HUDLayer.city_low : HUDLayer.city_top);
        }
    }

    /// <summary>
    /// The status picks one of three panes; with None all three are hidden and nothing is bound.
    /// </summary>
    private void RefreshTreatmentStatus(UI_Pop_TreatmentOnBuildingView bubble, long index)
    {
        var (status, queue) = (Hospital.GetHospitalStatus(), Proxy<PlayerProxy>().GetTreatmentQueue());
        bubble.m_pl_wound.SetVisible(status == EnumHospitalStatus.Wound);
        bubble.m_pl_treatment.SetVisible(status == EnumHospitalStatus.Treatment);
        bubble.m_pl_get.SetVisible(status == EnumHospitalStatus.Finished);
        switch (status)
        {
            case EnumHospitalStatus.Wound:
                ClientUtils.LoadSprite(bubble.m_img_civilization_PolygonImage, RS.HospitalMark[HospitalProxy.Mark]);
                bubble.m_btn_wound_GameButton.OnClick(() => OnClickWound(index));
                break;
            case EnumHospitalStatus.Treatment:
                bubble.m_lbl_desc_LanguageText.Set(HealingText, ClientUtils.FormatComma(m_treatmentNum));
                // Each healing bubble registers its own slider, so with three hospitals
                // UpdateStatus is called three times at the end. The tip still comes once, as the
                // first pass that tells it clears m_treatmentNum.
                CityHudCountDownManager.Instance.AddQueue(
                    bubble.m_lbl_desc_LanguageText, bubble.m_lbl_time_LanguageText, bubble.m_pb_rogressBar_GameSlider,
                    EnumQueueType.Treatmenting, index, queue.firstEndTime, queue.endTime, queue.startTime, _ => UpdateStatus());
                break;
            case EnumHospitalStatus.Finished:
                // DistinctBy keeps the first row it meets of each type, so the head that stands
                // for a type depends on the order of GetTreatmentData.
                var bestOfEachType = Hospital.GetTreatmentData().DistinctBy(kind => kind.type);
                bubble.m_UI_Model_TreatmentHeadAlign.RefreshHead([.. bestOfEachType.Select(kind => Data.Get<TroopDefine>(kind.id))]);
                bubble.m_btn_get_GameButton.OnClick(OnClickGet);
                Notify(CmdConstant.HospitalCanGetReward);
                break;
        }
    }

    private void NoteHealed()
    {
        m_collectedNum = Hospital.GetTreatmentData().Sum(kind => kind.num);
        // Copied into a list at once. A lazy query would run only at the reply and look through
        // the bubbles that are left by then.
        m_collectedHeads = [.. m_hospitalHuds.Views.SelectMany(bubble => bubble.m_UI_Model_TreatmentHeadAlign.Heads)];
    }

    private void OnCollected(MsgGS2CLHospitalAwardTreatmentReply reply)
    {
        // Zero means that nothing was noted or that it has been told already; clearing the number
        // below keeps a second reply from repeating the tip.
        if (reply.ErrorCode != 0 || m_collectedNum == 0)
            return;

        Tip.CreateTip(CollectedText, ClientUtils.FormatComma(m_collectedNum)).Show();
        m_collectedNum = 0;
        OnPowerUpdateShow();
    }

    private void OnPowerUpdateShow()
    {
        // The noted heads may have been destroyed with their bubbles since, and those are passed
        // over.
        foreach (var head in m_collectedHeads.Where(head => head.Object.Exists()))
            Orders.FlyToPower(head);
    }
}
