/*
 * Edits either the alliance's name or its tag, as the GuildChangeType passed on opening decides.
 * OnTextChange checks each new text against AllianceNameRules and, if it passes, asks the server
 * whether it is free. OnChecked takes the answer, and Judge shows the marks and enables the
 * button. A player without an alliance hands the text to the settings window, while a member pays
 * gems and sends the changed settings.
 */
using Protomsg;

namespace Client;

/// <summary>Takes an alliance's name or tag and asks the server whether it is free. A founder hands it back, an officer pays for the change.</summary>
public sealed class UI_Win_GuildChangeNameMediator(SceneObject go) : WindowMediator<UI_Win_GuildChangeNameView>(go)
{
    private const int NameTitle = 730046, NameRuleText = 730047, TagTitle = 730034, TagRuleText = 730037, LeftText = 730035;
    private const int NameTakenText = 730043, TagTakenText = 730040;

    private GuildChangeType m_changeType;
    private bool m_isCreate;
    private int m_price;
    /// <summary>
    /// Stays empty, with a price of 0, for a founder, because InitData returns before setting
    /// either.
    /// </summary>
    private string m_current = "";

    /// <summary>The newest text that the server was asked about. Answers to earlier ones come first and say nothing about it.</summary>
    private int m_checksUnderWay;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    private bool IsTag => m_changeType == GuildChangeType.GuildShortName;

    private string Wish => view.m_ipt_name_GameInput.text;

    protected override void Listen()
    {
        On<MsgCL2GSGuildNameCheckReply>(OnChecked);
        On(CmdConstant.UpdateCurrency, ShowPrice);

        // The window before this one may have just changed it.
        On(CmdConstant.AllianceSettingUpdate, () =>
        {
            // Keeps what the player has typed. An untouched field follows the new value; a typed
            // text that now equals it is judged again, which takes its marks away; anything else
            // is left alone.
            var former = m_current;
            InitData();
            if (Wish == former)
                view.m_ipt_name_GameInput.text = m_current;
            else if (Wish == m_current)
                OnTextChange(Wish);
        });
    }

    protected override void InitData()
    {
        m_changeType = OpenData<GuildChangeType>();
        m_isCreate = !Alliance.HasJoinGuild();
        var (settings, config) = (Alliance.GetGuildSetting(), Data.Config);
        if (m_isCreate || settings == null)
            return;

        m_current = IsTag ? settings.ShortName : settings.Name;
        m_price = IsTag ? config.allianceAbbreviationAmend : config.allianceNameAmend;
    }

    protected override void BindUIData()
    {
        var config = Data.Config;
        view.m_UI_Model_Window_TypeMid.setWindowTitle(Text(IsTag ? TagTitle : NameTitle));
        if (IsTag)
        {
            view.m_lbl_des_LanguageText.Set(TagRuleText, config.allianceAbbreviationMin, config.allianceAbbreviationMax);
            // The tag is limited in characters, so the field can enforce it. A name is limited in
            // bytes, which OnTextChange handles by cutting.
            view.m_ipt_name_GameInput.characterLimit = config.allianceAbbreviationMax;
        }
        else
        {
            view.m_lbl_des_LanguageText.Set(NameRuleText, config.allianceNameMin, config.allianceNameMax);
        }

        view.m_UI_BlueSure.SetVisible(m_isCreate);
        view.m_btn_change.SetVisible(!m_isCreate);
        ShowPrice();
        view.m_ipt_name_GameInput.text = m_current;
        // Sets the counter and the marks for the starting text. No request goes out, as the text
        // equals m_current.
        OnTextChange(m_current);
        view.m_ipt_name_GameInput.TakeKeyboard();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_ipt_name_GameInput.onValueChanged.AddListener(OnTextChange);
        view.m_UI_BlueSure.OnClick(HandBack);
        // The price is passed as a function because InitData can change m_price after the button
        // is bound.
        view.m_btn_change.OnOrder(() => GemSpending.Ask(() => m_price, Change));
    }

    private void ShowPrice() => view.m_btn_change.ShowGems(m_price);

    private void OnTextChange(string text)
    {
        var (left, error) = IsTag ? AllianceNameRules.CheckTag(text) : AllianceNameRules.CheckName(text);
        // With a limit of 20 bytes, a name of 22 leaves -2 and is cut.
        if (left < 0 && !IsTag)
        {
            // Setting the shorter text runs this again.
            view.m_ipt_name_GameInput.text = ClientUtils.GetValidNameByLimitLength(text, Data.Config.allianceNameMax);
            return;
        }

        view.m_lbl_textCount_LanguageText.Set(LeftText, Math.Max(0, left));
        // Locks the buttons until an answer to this very text arrives.
        Judge(error, isFree: false);
        if (error != null || text == m_current)
            return;

        // Counts requests still unanswered. After two quick letters it is 2; the first answer
        // lowers it to 1 and is ignored, the second brings it to 0 and counts. This relies on one
        // answer for each request.
        m_checksUnderWay++;
        Alliance.SendCheckRename(m_changeType, text);
    }

    private void OnChecked(MsgCL2GSGuildNameCheckReply reply)
    {
        m_checksUnderWay = Math.Max(0, m_checksUnderWay - 1);
        // Checked again, since the text may have become invalid or gone back to the current one
        // after the request, and neither sends a new one.
        var (_, error) = IsTag ? AllianceNameRules.CheckTag(Wish) : AllianceNameRules.CheckName(Wish);
        if (m_checksUnderWay > 0 || error != null || Wish == m_current)
            return;

        var isFree = reply.ErrorCode == 0;
        Judge(isFree ? null : Text(IsTag ? TagTakenText : NameTakenText), isFree);
    }

    /// <summary>An empty field asks for a name by itself, and needs no reproach.</summary>
    private void Judge(string? error, bool isFree)
    {
        view.m_lbl_error_LanguageText.text = Wish == "" ? "" : error;
        // No error with isFree false is the waiting state: neither mark shows and both buttons are
        // off.
        view.m_img_redMark_PolygonImage.SetVisible(Wish != "" && error != null);
        view.m_img_greenMark_PolygonImage.SetVisible(isFree);
        view.m_UI_BlueSure.Enable(isFree);
        view.m_btn_change.Enable(isFree);
    }

    private void HandBack()
    {
        // SetName takes 1 for the tag and 0 for the name. If the settings window is gone, the
        // choice is dropped.
        Facade.RetrieveMediator<UI_Win_GuildSettingMediator>()?.SetName(IsTag ? 1 : 0, Wish);
        Close();
    }

    private void Change()
    {
        // Works on a copy, so a refused change doesn't leave the new text in the settings held
        // here.
        if (Alliance.GetGuildSetting()?.Clone() is not { } settings)
            return;

        if (IsTag)
            settings.ShortName = Wish;
        else
            settings.Name = Wish;
        RequestAndClose<MsgGS2CLGuildUpdateParamReply>(() => Alliance.SendChangeGuildSettingRequest(
            IsTag ? GuildParamChangeType.KGuildParamChangeTypeShortName : GuildParamChangeType.KGuildParamChangeTypeName, settings));
    }
}
