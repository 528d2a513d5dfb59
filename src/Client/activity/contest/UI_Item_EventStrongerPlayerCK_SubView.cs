namespace Client;

/// <summary>The sign of a stage, lit from its first day on.</summary>
public partial class UI_Item_EventStrongerPlayerCK_SubView
{
    private static readonly Color s_on = Color.Parse("#ffd666"), s_off = Color.Parse("#c0c1d9");

    public void SetActive(int number, bool isOn)
    {
        m_UI_Item_EventStrongerPlayerCK_GameToggle.IsOn = isOn;
        m_lbl_stageNum_LanguageText.text = $"{number}";
        m_lbl_stageNum_LanguageText.Color = isOn ? s_on : s_off;
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, $"activity_icon[stage_{number}]");
    }
}
