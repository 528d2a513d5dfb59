/*
 * Draws a builder's row from scratch for each state. The state methods go through the private
 * Show, which stops both countdowns, sets texts and picture and leaves one of three buttons
 * visible. Whatever runs on, such as the work's progress or the hire's countdown, must therefore
 * be started after it. ShowHirePrice stands apart: it only fills the yellow button and its icons,
 * whatever the state is.
 */
using Protomsg;

namespace Client;

/// <summary>One builder: what he does, and the one thing that the player can do about it.</summary>
public partial class UI_Item_Worker_SubView
{
    private const int IdleText = 180510, WorkingText = 180511, HiredText = 180512, JobText = 180515, ReadyText = 180517;
    private const int SecondBuilderText = 180521, TooShortText = 180526, OneItemText = 180528;

    /// <summary>
    /// The tip's own place, read at the first Show before the tip is ever moved, so that later
    /// calls can put it back.
    /// </summary>
    private Vector2? m_tipPlace;

    public void ShowLocked() => Show(Text(SecondBuilderText), "", RS.Atrix_icon_1000, m_UI_Model_StandardButton_Yellow);

    /// <summary>Idle, but his hire ends before the job in hand would.</summary>
    public void ShowTooShort() => Show(Text(ReadyText), Text(TooShortText), RS.Atrix_icon_1005, m_UI_Model_StandardButton_Yellow);

    public void ShowIdle() => Show(Text(ReadyText), Text(IdleText), RS.Atrix_icon_1005, m_UI_Model_StandardButton_Blue);

    /// <summary>The last second still belongs to the hire.</summary>
    public void CountHireDown(long until, Action over) =>
        m_lbl_armyCount_LanguageText.CountDownTo(until + 1, over, left => Text(HiredText, Clock(left - 1)));

    public void ShowWork(BuildWorkInfo work, BuildingObjData building)
    {
        // The job is named by the level it leads to: a building of level 4 shows 5.
        Show(Text(JobText, building.level + 1, building.name), Text(WorkingText), RS.Atrix_icon_1004, m_UI_Model_DoubleLineButton_Blue);
        work.Follow(m_pb_rogressBar_GameSlider, m_UI_Model_DoubleLineButton_Blue.m_lbl_line2_LanguageText, ShowIdle);
    }

    /// <summary>The contract if the bag holds one, else its price in gems.</summary>
    public void ShowHirePrice(ItemDefine? contract, long gems)
    {
        var (button, purse) = (m_UI_Model_StandardButton_Yellow, Proxy<CurrencyProxy>());
        m_img_frame_PolygonImage.SetVisible(contract != null);
        button.m_img_icon2_PolygonImage.SetVisible(contract == null);
        if (contract != null)
        {
            // Level 1 takes the first frame; a level beyond the list gives the default instead of
            // an exception.
            ClientUtils.LoadSprite(m_img_frame_PolygonImage, RS.ItemQualityBg.ElementAtOrDefault(contract.level - 1));
            ClientUtils.LoadSprite(m_img_contract_PolygonImage, contract.icon);
        }

        // Red only when gems are the price and too few: 90 against 100 is red, 100 against 100 is
        // white. The colour is set each time, so an old red goes away.
        button.m_lbl_line2_LanguageText.Color = contract == null && purse.Gem < gems ? Color.Red : Color.White;
        button.SetNum(contract != null ? Text(OneItemText, 1) : ClientUtils.FormatComma(gems));
    }

    /// <summary>
    /// CountHireDown takes a second off what is left, so the result is held at 0 or more; a number
    /// too large for an int is capped, not wrapped.
    /// </summary>
    private static string Clock(long seconds) => ClientUtils.FormatCountDown(int.CreateSaturating(Math.Max(0, seconds)));

    private void Show(string job, string state, string picture, ButtonSubView offered)
    {
        // A countdown of the state before would write over the text that is set next.
        m_lbl_armyCount_LanguageText.StopCountdown();
        m_UI_Model_DoubleLineButton_Blue.m_lbl_line2_LanguageText.StopCountdown();
        (m_lbl_name_LanguageText.text, m_lbl_armyCount_LanguageText.text, m_pb_rogressBar_GameSlider.Value) = (job, state, 0);
        ClientUtils.LoadSprite(m_img_place_PolygonImage, picture);
        ButtonSubView[] buttons = [m_UI_Model_DoubleLineButton_Blue, m_UI_Model_StandardButton_Blue, m_UI_Model_StandardButton_Yellow];
        Array.ForEach(buttons, button => button.SetVisible(button == offered));

        // The yellow button marks both states that call for a hire; they show the tip in place of
        // the progress bar.
        var isForHire = offered == m_UI_Model_StandardButton_Yellow;
        m_lbl_btnTip_LanguageText.SetVisible(isForHire);

        // Where there is no state to tell, the tip takes its line.
        var tip = m_lbl_btnTip_LanguageText.RectTransform;
        var place = m_tipPlace ??= tip.AnchoredPosition;
        tip.AnchoredPosition = state == "" ? place with { Y = m_lbl_armyCount_LanguageText.RectTransform.AnchoredPosition.Y } : place;
        m_pb_rogressBar_GameSlider.SetVisible(!isForHire);
    }
}
