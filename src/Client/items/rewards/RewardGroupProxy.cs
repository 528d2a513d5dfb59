/*
 * Three sources end in the same displayable rewards: groups from the tables, resources sent by the
 * server, and single rewards given by kind and id. Groups are resolved by RewardRules and pass
 * through Convert, while server resources are merged first; both then call ConvertRewardGroupData
 * for each reward. That method creates the payload for the kind and lets the matching Describe
 * overload fill it and return the name. Callers that need no names or icons get plain RewardData
 * instead.
 */
using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>
/// Turns reward groups, the server's resources and reward bundles into lists that can be shown. It keeps nothing. A thing that the tables
/// do not know gets an empty payload and no name.
/// </summary>
public sealed class RewardGroupProxy : GameProxy
{
    public const string ProxyNAME = nameof(RewardGroupProxy);

    public override void OnRegister() => Log.Info(" RewardGroupProxy register");

    public override void OnRemove() => Log.Info(" RewardGroupProxy remove");

    /// <summary>Null if there is no such group. Equal rewards are not merged.</summary>
    /// <param name="sort">By kind, and currencies by their id; otherwise in the order of the tables.</param>
    public List<RewardGroupData>? GetRewardDataByGroup(int groupId, bool sort = false) =>
        RewardRules.Shown(Data, groupId) is { } rows ? Convert(rows, sort) : null;

    /// <summary>
    /// Joins the groups in the order given. A group that does not exist adds nothing, so the result
    /// is never null, unlike that for a single group. Sorting covers the joined list, not each
    /// group by itself.
    /// </summary>
    public List<RewardGroupData> GetRewardDataByGroup(IEnumerable<int> rewardList, bool sort = false) =>
        Convert(rewardList.SelectMany(group => RewardRules.Shown(Data, group) ?? []), sort);

    /// <summary>
    /// A null set gives an empty list. Amounts are merged in the overload: 100 and 50 of the same
    /// kind and id become one reward of 150, summed as long.
    /// </summary>
    public List<RewardGroupData> GetRewardDataByRewardInfo(ResourceSet? reward) => GetRewardDataByRewardInfo(reward?.Res ?? []);

    /// <summary>Resources of the same kind and id are added up, at the place of the first.</summary>
    public List<RewardGroupData> GetRewardDataByRewardInfo(IEnumerable<Resource> reward) =>
    [
        .. reward.GroupBy(resource => (Kind: (int)resource.ResType, Id: (int)resource.SubType))
            .Select(same => ConvertRewardGroupData(same.Key.Kind, same.Key.Id, same.Sum(resource => (long)resource.Value))),
    ];

    /// <summary>Null if there is no such group.</summary>
    public List<RewardData>? GetRewardByGroupId(int groupId) => RewardRules.Shown(Data, groupId)?.ConvertAll(Plain);

    /// <param name="rewardString">Entries "group*draws".</param>
    public List<RewardData> GetRewardByString(IEnumerable<string>? rewardString) => RewardRules.Shown(Data, rewardString).ConvertAll(Plain);

    /// <param name="type">A value of <see cref="EnumRewardType"/>.</param>
    public RewardGroupData ConvertRewardGroupData(int type, int id, long num)
    {
        // Kind and amount are set before the lookup, so they survive when the tables do not know
        // the thing.
        var reward = new RewardGroupData { RewardType = type, number = num };
        // Each arm stores a new payload on the reward before Describe runs, so the payload exists
        // even if Describe finds no row and returns null. Kinds without an arm, such as Tech, get
        // neither payload nor name.
        reward.name = (EnumRewardType)type switch
        {
            EnumRewardType.Currency => Describe(reward.CurrencyData = new(), Row<CurrencyDefine>(id, "CurrencyDefine")),
            EnumRewardType.Item => Describe(reward.ItemData = new(), Row<ItemDefine>(id, "ItemDefine")),
            EnumRewardType.Hero => Describe(reward.HeroData = new(), id, Data.Find<HeroDefine>(id)),
            EnumRewardType.Soldier => Describe(reward.SoldierData = new(), id, Row<TroopDefine>(id, "ArmsDefine")),
            EnumRewardType.AllianceGift => Describe(reward.AllianceGiftData = new(), Data.Find<AllianceGiftTypeDefine>(id)),
            _ => null,
        };
        return reward;
    }

    /// <param name="endPos">Where it is now is where the flight ends.</param>
    public RewardGroupData ConvertRewardGroupData(int type, int id, long num, bool isSetFlyData, string? flyPrefab, SceneObject? endPos)
    {
        // The end position is copied once, here, so the flight does not follow an object that
        // moves later. With no object it is the default vector.
        var reward = ConvertRewardGroupData(type, id, num);
        (reward.IsSetFlyData, reward.FlyPrefab, reward.EndPos) = (isSetFlyData, flyPrefab, endPos.OrNull()?.Position ?? default);
        return reward;
    }

