using Engine.UI;

namespace Client;

/// <summary>The base of the widget groups that are nested in windows and rows. A group is bound once and lives as long as its host.</summary>
public abstract class UI_SubView
{
    public RectTransform m_root_RectTransform = null!;
    public SceneObject gameObject = null!;

    /// <summary>The component of the child at that path; null if it has none, or if the child is missing, which is logged.</summary>
    protected static T? FindUI<T>(SceneObject root, string path) where T : Component
    {
        if (root.Find(path) is { } child)
            return child.Get<T>();

        Log.Error($"can't not find {path}");
        return null;
    }

    /// <summary>Fills the fields; generated from the template.</summary>
    protected abstract void UIFinder();

    /// <summary>Runs inside the constructor, after every field is bound.</summary>
    protected virtual void BindEvent()
    {
    }
}
