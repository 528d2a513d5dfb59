using Protomsg;

namespace Client;

/// <summary>The timed statuses of the player's city: the shield, war fever and boosts.</summary>
public sealed partial class CityBuffProxy() : GameProxy(ProxyNAME)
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

    private bool m_type1Buff;

    /// <summary>In the order of the tables.</summary>
    private List<CityBuffGroupData> Groups => field ??= [.. Data.All<NormalStatusSeriesDefine>().SelectMany(GroupsOf)];

    public override void OnRegister() => CoreUtils.logService.Info(" CityManagerProxy register");

    public override void OnRemove() => CoreUtils.logService.Info(" CityManagerProxy remove");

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

    private static NormalStatusDefine? RowOf(StatusInfo status) => Data.Find<NormalStatusDefine>((int)status.Id);

    private static IEnumerable<CityBuffGroupData> GroupsOf(NormalStatusSeriesDefine series)
    {
        var rows = Data.All<NormalStatusDefine>().Where(row => row.series == series.ID).DistinctBy(row => row.group);
        return (series.ID == CitySeries ? rows.DefaultIfEmpty(s_moveCityRow) : rows).Select(row => new CityBuffGroupData(row, series));
    }

    private IEnumerable<StatusInfo> Applying() => lst_CityBuffs.Where(status => status.EndTime != Void);

    private CityBuffGroupData? GroupOf(NormalStatusDefine row) =>
        row.group == 0 ? null : Groups.Find(group => group.NormalStatusDefine.group == row.group);
}
