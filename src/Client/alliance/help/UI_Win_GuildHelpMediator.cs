/*
 * Runs the alliance's help window. On opening it lists what AllianceHelps already holds and asks
 * the server for a fresh list; each AllianceHelp notification then redraws rows, bar and button
 * from the same store. Timers alternate the labels of the player's own rows and renew the
 * countdown to the next daily reset.
 */
using Protomsg;

namespace Client;

/// <summary>Lists the open requests for help, the player's own first, and helps all the others at once.</summary>
public sealed class UI_Win_GuildHelpMediator(SceneObject go) : WindowMediator<UI_Win_GuildHelpView>(go)
{
    private const int TitleText = 730006, ResetText = 730007, MeritText = 730017;
    private const int ContributionTip = 4001, HelpTipRow = 4002;

    /// <summary>The labels of the player's own rows start to alternate, and then do so each time.</summary>
    private const double FirstFlip = 3, Flip = 4.5;

    /// <summary>
    /// Shared by all rows, so that a row filled between two flips starts with the same label as the
    /// others.
    /// </summary>
    private bool m_showsTimeSaved;

    private static AllianceHelps Helps => Proxy<AllianceProxy>().Helps;

    protected override void Listen()
    {
        On(CmdConstant.AllianceHelp, ReList);
        On<MsgGS2CLGuildAssistHelpOtherReply>(reply =>
        {
            // A failed reply leaves the window open, so the player can try again.
            if (reply.ErrorCode == 0)
                Close();
        });
    }

    protected override void InitData() => Proxy<AllianceProxy>().SendGetRequestHelps();

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setWindowTitle(Text(TitleText));
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_btn_help.OnClick(onHelpBtn);
        Explain(view.m_btn_info_GameButton, HelpTipRow);
        Explain(view.m_btn_tip_GameButton, ContributionTip);
        ShowNextReset();
        ReList();
        // Flips come 3, 7.5 and 12 seconds after opening, and so on: one after FirstFlip, then one
        // each Flip.
        After(FirstFlip, () =>
        {
            onTimerItems();
            Every(Flip, onTimerItems);
        });
    }

    private static void Explain(GameButton button, int row) =>
        button.OnClick(() => HelpTip.CreateTip(row, button.Object).SetStyle(HelpTipData.Style.arrowUp).Show());

    private static void onHelpBtn()
    {
        Proxy<AllianceProxy>().SendHelpGuildMembers();
        Notify(CmdConstant.ResetAllianceHelp);
    }

    /// <summary>
    /// Passes itself on to the countdown, so that the end of one day starts the count to the next.
    /// </summary>
    private void ShowNextReset() => Countdown(
        view.m_lbl_nextTime_LanguageText, ServerNow + ServerTimeModule.Instance.GetDistanceUTCNextDayTime(), ShowNextReset,
        left => Text(ResetText, ClientUtils.FormatTimeTroop((int)left)));

    private void ReList()
    {
        var requests = Helps.getHelps();
        view.m_sv_list_ListView.Fill<UI_Item_GuildHelpItemView, GuildAssistPlayerDetail>(
            requests, (row, request) => row.Show(request, m_showsTimeSaved));
        view.m_lbl_nohelp_LanguageText.SetVisible(requests.Count == 0);
        ReInfo();
    }

    private void ReInfo()
    {
        var (merit, limit) = (Helps.DayContributionPoint, Data.Config.individualPointsLimit);
        // Without a limit the bar is full, which also avoids dividing by zero; 500 of 2000 fills a
        // quarter.
        view.m_UI_Item_PBinTech.SetBarValueWithColorChange(limit > 0 ? (float)merit / limit : 1);
        view.m_UI_Item_PBinTech.m_lbl_time_LanguageText.Set(MeritText, ClientUtils.FormatComma(merit), ClientUtils.FormatComma(limit));
        view.m_btn_help.SetVisible(Helps.canHelpOhter());
    }

    private void onTimerItems()
    {
        // Flipped before the loop, so that rows fade to the new state and later fills agree with
        // it.
        m_showsTimeSaved = !m_showsTimeSaved;
        foreach (var item in view.m_sv_list_ListView.itemList)
        {
            // A list item may have no living object at the moment; it is passed over and gets its
            // label from Show when filled.
            if (item.go.OrNull()?.ViewAs<UI_Item_GuildHelpItemView>() is { IsOwn: true } row)
                row.FadeTo(m_showsTimeSaved);
        }
    }
}
