/*
 * Shows a chest by the type in its preview data and opens the description of that same type on a
 * click. RefreshItem has to run first, as the click relies on the m_isSilver it stores.
 */
namespace Client;

/// <summary>A chest with its name, and a button to its chances.</summary>
public partial class UI_Item_TavernRewardProb_SubView
{
    private const int SilverText = 760033, GoldText = 760032;

    private bool m_isSilver;

    public void AddBtnListener() => m_UI_Model_StandardButton_MiniBlue.OnClick(ClickCallback);

    public void RefreshItem(BoxPreviewRewardData rewardData)
    {
        // Any type other than silver is shown, and later opened, as gold.
        m_isSilver = rewardData.ShowType == (int)EnumBoxRewardType.Silver;
        m_lbl_mes_LanguageText.Set(m_isSilver ? SilverText : GoldText);
        ClientUtils.LoadSprite(m_img_goldbox_PolygonImage, m_isSilver ? RS.TavernSilverBoxIcon : RS.TavernGoldBoxIcon);
    }

    public void ClickCallback() => UI.s_tavernBoxDesc.Show((int)(m_isSilver ? EnumBoxRewardType.Silver : EnumBoxRewardType.Gold));
}
