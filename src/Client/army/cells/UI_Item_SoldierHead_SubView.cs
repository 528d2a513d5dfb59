/*
 * Paints a soldier's picture with or without a count, and can name the soldier on a tap. The
 * overloads with an icon go through Show, which sets the picture and the count's visibility.
 */
namespace Client;

/// <summary>A kind of soldier with its count.</summary>
public partial class UI_Item_SoldierHead_SubView
{
    private const int NameTipRow = 2100;
    private const float TipOffset = 40;

    /// <summary>Without a count.</summary>
    public void SetSoldierInfo(string icon) => Show(icon, showsCount: false);

    /// <summary>
    /// Changes the text only; after the overload without a count it stays hidden.
    /// </summary>
    public void SetSoldierInfo(long num) => m_lbl_count_LanguageText.text = ClientUtils.FormatComma(num);

    /// <summary>An action replaces the listeners; without one they stay.</summary>
    public void SetSoldierInfo(string icon, long num, Action? onClick = null)
    {
        Show(icon, showsCount: true);
        SetSoldierInfo(num);
        if (onClick != null)
            m_btn_head_GameButton.OnClick(onClick);
    }

    public void Refresh(int soldierId, long number)
    {
        // An unknown id leaves the old picture and count in place.
        if (Data.Find<TroopDefine>(soldierId) is not { } kind)
            return;

        ClientUtils.LoadSprite(m_img_head_PolygonImage, SoldierProxy.GetArmyHeadIcon(kind));
        SetSoldierInfo(number);
    }

    /// <summary>Has a tap name the soldier, in place of what it did before.</summary>
    public void HeadBtnAddOnClick(int soldierID) => m_btn_head_GameButton.OnClick(() =>
    {
        // Looked up at the tap, not when the listener is set; an unknown id shows no tip.
        if (Data.Find<TroopDefine>(soldierID) is not { } kind)
            return;

        var row = Data.Get<HelpTipsDefine>(NameTipRow);
        TipOf(Text(row.l_typeID, Text(kind.l_typeName), Text(kind.name))).SetWidth(row.width).Show();
    });

    internal HelpTip TipOf(string text) =>
        HelpTip.CreateTip(text, m_btn_head_GameButton.Object).SetStyle(HelpTipData.Style.arrowDown).SetOffset(TipOffset);

    private void Show(string icon, bool showsCount)
    {
        ClientUtils.LoadSprite(m_img_head_PolygonImage, icon);
        // Label and backing are switched together, both ways, so a reused head does not keep the
        // earlier state.
        m_lbl_count_LanguageText.SetVisible(showsCount);
        m_img_count_PolygonImage.SetVisible(showsCount);
    }
}
