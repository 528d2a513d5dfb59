/*
 * Shows the members of another alliance grouped by rank, with its leader apart from the list.
 * InitData takes the summary from the window's data and asks the server for the members; OnMembers
 * sorts the matching reply into the groups of m_ranks and hands the leader to RePlayer. The
 * leader's portrait and the list both open the same menu, through which a player can be looked up
 * or written to.
 */
using Protomsg;

namespace Client;

/// <summary>The members of another alliance. Opened with its summary.</summary>
public sealed class UI_Win_GuildMemberMediator(SceneObject go) : WindowMediator<UI_Win_GuildMemberView>(go)
{
    private readonly MemberMenu m_menu = new(go);
    /// <summary>
    /// One group for each rank below the leader, the highest first, with only the vice master's
    /// selected at the start. The groups are made once and refilled by each reply, so their
    /// selection outlasts it.
    /// </summary>
    private readonly List<GuildMemberLevel> m_ranks = [.. Data.All<AllianceMemberDefine>()
        .Where(row => row.ID == row.lv && row.lv < (int)GuildPosition.KGuildPositionMaster).OrderByDescending(row => row.lv)
        .Select(row => new GuildMemberLevel(row) { selected = row.lv == (int)GuildPosition.KGuildPositionViceMaster })];

    private MemberList m_list = null!;
    private GuildBriefData? m_guildInfo;
    private GuildMemberData? m_leader;

    public override void WinClose() => m_menu.Close();

    protected override void Listen()
    {
        On(CmdConstant.QueryOtherAllianceDetailInfo, OnMembers);
        // Ends the wait on any query reply, even for another alliance or with an error; filling
        // the list is left to OnMembers.
        On<MsgGS2CLGuildQueryReply>(_ => view.m_pl_wait.SetVisible(false));
    }

    protected override void InitData()
    {
        m_guildInfo = view.data as GuildBriefData;
        // Without a summary the id is 0, and SendGuildQuery sends nothing for that.
        Proxy<AllianceProxy>().SendGuildQuery((long)(m_guildInfo?.GuildId ?? 0));
    }

    protected override void BindUIEvent()
    {
        m_list = new MemberList(view.m_sv_list_ListView, ShowPopMemu);

        // Until they have come, no rank can be called empty.
        view.m_pl_rect1.SetVisible(false);
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        view.m_btn_member_info_GameButton.SetVisible(false);
        view.m_btn_PlayerHead_GameButton.OnClick(() =>
        {
            if (m_leader != null)
                ShowPopMemu(m_leader, view.m_btn_PlayerHead_GameButton.Object);
        });
    }

    /// <summary>Replies for other alliances belong to other windows.</summary>
    private void OnMembers(MsgGS2CLGuildQueryReply reply)
    {
        if (reply.GuildId != m_guildInfo?.GuildId)
            return;

        foreach (var rank in m_ranks)
        {
            rank.members.Clear();
            // A player listed twice in a rank is kept once, by the first entry. The leader's rank
            // has no group, so the leader does not appear among the rows.
            rank.members.AddRange(reply.Members.Where(member => (int)member.Position == rank.t_define.lv).DistinctBy(member => member.PlayerId));
        }

        view.m_pl_rect1.SetVisible(true);
        m_list.Show(m_ranks);
        // The summary's master id picks the leader. If the reply does not contain that player, the
        // leader found earlier stays.
        m_leader = reply.Members.FirstOrDefault(member => member.PlayerId == m_guildInfo.MasterId) ?? m_leader;
        if (m_leader != null)
            RePlayer(m_leader);
    }

    private void RePlayer(GuildMemberData leader)
    {
        view.m_lbl_name_LanguageText.text = leader.Name;
        view.m_lbl_power1_LanguageText.text = ClientUtils.FormatComma((long)leader.BattlePower);
        view.m_lbl_kill_LanguageText.text = ClientUtils.FormatComma((long)leader.KillCount);
        view.m_UI_PlayerHead.LoadHeadCountry(0, leader.Head);
        if (Data.Find<AllianceMemberDefine>((int)leader.Position) is { } rank)
            ClientUtils.LoadSprite(view.m_img_icon_PolygonImage, rank.icon);
    }

    private void ShowPopMemu(GuildMemberData member, SceneObject anchor) => m_menu.Open(anchor, menu =>
    {
        m_menu.Offer(menu.m_UI_info, () =>
        {
            // The info window may still be open on another player, so it is closed before it is
            // shown with this id.
            UI.s_OtherPlayerInfo.Close();
            UI.s_OtherPlayerInfo.Show((long)member.PlayerId);
        });
        m_menu.Offer(menu.m_UI_mail, () =>
            PrivateTalk.Begin(member.PlayerId, member.Name, member.Head, m_guildInfo!.GuildId, m_guildInfo.Name));
    });
}
