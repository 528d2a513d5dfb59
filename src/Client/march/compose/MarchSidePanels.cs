/*
 * Show is the one way to change the panel: it stores the choice, moves window, centre and both
 * side panels, switches the preset toggles off unless the presets are shown, and raises Changed
 * last.
 */
namespace Client;

/// <summary>Slides the list of heroes or the presets in beside the march window, which makes room. One is out at a time.</summary>
internal sealed class MarchSidePanels(UI_Win_CreateArmyView view)
{
    private const float Seconds = 0.2f;
    private const float CentreAtRest = 11, BesideHeroes = 133, BesidePresets = -137;
    private const float HeroesIn = -590, HeroesOut = -870, PresetsIn = 591.5f, PresetsOut = 1400;

    public enum Panel
    {
        None,
        Heroes,
        Presets,
    }

    public event Action? Changed;

    public Panel Shown { get; private set; }

    public void Show(Panel panel)
    {
        if (panel == Shown)
            return;

        // Stored before the toggles are touched, so a listener that reacts to them already sees
        // the new panel.
        Shown = panel;
        var shift = panel switch { Panel.Heroes => BesideHeroes, Panel.Presets => BesidePresets, _ => 0 };
        Move(view.m_UI_Model_Window_Type1.gameObject, shift);
        // The centre rests at 11 and the window at 0, so the shift can't serve for both when
        // nothing is out.
        Move(view.m_pl_Center_PolygonImage.Object, panel == Panel.None ? CentreAtRest : shift);
        Slide(view.m_UI_Item_CaptainList.gameObject, panel == Panel.Heroes, HeroesIn, HeroesOut);
        Slide(view.m_UI_Item_ArmySaveView_ArabLayoutCompment.Object, panel == Panel.Presets, PresetsIn, PresetsOut);
        if (panel != Panel.Presets)
            view.m_ck_sll_GameToggle.IsOn = view.m_ck_sls_GameToggle.IsOn = false;
        Changed?.Invoke();
    }

    private static void Slide(SceneObject panel, bool isIn, float inside, float outside)
    {
        // Active before it slides in, and inactive once it has slid out, so the movement is seen
        // both ways.
        if (isIn)
            panel.SetActive(true);
        Move(panel, isIn ? inside : outside).OnComplete(() => panel.SetActive(isIn));
    }

    private static Tween Move(SceneObject panel, float x)
    {
        // Ends a slide still under way, so that two don't pull at the same position. Arabic
        // mirrors x: -137 becomes 137.
        Tween.KillAll(panel);
        return Tween.LocalMoveX(panel, LanguageUtils.IsArabic() ? -x : x, Seconds);
    }
}
