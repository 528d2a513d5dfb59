namespace Client;

/// <summary>The ribbon over a ranking's place: gold, silver, bronze, and one for all others.</summary>
public partial class UI_Model_Blet_SubView
{
    public static readonly string[] RankingTopTitle =
        ["img_activity_title1", "img_activity_title2", "img_activity_title3", "img_activity_title4"];

    public void RefreshBlet(int rankValue)
    {
        var ribbon = RankingTopTitle[rankValue is >= 1 and <= 3 ? rankValue - 1 : ^1];
        ClientUtils.LoadSprite(m_img_Blet0_PolygonImage, $"ui_activity[{ribbon}]");
    }
}
