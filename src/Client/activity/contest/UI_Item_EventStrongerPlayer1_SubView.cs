namespace Client;

/// <summary>Announces a contest for the strongest lord: how it goes, what there is to win, and who has won before.</summary>
public partial class UI_Item_EventStrongerPlayer1_SubView
{
    private const int BeginsText = 762195;

    protected override void Draw()
    {
        ShowNames(m_lbl_title_LanguageText, m_lbl_coming_LanguageText);
        m_lbl_desc_LanguageText.Set(Row.l_ruleID);
        CountDown(m_lbl_time_LanguageText, Time.TimeEnd, left => Text(BeginsText, left));
        m_UI_Item_ActivitySkeletonImg.DrawActivitySpineOrImg(Row.id);
        m_UI_Item_EventHero.Show(Row);
        m_UI_Model_StandardButton_Blue.OnClick(() => UI.s_strongerPlayerRank.Show());

        var rewards = PreviewRewards();
        m_UI_Model_Item.Repeat(rewards.Count, (cell, index) => cell.RefreshByGroup(rewards[index], RewardSource.Bare));
    }
}
