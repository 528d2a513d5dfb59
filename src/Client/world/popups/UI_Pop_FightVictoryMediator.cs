namespace Client;

/// <summary>Announces the pass or holy place that the player's alliance has just taken.</summary>
public sealed class UI_Pop_FightVictoryMediator(SceneObject go) : WindowMediator<UI_Pop_FightVictoryView>(go)
{
    private const int VictoryText = 181189;

    protected override void BindUIData() => view.m_lbl_text_LanguageText.Set(VictoryText, OpenData<string>());
}
