using Protomsg;

namespace Client;

/// <summary>The timed statuses of the player's city: the shield, war fever and boosts.</summary>
public sealed class CityBuffProxy() : GameProxy(ProxyNAME)
{
    public const string ProxyNAME = "CityManagerProxy";

    /// <summary>The end time of a status that no longer applies.</summary>
    private const long Void = -2;

    private const int CitySeries = 1;
    private const int WarFeverSeries = 2;
    private const int ShieldSeries = 3;
    private const int ShieldStatus = 30101;
    private const int InThousandths = 2;

    /// <summary>In the order of their arrival.</summary>
    public readonly List<StatusInfo> lst_CityBuffs = [];

    /// <summary>The target for which the player has agreed to war fever; 0 for none.</summary>
    public long warfeverTargetId;

    /// <summary>The target for which the player has agreed to drop the shield; 0 for none.</summary>
    public long RemovePeaceTargetId;

    /// <summary>The window's line for moving the city, which is no status.</summary>
    private static readonly NormalStatusDefine s_moveCityRow =
        new() { group_nameid = 181202, group_desid = 181215, group_icon = "item5[item_5_1019]", series = CitySeries };

    private bool m_type1Buff;

    /// <summary>In the order of the tables.</summary>
    internal List<CityBuffGroupData> Groups => field ??= [.. Data.All<NormalStatusSeriesDefine>().SelectMany(GroupsOf)];

    private BoostList Window => field ??= new BoostList(this);

    public override void OnRegister() => Log.Info(" CityManagerProxy register");

    public override void OnRemove() => Log.Info(" CityManagerProxy remove");

    /// <summary>All statuses of the city: one that is not named has ended while the link was lost.</summary>
    public void AddCityBuff(StatusData? data)
    {
        if (data?.Statuses is not { } statuses)
            return;

        foreach (var ended in lst_CityBuffs.Select(status => status.Id).Except(statuses.Select(status => status.Id)).ToList())
            RemoveCityBuff((int)ended);
        foreach (var status in statuses)
            AddCityBuff(status);
    }

    public void AddCityBuff(StatusInfo? status)
    {
        if (status == null)
            return;

        if (lst_CityBuffs.Find(known => known.Id == status.Id) is { } known)
            known.EndTime = status.EndTime;
        else
            lst_CityBuffs.Add(status);
    }

    public void RemoveCityBuff(int id)
    {
        if (lst_CityBuffs.Find(known => known.Id == id) is not { } status)
            return;

        lst_CityBuffs.Remove(status);
        Groups.Find(group => group.StatusInfo == status)?.StatusInfo = null;
        Proxy<PlayerAttributeProxy>().RemoveCityBuf(status);
    }

    /// <summary>Applies the statuses to the attributes and the groups. Of two in one group the later wins.</summary>
    public void UpdateCityBuff()
    {
        m_type1Buff = false;
        foreach (var status in lst_CityBuffs)
        {
            if (RowOf(status) is not { } row)
                continue;

            Proxy<PlayerAttributeProxy>().UpdateCityBuf(status);
            if (GroupOf(row) is not { } group)
                continue;

            if (status.EndTime != Void)
            {
                (group.StatusInfo, group.NormalStatusDefine) = (status, row);
                m_type1Buff = IsBattleBuff(row) ? group.IsActive : m_type1Buff;
            }
            else if (group.StatusInfo == status)
                group.StatusInfo = null;
        }
    }

    /// <summary>War fever, as of the server's last word on statuses.</summary>
    public bool HasType1Buff() => m_type1Buff;

    /// <summary>A city stands under a shield.</summary>
    /// <param name="rid">0 for the player's own.</param>
    public bool HasType2Buff(long rid = 0) => Proxy<CityBuildingProxy>().HasType2Buff(rid == 0 ? Proxy<PlayerProxy>().Rid : rid);

    public bool IsBattleBuff(NormalStatusDefine status) => status.series == WarFeverSeries;

    public bool IsShieldBuff(NormalStatusDefine status) => status.series == ShieldSeries;

    /// <summary>The statuses whose effects are drawn over a city.</summary>
    public List<NormalStatusDefine> GetEffectBuff(long rid) =>
        HasType2Buff(rid) && Data.Find<NormalStatusDefine>(ShieldStatus) is { effect: not "" } shield ? [shield] : [];

    public List<BuffListItemData> GetCityBuffList() =>
        [.. Applying().Select(status => new BuffListItemData { StatusInfo = status, NormalStatusDefine = RowOf(status) })];

