namespace Client;

/// <summary>A button of the main interface's menu, with its name and a count.</summary>
public partial class UI_Model_FeatureBtn_SubView
{
    private const float BagDelay = 0.5f;

    private bool m_bagIsDelay;

    public void AddListener(Action? action) => m_UI_Model_FeatureBtn_GameButton.Clicked.AddListener(action);

    /// <param name="count">Nothing is shown for 0 or less.</param>
    /// <param name="isBag">Decides nothing.</param>
    public void SetRedCount(long count, bool isBag = false)
    {
        m_img_redpoint_PolygonImage.SetVisible(count > 0);
        m_lbl_count_LanguageText.SetVisible(count > 0);
        if (count > 0)
            m_lbl_count_LanguageText.text = UIHelper.NumerBeyondFormat(count);
    }

    /// <summary>However often it is called within half a second, the bag is counted once.</summary>
    public void DelayUpdateBagReddot()
    {
        if (m_bagIsDelay)
            return;

        m_bagIsDelay = true;
        Timer.Start(BagDelay, UpdateBagReddot);
    }

    public void UpdateBagReddot()
    {
        if (gameObject.IsMissing())
            return;

        m_bagIsDelay = false;
        SetRedCount(FindProxy<BagProxy>()?.GetBagReddotTotal() ?? 0, isBag: true);
    }
}
