namespace Client;

/// <summary>The window of the <see cref="PassportPrompt"/>. It stays until the entry will do, or the player gives up.</summary>
public sealed class PassportMediator : WindowMediator<PassportView>
{
    public PassportMediator(SceneObject go) : base(go) => IsOpenUpdate = true;

    private PassportPrompt Prompt => (PassportPrompt)view.data!;

    private GameInput[] Fields => [view.m_ipt_name_GameInput, view.m_ipt_password_GameInput, view.m_ipt_repeat_GameInput];

    public override void WinClose() => Prompt.Answer(null);

    // Whoever is used to the tab key would otherwise type the password into the name, where it can be read.
    public override void Update()
    {
        if (!Input.KeyPressed(Key.Tab))
            return;

        var shown = Array.FindAll(Fields, field => field.IsRunning);
        if (shown.Length > 0)
            shown[(Array.FindIndex(shown, field => field.IsSelected) + 1) % shown.Length].Select();
    }

    protected override void BindUIData()
    {
        view.m_ipt_name_GameInput.characterLimit = PassportPrompt.LongestName;
        view.m_ipt_name_GameInput.Select();
    }

    protected override void BindUIEvent()
    {
        view.m_frame.AddCloseEvent(() => Prompt.Close(null));
        view.m_btn_continue.OnClick(Submit);
        foreach (var field in Fields)
            field.onEndEdit.AddListener(_ => SubmitOnReturn());
    }

    private void SubmitOnReturn()
    {
        if (Input.KeyPressed(Key.Return) || Input.KeyPressed(Key.KeypadEnter))
            Submit();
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
        view.m_ipt_repeat_GameInput.SetVisible(entry.Key.Length > 0 && Prompt.IsNew(entry));
    }
}
