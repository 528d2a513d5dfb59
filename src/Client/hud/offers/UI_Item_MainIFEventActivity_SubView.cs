namespace Client;

/// <summary>The button of the events' calendar.</summary>
public partial class UI_Item_MainIFEventActivity_SubView
{
    private const double QuietSeconds = 0.5, DelaySeconds = 0.6;

    private Timer? m_quiet;
    private Timer? m_delay;

    /// <summary>
    /// Counting is dear and its reasons come in bursts, in the middle of which the number is wrong. So it is done after them, and at most
    /// twice a second.
    /// </summary>
    public void Refresh()
    {
        if (m_delay is not { IsDone: false })
            m_delay = Timer.Start(m_quiet is { IsDone: false } ? DelaySeconds : 0, UpdateReddot, owner: gameObject);
    }

    protected override void BindEvent()
    {
        m_btn_eventIcon_GameButton.OnClick(() => UI.s_eventDate.Show());
        string[] interests = [CmdConstant.UpdateActivityReddot, CmdConstant.ActivityScheduleUpdate, CmdConstant.UpdateActivityTotalReddot];
        SubViewManager.Instance.AddListener(interests, gameObject, _ => Refresh());
    }

    private void UpdateReddot()
    {
        m_quiet = Timer.Start(QuietSeconds, null, realTime: true, owner: gameObject);
        var count = Proxy<ActivityProxy>().GetTotalReddot();
        m_img_redpoint_PolygonImage.SetVisible(count > 0);
        m_lbl_redpoint_LanguageText.text = $"{count}";
    }
}
