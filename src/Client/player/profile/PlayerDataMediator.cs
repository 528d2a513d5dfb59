/*
 * Binds the player's own profile window to PlayerProxy and keeps no copy of its values. The
 * commands in Listen run BindUIData again, which is how a change made in one of the windows opened
 * from here becomes visible. Beside that, a timer asks the server for the action points while some
 * are missing, and the help bubble renews its own text each second.
 */
using Protomsg;

namespace Client;

/// <summary>The player's own profile, from which portrait, name and civilisation are changed and the record and settings opened.</summary>
public sealed class PlayerDataMediator(SceneObject go) : WindowMediator<PlayerDataView>(go)
{
    private const int FullText = 128006, RecoveryText = 100708;
    private const int ChangePage = 1;
    private const double PollSeconds = 10;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    /// <summary>
    /// Zero at the limit and negative above it, so callers test for more than 0: 1200 points with a
    /// limit of 1000 give -200.
    /// </summary>
    private static long MissingPoints => Player.GetActionPowerUpperLimit() - Player.ActionPower;

    protected override void Listen() => On(
        [
            CmdConstant.UpdatePlayerName, CmdConstant.UpdatePlayerHeadIcon, CmdConstant.UpdatePlayerPower, CmdConstant.ActionPowerChanged,
            CmdConstant.ActionPowerInfoChanged,
        ],
        BindUIData);

    protected override void BindUIData()
    {
        var (points, limit) = (Player.ActionPower, Player.GetActionPowerUpperLimit());
        view.m_card.Show(Lords.Own());
        // The comparison fills the bar for points above the limit and also keeps 0 of 0 from being
        // divided. The cast avoids integer division: 250 of 1000 gives 0.25.
        view.m_UI_Model_AP_GameSlider.Value = points >= limit ? 1 : (float)points / limit;
        view.m_lbl_value_LanguageText.text = $"{ClientUtils.FormatComma(points)}/{ClientUtils.FormatComma(limit)}";
        view.m_img_redpoint1_Image.SetVisible(Player.IsShowActionPowerRedPoint());
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_card.m_btn_name_GameButton.OnClick(() => UI.s_PlayerChangeName.Show());
        view.m_card.m_btn_changeCountry_GameButton.OnClick(() => UI.s_PlayerChangeCivilization.Show(ChangePage));
        view.m_UI_Model_StandardButton_MiniBlue.OnClick(() => UI.s_playerHeadPic.Show());
        view.m_btn_add_GameButton.OnClick(AddPoints);
        view.m_btn_apHelp_GameButton.OnClick(() =>
            ProfileTip.Show<UI_Pop_PowerTextTipView>(UI_Pop_PowerTextTipView.VIEW_NAME, view.m_btn_apHelp_GameButton, TellRecovery));
        view.m_UI_Item_PlayerDataMore.OnClick(() => UI.s_PlayerPower.Show());
        view.m_UI_Item_PlayerDataLanguage.OnClick(OpenRankings);
        view.m_UI_Item_PlayerDataArmy.OnClick(() => UI.s_playerTroopDetail.Show());
        view.m_UI_Item_PlayerDataSetting.OnClick(() => UI.s_Setting.Show());
        Every(PollSeconds, PollPoints);
    }

    private static void PollPoints()
    {
        if (MissingPoints > 0)
            Player.SendGetCurApRequest();
    }

    private static void AddPoints()
    {
        // With full points the player is asked first. The 0 says that no action is waiting to be
        // paid for.
        if (MissingPoints > 0)
            PlayerDataHelp.ShowActionUI(0);
        else
            WaryQuestion.Ask(Text(FullText), () => PlayerDataHelp.ShowActionUI(0));
    }

    private static void OpenRankings()
    {
        if (SystemOpen.IsSystemOpen(EnumSystemOpen.rank))
            UI.s_ranking.Show();
    }

    private void TellRecovery(UI_Pop_PowerTextTipView tip)
    {
        // The bubble may be gone when the delayed call arrives; returning here ends the chain of
        // calls.
        if (tip.gameObject.IsMissing())
            return;

        var bonus = Proxy<PlayerAttributeProxy>().GetCityAttribute(PlayerExtendAttribute.KExtendAttrkIncRateApRecover).value;
        // Time for one point, shortened by the bonus. With a recovery time of 300000 and a bonus
        // of 0.25 it is 0.75 * 300 = 225; for 4 missing points, the last one added 100 ago, 900 -
        // 100 = 800 are left.
        var period = (1 - bonus) * (Data.Config.vitalityRecoveryTime / 1000);
        var left = MissingPoints > 0 ? (int)((period * MissingPoints) - (ServerNow - Player.ActionPowerInfo.LastAddTime)) : 0;
        // The difference drops below zero when the last addition lies further back than the whole
        // wait, hence the floor of 0.
        var time = ClientUtils.FormatTimeUpgrad(Math.Max(0, left), isFull: true);
        tip.m_lbl_tip_LanguageText.Set(RecoveryText, MathF.Round(period, 2), MathF.Round(bonus * 100, 2), time);
        PollPoints();
        // Once the points are full the text needs no more renewal, so no further call is
        // scheduled.
        if (MissingPoints > 0)
            After(1, () => TellRecovery(tip));
    }
}
