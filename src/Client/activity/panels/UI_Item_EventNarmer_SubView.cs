namespace Client;

/// <summary>The poster of an event that happens elsewhere: what it brings, how long it lasts, and the way there.</summary>
public partial class UI_Item_EventNarmer_SubView
{
    protected override void Draw()
    {
        ShowNames(m_lbl_title_LanguageText, m_lbl_desc_LanguageText);
        ShowPeriod(m_lbl_coming_LanguageText);
        CountDown(m_lbl_time_LanguageText, Time.TimeEnd);
        m_UI_Item_ActivitySpineImg.DrawActivitySpineOrImg(Row.id);
        OfferRules(m_btn_info_GameButton);
        m_btn_go.OnClick(() => Events.GoJump(Events.GetJumpTypeByActivityId(Row.id)));

        var rewards = PreviewRewards();
        UI_Model_RewardGet_SubView[] cells = [m_UI_Model_Item1, m_UI_Model_Item2, m_UI_Model_Item3, m_UI_Model_Item4, m_UI_Model_Item5];
        cells.Fill(rewards.Count, (cell, index) => cell.RefreshByGroup(rewards[index], RewardSource.Framed));
    }
}
