/*
 * Runs the general settings window. BindUIData gives the sliders their stored or current values
 * and attaches what a change does, through OfferVolume and OfferSteps, then fills the rows of
 * personal switches. Volume and frame rate are applied from the slider's listener, whereas a
 * graphics level only goes into m_chosenLevel and is applied by WinClose.
 */
using GraphicLevel = Client.CoreUtils.GraphicLevel;

namespace Client;

/// <summary>Volumes, frame rate and personal switches, which act at once, and the graphics level, which acts on closing.</summary>
public sealed class GeneralSettingMediator(SceneObject go) : WindowMediator<GeneralSettingView>(go)
{
    private const int LowText = 300221, MediumText = 300222, HighText = 300223, ChangedText = 300224, RecommendedText = 300227;
    private const float MediumScore = 60, HighScore = 80;

    // In the order of the sliders' steps, 1 to 3.
    private static readonly GraphicLevel[] s_levels = [GraphicLevel.LOW, GraphicLevel.MEDIUM, GraphicLevel.HIGH];
    /// <summary>
    /// Both arrays are indexed by slider value minus 1, so a change in their order or length must
    /// match the slider's range.
    /// </summary>
    private static readonly EnumFrameRate[] s_frameRates = [EnumFrameRate.low, EnumFrameRate.mid, EnumFrameRate.high];

    /// <summary>
    /// Null until the graphics slider is moved, in which case closing changes nothing and shows no
    /// tip.
    /// </summary>
    private GraphicLevel? m_chosenLevel;

    public override void WinClose()
    {
        if (m_chosenLevel is not { } level)
            return;

        QualitySetting.SetGraphic(level);
        Tip.CreateTip(ChangedText).Show();
    }

    protected override void BindUIData()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        var sound = view.m_UI_Item_MusicSetting;
        OfferVolume(sound.m_sd_sound_GameSlider, sound.m_img_sound_min_GameButton, sound.m_img_sound_max_GameButton,
            AudioManager.EffectVolumeKey, AudioManager.Instance.SetSEVolume);
        OfferVolume(sound.m_sd_music_GameSlider, sound.m_img_music_min_GameButton, sound.m_img_music_max_GameButton,
            AudioManager.MusicVolumeKey, AudioManager.Instance.SetMusicVolume);

        var graphics = view.m_UI_Item_GraphicsSetting;
        OfferSteps(graphics.m_sd_picture_GameSlider, s_levels, QualitySetting.GetGraphicLevel, level => m_chosenLevel = level);
        OfferSteps(graphics.m_sd_framerate_GameSlider, s_frameRates, QualitySetting.GetCurrentEnumFrameRate,
            QualitySetting.SetEnumFrameRate);
        var score = QualitySetting.GetPlatformScore;
        // From 80 up high is recommended, from 60 to below 80 medium, below that low. This is only
        // a text; the slider is not moved to it.
        var recommended = score >= HighScore ? HighText : score >= MediumScore ? MediumText : LowText;
        graphics.m_lbl_dec2_LanguageText.Set(RecommendedText, Text(recommended));
        SetNoticeItemInfos();
    }

    private static void OfferVolume(GameSlider slider, GameButton least, GameButton most, string key, Action<float> apply)
    {
        // Full volume is the default where nothing is stored. The value is set before the listener
        // is added, so opening the window does not apply or save it again.
        slider.Value = Preferences.GetFloat(key, 1);
        slider.ValueChanged.AddListener(value =>
        {
            // The slider and the stored value run from 0 to 1, the audio call from 0 to 100: 0.35
            // is applied as 35 and saved as 0.35.
            apply((float)value * 100);
            Preferences.SetFloat(key, (float)value);
        });
        least.OnClick(() => slider.Value = 0);
        most.OnClick(() => slider.Value = 1);
    }

    /// <summary>What is none of the steps stands in the middle.</summary>
    private static void OfferSteps<T>(GameSlider slider, T[] steps, T current, Action<T> chosen)
    {
        // Steps count from 1 and the array from 0, so index 0 stands at 1. A value that is not
        // found gives -1 and stands at 2.
        slider.Value = Array.IndexOf(steps, current) is >= 0 and var index ? index + 1 : 2;
        slider.ValueChanged.AddListener(value => chosen(steps[(int)value - 1]));
    }

    private void SetNoticeItemInfos()
    {
        UI_Item_SettingNoticeItem_SubView[] rows =
        [
            view.m_UI_Item_SettingNoticeItem1, view.m_UI_Item_SettingNoticeItem2, view.m_UI_Item_SettingNoticeItem3,
            view.m_UI_Item_SettingNoticeItem4, view.m_UI_Item_SettingNoticeItem5, view.m_UI_Item_SettingNoticeItem6,
            view.m_UI_Item_SettingNoticeItem7, view.m_UI_Item_SettingNoticeItem8,
        ];
        // Rows with a display of 0 are left out, and the rest follow their order field.
        var settings = Data.All<SettingPersonalityDefine>().Where(row => row.display != 0).OrderBy(row => row.order).ToList();
        rows.Fill(settings.Count, (row, i) => row.SetInfo(settings[i]));
    }
}
