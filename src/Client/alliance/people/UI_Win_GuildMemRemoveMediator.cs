/*
 * Sends the removal of a member together with one of six reasons. OnOK does nothing until a reason
 * is ticked, then looks for a refusal that can be told without the server. A refusal is shown and
 * closes the window; otherwise the request goes out and the window stays open for now.
 */
using Engine.Typography;
using Protomsg;

namespace Client;

/// <summary>Removes a member from the own alliance, for a reason. Opened with the member or their id; the notice of the removal closes it.</summary>
public sealed class UI_Win_GuildMemRemoveMediator(SceneObject go) : WindowMediator<UI_Win_GuildMemRemoveView>(go)
{
    private const int TitleText = 3220067, NoRightText = 730137, NoMemberText = 730324, NoAllianceText = 732029;
    private const int FirstReason = 101;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    private long MemberId => view.data is GuildMemberData member ? (long)member.PlayerId : OpenData(-1L);

    /// <summary>
    /// The order is part of the request, since the index is added to FirstReason: the third box
    /// sends 101 + 2 = 103.
    /// </summary>
    private GameToggle[] Reasons =>
    [
        view.m_ck_box1_GameToggle, view.m_ck_box2_GameToggle, view.m_ck_box3_GameToggle,
        view.m_ck_box4_GameToggle, view.m_ck_box5_GameToggle, view.m_ck_box6_GameToggle,
    ];

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setWindowTitle(Text(TitleText, RichText.Escape(Alliance.GetGuildMember(MemberId)?.Name ?? "")));
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_UI_Blue.OnClick(Close);
        view.m_UI_Red.OnOrder(OnOK);
    }

    private void OnOK()
    {
        var reason = Array.FindIndex(Reasons, toggle => toggle.IsOn);
        if (reason < 0)
            return;

        var playerId = MemberId;
        // The first refusal that applies wins, and 0 means none. It is checked on the press
        // because membership and rights can change while the window is open.
        var refusal = Proxy<PlayerProxy>().GuildId == 0 || Alliance.GetGuild() == null ? NoAllianceText
            : !Alliance.IsGuildMember(playerId) ? NoMemberText
            : !Alliance.GetSelfRoot(GuildRoot.removeMember) ? NoRightText
            : 0;
        if (refusal == 0)
        {
            Request<MsgGS2CLGuildKickMemberReply>(() => Alliance.SendGuildKickMember(playerId, FirstReason + reason));
            return;
        }

        Tip.CreateTip(refusal).Show();
        Close();
    }
}
