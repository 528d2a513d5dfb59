/*
 * Turns the typed name and password into an entry and lets the prompt judge it. An acceptable
 * entry closes the window with that entry as the answer; a fault is shown and the window stays
 * open for another try.
 */
namespace Client;

/// <summary>The window of the <see cref="PassportPrompt"/>. It stays until the entry will do, or the player gives up.</summary>
public sealed class PassportMediator(SceneObject go) : WindowMediator<PassportView>(go)
{
    private PassportPrompt Prompt => (PassportPrompt)view.data!;

    public override void WinClose() => Prompt.Answer(null);

    protected override void BindUIData()
    {
        view.m_ipt_name_GameInput.characterLimit = PassportPrompt.LongestName;
        view.m_ipt_name_GameInput.TakeKeyboard();
    }

    protected override void BindUIEvent()
    {
        view.m_frame.AddCloseEvent(() => Prompt.Close(null));
        view.m_btn_continue.OnClick(Submit);
    }

    private void Submit()
    {
        var entry = new PassportEntry { Name = view.m_ipt_name_GameInput.text, Password = view.m_ipt_password_GameInput.text };
        var fault = Prompt.FindFault(entry, view.m_ipt_repeat_GameInput.text);
        if (fault == 0)
        {
            Prompt.Close(entry);
            return;
        }

        view.m_lbl_fault_LanguageText.Set(fault);
        // Reached only after a fault, so a new name's first failed submit decides whether the
        // repeat field shows.
        view.m_ipt_repeat_GameInput.SetVisible(entry.Key.Length > 0 && Prompt.IsNew(entry));
    }
}
