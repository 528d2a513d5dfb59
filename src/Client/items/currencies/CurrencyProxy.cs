using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>Where windows read the five currencies that can be spent, and what tells them of a change.</summary>
public sealed class CurrencyProxy : GameProxy
{
    public const string ProxyNAME = nameof(CurrencyProxy);

    private const int CountingSteps = 20;
    private const float StepSeconds = 0.06f;

    /// <summary>In the order in which their changes are announced.</summary>
    private static readonly EnumCurrencyType[] s_currencies =
        [EnumCurrencyType.food, EnumCurrencyType.wood, EnumCurrencyType.stone, EnumCurrencyType.gold, EnumCurrencyType.denar];

    /// <summary>Each amount as it was last announced; empty until the first update.</summary>
    private readonly Dictionary<EnumCurrencyType, long> m_announced = [];

    private readonly Dictionary<EnumCurrencyType, Tween?> m_countings = [];

    public long Food { get; private set; }

    public long Wood { get; private set; }

    public long Stone { get; private set; }

    public long Gold { get; private set; }

    /// <summary>Free and paid gems together.</summary>
    public long Gem { get; private set; }

    public Dictionary<int, CurrencyDefine> CurrencyDefine => field ??= Data.All<CurrencyDefine>().ToDictionary(row => row.ID);

    public long FloatFood => m_announced.GetValueOrDefault(EnumCurrencyType.food);

    public long FloatWood => m_announced.GetValueOrDefault(EnumCurrencyType.wood);

    public long FloatStone => m_announced.GetValueOrDefault(EnumCurrencyType.stone);

    public long FloatGold => m_announced.GetValueOrDefault(EnumCurrencyType.gold);

    public long FloatGem => m_announced.GetValueOrDefault(EnumCurrencyType.denar);

    /// <summary>The template that flies for a currency.</summary>
    public static string GetCurrencyRes(int id, ConfigDefine configDefine)
    {
        var template = (EnumCurrencyType)id switch
        {
            EnumCurrencyType.denar => configDefine.flyingDenarRes,
            EnumCurrencyType.gold => configDefine.flyingGlodRes,
            EnumCurrencyType.food => configDefine.flyingFoodRes,
            EnumCurrencyType.wood => configDefine.flyingWoodRes,
            EnumCurrencyType.stone => configDefine.flyingStoneRes,
            _ => null,
        };
        if (template == null)
            Log.Error("未添加该飘飞资源");
        return template ?? "";
    }

    public override void OnRegister() => Log.Info(" CurrencyProxy register");

    public override void OnRemove() => Log.Info(" CurrencyProxy remove");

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

    /// <summary>True, after opening the window that says so, if the player has fewer gems.</summary>
    public bool ShortOfDenar(long cost)
    {
        if (Gem >= cost)
            return false;

        UI.s_GemShort.Show();
        return true;
    }

    /// <summary>Opens the shortage window. The amounts are all that is needed, not what is missing.</summary>
    public void LackOfResources(long food, long wood, long stone, long gold, long itemid = 0, long itemnum = 0)
    {
        if ((itemid | itemnum) == 0)
            UI.s_ResShort.Show(new[] { food, wood, stone, gold });
        else
            UI.s_resShortSpecial.Show(new[] { food, wood, stone, gold, itemid, itemnum });
    }

    /// <summary>Does nothing for a currency that is not one of the four resources.</summary>
    public void LackOfResourcesByType(EnumCurrencyType type, long num)
    {
        if (type is >= EnumCurrencyType.gold and <= EnumCurrencyType.stone)
            LackOfResources(Of(EnumCurrencyType.food), Of(EnumCurrencyType.wood), Of(EnumCurrencyType.stone), Of(EnumCurrencyType.gold));

        long Of(EnumCurrencyType slot) => slot == type ? num : 0;
    }

    /// <summary>The gems for the time, and for what the player lacks of the resources and items.</summary>
    public long CaculateImmediatelyFinishPrice(
        EnumSpeedUpType type, float lefTime, long needFood = 0, long needWood = 0, long needStone = 0, long needGold = 0,
        IEnumerable<RequireItemParam>? needItemList = null)
    {
        var missing = new Cost(needFood - Food, needWood - Wood, needStone - Stone, needGold - Gold);
        return GemPrices.AtOnce(Data, type, lefTime, missing, [.. needItemList?.Select(Missing) ?? []]);
    }

    /// <param name="type">A row of <see cref="TransformGemDefine"/>.</param>
    public float CaculatePrice(int type, float num) => GemPrices.OnCurve(Data, type, num);

    /// <summary>The gems for those of the items that the bag lacks.</summary>
    public float GetItemPrice(RequireItemParam? itemParam) => itemParam == null ? 0 : GemPrices.OfItems(Data, Missing(itemParam));

    /// <summary>Whether the bag's packs and chests hold so much. What the player has in the open does not count.</summary>
    public bool CheckCurrencyItemEnough(EnumCurrencyType type, long reqNum)
    {
        if (reqNum < 1)
            return true;

        var bag = Proxy<BagProxy>();
        return bag.GetResItems((int)type).Sum(item => bag.GetItemNum(item.item_id) * bag.GetResItemRealCount(item, (int)type)) >= reqNum;
    }

    /// <summary>The announced amount, which then moves by <paramref name="Float"/>.</summary>
    public long GetTrueNumByType(int type, long Float)
    {
        if (m_announced.TryGetValue((EnumCurrencyType)type, out var amount))
            m_announced[(EnumCurrencyType)type] = amount + Float;
        return amount;
    }

    /// <summary>Counts one of the five currencies, in place of its last counting.</summary>
    public void DeviceToEachCurrency(EnumCurrencyType type, long currentFloat, long lastFloat, Action<CurrencyFloatParam> show)
    {
        if (s_currencies.Contains(type))
            m_countings[type] = SetSequence(m_countings.GetValueOrDefault(type), currentFloat, lastFloat, type, show);
    }

    /// <summary>Ends a running counting and returns the new one; with equal amounts the old one goes on.</summary>
    public Tween? SetSequence(Tween? sequence, long first, long final, EnumCurrencyType type, Action<CurrencyFloatParam> show)
    {
        if (first == final)
            return sequence;

        sequence?.Kill();
        var counting = Tween.Sequence();
        for (var i = 0; i < CountingSteps; i++)
        {
            var isLast = i == CountingSteps - 1;
            var number = isLast ? final : first + ((final - first) / CountingSteps * i);
            var step = new CurrencyFloatParam { currencyType = type, number = number, changeColor = !isLast && final < first };
            counting.Wait(StepSeconds).Call(() => show(step));
        }

        return counting.SetEase(Ease.OutCirc);
    }

    /// <summary>The point of the UI canvas under a place that the UI camera sees.</summary>
    public Vector2 GetUIPos(Vector3 worldPos)
    {
        var local = CoreUtils.uiManager.GetCanvas().Object.InverseTransformPoint(worldPos);
        return new Vector2(local.X, local.Y);
    }

    private static Amount Missing(RequireItemParam need) => new(need.ItemId, need.Num - Proxy<BagProxy>().GetItemNum(need.ItemId));
}
