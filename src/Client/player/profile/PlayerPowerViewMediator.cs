/*
 * Draws one player's record, where m_other decides whose: null means the player's own. InitData
 * settles that first and then asks the server for the lord's record, if it is missing, and for the
 * battle statistics, which it asks for again at intervals. Each accepted reply is stored in a
 * field and followed by BindUIData, which draws whatever is known so far. Values still missing are
 * passed on as null and appear as dashes.
 */
using Protomsg;

namespace Client;

/// <summary>A player's record. Opened with an <see cref="OtherPlayerPowerViewData"/>, or without data for the player's own.</summary>
public sealed class PlayerPowerViewMediator(SceneObject go) : WindowMediator<PlayerPowerViewView>(go)
{
    private const int PowerText = 610014, KillsText = 610001;
    private const int Buildings = 610004, Research = 610005, Troops = 610006, Heroes = 610007;
    private const int HighestPower = 610009, Victories = 610010, Defeats = 610011, Losses = 610012, Scouted = 610013;
    private const int Gathered = 610016, Sent = 610017, Helped = 610018;
    private const string CopyIcon = "ui_setting[btn_set_copy]";
    private const double QuerySeconds = 10;

    private readonly KillTip m_kills = new();
    private OtherPlayerPowerViewData? m_other;
    private BattleStatistics? m_battles;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    /// <summary>
    /// Depends on m_other, so it is right only after InitData has set that field.
    /// </summary>
    private long ShownId => m_other?.GetPlayerRid() ?? Player.Rid;

    protected override void Listen()
    {
        On([CmdConstant.UpdatePlayerName, CmdConstant.UpdatePlayerPower], BindUIData);
        On<MsgGS2CLQueryPlayerLordInfoReply>(OnLord);
    }

    protected override void InitData()
    {
        // A city that belongs to the player is treated like no data, so his own record opens with
        // the breakdown of power. Data that carries a server record is taken as it is, whatever
        // its id.
        if (view.data is OtherPlayerPowerViewData other && (other.OtherPlayerLordInfo != null || other.GetPlayerRid() != Player.Rid))
            m_other = other;
        // Only a city was given, and it lacks the counts for scouting, gathering and help; OnLord
        // adds them when the reply comes.
        if (m_other is { OtherPlayerLordInfo: null })
            Player.SendQueryPlayerLordInfo(ShownId);
        QueryBattles();
        Every(QuerySeconds, QueryBattles);
    }

    protected override void BindUIData()
    {
        // Null as long as another player's city is shown without the server's record.
        var lord = m_other == null ? Lords.Own() : m_other.OtherPlayerLordInfo;
        // The own record is wrapped in the same type, so that name, power and kills are read
        // through the same getters in both cases.
        var shown = m_other ?? new OtherPlayerPowerViewData { OtherPlayerLordInfo = lord };
        // The portrait prefers the server's record, whereas the getters below ask the city first.
        view.m_UI_Model_PlayerHead.LoadPlayerIcon2(lord?.Head ?? shown.GetHeadIcon());
        view.m_lbl_name_LanguageText.text = shown.GetPlayerName();
        view.m_lbl_power_LanguageText.Set(PowerText, ClientUtils.FormatComma(shown.GetPower()));
        view.m_lbl_kill_LanguageText.Set(KillsText, ClientUtils.FormatComma(shown.GetKillCount()));
        // The cast keeps null as null, so a figure not yet received becomes a dash and not 0.
        view.m_historyHightPower.SetData(HighestPower, (long?)m_battles?.MaxPower);
        view.m_wincount.SetData(Victories, (long?)m_battles?.BattleWin);
        view.m_losscount.SetData(Defeats, (long?)m_battles?.BattleFail);
        view.m_deadcount.SetData(Losses, (long?)m_battles?.Death);
        view.m_spycount.SetData(Scouted, (long?)lord?.ScoutCount);
        view.m_resLine.SetData(Gathered, (long?)lord?.CollectionCount);
        view.m_resHelpLine.SetData(Sent, (long?)lord?.ResHelpCount);
        view.m_guildHelp.SetData(Helped, (long?)lord?.HelpCount);
        // These lines are computed from PlayerProxy, which describes the player alone, so they are
        // hidden for anybody else and the method returns before filling them.
        view.m_pl_bg_VerticalLayoutGroup.SetVisible(m_other == null);
        if (m_other != null)
        {
            ClientUtils.LoadSprite(view.m_img_action_PolygonImage, CopyIcon);
            return;
        }

        view.m_buildLine.SetData(Buildings, Player.BuildPower());
        view.m_technologyLine.SetData(Research, Player.TechnologyPower());
        view.m_armyLine.SetData(Troops, Player.ArmyPower());
        view.m_horeLine.SetData(Heroes, Player.HeroPower());
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_btn_ackTip_GameButton.OnClick(() => m_kills.Show(ShownId, view.m_btn_ackTip_GameButton));
        view.m_btn_changename_GameButton.OnClick(OnChangeName);
    }

    private void QueryBattles() => Request<MsgGS2CLBattleStatisticsReply>(() => Player.QueryBattleStatisticsInfo(ShownId), reply =>
    {
        // A failed query drops the earlier figures, and the lines go back to dashes until a later
        // query succeeds.
        m_battles = reply.ErrorCode == 0 ? reply.BattleStatistics : null;
        BindUIData();
    });

    private void OnChangeName()
    {
        if (m_other == null)
            UI.s_PlayerChangeName.Show();
        else
            Lords.CopyName(m_other.GetPlayerName());
    }

    private void OnLord(MsgGS2CLQueryPlayerLordInfoReply reply)
    {
        // The message type is shared with the profile of another player, so a reply may concern
        // somebody else: if 7 is shown and the reply is about 9, it is dropped. The player's own
        // record is never taken from here.
        if (m_other == null || (reply.Info != null && (long)reply.Info.PlayerId != ShownId) || reply.ErrorCode != 0)
            return;

        m_other.OtherPlayerLordInfo = reply.Info;
        BindUIData();
    }
}
