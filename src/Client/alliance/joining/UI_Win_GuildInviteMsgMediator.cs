/*
 * Presents one recommended alliance, taken from the window's open data, with a randomly picked
 * motto, and offers to join it or look closer. The join button sends a request for the alliance
 * shown; the reply closes the window whatever its error code, after a tip when there was no error
 * and the model still has no alliance for the player.
 */
using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>Recommends an alliance to a player without one. Opened with its summary; any other window sends it away.</summary>
public sealed class UI_Win_GuildInviteMsgMediator(SceneObject go) : WindowMediator<UI_Win_GuildInviteMsgView>(go)
{
    private const int TaggedNameText = 300030, AppliedText = 730345;

    private GuildBriefData m_currentGuild = null!;

    /// <summary>The next alliance can be recommended.</summary>
    public override void WinClose() => FindMediator<GlobalAllianceHelpMediator>()?.ReTime();

    protected override void Listen()
    {
        On(CmdConstant.OnShowUI, shown =>
        {
            if (shown != UI.s_AllianceInviteTip)
                Close();
        });
        On<MsgGS2CLGuildJoinReply>(reply =>
        {
            if (reply.ErrorCode == 0 && !Proxy<AllianceProxy>().HasJoinGuild())
                Tip.CreateTip(AppliedText).Show();
            Close();
        });
    }

    protected override void InitData() => m_currentGuild = OpenData<GuildBriefData>();

    protected override void BindUIData()
    {
        var mottoes = Data.Config.allianceRandomManifesto;
        view.m_lbl_name_LanguageText.Set(TaggedNameText, m_currentGuild.ShortName, m_currentGuild.Name);
        // The config holds text ids as strings, so the picked entry is parsed to a number before
        // the label looks it up. The invariant culture keeps the result independent of the
        // device's regional settings.
        view.m_lbl_desc_LanguageText.Set(int.Parse(mottoes[Dice.Range(0, mottoes.Count)], CultureInfo.InvariantCulture));
        view.m_UI_GuildFlag.setData(m_currentGuild.Icon);
        view.m_UI_PlayerHead.LoadHeadCountry(0, m_currentGuild.MasterHead);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_close_GameButton.OnClick(Close);
        view.m_UI_jion.OnOrder(() =>
            Request<MsgGS2CLGuildJoinReply>(() => Proxy<AllianceProxy>().SendJoinGuild((long)m_currentGuild.GuildId)));
        view.m_UI_view.OnClick(() => UI.s_AllianceInfo.Show(m_currentGuild));
    }
}
