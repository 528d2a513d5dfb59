/*
 * Keeps the soldier maps and the garrison up to date from server messages and announces changes
 * with Notify. SetArmsInfo picks the map by the army's state and has it filled, while SetHurtArms
 * merges into the wounded. Garrison changes are compared with the present values first, so a
 * repeated message stays silent. State is written before its notice goes out, because listeners
 * read it back from here.
 */
using Protomsg;

namespace Client;

// Soldiers at home, away and in the hospital, by their ids, and the garrison. The maps that it hands out are its own.
public sealed partial class PlayerProxy
{
    private readonly Dictionary<int, SoldiersInfo> m_inCitySoldiers = [], m_outCitySoldiers = [], m_hurtArms = [];
    private readonly HospitalQueueInfo m_hospitalQueueInfo = new();

    /// <summary>The garrison's heroes; 0 for none.</summary>
    public long MainHeroId { get; set; }

    public long DeputyHeroId { get; set; }

    public long TowerHp { get; set; }

    public Dictionary<int, SoldiersInfo> GetSoldiersInCity() => m_inCitySoldiers;

    public Dictionary<int, SoldiersInfo> GetSoldiersOutCity() => m_outCitySoldiers;

    /// <summary>Replaces one whole group.</summary>
    public void SetArmsInfo(ArmyInfoData? infoData)
    {
        // Without data both groups stay as they are, and no notice goes out.
        if (infoData == null)
            return;

        // Only the expedition state counts as away; all other states fill the home map.
        var isAway = infoData.State == ArmyStateType.KArmyExpedition;
        UpdateSoldiersInfo(isAway ? m_outCitySoldiers : m_inCitySoldiers, infoData);
        // Soldiers who are away change without a notice from here.
        if (!isAway)
            Notify(CmdConstant.InSoldierInfoChange);
    }

    public void UpdateSoldiersInfo(Dictionary<int, SoldiersInfo> infos, ArmyInfoData infoData) =>
        SoldiersInfo.Fill(infos, infoData.ArmyInfo);

    /// <summary>
    /// The wounded and the treatment queue stay, and nobody is notified.
    /// </summary>
    public void ClearAllSoldiers()
    {
        m_inCitySoldiers.Clear();
        m_outCitySoldiers.Clear();
    }

    public HospitalQueueInfo GetTreatmentQueue() => m_hospitalQueueInfo;

    /// <summary>A count that has fallen to 0 stays listed.</summary>
    public Dictionary<int, SoldiersInfo> GetWoundedInfo() => m_hurtArms;

    public void SetHospitalQueue(MsgGS2CLHospitalInfoNotice notice)
    {
        m_hospitalQueueInfo.UpdateData(notice);
        Notify(CmdConstant.treatmentChange);
    }

    /// <summary>Soldiers whom the notice does not name keep their counts.</summary>
    public void SetHurtArms(MsgGS2CLHospitalWaitQueueNotice notice)
    {
        foreach (var army in notice.WaitQueue)
        {
            // A known id is updated within its entry. A new id is added only if SoldierProxy can
            // resolve its type and level; otherwise it is skipped.
            if (m_hurtArms.TryGetValue((int)army.ArmyId, out var known))
                known.UpdateInfo(army);
            else if (Proxy<SoldierProxy>().GetTypeAndLevelByArmyID((int)army.ArmyId, out _, out _))
                m_hurtArms[(int)army.ArmyId] = new SoldiersInfo(army);
        }

        // Sent once after the loop, even if the queue was empty.
        Notify(CmdConstant.SeriousInjuredChange);
    }

    public void SetCityWallHero(MsgGS2CLCityWallHeroNotice notice)
    {
        // The assignment in the argument runs before Notify does, so listeners find the new main
        // hero, but still the old deputy.
        if (notice.MainHeroId != MainHeroId)
            Notify(CmdConstant.MainHeroIdChange, MainHeroId = notice.MainHeroId);
        if (notice.SecondHeroId != DeputyHeroId)
            Notify(CmdConstant.DeputyHeroIdChange, DeputyHeroId = notice.SecondHeroId);
    }

    /// <summary>0 keeps the hero who is there.</summary>
    public void SelectGarrisonHero(long mainHeroId, long deputyHeroId) => Send(new MsgCL2GSSelectGarrisonHeroRequest
    {
        MainHeroId = (uint)(mainHeroId != 0 ? mainHeroId : MainHeroId),
        SecondHeroId = (uint)(deputyHeroId != 0 ? deputyHeroId : DeputyHeroId),
    });

    public void UpdateTowerHP(long guardTowerHp)
    {
        // Repeated hit points would otherwise trigger a notice each time.
        if (guardTowerHp == TowerHp)
            return;

        TowerHp = guardTowerHp;
        Notify(CmdConstant.GuardTowerHpChange);
    }
}
