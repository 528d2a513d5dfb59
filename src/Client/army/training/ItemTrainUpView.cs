namespace Client;

/// <summary>The panel in which soldiers of a lower rank are promoted to the highest.</summary>
public partial class ItemTrainUpView
{
    private TroopDefine m_from = null!, m_to = null!;

    public int Count => m_UI_Model_UpResCost.Count;

    public Order Order => OrderOf(Count);

    public Order OrderOf(int count) => TrainingRules.Promote(m_from, m_to, count, BarracksRoster.SpeedBonus);

    /// <summary>The count of the last showing stays if it is still possible.</summary>
    public void ShowUpView(TroopDefine from, TroopDefine to, int most)
    {
        (m_from, m_to) = (from, to);
        m_headBefore.Show(from);
        m_headAfter.Show(to);
        m_UI_Model_UpResCost.UpdateMinMax(1, most);
        m_UI_Model_UpResCost.SetInputVal(Count == 0 ? most : Math.Min(Count, most));
    }

    public void RefreshUpRes() =>
        Order.Show(EnumSpeedUpType.train, m_UI_Model_UpResCost.m_UI_Model_ResCost, m_UI_btn_Uptrain, m_UI_btn_Upcomplete);

    protected override void BindEvent() => m_UI_Model_UpResCost.Init(RefreshUpRes);
}
