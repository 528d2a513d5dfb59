/*
 * Offers five ranks as toggles and sends the chosen one for the member it was opened with.
 * InitData keeps the member and their rank at opening, which the other methods rely on. OnOK sorts
 * out an unchanged rank and asks for confirmation before the lead is handed over; both ways then
 * go through SendServer, which makes the last checks. The window closes once the member list shows
 * a different rank.
 */
using Engine.Typography;
using Protomsg;

namespace Client;

/// <summary>Gives a member of the own alliance another rank; the fifth hands over the lead.</summary>
public sealed class UI_Win_GuildMemUpgradeMediator(SceneObject go) : WindowMediator<UI_Win_GuildMemUpgradeView>(go)
{
    private const int TitleText = 3220066, SameRankText = 730326, TooHighText = 730149, NoSeatText = 730217;
    private const int HandOverText = 730150, HandOverTitle = 730185, ConfirmText = 730154, CancelText = 730155;
    private const int OfficerSeats = 8;

    private GuildMemberData m_member = null!;
    private GuildPosition m_rank;
    private GuildPosition m_selectedLv;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    protected override void Listen()
    {
        On([CmdConstant.AllianceUpdateMembers, nameof(MsgGS2CLGuildQueryReply)], () =>
        {
            // A member who has left gives null, which also differs from m_rank and closes the
            // window. Updates about other members leave it open.
            if (Alliance.GetGuildMember((long)m_member.PlayerId)?.Position != m_rank)
                Close();
        });
    }

    protected override void InitData()
    {
        m_member = OpenData<GuildMemberData>();
        m_rank = m_member.Position;
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setWindowTitle(Text(TitleText, RichText.Escape(m_member.Name)));
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_UI_sure.OnOrder(OnOK);
        GameToggle[] toggles =
            [view.m_ck_r1_GameToggle, view.m_ck_r2_GameToggle, view.m_ck_r3_GameToggle, view.m_ck_r4_GameToggle, view.m_ck_r5_GameToggle];
        for (var rank = GuildPosition.KGuildPositionMember; rank <= GuildPosition.KGuildPositionMaster; rank++)
        {
            // The handlers need a copy for each round: a for loop has a single variable, and after
            // the loop they would all read the value past the highest rank.
            var chosen = rank;
            var toggle = toggles[(int)rank - 1];
            // m_selectedLv is set nowhere else, so the handler is attached before the present rank
            // is ticked below.
            toggle.OnChosen(() => m_selectedLv = chosen);
            toggle.IsOn = rank == m_member.Position;
        }

        view.m_ck_r5_GameToggle.SetVisible(Alliance.GetSelfRoot(GuildRoot.endGuild));
    }

    private void OnOK()
    {
        if (m_selectedLv == m_member.Position)
            Tip.CreateTip(Text(SameRankText, $"R{(int)m_selectedLv}"), Tip.TipStyle.Middle).Show();
        else if (m_selectedLv != GuildPosition.KGuildPositionMaster)
            SendServer();
        else
            Alert.CreateAlert(Text(HandOverText, RichText.Escape(m_member.Name)), Text(HandOverTitle))
                .SetLeftButton(SendServer, Text(ConfirmText)).SetRightButton(null, Text(CancelText)).Show();
    }

    private void SendServer()
    {
        var own = Alliance.OwnPosition;
        if (own == GuildPosition.KGuildPositionNone)
            return;

        // The seats are counted in the first group of levels; with 7 taken the request passes,
        // with 8 it stops. Next, whoever is below the leader can only give ranks under their own:
        // rank 4 may give 3 but not 4.
        if (m_selectedLv == GuildPosition.KGuildPositionViceMaster && Alliance.GetGuildMemberLevels()[0].members.Count == OfficerSeats)
            Tip.CreateTip(NoSeatText).Show();
        else if (own < GuildPosition.KGuildPositionMaster && m_selectedLv >= own)
            Tip.CreateTip(TooHighText).Show();
        else
            Request<MsgGS2CLGuildChangePositionReply>(() => Alliance.SendGuildChangePosition((long)m_member.PlayerId, m_selectedLv));
    }
}
