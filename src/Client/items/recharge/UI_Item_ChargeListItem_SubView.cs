/*
 * Fills a mall tab from its table row and announces its page when the player switches it on.
 * Refresh must run before that, for a toggle without a page sends nothing.
 */
namespace Client;

/// <summary>A tab of the mall.</summary>
public partial class UI_Item_ChargeListItem_SubView
{
    private int? m_page;

    public void Refresh(int pageType, int redCount)
    {
        var row = Data.Get<RechargeListDefine>(pageType);
        m_page = pageType;
        m_lbl_name_LanguageText.Set(row.l_pagingID);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, row.icon);
        m_img_redpoint_PolygonImage.SetVisible(redCount > 0);
        m_lbl_num_LanguageText.text = $"{redCount}";
    }

    public void SetChosen(bool isChosen)
    {
        // Set without notifying, so that marking the tab from code does not run OnChanged and send
        // the page choice again.
        m_ck_type_GameToggle.SetIsOnWithoutNotify(isChosen);
        m_lbl_name_LanguageText.Color = ColorHelper.ColorOf(isChosen ? ColorEnumType.ChargeMenu01 : ColorEnumType.ChargeMenu02);
    }

    public void OnChanged(bool isOn)
    {
        if (isOn && m_page is { } page)
            Notify(CmdConstant.ChargeListToggleChanged, page);
    }

    protected override void BindEvent() => m_ck_type_GameToggle.ValueChanged.AddListener(OnChanged);
}
