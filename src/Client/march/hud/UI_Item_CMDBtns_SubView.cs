namespace Client;

/// <summary>The arc of one to four command buttons under what is selected on the map.</summary>
public partial class UI_Item_CMDBtns_SubView
{
    private IReadOnlyList<CMDBtnsParam>? m_btnParams;

    /// <summary>The buttons of each layout, from the left.</summary>
    private UI_Model_CommandBtn_SubView[][] Layouts => field ??=
    [
        [m_UI_Model_CommandBtn0],
        [m_UI_Model_CommandBtn, m_UI_Model_CommandBtn1],
        [m_UI_Model_CommandBtn3, m_UI_Model_CommandBtn4, m_UI_Model_CommandBtn5],
        [m_UI_Model_CommandBtn6, m_UI_Model_CommandBtn7, m_UI_Model_CommandBtn8, m_UI_Model_CommandBtn9],
    ];

    /// <summary>Shows a button for each entry; without any, nothing. A tap reads the list as it is then.</summary>
    public void SetBtnParams(IReadOnlyList<CMDBtnsParam>? btnParams)
    {
        gameObject.SetActive(btnParams is { Count: > 0 });
        if (btnParams is not { Count: > 0 })
            return;

        m_btnParams = btnParams;
        SetBtnCount(btnParams.Count);
        foreach (var (index, button) in (Layouts.ElementAtOrDefault(btnParams.Count - 1) ?? []).Index())
            InitBtn(button, index);
    }

    /// <summary>A count that has no layout changes nothing.</summary>
    public void SetBtnCount(int count)
    {
        if (count < 1 || count > Layouts.Length)
            return;

        for (var layout = 1; layout <= Layouts.Length; layout++)
            ShowLayout(layout, layout == count);
    }

    /// <summary>The buttons of the layout for so many, for a caller that dresses them itself; none if there is no such layout.</summary>
    public UI_Model_CommandBtn_SubView[] ShowButtons(int count)
    {
        SetBtnCount(count);
        return Layouts.ElementAtOrDefault(count - 1) ?? [];
    }

    public void SetBtn0Active(bool isShown) => ShowLayout(1, isShown);

    public void SetTroopActive(bool isShown) => ShowLayout(2, isShown);

    /// <summary>The three buttons against a rally, which take the place of the two of a march.</summary>
    public void SetRallTroopActive(bool isShown)
    {
        ShowLayout(3, isShown);
        SetTroopActive(false);
    }

    private void InitBtn(UI_Model_CommandBtn_SubView button, int index)
    {
        var type = m_btnParams![index].IconType;
        AudioEvent? sound = type switch
        {
            TroopHudIconType.Attack => AudioEvent.UIAttackClick,
            TroopHudIconType.Stationed => AudioEvent.UIStationClick,
            TroopHudIconType.Retreat => AudioEvent.UIRetreatClick,
            _ => null,
        };
        button.Offer(TroopHelp.GetTroopHudIcon(type), Tapped);
        if (sound != null)
            button.m_btn_noTextButton_GameButton.SoundAssetName = AudioManager.Instance.GetAudioEventName(sound.Value, true);

        void Tapped()
        {
            if (m_btnParams.ElementAtOrDefault(index) is { } entry)
                entry.OnBtnClickListener?.Invoke(entry.ClickParam);
        }
    }

    private void ShowLayout(int count, bool isShown)
    {
        foreach (var button in Layouts[count - 1])
            button.SetVisible(isShown);
    }
}
