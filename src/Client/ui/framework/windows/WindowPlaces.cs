using Engine.UI;

namespace Client;

/// <summary>Puts windows into their layers, each with the windows that are linked to it, and destroys them.</summary>
internal sealed class WindowPlaces(UIManager ui, UIRoot root, OpenWindows windows)
{
    /// <summary>What waits for a loading window. It runs when the window is in place or has been given up.</summary>
    private readonly Dictionary<UIInfo, Action> m_afterLoad = [];

    public void Place(UIInfo uiInfo, SceneObject window)
    {
        var placed = windows.In(uiInfo.info.layer);
        if (uiInfo.info.addMode == UIAddMode.Replace && placed is [.., var replaced])
        {
            replaced.gameView.OrNull()?.OnWinClose();
            ReleaseLinks(replaced);
            windows.Stack.Remove(replaced);
            Destroy(replaced);
        }

        window.SetParent(root.ParentIn(uiInfo.info.layer));
        placed.Add(uiInfo);
    }

    /// <summary>A linked window goes where its newest parent is.</summary>
    public void PlaceLink(UIInfo uiInfo, SceneObject window)
    {
        windows.TakeFromLayer(uiInfo);
        uiInfo.RefreshLayer();
        Place(uiInfo, window);
        window.LocalScale = Vector3.One;
        if (window.Rect() is { } rect)
            rect.OffsetMin = rect.OffsetMax = Vector2.Zero;
    }

    public void ShowLinks(UIInfo uiInfo)
    {
        foreach (var link in uiInfo.linkUI)
        {
            // Ending a close forgets the parents, so that comes first.
            ui.CutClosingShort(link);
            if (!link.ParentUI.Contains(uiInfo))
                link.ParentUI.Add(uiInfo);
            link.RefreshLayer();
            ui.ShowUI(link);
        }
    }

    /// <summary>Closes the linked windows that no other parent holds. The others go back behind their newest one.</summary>
    public void ReleaseLinks(UIInfo uiInfo)
    {
        foreach (var link in uiInfo.linkUI)
        {
            if (!link.ParentUI.Remove(uiInfo))
                continue;

            if (link.ParentUI.Count == 0)
                ui.CloseUI(link);
            else
                PutBehindParent(link);
        }
    }

    public bool HasLoadingLink(UIInfo uiInfo) => LoadingLinkOf(uiInfo) != null;

    public void WhenLinksLoaded(UIInfo uiInfo, Action action)
    {
        if (LoadingLinkOf(uiInfo) is { } link)
            m_afterLoad[link] = m_afterLoad.GetValueOrDefault(link) + (() => WhenLinksLoaded(uiInfo, action));
        else
            action();
    }

    /// <summary>The window has loaded, or never will.</summary>
    public void ReleaseWaiters(UIInfo uiInfo)
    {
        if (m_afterLoad.Remove(uiInfo, out var waiters))
            Guard.Each(waiters);
    }

    public void Destroy(UIInfo uiInfo)
    {
        if (!windows.Has(uiInfo))
            return;

        windows.Remove(uiInfo);
        Guard.Run(uiInfo.View!.OnDestroyBase);
        Log.Info($"===>>>>移除界面: {uiInfo.assetName}");
        uiInfo.uiObj?.Destroy();
        Log.Info($"销毁界面:{uiInfo.assetName}");
        uiInfo.ParentUI.Clear();
        uiInfo.View = null;
        uiInfo.gameView = null;
        uiInfo.uiObj = uiInfo.maskObj = null;
        windows.RecountPopViews();
        ReleaseWaiters(uiInfo);
    }

    private UIInfo? LoadingLinkOf(UIInfo uiInfo) =>
        Array.Find(uiInfo.linkUI, link => windows.IsLoading(link) && link.ParentUI.Contains(uiInfo));

    private void PutBehindParent(UIInfo link)
    {
        if (link.uiObj.OrNull() is not { } window || link.ParentUI[^1].uiObj.OrNull() is not { } parent)
            return;

        PlaceLink(link, window);
        if (window.Parent == parent.Parent)
            window.SiblingIndex = parent.SiblingIndex;
    }
}
