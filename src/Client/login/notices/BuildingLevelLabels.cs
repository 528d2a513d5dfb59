namespace Client;

/// <summary>The labels "Lv.N" that float over buildings whose level has just risen. The city keeps one of these.</summary>
public sealed class BuildingLevelLabels
{
    private const double Seconds = 3;

    private readonly Dictionary<SceneObject, (IDisposable Element, Timer Timer)> m_shown = [];

    /// <summary>Replaces the label that the building still has.</summary>
    public void Show(SceneObject building, int level)
    {
        Close(building);
        if (Scene.FindComponent<IBuildingHud>() is not { } hud)
            return;

        var element = hud.Show(new BuildingHudElement(UI_Item_UpgradeView.VIEW_NAME, building, new Vector2(0, 80)), label =>
        {
            var view = new UI_Item_UpgradeView();
            view.BindSingleUI(label);
            view.m_lbl_languageText_LanguageText.text = $"Lv.{level}";
        });
        m_shown[building] = (element, Timer.Start(Seconds, () => Close(building)));
    }

    private void Close(SceneObject building)
    {
        if (!m_shown.Remove(building, out var label))
            return;

        label.Timer.Cancel();
        label.Element.Dispose();
    }
}
