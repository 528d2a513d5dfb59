namespace Client;

/// <summary>The bubbles that several of the heroes' windows show.</summary>
internal static class HeroTips
{
    public static void ShowCivilisation(HeroDefine hero, Component button)
    {
        if (Data.Find<ChooseInfluenceDefine>(hero.country) is { } civilisation)
            HelpTip.CreateTip(Text(civilisation.l_civilizationID), button.Object).SetStyle(HelpTipData.Style.arrowUp).Show();
    }
}
