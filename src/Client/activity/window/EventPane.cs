using Engine.UI;

namespace Client;

/// <summary>The right side of the events window: the panel of one event at a time, kept while the calendar is shown.</summary>
public sealed class EventPane(RectTransform area)
{
    private ActivityItemData? m_shown;
    private SceneObject? m_contentNode;
    private IEventPanel? m_contentSubView;

    public void Show(ActivityItemData entry)
    {
        area.SetVisible(true);
        if (m_shown?.Define == entry.Define)
        {
            m_shown = entry;
            m_contentSubView?.Return(entry);
            return;
        }

        Clear();
        m_shown = entry;
        if (EventTypes.Of(entry.Define!).Panel is not var (template, bind))
            return;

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
            m_contentSubView = bind(content);
            m_contentSubView.Init(m_shown!);
        });
    }

    public void Hide() => area.SetVisible(false);

    public void RefreshSchedule() => m_contentSubView?.RefreshSchedule();

    public void Clear()
    {
        if (m_contentNode.Exists())
        {
            Notify(CmdConstant.OnActivitySubViewClose);
            CoreUtils.assetService.Destroy(m_contentNode);
        }

        (m_shown, m_contentNode, m_contentSubView) = (null, null, null);
    }
}
