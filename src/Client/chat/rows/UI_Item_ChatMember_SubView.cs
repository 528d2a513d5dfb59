/*
 * Fills a row with a head, a name and a tap handler; both forms of SetInfo load the head their own
 * way and leave the rest to Name.
 */
namespace Client;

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
        // The frame is switched in both branches, so a row filled a second time does not keep the
        // former state.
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
