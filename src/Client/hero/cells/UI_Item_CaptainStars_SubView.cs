namespace Client;

/// <summary>The row of a hero's six large stars.</summary>
public partial class UI_Item_CaptainStars_SubView
{
    private const float OutOfReachAlpha = 0.25f;

    public UI_Model_CaptainStar_SubView[] Stars => field ??=
    [
        m_UI_Model_CaptainStar1, m_UI_Model_CaptainStar2, m_UI_Model_CaptainStar3, m_UI_Model_CaptainStar4, m_UI_Model_CaptainStar5,
        m_UI_Model_CaptainStar6,
    ];

    /// <param name="earned">So many are lit.</param>
    /// <param name="highest">Those beyond it, which this hero never gets, are faint.</param>
    public void Show(int earned, int highest)
    {
        foreach (var (i, star) in Stars.Index())
        {
            star.setHight(i < earned);
            star.m_img_starNormal_PolygonImage.Color = Color.White.WithAlpha(i < highest ? 1 : OutOfReachAlpha);
        }
    }
}
