namespace Client;

/// <summary>Where windows read the five currencies that can be spent, and what tells them of a change.</summary>
public sealed class CurrencyProxy : GameProxy
{
    public const string ProxyNAME = nameof(CurrencyProxy);

    /// <summary>In the order in which their changes are announced.</summary>
    private static readonly EnumCurrencyType[] s_currencies =
        [EnumCurrencyType.food, EnumCurrencyType.wood, EnumCurrencyType.stone, EnumCurrencyType.gold, EnumCurrencyType.denar];

    private bool m_firstUpdate = true;

    public long Food { get; private set; }

    public long Wood { get; private set; }

    public long Stone { get; private set; }

    public long Gold { get; private set; }

    /// <summary>Free and paid gems together.</summary>
    public long Gem { get; private set; }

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

        var isFirst = m_firstUpdate;
        var changed = isFirst ? [] : Array.FindAll(s_currencies, type => AmountOf(type) != player.GetResNumByType((int)type));
        m_firstUpdate = false;
        (Food, Wood, Stone, Gold, Gem) = (player.Food, player.Wood, player.Stone, player.Gold, player.GetAllGemNum(0));
        Notify(CmdConstant.UpdateCurrency, isFirst);
        foreach (var type in changed)
            Notify(CmdConstant.UpdateFloatCurrency, type);
    }

    /// <summary>True, after opening the window that says so, if the player has fewer gems.</summary>
    public bool ShortOfDenar(long cost)
    {
        if (Gem >= cost)
            return false;

        UI.s_GemShort.Show();
        return true;
    }
}
