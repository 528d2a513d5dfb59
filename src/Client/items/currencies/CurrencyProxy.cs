using Protomsg;

namespace Client;

/// <summary>Where windows read the five currencies that can be spent, and what tells them of a change.</summary>
public sealed partial class CurrencyProxy : GameProxy
{
    public const string ProxyNAME = nameof(CurrencyProxy);

    /// <summary>In the order in which their changes are announced.</summary>
    private static readonly EnumCurrencyType[] s_currencies =
        [EnumCurrencyType.food, EnumCurrencyType.wood, EnumCurrencyType.stone, EnumCurrencyType.gold, EnumCurrencyType.denar];

    /// <summary>Each amount as it was last announced; empty until the first update.</summary>
    private readonly Dictionary<EnumCurrencyType, long> m_announced = [];

    public long Food { get; private set; }

    public long Wood { get; private set; }

    public long Stone { get; private set; }

    public long Gold { get; private set; }

    /// <summary>Free and paid gems together.</summary>
    public long Gem { get; private set; }

    public Dictionary<int, CurrencyDefine> CurrencyDefine => field ??= Data.All<CurrencyDefine>().ToDictionary(row => row.ID);

    public override void OnRegister() => CoreUtils.logService.Info(" CurrencyProxy register");

    public override void OnRemove() => CoreUtils.logService.Info(" CurrencyProxy remove");

    public long AmountOf(EnumCurrencyType type) => type switch
    {
        EnumCurrencyType.food => Food,
        EnumCurrencyType.wood => Wood,
        EnumCurrencyType.stone => Stone,
        EnumCurrencyType.gold => Gold,
        EnumCurrencyType.denar => Gem,
        _ => 0,
    };

    /// <summary>Takes the amounts from the player's state. From the second time on, each one that has changed is announced.</summary>
    public void UpdateCurrency()
    {
        if (FindProxy<PlayerProxy>() is not { } player)
            return;

        var isFirst = m_announced.Count == 0;
        (Food, Wood, Stone, Gold, Gem) = (player.Food, player.Wood, player.Stone, player.Gold, player.GetAllGemNum(0));
        Notify(CmdConstant.UpdateCurrency, isFirst);

        foreach (var type in s_currencies)
        {
            if (!isFirst && m_announced[type] != AmountOf(type))
                Notify(CmdConstant.UpdateFloatCurrency, type);
            m_announced[type] = AmountOf(type);
        }
    }

    /// <summary>Empty for a currency that the table lacks.</summary>
    public string GeticonIdByType(int type) => Data.Find<CurrencyDefine>(type)?.iconID ?? "";

    public string GeticonIdByType(EnumCurrencyType type) => GeticonIdByType((int)type);

    public int GetNameidByType(EnumCurrencyType type) => Data.Find<CurrencyDefine>((int)type)?.l_desID ?? 0;

    public EnumCurrencyType ServerCurrencyTypeToClientCurrencyType(CurrencyType type) =>
        type is (>= CurrencyType.KCurrencyTypeEmoney and <= CurrencyType.KCurrencyTypeStone) or CurrencyType.KCurrencyTypePersonalPoint
            ? (EnumCurrencyType)type
            : EnumCurrencyType.food;

    /// <param name="resStr">Entries "1*currency*amount".</param>
    public ResourceParam ConvertResources(IEnumerable<string>? resStr)
    {
        var cost = Cost.Parse(resStr);
        return new ResourceParam { Food = cost.Food, Wood = cost.Wood, Stone = cost.Stone, Gold = cost.Gold };
    }

    public void UseCurrencyResources(int itemID, int num) => Proxy<BagProxy>().UseItem(itemID, num);

    public void BuyAndUseCurrencyResources(int ItemID) => Proxy<BagProxy>().BuyAndUseItemWithParams(ItemID, 1);
}
