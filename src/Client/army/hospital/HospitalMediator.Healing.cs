namespace Client;

// A running healing: its countdown, and rows that fill one after another.
public sealed partial class HospitalMediator
{
    private HealingProgress? m_progress;

    private static HospitalQueueInfo Queue => Proxy<PlayerProxy>().GetTreatmentQueue();

    /// <summary>With the time that speed-ups have saved.</summary>
    private static long Elapsed => Math.Max(0, ServerNow + Queue.firstEndTime - Queue.startTime - Queue.endTime);

    private static long PriceOfRest => Orders.GemsUntil(Queue.endTime, EnumSpeedUpType.heal);

    private void DataProcess3()
    {
        var rows = m_soldierList.ConvertAll(kind =>
            new HealingProgress.Row(kind.level, kind.num, Data.Get<TroopDefine>(kind.id).treatment_time_cost));
        m_progress = new HealingProgress(rows, Queue.firstEndTime - Queue.startTime);
    }

    private void ShowHealing()
    {
        DataProcess3();
        view.m_UI_Model_yellow.SetVisible(true);
        UpdateCountDown();
        CityHudCountDownManager.Instance.AddUiQueue(
            null, view.m_lbl_countdown_LanguageText, view.m_sd_count_GameSlider, EnumQueueType.Treatmenting, OpenData(0L),
            Queue.firstEndTime, Queue.endTime, Queue.startTime, UpdateCountDown, _ => TimeEndCallback());
        if (m_showStatus == EnumHospitalStatus.Finished)
            TimeEndCallback();
    }

    private void UpdateCountDown()
    {
        view.m_UI_Model_yellow.ShowGems(PriceOfRest);
        UpdateTreatmentData();
    }

    private void UpdateTreatmentData() =>
        view.m_sv_armyList_ListView.Fill<UI_Item_HospitalArmyCount_SubView>(m_soldierList.Count, ListViewItemByIndex);

    /// <summary>The full rows are seen for a moment; the healed are collected at the building.</summary>
    private void TimeEndCallback() => After(0.2, Close);
}
