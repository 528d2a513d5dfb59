namespace Client;

/// <summary>Puts alerts up in the tip layer, each above the earlier ones. They are no windows and have no queue.</summary>
public sealed class AlertManager : TSingleton<AlertManager>
{
    private readonly TemplateCache m_assets = new();
    private readonly List<Alert> m_shown = [];

    public void ShowAlert(Alert alert) => m_assets.Load(alert.BeginShow(), template =>
    {
        if (template == null || CoreUtils.uiManager?.GetUILayer(UILayer.TipLayer).Object.Find("pl_dialog") is not { } container)
            return;

        m_shown.RemoveAll(other => other.gameObject.IsMissing());
        m_shown.Add(alert);
        alert.Build(template, container);
    });

    /// <summary>Closes the questions about what the player was doing. What only tells something stays to be read.</summary>
    public void TakeBackQuestions()
    {
        foreach (var question in m_shown.FindAll(alert => alert is { IsOpen: true, IsQuestion: true }))
            question.DestroySelf();
    }

    /// <summary>Closes every alert without calling back, and forgets the templates.</summary>
    public void Clear()
    {
        foreach (var alert in m_shown)
            alert.Remove();
        m_shown.Clear();
        m_assets.Clear();
    }
}
