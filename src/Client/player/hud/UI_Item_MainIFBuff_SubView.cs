/*
 * Fills the icon cell from a status row: Show keeps its id, loads its icon and picks the
 * background by the level of the row's item.
 */
namespace Client;

/// <summary>The icon of an effect that is in force.</summary>
public partial class UI_Item_MainIFBuff_SubView
{
    public int CityBuffId { get; private set; }

    public void Show(NormalStatusDefine status)
    {
        SetCityBuffId(status.id);
        SetIcon(status.icon);
        // A status whose item is not found gets the background of quality 1.
        Setquality(Data.Find<ItemDefine>(status.item)?.level ?? 1);
    }

    public void SetCityBuffId(int id) => CityBuffId = id;

    public void SetIcon(string name) => ClientUtils.LoadSprite(m_img_icon_PolygonImage, name);

    public void Setquality(int quality) => ClientUtils.LoadSprite(m_img_bg_PolygonImage, UI_Model_Item_SubView.GetQualityImg(quality));

    public void AddBtnListener(Action callback) => m_UI_Item_MainIFBuff_GameButton.OnClick(callback);
}
