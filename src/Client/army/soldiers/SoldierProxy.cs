namespace Client;

/// <summary>The kinds of soldiers that the player's civilisation has, and the sums of those who serve.</summary>
public sealed class SoldierProxy : GameProxy
{
    public const string ProxyNAME = nameof(SoldierProxy);

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    /// <summary>Those who are being promoted count as what they become.</summary>
    private static IEnumerable<SoldiersInfo> Promoting => Player.GetTrainQueue().Values
        .Where(work => work is { EndTime: >= 1, Count: not 0, OldArmyId: not 0 })
        .Select(work => new SoldiersInfo((int)work.ArmyId, (long)work.Count));

    public static string GetArmyHeadIcon(int id) => InOwnColours(Data.Find<TroopDefine>(id)?.icon ?? "");

    public static string GetArmyHeadIcon(TroopDefine row) => InOwnColours(row.icon);

    public static string GetArmyPicture(TroopDefine row) => InOwnColours(row.armsShow);

    /// <summary>An ordinary soldier's picture, whose name ends in his rank, in the player's livery. Others stay.</summary>
    public static string InOwnColours(string sprite) =>
        sprite is [.., '_', >= '1' and <= '5', ']'] && sprite.StartsWith("troops_", StringComparison.Ordinal)
            ? OfOwnCivilisation(sprite)
            : sprite;

    /// <summary>The player's own of the pictures that there are for each civilisation.</summary>
    public static string OfOwnCivilisation(string sprite) =>
        Data.Find<ChooseInfluenceDefine>(FindProxy<PlayerProxy>()?.Country ?? 0) is { } civilisation
            ? $"{sprite[..^1]}_{civilisation.id}]"
            : sprite;

    public static int GetSkillIndex(TroopDefine row, int slot) => slot switch { 0 => row.skill1, 1 => row.skill2, 2 => row.skill3, _ => 0 };

    /// <summary>
    /// For an attack by type, for gathering with the siege engines first, each from the highest rank. Others keep their order.
    /// </summary>
    public static void SortSoldierDataByAttackType(List<SoldiersData> rows, TroopAttackType attackType)
    {
        if (attackType is not (TroopAttackType.Attack or TroopAttackType.Collect))
            return;

        var first = attackType == TroopAttackType.Collect ? (int)Protomsg.EnumSoldierType.KSoldierTypeSiegeEngines : 0;
        var sorted = rows.OrderBy(row => row.ArmysCfg!.type == first ? 0 : row.ArmysCfg.type)
            .ThenByDescending(row => row.ArmysCfg!.rank).ToArray();
        rows.Clear();
        rows.AddRange(sorted);
    }

    public static List<SoldiersData> ConvertSoldierData(Dictionary<int, int> soldiers) =>
        [.. soldiers.Select(entry =>
            new SoldiersData { Id = entry.Key, Number = entry.Value, ArmysCfg = Data.Find<TroopDefine>(entry.Key) })];

    /// <summary>The standard kind of a type and rank.</summary>
    public int GetId(int type, int level)
    {
        if (level is < 1 or > SoldierRules.Ranks)
            Log.Error($"士兵等级异常：{level} type:{type}");
        return SoldierRules.StandardId(type, level);
    }

    /// <summary>The kind that the player trains for a type and rank.</summary>
    public int GetTemplateId(int type, int level) =>
        level is < 1 or > SoldierRules.Ranks ? GetId(type, level) : SoldierRules.IdFor(Data, Player.Country, type, level);

    public bool IsUnlock(TroopDefine row) => row.client_class_unlock < 1 || Player.IsTechnologyUnlock(row.client_class_unlock);

    /// <summary>Whether a kind is another civilisation's special one.</summary>
    public bool IsDelSpecialArmy(int soldierId) =>
        Data.All<ChooseInfluenceDefine>().Any(row => row.id != Player.Country && row.featureArms.Contains(soldierId));

    public bool GetTypeAndLevelByArmyID(int id, out int type, out int level)
    {
        var row = Data.Find<TroopDefine>(id);
        (type, level) = (row?.type ?? 0, row?.rank ?? 0);
        if (row == null)
            Log.Error($"ArmsDefine表获取错误！ ID:{id}");
        return row != null;
    }

    /// <summary>The counts in the city, by rank.</summary>
    public Dictionary<long, long> GetInSoldierByType(int type) => ByRank(Player.GetSoldiersInCity().Values, type);

    public Dictionary<long, long> GetOutSoldierByType(int type) => ByRank(Player.GetSoldiersOutCity().Values, type);

    public Dictionary<long, long> GetAllSoldierByType(int type) =>
        ByRank([.. Player.GetSoldiersInCity().Values, .. Player.GetSoldiersOutCity().Values], type);

    /// <summary>Those at home, being promoted and away. The records are the player's own.</summary>
    public List<SoldiersInfo> GetAllSoldierInfos() =>
    [
        .. Player.GetSoldiersInCity().Values.Where(entry => entry.num > 0), .. Promoting.Where(entry => entry.type != 0),
        .. Player.GetSoldiersOutCity().Values,
    ];

    public long GetSoldierTotalAmount() => GetAllSoldierInfos().Sum(entry => entry.num);

    /// <summary>Each kind counts with its own power, as it does on the server.</summary>
    public long GetTroopsTotalPower() =>
        GetAllSoldierInfos().Sum(entry => Math.Max(0, entry.num) * (Data.Find<TroopDefine>(entry.id)?.power ?? 0));

    private static Dictionary<long, long> ByRank(IEnumerable<SoldiersInfo> soldiers, int type) =>
        soldiers.Where(entry => entry.type == type).GroupBy(entry => (long)entry.level)
            .ToDictionary(rank => rank.Key, rank => rank.Sum(entry => entry.num));
}
