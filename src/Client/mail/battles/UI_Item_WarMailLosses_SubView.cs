using Engine.UI;

namespace Client;

/// <summary>A bar of one side's soldiers: who remains, who is wounded lightly or badly, and who is dead.</summary>
public partial class UI_Item_WarMailLosses_SubView
{
    /// <summary>A narrower part has no room for its sign.</summary>
    private const float SignWidth = 22;

    public void Show(TroopCount count)
    {
        (PolygonImage Part, long Soldiers)[] parts =
        [
            (m_img_last_PolygonImage, count.Remaining), (m_img_slight_PolygonImage, count.Slight),
            (m_img_serious_PolygonImage, count.Serious), (m_img_dead_PolygonImage, count.Dead),
        ];
        var (all, start) = ((float)Math.Max(1, parts.Sum(each => each.Soldiers)), 0f);
        foreach (var (part, soldiers) in parts)
        {
            var end = start + (soldiers / all);
            part.RectTransform.Set(new Vector2(start, 0), new Vector2(end, 1), Vector2.Zero, Vector2.Zero);
            part.Object.Find("img_sign")!.Active = (end - start) * m_pl_parts.Width >= SignWidth;
            start = end;
        }
    }
}
