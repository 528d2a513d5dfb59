namespace Client;

/// <summary>A panel that shows an event as a list of rows in the common frame.</summary>
public abstract class CommonEventPanel : EventPanel
{
    private const int OverText = 762211, NoEndText = 762212;

    protected abstract UI_Model_EventType_SubView Frame { get; }

    /// <summary>Only its results are shown now: nothing can be claimed.</summary>
    protected virtual bool IsExpire => false;

    /// <summary>What the event offers, with the player's progress. Results are those of the event before.</summary>
    protected ActivityScheduleData? Progress => Schedule?.GetScheduleData() ?? Events.GetActivitySchedule(Row.prepositionID);

    protected override void Draw()
    {
        ShowNames(Frame.m_lbl_name_LanguageText, Frame.m_lbl_title_LanguageText);
        ClientUtils.LoadSprite(Frame.m_img_top_PolygonImage, Row.background);
        Frame.m_UI_Item_ActivitySkeletonImg.DrawActivitySpineOrImg(Row.id);
        OfferRules(Frame.m_btn_info_GameButton);
        ShowTimes();
        ShowParts();
    }

    protected override void BindEvent() => HearProgress();

    protected virtual void ShowParts()
    {
    }

    protected void RefreshTasks()
    {
        if (Progress is { } progress)
            ShowTasks(Frame.m_sv_list_ListView, progress, IsExpire);
    }

    private void ShowTimes()
    {
        var hasEnd = Time.TimeBegin > 0;
        if (hasEnd)
            ShowPeriod(Frame.m_lbl_lifeDay_LanguageText);
        else
            Frame.m_lbl_lifeDay_LanguageText.Set(NoEndText);
        if (IsExpire)
            Frame.m_lbl_lifeTime_LanguageText.Set(OverText);
        else if (hasEnd)
            CountDown(Frame.m_lbl_lifeTime_LanguageText, Time.TimeEnd);
    }
}
