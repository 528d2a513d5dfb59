namespace Client;

/// <summary>One slot of a cost row.</summary>
public partial class UI_Model_ArmyTrainRes_SubView
{
    /// <summary>In white, so for a slot on a dark ground.</summary>
    public void SetCost(string? str, bool isEnough)
    {
        m_lbl_resCost_num_LanguageText.text = str;
        m_lbl_resCost_num_LanguageText.ShowPrice(isEnough, Color.White);
    }

    public void AddResListener(Action? callback) => m_btn_area_GameButton.Clicked.AddListener(callback);
}
