using Engine.UI;

namespace Client;

/// <summary>The base of the generated sub-views: a group of widgets inside a window or row.</summary>
public abstract class UI_SubView
{
    public RectTransform m_root_RectTransform = null!;
    public SceneObject gameObject = null!;

    /// <inheritdoc cref="GameView.FindUI"/>
    protected static T? FindUI<T>(SceneObject root, string path) where T : class => GameView.FindUI<T>(root, path);

    /// <summary>Runs once the widgets are bound.</summary>
    protected virtual void BindEvent()
    {
    }

    /// <summary>Fills the fields; generated from the template.</summary>
    protected virtual void UIFinder()
    {
    }
}
