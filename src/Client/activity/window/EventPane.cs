using Engine.UI;

namespace Client;

/// <summary>
/// The right side of the events window: the panel of one event at a time, kept while the calendar is shown. The last one stays until the next is
/// filled.
/// </summary>
public sealed class EventPane(RectTransform area)
{
    private ActivityItemData? m_shown;
    private SceneObject? m_contentNode;
    private IEventPanel? m_contentSubView;

    /// <summary>It is not filled yet.</summary>
    private bool m_isComing;

    /// <param name="entry">The event.</param>
    /// <param name="shown">Runs when it can be seen.</param>
    public void Show(ActivityItemData entry, Action shown)
    {
        var wasHidden = !area.Object.Active;
        area.SetVisible(true);
        if (m_shown?.Define == entry.Define)
        {
            m_shown = entry;
            m_contentSubView?.Return(entry);
            if (!m_isComing)
                shown();
            return;
        }

        Leave();
        if (wasHidden)
            RemoveAllBut(null);
        m_shown = entry;
        if (EventTypes.Of(entry.Define!).Panel is not var (template, bind))
        {
            RemoveAllBut(null);
            shown();
            return;
        }

        m_isComing = true;
        CoreUtils.assetService.Instantiate(template, content =>
        {
            // Another choice has overtaken it, or an earlier load of the same event.
            if (m_shown?.Define != entry.Define || m_contentNode.Exists() || area.IsMissing())
            {
                CoreUtils.assetService.Destroy(content);
                return;
            }

            m_contentNode = content;
            content.SetParent(area.Object, false);

            // The panel waits for the window's background, which then changes with it.
            CoreUtils.assetService.LoadAssetAsync<Sprite>(entry.Define!.background, null, content);
            var panel = m_contentSubView = bind(content);
            panel.Init(m_shown!);
            content.ShowFilled(() =>
            {
                // The next choice has come in before this one was filled.
                if (content != m_contentNode)
                {
                    CoreUtils.assetService.Destroy(content);
                    return;
                }

                m_isComing = false;
                RemoveAllBut(content);
                shown();
            }, () => panel.IsAnswered);
        });
    }

    public void Hide() => area.SetVisible(false);

    public void RefreshSchedule() => m_contentSubView?.RefreshSchedule();

    /// <summary>The player turns away from the event that is shown.</summary>
    public void Leave()
    {
        if (m_contentNode.Exists())
            Notify(CmdConstant.OnActivitySubViewClose);
        (m_shown, m_contentNode, m_contentSubView, m_isComing) = (null, null, null, false);
    }

    private void RemoveAllBut(SceneObject? kept)
    {
        foreach (var content in area.Object.Children)
        {
            if (content != kept)
                CoreUtils.assetService.Destroy(content);
        }
    }
}
