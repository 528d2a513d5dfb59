using Protomsg;

namespace Client;

/// <summary>The player's soldiers at home, away and in the hospital, by their ids. The maps that it hands out are its own.</summary>
internal sealed class SoldierStocks
{
    public Dictionary<int, SoldiersInfo> AtHome { get; } = [];

    public Dictionary<int, SoldiersInfo> Away { get; } = [];

    /// <summary>A count that has fallen to 0 stays listed.</summary>
    public Dictionary<int, SoldiersInfo> Wounded { get; } = [];

    public HospitalQueueInfo Treatment { get; } = new();

    /// <summary>Replaces one whole group.</summary>
    public void Take(ArmyInfoData? info)
    {
        if (info == null)
            return;

        var isAway = info.State == ArmyStateType.KArmyExpedition;
        SoldiersInfo.Fill(isAway ? Away : AtHome, info.ArmyInfo);
        if (!isAway)
            Notify(CmdConstant.InSoldierInfoChange);
    }

    public void Clear()
    {
        AtHome.Clear();
        Away.Clear();
    }

    public void Take(MsgGS2CLHospitalInfoNotice notice)
    {
        Treatment.UpdateData(notice);
        Notify(CmdConstant.treatmentChange);
    }

    /// <summary>Soldiers whom the notice does not name keep their counts.</summary>
    public void Take(MsgGS2CLHospitalWaitQueueNotice notice)
    {
        foreach (var army in notice.WaitQueue)
        {
            if (Wounded.TryGetValue((int)army.ArmyId, out var known))
                known.UpdateInfo(army);
            else if (Proxy<SoldierProxy>().GetTypeAndLevelByArmyID((int)army.ArmyId, out _, out _))
                Wounded[(int)army.ArmyId] = new SoldiersInfo(army);
        }

        Notify(CmdConstant.SeriousInjuredChange);
    }
}
