/*
 * Draws the summary of one alliance and leads on to its members and to a mail to its leader.
 * BindUIData takes one of two ways: a summary in the window's data goes to ReUI at once, while an
 * id sends a search, whose first result reaches ReUI through the handler in Listen. ReUI stores
 * the summary in m_guildInfo, which the buttons read when they are pressed, not when they are
 * bound.
 */
using Protomsg;

namespace Client;

/// <summary>Another alliance at a glance. Opened with its summary, or with its id, for which the server is asked.</summary>
public sealed class UI_Win_GuildViewMediator(SceneObject go) : WindowMediator<UI_Win_GuildViewView>(go)
{
    private const int TitleText = 730021, TaggedNameText = 300030, PowerText = 300233, LeaderText = 730077, TerritoryText = 730078;
    private const int GiftText = 730079, LevelText = 180306, MembersText = 730080;

    private GuildBriefData? m_guildInfo;

    protected override void Listen() => On(CmdConstant.QueryOtherAllianceBaseInfo, reply =>
    {
        // An empty search result changes nothing: the main pane stays hidden if no summary came
        // before.
        if (reply.Guilds.Count > 0)
            ReUI(reply.Guilds[0]);
    });

    protected override void BindUIData()
    {
        view.m_UI_Model_Window_Type3.setWindowTitle(Text(TitleText));
        view.m_UI_btn_comment.SetVisible(false);
        // Hidden when only an id is known, until ReUI shows it with the server's summary.
        view.m_pl_rect0.SetVisible(view.data is GuildBriefData);
        if (view.data is GuildBriefData guild)
            ReUI(guild);
        else if (OpenData(0L) is var id and not 0)
            Send(new MsgCL2GSGuildSearchRequest { SearchCondition = new() { GuildId = (ulong)id } });
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        view.m_UI_btn_menber.OnClick(() => UI.s_AllianceMember.Show(m_guildInfo));
        view.m_UI_btn_comment.OnClick(() => UI.s_AllianceMsg.Show(m_guildInfo));
        view.m_UI_btn_mail.OnClick(() => PrivateTalk.Begin(
            m_guildInfo!.MasterId, m_guildInfo.MasterName, m_guildInfo.MasterHead, m_guildInfo.GuildId, m_guildInfo.Name));
        view.m_btn_trans_GameButton.OnClick(() =>
        {
            // Without a summary or with an empty bulletin there is nothing to translate, and the
            // translator is not called.
            if (!string.IsNullOrEmpty(m_guildInfo?.Bulletin))
                ClientUtils.TranslatorSDK(view.m_lbl_desc_LanguageText);
        });
    }

    /// <summary>Before the first summary there is nothing to see and no button to press.</summary>
    private void ReUI(GuildBriefData guild)
    {
        m_guildInfo = guild;
        view.m_pl_rect0.SetVisible(true);
        view.m_lbl_guildName_LanguageText.Set(TaggedNameText, guild.ShortName, guild.Name);
        view.m_lbl_power_LanguageText.Set(PowerText, ClientUtils.FormatComma((long)guild.TotalPower));
        view.m_lbl_master_LanguageText.Set(LeaderText, guild.MasterName);
        view.m_lbl_terrtroy_LanguageText.Set(TerritoryText, guild.Territory);
        // Two texts are nested: the gift level is first put into the level text, and that result
        // into the gift text.
        view.m_lbl_gift_LanguageText.Set(GiftText, Text(LevelText, guild.GiftLevel));
        view.m_lbl_member_LanguageText.Set(MembersText, guild.MemberCount, guild.MemberLimit);
        view.m_lbl_desc_LanguageText.text = guild.Bulletin;
        view.m_UI_flag.setData(guild.Icon);
    }
}
