namespace Client;

/// <summary>Hands each tip to the channel of its style. The four channels are independent of each other.</summary>
public sealed class TipManager : TSingleton<TipManager>
{
    private readonly TopTipChannel m_topTips = new();
    private readonly MiddleTipChannel m_midTips = new();
    private readonly CityTipChannel m_cityTips = new();
    private readonly OtherTipChannel m_otherTips = new();

    public void Enqueue(Tip tip)
    {
        TipChannel? channel = tip.style switch
        {
            Tip.TipStyle.Top or Tip.TipStyle.AllianceHelp => m_topTips,
            Tip.TipStyle.Middle => m_midTips,
            Tip.TipStyle.City => m_cityTips,
            Tip.TipStyle.Other => m_otherTips,
            _ => null,
        };
        channel?.Enqueue(tip);
    }

    /// <summary>Drops the waiting tips and the middle tip. The others on screen end as usual.</summary>
    public void Clear()
    {
        m_topTips.Clear();
        m_midTips.Clear();
        m_cityTips.Clear();
        m_otherTips.Clear();
    }
}
