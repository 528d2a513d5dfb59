/*
 * Holds back a list's fills until its templates are there. The first Fill starts the load, further
 * ones meanwhile only replace the waiting fill, and later ones go straight to Show.
 */
namespace Client;

/// <summary>Loads a list's templates at its first fill and then carries out the newest fill that was asked for.</summary>
internal sealed class ListFiller : Component
{
    [NotCopied]
    private Action? m_waitingFill;

    [NotCopied]
    private Action? m_afterFirstFill;

    [NotCopied]
    private IReadOnlyDictionary<string, SceneObject>? m_templates;

    /// <summary>Its templates load.</summary>
    public bool IsWaiting => m_waitingFill != null;

    public void Fill(ListView list, int count, ListView.FuncTab callbacks, bool rewind)
    {
        if (m_templates != null)
        {
            if (!list.HasTemplates)
                list.SetInitData(m_templates, callbacks);
            Show(list, count, callbacks, rewind);
            return;
        }

        var isLoading = m_waitingFill != null;
        // It is set before the load starts, so that a callback that comes at once finds it. Asking
        // for 10 rows and then for 3 while loading shows just the 3.
        m_waitingFill = () => Show(list, count, callbacks, rewind: true);
        if (isLoading)
            return;

        ClientUtils.PreLoadRes(Object, list.ItemPrefabDataList, templates =>
        {
            list.SetInitData(templates, callbacks);
            // The state changes before the fill runs, so a Fill from within it goes straight to
            // Show.
            m_templates = templates;
            var fill = m_waitingFill;
            m_waitingFill = null;
            fill();
            m_afterFirstFill?.Invoke();
        });
    }

    /// <summary>
    /// Before the first fill, a new action replaces the one that waits.
    /// </summary>
    public void WhenFilled(Action action)
    {
        if (m_templates != null)
            action();
        else
            m_afterFirstFill = action;
    }

    private static void Show(ListView list, int count, ListView.FuncTab callbacks, bool rewind)
    {
        list.SetCallbacks(callbacks);
        if (rewind)
            list.RefreshAndRestPos(count);
        else
            list.FillContent(count, switchMenu: false);
    }
}
