/*
 * Draws one chest of the trial from the row, the chest's index and its status, and answers a tap
 * according to that status.
 */
namespace Client;

/// <summary>One of the trial's chests, with the score that it asks for and what it is worth.</summary>
public partial class UI_Item_EventHell_SubView
{
    /// <summary>
    /// Received draws the chest opened and Claimable draws it ready; Closed sets neither flag.
    /// </summary>
    public const int Received = 1, Claimable = 2, Closed = 3;

    private const int PointsText = 762223, WorthText = 762224, NotOpenText = 100045;

    public void Refresh(ActivityInfernalDefine trial, int index, int status)
    {
        // One index reads score, worth and reward, so the three lists must run in the same order
        // and reach that far.
        m_lbl_source0_LanguageText.Set(PointsText, ClientUtils.FormatComma(trial.score[index]));
        m_lbl_source1_LanguageText.Set(WorthText, ClientUtils.FormatComma(trial.worth[index]));
        m_UI_Model_AnimationBox.SetBox(status == Received, status == Claimable, m_btn_box_GameButton);
        m_btn_box_GameButton.OnClick(() =>
        {
            if (status == Claimable)
                Tip.CreateTip(NotOpenText).Show();
            else
                BoxRewardTip.Show(trial.reward[index], m_lbl_source0_LanguageText.text, status == Received, m_btn_box_GameButton.Object);
        });
    }
}
