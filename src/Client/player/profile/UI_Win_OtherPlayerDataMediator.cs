/*
 * Shows another player's card with the actions that concern him. A record or a city is drawn at
 * once, while an id leaves the card hidden behind a spinner until the server has answered.
 * m_askedId holds that id during the wait and is 0 otherwise, which tells Ask and OnLord whether
 * anything is outstanding. Whatever the source, Show puts the record into m_lord, and the buttons
 * read it from there when clicked.
 */
using Protomsg;

namespace Client;

/// <summary>Another player's profile. Opened with a <see cref="PlayerLordInfo"/>, a city on the map, or an id to ask about.</summary>
public sealed class UI_Win_OtherPlayerDataMediator(SceneObject go) : WindowMediator<UI_Win_OtherPlayerDataView>(go)
{
    private const int InviteText = 730347, ChatLockedText = 750002;
    private const int PrivateChannel = 100;

    /// <summary>
    /// Starts as an empty record, so handlers that read it before Show meet defaults and not null.
    /// </summary>
    private PlayerLordInfo m_lord = new();
    private long m_askedId;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    protected override void Listen()
    {
        On<MsgGS2CLQueryPlayerLordInfoReply>(OnLord);

        // What was asked over the old link is never answered.
        On(nameof(MsgGS2CLEnterGameReply), Ask);
    }

    protected override void BindUIData()
    {
        view.m_card.SetVisible(false);
        view.m_btn.SetVisible(false);
        // Stays 0 when the window was opened with a record or a city, and then Ask sends nothing.
        m_askedId = OpenData(0L);
        view.m_UI_Common_Spin.SetVisible(m_askedId != 0);
        Ask();
        if (view.data is PlayerLordInfo lord)
            Show(lord);
        else if (view.data is CastleLandObjData city)
            Show(Lords.Of(city));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_card.m_btn_name_GameButton.OnClick(() => Lords.CopyName(m_lord.Name));
        view.m_UI_Item_PlayerDataMore.OnClick(OpenRecord);
        view.m_UI_Item_PlayerDataAlliance.OnClick(OpenAlliance);
        view.m_UI_Item_PlayerDataChat.OnClick(OpenChat);
        view.m_UI_Item_PlayerDataMail.OnClick(() => UI.s_writeAMail.Show(new WriteMailParam
        {
            writeType = WriteMailType.Person,
            receiverInfo = new WriteMailReceiverInfo { stableRid = (long)m_lord.PlayerId, stableName = m_lord.Name },
        }));
    }

    private void Ask()
    {
        // Also reached after a new login, when a question still open has to be sent again.
        if (m_askedId != 0)
            Proxy<PlayerProxy>().SendQueryPlayerLordInfo(m_askedId);
    }

    private void OnLord(MsgGS2CLQueryPlayerLordInfoReply reply)
    {
        // Replies to questions of other windows arrive here too. One that carries a different id
        // is dropped; one without Info cannot be told apart and counts as the answer.
        if (m_askedId == 0 || (reply.Info != null && (long)reply.Info.PlayerId != m_askedId))
            return;

        // Cleared before the result is used, so that neither a second reply nor a new login starts
        // the process again.
        m_askedId = 0;
        view.m_UI_Common_Spin.SetVisible(false);
        if (reply.ErrorCode == 0 && reply.Info != null)
            Show(reply.Info);
        else
            Close();
    }

    private void Show(PlayerLordInfo lord)
    {
        m_lord = lord;
        view.m_card.SetVisible(true);
        view.m_btn.SetVisible(true);
        view.m_card.Show(lord);
        // The alliance button has a use if the lord has an alliance to look at or the player has
        // one to invite him to. Only when both are missing is it greyed and disabled.
        if (lord.GuildId != 0 || Alliance.HasJoinGuild())
            return;

        var button = view.m_UI_Item_PlayerDataAlliance;
        button.gameObject.GetOrAdd<MakeChildrenGray>().Gray();
        button.m_bg_btn_GameButton.Enabled = false;
    }

    /// <summary>
    /// A city is handed on as it is, without a server record, which makes the record window ask for
    /// one and so obtain the counts that a city lacks. Otherwise m_lord is already complete enough
    /// to be shown without asking.
    /// </summary>
    private void OpenRecord() => UI.s_PlayerPower.Show(view.data is CastleLandObjData city
        ? new OtherPlayerPowerViewData { CastleLandData = city }
        : new OtherPlayerPowerViewData { OtherPlayerLordInfo = m_lord });

    private void OpenAlliance()
    {
        // Without an alliance the lord can be invited, after a question. If an alliance window is
        // already open, this one just closes instead of opening another.
        if (m_lord.GuildId == 0)
            WaryQuestion.Ask(Text(InviteText), () => Alliance.SendInvitePlayer((long)m_lord.PlayerId));
        else if (UI.s_AllianceMember.IsOpen || UI.s_AllianceMain.IsOpen)
            Close();
        else
            UIHelper.ShowAlliance((long)m_lord.GuildId);
    }

    private void OpenChat()
    {
        // A missing row gives a limit of 0, which locks out nobody at level 0 or above. With a
        // limit of 6, level 5 gets the tip and level 6 may chat.
        var limit = Data.Find<ChatChannelDefine>(PrivateChannel)?.lvLimit ?? 0;
        if (Proxy<PlayerProxy>().Level < limit)
        {
            Tip.CreateTip(Text(ChatLockedText, limit), Tip.TipStyle.Middle).Show();
            return;
        }

        Proxy<ChatProxy>().BeginChat(m_lord);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
    }
}
