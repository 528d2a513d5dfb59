namespace Client;

/// <summary>A figure of the player's or the alliance's, with what it tells.</summary>
public partial class UI_Item_EventTribeKingScore_SubView
{
    public void Show(int caption, long score)
    {
        m_lbl_score_LanguageText.Set(caption);
        m_lbl_score_num_LanguageText.text = ClientUtils.FormatComma(score);
    }

    /// <summary>0 is no rank.</summary>
    public void ShowRank(int caption, uint rank)
    {
        Show(caption, rank);
        if (rank == 0)
            m_lbl_score_num_LanguageText.text = RankLooks.Dash;
    }
}
