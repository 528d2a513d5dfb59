/*
 * Keeps the player's choice among the waiting wounded and turns it into a price, a set of buttons
 * and a request. m_selectList runs parallel to m_soldierList, so one index means the same row in
 * both. DataProcess2 and KeepChoice rebuild the choice, NumChangeCallback edits one row, and each
 * of them ends in RefreshCosts.
 */
namespace Client;

// The wounded who wait: which of them are chosen, and what healing them takes.
public sealed partial class HospitalMediator
{
    /// <summary>The chosen count of each row.</summary>
    private List<Amount> m_selectList = [];

    /// <summary>
    /// The "is var" pattern matches any value and only names the proxy, so the default branch is
    /// not reached. The bonuses are read afresh at each use.
    /// </summary>
    private static HealingRules Rules => Proxy<PlayerAttributeProxy>() is var bonuses
        ? new(Data, bonuses.GetCityAttribute(HealingRules.DiscountBonus).value, bonuses.GetCityAttribute(HealingRules.SpeedBonus).value)
        : default;

    private static bool IsCityInBattle => Proxy<CityBuildingProxy>().GetCastleDataByRid(Proxy<PlayerProxy>().Rid)?.IsBattle == true;

    private IEnumerable<Amount> Wounded => m_soldierList.Select(kind => new Amount(kind.id, kind.num));

    /// <summary>
    /// Rows with a count of 0 are left out. ToDictionary throws on a repeated id, so the chosen
    /// rows must have distinct ids.
    /// </summary>
    private Dictionary<int, SoldiersInfo> Chosen =>
        m_selectList.Where(kind => kind.Count > 0).ToDictionary(kind => kind.Id, kind => new SoldiersInfo(kind.Id, kind.Count));

    private Order Healing => Rules.Heal(m_selectList);

    /// <summary>Chooses as many as the player can pay for, from the highest rank.</summary>
    private void DataProcess2()
    {
        m_selectList = Rules.Affordable(Wounded, Orders.Stock);
        RefreshContent(rewind: true);
    }

    /// <summary>Those whom a fight has just added are not chosen.</summary>
    private void KeepChoice()
    {
        var chosen = Chosen;
        // With 30 chosen, a kind that grows to 80 keeps 30 and one that shrinks to 20 drops to 20;
        // a kind not chosen before gets 0.
        m_selectList = [.. Wounded.Select(kind => kind with { Count = Math.Min(kind.Count, chosen.GetValueOrDefault(kind.Id)?.num ?? 0) })];
        RefreshContent(rewind: false);
    }

    private void RefreshContent(bool rewind)
    {
        view.m_sv_armyList_ListView.Fill<UI_Item_HospitalArmyCount_SubView>(m_soldierList.Count, ListViewItemByIndex, rewind);
        RefreshCosts();
    }

    private void ListViewItemByIndex(UI_Item_HospitalArmyCount_SubView row, int index)
    {
        // m_selectList is read only in the Wound status; the other branch needs the plan in
        // m_progress and checks the index first.
        if (m_showStatus == EnumHospitalStatus.Wound)
            row.ShowWounded(m_soldierList[index], m_selectList[index].Count, count => NumChangeCallback(count, index));
        else if (m_progress != null && index < m_soldierList.Count)
            row.ShowHealing(m_soldierList[index], m_progress.Healed(index, Elapsed), isCurrent: index == m_progress.CurrentRow(Elapsed));
    }

    private void NumChangeCallback(int count, int index)
    {
        m_selectList[index] = m_selectList[index] with { Count = count };
        RefreshCosts();
    }

    private void RefreshCosts()
    {
        if (m_showStatus != EnumHospitalStatus.Wound)
            return;

        var order = Healing;
        order.Show(EnumSpeedUpType.heal, view.m_UI_Model_ResCost, view.m_UI_Model_blue, view.m_UI_Model_yellow);
        RefreshMaxButton(isShowMaxBtn: order.Seconds == 0);
    }

    /// <summary>Nobody is healed while the city is in a battle.</summary>
    private void RefreshMaxButton(bool isShowMaxBtn)
    {
        view.m_lbl_cantCure_LanguageText.SetVisible(IsCityInBattle);
        view.m_UI_Model_max.SetVisible(!IsCityInBattle && isShowMaxBtn);
        view.m_UI_Model_blue.SetVisible(!IsCityInBattle && !isShowMaxBtn);
        view.m_UI_Model_yellow.SetVisible(!IsCityInBattle && !isShowMaxBtn);
    }

    private void OnMax()
    {
        DataProcess2();
        // When nothing could be chosen, the price of healing all the wounded goes to
        // Orders.IsShortOf.
        if (Chosen.Count == 0)
            Orders.IsShortOf(Rules.Heal(Wounded).Cost);
    }

    private void OnTreatment()
    {
        if (IsWaiting || view.info?.IsClosing == true || Orders.IsShortOf(Healing.Cost))
            return;

        AudioManager.Instance.PlaySound(AudioEvent.Treatment);
        Hospital.Treament(Chosen, immediately: false);
        Close();
    }
}
