using System.Globalization;

namespace Client;

/// <summary>Lies over a hero's figure, takes its taps, and speaks one of the hero's lines.</summary>
public partial class UI_Item_CharVoice_SubView
{
    private const int BubbleRow = 3003;

    private HeroDefine? m_hero;
    private Timer? m_timer;

    public void SetInfo(Action tapped) => m_UI_Item_CharVoice_GameButton.OnClick(tapped);

    /// <param name="hero">Whose line is drawn at random.</param>
    /// <param name="showsText">Puts the words into a bubble.</param>
    /// <param name="waitsForLast">Says nothing while a line is running.</param>
    public void PlayVoice(HeroDefine hero, bool showsText, bool waitsForLast)
    {
        if (waitsForLast && m_timer is { IsDone: false })
            return;

        m_hero = hero;
        var index = Dice.Range(0, hero.l_heroLanguage.Count);
        var (sound, length) = index switch
        {
            0 => (hero.voiceOpening, hero.voiceDuration0),
            1 => (hero.voiceDialog1, hero.voiceDuration1),
            2 => (hero.voiceDialog2, hero.voiceDuration2),
            3 => (hero.voiceDialog3, hero.voiceDuration3),
            _ => ("", ""),
        };
        if (sound != "")
            AudioManager.Instance.PlaySound(sound);

        var seconds = float.TryParse(length, CultureInfo.InvariantCulture, out var parsed) ? parsed : 0;
        m_timer?.Cancel();
        m_timer = Timer.Start(seconds, null);
        if (showsText)
            ShowVoiceTip(index, seconds);
    }

    public void ShowVoiceTip(int index, float seconds)
    {
        if (m_hero == null || index >= m_hero.l_heroLanguage.Count)
            return;

        var line = Text(m_hero.l_heroLanguage[index]);
        Log.Info(line);

        // A bubble that is on screen would keep its words.
        CoreUtils.uiManager.CloseUI(UI.s_talkTip, IsForceClose: true);
        TalkTip.CreateTip(line, m_pl_talkPos.Object, isHeroDialog: true).SetStyle(TalkTipData.Style.arrowRight)
            .SetWidth(Data.Get<HelpTipsDefine>(BubbleRow).width).SetCloseTime(seconds).Show();
    }
}
