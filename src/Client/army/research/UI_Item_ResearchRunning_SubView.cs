namespace Client;

/// <summary>The running research with its countdown. It can be sped up and cancelled here.</summary>
public partial class UI_Item_ResearchRunning_SubView
{
    private const int TimeLeftText = 402021, QuestionText = 402016, TitleText = 300099, YesText = 300014, NoText = 300013;

    /// <summary>Runs when the player has asked to cancel.</summary>
    public Action? Cancelling;

    private static ResearchProxy Research => Proxy<ResearchProxy>();

    /// <summary>Hides itself without a research.</summary>
    /// <returns>Whether it is shown.</returns>
    public bool Show(ResearchQueueInfo? work)
    {
        var technology = Research.GetTechnologyByLevel(work?.technologyType ?? 0, 1);
        this.SetVisible(technology != null);
        if (work == null || technology == null)
        {
            CityHudCountDownManager.Instance.RemoveUiQueue(m_pb_spBar_GameSlider);
            return false;
        }

        (m_lbl_spName_LanguageText.text, _, var icon) = Research.LooksOf(technology);
        ClientUtils.LoadSprite(m_img_spIcon_PolygonImage, icon);

        // Only the server's notice ends a research; until it comes the bar stays full.
        CityHudCountDownManager.Instance.AddUiQueue(
            null, m_lbl_spTimeLeft_LanguageText, m_pb_spBar_GameSlider, EnumQueueType.Studying, buildingIndex: 0, work.FirstEndTime,
            work.EndTime, work.StartTime, eachSecond: null, ended: null, TimeLeftText);
        return true;
    }

    protected override void BindEvent()
    {
        m_btn_cancelRes_GameButton.OnClick(onCancel);
        m_UI_speedUp.OnClick(onAddSpeed);
    }

    private static void onAddSpeed() => WorkplaceSpeedUp.Open(EnumCityBuildingType.Academy);

    private void onCancel() =>
        Alert.CreateAlert(QuestionText, Text(TitleText)).SetLeftButton(null, Text(NoText)).SetRightButton(onCancelOK, Text(YesText))
            .SetDestructive().SetSubject(nameof(Research.StopTechnology)).Show();

    private void onCancelOK()
    {
        Research.StopTechnology();
        Cancelling?.Invoke();
    }
}
