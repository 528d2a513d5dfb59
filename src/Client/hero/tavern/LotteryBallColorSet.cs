using Engine.UI;

namespace Client;

/// <summary>What differs from one opening to the next in a timeline of the tavern: the chest, and the lights that rise from it.</summary>
public sealed class LotteryBallColorSet : Component
{
    private static readonly Color[] s_qualities =
    [
        Color.White, Color.FromBytes(72, 255, 0), Color.FromBytes(0, 166, 255), Color.FromBytes(193, 98, 255),
        Color.FromBytes(255, 189, 19),
    ];

    public List<Graphic> balls = [];
    public PolygonImage shut = null!;
    public PolygonImage open = null!;

    /// <summary>The colour of the lights when there are more rewards than lights.</summary>
    public Color ownColor = Color.White;

    public void Show(EnumBoxRewardType box, List<int> qualities)
    {
        ClientUtils.LoadSprite(shut, $"ui_tavern[chest_{(int)box}]");
        ClientUtils.LoadSprite(open, $"ui_tavern[chest_{(int)box}_open]");
        foreach (var (index, ball) in balls.Index())
            ball.Color = qualities.Count > balls.Count ? ownColor : s_qualities[Math.Clamp(qualities.ElementAtOrDefault(index), 1, 5) - 1];
    }
}
