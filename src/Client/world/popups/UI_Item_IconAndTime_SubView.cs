/*
 * Shows the state of a place as pictures, a help tip and a label. Refresh sorts the state into
 * contested, protected or not open, fits the pictures and the tip to that, and then either starts
 * a countdown or writes the state's fixed text. Between calls only m_timer is kept.
 */
namespace Client;

/// <summary>The picture of a pass or holy place, over whether it can be fought for and for how long that stays so.</summary>
public partial class UI_Item_IconAndTime_SubView
{
    private const int NoTimeLeft = 500780, NotOpen = 500789, Open = 3245001;
    private const int NotOpenHelp = 4100, ProtectedHelp = 4101, ContestedHelp = 4102;
    private const double Tick = 0.8;

    private Timer? m_timer;

    public enum BuildingState
    {
        NotUnlock,
        InitProtecting,
        InitFighting,
        Fighting,
        Protecting,
    }

    /// <param name="state">The place's.</param>
    /// <param name="time">When that state ends, in server seconds.</param>
    /// <param name="icon">The place's picture.</param>
    public void Refresh(BuildingState state, long time, string icon)
    {
        // An undefined state is logged and then treated as not open.
        if (!Enum.IsDefined(state))
            Log.Warning("[UI_Item_IconAndTime_SubView]   状态有误");

        var isContested = state is BuildingState.InitFighting or BuildingState.Fighting;
        var isProtected = state is BuildingState.InitProtecting or BuildingState.Protecting;
        var help = isContested ? ContestedHelp : isProtected ? ProtectedHelp : NotOpenHelp;
        m_btn_timebg_GameButton.SetVisible(true);
        m_btn_timebg_GameButton.OnClick(
            () => HelpTip.CreateTip(help, m_btn_timebg_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show());
        ClientUtils.LoadSprite(m_img_timeIcon_PolygonImage, isContested ? "ui_map[img_map_war1]" : "ui_map[img_map_defense]");
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, icon);

        // The old timer holds the earlier time in its closure and would go on writing it into the
        // same label.
        m_timer?.Cancel();
        // InitFighting shows its fixed text even when its end lies ahead. A time already past,
        // such as 100 when ServerNow is 120, starts no timer.
        if (time > ServerNow && (isProtected || state == BuildingState.Fighting))
        {
            // Fills the label at once, without waiting for the first tick.
            ShowTime();
            m_timer = Timer.Start(Tick, ShowTime, looped: true, owner: m_lbl_time_LanguageText);
        }
        else
        {
            ShowState();
        }

        void ShowTime()
        {
            // When the time runs out, the label falls back to the fixed text of the same state,
            // since a new state comes only with another Refresh.
            if (time > ServerNow)
                m_lbl_time_LanguageText.text = UIHelper.GetFixedDHMSCounterDown(time);
            else
                ShowState();
        }

        void ShowState() => m_lbl_time_LanguageText.Set(isContested ? Open : isProtected ? NoTimeLeft : NotOpen);
    }
}
