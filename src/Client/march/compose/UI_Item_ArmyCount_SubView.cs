namespace Client;

/// <summary>One kind of soldier in the march window, with a slider and a field for how many go.</summary>
public partial class UI_Item_ArmyCount_SubView
{
    public readonly InputSliderControl InputSdControl = new();

    /// <summary>In Arabic the slash stands at the number's right end, where the field is.</summary>
    private static string Slash => LanguageUtils.IsArabic() ? "\u200F/" : "/";

    private Action<int>? m_asked;
    private bool m_isSetting;

    /// <param name="kind">Those who are free.</param>
    /// <param name="count">Those who go.</param>
    /// <param name="asked">Gets each count that the player asks for.</param>
    public void Show(SoldiersData kind, int count, Action<int> asked)
    {
        m_asked = asked;
        m_lbl_ArmyName_LanguageText.Set(kind.ArmysCfg!.name);
        m_lbl_level_LanguageText.text = $"{kind.ArmysCfg.rank}";
        m_lbl_free_LanguageText.text = $"{Slash}{ClientUtils.FormatComma(kind.Number)}";
        ClientUtils.LoadSprite(m_img_head_PolygonImage, SoldierProxy.GetArmyHeadIcon(kind.ArmysCfg));
        InputSdControl.UpdateMinMax(0, kind.Number);
        SetCount(count);
    }

    /// <summary>Nobody is told.</summary>
    public void SetCount(int count)
    {
        m_isSetting = true;
        InputSdControl.SetInputVal(count, isChange: true);
        m_isSetting = false;
    }

    protected override void BindEvent() =>
        InputSdControl.Init(m_ipt_ArmyInput_GameInput, m_sd_count_GameSlider, m_lbl_show_LanguageText, OnCount);

    private void OnCount(int count, int index)
    {
        if (!m_isSetting)
            m_asked?.Invoke(count);
    }
}
