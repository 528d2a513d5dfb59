/*
 * Fills four kinds of row: a time or notice, an operators' placard, a shared card, and a member or
 * conversation to choose. The classes share no state; each takes its data in one call and sets its
 * own labels, pictures and tap handlers. The time row and the placard measure their label, so they
 * set the text before they read its preferred size.
 */
namespace Client;

/// <summary>The time between two lines, or a notice.</summary>
public partial class UI_Item_ChatTime_SubView
{
    private const float Margin = 24;

    public void SetMsg(string? text)
    {
        var (label, plate) = (m_lbl_time_LanguageText, m_img_bg_PolygonImage.RectTransform);
        label.text = text ?? "";
        // The plate follows the text up to the label's own width. With a label 300 wide, a text of
        // 120 gives 144 and one of 500 gives 324.
        plate.Size = plate.Size with { X = Math.Min(label.PreferredWidth, label.RectTransform.Width) + Margin };
    }
}

/// <summary>What the operators tell the whole kingdom.</summary>
public partial class UI_Item_ChatGMPlacard_SubView
{
    private const float AroundText = 68;

    /// <returns>The row's height.</returns>
    public float SetInfo(ChatMsg line)
    {
        var label = m_lbl_content_LanguageText;
        label.text = line.GetMsg() ?? "";
        label.RectTransform.Size = label.RectTransform.Size with { Y = label.PreferredHeight };
        // The label has just taken its text's full height, so a text 40 high makes a row of 108.
        return label.RectTransform.Height + AroundText;
    }
}

/// <summary>The card of a shared place or report.</summary>
public partial class UI_Model_ChatShare_SubView
{
    public void SetInfo(ChatShareData share, Action tapped)
    {
        var (row, (subject, coordinates)) = (Data.Get<ChatShareDefine>((int)share.SubType), share.Words());
        m_lbl_locationtip_LanguageText.Set(row.l_titleID);
        // Without a subject the coordinates stand alone; otherwise the row's pattern joins the
        // two, and Trim takes off blanks left at either end.
        m_lbl_content_LanguageText.text = subject == "" ? coordinates : Text(row.l_desID, subject, coordinates).Trim();
        m_img_tipbg_PolygonImage.Color = Color.Parse(row.color);
        ClientUtils.LoadSprite(m_img_location_PolygonImage, row.iconID);
        m_UI_Model_ChatShare_GameButton.OnClick(tapped);
    }
}

/// <summary>A member or a conversation to choose.</summary>
public partial class UI_Item_ChatMember_SubView
{
    public void SetInfo(ChatGroupMember member, Action tapped)
    {
        m_UI_Model_PlayerHead.LoadPlayerIcon2(member.headID);
        Name(member.name, tapped);
    }

    public void SetInfo(ChatItemInfo conversation, Action tapped)
    {
        // An empty Icon2 means a plain picture without a frame. The other branch shows the frame
        // again, since an earlier call may have hidden it.
        if (conversation.Icon2 == "")
        {
            m_UI_Model_PlayerHead.LoadHeadImg(conversation.Icon);
            m_UI_Model_PlayerHead.HideFrameImg();
        }
        else
        {
            m_UI_Model_PlayerHead.ShowFrameImg();
            m_UI_Model_PlayerHead.LoadPlayerIcon2(conversation.Icon2);
        }

        Name(conversation.Name, tapped);
    }

    private void Name(string name, Action tapped)
    {
        m_lbl_name_LanguageText.text = name;
        m_btn_member_GameButton.OnClick(tapped);
    }
}
