using Engine.UI;

namespace Client;

// Showing a change: the amounts that were last announced, counting from one amount to another, and what flies.
public sealed partial class CurrencyProxy
{
    private const int CountingSteps = 20;
    private const float StepSeconds = 0.06f;

    private readonly Dictionary<EnumCurrencyType, Tween?> m_countings = [];

    public long FloatFood => m_announced.GetValueOrDefault(EnumCurrencyType.food);

    public long FloatWood => m_announced.GetValueOrDefault(EnumCurrencyType.wood);

    public long FloatStone => m_announced.GetValueOrDefault(EnumCurrencyType.stone);

    public long FloatGold => m_announced.GetValueOrDefault(EnumCurrencyType.gold);

    public long FloatGem => m_announced.GetValueOrDefault(EnumCurrencyType.denar);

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
            CoreUtils.logService.Error("未添加该飘飞资源");
        return template ?? "";
    }

    /// <summary>The point of the UI canvas under a place that the UI camera sees.</summary>
    public Vector2 GetUIPos(Vector3 worldPos)
    {
        var local = CoreUtils.uiManager.GetCanvas().Object.InverseTransformPoint(worldPos);
        return new Vector2(local.X, local.Y);
    }
}
