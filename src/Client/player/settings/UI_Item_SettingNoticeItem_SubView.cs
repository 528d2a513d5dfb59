namespace Client;

/// <summary>A switch with its name and description: a group of reminders, or a personal setting.</summary>
public partial class UI_Item_SettingNoticeItem_SubView
{
    private Action<bool>? m_switched;

    /// <param name="info">The group.</param>
    /// <param name="callBack">Gets the group's id when the player flips the switch.</param>
    public void SetInfo(PushItemInfo info, Action<int>? callBack) =>
        Show(info.Define.l_title, info.Define.l_desc, info.IsOpen, _ => callBack?.Invoke(info.Define.ID));

    public void SetInfo(SettingPersonalityDefine config) => Show(
        config.l_nameID, config.l_decID, PersonalSettings.IsOn(config), isOn => PersonalSettings.Set(config, isOn ? 1 : 0));

    protected override void BindEvent() => m_ck_switch_GameToggle.ValueChanged.AddListener(isOn => m_switched?.Invoke(isOn));

    private void Show(int nameText, int descriptionText, bool isOn, Action<bool> switched)
    {
        m_lbl_name_LanguageText.Set(nameText);
        m_lbl_des_LanguageText.Set(descriptionText);

        // The toggle reports this change too, and its picture needs that.
        m_switched = null;
        m_ck_switch_GameToggle.IsOn = isOn;
        m_switched = switched;
    }
}
