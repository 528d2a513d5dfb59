namespace Client;

/// <summary>Shows a price in food, wood, stone and gold on four lines, and tells whether the player can pay it.</summary>
public sealed class ResCostModel
{
    /// <summary>The costs last given, by currency type.</summary>
    public readonly Dictionary<int, long> ResCostData = [];

    private const int m_enumFood = (int)EnumCurrencyType.food;
    private const int m_enumWood = (int)EnumCurrencyType.wood;
    private const int m_enumStone = (int)EnumCurrencyType.stone;
    private const int m_enumGold = (int)EnumCurrencyType.gold;

    private readonly Dictionary<int, SceneObject> m_resCostNodeMap = [];
    private readonly Dictionary<int, LanguageText> m_resCostTextMap = [];
    private Color m_normalColor = Color.White;

    public void SetTransform(SceneObject food, SceneObject wood, SceneObject stone, SceneObject gold) =>
        Fill(m_resCostNodeMap, food, wood, stone, gold);

    /// <summary>The food label's colour becomes that of every cost that the player can pay.</summary>
    public void SetText(LanguageText food, LanguageText wood, LanguageText stone, LanguageText gold)
    {
        Fill(m_resCostTextMap, food, wood, stone, gold);
        m_normalColor = food.Color;
    }

    /// <summary>Hides the lines that cost nothing and paints red what is short.</summary>
    /// <returns>Whether nothing is short.</returns>
    public bool UpdateResCost(long food, long wood, long stone, long gold)
    {
        if (m_resCostNodeMap.Count == 0 || m_resCostTextMap.Count == 0)
        {
            Log.Error(m_resCostNodeMap.Count == 0 ? "请先设置Transform" : "请先设置Text");
            return false;
        }

        Fill(ResCostData, food, wood, stone, gold);
        var player = FindProxy<PlayerProxy>();
        var canPay = true;
        foreach (var (type, line) in m_resCostNodeMap)
        {
            var cost = ResCostData[type];
            line.SetActive(cost > 0);
            if (cost <= 0)
                continue;

            var isEnough = player?.GetResNumByType(type) >= cost;
            m_resCostTextMap[type].text = HotfixUtil.CurrencyFormatByLanguage(cost);
            m_resCostTextMap[type].ShowPrice(isEnough, m_normalColor);
            canPay &= isEnough;
        }

        return canPay;
    }

    private static void Fill<T>(Dictionary<int, T> map, T food, T wood, T stone, T gold)
    {
        map[m_enumFood] = food;
        map[m_enumWood] = wood;
        map[m_enumStone] = stone;
        map[m_enumGold] = gold;
    }
}
