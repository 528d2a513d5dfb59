using Engine.UI;

namespace Client;

/// <summary>Rage as four pips. Each stands for a quarter, and is half full during the first half of it.</summary>
public partial class UI_Item_WorldArmyCmdAp_SubView
{
    private Image[] Pips => field ??= [m_img_ap1_PolygonImage, m_img_ap2_PolygonImage, m_img_ap3_PolygonImage, m_img_ap4_PolygonImage];

    public void InitActive()
    {
        m_pl_ap_GridLayoutGroup.Object.SetActive(true);
        m_pl_bg_GridLayoutGroup.Object.SetActive(true);
    }

    /// <param name="count">Full rage.</param>
    /// <param name="num">The present.</param>
    public void SetImgActive(long count, long num)
    {
        InitActive();
        for (var i = 0; i < Pips.Length; i++)
        {
            var from = count * (i * 0.25f);
            var isLit = num > 0 && num >= from;
            var isHalf = i == 0 ? num <= count * 0.125f : num - (long)from < count / 8;
            Pips[i].SetVisible(isLit);
            Pips[i].FillAmount = !isLit ? 0 : isHalf ? 0.5f : 1;
        }
    }
}