    /// <summary>
    /// Leaves isNew false, since a table row cannot tell what the player already has; a caller that
    /// knows must set it.
    /// </summary>
    private static RewardData Plain(RewardDropDefine row) =>
        new() { RewardType = (EnumRewardType)row.type, Id = row.itemid, Number = row.num };

    /// <summary>
    /// Without a row the payload keeps its defaults, including ID 0, and the null result becomes
    /// the reward's missing name. The other overloads follow the same rule.
    /// </summary>
    private static List<string>? Describe(RewardCurrencyData payload, CurrencyDefine? row)
    {
        if (row == null)
            return null;

        (payload.ID, payload.l_desID, payload.iconID, payload.currencyDefine) = (row.ID, row.l_desID, row.iconID, row);
        return Name(row.l_desID);
    }

    /// <summary>
    /// Also formats the label and the description, so they are fixed in the language of the moment.
    /// The name is the row's own list, which already carries its arguments; no copy is made here,
    /// so treat it as read-only.
    /// </summary>
    private static List<string>? Describe(RewardItemData payload, ItemDefine? row)
    {
        if (row == null)
            return null;

        (payload.ID, payload.l_nameID, payload.l_tipsID, payload.itemDefine) = (row.item_id, row.name, row.l_tipsID, row);
        (payload.itemIcon, payload.quality) = (row.icon, row.level);
        // Levels count from 1, so level 3 takes the entry at index 2. A level outside the list
        // gives an empty name instead of an exception.
        payload.qualityIcon = RS.ItemQualityBg.ElementAtOrDefault(row.level - 1) ?? "";
        (payload.l_topID, payload.topData) = (row.icon_time_show, row.icon_time_show_value);
        // Text id 0 means that the item has no label.
        payload.topFormat = row.icon_time_show == 0 ? "" : Text(row.icon_time_show, ClientUtils.FormatComma(row.icon_time_show_value));
        payload.descFormat = LanguageUtils.getTextFormat(row.description);
        return row.name;
    }

    /// <summary>
    /// The id comes from the caller, as it does for troops, and is the one the row was found by.
    /// </summary>
    private static List<string>? Describe(RewardHeroData payload, int id, HeroDefine? row)
    {
        if (row == null)
            return null;

        (payload.ID, payload.iconImg, payload.HeroDefine) = (id, row.heroIcon, row);
        return Name(row.l_nameID);
    }

    private static List<string>? Describe(RewardSoldierData payload, int id, TroopDefine? row)
    {
        if (row == null)
            return null;

        (payload.ID, payload.l_desID, payload.icon, payload.armsDefine) = (id, row.desc, row.icon, row);
        return Name(row.name);
    }

    /// <summary>
    /// The name is a single text id, wrapped by Name; the description stays an id for the display
    /// to resolve.
    /// </summary>
    private static List<string>? Describe(RewardAllianceGift payload, AllianceGiftTypeDefine? row)
    {
        if (row == null)
            return null;

        (payload.ID, payload.l_desc, payload.iconImg) = (row.id, row.l_desc, row.iconImg);
        return Name(row.l_nameId);
    }

    /// <summary>
    /// Gives a plain text id the same form as a name with arguments. The invariant culture keeps
    /// the digits independent of the player's language.
    /// </summary>
    private static List<string> Name(int textId) => [textId.ToString(CultureInfo.InvariantCulture)];

    /// <summary>
    /// Finds by type; the table name is used only in the log. Heroes and alliance gifts bypass this
    /// method, so their misses are not logged.
    /// </summary>
    private static T? Row<T>(int id, string table) where T : class
    {
        var row = Data.Find<T>(id);
        if (row == null)
            Log.Info($"{table} not find:{id}");
        return row;
    }

    /// <summary>
    /// Keeps one reward for each row, so equal rows stay separate here, unlike resources from the
    /// server.
    /// </summary>
    private List<RewardGroupData> Convert(IEnumerable<RewardDropDefine> rows, bool sort)
    {
        // Runs only when the list is built in the return below, once for each row.
        var rewards = rows.Select(row =>
        {
            var reward = ConvertRewardGroupData(row.type, row.itemid, row.num);
            // Set here because ConvertRewardGroupData puts the id only into the payload, and not
            // even there if no row is found.
            reward.Id = row.itemid;
            return reward;
        });
        // Other kinds have 0 as their second key, and the sort is stable, so they keep their table
        // order within a kind. An item, currency 3 and currency 1 come out as currency 1, currency
        // 3 and the item. An unknown currency has ID 0 and so precedes those with positive ids.
        return [.. sort ? rewards.OrderBy(reward => (reward.RewardType, reward.CurrencyData?.ID ?? 0)) : rewards];
    }
}
