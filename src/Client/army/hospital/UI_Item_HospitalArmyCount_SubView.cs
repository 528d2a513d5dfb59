namespace Client;

/// <summary>A kind of wounded in the hospital: how many are to be healed, or how many have been.</summary>
public partial class UI_Item_HospitalArmyCount_SubView
{
    private const int NameAndCountText = 192035;

    private readonly InputSliderControl m_control = new();
    private Action<int>? m_changed;

    public void ShowWounded(SoldiersInfo wounded, long chosen, Action<int> changed)
    {
        Show(wounded, chosen, isEditable: true, isCurrent: false);
        m_lbl_ArmyName_LanguageText.Set(NameAndCountText, m_lbl_ArmyName_LanguageText.text, ClientUtils.FormatComma(wounded.num));
        m_changed = changed;
    }

    public void ShowHealing(SoldiersInfo patients, long healed, bool isCurrent) => Show(patients, healed, isEditable: false, isCurrent);

    protected override void BindEvent() =>
        m_control.Init(m_ipt_ArmyInput_GameInput, m_sd_count_GameSlider, m_lbl_show_LanguageText, (count, _) => m_changed?.Invoke(count));

    private void Show(SoldiersInfo soldiers, long count, bool isEditable, bool isCurrent)
    {
        // Setting the control reports the count, which must not reach the row that this object showed before.
        m_changed = null;
        var kind = Data.Get<TroopDefine>(soldiers.id);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, SoldierProxy.GetArmyHeadIcon(kind));
        m_lbl_ArmyName_LanguageText.Set(kind.name);
        m_lbl_level_LanguageText.text = $"{soldiers.level}";
        m_img_handle_PolygonImage.SetVisible(isEditable);
        m_pl_effect.SetVisible(isCurrent);
        m_sd_count_GameSlider.Interactable = m_ipt_ArmyInput_GameInput.Interactable = isEditable;
        m_control.UpdateMinMax(0, int.CreateSaturating(soldiers.num));
        m_control.SetInputVal(int.CreateSaturating(count), isChange: true);
    }
}
