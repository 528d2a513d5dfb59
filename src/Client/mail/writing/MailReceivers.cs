/*
 * Holds the receivers of one mail and runs the part of the writing window that shows them. With a
 * fixed addressee it only shows the name. For an open letter it switches between a typed name,
 * which AskForName sends off and OnNameChecked settles, and contacts taken by Choose. Every such
 * change ends in ShowCheck, which sets the buttons and tells the window, whose send button depends
 * on IsKnown.
 */
using Protomsg;

namespace Client;

/// <summary>
/// To whom a mail goes: to whom its opener says, or, if he names nobody, to a typed name that the server knows or to chosen contacts.
/// </summary>
internal sealed class MailReceivers
{
    private readonly UI_Win_WriteAMailView m_view;
    private readonly bool m_isOpen;
    private readonly Action m_changed;
    private List<WriteMailReceiverInfo> m_receivers = [];
    private bool m_isChosen;

    public MailReceivers(UI_Win_WriteAMailView view, WriteMailParam letter, string addressee, Action changed)
    {
        (m_view, m_changed) = (view, changed);
        // Circulars, decrees and letters with a given receiver are not open: no listener below is
        // set, and IsKnown is true even if the list is empty.
        m_isOpen = letter is { writeType: WriteMailType.Person, receiverInfo: null };
        if (letter.receiverInfo is { } receiver)
            m_receivers.Add(receiver);
        view.m_lbl_target_LanguageText.text = addressee;
        view.m_lbl_target_LanguageText.SetVisible(!m_isOpen);
        if (!m_isOpen)
            return;

        view.m_ipt_target_GameInput.onEndEdit.AddListener(AskForName);
        view.m_btn_error_GameButton.OnClick(() => Choose([]));
        view.m_btn_add_GameButton.OnClick(() => UI.s_mailContactList.Show(m_receivers));
        Choose([]);
    }

    /// <summary>Somebody is named, and every name has been confirmed.</summary>
    public bool IsKnown => !IsChecking && (!m_isOpen || m_receivers.Count > 0);

    public IReadOnlyList<WriteMailReceiverInfo> All => m_receivers;

    private bool IsChecking { get; set; }

    /// <summary>Takes the contacts that have been chosen. Without any, a name can be typed.</summary>
    public void Choose(List<WriteMailReceiverInfo> chosen)
    {
        (m_receivers, m_isChosen, IsChecking) = ([.. chosen], chosen.Count > 0, false);
        m_view.m_ipt_target_GameInput.Show("");
        m_view.m_ipt_target_GameInput.SetVisible(!m_isChosen);
        m_view.m_sv_target_ScrollRect.SetVisible(m_isChosen);
        m_view.m_UI_Item_WriteAMailTarget.Repeat(chosen.Count, (chip, i) =>
        {
            chip.m_lbl_name_LanguageText.text = chosen[i].stableName;
            // Taking a chip away runs Choose on the rest, so the chips are drawn anew; when the
            // last one goes, the input field comes back.
            chip.m_btn_clear_GameButton.OnClick(() => Choose([.. chosen.Where(each => each != chosen[i])]));
        });
        ShowCheck(isFound: null);
    }

    public void OnNameChecked(MsgGS2CLMailPlayerIsInvalReply reply)
    {
        // An answer counts only while a name is being checked. One that arrives after contacts
        // were chosen is dropped, because Choose has ended the check.
        if (!IsChecking)
            return;

        IsChecking = false;
        if (reply.PlayerId != 0)
            m_receivers = [WriteMailReceiverInfo.Of(reply.PlayerId, reply.PlayerName, reply.GuildShortName, reply.PlayerHead)];
        ShowCheck(reply.PlayerId != 0);
    }

    private void AskForName(string name)
    {
        (m_receivers, IsChecking) = ([], name.Length > 0);
        ShowCheck(isFound: null);
        if (name.Length > 0)
            Send(new MsgCL2GSMailPlayerIsInvalRequest { Name = name });
    }

    private void ShowCheck(bool? isFound)
    {
        m_view.m_img_check_PolygonImage.SetVisible(isFound == true);
        m_view.m_btn_error_GameButton.SetVisible(isFound == false);
        m_view.m_btn_add_GameButton.SetVisible(isFound == null && !IsChecking);
        // The constructor of an open letter gets here through Choose, before the window has stored
        // this object in its own field.
        m_changed();
    }
}
