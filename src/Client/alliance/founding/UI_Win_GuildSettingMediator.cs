/*
 * Runs one window in two modes, chosen on opening by whether the player is in an alliance. A
 * founder starts with a blank name and tag and sends a create request after a question about gems;
 * otherwise the fields come from the alliance's settings, and a changed copy of them is sent.
 * Language, bulletin and join type are edited here and saved together, while name, tag and flag
 * have windows of their own. Both confirm buttons pass through the same checks, and m_filledIn
 * tells the player's edits from values that the window put there.
 */
using Protomsg;

namespace Client;

/// <summary>Founds an alliance, or changes how the own one presents itself.</summary>
public sealed class UI_Win_GuildSettingMediator(SceneObject go) : WindowMediator<UI_Win_GuildSettingView>(go)
{
    private const int FoundTitle = 730044, FoundHeading = 730045, FlagText = 730054, FoundText = 730055;
    private const int SettingsTitle = 730188, SettingsHeading = 730223, SaveText = 730181;
    private const int AllLanguages = 1, AnyoneText = 730050, ByApplicationText = 730051;
    private const int LongestText = 730056, BannedText = 300128, NoNameText = 730221, NoTagText = 730039;

    /// <summary>
    /// Set in InitData, which has to run before BindUIData chooses buttons and texts by it. It
    /// keeps its value while the window is open.
    /// </summary>
    private bool m_isCreate;
    private GuildJoinType m_joinType;
    private int m_language;

    /// <summary>The <see cref="Entered"/> that the window has filled in by itself.</summary>
    private (int Language, string Bulletin, GuildJoinType JoinType) m_filledIn;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    /// <summary>
    /// The order of the elements has to match m_filledIn and the tuples in Save, which are compared
    /// with it or assigned from it by position.
    /// </summary>
    private (int, string, GuildJoinType) Entered => (m_language, view.m_ipt_desc_GameInput.text, m_joinType);

    /// <summary>The founder has chosen a name or, with any type but 0, a tag.</summary>
    public void SetName(int type, string name)
    {
        (type == 0 ? view.m_lbl_name_LanguageText : view.m_lbl_sample_LanguageText).text = name;
        // A null or empty text fails its comparison, so the button works only once both are there.
        // BeginFounding blanks both and thereby starts with it disabled.
        view.m_btn_create.Enable(view.m_lbl_name_LanguageText.text?.Length > 0 && view.m_lbl_sample_LanguageText.text?.Length > 0);
    }

    public void setLan(int language)
    {
        // The id is kept even if the table has no row for it; the label then goes on showing the
        // earlier language.
        m_language = language;
        if (Data.Find<AllianceLanguageSetDefine>(language) is { } row)
            view.m_lbl_curLanguage_LanguageText.Set(row.l_languageID);
    }

    protected override void Listen()
    {
        // Name, tag and flag are simply overwritten, while FillIn spares what the player has
        // edited. A founder has no fields to be filled from settings, so FillIn is left out for
        // him.
        On(CmdConstant.AllianceSettingUpdate, () =>
        {
            ShowPaidSettings();
            if (!m_isCreate)
                FillIn();
        });
        On(CmdConstant.UpdateCurrency, ShowPrice);
    }

    protected override void InitData() => m_isCreate = !Alliance.HasJoinGuild();

    protected override void BindUIData()
    {
        view.m_btn_create.SetVisible(m_isCreate);
        view.m_btn_change.SetVisible(!m_isCreate);
        view.m_btn_edit_GameButton.SetVisible(!m_isCreate);
        view.m_ipt_desc_GameInput.characterLimit = Data.Config.allianceNoticeNum;
        // A starting value for both modes. It has to be set before ShowSettings takes its
        // snapshot, or the language would look like an edit by the player and the alliance's own
        // would not replace it.
        setLan(AllLanguages);
        view.m_UI_BlueSelect.m_lbl_Text_LanguageText.Set(FlagText);
        view.m_UI_BlueSelect.ShowLineTwo(false);
        view.m_btn_change.ShowLineTwo(false);
        view.m_UI_Model_Window_Type3.setWindowTitle(Text(m_isCreate ? FoundTitle : SettingsTitle));
        view.m_lbl_title_LanguageText.Set(m_isCreate ? FoundHeading : SettingsHeading);
        if (m_isCreate)
            BeginFounding();
        else
            ShowSettings();
        // FillIn shows the join type too, but it does not run for a founder and returns early
        // while there are no settings, so the label is set here in any case.
        ShowJoinType();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        // With two join types, a step back and a step forward lead to the same one, so both arrows
        // share a handler.
        view.m_btn_left_GameButton.OnClick(NextType);
        view.m_btn_right_GameButton.OnClick(NextType);
        view.m_btn_language_GameButton.OnClick(() => UI.s_AllianceLan.Show(m_language));
        view.m_UI_BlueSelect.OnClick(() => UI.s_AllianceFlag.Show(view.m_UI_GuildFlag));
        view.m_btn_rename_GameButton.OnClick(() => UI.s_AllianceNameEdit.Show(GuildChangeType.GuildName));
        view.m_btn_sample_GameButton.OnClick(() => UI.s_AllianceNameEdit.Show(GuildChangeType.GuildShortName));
        view.m_btn_edit_GameButton.OnClick(OnWelcomeEdit);
        view.m_ipt_desc_GameInput.onValueChanged.AddListener(OnDesChange);
        view.m_btn_create.OnOrder(() => UnlessFaulty(Found));
        view.m_btn_change.OnClick(() => UnlessFaulty(Save));
    }

