/*
 * Shows the scout camp window. BindUIData has the scout proxy update its number of scouts, then
 * InitScout draws the explored share, a row for each scout and the two seats that may be locked.
 * InitScout runs again on every scout queue update and on a repeating timer, so it must be able to
 * redraw everything from the current state. ShowDesc swaps the list for the description and back.
 */
namespace Client;

/// <summary>The scout camp: how much of the kingdom is known, and a row for each scout.</summary>
public sealed class UI_Win_ScoutMediator(SceneObject go) : WindowMediator<UI_Win_ScoutView>(go)
{
    private const int LockedText = 1980030, FogLeftText = 181144, ExploredText = 181145, ClearedText = 181147, AllKnownText = 181164;
    private const int Tiles = FogSystemMediator.TilesInRow * FogSystemMediator.TilesInRow;

    private UI_Item_Scout_SubView[] Rows => [view.m_UI_Item_Scout1, view.m_UI_Item_Scout2, view.m_UI_Item_Scout3];

    protected override void Listen() => On(CmdConstant.ScoutQueueUpdate, InitScout);

    protected override void BindUIData()
    {
        Proxy<ScoutProxy>().UpdateScoutNumber();
        InitScout();
        Every(1, InitScout);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_Model_Window_Type1.setBackHandle(() => ShowDesc(false));
        view.m_btn_info_GameButton.OnClick(() => ShowDesc(true));
    }

    private void InitScout()
    {
        // The share of tiles without fog, in percent: with a quarter of them in fog it is 100 - 25
        // = 75, and the slider below gets 0.75.
        var (scouts, explored) = (Proxy<ScoutProxy>(), 100 - (FogOfWar.FogNumber * 100f / Tiles));

        // A few tiles of fog are less than the last digit shows.
        view.m_lbl_progress_LanguageText.text = explored >= 100
            ? Text(ClearedText)
            : Text(ExploredText, Math.Min(explored, 99.99f).ToString("F2", LanguageUtils.Culture));
        view.m_lbl_test_LanguageText.Set(explored >= 100 ? AllKnownText : FogLeftText);
        view.m_pb_known_GameSlider.Value = explored / 100;
        Rows.Fill(scouts.GetScoutNum(), (row, i) =>
        {
            (row.OffersFog, row.Leaving) = (true, Close);
            row.SetScoutInfo(scouts.GetScoutInfo(i)!);
        });
        // The index i is 0 for the second seat and 1 for the third, so i + 2 is the number of
        // scouts that opens the seat. With two scouts the second seat's lock is hidden (2 < 2
        // fails) and the third's is shown (2 < 3).
        foreach (var (i, seat) in new[] { view.m_lbl_locked2_LanguageText, view.m_lbl_locked3_LanguageText }.Index())
        {
            seat.Object.Parent!.SetActive(scouts.GetScoutNum() < i + 2);
            // Takes the first row in table order that grants enough scouts, and throws if there is
            // none.
            seat.Set(LockedText, Data.All<BuildingScoutCampDefine>().First(row => row.scoutnumber >= i + 2).level);
        }
    }

    private void ShowDesc(bool isShown)
    {
        view.m_pl_desc_Animator.SetVisible(isShown);
        view.m_pl_list_Animator.SetVisible(!isShown);
        view.m_UI_Model_Window_Type1.m_btn_back_GameButton.SetVisible(isShown);
        (isShown ? view.m_pl_desc_Animator : view.m_pl_list_Animator).Play("Show");
    }
}
