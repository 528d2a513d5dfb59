using Engine.UI;

namespace Client;

/// <summary>Keeps the views that were bound to a row's object, so that the row is bound once however often it is filled.</summary>
internal sealed class BoundViews : Component
{
    [NotCopied]
    private readonly List<object> m_views = [];

    public TView Of<TView>() where TView : class
    {
        foreach (var known in m_views)
        {
            if (known is TView same)
                return same;
        }

        var view = typeof(TView).IsAssignableTo(typeof(GameView))
            ? Object.AddHotFixViewComponent((GameView)(object)Activator.CreateInstance<TView>())
            : Activator.CreateInstance(typeof(TView), Object.Rect())!;
        m_views.Add(view);
        return (TView)view;
    }
}
