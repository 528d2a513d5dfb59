/*
 * Builds one displayable reward from a kind, an id and an amount. The kind selects the table, and
 * the row found there supplies name and payload together. The longer overload calls the shorter
 * one and then adds the data for a special flight.
 */
using System.Globalization;

namespace Client;

// One reward with its name and payload. A thing that the tables do not know gets an empty payload and no name.
public sealed partial class RewardGroupProxy
{
    /// <param name="type">A value of <see cref="EnumRewardType"/>.</param>
    public RewardGroupData ConvertRewardGroupData(int type, int id, long num)
    {
        // Kind and amount are kept even when the lookup below fails. Id stays 0, so the id must be
        // read from the payload.
        var reward = new RewardGroupData { RewardType = type, number = num };
        // None, Tech and numbers outside the enum match no case and leave both name and payload
        // null.
        switch ((EnumRewardType)type)
        {
            case EnumRewardType.Currency:
                (reward.name, reward.CurrencyData) = Row<CurrencyDefine>(id, "CurrencyDefine") is { } currency
                    ? (Name(currency.l_desID), new() { ID = id, l_desID = currency.l_desID, iconID = currency.iconID, currencyDefine = currency })
                    : (null, new RewardCurrencyData());
                break;
            // An item's name is already a list of text id and arguments, so it is used as it is;
            // the other kinds wrap a single text id.
            case EnumRewardType.Item:
                (reward.name, reward.ItemData) = Row<ItemDefine>(id, "ItemDefine") is { } item
                    ? (item.name, PayloadOf(item))
                    : (null, new RewardItemData());
                break;
            // Heroes, like alliance gifts, are looked up directly, so a missing one leaves no log
            // entry.
            case EnumRewardType.Hero:
                (reward.name, reward.HeroData) = Data.Find<HeroDefine>(id) is { } hero
                    ? (Name(hero.l_nameID), new() { ID = id, HeroDefine = hero, iconImg = hero.heroIcon })
                    : (null, new RewardHeroData());
                break;
            case EnumRewardType.Soldier:
                (reward.name, reward.SoldierData) = Row<TroopDefine>(id, "ArmsDefine") is { } troop
                    ? (Name(troop.name), new() { ID = id, l_desID = troop.desc, icon = troop.icon, armsDefine = troop })
                    : (null, new RewardSoldierData());
                break;
            case EnumRewardType.AllianceGift:
                (reward.name, reward.AllianceGiftData) = Data.Find<AllianceGiftTypeDefine>(id) is { } gift
                    ? (Name(gift.l_nameId), new() { ID = id, l_desc = gift.l_desc, iconImg = gift.iconImg })
                    : (null, new RewardAllianceGift());
                break;
        }

        return reward;
    }

    /// <param name="endPos">Where it is now is where the flight ends.</param>
    public RewardGroupData ConvertRewardGroupData(int type, int id, long num, bool isSetFlyData, string? flyPrefab, SceneObject? endPos)
    {
        // The position is read once, here, and later moves of the object do not count. Without an
        // object the end is the default vector.
        var reward = ConvertRewardGroupData(type, id, num);
        (reward.IsSetFlyData, reward.FlyPrefab, reward.EndPos) = (isSetFlyData, flyPrefab, endPos.OrNull()?.Position ?? default);
        return reward;
    }

    /// <summary>
    /// Levels count from 1: level 1 takes the first background, while level 0 or one past the last
    /// gives an empty name. A label text id of 0 means no label. The texts are formatted now, in
    /// the language of the moment.
    /// </summary>
    private static RewardItemData PayloadOf(ItemDefine item) => new()
    {
        ID = item.item_id,
        l_nameID = item.name,
        l_tipsID = item.l_tipsID,
        itemIcon = item.icon,
        quality = item.level,
        qualityIcon = RS.ItemQualityBg.ElementAtOrDefault(item.level - 1) ?? "",
        l_topID = item.icon_time_show,
        topData = item.icon_time_show_value,
        topFormat = item.icon_time_show == 0 ? "" : Text(item.icon_time_show, ClientUtils.FormatComma(item.icon_time_show_value)),
        descFormat = LanguageUtils.getTextFormat(item.description),
        itemDefine = item,
    };

    /// <summary>
    /// A name is a text id followed by its arguments; here there are none, so 1234 becomes a list
    /// holding just "1234".
    /// </summary>
    private static List<string> Name(int textId) => [textId.ToString(CultureInfo.InvariantCulture)];

    /// <summary>
    /// The table name serves only the log message; the type parameter decides where to look.
    /// Callers must handle null.
    /// </summary>
    private static T? Row<T>(int id, string table) where T : class
    {
        var row = Data.Find<T>(id);
        if (row == null)
            Log.Info($"{table} not find:{id}");
        return row;
    }
}
