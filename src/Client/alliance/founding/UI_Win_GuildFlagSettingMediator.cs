/*
 * Lets the player compose an alliance flag on a widget of its own, copied from the one the window
 * was opened with. Sliders, cloths, logos and the random button all write their choice into Flag
 * and then call setFlag, which redraws everything from it. A player without an alliance gets the
 * result copied back into the opening widget by OnOK. A member pays gems, and Change sends the
 * flag as the new icon in the alliance settings.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>
/// Composes a flag from a cloth, a logo and two colours. Opened with the flag widget to start from. A founder's choice goes back into it;
/// an officer pays for the change, and the widget shows it once the server agrees.
/// </summary>
public sealed class UI_Win_GuildFlagSettingMediator(SceneObject go) : WindowMediator<UI_Win_GuildFlagSettingView>(go)
{
    /// <summary>
    /// FlagLineCount must equal the number of cells that CellsOf returns for a row.
    /// </summary>
    private const int FlagLineCount = 8, TitleText = 730057;
    private const float SoundGap = 0.1f, RandomDelay = 0.6f;

    /// <summary>
    /// The indices kept in Flag are positions in these lists, while its IDs name the entries
    /// themselves. A choice of logo or colour has to set both.
    /// </summary>
    private readonly List<AllianceSignDefine> m_cloths = AllianceSigns.SiginFlagSimples();
    private readonly List<AllianceSignDefine> m_clothColours = AllianceSigns.SiginFlagSimpleColors();
    private readonly List<AllianceSignDefine> m_logos = AllianceSigns.SiginFlags();
    private readonly List<AllianceSignDefine> m_logoColours = AllianceSigns.SiginFlagColors();

    private bool m_isCreate;
    private double m_lastSound;
    private Timer? m_randomTimer;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    private static int Price => Data.Config.allianceSignAmend;

    private UI_Model_GuildFlag_SubView Flag => view.m_UI_Model_GuildFlag;

    protected override void Listen() => On(CmdConstant.UpdateCurrency, ShowPrice);

    protected override void InitData() => m_isCreate = !Alliance.HasJoinGuild();

    protected override void BindUIData()
    {
        view.m_UI_Model_Window_Type3.setWindowTitle(Text(TitleText));
        view.m_btn_ok.SetVisible(m_isCreate);
        view.m_btn_change.SetVisible(!m_isCreate);
        ShowPrice();
        // A copy, so closing the window without confirming leaves the opening widget as it was.
        if (view.data is UI_Model_GuildFlag_SubView start)
            Flag.Clone(start);
        // The indices are looked up from the copied IDs, and setFlag comes last because it puts
        // them on the sliders and the logo grid.
        Flag.m_flagColorIndex = IndexOf(m_clothColours, Flag.m_flagColorID);
        Flag.m_flagLogoIndex = IndexOf(m_logos, Flag.m_flagLogoID);
        Flag.m_flagLogoColorIndex = IndexOf(m_logoColours, Flag.m_flagLogoColorID);
        Spread(view.m_sd_bgcolor_GameSlider, m_clothColours);
        Spread(view.m_sd_imgColor_GameSlider, m_logoColours);
        setFlag();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        view.m_sd_bgcolor_GameSlider.ValueChanged.AddListener(OnFlagColor);
        view.m_sd_imgColor_GameSlider.ValueChanged.AddListener(OnFlagLogoColor);
        view.m_btn_random_GameButton.OnClick(OnRmd);
        view.m_btn_ok.OnClick(OnOK);
        // The Change callback sends nothing by itself until GemSpending calls it.
        view.m_btn_change.OnOrder(() => GemSpending.Ask(() => Price, Change));
    }

    /// <summary>
    /// FindIndex gives -1 for an ID that isn't in the list, which becomes the first entry.
    /// </summary>
    private static int IndexOf(List<AllianceSignDefine> signs, int id) => Math.Max(0, signs.FindIndex(sign => sign.ID == id));

    /// <summary>One swatch for each colour lies under the slider.</summary>
    private static void Spread(GameSlider slider, List<AllianceSignDefine> colours)
    {
        // The slider's values are list positions: five colours give 0 to 4. The loop below stops
        // at the shorter of swatches and colours, so the two counts may differ.
        slider.MaxValue = colours.Count - 1;
        var swatches = slider.Object.Find("Background")!.ChildSpan;
        for (var i = 0; i < Math.Min(swatches.Length, colours.Count); i++)
            swatches[i].Get<PolygonImage>()!.Color = AllianceSigns.ColorOf(colours[i].ID);
    }

    private void ShowPrice() => view.m_btn_change.ShowGems(Price);

    /// <summary>
    /// Redraws the window from Flag, and has to follow each change to it. The sliders are set
    /// without notice, as their handlers call this method and would otherwise start it again.
    /// </summary>
    private void setFlag()
    {
        view.m_sd_bgcolor_GameSlider.SetValueWithoutNotify(Flag.m_flagColorIndex);
        view.m_sd_imgColor_GameSlider.SetValueWithoutNotify(Flag.m_flagLogoColorIndex);
        Flag.setFlag();
        AllianceSigns.SetUIFlag(Flag.GetSigns(), view.m_UI_alliance_1002.gameObject);
        view.m_img_flagRange_PolygonImage.Color = Flag.m_img_flag_PolygonImage.Color;
        // There is nothing to pay for while the flag equals the alliance's present one.
        view.m_btn_change.Enable(!Flag.GetSigns().SequenceEqual(Alliance.GuildFlagSigns));
        // Both lists are filled again because the tint of the chosen cloth and the mark on the
        // chosen logo depend on Flag.
        view.m_sv_bg_ListView.Fill<UI_Item_GuildFlagColorView, AllianceSignDefine>(m_cloths, FillCloth);
        // Whole-number division keeps full rows only: 43 logos fill five rows of 8, so 40 are
        // offered.
        view.m_sv_img_ListView.FillGrid<UI_LC_GuildFlagImgView, UI_Item_GuildFlagImg_SubView>(
            m_logos.Count / FlagLineCount * FlagLineCount, FlagLineCount, CellsOf, FillLogo);
    }

    /// <summary>
    /// The order of the cells sets which logo each one gets, so it must follow their places in the
    /// row.
    /// </summary>
    private static UI_Item_GuildFlagImg_SubView[] CellsOf(UI_LC_GuildFlagImgView row) =>
    [
        row.m_UI_GuildFlagImg0, row.m_UI_GuildFlagImg1, row.m_UI_GuildFlagImg2, row.m_UI_GuildFlagImg3,
        row.m_UI_GuildFlagImg4, row.m_UI_GuildFlagImg5, row.m_UI_GuildFlagImg6, row.m_UI_GuildFlagImg7,
    ];

    private void FillCloth(UI_Item_GuildFlagColorView row, AllianceSignDefine cloth)
    {
        ClientUtils.LoadSprite(row.m_btn_bg_PolygonImage, cloth.showIcon);
        // The chosen cloth is shown in the flag's present colour, the others untinted.
        row.m_btn_bg_PolygonImage.Color = cloth.ID == Flag.m_flagID ? Flag.m_img_flag_PolygonImage.Color : Color.White;
        row.m_btn_bg_GameButton.OnClick(() =>
        {
            Flag.m_flagID = cloth.ID;
            setFlag();
        });
    }

    private void FillLogo(UI_Item_GuildFlagImg_SubView cell, int index)
    {
        ClientUtils.LoadSprite(cell.m_btn_icon_PolygonImage, m_logos[index].showIcon);
        cell.m_img_select_PolygonImage.SetVisible(index == Flag.m_flagLogoIndex);
        cell.m_btn_icon_GameButton.OnClick(() =>
        {
            (Flag.m_flagLogoIndex, Flag.m_flagLogoID) = (index, m_logos[index].ID);
            setFlag();
        });
    }

    private void OnFlagColor(double value)
    {
        // The cast cuts a value such as 2.9 to 2. Spread limits the slider to the last position,
        // which keeps the index within the list.
        PlaySoundUiCommonSlider();
        (Flag.m_flagColorIndex, Flag.m_flagColorID) = ((int)value, m_clothColours[(int)value].ID);
        setFlag();
    }

    private void OnFlagLogoColor(double value)
    {
        PlaySoundUiCommonSlider();
        (Flag.m_flagLogoColorIndex, Flag.m_flagLogoColorID) = ((int)value, m_logoColours[(int)value].ID);
        setFlag();
    }

    private void PlaySoundUiCommonSlider()
    {
        // Dragging can report many values in a row. A change within 0.1 seconds of the last sound
        // is silent, but the colour still changes.
        if (Time.UnscaledNow - m_lastSound <= SoundGap)
            return;

        m_lastSound = Time.UnscaledNow;
        AudioManager.Instance.PlaySound(AudioEvent.RollbarDrag);
    }

    /// <summary>A second press does not wait.</summary>
    private void OnRmd()
    {
        // The first press draws a flag after 0.6 seconds. A press during that wait cancels the
        // timer and draws at once, so the two presses give one flag and not two.
        if (m_randomTimer is { IsDone: false })
        {
            m_randomTimer.Cancel();
            StartRmd();
            return;
        }

        m_randomTimer = After(RandomDelay, StartRmd);
    }

    private void StartRmd()
    {
        // With no timer left, the next press waits again.
        m_randomTimer = null;
        Flag.RandomFlag();
        setFlag();
    }

    private void OnOK()
    {
        if (view.data is UI_Model_GuildFlag_SubView start)
        {
            // Clone copies the choice into the opening widget, and setFlag is then needed to
            // redraw it.
            start.Clone(Flag);
            start.setFlag();
        }

        Close();
    }

    private void Change()
    {
        // The icon is set on a copy, so the settings held here don't show a flag that the server
        // may still refuse. Without settings nothing is sent.
        if (Alliance.GetGuildSetting()?.Clone() is not { } settings)
            return;

        settings.Icon = AllianceSigns.ParseFlagSignListToUInt(Flag.GetSigns());
        RequestAndClose<MsgGS2CLGuildUpdateParamReply>(
            () => Alliance.SendChangeGuildSettingRequest(GuildParamChangeType.KGuildParamChangeTypeIcon, settings));
    }
}