    private void BeginFounding()
    {
        view.m_UI_GuildFlag.RandomFlag();
        view.m_btn_create.SetText(Text(FoundText));
        ShowPrice();
        SetName(0, "");
        SetName(1, "");
    }

    private void ShowPrice() => view.m_btn_create.ShowGems(Data.Config.allianceEstablishCost);

    private void ShowSettings()
    {
        // Asked for now because the welcome window reads the proxy's copy of the mail when it
        // opens.
        Alliance.SendGetGuildWelcomeMailRequest();
        view.m_btn_change.m_lbl_Text_LanguageText.Set(SaveText);
        view.m_img_redpoint_PolygonImage.SetVisible(WelcomeMailReminder.IsDue);
        ShowPaidSettings();
        // Taken just before FillIn, so that all three fields count as untouched and accept the
        // alliance's values.
        m_filledIn = Entered;
        FillIn();
    }

    /// <summary>What the player is about to change stays.</summary>
    private void FillIn()
    {
        // A field is replaced only while it still holds what the window put there. If language 1
        // was filled in, the player picked 3 and an update brings 2, then 3 differs from 1 and
        // stays. The snapshot moves on to 2 all the same, so a field the player left alone follows
        // the next update as well.
        if (Alliance.GetGuildSetting() is not { } settings)
            return;

        if (m_language == m_filledIn.Language)
            setLan(settings.Language);
        if (view.m_ipt_desc_GameInput.text == m_filledIn.Bulletin)
            view.m_ipt_desc_GameInput.text = settings.Bulletin;
        if (m_joinType == m_filledIn.JoinType)
            m_joinType = settings.JoinType;
        ShowJoinType();
        m_filledIn = (settings.Language, settings.Bulletin, settings.JoinType);
    }

    /// <summary>What has editors of its own.</summary>
    private void ShowPaidSettings()
    {
        // Without settings the texts stay as they are, such as the name a founder has already
        // chosen.
        if (Alliance.GetGuildSetting() is not { } settings)
            return;

        view.m_lbl_name_LanguageText.text = settings.Name;
        view.m_lbl_sample_LanguageText.text = settings.ShortName;
        view.m_UI_GuildFlag.setData(Alliance.GuildFlagSigns);
    }

    private void NextType()
    {
        // Whatever is not Allow steps to Allow. ShowJoinType likewise treats whatever is not Apply
        // as open to anyone.
        m_joinType = m_joinType == GuildJoinType.KGuildJoinTypeAllow
            ? GuildJoinType.KGuildJoinTypeApply
            : GuildJoinType.KGuildJoinTypeAllow;
        ShowJoinType();
    }

    private void ShowJoinType() =>
        view.m_lbl_mid_LanguageText.Set(m_joinType == GuildJoinType.KGuildJoinTypeApply ? ByApplicationText : AnyoneText);

    private void OnDesChange(string text)
    {
        // The input has the same number as its character limit, so the test is for reaching it,
        // not for passing it: with a limit of 100, the tip comes at the 100th character.
        var limit = Data.Config.allianceNoticeNum;
        if (text.Length >= limit)
            Tip.CreateTip(LongestText, limit).Show();
    }

    private void OnWelcomeEdit()
    {
        // IsDue also asks for the right to edit. Someone without it opens the editor without
        // marking the reminder as seen, and is still reminded if he gets the right later.
        if (WelcomeMailReminder.IsDue)
            WelcomeMailReminder.MarkSeen();
        view.m_img_redpoint_PolygonImage.SetVisible(false);
        UI.s_AllianceWelcomeEdit.Show();
    }

    /// <summary>
    /// Stops at the first fault, so the player sees one tip at a time, and runs the action only
    /// when there is none.
    /// </summary>
    private void UnlessFaulty(Action confirm)
    {
        var config = Data.Config;
        if (BannedWord.ChackHasBannedWord(view.m_ipt_desc_GameInput.text))
            Tip.CreateTip(BannedText).Show();
        else if (string.IsNullOrEmpty(view.m_lbl_name_LanguageText.text))
            Tip.CreateTip(NoNameText, config.allianceNameMin, config.allianceNameMax).Show();
        else if (string.IsNullOrEmpty(view.m_lbl_sample_LanguageText.text))
            Tip.CreateTip(NoTagText, config.allianceAbbreviationMin, config.allianceAbbreviationMax).Show();
        else
            confirm();
    }

    /// <summary>One request at a time; after a refusal the founder can change what was wrong and try again.</summary>
    private void Found()
    {
        // The price is passed as a function and the fields are read inside the request, so both
        // are taken when they are needed and not at the click.
        if (!IsWaiting)
            GemSpending.Ask(() => Data.Config.allianceEstablishCost, () => Request<MsgGS2CLGuildCreateReply>(() => Alliance.SendCreateGuild(
                view.m_lbl_sample_LanguageText.text!, view.m_lbl_name_LanguageText.text!, view.m_ipt_desc_GameInput.text, m_language,
                (int)m_joinType, view.m_UI_GuildFlag.GetSigns())));
    }

    private void Save()
    {
        // Works on a clone, so the proxy's settings stay untouched if the server refuses. With no
        // settings, or none of the three values changed, the window closes without a request.
        if (Alliance.GetGuildSetting()?.Clone() is not { } settings
            || (settings.Language, settings.Bulletin, settings.JoinType) == Entered)
        {
            Close();
            return;
        }

        (settings.Language, settings.Bulletin, settings.JoinType) = Entered;
        RequestAndClose<MsgGS2CLGuildUpdateParamReply>(
            () => Alliance.SendChangeGuildSettingRequest(GuildParamChangeType.KGuildParamChangeTypeNone, settings));
    }
}