    /// <summary>For each attribute the stretches up to the end of each status, by rising time.</summary>
    public Dictionary<PlayerExtendAttribute, List<BuffInfo>> GetBuffInfos()
    {
        var bonuses =
            from status in Applying()
            from bonus in Amount.ParseAll(RowOf(status)?.attr)
            orderby status.EndTime
            let value = Data.Find<BuffTypeDefine>(bonus.Id)?.number_percent == InThousandths ? bonus.Count / 1000f : bonus.Count
            group new BuffInfo(status.EndTime, value) by (PlayerExtendAttribute)bonus.Id;
        return bonuses.ToDictionary(own => own.Key, own => own.Select(stretch => Summed(own, stretch.EndTime)).ToList());

        static BuffInfo Summed(IEnumerable<BuffInfo> all, long until) =>
            new(until, all.Where(one => one.EndTime >= until).Sum(one => one.Value));
    }

    // Moving the city: Departure
    /// <inheritdoc cref="Departure.IsPossible"/>
    public bool CheckMoveCity(bool showTip) => Departure.IsPossible(showTip);
    /// <inheritdoc cref="Departure.Begin"/>
    public void SendMoveCity(Vector3 target = default, int moveType = 0, Action? opened = null) =>
        Departure.Begin(target, moveType, opened);

    // The window of boosts: BoostList
    /// <inheritdoc cref="BoostList.Lines"/>
    public List<CityBuffItemData> GetScrollItemList() => Window.Lines();
    /// <inheritdoc cref="BoostList.StatusesIn"/>
    public List<NormalStatusDefine> GetScrollItem1List(int group) => BoostList.StatusesIn(group);
    public List<BattleBuff> GetScrollItem2List() => BoostList.WarFevers();
    public string GetWarFrenzyDesc() => BoostList.DescribeWarFever();
    /// <inheritdoc cref="BoostList.WarFeverTime"/>
    public string GetBattleBuffTime() => BoostList.WarFeverTime();
    /// <inheritdoc cref="BoostList.WarFeverDamage"/>
    public string GetBattleBuffDamage() => BoostList.WarFeverDamage();
    /// <inheritdoc cref="BoostList.HasRival"/>
    public bool HasseriesBuff(CityBuffGroupData group, out string tip) => Window.HasRival(group, out tip);
    /// <inheritdoc cref="BoostList.UseItem"/>
    public void SendUseItem(int statusId, int itemId, Action? callback = null) => Window.UseItem(statusId, itemId, callback);
    /// <inheritdoc cref="BoostList.UseUnlessAtWar"/>
    public void OkBlueCallBack(NormalStatusDefine status, int itemId, Action? callback = null) =>
        Window.UseUnlessAtWar(status, itemId, callback);

    internal CityBuffGroupData? GroupOf(NormalStatusDefine row) =>
        row.group == 0 ? null : Groups.Find(group => group.NormalStatusDefine.group == row.group);

    /// <summary>A march or scout has left for a target.</summary>
    public void SendWarFever(long targetId)
    {
        if (Agreed(ref warfeverTargetId, targetId) && !HasType1Buff())
            Send(new MsgCL2GSStartWarManiaRequest());
    }

    /// <inheritdoc cref="SendWarFever"/>
    public void SendRemovePeaceShield(long targetId)
    {
        if (Agreed(ref RemovePeaceTargetId, targetId) && HasType2Buff())
            Send(new MsgCL2GSRemovePeaceShieldRequest());
    }

    private static NormalStatusDefine? RowOf(StatusInfo status) => Data.Find<NormalStatusDefine>((int)status.Id);

    private static IEnumerable<CityBuffGroupData> GroupsOf(NormalStatusSeriesDefine series)
    {
        var rows = Data.All<NormalStatusDefine>().Where(row => row.series == series.ID).DistinctBy(row => row.group);
        return (series.ID == CitySeries ? rows.DefaultIfEmpty(s_moveCityRow) : rows).Select(row => new CityBuffGroupData(row, series));
    }

    /// <summary>An agreement holds for the next departure only.</summary>
    private static bool Agreed(ref long agreedTarget, long targetId)
    {
        var holds = targetId != 0 && targetId == agreedTarget;
        agreedTarget = 0;
        return holds;
    }

    private IEnumerable<StatusInfo> Applying() => lst_CityBuffs.Where(status => status.EndTime != Void);
}
